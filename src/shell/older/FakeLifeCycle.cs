namespace Kelvo.ToolKit.Shell;

/// <summary>Stands where a life cycle is needed and no app is hosted: always closed.</summary>
public sealed class FakeLifeCycle : IContributorLifeCycle
{
    public event Action<ContributorLifeCycleState>? OnStateChanged { add { } remove { } }
    public ContributorLifeCycleState State => ContributorLifeCycleState.Closed;
    public void Open() { }
    public void Close() { }
}
