using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Works like <see cref="RepeatableAction"/>, for actions whose <see cref="everyFrame"/> may be bound to a variable. While the variable is
/// off, an action that has not finished rests.
/// </summary>
public abstract class VariableRepeatAction : MachineAction
{
    public Var<bool> everyFrame = false;

    public override void Enter()
    {
        Work();
        if (!everyFrame.Value) Finish();
    }

    public override void Update()
    {
        if (everyFrame.Value) Work();
    }

    protected abstract void Work();
}
