using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using nkast.Aether.Physics2D.Dynamics;
using Metres = nkast.Aether.Physics2D.Common.Vector2;
using SimulatedBody = nkast.Aether.Physics2D.Dynamics.Body;
using SimulatedShape = nkast.Aether.Physics2D.Collision.Shapes.Shape;

namespace Kelvo.Engine;

internal static partial class Simulation2D
{
    /// <summary>
    /// Keeps the library's fixtures for one collider. They belong to the collider's body, or to a static body made for them.
    /// </summary>
    internal sealed class Mirror(Collider2D collider)
    {
        /// <summary>The version of the collider's transform in the previous step, or −1 before the first step.</summary>
        private int version = -1;

        /// <summary>The revision of the collider that the fixtures were made from.</summary>
        private int revision = -1;

        /// <summary>How the shape sat on its body when the fixtures were made.</summary>
        private Seat seat;

        /// <summary>True when the collider has moved and the fixtures have not been moved yet.</summary>
        private bool outdated;

        /// <summary>The body that carried the collider when the fixtures were made, or null.</summary>
        public Body? Owner { get; private set; }

        /// <summary>The library's body that the fixtures belong to. Without an owner, this is a static body made for them.</summary>
        private SimulatedBody? Home { get; set; }
        private List<Fixture> Fixtures { get; } = [];

        /// <summary>True when the collider has moved since the previous step.</summary>
        public bool Moved { get; private set; }

        /// <summary>Brings the fixtures up to date before a step.</summary>
        public void Follow()
        {
            var newOwner = collider.Body is { Inner: not null } b ? b : null;
            Moved = version != -1 && version != collider.Transform.Version;
            version = collider.Transform.Version;
            // The fixtures of a trigger only add to the mass of its body, so a trigger without a body has none.
            if (collider.IsTrigger && newOwner == null)
            {
                Drop();
                return;
            }
            if (Moved) outdated = true;
            // Without bodies, nothing can run into the collider, and new fixtures would only make garbage. So they stay outdated until
            // there is a body.
            if (Bodies.Count == 0) return;
            var isBuilt = Home != null && newOwner == Owner && revision == collider.Revision;
            if (isBuilt && !outdated) return;
            var (origin, angle) = PlaceOf(newOwner);
            var now = new Seat(collider.Shape, origin, angle);
            if (!isBuilt || !now.IsLike(seat)) Build(newOwner, now, origin, angle);
            // The fixtures of an owner move with its body. Without an owner, the static body made for them is moved here.
            else if (newOwner == null) Move(Home!, origin, angle);
            outdated = false;
        }

        public void Drop()
        {
            if (Home == null) return;
            if (Owner == null) World.Remove(Home);
            // The body of an owner may have left the world before. It has lost its fixtures then.
            else if (Home.World != null)
                foreach (var f in Fixtures) Home.Remove(f);
            // Apply calculates the mass of the body again, now without these fixtures.
            Owner?.Apply();
            Fixtures.Clear();
            Home = null;
            Owner = null;
        }

        /// <summary>The place of the owner, or of the collider when it has no owner.</summary>
        private (Metres origin, float angle) PlaceOf(Body? owner)
        {
            if (owner == null) return PlaceOf(collider.Transform);
            // The inner body is still at the old place. Prepare moves it when all colliders are up to date.
            if (MovedByCode(owner)) return PlaceOf(owner.Transform);
            return (owner.Inner!.Position, owner.Inner.Rotation);
        }

        private static (Metres origin, float angle) PlaceOf(Transform t) => (ToMetres(t.Position), AngleOf(t));

        private void Build(Body? owner, Seat now, Metres origin, float angle)
        {
            Drop();
            Owner = owner;
            revision = collider.Revision;
            seat = now;
            var shape = collider.Shape;
            Home = owner?.Inner ?? World.CreateBody(origin, angle, BodyType.Static);
            Metres Local(Vector2 p) => ToLocal(ToMetres(p), origin, angle);
            if (shape.IsCircle)
            {
                const float smallestRadius = 0.001f;
                var radius = MathF.Max(shape.Radius / UnitsPerMetre, smallestRadius);
                Add(new CircleShape(radius, density: 1) { Position = Local(shape.Center) });
            }
            else
                foreach (var path in Solids())
                    foreach (var part in Convex([.. path.Select(Local)])) AddPolygon(part, shape.Radius / UnitsPerMetre);
            owner?.Apply();
        }

        /// <summary>The outlines to fill, in world space.</summary>
        private IEnumerable<Vector2[]> Solids()
        {
            if (collider is not CompositeCollider2D composite) return Solids(collider.Shape.Paths);
            var isHollow = composite.GeometryType == CompositeGeometry.Outlines;
            return isHollow ? composite.Shape.Paths.SelectMany(Sides) : composite.Parts.SelectMany(Solids);
        }

        /// <summary>
        /// The library cannot fill a shape with holes, and rounded bodies would sink into plain lines. So only the sides are filled.
        /// </summary>
        private static IEnumerable<Vector2[]> Solids(Vector2[][] paths) => paths.Length > 1 ? paths.SelectMany(Sides) : paths;

        /// <summary>The sides of an outline as thin rectangles.</summary>
        private static IEnumerable<Vector2[]> Sides(Vector2[] path)
        {
            const float halfWidth = 0.25f;
            for (var i = 0; i < path.Length; i++)
            {
                Vector2 a = WorldShape.CornerBefore(path, i), b = path[i];
                var across = new Vector2(a.y - b.y, b.x - a.x).Normalized * halfWidth;
                yield return [a - across, b - across, b + across, a + across];
            }
        }

        private void AddPolygon(Vertices corners, float edge)
        {
            var polygon = new PolygonShape(corners, density: 1);
            // The library gives every polygon a thin skin, and the rounded edge comes on top of it.
            polygon.Radius += edge;
            Add(polygon);
        }

        private void Add(SimulatedShape shape)
        {
            var surface = collider.Surface ?? Owner?.Surface;
            var fixture = new Fixture(shape)
            {
                Tag = collider,
                Friction = surface?.Friction ?? collider.Friction,
                Restitution = surface?.Bounce ?? collider.Bounce,
            };
            Home!.Add(fixture);
            // The class Contacts finds the overlaps of triggers without the library. A trigger's fixtures only add to the mass of the body.
            if (collider.IsTrigger) fixture.CollidesWith = Category.None;
            Fixtures.Add(fixture);
        }

        /// <summary>Cuts a path into parts that the library can use: convex, and with eight corners at most.</summary>
        private static IEnumerable<Vertices> Convex(Vertices path)
        {
            if (!HasUsableArea(path)) return [];
            path.ForceCounterClockWise();
            if (path.Count <= 8 && path.IsConvex()) return [path];
            // Ear clipping is the only algorithm that terminates for every outline, even a self-intersecting one.
            return Triangulate.ConvexPartition(path, TriangulationAlgorithm.Earclip).Where(HasUsableArea);
        }

        /// <summary>
        /// The library cannot use a path without area. A huge area is the result of faulty numbers, and slows every step down.
        /// </summary>
        private static bool HasUsableArea(Vertices path) => path.Count >= 3 && MathF.Abs(path.GetSignedArea()) is > 1e-6f and < 1e9f;
    }

    private static Metres ToLocal(Metres p, Metres origin, float angle)
    {
        var (sin, cos) = MathF.SinCos(-angle);
        var d = p - origin;
        return new(d.X * cos - d.Y * sin, d.X * sin + d.Y * cos);
    }

    /// <summary>
    /// Three points of a shape, as seen from its body. While the three points stay the same, the shape has kept its place on the body and
    /// its size. For a circle, these are its centre and a point that stands for its radius.
    /// </summary>
    private readonly struct Seat
    {
        private readonly Vector2 a, b, c;

        public Seat(WorldShape shape, Metres origin, float angle)
        {
            Vector2 Local(Vector2 p) => ToUnits(ToLocal(ToMetres(p), origin, angle));
            if (shape.IsCircle)
            {
                a = Local(shape.Center);
                b = new(shape.Radius, 0);
            }
            else if (shape.Paths is [{ Length: > 2 } path, ..])
            {
                a = Local(path[0]);
                b = Local(path[1]);
                c = Local(path[2]);
            }
        }

        public bool IsLike(Seat o) => Near(a, o.a) && Near(b, o.b) && Near(c, o.c);
        private static bool Near(Vector2 a, Vector2 b) => (a - b).SqrMagnitude <= 1e-6f;
    }
}
