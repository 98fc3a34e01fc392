/*
 * Holds the downloadable list that says where each app may be promoted, and turns it into a lookup
 * by tag for AppsCountriesController, which replaces the whole object when it accepts a newer
 * list.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The countries of all promoted apps.</summary>
public sealed class AppsCountriesState : RemoteJsonConfig<AppsCountriesState>
{
    public const string NestedFolder = "svc-dynamic-links";
    private const string AssetName = "appscountriesstate-1";

    public string _schemaVersion = "20181211";
    [Authored] private int _codeVersion;
    [Authored] private List<AppCountriesInfo?>? _apps = [];

    /// <summary>
    /// Built on the first read of apps and then kept, so later changes to _apps would not show in
    /// it.
    /// </summary>
    private Dictionary<string, AppCountriesInfo>? appsDictionary;

    public override int FormatIteration => 0;
    public override string LocalPrefsTopic => "ac";
    public override bool StoreDependent => false;

    public static string localUri => $"{Folders.Persistent}/{NestedFolder}/{AssetName}.json";
    public static string remoteUri => $"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/{AssetName}.json";

    public int codeVersion => _codeVersion;

    public Dictionary<string, AppCountriesInfo> apps => appsDictionary ??= ByTag();

    public static AppsCountriesState CreateInstanceFromSavedData(out string source) =>
        CreateFromSavedData(localUri, $"{NestedFolder}/{AssetName}", out source);

    public bool SaveToFile() => SaveToFile(localUri);

    private Dictionary<string, AppCountriesInfo> ByTag()
    {
        Dictionary<string, AppCountriesInfo> all = [];
        // A missing list gives an empty lookup, which the controller treats as "every app is
        // allowed everywhere". Null entries and empty tags are skipped. If two entries share a
        // tag, the first one wins, as TryAdd ignores the second instead of throwing.
        foreach (var app in _apps ?? [])
            if (app is { tag.Length: > 0 }) all.TryAdd(app.tag, app);
        return all;
    }
}
