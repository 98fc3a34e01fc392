using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// What all providers share: a value comes from the remote ones, else from the copy that an earlier read left on this machine.
/// </summary>
public abstract class RemoteProvider(Source source, bool keysNameStore, string cacheLogFormat) : IRemoteConfig
{
    public event Action<IRemoteConfig>? Updated;
    public Source Source => source;
    public bool IsInitialized { get; protected set; }

    /// <summary>The remote values as they are at this moment.</summary>
    public virtual IRuntimeConfig Config =>
        RemoteValues.Origin == ValuesOrigin.Default ? NullRuntimeConfig.Instance : EngineRuntimeConfig.Instance;

    protected abstract ILog Log { get; }

    /// <summary>Reads the values, and from then on follows their changes.</summary>
    public virtual void Update()
    {
        MainThreadQueue.Dispatch(() =>
        {
            RemoteValues.Read();
            Finish();
        });
        RemoteValues.Changed -= Finish;
        RemoteValues.Changed += Finish;
    }

    public virtual string[]? GetKeys() => Config.GetKeys();

    public (string value, bool available) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, Config.GetString, Settings.GetText, Settings.SetText, cache);

    public (int value, bool available) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, Config.GetInt, Settings.GetInt, Settings.SetInt, cache);

    public (float value, bool available) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, Config.GetFloat, Settings.GetFloat, Settings.SetFloat, cache);

    public (bool value, bool available) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, Config.GetBool, ReadStoredBool, StoreBool, cache);

    /// <summary>Is called after each attempt to read the remote values, whether it brought any or not.</summary>
    protected abstract void Finish();

    protected void RaiseUpdated() => Updated.Raise(this);

    private static bool ReadStoredBool(string key, bool missing) => Settings.GetInt(key) == 1;
    private static void StoreBool(string key, bool value) => Settings.SetInt(key, value.ToInt());

    private (T, bool) ResultAndKeyAvailability<T>(AnalyticsKey key, T defaultValue, Func<string, T, T> getBaseValue,
        Func<string, T, T> getFromCache, Action<string, T> saveToCache, bool cache)
    {
        // Stored copies have names with two underscores behind the source. The key adds the second one.
        var prefix = $"{source}_";
        var (remoteKey, cacheKey) = keysNameStore ? key.RemoteAndCacheKeysWithStore(prefix) : key.RemoteAndCacheKeysWithoutStore(prefix);
        var hasRemote = Config.HasKey(remoteKey);
        if (hasRemote && TryRead(out var value))
        {
            if (cache) saveToCache(cacheKey, value);
            // Values read without a copy may be secrets and stay out of the log.
            Log.Debug("Source: Remote, key: '{0}', value: '{1}', default: '{2}'", remoteKey, cache ? value : "…", defaultValue);
            return (value, true);
        }
        if (Settings.HasKey(cacheKey))
        {
            value = getFromCache(cacheKey, defaultValue);
            Log.Debug(cacheLogFormat, remoteKey, value, defaultValue);
            return (value, true);
        }
        Log.Debug("Source: Default, key: '{0}', value: '{1}', default: '{2}'", remoteKey, defaultValue, defaultValue);
        // A remote value that cannot be read counts as available, so no other provider answers in its place.
        return (defaultValue, hasRemote);

        // A value that does not fit leaves the last good one in force and is never stored.
        bool TryRead(out T read)
        {
            read = defaultValue;
            try
            {
                read = getBaseValue(remoteKey, defaultValue);
                return true;
            }
            catch (Exception e) when (e is FormatException or OverflowException)
            {
                Log.Error(e.Message);
                return false;
            }
        }
    }
}
