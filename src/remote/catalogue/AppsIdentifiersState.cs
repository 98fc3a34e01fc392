using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>The catalogue of the maker's apps.</summary>
public sealed class AppsIdentifiersState : RemoteJsonConfig<AppsIdentifiersState>
{
    public const string NestedFolder = "svc-dynamic-links";
    public const string AssetName = "appsidentifiersstate-2";

    public string _schemaVersion = "20180124";
    [Authored] private int _codeVersion;
    [Authored] private List<AppIdentifierInfo> _identifiers = [];

    private OrderedDictionary<string, AppIdentifierInfo>? tagIdentifiers;

    public override int FormatIteration => 2;
    public override string LocalPrefsTopic => "ai";
    public override bool StoreDependent => false;

    public static string LocalUri => $"{Folders.Persistent}/{NestedFolder}/{AssetName}.json";
    public static string RemoteUri => $"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/{AssetName}.json";

    public int CodeVersion => _codeVersion;
    public List<AppIdentifierInfo> Identifiers => _identifiers;

    /// <summary>
    /// Finds an app by its current tag or by an older tag. For an older tag, the result is a copy of the app, and the AnalyticsTag of the
    /// copy is the older tag.
    /// </summary>
    public OrderedDictionary<string, AppIdentifierInfo> TagIdentifiers => tagIdentifiers ??= ByTag();

    public static AppsIdentifiersState CreateInstanceFromSavedData(out string source) =>
        CreateFromSavedData(LocalUri, $"{NestedFolder}/{AssetName}", out source);

    private OrderedDictionary<string, AppIdentifierInfo> ByTag()
    {
        OrderedDictionary<string, AppIdentifierInfo> all = [];
        foreach (var app in _identifiers)
        {
            if (string.IsNullOrEmpty(app.CurrentTag)) continue;
            // A current tag replaces another app's older tag, but an older tag never replaces anything.
            all[app.CurrentTag] = app;
            foreach (var alias in app.Aliases) all.TryAdd(alias, app.With(alias));
        }
        return all;
    }
}
