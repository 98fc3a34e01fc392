using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>While the banner exists, it counts as an open view, even when the icon that opened the banner is gone.</summary>
public class PromoViewBit : Script
{
    protected override void OnWake() => AppState.instance.uiViewMode |= CrossConstants.BannerUiViewMode;

    protected override void OnDestroy() => AppState.IfRunning?.uiViewMode &= ~CrossConstants.BannerUiViewMode;
}

/// <summary>For banners that are shown without an icon. Sends the events that an icon sends when it opens a banner.</summary>
public sealed class PromoBannerVnkEvents : PromoViewBit
{
    protected override void OnWake()
    {
        base.OnWake();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, CrossConstants.BannerUiViewMode);
        Messenger.Dispatch(AMEvents.showUIView, CrossConstants.BannerUiViewMode, true);
    }
}
