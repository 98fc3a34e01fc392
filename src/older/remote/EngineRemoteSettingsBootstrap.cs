namespace Kelvo.ToolKit.Remote;

public static class EngineRemoteSettingsBootstrap
{
    public static void Configure() => RemoteConfigServiceLocator.Register(new EngineRemoteSettings());
}
