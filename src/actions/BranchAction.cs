using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that choose an event on entering; they finish only when the chosen one is unset.</summary>
public abstract class BranchAction : MachineAction
{
    public sealed override void Enter()
    {
        if (Choose() is { Length: > 0 } chosen) Send(chosen);
        else Finish();
    }

    protected abstract string? Choose();
}
