using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The names of stored values and analytics events for ratings and reviews, and the remote switches for reviews.</summary>
public static class ReviewSettingManager
{
    public const string AnalyticsTopic = "rw", LocalPrefsPrefix = "vnk/rw/";

    private static Switches? switches;

    static ReviewSettingManager() => Statics.OnReset(() => switches = null);

    public static bool IsParentalGateEnabled => Current.Gate;
    public static bool IsAlwaysStoreEnabled => Current.AlwaysStore;
    public static int MaxShowCount => Current.MaxShows;

    private static Switches Current => switches ??= new();

    public static VnkAnalyticsKey CreateAnalyticsKey(string action) => new(AnalyticsTopic, action, setStore: true);
    public static string CreateStringAnalyticsKey(string action) => CreateAnalyticsKey(action).ToString();
    public static string CreateLocalPrefsKey(string name) => LocalPrefsPrefix + name;

    private sealed class Switches
    {
        public bool Gate = true, AlwaysStore;
        public int MaxShows = 2;

        public Switches()
        {
            UpdateSettings();
            RemoteConfig.Initialized += UpdateSettings;
        }

        // Remote settings have the same keys as analytics events. When a remote value is missing, the setting keeps its earlier value.
        private void UpdateSettings()
        {
            Gate = RemoteConfig.GetInteger(CreateAnalyticsKey("pg"), Gate ? 1 : 0) != 0;
            AlwaysStore = RemoteConfig.GetInteger(CreateAnalyticsKey("moveToStore"), AlwaysStore ? 1 : 0) != 0;
            MaxShows = RemoteConfig.GetInteger(CreateAnalyticsKey("maxShows"), MaxShows);
        }
    }
}
