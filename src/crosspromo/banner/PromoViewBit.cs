using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Marks a banner as an open view for as long as it lives, whatever becomes of the icon that opened it.</summary>
public class PromoViewBit : Script
{
    protected override void OnWake() => AppState.instance.uiViewMode |= CrossConstants.BannerUiViewMode;

    protected override void OnDestroy() => AppState.IfRunning?.uiViewMode &= ~CrossConstants.BannerUiViewMode;
}

/// <summary>This one belongs to a banner that is shown without an icon: it also tells the bus.</summary>
public sealed class PromoBannerVnkEvents : PromoViewBit
{
    protected override void OnWake()
    {
        base.OnWake();
        Messenger.Dispatch(AMEvents.beforeCreateUIView, CrossConstants.BannerUiViewMode);
        Messenger.Dispatch(AMEvents.showUIView, CrossConstants.BannerUiViewMode, true);
    }
}
