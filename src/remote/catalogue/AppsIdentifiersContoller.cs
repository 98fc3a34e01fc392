using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>Finds the maker's apps by tag and by store name, and keeps the catalogue of these apps up to date.</summary>
public sealed class AppsIdentifiersContoller : GlobalSingletonBehaviour<AppsIdentifiersContoller>
{
    public const string PaidAppSuffix = "-paid";

    private static readonly AnalyticsKey remoteSettingsKey = new VnkAnalyticsKey("ai", "configVersion");
    private static readonly PromoLogger log = new("AppsIdentifiers", () => AppSettings.instance.promo.appsIdentifiersStateLog);

    private readonly DocumentUpdate<AppsIdentifiersState> update = new(remoteSettingsKey, log, state => state.CodeVersion);
    private AppsIdentifiersState state = new();

    static AppsIdentifiersContoller() => Statics.OnReset(() => RunsAtStartUp = false);

    internal static bool RunsAtStartUp { get; private set; }

    /// <summary>Makes AppState start this controller together with the other services.</summary>
    public static void AddToInitialization() => RunsAtStartUp = true;

    public List<AppIdentifierInfo> GetAppIdentifiers() => state.Identifiers;

    public bool TryGetAppInfoByTag(string? tag, [NotNullWhen(true)] out AppIdentifierInfo? info)
    {
        info = string.IsNullOrEmpty(tag) ? null : state.TagIdentifiers.GetValueOrDefault(tag);
        return info != null;
    }

    public AppIdentifierInfo? GetAppIdentifierInfoById(string? appId) =>
        string.IsNullOrEmpty(appId) ? null : state.TagIdentifiers.Values.FirstOrDefault(app => app.AppId == appId);

    public bool HasCurrentPlatformEntry(string tag) => TryGetAppInfoByTag(tag, out var app) && app.HasCurrentPlatformEntry;

    /// <summary>An app also counts as installed when its paid edition is installed.</summary>
    public bool IsInstalled(string tag, bool forceCheck = false)
    {
        if (TryGetAppInfoByTag(GetTagOfPaidVersionOfTheApp(tag), out var paid) && paid.IsInstalled(forceCheck)) return true;
        return TryGetAppInfoByTag(tag, out var app) && app.IsInstalled(forceCheck);
    }

    /// <summary>The result is empty when the tag already names a paid edition.</summary>
    public string GetTagOfPaidVersionOfTheApp(string? tag) =>
        string.IsNullOrEmpty(tag) || tag.EndsWith(PaidAppSuffix, StringComparison.Ordinal) ? "" : tag + PaidAppSuffix;

    protected override void DoAwake()
    {
        var saved = AppsIdentifiersState.CreateInstanceFromSavedData(out var source);
        update.LogSource(saved, source);
        UpdateAppLinks(saved);
        if (RemoteConfig.IsInitialized) HandleRemoteUpdate();
        else RemoteConfig.Initialized += HandleRemoteUpdate;
    }

    protected override void DoDestroy() => RemoteConfig.Initialized -= HandleRemoteUpdate;

    private void UpdateAppLinks(AppsIdentifiersState newState)
    {
        state = newState;
        // If this build has no tag, it gets the tag that the catalogue has for its app id.
        var build = AppSettings.instance.appInfo;
        if (build.appTag.IsNullOrEmpty() && GetAppIdentifierInfoById(build.appId) is { } own) build.UpdateAppTag(own.CurrentTag);
    }

    private void HandleRemoteUpdate()
    {
        if (!update.IsDue(state, out var version, out _)) return;
        log.Info("requesting config at ", AppsIdentifiersState.RemoteUri);
        FileLoader.GetTextBlob(FileLoader.LoadSet.CROSS_PROMO, response => TakeAnswer(response, version), AppsIdentifiersState.RemoteUri);
    }

    private void TakeAnswer(RestResponse response, int version)
    {
        if (update.Accept(response, version, AppsIdentifiersState.LocalUri, out _) is { } loaded) UpdateAppLinks(loaded);
    }
}
