using System.Collections;
using System.Globalization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>
/// Owns the trackers. The controller passes every notification to all trackers, notifies them every second, and stores their data.
/// </summary>
public sealed class ZX_AnalyticsController : GlobalSingletonBehaviour<ZX_AnalyticsController>
{
    /// <summary>
    /// Tells other code that the trackers are always on. The constant has nothing to do with the property <see cref="Component.Enabled"/>,
    /// which it hides.
    /// </summary>
    public new const bool Enabled = true;
    public const string AnalyticsPrefix = "zx_an/";

    private IZXAnalyticsData[] dataList = [];
    private bool initCompleted;

    public enum ActionTypes
    {
        AppStarted = 0, AppSuspended = 1, AppResumed = 2, SessionStarted = 3, SessionWillEnd = 4, SecondPassed = 5,
        MiniGameLoaded = 6, MiniGameCompleted = 7, MiniGameRestarted = 8, MiniGameUnloaded = 9, MiniGamePlayNext = 39,
        CategoryTapped = 10, CategoriesButtonTapped = 11, CategoryChangedByScrolling = 12, MinigameTapped = 13, CrossPromoTapped = 15,
        SettingsButtonTapped = 16, MusicChanged = 18, HintsChanged = 19, LanguageChanged = 20, RateAppButtonTapped = 21,
        SupportButtonTapped = 22, WebsiteButtonTapped = 23, SettingsWindowClosed = 25, CrossPromoTumblerTapped = 26,
        TermsOfUseTapped = 27, PrivacyPolicyTapped = 28,
        ParentalGateOpened = 30, ParentalGateSuccess = 31, ParentGateReject = 32, ParentalGateClosed = 33,
        PollOpenedFromGameStart = 45, PollOpenedFromParentZone = 46,
        PollAgeSelectionChanged = 47, PollGenderSelectionChanged = 48, PollInterestsSelectionChanged = 49,
        PollQuitByRemindLater = 50, PollQuitByDontShowAgain = 51, PollQuitBySkip = 52, PollQuitByCompletion = 53,
    }

    /// <summary>Data that all trackers use. The data is null until remote settings are available for the first time.</summary>
    public ZX_AnHelperData? HelperData { get; private set; }

    /// <inheritdoc cref="HelperData"/>
    public ZX_AnSharedData? SharedData { get; private set; }

    public void Notify(ActionTypes action)
    {
        foreach (var tracker in dataList) tracker.Notify(action);
    }

    public void Notify(ActionTypes action, object? argument)
    {
        foreach (var tracker in dataList) tracker.Notify(action, argument);
    }

    public void Notify(ActionTypes action, object? argument, object? second)
    {
        foreach (var tracker in dataList) tracker.Notify(action, argument, second);
    }

    public void TrackEvent(string eventName, Dictionary<string, object?> parameters)
    {
        if (initCompleted) AnalyticsService.TrackEvent(eventName, parameters);
    }

    /// <summary>Adds the common parameters to the given dictionary, and returns the same dictionary.</summary>
    public Dictionary<string, object?> AddCommonParamsToEventParams(Dictionary<string, object?> parameters)
    {
        parameters["appVersion_lang"] = $"{Device.App.Version}_{TrackedApp.Current.Language}";
        parameters["LauncherC_dateDownload"] = string.Create(CultureInfo.InvariantCulture,
            $"{SharedData?.LaunchCounter}_{SharedData?.FirstLaunchDate.ToUniversalTime():yyyyMMdd}");
        return parameters;
    }

    protected override void DoAwake()
    {
        Scenes.Keep(SceneObject);
        if (TrackedApp.Current.RemoteSettingsAreAvailable) Init();
        TrackedApp.Current.RemoteSettingsFilled += Init;
    }

    protected override void DoDestroy()
    {
        TrackedApp.Current.RemoteSettingsFilled -= Init;
        SharedData?.Dispose();
    }

    protected override void OnFocus(bool focused)
    {
        if (!initCompleted) return;

        // The trackers note the time of the suspension, so the notification comes before the save.
        Notify(focused ? ActionTypes.AppResumed : ActionTypes.AppSuspended);
        if (!focused) Save();
    }

    /// <summary>Runs each time remote settings arrive. The categories may have changed, so all trackers are created anew.</summary>
    private void Init()
    {
        if (initCompleted) Save();
        SharedData?.Dispose();
        HelperData = new();
        SharedData = new(this);
        dataList =
            [SharedData, new ZX_AnMapData(this), new ZX_AnSettingsData(this), new ZX_AnGPFavData(this), new ZX_AnPuSurveyData(this)];
        foreach (var tracker in dataList) Load(tracker);
        if (initCompleted) return;
        initCompleted = true;
        StartRoutine(BeatSeconds());
        Notify(ActionTypes.AppStarted);
    }

    private static void Load(IZXAnalyticsData tracker)
    {
        var key = KeyOf(tracker);
        if (tracker.IsSaved() && PlayerPrefs.HasKey(key)) tracker.LoadFromJSON(PlayerPrefs.GetString(key));
    }

    private void Save()
    {
        // Some trackers keep no data from run to run.
        var lastingTrackers = dataList.Where(tracker => tracker.IsSaved());
        foreach (var tracker in lastingTrackers)
            PlayerPrefs.SetString(KeyOf(tracker), tracker.GetJSONString());
        PlayerPrefs.Save();
    }

    private IEnumerator BeatSeconds()
    {
        var second = Wait.RealSeconds(1);
        while (true)
        {
            yield return second;
            // While another window is in front, the game goes on, but nobody plays it.
            if (Game.Focused) Notify(ActionTypes.SecondPassed);
        }
    }

    private static string KeyOf(IZXAnalyticsData tracker) => AnalyticsPrefix + tracker.GetName();
}

/// <summary>Starts the trackers when its scene loads.</summary>
public sealed class AnalyticsBootstrap : Script
{
    protected override void OnWake()
    {
        ZX_CrossBannerController.Run();
        ZX_AnalyticsController.Run();
    }
}

/// <summary>This service does nothing, but scenes may look for it.</summary>
public sealed class ZX_CrossBannerController : GlobalSingletonBehaviour<ZX_CrossBannerController>;
