/*
 * Builds the events about bundle downloads and keeps two saved counters from which a success rate
 * is made. CrossBundleLoader raises the started counter once per server download, however many
 * attempts follow. CrossBundleManager raises the loaded counter only after the bundle has yielded
 * a usable template. SendAnalyticsFromPreviousSession has to run before the first download of a
 * run, or the counts of two runs mix.
 */
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Sends events about the downloads of bundles. Also counts how many downloads start and succeed, and reports the rate in the next run.
/// </summary>
public static class CPBundleLoadingAnalytics
{
    private static readonly string StartedKey = CPLocalPrefs.CreateKey("bundlesToLoadCounter");
    private static readonly string LoadedKey = CPLocalPrefs.CreateKey("loadedBundlesCounter");

    public static void IncreaseBundlesToLoadCounter() => Increase(StartedKey);
    public static void IncreaseLoadedBundlesCounter() => Increase(LoadedKey);

    /// <summary>
    /// Works on a copy of extra, so the caller's dictionary stays unchanged. The four fixed keys
    /// are set last and win over equal keys in extra.
    /// </summary>
    public static void SendStageAnalytics(string bundle, string stage, int attempt, string server,
        Dictionary<string, object?>? extra = null) =>
        SendAnalytics(new(extra ?? []) { ["bundle"] = bundle, ["stage"] = stage, ["attempt"] = attempt, ["server"] = server });

    public static void SendSuccessfulLoadAnalytics(string fullName, int attempt, string server, string speed)
    {
        IncreaseLoadedBundlesCounter();
        SendStageAnalytics(StringUtils.GetAnalyticsBundleName(fullName), "success", attempt, server, new() { ["downloadSpeed"] = speed });
    }

    public static void SendFailedLoadAnalytics(string bundle, int attempt, string server, string reason) =>
        SendStageAnalytics(bundle, "failure", attempt, server, new() { ["failureReason"] = reason });

    public static void SendFailedProcessingAnalytics(string fullName, int attempt, string server) =>
        SendFailedLoadAnalytics(StringUtils.GetAnalyticsBundleName(fullName), attempt, server, "unusable");

    public static void SendAnalyticsFromPreviousSession()
    {
        var started = CPLocalPrefs.GetInt(StartedKey);
        var loaded = CPLocalPrefs.GetInt(LoadedKey);
        if (started == 0 && loaded == 0) return;
        // Clearing and saving come before sending, so a repeated call finds zeros and reports
        // nothing twice. Keys that were never written are not created.
        foreach (var key in new[] { StartedKey, LoadedKey })
            if (CPLocalPrefs.HasKey(key)) CPLocalPrefs.SetInt(key, 0);
        CPLocalPrefs.TriggerSaveToFile();
        SendAnalytics(new() { ["successRate"] = Rate(started, loaded) });
    }

    public static void SendAnalytics(Dictionary<string, object?> data) =>
        CPAnalytics.Send(CPAnalytics.loadingBundlesEvent, data, AppSettings.instance.promo.loadingBundlesLog.analytics);

    /// <summary>
    /// Gives the range of ten per cent in which the rate lies. When more downloads succeeded than started, the result is the last range.
    /// </summary>
    private static string Rate(int started, int loaded)
    {
        if (started <= 0 || loaded < 0) return "unknown";
        if (loaded == 0) return "0%";
        if (loaded == started) return "100%";
        // With 3 of 7, 30 / 7 gives 4 and the result is "[40, 50)%". With 12 of 10, the cap turns
        // 12 into 9. The long factor prevents overflow.
        var wholeTenths = Math.Min(loaded * 10L / started, 9);
        var from = wholeTenths * 10;
        // Zero loaded has already returned, so the lowest range excludes 0: 1 of 20 gives "(0,
        // 10)%".
        return from == 0 ? "(0, 10)%" : $"[{from}, {from + 10})%";
    }

    private static void Increase(string key)
    {
        CPLocalPrefs.SetInt(key, CPLocalPrefs.GetInt(key) + 1);
        CPLocalPrefs.TriggerSaveToFile();
    }
}
