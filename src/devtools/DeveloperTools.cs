using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Installs the scenario window and the issue reporter. ProjectContext uses this installer only in development builds.</summary>
public sealed class DeveloperTools : IInstaller, IIssueReporter
{
    /// <summary>A disabled reporter counts as initialized, so that nothing waits for it.</summary>
    public bool IsInitialized => EJCreator.IsInitialized || EJDataContainer.Load() is not { isEnabled: true };

    public void Install(ContainerBuilder bindings)
    {
        ScenarioWindow.Listen();
        new SceneObject(nameof(EJCreator)).AddComponent<EJCreator>();
        bindings.Instance<IIssueReporter>(this);
    }
}
