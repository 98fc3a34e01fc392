using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

public enum Source { NoSource = 0, EngineRemoteSettings = 1, EngineConfig = 2, CloudRemoteConfig = 3 }

/// <summary>
/// A provider of remote values. Each read tells whether the key was found, in the remote values or in the local copy
/// of what was served before; with the cache flag a remote value also goes into that copy.
/// </summary>
public interface IRemoteConfig
{
    /// <summary>An update has been completed.</summary>
    bool IsInitialized { get; }

    event Action<IRemoteConfig>? Updated;

    Source Source { get; }

    /// <summary>Starts fetching; <see cref="Updated"/> tells the end.</summary>
    void Update();

    (string value, bool available) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true);
    (int value, bool available) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true);
    (float value, bool available) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true);
    (bool value, bool available) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true);

    /// <summary>The keys that are held remotely.</summary>
    string[]? GetKeys();
}
