using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A throw under gravity that lands exactly on a point. Without a point the object hops on the spot. Without gravity it arrives at once.
/// </summary>
public abstract class Throw : MoveAction
{
    public OwnerVar sceneObject = new();
    public Var<Vector3> TargetPosition = new();

    /// <summary>The pull is in units per second squared; about 4000 looks right on a full screen.</summary>
    public Var<float> Gravity = new();

    /// <summary>Receives the duration of the flight, in seconds, when the flight begins.</summary>
    public Var<float> storeTime = new();
    public string? FinishEvent;

    private Vector3 start, end;
    private Vector2 velocity;
    private float depth, gravity, seconds;

    /// <summary>
    /// True once an object has taken the target's depth in flight. Later flights change the depth only on landing, for old scenes.
    /// </summary>
    private bool depthSwitched;

    /// <summary>How far the top of the flight lies above the higher one of start and target.</summary>
    protected abstract float Rise { get; }

    /// <summary>With true, the object takes the target's depth halfway through the action's first flight.</summary>
    protected virtual bool SwitchesDepth => true;

    protected override OwnerVar Moved => sceneObject;
    protected override string? ArrivalEvent => FinishEvent;
    private Vector3 End => TargetPosition.Or(end);

    protected override void Begin(Transform moved)
    {
        start = moved.PlaceIn(Space);
        depth = start.z;
        gravity = Gravity.Value;
        end = GoalOrOwnPlace(TargetPosition, moved);

        var top = MathF.Max(start.y, end.y) + Rise;
        var launchSpeed = SpeedFor(top - start.y);
        var landingSpeed = SpeedFor(top - end.y);
        seconds = gravity > 0 ? (launchSpeed + landingSpeed) / gravity : 0;
        storeTime.Value = seconds;
        if (seconds > 0) velocity = new((end.x - start.x) / seconds, launchSpeed);
    }

    protected override bool Step(Transform moved)
    {
        if (seconds <= 0 || Elapsed > seconds)
        {
            moved.PutAt(End, Space);
            return true;
        }
        if (SwitchesDepth && !depthSwitched && Elapsed > seconds / 2)
        {
            depth = End.z;
            depthSwitched = true;
        }
        // A target that has moved since the start takes the object along little by little.
        var drift = (Vector2)(End - end) * (Elapsed / seconds);
        var at = (Vector2)start + new Vector2(velocity.x, velocity.y - gravity * Elapsed / 2) * Elapsed + drift;
        moved.PutAt(new(at.x, at.y, depth), Space);
        return false;
    }

    /// <summary>
    /// The speed for rising to this height. A negative height counts as positive, so a flight may end with a jump, for old scenes.
    /// </summary>
    private float SpeedFor(float height) => MathF.Sqrt(2 * gravity * MathF.Abs(height));
}
