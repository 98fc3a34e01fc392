using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets the alpha of an object and its children, but only of materials that have a main colour.</summary>
public sealed class QZ_SetAlpha : AlphaSetter
{
    public Var<bool> isRecursive = true;

    public void RecursiveSetAlpha(Transform root) => WriteColors(Subtree.Of(root.SceneObject));

    protected override void Work() => WriteColors(Subtree.Of(Target, isRecursive.Value));
}

/// <summary>Sets the alpha of everything below an object, not of the object itself.</summary>
public sealed class QZ_RecursiveSetAlpha : AlphaSetter
{
    protected override void Work() => WriteColors(Subtree.Below(Target));
}

/// <summary>Sets the alpha of several objects without their children; also for sprites and particles.</summary>
public sealed class Tovan_SetAlphaVar : VariableRepeatAction
{
    public ArrayVar<SceneObject?> objs = new();
    public Var<float> alpha = 1f;

    protected override void Work()
    {
        alpha.Value = Mathf.Clamp01(alpha.Value);
        foreach (var target in objs.Items)
            if (Looks.RendererOf(target) is { } renderer) Fading.SetColorAlpha(renderer, alpha.Value);
    }
}

/// <summary>Reads the alpha of an object's main colour into a variable.</summary>
public sealed class WJ_GetAlpha : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> alpha = new();

    protected override void Work()
    {
        if (Looks.MeshOf(sceneObject.Value)?.MainColor() is { } color) alpha.Value = color.a;
    }
}

/// <summary>Sets the alpha of a caption and keeps its colour.</summary>
public sealed class XJ_TextMeshSetAlpha : InstantAction
{
    public OwnerVar owner = new();

    /// <summary>A whole number from 0 to 255, unlike the alpha of the other actions.</summary>
    public Var<float> alpha = 255f;

    protected override void Work()
    {
        var share = Mathf.Clamp01(MathF.Floor(alpha.Value) / 255);
        if (owner.Get<RichTextBase>() is { } caption) Fading.SetAlpha(caption.FontMaterial, share);
    }
}
