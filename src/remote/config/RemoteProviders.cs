using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>The main provider, for the values of the cloud service. In this build a file stands in for the service.</summary>
public sealed class CloudRemoteConfig(TimeSpan? fetchTime = null) : RemoteProvider(Source.CloudRemoteConfig, keysNameStore: false)
{
    protected override ILog Log { get; } = LogFactory.CreateFor<CloudRemoteConfig>();

    /// <summary>How long fetched values may be used again. This has no effect, because values from a file are not fetched.</summary>
    public TimeSpan FetchTime => fetchTime ?? TimeSpan.FromHours(12);

    public override IRuntimeConfig Config => IsInitialized ? base.Config : NullRuntimeConfig.Instance;

    public override void Update() => CloudBootstrap.RegisterCallback(_ => base.Update());
    public override string[]? GetKeys() => IsInitialized ? base.GetKeys() : null;

    /// <summary>The update also counts as completed without remote values. The provider then uses the cached values.</summary>
    protected override void Finish()
    {
        // The messages keep the wording of older logs.
        const string success =
            "The most recent fetch was a success, and its data is ready to be applied, if you have not already done so.\n"
            + "Fetch configuration was activated.\n";
        const string failure = "The most recent fetch request failed.\n"
            + "Fetched configuration wasn't found or the configuration was previously activated.\n";
        Log.Debug(RemoteValues.Origin == ValuesOrigin.Remote ? success : failure);
        IsInitialized = true;
        RaiseUpdated();
    }
}

public static class CloudRemoteConfigBootstrap
{
    private static bool initialized;

    static CloudRemoteConfigBootstrap() => Statics.OnReset(() => initialized = false);

    /// <summary>Returns null if the provider has already been configured.</summary>
    public static CloudRemoteConfig? Configure(TimeSpan? cacheExpiration = null)
    {
        if (initialized) return null;
        var client = new CloudRemoteConfig(cacheExpiration);
        RemoteConfigServiceLocator.Register(client);
        initialized = true;
        return client;
    }
}
