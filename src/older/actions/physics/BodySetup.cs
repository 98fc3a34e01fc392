using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Adds or sets up a 2D body, so that the object falls and bounces.</summary>
public sealed class QX_Rigidbody2D : InstantAction
{
    public enum Detection { Discrete, Continuous }
    public enum Sleeping { NeverSleep, StartAwake, StartAsleep }
    public enum Smoothing { None, Interpolate, Extrapolate }

    public OwnerVar sceneObject = new();
    public BodyKind bodyType;

    /// <summary>The material of those colliders of the body that have no material of their own.</summary>
    public SurfaceMaterial? material;
    public Var<bool> simulated = true, useAutoMass = false;
    public Var<float> mass = 1f, linearDrag = 0f, angularDrag = 0.05f;
    public Var<int> gravityScale = 1;
    public Detection collisionDetection;
    public Sleeping sleepingMode = Sleeping.StartAwake;
    public Smoothing interpolate;

    protected override void Work()
    {
        if (sceneObject.Value?.GetOrAddComponent<Body>() is not { } body) return;
        body.NeverSleeps = sleepingMode == Sleeping.NeverSleep;
        body.StartAsleep = sleepingMode == Sleeping.StartAsleep;
        body.Kind = bodyType;
        body.Surface = material;
        body.Simulated = simulated.Value;
        body.UseAutoMass = useAutoMass.Value;
        body.Mass = mass.Value;
        body.GravityScale = gravityScale.Value;
        body.Drag = linearDrag.Value;
        body.AngularDrag = angularDrag.Value;
        body.Continuous = collisionDetection == Detection.Continuous;

        // Bodies cannot extrapolate, so both kinds of smoothing interpolate.
        body.Interpolate = interpolate != Smoothing.None;

        // StartAsleep only has an effect when the simulation receives the body, and by now it may have the body already.
        if (body.StartAsleep) body.Sleep();
        else body.Wake();
    }
}

/// <summary>
/// Sets up an existing 2D body. Values that the graph leaves out stay as they are. The action can switch interpolation and continuous
/// detection on, but not off.
/// </summary>
public sealed class XJ_CON_RIGIDBODY2D : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> Mass = new(), GravityScale = new();
    public Var<bool> Interpolatate = false, Simulated = new(), ContiniousDetectionMode = false;

    protected override void Work()
    {
        if (sceneObject.Get<Body>() is not { } body) return;
        body.Mass = Mass.Or(body.Mass);
        body.Simulated = Simulated.Or(body.Simulated);
        body.GravityScale = GravityScale.Or(body.GravityScale);
        body.Interpolate |= Interpolatate.Value;
        body.Continuous |= ContiniousDetectionMode.Value;
    }
}

/// <summary>Sets the velocity of a 2D body, once or every frame.</summary>
public sealed class XJ_CON_RIGIDBODY2D_VELOCITY : ObjectRepeatAction
{
    public OwnerVar sceneObject = new();
    public Var<Vector2> Velocity = new();

    protected override OwnerVar Named => sceneObject;

    protected override void Work() => Target?.GetComponent<Body>()?.Velocity = Velocity.Value;
}

/// <summary>Sets the constant force on a 2D body. When x or y is not given, that part of the force does not change.</summary>
public sealed class QV_SetForse : InstantAction
{
    public OwnerVar go = new();
    public Var<float> x = new(), y = new();

    protected override void Work()
    {
        if (go.Get<ConstantForce>() is { } push) push.Force = new(x.Or(push.Force.x), y.Or(push.Force.y));
        else Log.Warning($"{go} has no constant force");
    }
}

/// <summary>Makes the own 2D collider a trigger. The body two levels up no longer turns, and its constant force no longer pushes.</summary>
public sealed class QV_PhisicsControl : InstantAction
{
    protected override void Work()
    {
        Owner.GetComponent<Collider2D>()?.IsTrigger = true;
        var carrier = Owner.Transform.Parent?.Parent;
        carrier?.GetComponent<Body>()?.FreezeRotation = true;
        carrier?.GetComponent<ConstantForce>()?.Enabled = false;
    }
}

/// <summary>Sets the gravity of ballistic bodies. The gravity of 2D bodies does not change.</summary>
public sealed class QX_PhysicManager : InstantAction
{
    /// <summary>When a graph binds this variable to nothing, the gravity does not change.</summary>
    public Var<Vector3> gravity = new Vector3(0, -9.81f, 0);

    protected override void Work() => Physics.BallisticGravity = gravity.Or(Physics.BallisticGravity);
}
