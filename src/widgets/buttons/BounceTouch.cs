using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Lets a tapped object wobble once, and then calls back. While an object wobbles, taps on all other objects of this kind are ignored.
/// </summary>
public sealed class BounceTouch
{
    private static bool isLocked;

    public Transform? ObjectToBounce;

    /// <summary>
    /// Its initialScale, the scale at rest, must be set. In the settings of a <see cref="ButtonWidget"/>, zero stands for the object's own
    /// scale. Here, zero would shrink the object to nothing.
    /// </summary>
    public TouchEffectParameters touchBounce = new();

    /// <summary>The time at which the last wobble began.</summary>
    [NotCopied] public float startTime;

    /// <summary>True while the object wobbles.</summary>
    [NotCopied] public bool isReaction;

    /// <summary>True while any button bounces. <see cref="ClickEffect"/> then does nothing.</summary>
    public static bool IsAnyRunning => isLocked;

    static BounceTouch() => Statics.OnReset(() => isLocked = false);

    public IEnumerator ClickEffect(Action? callback)
    {
        if (isLocked) yield break;
        isLocked = true;
        try
        {
            if (ObjectToBounce)
            {
                startTime = Time.Seconds;
                // After hours of play, the float startTime is too coarse for a smooth wobble. A double stays exact.
                var start = Time.Now;
                while (Wobble(start)) yield return null;
            }
            // Without an object the callback still comes one frame later.
            else yield return null;
        }
        finally
        {
            isLocked = false;
            if (isReaction) StopWobble();
        }
        callback?.Invoke();
    }

    /// <summary>Stretches the object for this frame. The result is false when the wobble is over.</summary>
    private bool Wobble(double start)
    {
        var progress = (float)(Time.Now - start) / touchBounce.duration;
        var scale = Vector3.Scale(touchBounce.initialScale, touchBounce.extraScale);
        if (!touchBounce.WobbleReaction(progress, ref scale)) return false;
        isReaction = true;
        if (ObjectToBounce) ObjectToBounce.LocalScale = scale;
        return true;
    }

    /// <summary>Gives the object its scale at rest, also when the routine was stopped in the middle of the wobble.</summary>
    private void StopWobble()
    {
        isReaction = false;
        if (ObjectToBounce) ObjectToBounce.LocalScale = touchBounce.initialScale;
    }
}
