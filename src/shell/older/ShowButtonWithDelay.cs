using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Grows from nothing a while after it was made.</summary>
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
                Transform.LocalScale = scale * (passed / appearTime);
                yield return Wait.FrameEnd;
            }
        }
        finally
        {
            // A button that is hidden while it grows must come back at full size.
            Transform.LocalScale = scale;
        }
    }
}
