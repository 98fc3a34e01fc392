using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Brings the camera closer and lower in a window wider than 4:3, and moves the listed objects to the height of the camera.
/// </summary>
public sealed class QX_CSF_CameraAspect : InstantAction
{
    /// <summary>In spite of its name, this becomes true when the window is wider than 4:3.</summary>
    public Var<bool> aspect4x3 = new();
    public ArrayVar<SceneObject?> goList = new();

    protected override void Work()
    {
        if (SceneCamera.GetMainCamera() is not { } camera) return;
        var wide = camera.Aspect > 1.34f;
        aspect4x3.Value = wide;
        camera.Size = wide ? 680 : 820;
        foreach (var each in goList.Items.Prepend(camera.SceneObject))
            if (each) each.Transform.Position = each.Transform.Position with { y = wide ? -80 : 0 };
    }
}

/// <summary>
/// Sets the font size of a centred text. With a <see cref="weightProcent"/> of 0.1, the longer side of the text becomes 0.9 times as long
/// as the area is wide. The height of the area does not count.
/// </summary>
public sealed class QX_CSF_Test : CheckedAction
{
    public Var<SceneObject?> goWithTMP = new();
    public float weightProcent;
    public bool debogLog;

    protected override bool Logs => debogLog;

    protected override void Work()
    {
        Require(goWithTMP.Bound, $"{goWithTMP} is None");
        var text = Needed(goWithTMP.Value?.GetComponent<RichText>(), $"{goWithTMP} has no RichText");
        text.Rebuild();
        // An area with fixed margins has a negative width when its parent is narrower than the margins.
        var width = MathF.Abs(text.Area.width);
        // The text is centred, so its bounds reach equally far to both sides of 0.
        var halfExtent = MathF.Max(text.TextBounds.Max.x, text.TextBounds.Max.y);
        if (halfExtent > 0) text.FontSize *= (width - width * weightProcent) / (2 * halfExtent);
    }
}
