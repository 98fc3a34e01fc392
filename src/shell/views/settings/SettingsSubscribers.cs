using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController.ActionTypes;

namespace Kelvo.ToolKit.Shell;

/// <summary>Gives the present settings to analytics.</summary>
public sealed class SettingsSegmentData : Script
{
    [Inject] private ISettingsSegment? segment;

    public void SetParameters()
    {
        segment!.SetMusic(Audio.MusicVolume > 0);
        // In the reports, the switch for sound effects is called "voice prompt".
        segment.SetVoicePrompt(Audio.SoundVolume > 0);
        segment.SetLanguage(AppState.instance.currentLangStr);
    }
}

/// <summary>Tells the games' trackers what happens in the settings.</summary>
public sealed class SettingsTracking : Script
{
    public SettingsView View = null!;

    protected override void OnWake()
    {
        View.OnViewOpened.Add(() => Notify(SettingsButtonTapped));
        // In the reports, the settings are called "info".
        View.OnViewOpened.Add(QX_Analytics.SetTapInfo);
        View.OnViewClosed.Add(() => Notify(SettingsWindowClosed));
        // The trackers have no event for the sound effects.
        foreach (var volume in GetComponentsInChildren<AudioChangeButton>(includeInactive: true))
            if (volume.Type == AudioButtonType.Music) volume.OnVolumeChanged.Add(_ => Notify(MusicChanged));
        foreach (var language in GetComponentsInChildren<LanguageSetButton>(includeInactive: true))
            language.OnLanguageChanged.Add(name => ZX_AnalyticsController.IfRunning?.Notify(LanguageChanged, name));
        Report<OpenStoreButton>(RateAppButtonTapped);
        Report<OpenSupportButton>(SupportButtonTapped);
        Report<OpenHomeUrlButton>(WebsiteButtonTapped);
        if (GetComponentInChildren<OpenExitFormButton>(includeInactive: true) is { } exit)
            exit.OnClicked += (_, _) => QX_Analytics.SetTapExit();
        Messenger.Subscribe(AMEvents.pgSuccess, NotePassage);
    }

    protected override void OnDestroy() => Messenger.Unsubscribe(AMEvents.pgSuccess, NotePassage);

    private static void NotePassage() => Notify(ParentalGateSuccess);
    private static void Notify(ZX_AnalyticsController.ActionTypes action) => ZX_AnalyticsController.IfRunning?.Notify(action);

    private void Report<T>(ZX_AnalyticsController.ActionTypes tap) where T : UIButton
    {
        if (GetComponentInChildren<T>(includeInactive: true) is { } button) button.OnClicked += (_, _) => Notify(tap);
    }
}

/// <summary>
/// Tells the app's own analytics what happens in the settings. <see cref="SettingsTracking"/> does the same for the games' trackers.
/// </summary>
public sealed class SettingsViewEventsSubscriber : Script
{
    public SettingsView? SettingsView;
    public SettingsSegmentData? SegmentData;
    public OpenHomeUrlButton? SiteButton;
    public OpenSupportButton? SupportButton;
    public UIButton? RateUsButton;
    [Inject] private ISettingsSegment? segment;

    protected override void OnWake()
    {
        // The reports of SetMenuOpened and SetMenuClosed contain the values that SetParameters stores, so SetParameters is added first.
        SettingsView!.OnViewOpened.Add(SegmentData!.SetParameters);
        SettingsView.OnViewOpened.Add(segment!.SetMenuOpened);
        SettingsView.OnViewClosed.Add(SegmentData.SetParameters);
        SettingsView.OnViewClosed.Add(segment.SetMenuClosed);
        SiteButton?.OnURLOpened.Add(segment.SendSiteOpened);
        SupportButton?.OnSupportOpened.Add(segment.SendSupportOpened);
        if (RateUsButton) RateUsButton.OnClicked += (_, _) => segment.SendRateUsClicked();
    }
}
