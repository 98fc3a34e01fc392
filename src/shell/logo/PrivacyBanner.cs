using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Shows the privacy banner at every start until a grown-up has agreed.</summary>
public sealed class PrivacyBannerPopUp : Script
{
    private const string PrivacyBannerWasShown = "PrivacyBannerPass";
    private const int True = 1, False = 0;
    private IWindowService? windowService;

    /// <summary>Whether a grown-up has agreed. A banner that was only shown does not count.</summary>
    public static bool WasAlreadyShown => LocalPrefs.GetInt(PrivacyBannerWasShown, False).AsBool();

    [Inject]
    public void Construct(IWindowService windows) => windowService = windows;

    protected override void OnWake()
    {
        // The banner stays open when the scene changes, so there may be one from an earlier visit to this scene.
        if (WasAlreadyShown || Search.First<PrivacyBannerOkButton>(includeInactive: true)) return;
        windowService?.Open(WindowId.PrivacyBanner);
    }

    internal static void Accept()
    {
        LocalPrefs.SetInt(PrivacyBannerWasShown, True);
        LocalPrefs.Save();
        AnalyticsService.TrackEvent(AnalyticsKey.Create(new VnkAnalyticsKey("pu", "terms", setStore: true)), "action", "agree");
    }
}

/// <summary>The banner stays open when the scene changes, but it is visible only in the listed scenes.</summary>
public sealed class PrivacyBannerScenes : Script
{
    public string[] shownIn = [];

    static PrivacyBannerScenes() => Statics.OnReset(() => Visible = null);

    /// <summary>The picture of the banner, or null while no banner is visible.</summary>
    internal static Renderer? Visible { get; private set; }

    protected override void OnWake() => Scenes.Loaded += Follow;
    protected override void OnEnable() => Visible = GetComponent<Renderer>();
    protected override void OnDisable() => Visible = null;
    protected override void OnDestroy() => Scenes.Loaded -= Follow;

    private void Follow(Scene scene, LoadMode mode)
    {
        if (mode == LoadMode.Single) SceneObject.SetActive(shownIn.Contains(scene.Name));
    }
}

/// <summary>Lifts its object above the banner, and lets it down again when the banner closes.</summary>
public sealed class AbovePrivacyBanner : Script
{
    /// <summary>The distance from the top of the banner to the middle of the object.</summary>
    public float Distance;

    protected override void OnLateUpdate()
    {
        Transform.LocalPosition = default;
        if (PrivacyBannerScenes.Visible is { } banner) Transform.SetWorldY(banner.Bounds.Max.y + Distance);
    }
}

/// <summary>The button with which a grown-up agrees. It closes the banner.</summary>
public sealed class PrivacyBannerOkButton : Script
{
    private const float PressedScale = 1.1f;

    [Authored] private SceneObject? privacyBanner;

    protected override void OnStart() => VnAudioHelper.InitAudioClick();

    private void OnMouseDownMT()
    {
        VnAudioHelper.Click();
        Transform.LocalScale = Vector3.One * PressedScale;
    }

    private void OnMouseUpMT() => Transform.LocalScale = Vector3.One;

    private void OnMouseUpAsButtonMT()
    {
        Transform.LocalScale = Vector3.One;
        PrivacyBannerPopUp.Accept();
        Destroy(privacyBanner);
    }
}

/// <summary>Opens the links in the banner's text. Links that lead out of the game ask for a grown-up first.</summary>
public sealed class PrivacyBannerLinkedText : Script
{
    [Inject] private IUIViewInstantiater? views;

    private void OnMouseUpAsButtonMT()
    {
        // While the scene is being left, whatever opens here would be gone with the scene a moment later.
        if (StartScreenLoader.SceneLoading || Search.First<SceneFader>() is { direction: > 0 }) return;
        if (GetComponent<RichTextBase>()?.LinkAt(InputMT.mousePosition) is not { } link) return;
        if (link == PrivacyPolicy.Link) PrivacyPolicy.Show(this, views);
        else this.AskGrownUp(() => Device.OpenLink(link));
    }
}
