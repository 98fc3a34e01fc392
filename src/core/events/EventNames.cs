namespace Kelvo.ToolKit.Core;

/// <summary>
/// Names of the bus events that the toolkit shares. Both uiViewMode and UIViewMode name the same event. Some names begin with a topic: pg
/// is the parental gate, ra the request to rate the app, cp cross-promotion, pns push notifications, and uiSP the sprite panel. Old
/// listeners expect that three values begin with "va_" and not with "vn_".
/// </summary>
public static class AMEvents
{
    public const string sysRestartApp = "vn_SysRestartApp";
    public const string uiViewMode = "VornAppUIViewMode";
    public const string UIViewMode = "VornAppUIViewMode";
    public const string langUI = "VornAppUIViewEvent.LangUI";
    public const string beforeCreateUIView = "VornAppUIViewEvent.BeforeCreateUIView";
    public const string cancelCreateUIView = "VornAppUIViewEvent.CancelCreateUIView";
    public const string createUIView = "VornAppUIViewEvent.CreateUIView";
    public const string showUIView = "VornAppUIViewEvent.ShowUIView";
    public const string breakCloseUIView = "VornAppUIViewEvent.breakCloseUIView";
    public const string closeUIView = "VornAppUIViewEvent.CloseUIView";
    public const string afterCloseUIView = "VornAppUIViewEvent.AfterCloseUIView";
    public const string uiCameraSizeToUIView = "vn_uiCamSizeToUIView";
    public const string uiActiveMainSceneObjects = "vn_uiActiveMSObjects";
    public const string uiEnableMainScenario = "vn_uiEnableMainScenario";
    public const string uiStartScreenFading = "vn_uiStartFading";
    public const string uiRunScreenFading = "vn_uiRunFading";
    public const string uiEndScreenFading = "vn_uiEndFading";
    public const string uiSPTapActiveItem = "vn_uiSPTapActiveItem";
    public const string uiSPTapNavItem = "vn_uiSPTapNavItem";
    public const string uiSPLongTapNavItem = "vn_uiSPLongTapNavItem";
    public const string uiSPMoveFinished = "vn_uiSPMoveFinished";
    public const string pgShowUIView = "vn_pgShowUIView";
    public const string pgSuccess = "vn_pgSuccess";
    public const string pgReject = "vn_pgReject";
    public const string pgClose = "vn_pgClose";
    public const string raClose = "vn_raClose";
    public const string raSuccess = "va_raSuccess";
    public const string contactUsClose = "vn_cuClose";
    public const string contactUsSuccess = "va_cuSuccess";
    public const string shareClose = "vn_shrClose";
    public const string shareSuccess = "va_shrSuccess";
    public const string cpRemoteUpdateData = "vn_cpRemoteUpdateData";
    public const string cpStampAction = "vn_cpStampAction";
    public const string cpStampUpdate = "vn_cpStampUpdate";
    public const string cpBeforeCreateUIView = "vn_cpBeforeCreateUIView";
    public const string cpCancelCreateUIView = "vn_cpCancelCreateUIView";
    public const string cpCreateUIView = "vn_cpCreateUIView";
    public const string cpShowUIView = "vn_cpShowUIView";
    public const string cpCloseUIView = "vn_cpCloseUIView";
    public const string cpAfterCloseUIView = "vn_cpAfterCloseUIView";
    public const string pnsNotificationOpened = "vn_pnsNotification";
    public const string adsShowEngineAds = "vnk_adsShowEngineAds";
    public const string adsShowResultEngineAds = "vnk_adsShowResultEngineAds";
}
