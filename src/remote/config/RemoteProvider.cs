using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// The common part of all providers. A value comes from the remote values or, if the key is missing there, from the local cache in which
/// earlier reads have stored it.
/// </summary>
/// <param name="source">The name of the source, with which the keys in the cache begin.</param>
/// <param name="keysNameStore">Whether the keys of the remote values contain the name of an app store.</param>
/// <param name="cacheLogFormat">
/// The log line for a value from the cache. Old logs have two forms of this line, and EngineRemoteConfig uses the other form.
/// </param>
public abstract class RemoteProvider(
    Source source, bool keysNameStore, string cacheLogFormat = "Source Cache, key: '{0}', value: '{1}', default: '{2}'") : IRemoteConfig
{
    public event Action<IRemoteConfig>? Updated;
    public Source Source => source;
    public bool IsInitialized { get; protected set; }

    /// <summary>The remote values as they are at this moment.</summary>
    public virtual IRuntimeConfig Config =>
        RemoteValues.Origin == ValuesOrigin.Default ? NullRuntimeConfig.Instance : EngineRuntimeConfig.Instance;

    protected abstract ILog Log { get; }

    /// <summary>Reads the values. From then on, <see cref="Finish"/> is also called after every change of the values.</summary>
    public virtual void Update()
    {
        MainThreadQueue.Dispatch(() =>
        {
            // Read does not raise Changed, so Finish is called here.
            RemoteValues.Read();
            Finish();
        });
        // Removing the listener first prevents that a second Update adds it twice.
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

    /// <summary>Called after each attempt to read the remote values, even if there were none.</summary>
    protected abstract void Finish();

    protected void RaiseUpdated() => Updated.Raise(this);

    /// <summary>Needs no default, because it is called only for a key that is in the cache.</summary>
    private static bool ReadStoredBool(string key, bool _) => Settings.GetInt(key) == 1;
    private static void StoreBool(string key, bool value) => Settings.SetInt(key, value.ToInt());

    private (T, bool) ResultAndKeyAvailability<T>(AnalyticsKey key, T defaultValue, Func<string, T, T> getBaseValue,
        Func<string, T, T> getFromCache, Action<string, T> saveToCache, bool cache)
    {
        // Stored caches have keys with two underscores after the source. The methods that get cachePrefix add the second underscore.
        var cachePrefix = $"{source}_";
        var (remoteKey, cacheKey) = keysNameStore
            ? key.RemoteAndCacheKeysWithStore(cachePrefix)
            : key.RemoteAndCacheKeysWithoutStore(cachePrefix);
        var hasRemote = Config.HasKey(remoteKey);
        if (hasRemote && TryRead(out var value))
        {
            if (cache) saveToCache(cacheKey, value);
            // A value that must not be cached may be a secret, so the log does not show it.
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

        // Returns false if the remote value does not fit the type. Then the cached value is used and stays in the cache.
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
