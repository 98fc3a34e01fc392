using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>
/// Lists the shell's bundles, and tells which of them are downloaded and which are new. All lists are empty before <see cref="Init"/>.
/// </summary>
public static class ShellManager
{
    private const string NewBundlesKey = "SM_L_N";

    /// <summary>The seconds before a failed download is repeated.</summary>
    private const float AttemptsDelay = 20;

    private static bool isInited;

    static ShellManager() => Statics.OnReset(() =>
    {
        isInited = false;
        OnUpdated = null;
        All = [];
        Downloaded = [];
        NotDownloaded = [];
        New = [];
    });

    public static event Action? OnUpdated;

    public static List<BundleVersion> All { get; private set; } = [];
    public static List<BundleVersion> Downloaded { get; private set; } = [];
    public static List<BundleVersion> NotDownloaded { get; private set; } = [];

    /// <summary>
    /// The bundles that an earlier run has stored here, those that were not downloaded at the start of this run, and those that later
    /// configurations have added. A bundle leaves this list when it is downloaded, or when a later configuration does not list it.
    /// </summary>
    public static List<BundleVersion> New { get; private set; } = [];

    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        ConfigManager.OnUpdated += OnConfigUpdated;
        RemoteSettingsManager.Init();
        ConfigManager.Init();
    }

    /// <summary>Returns null if <see cref="All"/> does not contain the bundle in exactly this version.</summary>
    public static DownloadingProgress? DownloadBundle(BundleVersion? bundle, int attempts)
    {
        if (All.Find(listed => listed.Equals(bundle)) is not { } entry || PathUtil.GetBundlePath(entry) is not { } path) return null;
        // A request can be sent only once, so each further attempt makes a new request.
        var progress = new DownloadingProgress(NewRequest(), entry, requestCreator: NewRequest, attempts, AttemptsDelay);
        progress.OnComplited += OnBundleDownloaded;
        return progress;

        RestRequest NewRequest() => CreateRestRequest(path, entry.GetHash128(), entry.CRC);
    }

    public static RestRequest CreateRestRequest(string path, Hash128 hash, uint crc) =>
        FileLoader.GetAssetBundleRequest(FileLoader.LoadSet.SHELL, path, hash, crc);

    private static void OnConfigUpdated(BundleVersions config)
    {
        if (config.isEmpty)
        {
            OnUpdated.Raise();
            return;
        }
        var old = All;
        All = [.. config.VersionsInfo!];
        var cached = All.ToLookup(bundle => BundleCache.IsCached(bundle.Name, bundle.GetHash128()));
        Downloaded = [.. cached[true]];
        NotDownloaded = [.. cached[false]];
        // A bundle whose subpath alone has changed stays in the cache, because the cache knows only its name and hash.
        foreach (var gone in old.Select(KeptAs).Except(All.Select(KeptAs))) BundleCache.Clear(gone.Name, gone.Hash);
        UpdateListOfNewBundles(old);
        OnUpdated.Raise();
    }

    private static CachedAssetBundle KeptAs(BundleVersion bundle) => new(bundle.Name, bundle.GetHash128());

    private static void UpdateListOfNewBundles(List<BundleVersion> old)
    {
        var isFirstConfiguration = old.Count == 0;
        if (isFirstConfiguration)
        {
            New = [.. New.Count > 0 ? New : LoadBundleInfoList(), .. NotDownloaded];
            // The stored list is emptied on purpose after it was read. The next change of New is stored again.
            SaveBundleInfoList([]);
            return;
        }
        var stillNew = New.Where(NotDownloaded.Contains);
        var added = NotDownloaded.Where(bundle => !old.Contains(bundle));
        New = [.. stillNew, .. added];
        SaveBundleInfoList(New);
    }

    private static void OnBundleDownloaded(DownloadingProgress progress)
    {
        // A later configuration may already list another version of the bundle, which is still to be downloaded.
        if (!progress.result || !All.Contains(progress.bundleVersion)) return;
        if (!Downloaded.Contains(progress.bundleVersion)) Downloaded.Add(progress.bundleVersion);
        NotDownloaded.RemoveAll(IsSame);
        New.RemoveAll(IsSame);
        SaveBundleInfoList(New);

        bool IsSame(BundleVersion bundle) => (bundle.Name, bundle.Subpath) == (progress.name, progress.bundleSubpath);
    }

    private static void SaveBundleInfoList(List<BundleVersion> list)
    {
        var text = list.Count > 0 ? RecordJson.Write(list) : "";
        LocalPrefs.SetBy(NewBundlesKey, text);
        LocalPrefs.Save();
    }

    private static List<BundleVersion> LoadBundleInfoList()
    {
        try { return RecordJson.Read<List<BundleVersion>>(LocalPrefs.GetBy(NewBundlesKey)) ?? []; }
        catch (JsonException) { return []; }
    }
}
