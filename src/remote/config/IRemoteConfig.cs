using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

public enum Source { NoSource = 0, EngineRemoteSettings = 1, EngineConfig = 2, CloudRemoteConfig = 3 }

/// <summary>
/// A provider of remote values. The Get methods look for the key in the remote values and then in the local cache, and also return whether
/// the key was found. If cache is true, a remote value is also stored in the local cache.
/// </summary>
public interface IRemoteConfig
{
    /// <summary>True as soon as an update has been completed.</summary>
    bool IsInitialized { get; }

    event Action<IRemoteConfig>? Updated;

    Source Source { get; }

    /// <summary>Starts to fetch the values. <see cref="Updated"/> is raised at the end.</summary>
    void Update();

    (string value, bool available) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true);
    (int value, bool available) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true);
    (float value, bool available) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true);
    (bool value, bool available) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true);

    /// <summary>The keys of all remote values, or null if the provider is not ready yet.</summary>
    string[]? GetKeys();
}
