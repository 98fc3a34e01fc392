using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// What all providers share: a value comes from the remote ones, else from the copy that an earlier read left on this machine.
/// </summary>
public abstract class RemoteProvider(Source source, Func<AnalyticsKey, string> keyText, string cacheLine) : IRemoteConfig
{
    private static readonly string[] Yes = ["1", "true", "t", "yes", "y", "on"], No = ["0", "false", "f", "no", "n", "off", ""];

    public event Action<IRemoteConfig>? Updated;
    public Source Source => source;
    public bool IsInitialized { get; protected set; }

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

    public virtual string[]? GetKeys() => [.. RemoteValues.Keys];

    public (string value, bool available) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, static t => t, k => Settings.GetText(k), Settings.SetText, cache);

    public (int value, bool available) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, static t => int.Parse(t, NumberStyles.Integer, CultureInfo.InvariantCulture), k => Settings.GetInt(k), Settings.SetInt, cache);

    public (float value, bool available) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, static t => float.Parse(t, NumberStyles.Float, CultureInfo.InvariantCulture), k => Settings.GetFloat(k), Settings.SetFloat, cache);

    public (bool value, bool available) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true) =>
        ResultAndKeyAvailability(key, defaultValue, ToBool, k => Settings.GetInt(k) == 1, (k, v) => Settings.SetInt(k, v ? 1 : 0), cache);

    /// <summary>The values have been read, or there are none.</summary>
    protected abstract void Finish();

    /// <summary>Whether the remote values have the key at this moment.</summary>
    protected virtual bool HasRemote(string remoteKey) => RemoteValues.Has(remoteKey);

    protected void RaiseUpdated() => Updated.Raise(this);

    private (T, bool) ResultAndKeyAvailability<T>(AnalyticsKey key, T defaultValue, Func<string, T> convert, Func<string, T> getFromCache, Action<string, T> saveToCache, bool cache)
    {
        var remoteKey = keyText(key);
        var cacheKey = $"{source}__{remoteKey}";
        var hasCache = Settings.HasKey(cacheKey);
        if (HasRemote(remoteKey) && TryConvert(remoteKey, convert, out var value))
        {
            if (cache) saveToCache(cacheKey, value);
            // Values read without a copy may be secrets and stay out of the log.
            Log.Debug("Source: Remote, key: '{0}', value: '{1}', default: '{2}'", remoteKey, cache ? value : "…", defaultValue);
            return (value, true);
        }
        if (hasCache)
        {
            value = getFromCache(cacheKey);
            Log.Debug(cacheLine, remoteKey, value, defaultValue);
            return (value, true);
        }
        Log.Debug("Source: Default, key: '{0}', value: '{1}', default: '{2}'", remoteKey, defaultValue, defaultValue);
        return (defaultValue, HasRemote(remoteKey));
    }

    /// <summary>A value that does not fit leaves the last good one in force and is never stored.</summary>
    private bool TryConvert<T>(string remoteKey, Func<string, T> convert, out T value)
    {
        try
        {
            value = convert(RemoteValues.Text(remoteKey) ?? "");
            return true;
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Log.Error(e.Message);
            value = default!;
            return false;
        }
    }

    private static bool ToBool(string text) =>
        Yes.Contains(text, StringComparer.OrdinalIgnoreCase)
        || (No.Contains(text, StringComparer.OrdinalIgnoreCase) ? false : throw new FormatException($"ConfigValue '{text}' is not a boolean value"));
}
