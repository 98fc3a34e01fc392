using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A move that takes some frames. If the moved object is missing or destroyed, the move ends as if the object had arrived.
/// </summary>
public abstract class MoveAction : MachineAction
{
    private Transform? moved;

    /// <summary>Null if the move has a goal.</summary>
    private OwnPlace? returning;
    private Vector3 ownPlace;

    protected abstract OwnerVar Moved { get; }
    protected virtual PositionSpace Space => PositionSpace.position;
    protected virtual string? ArrivalEvent => null;

    /// <summary>Game seconds since the state was entered.</summary>
    protected float Elapsed { get; private set; }

    public sealed override void Enter()
    {
        moved = Moved.Value?.Transform;
        Elapsed = 0;
        returning = null;
        if (moved) Begin(moved);
    }

    public sealed override void Update()
    {
        Elapsed += Time.Delta;
        if (moved) moved.StopFalling();
        var isOver = !moved || Step(moved);
        if (moved) returning?.Replace(ownPlace, moved.PlaceIn(Space));
        if (isOver) Arrive();
    }

    protected Vector3 GoalOrOwnPlace(Var<Vector3> goal, Transform moved) => goal.Bound ? goal.Value : OwnPlaceOf(moved);

    /// <summary>
    /// Returns where a move without a goal ends, which is the object's own place. If the object was still on such a move, that is where the
    /// earlier move began. Otherwise the object would hop higher and higher when it is tapped quickly.
    /// </summary>
    protected Vector3 OwnPlaceOf(Transform moved)
    {
        returning = moved.Remembered<OwnPlace>();
        ownPlace = returning.Before(moved.PlaceIn(Space));
        return ownPlace;
    }

    protected virtual void Begin(Transform moved) { }

    /// <summary>Moves the object by one frame. The result is true on arrival.</summary>
    protected abstract bool Step(Transform moved);

    protected virtual void Arrive()
    {
        Send(ArrivalEvent);
        Finish();
    }

    private sealed class OwnPlace : OwnVector;
}
