using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Wobbles once, then acts. The whole app has one lock: whatever is tapped during a wobble is ignored.</summary>
public sealed class BounceTouch
{
    private static bool isLocked;

    public Transform? ObjectToBounce;

    /// <summary>Its initial scale is taken as it stands: zero makes the object vanish.</summary>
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
                // A float grows too coarse for a wobble in a long run.
                var start = Time.Now;
                while (Wobble(start)) yield return null;
            }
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
