using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Dynamics;
using Metres = nkast.Aether.Physics2D.Common.Vector2;

namespace Kelvo.Engine;

/// <summary>Keeps the physics library's world in step with the scene: 100 units are a metre. Costs nothing without bodies.</summary>
internal static class Simulation2D
{
    private const float UnitsPerMetre = 100;

    public static World World = new(new Metres(0, 0));
    public static nkast.Aether.Physics2D.Dynamics.Body Ground = World.CreateBody(new Metres(), 0, BodyType.Static);
    public static readonly List<Hinge> Hinges = [];

    private static readonly List<Body> Bodies = [];
    private static readonly Dictionary<Collider2D, Mirror> Mirrors = [];
    private static readonly List<Collider2D> Gone = [];
    private static readonly Contacts Contacts = new();

    /// <summary>What is no number becomes 0: a single one would spread over the whole world and never let a step end.</summary>
    public static Metres ToMetres(Vector2 v) => new(ToMetres(v.x), ToMetres(v.y));
    private static float ToMetres(float units) => float.IsFinite(units) ? units / UnitsPerMetre : 0;
    public static Vector2 ToWorld(Metres v) => new(v.X * UnitsPerMetre, v.Y * UnitsPerMetre);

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
        body.Inner = World.CreateBody(ToMetres(at.Position), at.EulerAngles.z * Mathf.Deg2Rad, BodyType.Dynamic);
        body.Inner.Awake = !body.StartAsleep;
        Bodies.Add(body);
        Remember(body);
        body.From = body.To = PoseOf(body);
        body.Apply();
        Restart(body);
    }

    public static void Remove(Body body)
    {
        Bodies.Remove(body);
        foreach (var (collider, mirror) in Mirrors.ToArray())
            if (mirror.Owner == body) Mirrors.Remove(collider);
        if (body.Inner != null) World.Remove(body.Inner);
        body.Inner = null;
    }

    /// <summary>Puts interpolated bodies back where the simulation has them.</summary>
    public static void BeginSteps()
    {
        foreach (var body in Bodies)
            if (body.Interpolate && !MovedByCode(body)) Write(body, body.To);
    }

    public static void Step(float seconds)
    {
        if (Bodies.Count == 0 && Contacts.None && !Physics.Colliders2D.Exists(static c => c.IsTrigger)) return;
        MirrorColliders();
        foreach (var hinge in Hinges) hinge.Prepare();
        foreach (var body in Bodies) Read(body, seconds);
        World.Step(seconds);
        foreach (var body in Bodies) TakeResult(body);
        Contacts.Tell(World, Mirrors);
    }

    public static void EndSteps(float share)
    {
        foreach (var body in Bodies)
            if (body.Interpolate && body.Kind != BodyKind.Static && body.From != body.To && !MovedByCode(body))
                Write(body, new(Vector2.Lerp(body.From.Position, body.To.Position, share), Mathf.LerpUnclamped(body.From.Angle, body.To.Angle, share)));
    }

    private static void Restart(Body body) => (body.Velocity, body.AngularVelocity) = (body.Velocity, body.AngularVelocity);

    private static Body.Pose PoseOf(Body body) => new(ToWorld(body.Inner!.Position), body.Inner.Rotation * Mathf.Rad2Deg);

    /// <summary>Only the body's own values count: a moving parent does not carry it.</summary>
    private static bool MovedByCode(Body body) =>
        !body.Transform.LocalPosition.Equals(body.WrittenPosition) || !body.Transform.LocalRotation.Equals(body.WrittenRotation);

    private static void Remember(Body body) => (body.WrittenPosition, body.WrittenRotation) = (body.Transform.LocalPosition, body.Transform.LocalRotation);

    private static void Read(Body body, float seconds)
    {
        var inner = body.Inner!;
        if (MovedByCode(body) || body.Kind == BodyKind.Static)
        {
            inner.SetTransform(ToMetres(body.Transform.Position), body.Transform.EulerAngles.z * Mathf.Deg2Rad);
            Remember(body);
            body.To = PoseOf(body);
        }
        if (body.Aim is { } aim)
        {
            inner.LinearVelocity = ToMetres((aim - ToWorld(inner.Position)) / seconds);
            body.Aim = null;
            if (body.Kind == BodyKind.Kinematic) Stopping.Add(body);
        }
        if (body.Kind == BodyKind.Dynamic && body.GravityScale != 0 && inner.Awake)
            inner.ApplyForce(ToMetres(Physics.Gravity * (body.GravityScale * inner.Mass)));
    }

    private static readonly List<Body> Stopping = [];

    private static void TakeResult(Body body)
    {
        if (Stopping.Remove(body)) body.Inner!.LinearVelocity = new();
        if (body.Kind == BodyKind.Static || !body.Simulated) return;
        (body.From, body.To) = (body.To, PoseOf(body));
        Write(body, body.To);
    }

    private static void Write(Body body, Body.Pose pose)
    {
        var at = body.Transform;
        at.Position = new(pose.Position.x, pose.Position.y, at.Position.z);
        if (!body.FreezeRotation) at.Rotation = Quaternion.Euler(0, 0, pose.Angle);
        Remember(body);
    }

    private static void MirrorColliders()
    {
        foreach (var collider in Physics.Colliders2D)
        {
            if (!Mirrors.TryGetValue(collider, out var mirror)) Mirrors[collider] = mirror = new(collider);
            mirror.Follow();
        }
        foreach (var collider in Mirrors.Keys)
            if (!collider.Running) Gone.Add(collider);
        foreach (var collider in Gone)
        {
            Mirrors[collider].Drop();
            Mirrors.Remove(collider);
        }
        Gone.Clear();
    }

    /// <summary>The fixtures that stand for one collider, on its body or on a static one of their own.</summary>
    internal sealed class Mirror(Collider2D collider)
    {
        private int version = -1, revision = -1;
        private Seat seat;

        public Body? Owner { get; private set; }
        public nkast.Aether.Physics2D.Dynamics.Body? Home { get; private set; }
        public List<Fixture> Fixtures { get; } = [];

        /// <summary>By whatever moved it, since the step before.</summary>
        public bool Moved { get; private set; }

        public void Follow()
        {
            var owner = collider.Body is { Inner: not null } b ? b : null;
            var same = owner == Owner && revision == collider.Revision && Home != null;
            Moved = version != -1 && version != collider.Transform.Version;
            if (same && !Moved) return;
            version = collider.Transform.Version;
            revision = collider.Revision;
            var home = owner?.Transform ?? collider.Transform;
            var (origin, angle) = owner is { Inner: { } inner } && !MovedByCode(owner)
                ? (inner.Position, inner.Rotation)
                : (ToMetres(home.Position), home.EulerAngles.z * Mathf.Deg2Rad);
            var now = new Seat(collider.Shape, origin, angle);
            if (!same || !now.IsLike(seat)) Build(owner, now, origin, angle);
            else if (owner == null) Home!.SetTransform(origin, angle);
        }

        public void Drop()
        {
            if (Home == null) return;
            if (Owner == null) World.Remove(Home);
            else if (Home.World != null)
                foreach (var f in Fixtures) Home.Remove(f);
            Fixtures.Clear();
            Home = null;
        }

        private void Build(Body? owner, Seat now, Metres origin, float angle)
        {
            Drop();
            (Owner, seat) = (owner, now);
            var shape = collider.Shape;
            Home = owner?.Inner ?? World.CreateBody(origin, angle, BodyType.Static);
            Metres Local(Vector2 p) => ToLocal(ToMetres(p), origin, angle);
            if (shape.IsCircle) Add(new CircleShape(MathF.Max(shape.Radius / UnitsPerMetre, 0.001f), 1) { Position = Local(shape.Center) });
            else
                foreach (var path in shape.Paths)
                    foreach (var part in Convex([.. path.Select(Local)])) Add(new PolygonShape(part, 1));
            owner?.Apply();
        }

        private void Add(nkast.Aether.Physics2D.Collision.Shapes.Shape shape)
        {
            var fixture = new Fixture(shape)
            {
                Tag = collider,
                IsSensor = collider.IsTrigger,
                Friction = collider.Surface?.Friction ?? collider.Friction,
                Restitution = collider.Surface?.Bounce ?? collider.Bounce,
            };
            Home!.Add(fixture);
            Fixtures.Add(fixture);
        }

        /// <summary>The library takes convex parts of at most eight corners and some area.</summary>
        private static IEnumerable<Vertices> Convex(Vertices path)
        {
            if (!HasArea(path)) return [];
            path.ForceCounterClockWise();
            if (path.Count <= 8 && path.IsConvex()) return [path];
            // The one way that ends for every outline, also for one that crosses itself.
            return Triangulate.ConvexPartition(path, TriangulationAlgorithm.Earclip).Where(HasArea);
        }

        private static bool HasArea(Vertices path) => path.Count >= 3 && MathF.Abs(path.GetSignedArea()) is > 1e-6f and < 1e9f;
    }

    private static Metres ToLocal(Metres p, Metres origin, float angle)
    {
        var (sin, cos) = MathF.SinCos(-angle);
        var d = p - origin;
        return new(d.X * cos - d.Y * sin, d.X * sin + d.Y * cos);
    }

    /// <summary>A few points that tell whether a shape still sits the same on its body.</summary>
    private readonly struct Seat
    {
        private readonly Vector2 a, b, c;

        public Seat(WorldShape shape, Metres origin, float angle)
        {
            Vector2 Local(Vector2 p) => ToWorld(ToLocal(ToMetres(p), origin, angle));
            if (shape.IsCircle) (a, b) = (Local(shape.Center), new(shape.Radius, 0));
            else if (shape.Paths is [{ Length: > 2 } path, ..]) (a, b, c) = (Local(path[0]), Local(path[1]), Local(path[2]));
        }

        public bool IsLike(Seat o) => Near(a, o.a) && Near(b, o.b) && Near(c, o.c);
        private static bool Near(Vector2 a, Vector2 b) => (a - b).SqrMagnitude <= 1e-6f;
    }
}
