using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that give the parts of an object a shader and a colour in four channels, 0 to 1.</summary>
public abstract class ShaderAndColor : ObjectRepeatAction
{
    public OwnerVar owner = new();

    /// <summary>
    /// Without a name the parts keep their shaders. These actions only use shaders that read the alpha from a texture of its own. Their
    /// names contain "RGB+A", so "RGBA" in this variable is replaced by "RGB+A".
    /// </summary>
    public Var<string> shaderName = new();

    /// <summary>A channel without a value keeps that of each part.</summary>
    public Var<float> R = new(), G = new(), B = new(), A = new();
    public Var<bool> isRecursive = true;

    private string? lookedUp;

    /// <summary>Null lets the parts keep their own shaders.</summary>
    private Shader? shader;

    protected override OwnerVar Named => owner;

    public override void Enter()
    {
        // Clamp writes the limited values back into the four variables.
        Channels.Clamp(R, G, B, A);
        base.Enter();
    }

    protected override void Work()
    {
        shaderName.Value = shaderName.Value.Replace("RGBA", "RGB+A");
        if (shaderName.Value != lookedUp)
        {
            lookedUp = shaderName.Value;
            shader = Shader.Find(lookedUp);
        }
        foreach (var part in Subtree.Of(Target, isRecursive.Value))
        {
            if (Looks.MeshOf(part) is not { } renderer || !Takes(renderer)) continue;
            renderer.SetShader(shader);
            var own = renderer.MainColor() ?? Color.White;
            renderer.Tint(new(R.Or(own.r), G.Or(own.g), B.Or(own.b), A.Or(own.a)));
        }
    }

    protected virtual bool Takes(Renderer renderer) => true;
}

/// <summary>Tints an object and its children at once, and can give them another shader. The usual choice.</summary>
[AlsoNamed("Tint", "JD2_WJ_SetShaderAndColor", "JD3_WJ_SetShaderAndColor")]
public sealed class WJ_SetShaderAndColor : ShaderAndColor;

/// <summary>Gives everything below an object a colour, and a shader that darkens the background with this colour.</summary>
[AlsoNamed("DarkenBehind")]
public sealed class QZ_SetDarkenShaderAndDarkColor : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> R = new(), G = new(), B = new(), A = 1f;

    protected override void Work()
    {
        var color = Channels.Clamp(R, G, B, A);
        foreach (var part in Subtree.Below(owner.Value))
        {
            if (Looks.MeshOf(part) is not { } renderer) continue;
            renderer.SetShader(Shaders.Darken);
            renderer.Tint(color);
        }
    }
}

/// <summary>A colour that a graph holds as four numbers.</summary>
internal static class Channels
{
    /// <summary>Limits the variables to the range from 0 to 1, and gives the resulting colour.</summary>
    public static Color Clamp(Var<float> r, Var<float> g, Var<float> b, Var<float> a) => new(Clamp(r), Clamp(g), Clamp(b), Clamp(a));

    private static float Clamp(Var<float> channel)
    {
        var clamped = Mathf.Clamp01(channel.Value);
        channel.Value = clamped;
        return clamped;
    }
}
