/*
 * Sums up how the category map is used between two suspensions of the app. The two Notify
 * overloads raise the counters, and AppSuspended sends them as one event through the controller
 * and then clears them. The counters live only in memory, because the tracker keeps the inherited
 * IsSaved, which returns false.
 */
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Counts taps on the category map and reports them when the app loses the focus.</summary>
public sealed class ZX_AnMapData(ZX_AnalyticsController controller) : Tracker(controller, "map")
{
    private readonly string eventName = EventName("", "map");

    public ulong CurrentNumMapCategoriesTaps { get; private set; }
    public ulong CurrentNumMapCategoriesButtonTaps { get; private set; }
    public ulong CurrentNumMapCategoriesChangedByScrolling { get; private set; }
    public ulong CurrentNumMapAvailableMinigameTaps { get; private set; }
    public ulong CurrentNumMapCrossPromoTaps { get; private set; }
    public ulong CurrentNumMapSettingsButtonTaps { get; private set; }

    /// <summary>Counts the actions that are reported without an argument.</summary>
    public override void Notify(ActionTypes action)
    {
        switch (action)
        {
            case ActionTypes.CategoriesButtonTapped: CurrentNumMapCategoriesButtonTaps++; break;
            case ActionTypes.CrossPromoTapped: CurrentNumMapCrossPromoTaps++; break;
            case ActionTypes.SettingsButtonTapped: CurrentNumMapSettingsButtonTaps++; break;
            // Track reads the counters, so it must run before Reset, or the event would contain
            // only zeros. An event is sent even if nothing was tapped.
            case ActionTypes.AppSuspended:
                Track();
                Reset();
                break;
        }
    }

    /// <summary>Counts the actions that are reported with an argument.</summary>
    public override void Notify(ActionTypes action, object? argument)
    {
        // The argument is ignored, so a null argument counts too. The same action sent without an
        // argument reaches the other overload and is not counted here.
        switch (action)
        {
            case ActionTypes.CategoryTapped: CurrentNumMapCategoriesTaps++; break;
            case ActionTypes.CategoryChangedByScrolling: CurrentNumMapCategoriesChangedByScrolling++; break;
            case ActionTypes.MinigameTapped: CurrentNumMapAvailableMinigameTaps++; break;
        }
    }

    /// <summary>
    /// SharedData must be set before the first suspension. WholeMinutes rounds halves to the even
    /// number, so 150 seconds give 2 and 210 seconds give 4. Three category taps and one button tap
    /// give "3_1".
    /// </summary>
    private void Track() => Controller.TrackEvent(eventName, Controller.AddCommonParamsToEventParams(new()
    {
        ["totalTime"] = WholeMinutes(Controller.SharedData!.CurrentSessionTime),
        ["categories"] = $"{CurrentNumMapCategoriesTaps}_{CurrentNumMapCategoriesButtonTaps}",
        ["scroll"] = CurrentNumMapCategoriesChangedByScrolling,
        ["game"] = CurrentNumMapAvailableMinigameTaps,
        ["cross_promo"] = CurrentNumMapCrossPromoTaps,
        // The second number has always been 0.
        ["setting_info"] = $"{CurrentNumMapSettingsButtonTaps}_0",
    }));

    /// <summary>
    /// A counter that is not cleared here would carry its taps into the next event.
    /// </summary>
    private void Reset()
    {
        CurrentNumMapCategoriesTaps = 0;
        CurrentNumMapCategoriesButtonTaps = 0;
        CurrentNumMapCategoriesChangedByScrolling = 0;
        CurrentNumMapAvailableMinigameTaps = 0;
        CurrentNumMapCrossPromoTaps = 0;
        CurrentNumMapSettingsButtonTaps = 0;
    }
}
