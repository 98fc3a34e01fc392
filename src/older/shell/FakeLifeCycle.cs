namespace Kelvo.ToolKit.Shell;

/// <summary>A life cycle without an app. It is always closed.</summary>
public sealed class FakeLifeCycle : IContributorLifeCycle
{
    public event Action<ContributorLifeCycleState>? OnStateChanged { add { } remove { } }
    public ContributorLifeCycleState State => ContributorLifeCycleState.Closed;
    public void Open() { }
    public void Close() { }
}
