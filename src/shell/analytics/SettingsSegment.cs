namespace Kelvo.ToolKit.Shell;

public interface ISettingsSegment
{
    bool VoicePromptValue { get; }
    bool MusicValue { get; }

    /// <summary>The reading mode is stored here, but no event sends it.</summary>
    string? ReadingModeValue { get; }

    string? LanguageValue { get; }

    /// <summary>True if the gallery was cleared after the previous event.</summary>
    bool GalleryClearedValue { get; }

    /// <summary>
    /// An analytics service can read this while it gets the event for the menu's opening. At all other times it is false.
    /// </summary>
    bool MenuOpenedValue { get; }

    /// <summary>
    /// An analytics service can read this while it gets the event for the menu's closing. At all other times it is false.
    /// </summary>
    bool MenuClosedValue { get; }

    void SetVoicePrompt(bool on);
    void SetMusic(bool on);
    void SetReadingMode(string mode);
    void SetLanguage(string language);
    void SetGalleryCleared();
    void SetMenuOpened();
    void SetMenuClosed();

    /// <summary>Lets the action set the values that the event carries, sends the event, and clears the values.</summary>
    void Send(string eventName, Action? action = null);

    void SendSiteOpened();
    void SendSupportOpened();
    void SendRateUsClicked();
    void Clear();
}

/// <summary>Reports what parents do in the settings. The values are cleared after each event.</summary>
public sealed class SettingsSegment(IAnalyticsService analyticsSender) : Segment(analyticsSender), ISettingsSegment
{
    private static readonly string MenuOpened = Event("sc", "openInfo"), MenuClosed = Event("sc", "closeInfo"),
        Support = Event("sc", "support"), Site = Event("sc", "site"), RateUs = Event("sc", "rateUs");

    public bool VoicePromptValue { get; private set; }
    public bool MusicValue { get; private set; }
    public string? ReadingModeValue { get; private set; }
    public string? LanguageValue { get; private set; }
    public bool GalleryClearedValue { get; private set; }
    public bool MenuOpenedValue { get; private set; }
    public bool MenuClosedValue { get; private set; }

    public void SetVoicePrompt(bool on) => VoicePromptValue = on;
    public void SetMusic(bool on) => MusicValue = on;
    public void SetReadingMode(string mode) => ReadingModeValue = mode;
    public void SetLanguage(string language) => LanguageValue = language;
    public void SetGalleryCleared() => GalleryClearedValue = true;
    public void SetMenuOpened() => Send(MenuOpened, () => MenuOpenedValue = true);
    public void SetMenuClosed() => Send(MenuClosed, () => MenuClosedValue = true);
    public void SendSiteOpened() => Send(Site);
    public void SendSupportOpened() => Send(Support);
    public void SendRateUsClicked() => Send(RateUs);

    public override void Clear()
    {
        VoicePromptValue = false;
        MusicValue = false;
        ReadingModeValue = null;
        LanguageValue = null;
        GalleryClearedValue = false;
        MenuOpenedValue = false;
        MenuClosedValue = false;
    }

    protected override Dictionary<string, object?> Parameters(string eventName)
    {
        if (eventName != MenuOpened && eventName != MenuClosed) return [];
        Dictionary<string, object?> parameters =
            new() { ["language"] = LanguageValue, ["music"] = Text(MusicValue), ["voicePrompt"] = Text(VoicePromptValue) };
        if (eventName == MenuClosed) parameters["galleryCleared"] = Text(GalleryClearedValue);
        return parameters;
    }

    private static string Text(bool value) => value ? "true" : "false";
}
