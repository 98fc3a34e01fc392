/*
 * Combines the remote thresholds with the stored counters to decide whether a rating prompt may
 * appear, and offers both to the rating steps through IReadOnlySettings. CanShowRateApp is more
 * than a query: when it returns true, it has already reset a counter, so a second call can give
 * another answer. It does not raise ShowedCount, which has to be incremented elsewhere for
 * MaxCount to take effect.
 */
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
    /// <summary>
    /// With a minimum of 4, a rating of 4 stars counts as good and one of 3 as poor. The limit of 3
    /// lets SystemRateUsState request the iOS dialog at counts 0, 1 and 2, and sends later ratings
    /// to the store.
    /// </summary>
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
        if (!Network.Online) return Refuse($"because of Internet ({Network.Reach})");
        if (!ReviewRequestProxy.HasStore) return Refuse("because no store is set");
        if (preferences.IsRated) return Refuse("because app is already rated");
        if (remote.Settings.Shutdown) return Refuse("because it is shutdown by remotes");
        // With a MaxCount of 5, counts 0 to 4 pass and 5 is refused.
        if (ShowedCount >= due.MaxCount) return Refuse($"because ShowedCount is {ShowedCount} and MaxCount is {due.MaxCount}");
        // Until the first prompt, only finished games matter: with First at 2, one finished game
        // and nine unfinished ones are still refused.
        if (!preferences.IsFirstShowed)
        {
            // The text is built before the reset, so the log shows the count that led to the
            // decision.
            var reason = $"because First is {due.First} and GameFinishedCount is {GameFinishedCount}";
            if (GameFinishedCount < due.First) return Refuse(reason);
            preferences.MarkAsFirstShowed();
            return Allow(reason, preferences.ResetGameFinishedCount);
        }
        // Finished games are tested first, and only their counter is reset. With the defaults, 3
        // finished and 5 unfinished games allow a prompt here, and the untouched 5 can allow
        // another at the next call.
        if (GameFinishedCount >= due.FinishedGame)
            return Allow($"because FinishedGame is {due.FinishedGame} and GameFinishedCount is {GameFinishedCount}",
                preferences.ResetGameFinishedCount);
        if (GameNotFinishedCount >= due.NotFinishedGame)
            return Allow($"because NotFinishedGame is {due.NotFinishedGame} and GameNotFinishedCount is {GameNotFinishedCount}",
                preferences.ResetGameNotFinishedCount);
        // Both counters are still too low. This is the usual case and no error, although the old text of the message sounds like one.
        return Refuse("because no case was covered (if one should have been, ask the toolkit's developers to fix it)");
    }

    public void Print() => log.Debug(this);
    public string ToExtendedSettings() => ToString();
    public override string ToString() => $"{remote}\n{preferences}";

    private static bool Refuse(string reason)
    {
        log.Debug("Will not show Rate App " + reason);
        return false;
    }

    /// <summary>
    /// The caller passes the reset that belongs to its case, so the other counter keeps its value.
    /// </summary>
    private static bool Allow(string reason, Action resetCount)
    {
        log.Debug("Will show Rate App " + reason);
        resetCount();
        return true;
    }
}
