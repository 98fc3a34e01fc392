using System.Net;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The outcome of a download, with either a bundle or an error. If the cache has the bundle under another tag of the same app,
/// ActualBundleName is the name in the cache, with the file suffix. Otherwise it is the same as BundleName. Storage is empty when the
/// bundle came from the cache.
/// </summary>
public sealed record PromoBundleLoadEventArgs(string BundleName, string ActualBundleName, string Storage, int Attempt)
{
    public string DownloadSpeed { get; init; } = "";
    public Bundle? Bundle { get; init; }
    public string Error { get; init; } = "";
}

/// <summary>
/// Loads one bundle from the cache or the server. Failed requests are repeated, unless the server says that the bundle does not exist.
/// </summary>
public sealed class CrossBundleLoader : Script
{
    /// <summary>The seconds until a failed request is repeated.</summary>
    public const int FailedRequestDelay = 300;

    /// <summary>
    /// In spite of the name, this is one hash. The cache finds bundles by name and hash. A changed bundle gets a new name, so all bundles
    /// use the same hash.
    /// </summary>
    internal static readonly Hash128 hashSet = new(1, 1, 1, 1);
    private static readonly PromoLogger log = new("CrossBundleLoader", () => LogSettings.processing);

    private static readonly (double mostKilobytes, string label)[] speedRanges =
    [
        (128, "<=128 KB/sec"), (256, "(128, 256] KB/sec"), (512, "(256, 512] KB/sec"), (1024, "(512, 1024] KB/sec"),
        (2048, "(1, 2] MB/sec"), (10240, "(2, 10] MB/sec"), (51200, "(10, 50] MB/sec"), (102400, "(50, 100] MB/sec"),
        (double.PositiveInfinity, ">100 MB/sec"),
    ];

    private string currentBundleName = "", actualBundleName = "", analyticsBundleName = "", url = "";
    private bool loadBundleFromCache, sendExtendedAnalytics;
    private int attempt;

    /// <summary>When the download started, or when it went on after the last pause of the game.</summary>
    private double startTime;

    /// <summary>How long the download had run before the last pause of the game.</summary>
    private double secondsBeforePause;
    private LoadState state;

    public enum LoadState { Idle = 0, Downloading = 1, WaitingToRepeatRequest = 2, Completed = 3 }

    public event Action<object, PromoBundleLoadEventArgs>? FirstLoadFailed, LoadCompleted;

    public static AppSettings.PromoSettings.ProcessingAndAnalyticsLog LogSettings => AppSettings.instance.promo.loadingBundlesLog;
    public static int RepeatFailedRequestDelay =>
        Math.Max(1, RemoteConfig.GetInteger(CPRemoteSettings.BundleRequestDelayKey, FailedRequestDelay));

    /// <summary>
    /// True when the present attempt is reported. A load from the cache is never reported. Of a download, the first attempt is reported,
    /// and with extended analytics every attempt.
    /// </summary>
    public bool SendRepeatedStageAnalytics => !loadBundleFromCache && (sendExtendedAnalytics || attempt == 1);

    private string Stage => $"{currentBundleName} (attempt #{attempt}) - ";

    public void LoadAsync(string? bundleName)
    {
        if (state != LoadState.Idle)
        {
            log.Error(bundleName, "- loader is already running, new download request is useless!");
            return;
        }
        currentBundleName = bundleName ?? "";
        actualBundleName = currentBundleName;
        if (currentBundleName == "")
        {
            log.Error("received empty bundle name, download will be cancelled!");
            Finish(Outcome("") with { Error = "wrong bundle name" });
            return;
        }
        var fullName = bundleName + CrossConstants.BundleFileSuffix;
        if (BundleCache.IsRefused(BundleCache.NameOf(fullName), hashSet))
        {
            log.Info(fullName, " - was refused in an earlier run and is left alone.");
            Finish(Outcome("") with { Error = "refused" });
            return;
        }
        Scenes.Keep(SceneObject);
        loadBundleFromCache = CheckInCache(fullName);
        LogDownloadInformation(fullName);
        if (!loadBundleFromCache) PrepareAnalytics(fullName);
        PerformDownload();
    }

    protected override void OnPause(bool paused)
    {
        if (state != LoadState.Downloading) return;
        if (paused) secondsBeforePause += Time.Real - startTime;
        startTime = Time.Real;
    }

    /// <summary>
    /// Looks for the bundle in the cache, also under other tags of the same app. Sets the url from which the bundle is loaded.
    /// </summary>
    private bool CheckInCache(string fullName)
    {
        var aliases = AppsIdentifiersContoller.instance.TryGetAppInfoByTag(StringUtils.GetAppTag(fullName), out var app) ? app.Aliases : [];
        // In nameWithGap, a "#" stands in the place of the app's tag.
        var nameWithGap = StringUtils.GetBundleNameWithoutAppTag(fullName);
        var otherNames = aliases.Where(AppBundleInfo.IsSafeWord).Select(alias => nameWithGap.Replace("#", alias));
        string[] names = [fullName, .. otherNames];
        var cached = Array.Find(names, name => BundleCache.IsCached(BundleCache.NameOf(name), hashSet)
            && !BundleCache.IsRefused(BundleCache.NameOf(name), hashSet));
        var isOtherName = cached != null && cached != fullName;
        if (isOtherName) actualBundleName = cached!;
        var tag = StringUtils.GetAppTag(actualBundleName);
        url = $"{Client.AppCommunicationContainer}/{AppConfig.BuildModeContainer}/{tag}/{cached ?? fullName}";
        return cached != null;
    }

    private void LogDownloadInformation(string fullName) =>
        log.Info(fullName, " - starting download from ", loadBundleFromCache ? "cache." : "server.");

    private void PrepareAnalytics(string fullName)
    {
        CPBundleLoadingAnalytics.IncreaseBundlesToLoadCounter();
        analyticsBundleName = StringUtils.GetAnalyticsBundleName(fullName);
        sendExtendedAnalytics = RemoteConfig.GetBool(CPRemoteSettings.ExtendedBundleAnalyticsKey);
    }

    private void PerformDownload()
    {
        secondsBeforePause = 0;
        startTime = Time.Real;
        state = LoadState.Downloading;
        attempt++;
        log.Info(Stage, "requesting download.", loadBundleFromCache ? "" : $" Folder hierarchy = {url}.");
        if (SendRepeatedStageAnalytics)
            CPBundleLoadingAnalytics.SendStageAnalytics(analyticsBundleName, "request", attempt, CrossStorageUtils.GetCurrentStorageType());
        FileLoader.GetAssetBundle(FileLoader.LoadSet.CROSS_PROMO, BundleDownloadCompleted, url, hashSet);
    }

    private void BundleDownloadCompleted(IRestResponse<Bundle> response)
    {
        if (!this) return;
        var storage = CrossStorageUtils.GetStorageTypeFromUrl(response.Url);
        var seconds = secondsBeforePause + Time.Real - startTime;
        if (response.Data is { } bundle)
        {
            var delivery = Delivery(response, storage, seconds);
            Finish(delivery with { Bundle = bundle });
            return;
        }
        if (response.ErrorMessage == null)
        {
            log.Error(Stage, "failed to process responce content (empty data). Url = ", response.Url);
            BundleDownloadFailed(storage, "emptyContent", repeat: true);
            return;
        }
        var reason = CrossStorageUtils.ParseErrorFromServerResponse(response.StatusCode, response.ErrorMessage);
        log.Error(Stage, "received server response with error. Response error status = ", reason, ". Url = ", response.Url);
        BundleDownloadFailed(storage, reason, repeat: response.StatusCode != HttpStatusCode.NotFound);
    }

    private PromoBundleLoadEventArgs Delivery(IRestResponse<Bundle> response, string storage, double seconds)
    {
        if (!loadBundleFromCache) return Outcome(storage) with { DownloadSpeed = GetDownloadSpeedRange(response, seconds) };
        log.Info(Stage, "cache download finished successfully! Download time = ", Round(seconds), " sec.");
        return Outcome("");
    }

    private void BundleDownloadFailed(string storage, string reason, bool repeat)
    {
        if (SendRepeatedStageAnalytics) CPBundleLoadingAnalytics.SendFailedLoadAnalytics(analyticsBundleName, attempt, storage, reason);
        var failure = Outcome(storage) with { Error = reason };
        if (!repeat)
        {
            Finish(failure);
            return;
        }
        if (attempt == 1) FirstLoadFailed.Raise(this, failure);
        state = LoadState.WaitingToRepeatRequest;
        log.Info(Stage, "waiting ", RepeatFailedRequestDelay, " seconds to repeat request.");
        CallLater(PerformDownload, RepeatFailedRequestDelay);
    }

    private string GetDownloadSpeedRange(IRestResponse<Bundle> response, double seconds)
    {
        const string successText = "download finished successfully", noSpeedText = ", so no download speed data available. Url = ";
        if (seconds <= 0)
            log.Warning(Stage, successText, ", but download timer failed to follow bundle loading process", noSpeedText, response.Url);
        if (response.Size == 0) log.Warning(Stage, successText, ", but bundle size is 0", noSpeedText, response.Url);
        if (seconds <= 0 && response.Size == 0) return "zeroTimeAndSize";
        if (seconds <= 0) return "zeroTime";
        if (response.Size == 0) return "zeroSize";
        var kilobytes = response.Size / 1024.0;
        log.Info(Stage, "server ", successText, "! Bundle size = ", Round(kilobytes), " KB; download time = ", Round(seconds),
            " sec; download speed = ", Round(kilobytes / seconds), " KB/sec. Url = ", response.Url);
        return speedRanges.First(range => kilobytes / seconds <= range.mostKilobytes).label;
    }

    private PromoBundleLoadEventArgs Outcome(string storage) => new(currentBundleName, actualBundleName, storage, attempt);

    private void Finish(PromoBundleLoadEventArgs outcome)
    {
        state = LoadState.Completed;
        log.Info(currentBundleName, outcome.Bundle ? " - loading finished successfully." : " - loading finished with failure.");
        LoadCompleted.Raise(this, outcome);
        Destroy(SceneObject);
    }

    private static double Round(double value) => Math.Round(value, 2, MidpointRounding.AwayFromZero);
}
