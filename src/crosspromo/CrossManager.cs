using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The entry point of cross-promotion. Loaded icons and banners become children of its object, far away from every camera.
/// </summary>
public sealed partial class CrossManager : GlobalSingletonBehaviour<CrossManager>
{
    private const float SecondsForRemoteSettings = 1;

    private static readonly PromoLogger log = new("CrossManager", () => LogSettings.processing);

    private float loadNewLangDelay = AppSettings.instance.promo.loadNewLangDelay;

    public static VornAppUILang CurrentLanguage => AppState.instance.currentLang;
    public static AppSettings.PromoSettings.PromoUsageLog LogSettings => AppSettings.instance.promo.promoUsageLog;

    /// <summary>True after the start-up, which waits for the update of the catalogue if the computer is online.</summary>
    public bool Initialized { get; private set; }
    public float UnloadUnusedPromoDelay { get; private set; } = AppSettings.instance.promo.unloadUnusedPromoDelay;
    public CrossBundleManager BundleManager => SceneObject.GetOrAddComponent<CrossBundleManager>();
    public AppStoreProxy AppStoreProxy => SceneObject.GetOrAddComponent<AppStoreProxy>();

    private static CrossPromoStateController Catalogue => CrossPromoStateController.instance;

    protected override void DoAwake()
    {
        Transform.Position = new(-10000, -10000, 10000);
        Transform.LocalScale = Vector3.One;
        Transform.Rotation = Quaternion.Identity;
    }

    protected override void OnStart() => StartRoutine(StartUp());

    private IEnumerator StartUp()
    {
        // The remote settings get a second to arrive, because their arrival can begin an update of the catalogue.
        if (Network.Online)
        {
            yield return Wait.Seconds(SecondsForRemoteSettings);
            while (Catalogue.waitingForUpdate) yield return null;
        }
        var delays = CPRemoteSettings.ParseRemoteSettingsString(CPRemoteSettings.LangLoadingDelaysKey);
        if (CPRemoteSettings.Integer(delays.GetValueOrDefault("load")) is { } load) loadNewLangDelay = load;
        if (CPRemoteSettings.Integer(delays.GetValueOrDefault("delete")) is { } delete) UnloadUnusedPromoDelay = delete;
        CPBundleLoadingAnalytics.SendAnalyticsFromPreviousSession();
        // For a tester, all cached bundles are deleted now. For everyone else, the cache deletes the bundles that nobody has used for a
        // long time.
        if (Game.DebugBuild && RemoteConfig.GetBool(CPRemoteSettings.DeleteCachedBundlesKey)) CrossBundleManager.DeleteCachedBundles();
        else BundleCache.Expiry = TimeSpan.FromSeconds(CrossConstants.ClearCacheDelay);
        Initialized = true;
        log.Info("init");
    }
}
