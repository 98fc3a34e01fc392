using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Keeps the apps' countries current. An app without an entry may be promoted everywhere.</summary>
public sealed class AppsCountriesController : GlobalSingletonBehaviour<AppsCountriesController>
{
    public const string logMessagePrefix = "AppsCountriesState";

    private static readonly PromoLogger log = new(logMessagePrefix, () => AppSettings.instance.promo.appsCountriesStateLog);

    private readonly DocumentUpdate<AppsCountriesState> update = new(new VnkAnalyticsKey("ac", "configVersion"), log, s => s.codeVersion);
    private AppsCountriesState state = new();

    /// <summary>The game calls this once, before the app's state starts.</summary>
    public static void AddToInitialization() => AppState.AppsCountriesControllerInitialization += () => Run();

    public bool IsAvailableInCountry(string? appTag, VornAppCountryCode country)
    {
        if (string.IsNullOrEmpty(appTag)) return false;
        return state.apps.GetValueOrDefault(appTag)?.IsAvailableInCountry(country) ?? true;
    }

    protected override void DoAwake()
    {
        var saved = AppsCountriesState.CreateInstanceFromSavedData(out var source);
        state = update.Announce(saved, source);
        // An earlier run's copy of the remote values may already name another version.
        HandleRemoteUpdate();
        RemoteConfig.Initialized += HandleRemoteUpdate;
    }

    protected override void DoDestroy() => RemoteConfig.Initialized -= HandleRemoteUpdate;

    private void HandleRemoteUpdate()
    {
        if (!update.IsDue(state, out var version, out _)) return;
        log.Info("requesting config: ", AppsCountriesState.remoteUri);
        FileLoader.GetTextBlob(FileLoader.LoadSet.CROSS_PROMO, response => TakeAnswer(response, version), AppsCountriesState.remoteUri);
    }

    private void TakeAnswer(RestResponse response, int version)
    {
        if (update.Accept(response, version, AppsCountriesState.localUri, out _) is { } loaded) state = loaded;
    }
}
