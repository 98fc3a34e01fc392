using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

/// <summary>Reads the remote value that a key names.</summary>
public static class RemoteKeyExtensions
{
    public static bool AsRemoteBool(this AnalyticsKey key, bool or = false) => RemoteConfig.GetBool(key, or);
    public static int AsRemoteInteger(this AnalyticsKey key, int or = 0) => RemoteConfig.GetInteger(key, or);
    public static float AsRemoteFloat(this AnalyticsKey key, float or = 0) => RemoteConfig.GetFloat(key, or);
    public static string AsRemoteString(this AnalyticsKey key, string or = "") => RemoteConfig.GetString(key, or);
}
