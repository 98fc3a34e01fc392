using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Makes a new button invisible at first. After a delay the button grows to its full size.</summary>
public sealed class ShowButtonWithDelay : Script
{
    [Authored] private float delay, appearTime;
    private Vector3 scale;

    protected override void OnWake()
    {
        scale = Transform.LocalScale;
        Transform.LocalScale = Vector3.Zero;
        StartRoutine(Appear());
    }

    private IEnumerator Appear()
    {
        try
        {
            yield return Wait.Seconds(delay);
            var passed = 0f;
            while (passed < appearTime)
            {
                passed += Time.Delta;
                Transform.LocalScale = scale * MathF.Min(passed / appearTime, 1);
                yield return Wait.FrameEnd;
            }
        }
        finally
        {
            // When the object is deactivated while the button grows, the button must have its full size the next time.
            Transform.LocalScale = scale;
        }
    }
}
