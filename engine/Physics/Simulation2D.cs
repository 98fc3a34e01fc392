using nkast.Aether.Physics2D.Dynamics;
using Metres = nkast.Aether.Physics2D.Common.Vector2;
using SimulatedBody = nkast.Aether.Physics2D.Dynamics.Body;

namespace Kelvo.Engine;

/// <summary>
/// Simulates the scene's bodies and 2D colliders in the world of the physics library. 100 units of the scene are 1 metre there.
/// </summary>
internal static partial class Simulation2D
{
    private const float UnitsPerMetre = 100;

    /// <summary>The gravity of this world is 0, because each step applies gravity with the scale of each body.</summary>
    public static World World = new(new Metres(0, 0));

    /// <summary>A body that never moves. A hinge without a connected body is fastened to the ground.</summary>
    public static SimulatedBody Ground = World.CreateBody(new Metres(), 0, BodyType.Static);

    public static readonly List<Hinge> Hinges = [];

    private static readonly List<Body> Bodies = [];

    /// <summary>
    /// Kinematic bodies that <see cref="Body.MovePosition"/> moves in this step. They are stopped after the step. A dynamic body is not
    /// stopped: it flies on like a thing that was thrown.
    /// </summary>
    private static readonly List<Body> Stopping = [];

    private static readonly Dictionary<Collider2D, Mirror> Mirrors = [];

    /// <summary>Colliders whose mirrors are removed in this step. The list is empty between steps.</summary>
    private static readonly List<Collider2D> Gone = [];
    private static readonly Contacts Contacts = new();

    private static readonly SolverIterations Usual = Iterations(velocity: 8, position: 3);

    /// <summary>In a chain of hinges, a pull is passed on by only one link in each iteration, so hinges need many iterations.</summary>
    private static readonly SolverIterations ForHinges = Iterations(velocity: 20, position: 200);

    public static Metres ToMetres(Vector2 v) => new(ToMetres(v.x), ToMetres(v.y));

    /// <summary>Infinity and NaN become 0. Otherwise they would spread from one body to all others, and a step would never end.</summary>
    private static float ToMetres(float units) => float.IsFinite(units) ? units / UnitsPerMetre : 0;
    public static Vector2 ToUnits(Metres v) => new(v.X * UnitsPerMetre, v.Y * UnitsPerMetre);

    public static void Reset()
    {
        World = new(new Metres(0, 0));
        Ground = World.CreateBody(new Metres(), 0, BodyType.Static);
        Bodies.Clear();
        Hinges.Clear();
        Mirrors.Clear();
        Contacts.Clear();
    }

    public static void Add(Body body)
    {
        var at = body.Transform;
        // The speeds are read before there is an inner body. Afterwards they would come from the inner body, which begins at rest.
        var velocity = body.Velocity;
        var angularVelocity = body.AngularVelocity;
        body.Inner = World.CreateBody(ToMetres(at.Position), AngleOf(at), BodyType.Dynamic);
        body.Inner.Awake = !body.StartAsleep;
        body.HasStepped = false;
        Bodies.Add(body);
        BeginHere(body);
        body.From = body.To;
        body.Apply();
        body.Velocity = velocity;
        body.AngularVelocity = angularVelocity;
    }

    /// <summary>
    /// Pushes the body at its centre of mass. Without a point, the library pushes at the origin, which would turn a body whose colliders
    /// lie beside its origin.
    /// </summary>
    public static void Push(SimulatedBody body, Vector2 force) => body.ApplyForce(ToMetres(force), body.WorldCenter);

    public static void WakeAll()
    {
        foreach (var body in Bodies) body.Wake();
    }

    public static void Remove(Body body)
    {
        Bodies.Remove(body);
        // The library removes the fixtures together with the body, so their mirrors are no longer needed.
        foreach (var (collider, mirror) in Mirrors.ToArray())
            if (mirror.Owner == body) Mirrors.Remove(collider);
        if (body.Inner is not { } inner) return;
        foreach (var hinge in Hinges) hinge.Lose(inner);
        World.Remove(inner);
        body.Inner = null;
    }

    /// <summary>
    /// Puts the bodies where the latest step has moved them. Since that step, <see cref="ShowBodies"/> has shown them on their way there.
    /// </summary>
    public static void BeginSteps()
    {
        foreach (var body in Bodies)
            if (IsShownOnItsWay(body)) MoveOn(body, body.To);
    }

    public static void Step(float seconds)
    {
        // A trigger also reports colliders that have no body, so a scene with a trigger needs the step even when it has no bodies.
        var nothingCanTouch = Bodies.Count == 0 && !Physics.Colliders2D.Exists(static c => c.IsTrigger);
        // When the previous step had contacts, this step still has to report that they have ended.
        if (nothingCanTouch && Contacts.IsEmpty) return;
        MirrorColliders();
        foreach (var body in Bodies) Prepare(body, seconds);
        // Code may have moved a body, and a new joint must begin where the body is now.
        foreach (var hinge in Hinges) hinge.Prepare();
        var iterations = Hinges.Count > 0 ? ForHinges : Usual;
        World.Step(seconds, ref iterations);
        // A force acts in one step only. Without this, the library would apply the force again in every later step.
        World.ClearForces();
        foreach (var body in Bodies) TakeResult(body);
        Contacts.Tell(World, Mirrors);
    }

    public static void ShowBodies(float share)
    {
        foreach (var body in Bodies)
        {
            if (!IsShownOnItsWay(body) || body.From == body.To) continue;
            var position = Vector2.Lerp(body.From.Position, body.To.Position, share);
            var angle = Mathf.Lerp(body.From.Angle, body.To.Angle, share);
            MoveOn(body, new(position, angle));
        }
    }

    /// <summary>
    /// The library treats fast bodies separately, at their "time of impact" (TOI). The numbers for that are always the same.
    /// </summary>
    private static SolverIterations Iterations(int velocity, int position) =>
        new() { VelocityIterations = velocity, PositionIterations = position, TOIVelocityIterations = 8, TOIPositionIterations = 20 };

    /// <summary>Whether the frames between two steps show the body on its way.</summary>
    private static bool IsShownOnItsWay(Body body) => body.Interpolate && IsMovedBySimulation(body);
    private static bool IsMovedBySimulation(Body body) => body.Simulated && body.Kind != BodyKind.Static;

    private static Body.Pose PoseOf(Body body) => new(ToUnits(body.Inner!.Position), body.Inner.Rotation * Mathf.Rad2Deg);

    /// <summary>The angle of the body that stands for an object, in radians.</summary>
    private static float AngleOf(Transform at) => at.EulerAngles.z * Mathf.Deg2Rad;

    /// <summary>
    /// Only local values are compared, so a move of the parent does not count. A body that the simulation moves keeps its
    /// place in the world when the parent moves.
    /// </summary>
    private static bool MovedByCode(Body body) =>
        !body.Transform.LocalPosition.Equals(body.WrittenPosition) || !body.Transform.LocalRotation.Equals(body.WrittenRotation);

    /// <summary>Takes the place to which code has put the object.</summary>
    private static void BeginHere(Body body)
    {
        Remember(body);
        body.To = PoseOf(body);
        body.Tilt = Quaternion.Euler(0, 0, -body.To.Angle) * body.Transform.Rotation;
    }

    private static void Remember(Body body)
    {
        body.WrittenPosition = body.Transform.LocalPosition;
        body.WrittenRotation = body.Transform.LocalRotation;
    }

    /// <summary>
    /// Puts a body to another place and wakes what rests on it or hangs on it, which would otherwise stay in the air. Returns false when
    /// the body is there already.
    /// </summary>
    private static bool Move(SimulatedBody body, Metres position, float angle)
    {
        if (body.Position == position && body.Rotation == angle) return false;
        for (var edge = body.ContactList; edge != null; edge = edge.Next)
            if (edge.Contact.IsTouching) edge.Other.Awake = true;
        for (var edge = body.JointList; edge != null; edge = edge.Next) edge.Other.Awake = true;
        body.SetTransform(position, angle);
        return true;
    }

    private static void Prepare(Body body, float seconds)
    {
        var inner = body.Inner!;
        if (MovedByCode(body) || !IsMovedBySimulation(body))
        {
            // The body is put to where its object is.
            var hasMoved = Move(inner, ToMetres(body.Transform.Position), AngleOf(body.Transform));
            // A body that starts asleep may still be put to its place before its first step.
            if (hasMoved && body.HasStepped) body.Wake();
            BeginHere(body);
        }
        body.HasStepped = true;
        if (body.Aim is { } aim)
        {
            inner.LinearVelocity = ToMetres((aim - ToUnits(inner.Position)) / seconds);
            body.Aim = null;
            if (body.Kind == BodyKind.Kinematic) Stopping.Add(body);
        }
        if (body.Kind == BodyKind.Dynamic && body.GravityScale != 0 && inner.Awake)
            Push(inner, Physics.Gravity * (body.GravityScale * inner.Mass));
    }

    private static void TakeResult(Body body)
    {
        if (Stopping.Remove(body)) body.Inner!.LinearVelocity = new();
        if (!IsMovedBySimulation(body)) return;
        body.From = body.To;
        body.To = PoseOf(body);
        Write(body, body.To);
    }

    /// <summary>
    /// Moves the object on its way, except in what code has changed since the last time. So an object goes on falling at its full speed
    /// while code turns it or moves it sideways.
    /// </summary>
    private static void MoveOn(Body body, Body.Pose pose)
    {
        var at = body.Transform;
        var place = at.Position;
        var change = at.LocalPosition - body.WrittenPosition;
        if (at.Parent is { } parent) change = parent.TransformVector(change);
        var rotation = at.LocalRotation;
        var isTurned = !rotation.Equals(body.WrittenRotation);

        Write(body, pose);
        if (!IsUnchanged(change.x)) at.Position = at.Position with { x = place.x };
        if (!IsUnchanged(change.y)) at.Position = at.Position with { y = place.y };
        if (isTurned) at.LocalRotation = rotation;
    }

    /// <summary>Ignores rounding errors. Below a scaled parent, a sideways move also changes the last digits of the height.</summary>
    private static bool IsUnchanged(float difference) => MathF.Abs(difference) < 0.001f;

    private static void Write(Body body, Body.Pose pose)
    {
        var at = body.Transform;
        at.Position = new(pose.Position.x, pose.Position.y, at.Position.z);
        if (!body.FreezeRotation) at.Rotation = Quaternion.Euler(0, 0, pose.Angle) * body.Tilt;
        Remember(body);
    }

    private static void MirrorColliders()
    {
        foreach (var collider in Physics.Colliders2D)
        {
            if (!IsPresent(collider)) continue;
            if (!Mirrors.TryGetValue(collider, out var mirror))
            {
                mirror = new(collider);
                Mirrors.Add(collider, mirror);
            }
            mirror.Follow();
        }
        foreach (var collider in Mirrors.Keys)
            if (!collider.Running || !IsPresent(collider)) Gone.Add(collider);
        foreach (var collider in Gone)
        {
            Mirrors[collider].Drop();
            Mirrors.Remove(collider);
        }
        Gone.Clear();
    }

    /// <summary>
    /// The composite stands for its parts. What was destroyed in this frame no longer counts, or it would push away what took its place.
    /// </summary>
    private static bool IsPresent(Collider2D collider) => collider.Composite == null && !collider.IsMarked;
}
