using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Counts launches and minutes played across runs.</summary>
public sealed class VnkSomeAnalytics : GlobalSingletonBehaviour<VnkSomeAnalytics>
{
    private const string KeyCurrentGameLaunchCount = "CurrentGameLaunchCount";
    // The misspelled key must stay, because the preferences of earlier runs contain it.
    private const string KeyTimeFirstLaunchInMinutes = "TimeFristLaunchInMinutes";
    private const string KeyTotalGameTimeInMinutes = "TotalGameTimeInMinutes";

    private static int totalGameTimeInMinutes;
    private static long timeSessionsStart;

    static VnkSomeAnalytics() =>
        Statics.OnReset(() =>
        {
            GameLaunchCount = 0;
            FirstLaunch = 0;
            totalGameTimeInMinutes = 0;
            timeSessionsStart = 0;
        });

    /// <summary>The number of launches, this one included.</summary>
    public static int GameLaunchCount { get; private set; }

    /// <summary>The time of the first launch, in minutes since the beginning of the year 1.</summary>
    public static int FirstLaunch { get; private set; }
    public static int TimeSinceFirstLaunch => MinuteNow - FirstLaunch;

    /// <summary>The whole minutes of all sessions, this session included. Setting the clock back does not reduce the total.</summary>
    public static int TotalInGameTime => totalGameTimeInMinutes + Math.Max(0, SessionMinutes);

    private static int SessionMinutes => (int)((Time.LocalNow.Ticks - timeSessionsStart) / TimeSpan.TicksPerMinute);
    private static int MinuteNow => (int)(Time.LocalNow.Ticks / TimeSpan.TicksPerMinute);

    protected override void DoAwake()
    {
        GameLaunchCount = LocalPrefs.GetInt(KeyCurrentGameLaunchCount) + 1;
        LocalPrefs.SetInt(KeyCurrentGameLaunchCount, GameLaunchCount);
        var first = MinuteNow;
        var isKnown = LocalPrefs.GetInt(KeyTimeFirstLaunchInMinutes, ref first);
        if (!isKnown) LocalPrefs.SetInt(KeyTimeFirstLaunchInMinutes, first);
        FirstLaunch = first;
        totalGameTimeInMinutes = LocalPrefs.GetInt(KeyTotalGameTimeInMinutes);
        timeSessionsStart = Time.LocalNow.Ticks;
        LocalPrefs.Save();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
        {
            timeSessionsStart = Time.LocalNow.Ticks;
            return;
        }
        var minutes = SessionMinutes;
        if (minutes <= 0) return;

        // The minutes move from the session to the total, so TotalInGameTime stays the same.
        timeSessionsStart += minutes * TimeSpan.TicksPerMinute;
        totalGameTimeInMinutes += minutes;
        LocalPrefs.SetInt(KeyTotalGameTimeInMinutes, totalGameTimeInMinutes);
        LocalPrefs.Save();
    }
}
