using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Lists the promoted apps of a language, and downloads new versions of the catalogue, one at a time.</summary>
public sealed class CrossPromoStateController : GlobalSingletonBehaviour<CrossPromoStateController>
{
    internal static readonly PromoLogger Log = new("CrossPromoState", () => LogSettings.processing);

    /// <summary>This log is written if the settings switch on the log of cross-promotion or the log of the catalogue.</summary>
    private static readonly PromoLogger usageLog = new("CrossPromoState",
        () => CrossManager.LogSettings.processing.enabled ? CrossManager.LogSettings.processing : LogSettings.processing);

    private readonly DocumentUpdate<CrossPromoState> update = new(CPRemoteSettings.ConfigVersionKey, Log, state => state.codeVersion);
    private readonly Dictionary<VornAppUILang, List<AppBundleInfo>> requestedPromoTags = [];
    private CrossPromoState state = new();

    /// <summary>Counts how often remote values have arrived. Each arrival leads to one attempt to update the catalogue.</summary>
    private int receivedRsUpdatedCounter;

    /// <summary>The number of the latest attempt. The next attempt begins when the latest one has ended.</summary>
    private int currentAttempt;

    public bool waitingForUpdate { get; private set; }

    /// <summary>False when the catalogue is empty and no new one is being downloaded. Then no icons will load.</summary>
    public bool HasCatalogue => waitingForUpdate || !state.IsEmpty;

    private static AppSettings.PromoSettings.ProcessingAndAnalyticsLog LogSettings => AppSettings.instance.promo.crossPromoStateLog;

    /// <summary>The game calls this once, before the app's state starts.</summary>
    public static void AddToInitialization()
    {
        AppState.CrossPromoInitialization += () => Run();
        AppState.CrossPromoInitialization += () => CrossManager.Run();
    }

    /// <summary>The list of a language is made only once, so that a newer catalogue does not move icons that are on the screen.</summary>
    public List<AppBundleInfo> GetPromoAppList(VornAppUILang language)
    {
        // GetPromoTagsListForLanguage leaves out installed apps, but some apps may have been installed after the list was made.
        if (requestedPromoTags.TryGetValue(language, out var known)) return known.FindAll(app => !app.IsInstalled);
        var promoted = state.GetPromoTagsListForLanguage(language).Where(app => app.IsAvailableInCurrentCountry);
        List<AppBundleInfo> apps = [.. promoted.DistinctBy(app => app.AppTag)];
        usageLog.Info("using v ", state.codeVersion, " in bundle loading.");
        var isFirstList = requestedPromoTags.Count == 0;
        if (isFirstList) Send(new() { ["configUsedVersion"] = state.codeVersion });
        requestedPromoTags[language] = apps;
        return [.. apps];
    }

    public string GetBannerBundleName(string appTag, VornAppUILang language) => state.GetBannerBundleName(appTag, language);

    protected override void DoAwake()
    {
        state = CrossPromoState.CreateInstanceFromSavedData(out var source);
        update.LogSource(state, source);
        Send(new() { ["configSavedVersion"] = state.codeVersion });
        // The remote values that an earlier run has stored may already ask for another version.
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

    /// <summary>Begins the next attempt. If no attempt is left, nothing waits for an update any more.</summary>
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
