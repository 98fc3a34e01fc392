using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A move that makes its first step on entering and never finishes. It sends its event in every frame in which the object is there.
/// Without <see cref="everyFrame"/> it also sends it right after the first step, wherever that led, and still goes on.
/// </summary>
public abstract class SteppedMove : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = new();
    public string? sendEvent;
    public Var<bool> everyFrame = new();

    private Transform? moved;

    public sealed override void Enter()
    {
        moved = sceneObject.Value?.Transform;
        if (moved) Begin(moved);
        Update();
        if (!everyFrame.Value) Send(sendEvent);
    }

    public sealed override void Update()
    {
        if (!moved || Step(moved)) Send(sendEvent);
    }

    protected virtual void Begin(Transform moved) { }

    /// <summary>The result is true when the object is there, or when there is no target.</summary>
    protected abstract bool Step(Transform moved);

    protected bool Approach(Transform moved, Vector3 goal, float near)
    {
        if (Vector3.Distance(moved.Position, goal) <= near) return true;
        moved.Position = Vector3.MoveTowards(moved.Position, goal, speed.Value);
        return false;
    }
}

/// <summary>Pushes an object to the left, in units a second, until it has reached the target's x.</summary>
public sealed class XQ_MoveTransformToPos : SteppedMove
{
    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved)
    {
        if (target == null) return true;
        moved.Position += Vector3.Left * (speed.Value * Time.Delta);
        return moved.Position.x <= target.Value.x;
    }
}

/// <summary>Changes nothing; it only sends its event, at once or when object or target are missing.</summary>
public sealed class XQ_ScaleTransformTo : SteppedMove
{
    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved) => target == null;
}

/// <summary>Moves towards a point, in units a frame, until it is within 10 units.</summary>
public sealed class XQ_SKY_MoveTransformToPos : SteppedMove
{
    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved) => target == null || Approach(moved, target.Value, 10);
}

/// <summary>Moves towards an object, in units a frame, until it is within 50 units; the action's first move swerves up or down.</summary>
public sealed class XQ_MoveByArc2d : SteppedMove
{
    private const float Near = 50, LiftRate = 10;

    public Var<SceneObject?> target = new();
    public Var<float> height = new(), screenHeight = new();

    private Vector3 swerve;

    /// <summary>How far it has swerved. This is never reset, so later moves go straight.</summary>
    private float lifted;

    protected override void Begin(Transform moved) =>
        swerve = moved.Position.y < screenHeight.Value / 2 - height.Value ? Vector3.Up : Vector3.Down;

    protected override bool Step(Transform moved)
    {
        if (target.Value?.Transform is not { } goal || Vector3.Distance(moved.Position, goal.Position) <= Near) return true;
        if (lifted < height.Value)
        {
            var lift = Time.Delta * speed.Value * LiftRate;
            lifted += lift;
            moved.Position += swerve * lift;
        }
        Approach(moved, goal.Position, 0);
        return false;
    }
}
