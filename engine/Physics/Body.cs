using BodyType = nkast.Aether.Physics2D.Dynamics.BodyType;
using SimulatedBody = nkast.Aether.Physics2D.Dynamics.Body;

namespace Kelvo.Engine;

public enum BodyKind { Dynamic, Kinematic, Static }

/// <summary>
/// Moves an object by physics, together with the 2D colliders on the object and its children. Unless a comment says otherwise, values are
/// in world units. A moving parent does not carry the body along.
/// </summary>
[OnePerObject]
public sealed class Body : Component
{
    /// <summary>
    /// The inertia of a body without colliders, for each unit of its mass. Such a body turns like a disc that is 1 metre wide, which is 100
    /// world units.
    /// </summary>
    private const float ShapelessInertia = 0.125f;

    /// <summary>No object stands here.</summary>
    internal static readonly Vector3 Nowhere = Vector3.One * float.NaN;

    /// <summary>The library's body, which exists only while this component is enabled.</summary>
    internal SimulatedBody? Inner;

    /// <summary>Where the simulation last put the object. An object that now stands elsewhere was moved by other code.</summary>
    internal Vector3 WrittenPosition;
    internal Quaternion WrittenRotation;

    /// <summary>
    /// The object's turn without the angle of the body. A figure that is turned round to face the other way goes on facing that way.
    /// </summary>
    internal Quaternion Tilt;

    /// <summary>Where the body stood before and after the latest physics step.</summary>
    internal Pose From, To;

    /// <summary>False from the moment the simulation receives the body until the next physics step.</summary>
    internal bool HasStepped;

    private BodyKind kind;
    private float mass = 1, drag, angularDrag = 0.05f;
    private bool autoMass, frozen, continuous, neverSleeps, simulated = true;
    private Vector2 velocity;
    private float angularVelocity;

    [Authored] public BodyKind Kind { get => kind; set { kind = value; Apply(); } }

    /// <summary>When false, the body stands still and its colliders push nothing.</summary>
    [Authored] public bool Simulated { get => simulated; set { simulated = value; Apply(); } }

    /// <summary>A mass that is set stays above 0, because the simulation divides by the mass.</summary>
    [Authored]
    public float Mass
    {
        get => autoMass && Inner != null ? Inner.Mass : mass;
        set { mass = MathF.Max(value, 0.0001f); Apply(); }
    }

    /// <summary>When true, the mass follows from the area of the colliders.</summary>
    [Authored] public bool UseAutoMass { get => autoMass; set { autoMass = value; Apply(); } }
    [Authored] public float Drag { get => drag; set { drag = value; Apply(); } }
    [Authored] public float AngularDrag { get => angularDrag; set { angularDrag = value; Apply(); } }
    [Authored] public bool FreezeRotation { get => frozen; set { frozen = value; Apply(); } }

    /// <summary>When true, the body does not pass through another moving body when it is fast.</summary>
    [Authored] public bool Continuous { get => continuous; set { continuous = value; Apply(); } }

    /// <summary>A change wakes the body, because gravity does not pull a sleeping one.</summary>
    [Authored]
    public float GravityScale
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Wake();
        }
    } = 1;

    /// <summary>The friction and bounce of the body's colliders. A collider with a surface of its own uses that surface instead.</summary>
    [Authored]
    public SurfaceMaterial? Surface
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var collider in SceneObject.GetComponentsInChildren<Collider2D>()) collider.Changed();
        }
    }

    /// <summary>Frames between two physics steps show the body on its way, so that the body moves smoothly.</summary>
    public bool Interpolate { get; set; } = true;

    /// <summary>The body does not fall until something touches it or moves it.</summary>
    public bool StartAsleep { get; set; }
    [Authored] public bool NeverSleeps { get => neverSleeps; set { neverSleeps = value; Apply(); } }

    public bool IsKinematic { get => kind == BodyKind.Kinematic; set => Kind = value ? BodyKind.Kinematic : BodyKind.Dynamic; }

    /// <summary>The speed in units a second.</summary>
    [Authored]
    public Vector2 Velocity
    {
        get => Inner is { } b ? Simulation2D.ToUnits(b.LinearVelocity) : velocity;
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

    /// <summary>
    /// The position that <see cref="MovePosition"/> has asked for. The next physics step moves the body there and clears this.
    /// </summary>
    internal Vector2? Aim { get; set; }

    /// <summary>The next physics step moves the body to this position, and the body pushes what is in its way.</summary>
    public void MovePosition(Vector2 position) => Aim = position;

    /// <summary>The force is mass × units a second squared, and acts in the coming step only.</summary>
    public void AddForce(Vector2 force)
    {
        if (Inner != null) Simulation2D.Push(Inner, force);
    }

    public void AddImpulse(Vector2 impulse) => Inner?.ApplyLinearImpulse(Simulation2D.ToMetres(impulse));

    public void Sleep() { if (Inner != null) Inner.Awake = false; }
    public void Wake() { if (Inner != null) Inner.Awake = true; }

    protected override void OnEnable() => Simulation2D.Add(this);

    protected override void OnDisable()
    {
        // Removing the body from the simulation loses its speeds, so they are kept here until the component is enabled again.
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

    /// <summary>
    /// Sets the mass, and an inertia in proportion to the mass. A heavy body with little inertia would tear its hinges apart.
    /// </summary>
    private void Weigh(SimulatedBody b)
    {
        b.ResetMassData();
        var shaped = b.FixtureList.Any(f => f.Shape.MassData.Mass > 0);
        if (autoMass && shaped) return;
        var inertiaOfUnitMass = shaped ? b.Inertia / b.Mass : ShapelessInertia;
        // The library needs the new mass when the inertia is set, so the mass is set first.
        b.Mass = mass;
        b.Inertia = inertiaOfUnitMass * mass;
    }

    internal readonly record struct Pose(Vector2 Position, float Angle);
}

/// <summary>Pushes the body with the same force in every physics step.</summary>
[Needs(typeof(Body))]
public sealed class ConstantForce : Component
{
    public Vector2 Force { get; set; }

    /// <summary>This force turns with the body.</summary>
    public Vector2 RelativeForce { get; set; }

    protected override void OnFixedUpdate()
    {
        if (GetComponent<Body>() is not { } body) return;
        body.AddForce(Force + (Vector2)Transform.TransformDirection(RelativeForce));
    }
}
