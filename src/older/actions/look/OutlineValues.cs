using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Sets an outlined object's colour, outline colour, width and picture strength, each only if it is given. Colours come as four numbers.
/// </summary>
public sealed class WJ_SetOutlineShaderParameters : OutlineParameters
{
    public Var<float> R = new(), G = new(), B = new(), A = new(), OutlineR = new(), OutlineG = new(), OutlineB = new(), OutlineA = new();

    protected override void Work() => Write(Given(R, G, B, A), Given(OutlineR, OutlineG, OutlineB, OutlineA));

    private static Color? Given(Var<float> r, Var<float> g, Var<float> b, Var<float> a)
    {
        // Clamp also limits the graph's own variables, so it must run even when one of the four is missing.
        var color = Channels.Clamp(r, g, b, a);
        return r.Bound && g.Bound && b.Bound && a.Bound ? color : null;
    }
}

/// <summary>Sets all values of an outlined object. Values that the graph leaves out become 0.</summary>
public sealed class SetOutlineShaderParameters : OutlineParameters
{
    public Var<float> R = new(), G = new(), B = new(), A = new(), OutlineR = new(), OutlineG = new(), OutlineB = new(), OutlineA = new();

    protected override void Work() =>
        Write(Channels.Clamp(R, G, B, A), Channels.Clamp(OutlineR, OutlineG, OutlineB, OutlineA), unboundToo: true);
}

/// <summary>Sets an outlined object's colour, outline colour, width and picture strength, each only if it is given.</summary>
public sealed class WJ_SetOutlineShaderParametersColorMode : OutlineParameters
{
    public Var<Color> MainColor = new(), OutlineColor = new();

    protected override void Work()
    {
        Color? main = MainColor.Bound ? MainColor.Value : null;
        Color? outline = OutlineColor.Bound ? OutlineColor.Value : null;
        Write(main, outline);
    }
}

/// <summary>
/// Reads the values of an outlined object into variables. If there are several objects, the last object's values are stored.
/// </summary>
public sealed class GetOutlineShaderParameters : OutlineParameters
{
    public Var<float> R = new(), G = new(), B = new(), A = new(), OutlineR = new(), OutlineG = new(), OutlineB = new(), OutlineA = new();

    protected override void Work()
    {
        foreach (var target in objs)
        {
            if (Looks.MeshOf(target.Value)?.SharedMaterial is not { } material) continue;
            var main = material.Color;
            var edge = material.GetColor(ColorId);
            R.Value = main.r;
            G.Value = main.g;
            B.Value = main.b;
            A.Value = main.a;
            OutlineR.Value = edge.r;
            OutlineG.Value = edge.g;
            OutlineB.Value = edge.b;
            OutlineA.Value = edge.a;
            OutlineSize.Value = material.GetFloat(SizeId);
            TextureInfluence.Value = material.GetFloat(InfluenceId);
        }
    }
}

/// <summary>Sets the outline of a shared material. The outline changes on every object that uses the material.</summary>
public sealed class ChangeShader : InstantAction
{
    public Var<Material?> mat = new();
    public Var<Color> OutlineColor = Color.Black;
    public Var<float> OutlineSize = 2f;

    protected override void Work()
    {
        foreach (var shown in mat.Value?.WithCopies ?? [])
        {
            shown.SetColor(OutlineParameters.ColorId, OutlineColor.Value);
            shown.SetFloat(OutlineParameters.SizeId, OutlineSize.Value);
        }
    }
}
