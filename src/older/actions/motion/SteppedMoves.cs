using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A move that makes its first step on entry and never finishes. After each step, the event is sent if the object is at its goal. A missing
/// object counts as being at its goal.
/// </summary>
public abstract class SteppedMove : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = new();
    public string? sendEvent;

    /// <summary>
    /// A step is made in every frame, whatever this flag says. When the flag is false, the event is also sent once on entry, wherever the
    /// object is.
    /// </summary>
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
        var isAtGoal = !moved || Step(moved);
        if (isAtGoal) Send(sendEvent);
    }

    protected virtual void Begin(Transform moved) { }

    /// <summary>The result is true when the object is at its goal, or when there is no goal.</summary>
    protected abstract bool Step(Transform moved);
}

/// <summary>
/// Pushes an object to the left, in units a second, as long as the state lasts. The object is at its goal when it has reached the
/// target's x, but it does not stop there. Without a target it stays.
/// </summary>
public sealed class XQ_MoveTransformToPos : SteppedMove
{
    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved)
    {
        if (target is not { Bound: true }) return true;
        moved.Position += Vector3.Left * (speed.Value * Time.Delta);
        return moved.Position.x <= target.Value.x;
    }
}

/// <summary>
/// Scales nothing, in spite of its name. Without <c>everyFrame</c> the event is sent once on entry. If the object or the target is missing,
/// the event is sent in every frame.
/// </summary>
public sealed class XQ_ScaleTransformTo : SteppedMove
{
    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved) => target is not { Bound: true };
}

/// <summary>
/// Moves an object towards a point until it is within 10 units. The speed is in units per frame. Without a speed the object arrives at
/// once.
/// </summary>
public sealed class XQ_SKY_MoveTransformToPos : SteppedMove
{
    private const float Near = 10;

    public Var<Vector3>? target = new();

    protected override bool Step(Transform moved)
    {
        if (target is not { Bound: true } || Vector3.Distance(moved.Position, target.Value) <= Near) return true;
        moved.CarryTo(Vector3.MoveTowards(moved.Position, target.Value, speed.Or(float.MaxValue)));
        return false;
    }
}

/// <summary>
/// Moves an object towards another object until it is within 50 units. The speed is in units per frame. Only the action's first move
/// swerves up or down.
/// </summary>
public sealed class XQ_MoveByArc2d : SteppedMove
{
    private const float Near = 50;

    /// <summary>In one second, the object swerves by this many times its speed.</summary>
    private const float SwerveRate = 10;

    public Var<SceneObject?> target = new();
    public Var<float> height = new();

    /// <summary>Without this height, there is always room to swerve up.</summary>
    public Var<float> screenHeight = float.MaxValue;

    private Vector3 swerve;

    /// <summary>How far the object has swerved. This value is never reset, so later moves go straight.</summary>
    private float swerved;

    /// <summary>An object near the upper edge of the screen swerves down, because it has no room to swerve up.</summary>
    protected override void Begin(Transform moved) =>
        swerve = moved.Position.y < screenHeight.Value / 2 - height.Value ? Vector3.Up : Vector3.Down;

    protected override bool Step(Transform moved)
    {
        if (target.Value?.Transform is not { } goal || Vector3.Distance(moved.Position, goal.Position) <= Near) return true;
        if (swerved < height.Value)
        {
            var distance = Time.Delta * speed.Value * SwerveRate;
            swerved += distance;
            moved.Position += swerve * distance;
        }
        moved.CarryTo(Vector3.MoveTowards(moved.Position, goal.Position, speed.Or(float.MaxValue)));
        return false;
    }
}
