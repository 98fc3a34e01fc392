using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Tells the trackers what happened to a map icon, and the icon's position counted from the left edge of the screen.</summary>
public sealed class ZX_NotifyAnalyticsWithMinigameTapArgs : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;

    protected override void Work() => ZX_AnalyticsController.instance.Notify(action, Describe(Owner.Transform));

    public static ZXAnalyticsMiniGameTapArgs Describe(Transform icon)
    {
        if (icon.Parent is not { } row) return new(icon.Name, icon.SiblingIndex, "");

        // The camera of the map stands at x = 0.
        var leftEdge = Camera.Main ? -Camera.Main.HalfView().x : float.MinValue;
        var firstInView = icon.SiblingIndex;
        while (firstInView > 0 && row.GetChild(firstInView - 1).Position.x >= leftEdge) firstInView--;
        return new(icon.Name, icon.SiblingIndex - firstInView, row.Name);
    }
}
