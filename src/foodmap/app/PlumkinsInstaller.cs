using Autofac;
using Kelvo.Engine;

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
