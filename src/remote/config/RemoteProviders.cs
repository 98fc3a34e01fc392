using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>The main provider: the cloud service's values, fetched once at start.</summary>
public sealed class CloudRemoteConfig(TimeSpan? fetchTime = null)
    : RemoteProvider(Source.CloudRemoteConfig, AnalyticsKey.CreateCloud, "Source Cache, key: '{0}', value: '{1}', default: '{2}'")
{
    protected override ILog Log { get; } = LogFactory.CreateFor<CloudRemoteConfig>();

    /// <summary>Values fetched within this time are used again.</summary>
    public TimeSpan FetchTime => fetchTime ?? TimeSpan.FromHours(12);

    public override void Update() => CloudBootstrap.RegisterCallback(_ => MainThreadQueue.Dispatch(Finish));
    public override string[]? GetKeys() => IsInitialized ? [.. RemoteValues.Keys] : null;

    protected override bool HasRemote(string remoteKey) => IsInitialized && RemoteValues.Has(remoteKey);
    protected override string RemoteText(string remoteKey) => RemoteValues.Text(remoteKey) ?? "";

    /// <summary>Offline is an end like any other: the provider then knows its copies.</summary>
    private void Finish()
    {
        try
        {
            var fetched = RemoteValues.Read();
            Log.Debug((fetched ? "The most recent fetch was a success, and its data is ready to be applied, if you have not already done so." : "The most recent fetch request failed.")
                + "\n" + (fetched ? "Fetch configuration was activated." : "Fetched configuration wasn't found or the configuration was previously activated.") + "\n");
            IsInitialized = true;
            RaiseUpdated();
        }
        catch (Exception e) { Log.Error(e.Message); }
    }
}

public static class CloudRemoteConfigBootstrap
{
    private static bool Initialized;

    static CloudRemoteConfigBootstrap() => Statics.OnReset(() => Initialized = false);

    /// <summary>None when there is a provider already.</summary>
    public static CloudRemoteConfig? Configure(TimeSpan? cacheExpiration = null)
    {
        if (Initialized) return null;
        var client = new CloudRemoteConfig(cacheExpiration);
        RemoteConfigServiceLocator.Register(client);
        Initialized = true;
        return client;
    }
}

/// <summary>The engine's older remote settings; their names include the store.</summary>
public sealed class EngineRemoteSettings()
    : RemoteProvider(Source.EngineRemoteSettings, AnalyticsKey.Create, "Source Cache, key: '{0}', value: '{1}', default: '{2}'")
{
    private bool listens;

    protected override ILog Log { get; } = LogFactory.CreateFor<EngineRemoteSettings>();

    public override void Update()
    {
        if (!listens) RemoteValues.Changed += Tell;
        listens = true;
        MainThreadQueue.Dispatch(() =>
        {
            if (!RemoteValues.Read()) return;
            IsInitialized = true;
            Tell();
        });
    }

    public override string[] GetKeys() => [.. RemoteValues.Keys];

    protected override bool HasRemote(string remoteKey) => RemoteValues.Has(remoteKey);
    protected override string RemoteText(string remoteKey) => RemoteValues.Text(remoteKey) ?? "";

    private void Tell()
    {
        Log.Debug("EngineRemoteSettings were updated.");
        RaiseUpdated();
    }
}

public static class EngineRemoteSettingsBootstrap
{
    public static void Configure() => RemoteConfigServiceLocator.Register(new EngineRemoteSettings());
}
