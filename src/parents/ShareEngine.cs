using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Tells analytics what grown-ups do with the share menu.</summary>
public static class ShareEngine
{
    private static readonly string AnalyticsKey = new VnkAnalyticsKey("rw", "sharingLink", setStore: true).ToString();

    static ShareEngine() => Statics.OnReset(Analytics.Clear);

    /// <summary>What the open menu adds to later events.</summary>
    public static Dictionary<string, string> Analytics { get; } = [];

    public static void SendAnalytics(ShareMenuEventArgs told) =>
        SendAnalytics(new Dictionary<string, object?> { ["action"] = told.Action, ["menuType"] = told.MenuType });

    public static void SendAnalytics(IReadOnlyDictionary<string, object?> parameters) =>
        AnalyticsService.TrackEvent(AnalyticsKey, parameters);
}
