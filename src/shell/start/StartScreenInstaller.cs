/*
 * Adds the start screen's scrolling and meeting menu bindings to the builder that the caller
 * passes in.
 */
using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public sealed class StartScreenInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<PlatformScrollFacade>();
        bindings.Single<MeetingMenusParameters>();
        bindings.Single<MeetingMenuInstantiater>();
    }
}
