using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>Flies an object. The object keeps its depth, and stays between two heights.</summary>
public abstract class FlyingAction : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> movementSpeed = 900f, minY = float.MinValue, maxY = float.MaxValue;

    /// <summary>The longer this time is, the more slowly the speed changes. See <see cref="Flight.Smooth"/>.</summary>
    public Var<float> timeToMaxDelta = 0f;
    public Var<Vector2> direction = Vector2.Zero;

    /// <summary>While this is on, a held finger steers. <see cref="XJ_HELI_AutoMovement"/> ignores this flag.</summary>
    public Var<bool> canMove = true;
    public string? finishEvent;

    private Transform? flyer;
    private float depth;

    protected float Speed { get; set; }

    public override void Enter()
    {
        flyer = sceneObject.Value?.Transform;
        Speed = 0;
        if (flyer) depth = flyer.Position.z;
    }

    public sealed override void Update()
    {
        if (flyer) Fly(flyer);
        else Arrive();
    }

    protected abstract void Fly(Transform body);

    /// <summary>Limits the height of a point. If <see cref="minY"/> is above <see cref="maxY"/>, <see cref="maxY"/> counts.</summary>
    protected Vector3 InBand(Vector2 point) => new(point.x, MathF.Min(MathF.Max(point.y, minY.Value), maxY.Value), depth);

    protected void Arrive()
    {
        Send(finishEvent);
        Finish();
    }
}

/// <summary>
/// Flies the helicopter to a tapped point, or after a finger that is held down. The action finishes when the helicopter has coasted to a
/// stop.
/// </summary>
[AlsoNamed("SteerHelicopter")]
public sealed class YJ_HelicopterMovementAction : FlyingAction
{
    private const float CoastSmoothing = 0.1f;

    /// <summary>At this speed, a coasting helicopter counts as stopped.</summary>
    private const float Stopped = 50;

    /// <summary>The last share of the way to a tapped point, on which the helicopter coasts.</summary>
    private const float TapShareLeft = 0.2f;

    /// <summary>Gets the same value as direction, for graphs that need a vector with a depth.</summary>
    public Var<Vector3> DirectionVal = Vector3.Zero;

    /// <summary>Has no effect.</summary>
    public Var<float> startTime = 0f;

    /// <summary>Set to true while the helicopter coasts, because there is neither a tap nor a finger to follow.</summary>
    public Var<bool> untapped = false;
    public Var<bool> goByTap = false;

    /// <summary>
    /// The value that the graph has given to <see cref="FlyingAction.movementSpeed"/>. During a flight, the variable holds the present
    /// speed.
    /// </summary>
    private float topSpeed;

    /// <summary>The seconds until a held finger steers. A finger that is lifted earlier has only tapped, and does not steer.</summary>
    private float tapWait;
    private Vector3 start, target;
    private Vector2 tap;
    private bool toTap;

    public override void Prepare() => topSpeed = movementSpeed.Value;

    public override void Enter()
    {
        base.Enter();
        start = sceneObject.Value?.Transform.Position ?? Vector3.Zero;
        untapped.Value = false;
        toTap = goByTap.Value;
        tap = Finger.Point;
        target = start;
        tapWait = toTap ? Flight.TapSeconds : 0;
    }

    public override void Exit() => movementSpeed.Value = topSpeed;

    protected override void Fly(Transform body)
    {
        if (toTap) target = InBand(tap);
        if (toTap && IsNearTap(body)) toTap = false;
        if (toTap) FlyToTap(body);
        else if (FingerSteers()) FollowFinger(body);
        else Coast(body);

        tapWait -= Time.Delta;
        // Coast may just have finished the action. The state may still go on for a while, so the variable gets the graph's value back now,
        // and not only in Exit.
        movementSpeed.Value = Finished ? topSpeed : Speed;
    }

    private bool IsNearTap(Transform body) =>
        Vector2.Distance(body.Position, target) <= Vector2.Distance(start, target) * TapShareLeft;

    private bool FingerSteers() => tapWait <= 0 && canMove.Value && InputMT.GetMouseButton();

    private void FlyToTap(Transform body)
    {
        Advance(body, topSpeed, timeToMaxDelta.Value);
        // The helicopter has made its step for this frame, but the graph gets the new direction at once.
        if (FingerSteers()) SwitchToFinger(body);
    }

    private void SwitchToFinger(Transform body)
    {
        toTap = false;
        AimAtFinger(body);
    }

    private void FollowFinger(Transform body)
    {
        AimAtFinger(body);
        Advance(body, topSpeed, timeToMaxDelta.Value);
    }

    private void AimAtFinger(Transform body)
    {
        untapped.Value = false;
        target = InBand(Finger.Point);
        direction.Value = (target - body.Position).Normalized;
        DirectionVal.Value = direction.Value;
    }

    private void Coast(Transform body)
    {
        untapped.Value = true;
        Advance(body, 0, CoastSmoothing);
        if (Speed <= Stopped) Arrive();
    }

    private void Advance(Transform body, float wantedSpeed, float smoothTime)
    {
        Speed = Flight.Smooth(Speed, wantedSpeed, smoothTime);
        body.CarryTo(Vector3.MoveTowards(body.Position, target, Speed * Time.Delta));
    }
}

/// <summary>Flies to the berth beside a group of foods.</summary>
[AlsoNamed("FlyHelicopterToGroup")]
public sealed class XJ_HELI_AutoMovement : FlyingAction
{
    private const float RaisePerFrame = 0.6f, HighestRaise = 300, Arrived = 10, BrakeSmoothing = 1;

    public Var<SceneObject?> currentFoodGroup = new();
    public Var<bool> DoNotExit = false;

    /// <summary>When set, the helicopter flies to the group's own position.</summary>
    public Var<bool> MoveToPoint = false;

    /// <summary>
    /// When set, the speed has no effect, and the helicopter flies faster and faster. After <see cref="duration"/> seconds it moves one
    /// unit in each frame, after twice the time two units, and so on.
    /// </summary>
    public Var<bool> byTime = false;
    public Var<float> duration = 0f;

    private float topSpeed;
    private double began;

    public override void Enter()
    {
        base.Enter();
        topSpeed = movementSpeed.Value;
        began = Time.Now;
    }

    protected override void Fly(Transform body)
    {
        if (currentFoodGroup.Value?.Transform is not { } group)
        {
            Arrive();
            return;
        }

        var target = InBand(MoveToPoint.Value ? group.Position : Flight.Berth(group));
        direction.Value = (target - body.Position).Normalized;
        // A speed in a graph's variable rises, but this flight keeps its topSpeed. Only the next flight is faster, for old scenes.
        movementSpeed.SetIfNamed(Mathf.MoveTowards(movementSpeed.Value, topSpeed + HighestRaise, RaisePerFrame));
        body.CarryTo(Vector3.MoveTowards(body.Position, target, Step(Vector2.Distance(body.Position, target))));
        if (!DoNotExit.Value && Vector3.Distance(body.Position, target) <= Arrived) Arrive();
    }

    private float Step(float left)
    {
        if (byTime.Value) return Flight.GrowingStep(began, duration.Value);
        Speed = Flight.Smooth(Speed, topSpeed, timeToMaxDelta.Value);
        // Near the berth, each frame first raises the speed towards topSpeed and then lowers it towards 0. So the helicopter gets slower,
        // but does not stop on its way.
        if (left <= Flight.Arriving) Speed = Flight.Smooth(Speed, 0, BrakeSmoothing);
        return Speed * Time.Delta;
    }
}
