using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The catalogue. It lists the promoted apps of each language in their order, and the bundles of each app.</summary>
public sealed class CrossPromoState : RemoteJsonConfig<CrossPromoState>
{
    private const string NestedFolder = "svc-cross-promotion";

    public string _schemaVersion = "20170725";
    [Authored] private int _codeVersion;
    [Authored] private PriorityListEntry?[]? _priorities = [];
    [Authored] private AppBundleInfo?[]? _bundles = [];

    public override int FormatIteration => 0;
    public override string LocalPrefsTopic => "cp";
    public override bool StoreDependent => true;

    public static string localUri => $"{Folders.Persistent}/{NestedFolder}/{AssetName}.json";

    public int codeVersion => _codeVersion;
    public bool IsEmpty => _bundles is not { Length: > 0 };

    private static string AssetName => AppBundleInfo.StoreName + "-crosspromostate-1";

    public static CrossPromoState CreateInstanceFromSavedData(out string source) =>
        CreateFromSavedData(localUri, $"{NestedFolder}/{AssetName}", out source);

    /// <summary>With an empty tag, the result is the address of the catalogue that all apps share.</summary>
    public static string BuildRemoteUri(string? appTag) =>
        StorageService.CheckPath($"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/{appTag}/{AssetName}.json");

    public bool SaveToFile() => SaveToFile(localUri);

    public List<AppBundleInfo> GetPromoTagsListForLanguage(VornAppUILang language) => GetTagsListForLanguage(language, _priorities);

    public List<AppBundleInfo> GetTagsListForLanguage(VornAppUILang language, PriorityListEntry?[]? lists)
    {
        var entry = EntryOf((int)language) ?? EntryOf(PriorityListEntry.OtherLanguages);
        var tags = (entry?._tags ?? []).Distinct().Where(tag => tag != AppSettings.instance.appInfo.appTag).ToList();
        var apps = tags.Where(tag => IsValidTag(tag, tags)).Select(RecordOf).OfType<AppBundleInfo>();
        return [.. apps.Where(app => app.ItemIsValid && app.IsLanguageAvailable(language) && !app.IsInstalled)];

        PriorityListEntry? EntryOf(int number) => lists?.FirstOrDefault(list => list?._lang == number);
    }

    public string GetBannerBundleName(string appTag, VornAppUILang language) => RecordOf(appTag)?.GetBannerAssetBundleName(language) ?? "";

    private AppBundleInfo? RecordOf(string tag) => _bundles?.FirstOrDefault(app => app?.AppTag == tag);

    /// <summary>False for the tag of an unknown app, and for an old tag of an app whose current tag is in the list too.</summary>
    private static bool IsValidTag(string tag, List<string> tags)
    {
        if (!AppsIdentifiersContoller.instance.TryGetAppInfoByTag(tag, out var app)) return false;
        return app.CurrentTag == tag || !tags.Contains(app.CurrentTag);
    }

    public sealed class PriorityListEntry
    {
        /// <summary>The entry with this number is for all languages that have no entry of their own.</summary>
        internal const int OtherLanguages = 0;

        /// <summary>The number of the language. A newer catalogue may contain languages that this build does not know.</summary>
        public int _lang;

        /// <summary>The best tag comes first.</summary>
        public string[]? _tags = [];
    }
}
