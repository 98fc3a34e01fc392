using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>The wobble of the interface's buttons, then their action. One wobbles at a time in the whole app: a second tap meanwhile does nothing.</summary>
public sealed class BounceTouch
{
    private static bool IsLocked;

    public Transform? ObjectToBounce;
    public TouchEffectParameters touchBounce = new() { initialScale = Vector3.One };

    static BounceTouch() => Statics.OnReset(() => IsLocked = false);

    /// <summary>To be run as a routine of the button.</summary>
    public IEnumerator ClickEffect(Action? callback)
    {
        if (IsLocked) yield break;
        IsLocked = true;
        try
        {
            if (!ObjectToBounce) yield return null;
            for (var startTime = Time.Now; ObjectToBounce && Wobble(startTime);) yield return null;
        }
        finally
        {
            // Also when the button is hidden in the middle of it.
            IsLocked = false;
        }
        callback?.Invoke();
    }

    private bool Wobble(double startTime)
    {
        var scale = Vector3.Scale(touchBounce.initialScale, touchBounce.extraScale);
        if (!touchBounce.WobbleReaction((float)(Time.Now - startTime) / touchBounce.duration, ref scale)) return false;
        ObjectToBounce!.LocalScale = scale;
        return true;
    }
}
