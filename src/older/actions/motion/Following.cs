using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Follows another object in x and y for as long as the state lasts. The follower begins slowly and gets faster.</summary>
public sealed class YJ_TwoDimentionFollowAction : MachineAction
{
    public OwnerVar owner = new();
    public Var<SceneObject?> target = new();

    /// <summary>The top speed in units per second. Without a speed the follower is there at once.</summary>
    public Var<float> followSpeed = new();

    /// <summary>About how many seconds the follower needs to reach the top speed.</summary>
    public Var<float> timeToMaxDelta = new();

    /// <summary>True ignores the top speed. The follower then gets faster and faster, as <see cref="duration"/> says.</summary>
    public Var<bool> byTime = new();

    /// <summary>
    /// After this many seconds the follower moves by 1 unit per frame, after twice as many seconds by 2 units, and so on.
    /// </summary>
    public Var<float> duration = new();
    public Var<bool> useAdditionVector = new();
    public Var<Vector2> AdditionVector = new();
    public Var<bool> restrictXAxis = new(), restrictYAxis = new(), clampsY = new();
    public Var<float> minY = float.MinValue, maxY = float.MaxValue;

    /// <summary>These two have no effect.</summary>
    public Var<float> speedMultiplier = new(), speedGain = new();

    private Transform? follower, followed;
    private float depth, speed, acceleration;
    private double startTime;

    public override void Enter()
    {
        follower = owner.Value?.Transform;
        followed = target.Value?.Transform;
        speed = acceleration = 0;
        startTime = Time.Now;
        if (follower) depth = follower.Position.z;
    }

    public override void Update()
    {
        if (!follower || !followed) return;
        var goal = Goal(follower.Position, followed);
        follower.Position = Vector3.MoveTowards(follower.Position, goal, NextStep());
        // With restrictYAxis the follower keeps its own height, so it may also fall.
        if (!restrictYAxis.Value) follower.StopFalling();
    }

    private Vector3 Goal(Vector3 own, Transform other)
    {
        Vector2 goal = other.Position;
        if (useAdditionVector.Value) goal += AdditionVector.Value;
        if (restrictXAxis.Value) goal.x = own.x;
        if (restrictYAxis.Value) goal.y = own.y;
        if (clampsY.Value) goal.y = MathF.Min(MathF.Max(goal.y, minY.Value), maxY.Value);
        return new(goal.x, goal.y, depth);
    }

    private float NextStep()
    {
        if (byTime.Value) return duration.Value > 0 ? (float)(Time.Now - startTime) / duration.Value : float.MaxValue;
        if (!followSpeed.Bound) return float.MaxValue;
        if (speed < followSpeed.Value)
            speed = Mathf.SmoothDamp(speed, followSpeed.Value, ref acceleration, timeToMaxDelta.Value, Time.Delta);
        speed = MathF.Min(speed, followSpeed.Value);
        return speed * Time.Delta;
    }
}

/// <summary>
/// Moves and turns its object together with another object, without making it a child. When the other object turns, this object turns on
/// the spot and does not circle around the other object.
/// </summary>
public sealed class CustomParent : Script
{
    public Transform? parent;
    public bool trackPosition = true, trackRotation = true;
    public Vector3 localPos, localRot;

    public void SetParent(Transform? next)
    {
        parent = next;
        if (parent)
        {
            localPos = Transform.Position - parent.Position;
            localRot = Transform.EulerAngles - parent.EulerAngles;
        }
    }

    /// <summary>A scene can set <see cref="parent"/> without calling SetParent, so the offsets are measured here.</summary>
    protected override void OnStart() => SetParent(parent);

    protected override void OnFixedUpdate()
    {
        if (!parent) return;
        if (trackPosition) Transform.CarryTo(parent.Position + localPos);
        if (trackRotation) Transform.EulerAngles = parent.EulerAngles + localRot;
    }
}
