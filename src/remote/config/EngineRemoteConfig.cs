using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>Attributes without content, because this app tells the service nothing about its users.</summary>
public readonly record struct DefaultAttributes;

/// <summary>
/// The provider for the engine's remote configuration. The log calls the source of its values "Cache", even if they are new.
/// </summary>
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
        // The listeners run first, so during the first update they still see IsInitialized as false. In CloudRemoteConfig they see it as
        // true. Old listeners may rely on this difference.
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
