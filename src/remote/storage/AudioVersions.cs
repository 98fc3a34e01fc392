using System.Text.Json;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// A table that tells which version of each voice bundle belongs to which version of the app. The object store has this table as a JSON
/// file.
/// </summary>
public sealed partial class AudioVersions_r1
{
    private static readonly Version LowestAppVersion = new(1, 0);

    public int VersionOfFile;
    public AppBundleVersion[]? VersionsInfo;

    /// <summary>True only if the file has no list at all. A list without entries does not count as empty here.</summary>
    public bool isEmpty => VersionsInfo == null;

    public struct AppBundleVersion
    {
        public string AppVersion;

        /// <summary>These bundles are valid from <see cref="AppVersion"/> on.</summary>
        public BundleVersions[]? BundleVersions;

        public readonly Version? GetAppVersion() => Version.TryParse(AppVersion, out var version) ? version : null;
    }

    public struct BundleVersions
    {
        public string Name;
        public int Version;
    }

    /// <summary>
    /// Returns null if the text is no such file, or if a version or a name in it cannot be used. What else <see cref="ErrorCheck"/> finds
    /// is for the publisher.
    /// </summary>
    public static AudioVersions_r1? Parse(string? json)
    {
        try
        {
            var file = RecordJson.Read<AudioVersions_r1>(json);
            return file?.VersionsInfo is { } apps && apps.All(IsUsable) ? file : null;
        }
        catch (JsonException) { return null; }
    }

    /// <summary>Returns the first fault, or an empty text. Names become parts of addresses, so they are checked strictly.</summary>
    public string ErrorCheck()
    {
        var apps = VersionsInfo ?? [];
        if (apps.Length == 0) return "Empty version info!!!";
        return CheckAppVersions(apps) ?? FirstFault(apps, CheckBundles) ?? FirstFault(apps, CheckBundleNames) ?? "";
    }

    private static bool IsUsable(AppBundleVersion app) =>
        app.GetAppVersion() != null && (app.BundleVersions ?? []).All(bundle => BundleName().IsMatch(bundle.Name ?? ""));

    private static string? CheckAppVersions(AppBundleVersion[] apps)
    {
        foreach (var app in apps)
        {
            if (string.IsNullOrEmpty(app.AppVersion)) return "Empty version field!";
            if (app.GetAppVersion() is not { } version || version < LowestAppVersion) return $"Version '{app.AppVersion}' is not correct!";
        }
        return Repeated(apps, app => app.GetAppVersion()) is { } copy ? $"Version '{copy.AppVersion}' has copy!" : null;
    }

    private static string? CheckBundles(AppBundleVersion app) =>
        app.BundleVersions.IsNullOrEmpty() ? $"Empty bundle version information for version: {app.AppVersion}" : null;

    private static string? CheckBundleNames(AppBundleVersion app)
    {
        var bundles = app.BundleVersions ?? [];
        foreach (var bundle in bundles)
        {
            if (string.IsNullOrEmpty(bundle.Name)) return "Empty bundle name!";
            // This message has always said 'str' instead of the name.
            if (!BundleName().IsMatch(bundle.Name)) return "'str' Name must contain only letters, numbers and '_'";
        }
        return Repeated(bundles, bundle => bundle.Name) is { } copy ? $"Bundle with name '{copy.Name}' has copy!" : null;
    }

    private static string? FirstFault(AppBundleVersion[] apps, Func<AppBundleVersion, string?> check) =>
        apps.Select(check).FirstOrDefault(error => error != null);

    private static T? Repeated<T>(T[] items, Func<T, object?> key) where T : struct
    {
        foreach (var group in items.GroupBy(key))
            if (group.Count() > 1) return group.First();
        return null;
    }

    [GeneratedRegex(@"^[a-zA-Z0-9_]+\z")]
    private static partial Regex BundleName();
}

/// <summary>The version file that comes with the build.</summary>
public sealed class AudioVersionsEditor : DataAsset
{
    public const string assetName = "AudioBundleSettings";
    public const string subPath = "Settings/";

    public AudioVersions_r1 audioVersions = new();

    /// <summary>The fault that the author's tools have found in the table. The game never reads this text.</summary>
    public string ErrorMessage = "";
    public bool isError => ErrorMessage != "";

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);
    public static AudioVersions_r1 GetVersionConfig() => LoadOrNew<AudioVersionsEditor>(subPath + assetFullName).audioVersions;
}
