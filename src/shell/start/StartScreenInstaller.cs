using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>What the start screen shares with others, and its first menus.</summary>
public sealed class StartScreenInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<PlatformScrollFacade>();
        bindings.Single<MeetingMenusParameters>();
        bindings.Single<MeetingMenuInstantiater>();
    }
}
