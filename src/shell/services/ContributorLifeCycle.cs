namespace Kelvo.ToolKit.Shell;

public enum ContributorLifeCycleState { Closed = 0, Closing = 1, Opened = 2, Opening = 3 }

/// <summary>Opens and closes an app that the shell hosts.</summary>
public interface IContributorLifeCycle
{
    void Open();
    void Close();
    event Action<ContributorLifeCycleState>? OnStateChanged;
    ContributorLifeCycleState State { get; }
}
