using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Gives an object's mask material the picture of another object.</summary>
public sealed class JW_COO_CreateMask : InstantAction
{
    public OwnerVar owner = new();
    public Var<SceneObject?> GOWithTex = new();
    public Var<float> offset = 1f;

    protected override void Work()
    {
        if (GOWithTex.Value is not { } source || owner.Get<Renderer>()?.Material is not { } mask) return;
        var size = source.GetComponent<MeshFilter>().MeshSize();
        mask.MainTexture = source.GetComponent<Renderer>()?.SharedMaterial?.MainTexture;
        // The offset also serves as the scale on purpose. Pictures do not repeat, so a shift by a whole picture would leave the mask empty.
        mask.MainTextureOffset = Vector2.One * (offset.Value % 1);
        mask.MainTextureScale = Vector2.One * offset.Value;
        // The shader places the picture by half its width and height. It ignores the minus sign, but graphs may read the value.
        mask.SetVector("_PosScale", new(size.x / 2, -size.y / 2, 1, 1));
    }
}

/// <summary>Switches the sideways clamping of an object's mask off.</summary>
public sealed class JW_SetMaskShaderUProperty : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work() => owner.Get<Renderer>()?.Material?.SetFloat("_ClampU", 0);
}

/// <summary>Gives an object a copy of a material. The object keeps its picture.</summary>
public sealed class JW_COO_copyMath : InstantAction
{
    public OwnerVar sceneObject = new();
    public Material? mat;

    protected override void Work()
    {
        if (mat == null || sceneObject.Get<Renderer>() is not { } drawn) return;
        var copy = new Material(mat) { MainTexture = drawn.SharedMaterial?.MainTexture };
        drawn.Material = OwnedAssets.Keep(drawn.SceneObject, "material", copy);
    }
}

/// <summary>Colours two objects and some parts near them with the strongest of the colours that were mixed.</summary>
public sealed class JW_COO_ColorChooser : InstantAction
{
    private static readonly (string code, string hex)[] StrongestFirst =
    [
        ("VIO", "#AA0AC0"), ("BLU", "#3958E0"), ("RED", "#EE000F"), ("GRE", "#00C700"), ("ORA", "#FF8800"), ("PINK", "#FF3D8D"),
        ("YEL", "#FFED3D"), ("WHI", "#FFFFFF"), ("BRO", "#9F4500"),
    ];

    /// <summary>Has no effect.</summary>
    public OwnerVar sceneObject = new();

    /// <summary>The codes of the mixed colours, joined by dots.</summary>
    public Var<string> colorsCur = "";
    public Var<string> color = new();
    public Var<SceneObject?> go1 = new(), go2 = new();

    protected override void Work()
    {
        if (colorsCur.Value == "") return;
        var chosen = Strongest(colorsCur.Value.Split('.'));
        color.Value = chosen;
        var hex = Array.Find(StrongestFirst, entry => entry.code == chosen).hex;
        // A colour that is not listed makes the objects invisible.
        var tint = Color.TryParse(hex, out var known) ? known : Color.Clear;
        var first = go1.Value?.Transform;
        var second = go2.Value?.Transform;
        // Two more parts that belong to go2 are the first two children of its grandparent's third child.
        var grandparent = second?.Parent?.Parent;
        Transform?[] secondParts = [second, grandparent.Descend(2, 0), grandparent.Descend(2, 1)];
        Transform?[] firstParts = [first, first.Descend(0)];
        // Only these parts may come with a shader that cannot be tinted.
        foreach (var part in secondParts) part?.GetComponent<Renderer>()?.SetShader(Shaders.Picture);
        foreach (var part in secondParts.Concat(firstParts)) part?.GetComponent<Renderer>()?.Tint(tint);
    }

    /// <summary>The first code only counts if none of the codes after it is known.</summary>
    private static string Strongest(string[] codes)
    {
        var others = codes.Skip(1);
        return Array.Find(StrongestFirst, entry => others.Contains(entry.code)).code ?? codes[0];
    }
}
