using JollyDishes;
using Kelvo.Engine;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>
/// Reports what changes in the settings window. A tapped link is reported twice: when the grown-up passes the parental gate, and when the
/// grown-up returns to the app.
/// </summary>
public sealed class ZX_AnSettingsData(ZX_AnalyticsController controller) : Tracker(controller, "settings")
{
    private readonly string eventName = EventName("", "info");
    private bool isActive, isMusicChanged, areHintsChanged, isRateAppTapped, isSupportTapped, isWebsiteTapped, isCrossPromoTumblerTapped;
    private string? oldLanguage, newLanguage;

    /// <summary>After taps on several links, only the first of them in this order is reported. Old evaluations expect this.</summary>
    private string? TappedLink
    {
        get
        {
            if (isRateAppTapped) return "rateApp";
            if (isSupportTapped) return "support";
            return isWebsiteTapped ? "website" : null;
        }
    }

    public override void Notify(ActionTypes action)
    {
        if (isActive)
        {
            NotifyOpen(action);
            return;
        }
        if (action != ActionTypes.SettingsButtonTapped) return;
        isActive = true;
        oldLanguage = TrackedApp.Current.Language;
        newLanguage = oldLanguage;
    }

    public override void Notify(ActionTypes action, object? argument)
    {
        if (isActive && action == ActionTypes.LanguageChanged) newLanguage = argument as string;
    }

    private void NotifyOpen(ActionTypes action)
    {
        switch (action)
        {
            case ActionTypes.MusicChanged: isMusicChanged = true; break;
            case ActionTypes.HintsChanged: areHintsChanged = true; break;
            case ActionTypes.RateAppButtonTapped: isRateAppTapped = true; break;
            case ActionTypes.SupportButtonTapped: isSupportTapped = true; break;
            case ActionTypes.WebsiteButtonTapped: isWebsiteTapped = true; break;
            case ActionTypes.CrossPromoTumblerTapped: isCrossPromoTumblerTapped = true; break;
            case ActionTypes.ParentalGateSuccess when TappedLink is { } link:
                Track(link);
                Reset(links: false, windowClosed: false);
                break;
            case ActionTypes.AppResumed when TappedLink is { } link:
                Track(link + "Back", away: Time.UtcNow - Controller.SharedData!.LastSuspendDate);
                Reset(links: true, windowClosed: false);
                break;
            case ActionTypes.SettingsWindowClosed:
                // The cross-promo switch alone causes no report. Its state is only added to other reports.
                if (isMusicChanged || areHintsChanged || oldLanguage != newLanguage) Track("back");
                Reset(links: true, windowClosed: true);
                break;
        }
    }

    private void Track(string action, TimeSpan? away = null)
    {
        var parameters = Controller.AddCommonParamsToEventParams(new() { ["action"] = action });
        if (isMusicChanged) parameters["musicChange"] = "music" + OnOrOff(TrackedApp.Current.MusicIsOn);
        if (areHintsChanged) parameters["hintsChange"] = "hints" + OnOrOff(PlayerPrefs.GetInt("Omnix/HelpHand") == 1);
        if (oldLanguage != newLanguage) parameters["languageChange"] = $"from_{oldLanguage}_to_{newLanguage}";
        if (away != null) parameters["timeToBack"] = WholeMinutes(away.Value);
        if (isCrossPromoTumblerTapped) parameters["crossPromoTumblerChange"] = TrackedApp.Current.CrossPromoDisabled;
        Controller.TrackEvent(eventName, parameters);
    }

    private static string OnOrOff(bool isOn) => isOn ? "On" : "Off";

    /// <summary>
    /// Clears the changes that have been reported. <see cref="isCrossPromoTumblerTapped"/> is never cleared, so after the first tap every
    /// report contains the state of that switch. Evaluations of the reports may depend on this.
    /// </summary>
    private void Reset(bool links, bool windowClosed)
    {
        isMusicChanged = false;
        areHintsChanged = false;
        oldLanguage = newLanguage;
        if (windowClosed) isActive = false;
        if (!links) return;
        isRateAppTapped = false;
        isSupportTapped = false;
        isWebsiteTapped = false;
    }
}
