using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Opens another app, or its page in the store, behind the parental gate.</summary>
public sealed class OpenAppLinkButton : ButtonWidget
{
    public string appKey = "";

    /// <summary>This is the analytics event. When it is empty, the button reports that of plain links.</summary>
    public string uaEvent = "";
    public VornAppReferalsSource referalsSource = VornAppReferalsSource.Other;

    /// <summary>The first is shown when the app is installed, and the second when it is not.</summary>
    public SceneObject? localAppLink, storeAppLink;
    public bool ignoreLockWidget;

    public static AppStoreProxy StoreProxy => CrossManager.instance.AppStoreProxy;

    private string EventName => uaEvent != "" ? uaEvent : CPAnalytics.defaultAppLinkEvent;

    public void UpdateInstallState(bool forceCheck)
    {
        var installed = AppsIdentifiersContoller.instance.IsInstalled(appKey, forceCheck);
        if (installed) widgetSettings.parentalGate = false;
        localAppLink?.SetActive(installed);
        storeAppLink?.SetActive(!installed);
    }

    protected override void DoStart()
    {
        if (SysUtilsProxy.isTV) widgetSettings.parentalGate = false;
        UpdateInstallState(forceCheck: false);
        StoreProxy.SendAnalytics(EventName, "show", appKey, appKey);
    }

    protected override bool DoBreakTouch()
    {
        var isLocked = AppState.instance.lockWidgets && !ignoreLockWidget;
        return isLocked || base.DoBreakTouch();
    }

    protected override void DoTouch()
    {
        UpdateInstallState(forceCheck: true);
        StoreProxy.SendAnalytics(EventName, "touch", appKey, appKey);
        // Cross-promotion has its own setting for the gate, which also holds for an installed app.
        if (referalsSource == VornAppReferalsSource.Cross) widgetSettings.parentalGate = AppSettings.instance.promo.parentalGate;
        this.PassGate(() => StoreProxy.OpenApp(appKey, EventName, referalsSource));
    }
}
