using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Keeps the catalogue current, one download at a time, and answers which apps a language promotes.</summary>
public sealed class CrossPromoStateController : GlobalSingletonBehaviour<CrossPromoStateController>
{
    internal static readonly PromoLogger Log = new("CrossPromoState", () => LogSettings.processing);

    private static readonly PromoLogger usageLog = new("CrossPromoState",
        () => CrossManager.LogSettings.processing.enabled ? CrossManager.LogSettings.processing : LogSettings.processing);

    private readonly DocumentUpdate<CrossPromoState> update = new(CPRemoteSettings.ConfigVersionKey, Log, state => state.codeVersion);
    private readonly Dictionary<VornAppUILang, List<AppBundleInfo>> requestedPromoTags = [];
    private CrossPromoState state = new();

    /// <summary>How many times remote values have arrived, and how many of these times have led to an attempt.</summary>
    private int receivedRsUpdatedCounter, currentAttempt;

    public bool waitingForUpdate { get; private set; }

    /// <summary>It is false while no app is listed and no catalogue is on its way: nobody needs to wait for icons then.</summary>
    public bool HasCatalogue => waitingForUpdate || !state.IsEmpty;

    private static AppSettings.PromoSettings.ProcessingAndAnalyticsLog LogSettings => AppSettings.instance.promo.crossPromoStateLog;

    /// <summary>The game calls this once, before the app's state starts.</summary>
    public static void AddToInitialization()
    {
        AppState.CrossPromoInitialization += () => Run();
        AppState.CrossPromoInitialization += () => CrossManager.Run();
    }

    /// <summary>A language keeps its list for the run, so that a later catalogue moves no icon that is on screen.</summary>
    public List<AppBundleInfo> GetPromoAppList(VornAppUILang language)
    {
        if (requestedPromoTags.TryGetValue(language, out var known)) return known.FindAll(app => !app.IsInstalled);
        var promoted = state.GetPromoTagsListForLanguage(language).Where(app => app.IsAvailableInCurrentCountry);
        List<AppBundleInfo> apps = [.. promoted.DistinctBy(app => app.AppTag)];
        usageLog.Info("using v ", state.codeVersion, " in bundle loading.");
        if (requestedPromoTags.Count == 0) Send(new() { ["configUsedVersion"] = state.codeVersion });
        requestedPromoTags[language] = apps;
        return [.. apps];
    }

    public string GetBannerBundleName(string appTag, VornAppUILang language) => state.GetBannerBundleName(appTag, language);

    protected override void DoAwake()
    {
        var saved = CrossPromoState.CreateInstanceFromSavedData(out var source);
        state = update.Announce(saved, source);
        Send(new() { ["configSavedVersion"] = state.codeVersion });
        // An earlier run's copy of the remote values may already name another version.
        HandleRemoteUpdate();
        RemoteConfig.Initialized += HandleRemoteUpdate;
    }

    protected override void DoDestroy() => RemoteConfig.Initialized -= HandleRemoteUpdate;

    private void HandleRemoteUpdate()
    {
        receivedRsUpdatedCounter++;
        SendStage("rsRequest", receivedRsUpdatedCounter, []);
        if (!waitingForUpdate) TryToProcessRemoteUpdate();
    }

    private void TryToProcessRemoteUpdate()
    {
        waitingForUpdate = currentAttempt < receivedRsUpdatedCounter;
        if (!waitingForUpdate) return;
        currentAttempt++;
        PerformRemoteUpdateAttempt(currentAttempt);
    }

    private void PerformRemoteUpdateAttempt(int attempt)
    {
        if (!update.IsDue(state, out var version, out var whyNot))
        {
            SendStage("rsNoUpdate", attempt, new() { ["rsNoUpdateReason"] = whyNot });
            TryToProcessRemoteUpdate();
            return;
        }
        var shared = RemoteConfig.GetBool(CPRemoteSettings.UseSharedConfigKey);
        var path = CrossPromoState.BuildRemoteUri(shared ? "" : AppSettings.instance.appInfo.appTag);
        var server = CrossStorageUtils.GetCurrentStorageType();
        Log.Info("requesting ", shared ? "shared" : "stand-alone", " config from ", server, " server at ", path);
        SendStage("configRequest", attempt, new() { ["version"] = version, ["server"] = server });
        FileLoader.GetTextBlob(FileLoader.LoadSet.CROSS_PROMO, GoOn, path);

        void GoOn(RestResponse response)
        {
            TakeAnswer(response, version, attempt);
            TryToProcessRemoteUpdate();
        }
    }

    private void TakeAnswer(RestResponse response, int version, int attempt)
    {
        Dictionary<string, object?> data =
            new() { ["version"] = version, ["server"] = CrossStorageUtils.GetStorageTypeFromUrl(response.Url) };
        var loaded = update.Accept(response, version, CrossPromoState.localUri, out var failure);
        if (loaded != null)
        {
            state = loaded;
            SendStage("configUpdate", attempt, data);
            return;
        }
        if (response.IsError) failure = CrossStorageUtils.ParseErrorFromServerResponse(response.StatusCode, response.ErrorMessage);
        data["configFailureReason"] = failure;
        SendStage("configFailure", attempt, data);
    }

    private static void SendStage(string stage, int attempt, Dictionary<string, object?> data)
    {
        data["stage"] = stage;
        data["attempt"] = attempt;
        Send(data);
    }

    private static void Send(Dictionary<string, object?> data) =>
        CPAnalytics.Send(CPAnalytics.loadingConfigEvent, data, LogSettings.analytics);
}
