using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>These attributes have no content, which is all that this app tells about its users.</summary>
public readonly record struct DefaultAttributes;

/// <summary>The engine's remote configuration, asked after the cloud's.</summary>
public sealed class EngineRemoteConfig<TUser, TApp>(TUser userAttributes, TApp appAttributes)
    : RemoteProvider(Source.EngineConfig, keysNameStore: false, "Source: Cache, key: '{0}', value: '{1}', default: '{2}'")
    where TUser : struct where TApp : struct
{
    public EngineRemoteConfig() : this(default, default) { }

    public TUser UserAttributes => userAttributes;
    public TApp AppAttributes => appAttributes;

    protected override ILog Log { get; } = LogFactory.CreateFor<EngineRemoteConfig<TUser, TApp>>();

    protected override void Finish()
    {
        var news = RemoteValues.Origin switch
        {
            ValuesOrigin.Remote => "New settings loaded this session; update values accordingly.",
            ValuesOrigin.Cached => "No settings loaded this session; using cached values from a previous session.",
            _ => "No settings loaded this session; using default values.",
        };
        Log.Debug(news);
        // Unlike the cloud's provider, this one does not count as initialized yet while its listeners are told.
        RaiseUpdated();
        IsInitialized = true;
    }
}

public static class EngineRemoteConfigBootstrap
{
    public static void Configure() => Configure<DefaultAttributes, DefaultAttributes>();

    public static void Configure<TUser, TApp>() where TUser : struct where TApp : struct =>
        RemoteConfigServiceLocator.Register(new EngineRemoteConfig<TUser, TApp>());
}
