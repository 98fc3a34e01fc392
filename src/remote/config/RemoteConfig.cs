using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Reads values that can be changed remotely. The value comes from the first provider that has the key. If no provider has it, the default
/// is returned. With a target source, only the provider of this source is asked.
/// </summary>
public static class RemoteConfig
{
    private static readonly ILog log = LogFactory.Create(typeof(RemoteConfig));
    private static IReadOnlyCollection<IRemoteConfig>? clients;
    private static Action? initialized;

    static RemoteConfig() => Statics.OnReset(() =>
    {
        clients = null;
        IsInitialized = false;
        initialized = null;
        ClientInitialized = null;
    });

    public static bool IsInitialized { get; private set; }

    /// <summary>
    /// Raised once, when the first provider has completed its first update. Listeners that are added later are ignored, because keeping
    /// them would also keep their scenes in memory.
    /// </summary>
    public static event Action? Initialized
    {
        add
        {
            if (!IsInitialized) initialized += value;
        }
        remove => initialized -= value;
    }

    /// <summary>Raised for every provider when it has completed its first update.</summary>
    public static event Action<Source>? ClientInitialized;

    /// <summary>Starts every registered provider.</summary>
    public static void Initialize()
    {
        clients = RemoteConfigServiceLocator.All;
        // Some texts of AppConfig, such as the support address, can be replaced by remote values with the topic "apc".
        AppConfig.RemoteText = name => GetString(new VnkAnalyticsKey("apc", name).SetStore());
        // The loop needs a copy, because clients is the registry itself, and more providers may register during an update.
        foreach (var client in clients.ToArray())
        {
            client.Updated += FinishInitialization;
            client.Update();
        }
    }

    public static bool GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true, Source targetSource = Source.NoSource) =>
        GetBool(key, out _, defaultValue, cache, targetSource);

    public static bool GetBool(AnalyticsKey key, out Source source, bool defaultValue = false, bool cache = true,
        Source targetSource = Source.NoSource) =>
        Value(client => client.GetBool(key, defaultValue, cache), defaultValue, targetSource, out source);

    public static int GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true, Source targetSource = Source.NoSource) =>
        GetInteger(key, out _, defaultValue, cache, targetSource);

    public static int GetInteger(AnalyticsKey key, out Source source, int defaultValue = 0, bool cache = true,
        Source targetSource = Source.NoSource) =>
        Value(client => client.GetInteger(key, defaultValue, cache), defaultValue, targetSource, out source);

    /// <summary>Without a default, this returns 1 for a missing value, and not 0 like GetInteger, for old code.</summary>
    public static float GetFloat(AnalyticsKey key, float defaultValue = 1, bool cache = true, Source targetSource = Source.NoSource) =>
        GetFloat(key, out _, defaultValue, cache, targetSource);

    public static float GetFloat(AnalyticsKey key, out Source source, float defaultValue = 1, bool cache = true,
        Source targetSource = Source.NoSource) =>
        Value(client => client.GetFloat(key, defaultValue, cache), defaultValue, targetSource, out source);

    public static string GetString(AnalyticsKey key, string defaultValue = "", bool cache = true, Source targetSource = Source.NoSource) =>
        GetString(key, out _, defaultValue, cache, targetSource);

    public static string GetString(AnalyticsKey key, out Source source, string defaultValue = "", bool cache = true,
        Source targetSource = Source.NoSource) =>
        Value(client => client.GetString(key, defaultValue, cache), defaultValue, targetSource, out source);

    /// <summary>Returns null if there is no provider for this source.</summary>
    public static string[]? GetKeys(Source source)
    {
        if (clients == null)
        {
            ReportMissingBootstrap();
            return null;
        }
        if (clients.FirstOrDefault(client => client.Source == source) is { } found) return found.GetKeys();
        log.Error("You must call RemoteConfigBootstrap.Configure for {0} client before using {1} ", source, nameof(RemoteConfig));
        return null;
    }

    public static bool IsClientAvailableBy(Source clientSource) =>
        clients?.FirstOrDefault(client => client.Source == clientSource)?.IsInitialized ?? false;

    private static T Value<T>(Func<IRemoteConfig, (T value, bool available)> get, T defaultValue, Source targetSource, out Source source)
    {
        if (clients == null) ReportMissingBootstrap();
        foreach (var client in clients ?? [])
        {
            if (targetSource != Source.NoSource && targetSource != client.Source) continue;
            var (value, available) = get(client);
            if (!available) continue;
            source = client.Source;
            return value;
        }
        source = Source.NoSource;
        return defaultValue;
    }

    private static void FinishInitialization(IRemoteConfig client)
    {
        client.Updated -= FinishInitialization;
        ClientInitialized.Raise(client.Source);
        if (IsInitialized) return;
        IsInitialized = true;
        initialized.Raise();
        initialized = null;
        log.Debug("Finish initializing of at least one of registered IRemoteConfig clients");
    }

    private static void ReportMissingBootstrap() =>
        log.Error("You must call RemoteConfigBootstrap.Configure before using RemoteConfig. Default value will be returned.");
}

/// <summary>The game calls this once at start-up, after the bootstrap of every provider.</summary>
public static class RemoteConfigBootstrap
{
    public static void Configure() => RemoteConfig.Initialize();
}
