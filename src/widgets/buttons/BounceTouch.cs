using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Wobbles once, then acts. The whole app has one lock: whatever is tapped during a wobble is ignored.</summary>
public sealed class BounceTouch
{
    private static bool isLocked;

    public Transform? ObjectToBounce;

    /// <summary>An initial scale of zero does not stand for the object's own here: the object would vanish.</summary>
    public TouchEffectParameters touchBounce = new();

    /// <summary>When the last wobble began, for whoever wants to know.</summary>
    [NotCopied] public float startTime;

    /// <summary>It wobbles now.</summary>
    [NotCopied] public bool isReaction;

    static BounceTouch() => Statics.OnReset(() => isLocked = false);

    /// <summary>Runs as a routine of the button.</summary>
    public IEnumerator ClickEffect(Action? callback)
    {
        if (isLocked) yield break;
        isLocked = true;
        try
        {
            if (ObjectToBounce)
            {
                startTime = Time.Seconds;
                // That float grows too coarse in a long run, so the wobble itself counts from a double.
                var start = Time.Now;
                while (Wobble(start)) yield return null;
            }
            // Without an object the callback still comes one frame later.
            else yield return null;
        }
        finally
        {
            // A button destroyed in the middle of its wobble must release the lock and restore its scale.
            isLocked = false;
            if (isReaction && ObjectToBounce) ObjectToBounce.LocalScale = touchBounce.initialScale;
            isReaction = false;
        }
        callback?.Invoke();
    }

    private bool Wobble(double start)
    {
        var target = Vector3.Scale(touchBounce.initialScale, touchBounce.extraScale);
        isReaction = touchBounce.WobbleReaction((float)(Time.Now - start) / touchBounce.duration, ref target);
        if (isReaction && ObjectToBounce) ObjectToBounce.LocalScale = target;
        return isReaction;
    }
}
