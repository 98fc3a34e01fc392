using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Development builds alone install these: the scenario window and the issue reporter. The console finds its commands itself.
/// </summary>
public sealed class DeveloperTools : IInstaller, IIssueReporter
{
    /// <summary>A reporter that is switched off keeps nobody waiting.</summary>
    public bool IsInitialized => EJCreator.IsInitialized || EJDataContainer.Load() is not { isEnabled: true };

    public void Install(ContainerBuilder bindings)
    {
        ScenarioWindow.Listen();
        new SceneObject(nameof(EJCreator)).AddComponent<EJCreator>();
        bindings.Instance<IIssueReporter>(this);
    }
}
