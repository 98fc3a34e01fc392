using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Downloads bundles of voices and sounds in the version that fits this app. A table lists these versions, and this class keeps the table
/// up to date.
/// </summary>
public static class AudioLoader
{
    /// <summary>The key under which the local preferences keep the downloaded table.</summary>
    private const string configversionKey = "_AL_VERSION";
    private const string filename = "versioncontrol.json";

    private static readonly Version MinVersion = new(0, 0, 0);

    /// <summary>
    /// Usually the hash tells the versions of a bundle apart. Here the file name already does so, and all bundles can have the same hash.
    /// </summary>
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

    /// <summary>True when the table is as new as the remote values say, or was downloaded in this run.</summary>
    public static bool isUpdated { get; private set; }

    public static string basePath =>
        $"{Client.AppFilesContainer}/{AppConfig.BuildModeContainer}/{AppSettings.instance.appInfo.appTag}/"
            + $"{PrjSettings.instance.ActivePlatformSettings.AppStore}/audio/";

    /// <summary>Takes the table from the build, or from an earlier download if that table is newer. Further calls do nothing.</summary>
    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        audioVersions = AudioVersionsEditor.GetVersionConfig();
        var stored = AudioVersions_r1.Parse(LocalPrefs.GetBy(configversionKey));
        if (stored?.VersionOfFile > audioVersions.VersionOfFile) audioVersions = stored;
        RemoteConfig.Initialized += UpdateRemoteSettingsValue;
        UpdateRemoteSettingsValue();
    }

    /// <summary>
    /// Returns null if no version of the bundle fits this app. Otherwise returns the download, which may be finished already. A failed
    /// download is repeated until there were as many attempts as given.
    /// </summary>
    public static DownloadingProgress? GetAssetBundle(string bundleName, int attempts = 1, float attemptsDelay = 0)
    {
        Init();
        var version = GetBundleVersion(bundleName);
        if (version < 0) return null;
        var record = new BundleVersion(bundleName, subpath: null, hash.ToString(), crc: 0);
        if (assetBundleRAMCache.Get(bundleName) is { } loaded) return new(record, loaded);
        return Download($"{basePath}{bundleName}_{version}", record, attempts, attemptsDelay);
    }

    /// <summary>
    /// Finds the bundle in the table under this app's version, or under the nearest lower app version that lists the bundle. Returns −1 if
    /// there is none.
    /// </summary>
    public static int GetBundleVersion(string bundleName)
    {
        var app = AppSettings.AppInformation.GetAppVersion(AppSettings.instance.appInfo.bundleVersion);
        // The last of the four parts of the app's version does not count here.
        return GetHighestSupportedBundleVersion(new Version(app.Major, app.Minor, app.Build), bundleName);
    }

    /// <summary>Gives the highest app version in the table that is not above maxVersion, or 0.0.0 if there is none.</summary>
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
            foreach (var bundle in app.BundleVersions ?? [])
                if (bundle.Name == bundleName) return bundle.Version;
        return -1;
    }

    private static bool CanReuse(DownloadingProgress known)
    {
        if (!known.isDone) return !known.IsStopped;
        // The store does not have the bundle, so another download would fail too.
        if (known.responseCode == System.Net.HttpStatusCode.NotFound) return true;
        var isStillLoaded = known.result is { Alive: true };
        return isStillLoaded;
    }

    /// <summary>Starts the download, or returns an earlier download of the same bundle.</summary>
    private static DownloadingProgress Download(string path, BundleVersion record, int attempts, float attemptsDelay)
    {
        var request = NewRequest();
        // The remote values can move the store. A bundle that was missing at the old address may exist at the new one.
        var address = request.Request.Address;
        if (allDownloadingProgresses.GetValueOrDefault(address) is { } known && CanReuse(known)) return known;
        var progress = new DownloadingProgress(request, record, requestCreator: NewRequest, attempts, attemptsDelay);
        progress.OnComplited += OnBundleDownloaded;
        allDownloadingProgresses[address] = progress;
        return progress;

        // A request can be sent only once, so each further attempt makes a new one.
        RestRequest NewRequest() => CreateRestRequest(path, hash, crc: 0);
    }

    public static RestRequest CreateRestRequest(string path, Hash128 hash, uint crc) =>
        FileLoader.GetAssetBundleRequest(FileLoader.LoadSet.AUDIO_LOADER, path, hash, crc);

    public static void OnBundleDownloaded(DownloadingProgress progress)
    {
        // The file in the store has the version in its name, but other code looks for a loaded bundle by its plain name.
        progress.result?.Name = progress.name;
        assetBundleRAMCache.Add(progress.name, progress.result);
    }

    /// <summary>Loads the table from the store if the remote values say that there is a newer one.</summary>
    public static void UpdateRemoteSettingsValue()
    {
        if (audioVersions.VersionOfFile >= RemoteConfig.GetInteger(VersionKey)) isUpdated = true;
        else FileLoader.GetTextBlob(FileLoader.LoadSet.AUDIO_LOADER, OnLoadedNewConfig, basePath + filename);
    }

    /// <summary>Ignores a table that is invalid or older than the present table.</summary>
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
