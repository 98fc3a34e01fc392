/*
 * Builds event keys under one topic and hands named events with their parameters to
 * AnalyticsService. Send picks the path by the log options: SendEventAndLog, or SendEvent without
 * a log. Both go through TryToSendEvent, which refuses an event without a name or parameters. The
 * class keeps no state, so its calls need no order.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Sends all analytics events of cross-promotion, and adds the app's version to each event.</summary>
public static class CPAnalytics
{
    private const string Topic = "cp", LogSource = "CP analytics";

    /// <summary>
    /// The key is built anew at each read, not cached.
    /// </summary>
    public static string iconEvent => CreateStoreSpecificKey("icon");
    public static string defaultAppLinkEvent => CreateStoreSpecificKey("appLinkButton");
    public static string bannerDefaultEvent => CreateStoreSpecificKey("bannerDefault");
    public static string bannerCustomEvent => CreateStoreSpecificKey("bannerCustom");
    public static string loadingConfigEvent => CreateStoreSpecificKey("loadingConfig");
    public static string loadingBundlesEvent => CreateStoreSpecificKey("loadingBundles");

    public static AnalyticsKey CreateStoreSpecificAnalyticsKey(string action) => new VnkAnalyticsKey(Topic, action).SetStore();
    public static AnalyticsKey CreateTestStoreSpecificAnalyticsKey(string action) => CreateStoreSpecificAnalyticsKey(action).MarkAsTest();
    public static string CreateStoreSpecificKey(string action) => CreateStoreSpecificAnalyticsKey(action).ToString();
    public static string CreateTestStoreSpecificKey(string action) => CreateTestStoreSpecificAnalyticsKey(action).ToString();

    public static bool TryToSendEvent(string? name, Dictionary<string, object?>? data)
    {
        if (string.IsNullOrEmpty(name) || data is not { Count: > 0 }) return false;
        // This writes into the caller's own dictionary and replaces a value already under that
        // key. It must follow the check above, or the version alone would let an empty event pass.
        data["appVersion"] = VnCommonUtils.appVersion;
        AnalyticsService.TrackEvent(name, data);
        return true;
    }

    public static void SendEvent(string? name, Dictionary<string, object?>? data) => TryToSendEvent(name, data);

    public static void SendEventAndLog(string? name, Dictionary<string, object?>? data, Color color)
    {
        if (TryToSendEvent(name, data))
        {
            // After a successful send, data is not null and includes the version, so the three
            // parameters from AppStoreProxy.SendAnalytics are logged as four.
            var lines = data!.Select(pair => $"\n     * parameter = '{pair.Key}', value = '{pair.Value}'");
            ColorLogger.LogMsg(ColorLogger.MessageType.Info, color, LogSource, $"custom event = '{name}', {data!.Count} parameter(s): ",
                string.Concat(lines));
            return;
        }
        // The name is tested first, so if both are missing, only the name is reported.
        var reason = string.IsNullOrEmpty(name)
            ? "event name is empty."
            : "there are no parameters to work with. Event name: " + name;
        ColorLogger.LogMsg(ColorLogger.MessageType.Error, color, LogSource, "can't send anything, because " + reason);
    }

    /// <summary>Sends an event, and also logs it when the settings say so.</summary>
    internal static void Send(string name, Dictionary<string, object?> data, AppSettings.PromoSettings.LogOptions log)
    {
        // With logging off, a refused event leaves no message, because SendEvent drops the result.
        if (log.enabled) SendEventAndLog(name, data, log.messageColor);
        else SendEvent(name, data);
    }
}
