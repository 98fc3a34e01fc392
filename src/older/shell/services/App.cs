using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>The apps that the shell hosts.</summary>
public static class App
{
    private static IContributorLifeCycle? jollyDish;

    static App() => Statics.OnReset(() => jollyDish = null);

    public static IContributorLifeCycle JollyDishBrimora => jollyDish ??= DependencyResolver.Resolve<IContributorLifeCycle>();

    /// <summary>The app that is fully open, or null.</summary>
    public static ContributionApp? CurrentApp =>
        JollyDishBrimora.State == ContributorLifeCycleState.Opened ? ContributionApp.JollyDish : null;
}
