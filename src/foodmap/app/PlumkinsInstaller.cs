using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Hosts the food map in the shell.</summary>
public sealed class PlumkinsInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        new Contribution.ProjectContextInstaller().Install(bindings);
        Scenes.Opening += ApplicationManager.StartAround;
    }
}

/// <summary>Installs nothing. Old project files may still name this class.</summary>
public sealed class PlumkinsFaderInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings) { }
}
