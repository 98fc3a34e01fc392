using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that write an alpha. On entry the variable is limited to the range from 0 to 1.</summary>
public abstract class AlphaSetter : ObjectRepeatAction
{
    public OwnerVar owner = new();
    public Var<float> alpha = 1f;

    protected override OwnerVar Named => owner;

    public override void Enter()
    {
        // Without an object there is nothing to write, now or in later frames.
        if (!owner.Value)
        {
            Finish();
            return;
        }
        alpha.Value = Mathf.Clamp01(alpha.Value);
        base.Enter();
    }

    /// <summary>Materials without a main colour are left as they are.</summary>
    protected void WriteColors(Subtree parts)
    {
        foreach (var part in parts)
            if (Looks.MeshOf(part) is { } renderer && renderer.HasColor()) Fading.SetColorAlpha(renderer, alpha.Value);
    }
}

/// <summary>Sets how see-through an object and its children are, whatever their shaders. The usual choice.</summary>
[AlsoNamed("SetAlpha")]
public sealed class WJ_SetAlpha : AlphaSetter
{
    public Var<bool> isRecursive = true;

    public static void SetMaterialAlpha(Material material, float value) => Fading.SetAlpha(material, value);

    protected override void Work() => Fading.SetAlpha(Target, alpha.Value, isRecursive.Value);
}
