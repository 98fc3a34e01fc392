/*
 * Fulfils IInstaller with an empty Install, so the container gains no registrations.
 */
using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Installs nothing.</summary>
public sealed class PlumkinsFaderInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings) { }
}
