namespace Kelvo.Engine;

/// <summary>The base of actions that work once, or each frame until the state is left.</summary>
public abstract class RepeatableAction : MachineAction
{
    public bool everyFrame;

    public override void Enter()
    {
        Work();
        if (!everyFrame) Finish();
    }

    public override void Update() => Work();
    protected abstract void Work();
}
