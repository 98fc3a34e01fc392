/*
 * Lets state graphs report to the trackers. The notifying actions hand their action type to the
 * shared ZX_AnalyticsController, alone, with a string, or with an icon's place in its row. The
 * first-launch action bypasses that controller: it reads PlayerPrefs, sends through
 * AnalyticsService and marks the fact as reported in Globals.
 */
using System.Globalization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.AppFlow;

public sealed class ZX_NotifyAnalytics : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;

    protected override void Work() => ZX_AnalyticsController.instance.Notify(action);
}

public sealed class ZX_NotifyAnalyticsWithStringArgs : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;
    public Var<string> arg = "";

    protected override void Work() => ZX_AnalyticsController.instance.Notify(action, arg.Value);
}

/// <summary>On a map icon: tells the trackers of it, with its position counted from the left edge of the screen.</summary>
public sealed class ZX_NotifyAnalyticsWithMinigameTapArgs : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;

    protected override void Work() => ZX_AnalyticsController.instance.Notify(action, Describe(Owner.Transform));

    public static ZXAnalyticsMiniGameTapArgs Describe(Transform icon)
    {
        if (icon.Parent is not { } row) return new(icon.Name, 0, "");
        var first = icon.SiblingIndex;
        // Takes the camera to stand at x = 0 and the siblings to run from left to right. For icon
        // 5, with siblings 3 and 4 in view and 2 beyond the edge, first becomes 3 and the position
        // 2. Without a main camera the walk goes down to sibling 0.
        var leftEdge = -Camera.Main?.HalfView().x ?? float.MinValue;
        while (first > 0 && row.GetChild(first - 1).Position.x >= leftEdge) first--;
        return new(icon.Name, icon.SiblingIndex - first, row.Name);
    }
}

/// <summary>Does nothing; older graphs still name it.</summary>
public sealed class JW_SendSpecAnalytics : InstantAction
{
    public Var<string> eventName = "", paramName = "";

    protected override void Work() { }
}

/// <summary>Reports a fact about the first game, once and only in the very first launch. It never finishes.</summary>
public sealed class Omnix_AnalyticsFirstLaunchEvent : MachineAction
{
    public Fact eventVariable;
    public Var<string> FirstLaunchMiniGame = "";

    /// <summary>
    /// The names serve as event names and in the flag keys, so renaming one changes both.
    /// </summary>
    public enum Fact { TimeBetweenFirstLaunchAndFirstMiniGame, FirstLaunchMiniGame }

    private string ReportedFlag => "Omnix/" + eventVariable;

    public override void Enter()
    {
        if (PlayerPrefs.GetString(QV_GetRemoteSettings.FirstLaunch) != "True" || Globals.Get<bool>(ReportedFlag)) return;
        // A launch time that can't be parsed reports nothing and leaves the flag unset, so a later
        // entry tries again.
        if (eventVariable == Fact.FirstLaunchMiniGame) Report("Game", FirstLaunchMiniGame.Value);
        else if (DateTime.TryParse(PlayerPrefs.GetString(QV_GetRemoteSettings.FirstLaunchTime), CultureInfo.InvariantCulture, out var then))
            Report("Time", ((long)(Time.LocalNow - then).TotalSeconds).ToString(CultureInfo.InvariantCulture), " seconds");
    }

    /// <summary>
    /// The unit goes only to the log; 90 seconds are tracked as "90".
    /// </summary>
    private void Report(string parameter, string value, string unit = "")
    {
        Log.Info($"{eventVariable}: {value}{unit}");
        AnalyticsService.TrackEvent(eventVariable.ToString(), parameter, value);
        Globals.Set(ReportedFlag, true);
    }
}
