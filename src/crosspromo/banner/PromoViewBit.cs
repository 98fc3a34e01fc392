using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>While the banner exists, it counts as an open view, even when the icon that opened the banner is gone.</summary>
public class PromoViewBit : Script
{
    protected override void OnWake() => AppState.instance.uiViewMode |= CrossConstants.BannerUiViewMode;

    protected override void OnDestroy() => AppState.IfRunning?.uiViewMode &= ~CrossConstants.BannerUiViewMode;
}
