using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Moves an object towards a target at a speed. The action finishes when the object is near enough.</summary>
public sealed class QX_MoveTowards : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> targetObject = new();

    /// <summary>
    /// A point in the space of the target object. Without a target object it is a point of the world. The variable is unbound until a graph
    /// gives it a point.
    /// </summary>
    public Var<Vector3> targetPosition = new();
    public Var<bool> ignoreVertical = new();
    public Var<float> maxSpeed = 10f, finishDistance = 1f;
    public string? finishEvent;

    private Vector3 goal, goalWithHeight;
    private bool hasFollowed;

    public Vector3 GetTargetPos() => goal;
    public Vector3 GetTargetPosWithVertical() => goalWithHeight;

    public override void Enter() => hasFollowed = false;

    // The variables may be filled later, so the action waits while the object or the target is missing.
    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } moved || !FindGoal()) return;
        goal = goalWithHeight;
        if (ignoreVertical.Value) goal.y = moved.Position.y;
        var next = Vector3.MoveTowards(moved.Position, goal, maxSpeed.Value * Time.Delta);
        moved.Position = next;
        // With ignoreVertical the object keeps its own height, so it may also fall.
        if (!ignoreVertical.Value) moved.StopFalling();
        var arrived = next == goal || Vector3.Distance(next, goal) < finishDistance.Value;
        if (!arrived) return;
        Send(finishEvent);
        Finish();
    }

    private bool FindGoal()
    {
        if (targetObject.Value is { } target)
        {
            goalWithHeight = target.Transform.TransformPoint(targetPosition.Value);
            hasFollowed = true;
            return true;
        }

        // When the target is destroyed on the way, the object still goes to where the target was last.
        if (hasFollowed) return true;
        goalWithHeight = targetPosition.Value;
        return targetPosition.Bound;
    }
}

/// <summary>
/// Moves an object straight to a point of the world at a speed. Without a point the object stays. The event at the end can go to another
/// machine.
/// </summary>
public sealed class WJ_MoveToBySpeed : MoveAction
{
    public OwnerVar obj = new();
    public Var<Vector3> destinationPosition = new();
    public Var<float> speed = new();
    public EventTarget? eventTarget;
    public string? finishEvent;

    protected override OwnerVar Moved => obj;

    protected override bool Step(Transform moved)
    {
        var end = destinationPosition.Or(moved.Position);
        var next = Vector3.MoveTowards(moved.Position, end, Time.StepAt(speed.Value));
        moved.Position = next;
        return next == end;
    }

    protected override void Arrive()
    {
        Send(eventTarget, finishEvent);
        Finish();
    }
}

/// <summary>Moves an object by a fixed step in each frame, until the object is near a point or has passed it.</summary>
public sealed class QZ_MoveObjBySpeed : MoveAction
{
    private const float Near = 10;

    public OwnerVar obj = new();

    /// <summary>The speeds are in hundredths of a unit a frame. Without any speed the object arrives at once.</summary>
    public Var<float> xSpeed = new(), ySpeed = new();

    /// <summary>Which coordinates of the point the object must pass. Without a flag, it never counts as past the point.</summary>
    public Var<bool> checkX = new(), checkY = new();
    public Var<Vector3> finalPos = new();
    public string? finishEvent;

    private Vector3 step;

    protected override OwnerVar Moved => obj;
    protected override string? ArrivalEvent => finishEvent;

    protected override void Begin(Transform moved) => step = new Vector3(xSpeed.Value, ySpeed.Value) / 100;

    protected override bool Step(Transform moved)
    {
        if (step == Vector3.Zero)
        {
            moved.Position = finalPos.Value with { z = moved.Position.z };
            return true;
        }

        // A coordinate is passed when further steps lead no nearer to it, even if the object has begun beyond it.
        var way = finalPos.Value - moved.Position;
        var isPastX = way.x * step.x <= 0;
        var isPastY = way.y * step.y <= 0;
        // The object never passes a coordinate along which it does not move, so the other coordinate decides.
        if (step.x == 0) isPastX = isPastY;
        if (step.y == 0) isPastY = isPastX;
        var passed = (checkX.Value, checkY.Value) switch
        {
            (true, true) => isPastX && isPastY,
            (true, false) => isPastX,
            (false, true) => isPastY,
            _ => false,
        };
        var near = ((Vector2)way).Magnitude < Near;
        // The object still makes this step when it has arrived.
        moved.Position += step;
        return passed || near;
    }
}

/// <summary>Moves an object evenly to coordinates of the world. For a coordinate of 0 the object keeps its present coordinate.</summary>
public abstract class MoveToCoordinates : MoveAction
{
    public OwnerVar sceneObject = new();
    public Var<float> Xpos = new(), Ypos = new(), Zpos = new();
    public string? FinishEv;

    protected Vector3 start, end;

    protected abstract float Seconds { get; }
    protected override OwnerVar Moved => sceneObject;
    protected override string? ArrivalEvent => FinishEv;

    /// <summary>For an axis that is given as true, a coordinate of 0 really means 0.</summary>
    protected void Aim(Transform moved, bool x = false, bool y = false, bool z = false)
    {
        start = moved.Position;
        end = start;
        if (x || Xpos.Value != 0) end.x = Xpos.Value;
        if (y || Ypos.Value != 0) end.y = Ypos.Value;
        if (z || Zpos.Value != 0) end.z = Zpos.Value;
    }

    protected override bool Step(Transform moved)
    {
        var arrived = Seconds <= 0 || Elapsed > Seconds;
        moved.Position = arrived ? end : Vector3.Lerp(start, end, Elapsed / Seconds);
        return arrived;
    }
}

/// <summary>Moves an object to coordinates at a speed. Then it sends its event in every frame until the graph leaves the state.</summary>
public sealed class MoveToPosBySpeed : MoveToCoordinates
{
    public Var<float> speed = new();

    private float seconds;

    protected override float Seconds => seconds;

    protected override void Begin(Transform moved)
    {
        Aim(moved);
        seconds = speed.Value > 0 ? Vector3.Distance(start, end) / speed.Value : 0;
    }

    protected override void Arrive() => Send(FinishEv);
}

/// <summary>
/// Moves an object to coordinates in a time. Whenever the machine leaves the state, the object is put at its end position, no matter where
/// it is then.
/// </summary>
public sealed class MoveToPositionByTime : MoveToCoordinates
{
    public Var<float> time = new();

    /// <summary>True moves the object to 0 if the coordinate is 0.</summary>
    public Var<bool> X = new(), Y = new(), Z = new();

    private Transform? travelling;

    protected override float Seconds => time.Value;

    public override void Exit()
    {
        if (travelling) travelling.Position = end;
        travelling = null;
    }

    protected override void Begin(Transform moved)
    {
        travelling = moved;
        Aim(moved, X.Value, Y.Value, Z.Value);
    }
}
