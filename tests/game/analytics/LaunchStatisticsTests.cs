/*
 * Checks the counts of launches and of minutes since the first launch and in play.
 */
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Analytics;

public sealed class LaunchStatisticsTests : GameTest
{
    [Fact]
    public void Launches_and_whole_minutes_played_add_up_over_pauses()
    {
        LocalPrefs.SetInt("CurrentGameLaunchCount", 41);
        Assert.True(VnkSomeAnalytics.Run());
        Assert.Equal((42, 0, 0),
            (VnkSomeAnalytics.GameLaunchCount, VnkSomeAnalytics.TimeSinceFirstLaunch, VnkSomeAnalytics.TotalInGameTime));
        Play(170);
        Play(90);
        // Each stretch is cut to whole minutes by itself: 170 seconds give 2 and 90 give 1,
        // although 260 together would give 4. The time since the first launch includes the pauses:
        // 1460 seconds are 24 minutes.
        Assert.Equal((3, 24), (VnkSomeAnalytics.TotalInGameTime, VnkSomeAnalytics.TimeSinceFirstLaunch));
        Assert.Equal(["42", "3"], new[] { "CurrentGameLaunchCount", "TotalGameTimeInMinutes" }.Select(LocalPrefs.GetBy));
        Assert.True(LocalPrefs.HasKey("TimeFristLaunchInMinutes"));
        // A clock set back must not take minutes away.
        Host.Clock.UtcNow -= TimeSpan.FromHours(1);
        Host.Focus(false);
        Assert.Equal(3, VnkSomeAnalytics.TotalInGameTime);

        void Play(int seconds)
        {
            Host.Clock.Advance(seconds);
            Host.Focus(false);
            Host.Clock.Advance(600);
            Host.Focus(true);
        }
    }
}
