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

    /// <summary>The name of the analytics event. When it is empty, the event is <see cref="CPAnalytics.defaultAppLinkEvent"/>.</summary>
    public string uaEvent = "";
    public VornAppReferalsSource referalsSource = VornAppReferalsSource.Other;

    /// <summary>Shown when the app is installed.</summary>
    public SceneObject? localAppLink;

    /// <summary>Shown when the app is not installed.</summary>
    public SceneObject? storeAppLink;
    public bool ignoreLockWidget;

    public static AppStoreProxy StoreProxy => CrossManager.instance.AppStoreProxy;

    private string EventName => uaEvent != "" ? uaEvent : CPAnalytics.defaultAppLinkEvent;

    public void UpdateInstallState(bool forceCheck)
    {
        var installed = AppsIdentifiersContoller.instance.IsInstalled(appKey, forceCheck);
        // The gate guards the way to the store, which an installed app does not need.
        if (installed) widgetSettings.parentalGate = false;
        localAppLink?.SetActive(installed);
        storeAppLink?.SetActive(!installed);
    }

    protected override void DoStart()
    {
        if (SysUtilsProxy.isTV) widgetSettings.parentalGate = false;
        UpdateInstallState(forceCheck: false);
        StoreProxy.SendAnalytics(EventName, "show", appKey, tagKey: appKey);
    }

    protected override bool DoBreakTouch()
    {
        var isLocked = AppState.instance.lockWidgets && !ignoreLockWidget;
        return isLocked || base.DoBreakTouch();
    }

    protected override void DoTouch()
    {
        UpdateInstallState(forceCheck: true);
        StoreProxy.SendAnalytics(EventName, "touch", appKey, tagKey: appKey);
        // For cross-promotion, only this setting decides about the gate, even if the app is installed or the device is a television.
        if (referalsSource == VornAppReferalsSource.Cross) widgetSettings.parentalGate = AppSettings.instance.promo.parentalGate;
        this.LeaveThroughGate(() => StoreProxy.OpenApp(appKey, EventName, referalsSource));
    }
}
