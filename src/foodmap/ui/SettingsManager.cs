using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The panel for music, hints and language that the settings button of a start scene opens.</summary>
public sealed class SettingsManager : UIElement
{
    private const float MainTabAside = -300, LanguageTabAside = 390;
    private static SettingsManager? instance;

    public Transform tabsParent = null!, mainTab = null!, languageTab = null!;

    /// <summary>The elements that are shown and hidden with the panel.</summary>
    public UIElement?[] controlElements = [];

    [Inject] private ISoundMaster soundMaster = null!;
    [Inject] private ILanguage language = null!;

    static SettingsManager() =>
        Statics.OnReset(() =>
        {
            instance = null;
            SettingsOpened = null;
            SettingsClosed = null;
            ChangeSoundState = null;
        });

    public static event Action? SettingsOpened, SettingsClosed;
    public static event Action<bool>? ChangeSoundState;

    /// <summary>Null before the panel wakes, and after it was destroyed.</summary>
    public static SettingsManager? Instance => instance ? instance : null;
    [NotCopied] public bool IsOpened { get; private set; }

    public void ShowLanguageTab() => MoveTabs(MainTabAside, LanguageTabAside);
    public void HideLanguageTab() => MoveTabs(0, 0);
    public bool IsSettingsHintsEnabled() => ApplicationData.HelpHandEnable;
    public void OnSettingsHintsButtonPressed(bool hintsOn) => ApplicationData.HelpHandEnable = hintsOn;
    public bool IsSettingsMusicEnabled() => soundMaster.MusicEnabled;
    public VornAppUILang GetCurrentLanguage() => language.Current;
    public void OnLanguageSelected(VornAppUILang selected) => language.Current = selected;

    public void OnSettingsMusicButtonPressed(bool musicOn)
    {
        soundMaster.MusicEnabled = musicOn;
        ChangeSoundState.Raise(musicOn);
    }

    protected override void DoAwake()
    {
        if (instance)
        {
            Destroy(SceneObject);
            return;
        }
        instance = this;
        Scenes.Keep(SceneObject);
        Scenes.Opening += OnOpening;
    }

    protected override void DoStart()
    {
        // The panel starts closed. SettingsClosed is raised here too, for old scenes.
        tabsParent.LocalScale = Vector3.Zero;
        Shrink();
    }

    protected override void DoShow()
    {
        Messenger.Dispatch(AMEvents.beforeCreateUIView, VornAppUIViewMode.SettingsView);
        if (AppState.instance.uiContainer is { } container) Transform.SetParent(container.Transform);
        Transform.LocalPosition = Vector3.Zero;
        // The container of a new scene gets its scale only when the panel is already in it. The panel takes this scale along when it leaves
        // the container, so it would grow with each scene.
        Transform.LocalScale = InitialScale;
        tabsParent.LocalScale = Vector3.Zero;
        tabsParent.ScaleTo(InitialScale, Seconds);
        foreach (var element in controlElements)
            if (element) element.Show();
        // The container is destroyed with its scene. The panel must be out of it by then.
        if (!IsOpened) ApplicationManager.Instance?.Fader.Started += LeaveScene;
        IsOpened = true;
        SettingsOpened.Raise();
    }

    private void LeaveScene(Scene scene) => Hide();

    /// <summary>A graph may load a scene without the fader.</summary>
    private void OnOpening(string scene)
    {
        if (IsOpened) Hide();
    }

    protected override void OnDestroy()
    {
        Scenes.Opening -= OnOpening;
        ApplicationManager.Instance?.Fader.Started -= LeaveScene;
        base.OnDestroy();
    }

    protected override void DoHide()
    {
        Messenger.Dispatch(AMEvents.closeUIView, VornAppUIViewMode.SettingsView);
        Shrink();
    }

    private void Shrink()
    {
        // DoShow has put the panel into uiContainer, which is destroyed with the scene. The ApplicationManager stays.
        if (ApplicationManager.Instance is { } app) Transform.SetParent(app.Transform);
        tabsParent.ScaleTo(0, Seconds);
        foreach (var element in controlElements)
            if (element) element.Hide();
        ApplicationManager.Instance?.Fader.Started -= LeaveScene;
        IsOpened = false;
        SettingsClosed.Raise();
    }

    private void MoveTabs(float mainX, float languageX)
    {
        mainTab.MoveLocalXTo(mainX, Seconds);
        languageTab.MoveLocalXTo(languageX, Seconds);
    }
}
