using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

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
