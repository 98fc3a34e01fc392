using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// An event of a promo icon. Tag is the app's tag. SceneObject is the clicked icon or the opened banner, if there is one.
/// </summary>
public sealed record PromoItemEventArgs(string Tag, SceneObject? SceneObject);

/// <summary>
/// The button of a promo icon. It opens the app's own banner or, if there is none, the default banner. If no banner can be opened, it shows
/// the parental gate and then opens the store.
/// </summary>
public sealed class OpenUIViewPromo : ButtonWidget
{
    private const VornAppUIViewMode Mode = CrossConstants.BannerUiViewMode;

    private PromoIconCopy? icon;
    private bool isBannerOpen;
    private AppStoreProxy? awaitedProxy;

    static OpenUIViewPromo() => Statics.OnReset(() => lockPromoTouches = false);

    /// <summary>If no banner can be opened, BannerOpened and BannerClosed are sent before and after the visit to the store.</summary>
    public event Action<object, PromoItemEventArgs>? Clicked, BannerOpened, BannerClosed, Destroyed;

    /// <summary>True while the user drags a map by one of its icons, so that letting go of the icon opens nothing.</summary>
    public static bool lockPromoTouches { get; set; }
    public static AppStoreProxy StoreProxy => CrossManager.instance.AppStoreProxy;

    private static AppState State => AppState.instance;
    private bool IsBlocked => !icon || State.isShowUIView || State.lockWidgets || !widgetSettings.canExecute;

    public SceneObject? ShowBanner()
    {
        Messenger.Dispatch(AMEvents.beforeCreateUIView, Mode);
        var banner = icon!.banner is { } custom ? custom.ShowCustomBanner().SceneObject : ShowDefaultBanner(icon.appTag);
        banner?.GetOrAddComponent<PromoViewBit>();
        Messenger.Dispatch(AMEvents.showUIView, Mode, banner != null);
        return banner;
    }

    public void OnCloseUIView(VornAppUIViewMode mode)
    {
        if (mode != Mode || !isBannerOpen) return;
        isBannerOpen = false;
        State.uiViewMode &= ~Mode;
        SendEvent(BannerClosed, null);
    }

    public void OnReturnFromStore(object sender, EventArgs args)
    {
        awaitedProxy?.ReturnFromStore -= OnReturnFromStore;
        awaitedProxy = null;
        SendEvent(BannerClosed, null);
        // The food map hides its buttons while a banner or the store is open. This event brings them back.
        Messenger.Dispatch(AMEvents.closeUIView, Mode);
    }

    protected override void DoAwake()
    {
        icon = GetComponentInParents<PromoIconCopy>();
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);
    }

    protected override bool DoBreakTouch() => lockPromoTouches || IsBlocked;

    protected override void DoStartTouch() => SendEvent(Clicked, icon!.SceneObject);

    protected override void DoTouch()
    {
        // DoTouch may run some frames after DoBreakTouch, and a view may have opened since then.
        if (IsBlocked) return;
        icon!.SendAnalytics("touch");
        // In spite of its name, this setting switches the banners themselves on and off.
        var banner = RemoteConfig.GetBool(CPRemoteSettings.EnableCustomBannerAnalyticsKey, true) ? ShowBanner() : null;
        isBannerOpen = banner != null;
        // This event is also sent when no banner has opened and the store follows. The banner in the event is then null.
        SendEvent(BannerOpened, banner);
        if (isBannerOpen) return;
        widgetSettings.parentalGate = AppSettings.instance.promo.parentalGate;
        // When the user does not pass the gate, the map needs the same events as after a return from the store.
        this.PassGate(OpenStore, refused: () => OnReturnFromStore(this, EventArgs.Empty));
    }

    protected override void DoDestroy()
    {
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.closeUIView, OnCloseUIView);
        awaitedProxy?.ReturnFromStore -= OnReturnFromStore;
        SendEvent(Destroyed, null);
    }

    private void OpenStore()
    {
        // The icon may be touched again before the user has returned from the store.
        if (awaitedProxy == null)
        {
            awaitedProxy = StoreProxy;
            awaitedProxy.ReturnFromStore += OnReturnFromStore;
        }
        if (!StoreProxy.OpenApp(icon!.appTag, CPAnalytics.bannerCustomEvent, VornAppReferalsSource.Cross))
            OnReturnFromStore(this, EventArgs.Empty);
    }

    private static SceneObject? ShowDefaultBanner(string appTag)
    {
        if (Assets.Load<SceneObject>(CrossConstants.DefaultBannerUri) is not { } template)
        {
            EngineConsole.Error("Can not find default cross promo banner: " + CrossConstants.DefaultBannerUri);
            return null;
        }
        var banner = Clone(template);
        if (State.uiContainer is { } container) CrossUtils.SetParent(banner.Transform, container.Transform, resetToParent: true);
        else if (Camera.Main is { } camera) banner.Transform.Position = new(0, 0, PromoBannerCopy.DepthBefore(camera));
        if (banner.GetComponentInChildren<OpenAppLinkButton>(includeInactive: true) is { } link)
        {
            link.appKey = appTag;
            link.uaEvent = CPAnalytics.bannerDefaultEvent;
            link.referalsSource = VornAppReferalsSource.Cross;
        }
        return banner;
    }

    private void SendEvent(Action<object, PromoItemEventArgs>? listeners, SceneObject? subject) =>
        listeners.Raise(this, new PromoItemEventArgs(icon?.appTag ?? "", subject));
}
