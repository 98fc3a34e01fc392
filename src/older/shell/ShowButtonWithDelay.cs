using Kelvo.Engine;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Makes a new button invisible at first. After a delay the button grows to its full size.</summary>
public sealed class ShowButtonWithDelay : Script, IGrowsIn
{
    [Authored] private float delay, appearTime;

    /// <summary>The full size, until the button has reached it. A copy of a button that still grows also needs it.</summary>
    [Authored] private Vector3? scale;

    /// <summary>The part of the full size that is shown at present.</summary>
    private float share = 1;

    /// <summary>A tween, because whoever takes hold of an object first ends its tweens, and then finds it at its full size.</summary>
    private Tween? growth;

    public Vector3? FullScale => scale;

    protected override void OnWake()
    {
        scale ??= Transform.LocalScale;
        Show(0);
        growth = Tweens.Run(0, 1, appearTime, Show).With(Ease.Linear).After(delay).For(Transform).As(Wiggles.Resizing);
        growth.Then(() => scale = null);
    }

    protected override void OnEnable() => TransformExtension.ScaleFitted += TakeScale;

    protected override void OnDisable()
    {
        TransformExtension.ScaleFitted -= TakeScale;
        // When the object is deactivated while the button grows, the button must have its full size the next time.
        if (!SceneObject.ActiveInHierarchy) growth?.Complete();
    }

    private void TakeScale(Transform fitted)
    {
        if (fitted != Transform || scale == null) return;
        scale = fitted.LocalScale;
        Show(share);
    }

    private void Show(float part)
    {
        share = part;
        Transform.LocalScale = scale!.Value * part;
    }
}
