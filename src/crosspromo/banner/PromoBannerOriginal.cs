using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The downloaded banner of one app. It gets a close button and a link to the app. The child sees a copy of it.
/// </summary>
public sealed class PromoBannerOriginal : PromoTemplateOriginal
{
    /// <summary>The measured box reaches this far beyond the artwork, towards the camera, for old banners.</summary>
    private const float RoomInFront = 3;

    public string appTag = "";
    public int bundleRevision;

    /// <summary>The size of the measured box.</summary>
    public Vector3 size;

    /// <summary>The way from the root to the centre of the box.</summary>
    public Vector3 centerShift;

    /// <summary>The way from the centre of the box to the link button, only in x.</summary>
    public Vector3 extraShift;

    protected override bool IsIcon => false;
    protected override int BundleRevision => bundleRevision;
    protected override PromoAnimationSettings AnimationSettings => CPAnimRemoteSettings.bannerSettings;
    protected override bool EnableMultipleCopies => false;

    private SceneObject? LinkButton => TemplateRealRoot.Transform.FindDescendant(CrossConstants.BannerOpenAppLinkName)?.SceneObject;

    public PromoBannerCopy ShowCustomBanner() => CreateBannerCopy(CPAnalytics.bannerCustomEvent);

    public PromoBannerCopy CreateBannerCopy(string uaEventType)
    {
        // A banner has only one copy. If it is shown already, RequestTemplateCopy returns it again.
        var made = RequestTemplateCopy();
        if (made.GetComponent<PromoBannerCopy>() is { } shown) return shown;
        var copy = made.AddComponent<PromoBannerCopy>();
        copy.Init(this);
        copy.Activate(uaEventType, AppState.instance.uiContainer?.Transform);
        made.SetActive(true);
        return copy;
    }

    /// <summary>
    /// Measures the box that must fit on the screen. It ends at the lower edge of the link button, because artwork below the button may lie
    /// outside the screen.
    /// </summary>
    protected override void ScaleTemplateAtStart()
    {
        if (!LinkButton)
        {
            EngineConsole.Error(
                $"{Name}: Can not find '{CrossConstants.BannerOpenAppLinkName}' obj. The banner is not fitted to the screen.");
            return;
        }
        if (TemplateRealRoot.Transform.Find(CrossConstants.PromoScalingContainerObjName) is { } container)
        {
            // Each copy gives the container a new scale, so the place and scale that the bundle gave it must not count.
            container.LocalPosition = Vector3.Zero;
            container.LocalScale = Vector3.One;
        }
        var art = CrossUtils.GetBoundsOfFilteredObjectGroup(TemplateRealRoot);
        var link = MeasureLink(LinkButton, art);
        var box = Bounds.MinMax(new(art.Min.x, link.Min.y, art.Min.z - RoomInFront), art.Max);
        size = box.Size;
        centerShift = box.center - TemplateRealRoot.Transform.Position;
        extraShift = new(link.center.x - box.center.x, 0, 0);
    }

    protected override void AddTouchComponents()
    {
        if (AddCloseControl() is { } fault) EngineConsole.Error($"{Name}: {fault} Won't add close banner component. At {Time.Seconds}");
        if (LinkButton?.AddComponent<OpenAppLinkButton>() is { } link)
        {
            link.referalsSource = VornAppReferalsSource.Cross;
            link.appKey = appTag;
        }
    }

    /// <summary>
    /// The button's own picture counts only when there is none below it. A button without any picture lies over the artwork. Then the whole
    /// artwork must fit on the screen.
    /// </summary>
    private static Bounds MeasureLink(SceneObject button, Bounds art)
    {
        var below = CrossUtils.GetBoundsOfFilteredObjectGroup(button);
        if (below.Size != Vector3.Zero) return below;
        var own = CrossUtils.GetRendBounds(button);
        return own.Size != Vector3.Zero ? own : art;
    }

    /// <summary>Returns what is missing, or null when the button was added.</summary>
    private string? AddCloseControl()
    {
        if (Assets.Load<SceneObject>(CrossConstants.CloseCtrlTemplatePath) is not { } template)
            return $"Can not load '{CrossConstants.CloseCtrlTemplatePath}'.";
        var control = Clone(template, TemplateRealRoot.Transform).Transform;
        // If the close control has no button of its own, an object of the banner becomes the button.
        var button = control.GetComponentInChildren<CloseUIViewBanner>(includeInactive: true) ?? MakeButtonOfBanner();
        if (!button) return $"Can not find '{CrossConstants.CloseCompObjName}' obj.";
        button.widgetSettings = new() { widget = control.FindDescendant(CrossConstants.CloseWidgetObjName)?.SceneObject };
        button.Enabled = true;
        button.isHookEsc = true;
        button.UIView = TemplateRealRoot;
        button.UIViewMode = CrossConstants.BannerUiViewMode;
        return null;
    }

    /// <summary>Returns null when the banner has no object for a close button.</summary>
    private CloseUIViewBanner? MakeButtonOfBanner() =>
        TemplateRealRoot.Transform.FindDescendant(CrossConstants.CloseCompObjName)?.SceneObject.AddComponent<CloseUIViewBanner>();
}
