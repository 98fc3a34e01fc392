using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Works like <see cref="RepeatableAction"/>, but <see cref="everyFrame"/> can be bound to a variable. When the variable becomes false
/// while the action runs, the action pauses until the variable is true again.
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
