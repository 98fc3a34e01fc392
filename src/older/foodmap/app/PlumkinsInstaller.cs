using Autofac;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Installs nothing. Old project files may still name this class.</summary>
public sealed class PlumkinsFaderInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings) { }
}
