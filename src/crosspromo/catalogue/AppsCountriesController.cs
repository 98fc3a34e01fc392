using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Tells in which countries an app may be promoted, and downloads new versions of the list.</summary>
public sealed class AppsCountriesController : GlobalSingletonBehaviour<AppsCountriesController>
{
    public const string logMessagePrefix = "AppsCountriesState";

    private static readonly PromoLogger log = new(logMessagePrefix, () => AppSettings.instance.promo.appsCountriesStateLog);

    private readonly DocumentUpdate<AppsCountriesState> update = new(new VnkAnalyticsKey("ac", "configVersion"), log, s => s.codeVersion);
    private AppsCountriesState state = new();

    /// <summary>The game calls this once, before the app's state starts.</summary>
    public static void AddToInitialization() => AppState.AppsCountriesControllerInitialization += () => Run();

    /// <summary>An app that the list does not contain may be promoted everywhere.</summary>
    public bool IsAvailableInCountry(string? appTag, VornAppCountryCode country)
    {
        if (string.IsNullOrEmpty(appTag)) return false;
        return state.apps.GetValueOrDefault(appTag)?.IsAvailableInCountry(country) ?? true;
    }

    protected override void DoAwake()
    {
        state = AppsCountriesState.CreateInstanceFromSavedData(out var source);
        update.LogSource(state, source);
        // The remote values that an earlier run has stored may already ask for another version.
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
