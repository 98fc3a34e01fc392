using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Downloads bundles of voices and sounds, in the version that fits this app, and keeps the table of versions up to date.
/// </summary>
public static class AudioLoader
{
    private const string configversionKey = "_AL_VERSION";
    private const string filename = "versioncontrol.json";

    private static readonly Version MinVersion = new(0, 0, 0);

    /// <summary>Each version of a bundle has a file name of its own, so one hash serves all.</summary>
    private static readonly Hash128 hash = new(1, 1, 1, 1);
    private static readonly AnalyticsKey VersionKey = new VnkAnalyticsKey("al", "configVersion").SetStore();
    private static readonly Dictionary<string, DownloadingProgress> allDownloadingProgresses = [];
    private static AssetBundleCache assetBundleRAMCache = new();
    private static AudioVersions_r1 audioVersions = new();

    static AudioLoader() => Statics.OnReset(() =>
    {
        allDownloadingProgresses.Clear();
        assetBundleRAMCache = new();
        audioVersions = new();
        isInited = false;
        isUpdated = false;
    });

    public static bool isInited { get; private set; }

    /// <summary>The table is the newest that was announced.</summary>
    public static bool isUpdated { get; private set; }

    public static string basePath =>
        $"{Client.AppFilesContainer}/{AppConfig.BuildModeContainer}/{AppSettings.instance.appInfo.appTag}/"
            + $"{PrjSettings.instance.ActivePlatformSettings.AppStore}/audio/";

    /// <summary>It acts once per run. The table comes from the build, or from an earlier download when that is newer.</summary>
    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        audioVersions = AudioVersionsEditor.GetVersionConfig();
        if (AudioVersions_r1.Parse(LocalPrefs.GetBy(configversionKey)) is { } stored && stored.VersionOfFile > audioVersions.VersionOfFile)
            audioVersions = stored;
        RemoteConfig.Initialized += UpdateRemoteSettingsValue;
        UpdateRemoteSettingsValue();
    }

    /// <summary>
    /// The result is null when no version of the bundle fits this app; else it is a download, running or finished, which is repeated after
    /// failures.
    /// </summary>
    public static DownloadingProgress? GetAssetBundle(string bundleName, int attempts = 1, float attemptsDelay = 0)
    {
        Init();
        var version = GetBundleVersion(bundleName);
        if (version < 0) return null;
        var record = new BundleVersion(bundleName, subpath: null, hash.ToString(), 0);
        if (assetBundleRAMCache.Get(bundleName) is { } loaded) return new(record, loaded);
        var path = $"{basePath}{bundleName}_{version}";
        if (allDownloadingProgresses.GetValueOrDefault(path) is { } known && IsCurrent(known)) return known;
        var progress = Download(path, record, attempts, attemptsDelay);
        allDownloadingProgresses[path] = progress;
        return progress;
    }

    /// <summary>
    /// The app's own version decides, else the nearest lower one that lists the bundle. The result is -1 when there is none.
    /// </summary>
    public static int GetBundleVersion(string bundleName)
    {
        var app = AppSettings.AppInformation.GetAppVersion(AppSettings.instance.appInfo.bundleVersion);
        return GetHighestSupportedBundleVersion(new Version(app.Major, app.Minor, app.Build), bundleName);
    }

    /// <summary>The result is the highest app version that the table lists up to the given one, or 0.0.0 when there is none.</summary>
    public static Version GetHighestSupportedAppVersion(Version maxVersion, bool includeMaxVersion)
    {
        var versions = (audioVersions.VersionsInfo ?? []).Select(app => app.GetAppVersion());
        var supported = versions.Where(version => version <= maxVersion);
        if (!includeMaxVersion) supported = supported.Where(version => version != maxVersion);
        return supported.Max() ?? MinVersion;
    }

    public static int GetHighestSupportedBundleVersion(Version appVersion, string bundleName)
    {
        var supported = (audioVersions.VersionsInfo ?? []).Where(app => app.GetAppVersion() <= appVersion);
        foreach (var app in supported.OrderByDescending(app => app.GetAppVersion()))
            foreach (var bundle in app.BundleVersions)
                if (bundle.Name == bundleName) return bundle.Version;
        return -1;
    }

    /// <summary>
    /// What was unloaded since, or failed for want of a network, is downloaded again; a bundle that the store lacks is not.
    /// </summary>
    private static bool IsCurrent(DownloadingProgress known) =>
        !known.isDone || known.result || known.responseCode == System.Net.HttpStatusCode.NotFound;

    private static DownloadingProgress Download(string path, BundleVersion record, int attempts, float attemptsDelay)
    {
        var progress = new DownloadingProgress(Request(), record, Request, attempts, attemptsDelay);
        progress.OnComplited += OnBundleDownloaded;
        return progress;

        RestRequest Request() => CreateRestRequest(path, hash, crc: 0);
    }

    public static RestRequest CreateRestRequest(string path, Hash128 hash, uint crc) =>
        FileLoader.GetAssetBundleRequest(FileLoader.LoadSet.AUDIO_LOADER, path, hash, crc);

    public static void OnBundleDownloaded(DownloadingProgress progress) => assetBundleRAMCache.Add(progress.name, progress.result);

    /// <summary>Looks whether a newer table is announced, and loads it.</summary>
    public static void UpdateRemoteSettingsValue()
    {
        isUpdated = audioVersions.VersionOfFile >= RemoteConfig.GetInteger(VersionKey);
        if (!isUpdated) FileLoader.GetTextBlob(FileLoader.LoadSet.AUDIO_LOADER, OnLoadedNewConfig, basePath + filename);
    }

    /// <summary>Only a valid table that is at least as new is taken.</summary>
    public static void OnLoadedNewConfig(RestResponse response)
    {
        if (response.IsError || AudioVersions_r1.Parse(response.Json) is not { } loaded) return;
        if (loaded.VersionOfFile < audioVersions.VersionOfFile) return;
        audioVersions = loaded;
        isUpdated = true;
        LocalPrefs.SetValue(configversionKey, response.Json);
        LocalPrefs.Save();
    }
}
