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

    public static bool WasAlreadyShown => LocalPrefs.GetInt(PrivacyBannerWasShown, False).AsBool();

    public void Construct(IWindowService windows) => windowService = windows;

    protected override void OnWake()
    {
        // The banner of an earlier logo may still be waiting for an answer.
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

/// <summary>The banner outlives scenes, but shows only in those that are listed.</summary>
public sealed class PrivacyBannerScenes : Script
{
    public string[] shownIn = [];

    protected override void OnWake() => Scenes.Loaded += Follow;
    protected override void OnDestroy() => Scenes.Loaded -= Follow;

    private void Follow(Scene scene, LoadMode mode)
    {
        if (mode == LoadMode.Single) SceneObject.SetActive(shownIn.Contains(scene.Name));
    }
}

/// <summary>A release on the button itself agrees and closes the banner.</summary>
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

/// <summary>Opens the links of the banner's text. Those that lead out of the game ask for a grown-up.</summary>
public sealed class PrivacyBannerLinkedText : Script
{
    [Inject] private IUIViewInstantiater? views;

    private void OnMouseUpAsButtonMT()
    {
        if (GetComponent<RichTextBase>()?.LinkAt(InputMT.mousePosition) is not { } link) return;
        if (link == PrivacyPolicy.Link) PrivacyPolicy.Show(this, views);
        else this.AskGrownUp(() => Device.OpenLink(link));
    }
}
