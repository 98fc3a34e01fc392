using BodyType = nkast.Aether.Physics2D.Dynamics.BodyType;
using SimulatedBody = nkast.Aether.Physics2D.Dynamics.Body;

namespace Kelvo.Engine;

public enum BodyKind { Dynamic, Kinematic, Static }

/// <summary>Lets the colliders on the object and below it move by physics. World units; a moving parent does not carry it.</summary>
[OnePerObject]
public sealed class Body : Component
{
    /// <summary>
    /// The inertia of each unit of mass, in square metres, when no collider tells it: the body then turns like a disc that is 100 units
    /// wide.
    /// </summary>
    private const float ShapelessInertia = 0.125f;

    /// <summary>The simulation's body while this is running.</summary>
    internal SimulatedBody? Inner;

    /// <summary>Where the simulation has put the object. When it stands elsewhere, code has moved it.</summary>
    internal Vector3 WrittenPosition;
    internal Quaternion WrittenRotation;

    /// <summary>Where the body was before the last physics step, and after it.</summary>
    internal Pose From, To;

    private BodyKind kind;
    private float mass = 1, drag, angularDrag = 0.05f;
    private bool autoMass, frozen, continuous, neverSleeps, simulated = true;
    private Vector2 velocity;
    private float angularVelocity;

    [Authored] public BodyKind Kind { get => kind; set { kind = value; Apply(); } }

    /// <summary>The body stands still and its colliders push nobody while this is off.</summary>
    [Authored] public bool Simulated { get => simulated; set { simulated = value; Apply(); } }
    [Authored]
    public float Mass
    {
        get => autoMass && Inner != null ? Inner.Mass : mass;
        set { mass = MathF.Max(value, 0.0001f); Apply(); }
    }

    /// <summary>The mass follows from the colliders' area while this is on.</summary>
    [Authored] public bool UseAutoMass { get => autoMass; set { autoMass = value; Apply(); } }
    [Authored] public float Drag { get => drag; set { drag = value; Apply(); } }
    [Authored] public float AngularDrag { get => angularDrag; set { angularDrag = value; Apply(); } }
    [Authored] public bool FreezeRotation { get => frozen; set { frozen = value; Apply(); } }
    [Authored] public bool Continuous { get => continuous; set { continuous = value; Apply(); } }
    public float GravityScale { get; set; } = 1;

    /// <summary>Friction and bounce for those of its colliders that have no surface of their own.</summary>
    [Authored]
    public SurfaceMaterial? Surface
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var collider in SceneObject?.GetComponentsInChildren<Collider2D>() ?? []) collider.Changed();
        }
    }

    /// <summary>Shows the body on its way between two physics steps, so that it moves smoothly.</summary>
    public bool Interpolate { get; set; } = true;

    /// <summary>Starts asleep until something touches it.</summary>
    public bool StartAsleep { get; set; }
    [Authored] public bool NeverSleeps { get => neverSleeps; set { neverSleeps = value; Apply(); } }

    public bool IsKinematic { get => kind == BodyKind.Kinematic; set => Kind = value ? BodyKind.Kinematic : BodyKind.Dynamic; }

    /// <summary>The speed in units a second.</summary>
    [Authored]
    public Vector2 Velocity
    {
        get => Inner is { } b ? Simulation2D.ToWorld(b.LinearVelocity) : velocity;
        set
        {
            velocity = value;
            if (Inner != null) Inner.LinearVelocity = Simulation2D.ToMetres(value);
        }
    }

    /// <summary>The turn in degrees a second.</summary>
    [Authored]
    public float AngularVelocity
    {
        get => Inner is { } b ? b.AngularVelocity * Mathf.Rad2Deg : angularVelocity;
        set
        {
            angularVelocity = value;
            if (Inner != null) Inner.AngularVelocity = value * Mathf.Deg2Rad;
        }
    }

    /// <summary>Where the next physics step takes it; null after that step.</summary>
    internal Vector2? Aim { get; set; }

    /// <summary>Arrives there with the next physics step, pushing what is in the way.</summary>
    public void MovePosition(Vector2 position) => Aim = position;

    /// <summary>The force is mass × units a second squared, and acts in the coming step only.</summary>
    public void AddForce(Vector2 force) => Inner?.ApplyForce(Simulation2D.ToMetres(force));
    public void AddImpulse(Vector2 impulse) => Inner?.ApplyLinearImpulse(Simulation2D.ToMetres(impulse));

    /// <summary>The torque counts in metres, as the simulation does, and not in units.</summary>
    public void AddTorque(float torque) => Inner?.ApplyTorque(torque);
    public void Sleep() { if (Inner != null) Inner.Awake = false; }

    protected override void OnEnable() => Simulation2D.Add(this);

    protected override void OnDisable()
    {
        // The simulation forgets the body, so its speeds are kept here until it comes back.
        velocity = Velocity;
        angularVelocity = AngularVelocity;
        Simulation2D.Remove(this);
    }

    internal void Apply()
    {
        if (Inner is not { } b) return;
        b.BodyType = kind switch
        {
            BodyKind.Dynamic => BodyType.Dynamic,
            BodyKind.Kinematic => BodyType.Kinematic,
            _ => BodyType.Static,
        };
        b.Enabled = simulated;
        b.LinearDamping = drag;
        b.AngularDamping = angularDrag;
        b.FixedRotation = frozen;
        b.IsBullet = continuous;
        b.SleepingAllowed = !neverSleeps;
        if (kind == BodyKind.Dynamic) Weigh(b);
    }

    /// <summary>The inertia grows with the mass: a heavy body that turns like a light one tears its hinges apart.</summary>
    private void Weigh(SimulatedBody b)
    {
        b.ResetMassData();
        var shaped = b.FixtureList.Any(f => f.Shape.MassData.Mass > 0);
        if (autoMass && shaped) return;
        var inertiaOfUnitMass = shaped ? b.Inertia / b.Mass : ShapelessInertia;
        // The mass comes first, because the library reckons with it when the inertia is set.
        b.Mass = mass;
        b.Inertia = inertiaOfUnitMass * mass;
    }

    internal readonly record struct Pose(Vector2 Position, float Angle);
}

/// <summary>Pushes the body all the time.</summary>
[Needs(typeof(Body))]
public sealed class ConstantForce : Component
{
    public Vector2 Force { get; set; }

    /// <summary>Along the body's own axes.</summary>
    public Vector2 RelativeForce { get; set; }
    public float Torque { get; set; }

    protected override void OnFixedUpdate()
    {
        if (GetComponent<Body>() is not { } body) return;
        body.AddForce(Force + (Vector2)Transform.TransformDirection(RelativeForce));
        body.AddTorque(Torque);
    }
}
