using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

public interface IReadOnlySettings
{
    bool ShouldUseParental { get; }
    bool ShouldUseShareMenu { get; }
    bool ShouldUseContactUsMenu { get; }
    string ParentalMenuDesign { get; }
    string RateUsMenuDesign { get; }
    string ShareMenuDesign { get; }
    string ContactUsMenuDesign { get; }
    int ShowedCount { get; }
    int GameFinishedCount { get; }
    int GameNotFinishedCount { get; }

    string ToExtendedSettings();
}

/// <summary>Decides from the remote settings and the stored counters whether the rating prompt is due.</summary>
public sealed class RateAppSettings(RateAppRemoteSettings remote, RateAppPreferences preferences) : IReadOnlySettings
{
    public const int MinPositiveStarsCount = 4, MaxSystemRateUsShows = 3;

    private static readonly ILog log = LogFactory.CreateFor<RateAppSettings>();

    public bool ShouldUseParental => remote.Settings.Parental;
    public bool ShouldUseShareMenu => remote.Settings.SharingMenuLink;
    public bool ShouldUseContactUsMenu => remote.Settings.ContactUs;
    public string ParentalMenuDesign => remote.MenuType.Parental;
    public string RateUsMenuDesign => remote.MenuType.RateUs;
    public string ShareMenuDesign => remote.MenuType.SharingMenuLink;
    public string ContactUsMenuDesign => remote.MenuType.ContactUs;
    public int ShowedCount => preferences.ShowedCount;
    public int GameFinishedCount => preferences.GameFinishedCount;
    public int GameNotFinishedCount => preferences.GameNotFinishedCount;

    /// <summary>Returns whether the prompt is due. The counter that made the prompt due then starts again at 0.</summary>
    public bool CanShowRateApp()
    {
        var due = remote.Periodicity;
        // The log then says "because of Internet".
        if (!Network.Online) return RefuseBecause($"of Internet ({Network.Reach})");
        if (!ReviewRequestProxy.HasStore) return RefuseBecause("no store is set");
        if (preferences.IsRated) return RefuseBecause("app is already rated");
        if (remote.Settings.Shutdown) return RefuseBecause("it is shutdown by remotes");
        if (ShowedCount >= due.MaxCount) return RefuseBecause($"ShowedCount is {ShowedCount} and MaxCount is {due.MaxCount}");
        if (!preferences.IsFirstShowed)
        {
            var reason = $"First is {due.First} and GameFinishedCount is {GameFinishedCount}";
            if (GameFinishedCount < due.First) return RefuseBecause(reason);
            preferences.MarkAsFirstShowed();
            return ShowBecause(reason, preferences.ResetGameFinishedCount);
        }
        if (GameFinishedCount >= due.FinishedGame)
            return ShowBecause($"FinishedGame is {due.FinishedGame} and GameFinishedCount is {GameFinishedCount}",
                preferences.ResetGameFinishedCount);
        if (GameNotFinishedCount >= due.NotFinishedGame)
            return ShowBecause($"NotFinishedGame is {due.NotFinishedGame} and GameNotFinishedCount is {GameNotFinishedCount}",
                preferences.ResetGameNotFinishedCount);
        // Both counters are still too low. This is the usual case and no error, although the old text of the message sounds like one.
        return RefuseBecause("no case was covered (if one should have been, ask the toolkit's developers to fix it)");
    }

    public void Print() => log.Debug(this);
    public string ToExtendedSettings() => ToString();
    public override string ToString() => $"{remote}\n{preferences}";

    private static bool RefuseBecause(string reason)
    {
        log.Debug("Will not show Rate App because " + reason);
        return false;
    }

    private static bool ShowBecause(string reason, Action resetCount)
    {
        log.Debug("Will show Rate App because " + reason);
        resetCount();
        return true;
    }
}
