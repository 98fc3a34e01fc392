using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that do their work on entering the state and then finish.</summary>
public abstract class InstantAction : MachineAction
{
    public sealed override void Enter()
    {
        Work();
        Finish();
    }

    protected abstract void Work();
}
