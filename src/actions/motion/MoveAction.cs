using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A move that takes some frames. If the moved object is missing or destroyed, the move ends as if the object had arrived.
/// </summary>
public abstract class MoveAction : MachineAction
{
    private Transform? moved;

    protected abstract OwnerVar Moved { get; }
    protected virtual string? ArrivalEvent => null;

    /// <summary>Game seconds since the state was entered.</summary>
    protected float Elapsed { get; private set; }

    public sealed override void Enter()
    {
        moved = Moved.Value?.Transform;
        Elapsed = 0;
        if (moved) Begin(moved);
    }

    public sealed override void Update()
    {
        Elapsed += Time.Delta;
        if (moved) moved.StopFalling();
        if (!moved || Step(moved)) Arrive();
    }

    protected virtual void Begin(Transform moved) { }

    /// <summary>Moves the object by one frame. The result is true on arrival.</summary>
    protected abstract bool Step(Transform moved);

    protected virtual void Arrive()
    {
        Send(ArrivalEvent);
        Finish();
    }
}
