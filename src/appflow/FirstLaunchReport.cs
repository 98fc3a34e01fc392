/*
 * Sends up to two analytics events about the first game opened. Both need the stored first-launch
 * mark, and each has its own flag in the globals that blocks a second report.
 */
using System.Globalization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Tells which game was the first and how soon it was opened, once and only in the very first launch.</summary>
public static class FirstLaunchReport
{
    private static readonly ILog log = LogFactory.Create(typeof(FirstLaunchReport));

    /// <summary>
    /// The names serve as event names and as part of the flag keys, so renaming one changes both.
    /// </summary>
    public enum Fact { TimeBetweenFirstLaunchAndFirstMiniGame, FirstLaunchMiniGame }

    public static void Send(string game)
    {
        Send(Fact.TimeBetweenFirstLaunchAndFirstMiniGame, game);
        Send(Fact.FirstLaunchMiniGame, game);
    }

    public static void Send(Fact fact, string game)
    {
        var isFirstLaunch = PlayerPrefs.GetString(Omnix_RemoteSettings.FirstLaunch) == "True";
        if (!isFirstLaunch || Globals.Get<bool>(ReportedFlag(fact))) return;
        if (fact == Fact.FirstLaunchMiniGame)
        {
            Report(fact, "Game", game);
            return;
        }
        var launched = PlayerPrefs.GetString(Omnix_RemoteSettings.FirstLaunchTime);
        // With a missing or unreadable time nothing is sent and the flag stays unset, so a later
        // call tries again.
        if (!DateTime.TryParse(launched, CultureInfo.InvariantCulture, out var then)) return;
        // The cast drops the fraction: 90.9 becomes 90.
        var seconds = (long)(Time.LocalNow - then).TotalSeconds;
        Report(fact, "Time", seconds.ToString(CultureInfo.InvariantCulture), " seconds");
    }

    private static string ReportedFlag(Fact fact) => "Omnix/" + fact;

    private static void Report(Fact fact, string parameter, string value, string unit = "")
    {
        log.Info($"{fact}: {value}{unit}");
        AnalyticsService.TrackEvent(fact.ToString(), parameter, value);
        Globals.Set(ReportedFlag(fact), true);
    }
}
