using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Opens promoted apps and their store pages. Callers must show the parental gate first. What was opened is stored, so that the user's
/// return is reported even if the game was restarted meanwhile.
/// </summary>
public sealed class AppStoreProxy : Script
{
    /// <summary>The return of a user who was away for longer is not reported. The remote settings can change this limit.</summary>
    private const int DefaultComeBackSeconds = 600;

    private static readonly string openLinkEventPrefsKey = CreateLocalPrefsKey("Event");

    /// <summary>In spite of its name, this is the key of the action that is reported when the user comes back.</summary>
    private static readonly string openLinkSourcePrefsKey = CreateLocalPrefsKey("Source");
    private static readonly string openLinkAppPrefsKey = CreateLocalPrefsKey("App");
    private static readonly string openLinkTagPrefsKey = CreateLocalPrefsKey("Tag");
    private static readonly string openLinkTimePrefsKey = CreateLocalPrefsKey("Time");

    private bool waitForComeBack;

    /// <summary>Where the user was sent last.</summary>
    private ComeBackSource comeBackSource;

    static AppStoreProxy() => Statics.OnReset(() => StoreOpened = null);

    /// <summary>StorePage is the value until the game opens the store or another app.</summary>
    public enum ComeBackSource { StorePage = 0, StoreApp = 1, InstalledApp = 2 }

    public static event Action<AppIdentifierInfo>? StoreOpened;
    public event Action<object, EventArgs>? ReturnFromStore;

    public static AppsIdentifiersContoller AppsIdentifiers => AppsIdentifiersContoller.instance;
    public static AppSettings.PromoSettings PromoSettings => AppSettings.instance.promo;

    private string ComeBackAction => comeBackSource switch
    {
        ComeBackSource.StoreApp => "comeBackStore",
        ComeBackSource.InstalledApp => "comeBackApp",
        _ => "comeBackStorePage",
    };

    /// <summary>
    /// Opens the paid edition of the app if it is installed, else the app if it is installed, else the app's store page. The result is
    /// false when nothing could be opened.
    /// </summary>
    public bool OpenApp(string? appTag, string eventName, VornAppReferalsSource source)
    {
        if (string.IsNullOrEmpty(appTag)) return false;
        SendAnalytics(eventName, "request", appTag, appTag);
        if (!AppsIdentifiers.TryGetAppInfoByTag(appTag, out var app))
        {
            SendAnalytics(eventName, "requestFailed", appTag, appTag);
            return false;
        }
        if (app.ItemType == StoreItemType.App)
        {
            AppsIdentifiers.TryGetAppInfoByTag(AppsIdentifiers.GetTagOfPaidVersionOfTheApp(appTag), out var paid);
            if (TryOpenInstalledApp(paid, appTag, eventName) || TryOpenInstalledApp(app, appTag, eventName)) return true;
        }
        return OpenStore(app, eventName, source);
    }

    public bool TryOpenInstalledApp(AppIdentifierInfo? app, string tagKey, string eventName)
    {
        if (app?.IsInstalled() != true) return false;
        comeBackSource = ComeBackSource.InstalledApp;
        waitForComeBack = true;
        // This comes before the app opens, because the game may then be paused at once.
        SendAnalytics(eventName, "openApp", app.AnalyticsTag, tagKey);
        var opened = SysUtilsProxy.OpenApp(UriUtil.GetAppLocalUri(app.AppId));
        if (!opened) Forget();
        return opened;
    }

    public bool OpenStore(AppIdentifierInfo app, string eventName, VornAppReferalsSource source)
    {
        comeBackSource = ComeBackSource.StoreApp;
        waitForComeBack = true;
        SendAnalytics(eventName, "openStore", app.AnalyticsTag, app.AnalyticsTag);
        var opened = UriUtil.GetAppInStore(app.AppId, source, app.Brand);
        if (opened) StoreOpened.Raise(app);
        else Forget();
        return opened;
    }

    /// <summary>Does nothing, since store pages open outside the game.</summary>
    public void PreloadAppStoreViewer(string? appTag) { }

    /// <param name="eventName">The name of the event.</param>
    /// <param name="action">What happens, such as "request" or "openStore".</param>
    /// <param name="appKey">The tag of the app that is opened. It may be the paid edition of the app that was asked for.</param>
    /// <param name="tagKey">The tag that was asked for.</param>
    public void SendAnalytics(string eventName, string action, string appKey, string tagKey)
    {
        CPAnalytics.Send(eventName, new() { ["action"] = action, ["app"] = appKey, ["tag"] = tagKey },
            PromoSettings.promoUsageLog.analytics);
        // The actions "openApp" and "openStore" send the user away. They are stored for SendComeBackAnalytics.
        if (!action.Contains("open")) return;
        CPLocalPrefs.SetString(openLinkSourcePrefsKey, ComeBackAction);
        CPLocalPrefs.SetString(openLinkEventPrefsKey, eventName);
        CPLocalPrefs.SetString(openLinkAppPrefsKey, appKey);
        CPLocalPrefs.SetString(openLinkTagPrefsKey, tagKey);
        CPLocalPrefs.SetCurrentTimeOffset(openLinkTimePrefsKey);
        CPLocalPrefs.TriggerSaveToFile();
    }

    public void RegisterComebackFromStore()
    {
        SendComeBackAnalytics();
        ReturnFromStore.Raise(this, EventArgs.Empty);
    }

    public void SendComeBackAnalytics()
    {
        waitForComeBack = false;
        if (!CPLocalPrefs.HasKey(openLinkEventPrefsKey)) return;
        var away = Time.UtcNow - CPLocalPrefs.GetTimeOffset(openLinkTimePrefsKey, Time.UtcNow);
        var longest = RemoteConfig.GetInteger(CPRemoteSettings.BannerComeBackTimeKey, DefaultComeBackSeconds);
        if (away.TotalSeconds < longest) SendStoredLink();
        Forget();
    }

    protected override void OnWake() => SendComeBackAnalytics();

    protected override void OnPause(bool paused)
    {
        if (!paused && waitForComeBack) RegisterComebackFromStore();
    }

    private void SendStoredLink()
    {
        var eventName = CPLocalPrefs.GetString(openLinkEventPrefsKey);
        var action = CPLocalPrefs.GetString(openLinkSourcePrefsKey);
        var app = CPLocalPrefs.GetString(openLinkAppPrefsKey);
        var tag = CPLocalPrefs.GetString(openLinkTagPrefsKey);
        SendAnalytics(eventName, action, app, tag);
    }

    private void Forget()
    {
        waitForComeBack = false;
        CPLocalPrefs.DeleteKey(openLinkEventPrefsKey);
        CPLocalPrefs.DeleteKey(openLinkSourcePrefsKey);
        CPLocalPrefs.DeleteKey(openLinkAppPrefsKey);
        CPLocalPrefs.DeleteKey(openLinkTagPrefsKey);
        CPLocalPrefs.DeleteKey(openLinkTimePrefsKey);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private static string CreateLocalPrefsKey(string name) => CPLocalPrefs.CreateKey("openLink" + name);
}
