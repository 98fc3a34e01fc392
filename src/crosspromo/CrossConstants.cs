using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The names and sizes that promo bundles and the code agree on.</summary>
public static class CrossConstants
{
    public const string DefaultTemplateBundleName = "prefab", DefaultIcoBundleName = "ico", DefaultBannerBundleName = "banner";
    public static readonly Vector3 IcoBaseSize = new(800, 800, 10);

    public const string IcoTouchCtrlObjName = "TOUCH_CTRL", PromoScalingContainerObjName = "CTRL";
    public const string IcoLeftTopAnchorObjPath = "Bounds/left_top", IcoRightBottomAnchorObjPath = "Bounds/right_bottom";
    public const string IcoMainAnimObjName = "ICO_CTRL", BannerMainAnimObjName = "BANNER_CTRL", ScenariosPObjName = "Scenarios";

    // An object with one of these endings does not count for the size of its icon or banner. With the second ending, its descendants do
    // not count either.
    public const string ExcludedObjectsSuffix = "_excl", ExcludedObjectGroupSuffix = "_exclgr";

    public const string DefaultBannerUri = "UI/cp_default_banner", CloseCtrlTemplatePath = "UI/cp_banner_close_ctrl";
    public const VornAppUIViewMode BannerUiViewMode = VornAppUIViewMode.CrossPromotionView;
    public const string CloseCtrlObjName = "CLOSE_BTN_CTRL", CloseWidgetObjName = "btn_close_widget", CloseCompObjName = "close_comp";
    public const string BannerOpenAppLinkName = "button_open_app_link";

    public const string AnimIntroClipName = "intro", AnimBackgroundClipName = "background";
    public const bool DefaultAnimAutoIntro = true, DefaultAnimAutoBackground = true, DefaultAnimStartWithIntro = true;
    public const float DefaultAnimMinDelay = 2, DefaultAnimMaxDelay = 5;

    public const string BundleFileSuffix = ".bundle", BundleLoaderSceneObjectName = "cp_loader";

    /// <summary>A bundle is deleted when it has not been used for this many seconds.</summary>
    public const int ClearCacheDelay = 7 * 24 * 60 * 60;
}
