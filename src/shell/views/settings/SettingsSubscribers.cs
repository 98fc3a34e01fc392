using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Hands the present settings to analytics.</summary>
public sealed class SettingsSegmentData : Script
{
    [Inject] private ISettingsSegment? segment;

    public void SetParameters()
    {
        segment!.SetMusic(Audio.MusicVolume > 0);
        segment.SetVoicePrompt(Audio.SoundVolume > 0);
        segment.SetLanguage(AppState.instance.currentLangStr);
    }
}

/// <summary>Reports what parents do in the settings.</summary>
public sealed class SettingsViewEventsSubscriber : Script
{
    public SettingsView? SettingsView;
    public SettingsSegmentData? SegmentData;
    public OpenHomeUrlButton? SiteButton;
    public OpenSupportButton? SupportButton;
    public UIButton? RateUsButton;
    [Inject] private ISettingsSegment? segment;

    // Whoever opens the view calls its OnOpen only after this.
    protected override void OnWake()
    {
        foreach (var (notice, report) in new[] { (SettingsView!.OnViewOpened, (Action)segment!.SetMenuOpened), (SettingsView.OnViewClosed,
            segment.SetMenuClosed) })
        {
            notice.Add(SegmentData!.SetParameters);
            notice.Add(report);
        }
        SiteButton?.OnURLOpened.Add(segment.SendSiteOpened);
        SupportButton?.OnSupportOpened.Add(segment.SendSupportOpened);
        if (RateUsButton) RateUsButton.OnClicked += (_, _) => segment.SendRateUsClicked();
    }
}
