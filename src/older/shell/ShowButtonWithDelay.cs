using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Makes a new button invisible at first. After a delay the button grows to its full size.</summary>
public sealed class ShowButtonWithDelay : Script
{
    [Authored] private float delay, appearTime;

    /// <summary>The full size.</summary>
    private Vector3 scale;

    /// <summary>The part of the full size that is shown at present.</summary>
    private float share = 1;

    protected override void OnWake()
    {
        scale = Transform.LocalScale;
        StartRoutine(Appear());
    }

    protected override void OnEnable() => TransformExtension.ScaleFitted += TakeScale;
    protected override void OnDisable() => TransformExtension.ScaleFitted -= TakeScale;

    private void TakeScale(Transform fitted)
    {
        if (fitted != Transform) return;
        scale = fitted.LocalScale;
        Show(share);
    }

    private IEnumerator Appear()
    {
        try
        {
            Show(0);
            yield return Wait.Seconds(delay);
            var passed = 0f;
            while (passed < appearTime)
            {
                passed += Time.Delta;
                Show(MathF.Min(passed / appearTime, 1));
                yield return Wait.FrameEnd;
            }
        }
        finally
        {
            // When the object is deactivated while the button grows, the button must have its full size the next time.
            Show(1);
        }
    }

    private void Show(float part)
    {
        share = part;
        Transform.LocalScale = scale * part;
    }
}
