using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// The base of actions that choose an event and send it when the state is entered. Without an event, the action finishes.
/// </summary>
public abstract class BranchAction : MachineAction
{
    public sealed override void Enter()
    {
        if (Choose() is { Length: > 0 } chosen) Send(chosen);
        else Finish();
    }

    protected abstract string? Choose();
}
