using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

public enum ContributorLifeCycleState { Closed = 0, Closing = 1, Opened = 2, Opening = 3 }

/// <summary>How the shell sees an app that it hosts.</summary>
public interface IContributorLifeCycle
{
    void Open();
    void Close();
    event Action<ContributorLifeCycleState>? OnStateChanged;
    ContributorLifeCycleState State { get; }
}

/// <summary>Stands where a life cycle is needed and no app is hosted: always closed.</summary>
public sealed class FakeLifeCycle : IContributorLifeCycle
{
    public event Action<ContributorLifeCycleState>? OnStateChanged { add { } remove { } }
    public ContributorLifeCycleState State => ContributorLifeCycleState.Closed;
    public void Open() { }
    public void Close() { }
}

/// <summary>The hosted apps.</summary>
public static class App
{
    private static IContributorLifeCycle? jollyDish;

    static App() => Statics.OnReset(() => jollyDish = null);

    public static IContributorLifeCycle JollyDishBrimora => jollyDish ??= DependencyResolver.Resolve<IContributorLifeCycle>();

    /// <summary>None unless one is fully open.</summary>
    public static ContributionApp? CurrentApp => JollyDishBrimora.State == ContributorLifeCycleState.Opened ? ContributionApp.JollyDish : null;
}

/// <summary>Bindings for those whom nobody injects.</summary>
public static class DependencyResolver
{
    public static T Resolve<T>(string? id = null) where T : notnull => Context.Resolve<T>(id);
}
