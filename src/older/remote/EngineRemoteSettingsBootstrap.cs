using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

public static class EngineRemoteSettingsBootstrap
{
    public static void Configure() => RemoteConfigServiceLocator.Register(new EngineRemoteSettings());
}

/// <summary>The provider for the engine's older remote settings. Their keys include the app store.</summary>
public sealed class EngineRemoteSettings() : RemoteProvider(Source.EngineRemoteSettings, keysNameStore: true)
{
    protected override ILog Log { get; } = LogFactory.CreateFor<EngineRemoteSettings>();

    protected override void Finish()
    {
        // This provider reports nothing until remote values have arrived. The other providers report an update even without remote values.
        if (RemoteValues.Origin != ValuesOrigin.Remote) return;
        IsInitialized = true;
        Log.Debug("EngineRemoteSettings were updated.");
        RaiseUpdated();
    }
}
