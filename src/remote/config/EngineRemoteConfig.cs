using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>Attributes without content, which is all that this app tells about its users.</summary>
public readonly record struct DefaultAttributes;

/// <summary>The engine's remote configuration, asked after the cloud's.</summary>
public sealed class EngineRemoteConfig<TUser, TApp>(TUser userAttributes, TApp appAttributes)
    : RemoteProvider(Source.EngineConfig, AnalyticsKey.CreateCloud, "Source: Cache, key: '{0}', value: '{1}', default: '{2}'")
    where TUser : struct where TApp : struct
{
    private bool listens;

    public EngineRemoteConfig() : this(default, default) { }

    public TUser UserAttributes => userAttributes;
    public TApp AppAttributes => appAttributes;

    protected override ILog Log { get; } = LogFactory.CreateFor<EngineRemoteConfig<TUser, TApp>>();

    public override void Update()
    {
        if (!listens) RemoteValues.Changed += () => Finish(fromFile: true);
        listens = true;
        MainThreadQueue.Dispatch(() => Finish(RemoteValues.Read()));
    }

    public override string[] GetKeys() => [.. RemoteValues.Keys];

    protected override bool HasRemote(string remoteKey) => RemoteValues.Has(remoteKey);
    protected override string RemoteText(string remoteKey) => RemoteValues.Text(remoteKey) ?? "";

    private void Finish(bool fromFile)
    {
        Log.Debug(fromFile ? "New settings loaded this session; update values accordingly." : "No settings loaded this session; using default values.");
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
