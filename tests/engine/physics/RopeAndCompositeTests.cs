/*
 * Checks hinges, bodies and composite colliders by building small scenes in code, stepping the
 * headless host and comparing where things come to rest. Each test creates its objects, lets
 * Host.Step or Host.StepSeconds run the simulation, and then reads transforms, velocities, path
 * counts or point queries. Expected values follow from the sizes in the scene, with a tolerance
 * for what the solver leaves over, so changing a size or position means working out the assertions
 * again.
 */
namespace Kelvo.Engine.Tests;

public sealed class RopeAndCompositeTests : HeadlessTest
{
    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 20)]
    [InlineData(false, 1)]
    [InlineData(false, 20)]
    public void A_rope_swings_down_and_keeps_its_length(bool withColliders, float mass)
    {
        const int length = 45;
        List<Body> links = [];
        for (var i = 0; i < 12; i++)
        {
            var o = new SceneObject("Link");
            o.Transform.Position = new((i + 0.5f) * length, 0);
            if (withColliders) o.AddComponent<BoxCollider2D>().Size = new(length, 10);
            var body = o.AddComponent<Body>();
            body.Mass = mass;
            body.GravityScale = 100;
            var hinge = o.AddComponent<Hinge>();
            hinge.Anchor = new(-length / 2f, 0);
            // For the first link LastOrDefault gives null, so its hinge holds to the world instead
            // of a body. Its anchor lies at 22.5 - 22.5 = 0, which hangs the whole rope from the
            // origin.
            hinge.ConnectedBody = links.LastOrDefault();
            links.Add(body);
        }

        float longest = 0, lowest = 0;
        for (var frame = 0; frame < 300; frame++)
        {
            Host.Step();
            // The rope hangs from the origin, so the magnitude of its free end is the distance it
            // spans.
            var end = links[^1].Transform.TransformPoint(new(length / 2f, 0));
            longest = MathF.Max(longest, end.Magnitude);
            lowest = MathF.Min(lowest, end.y);
        }

        // Twelve links of 45 make 540. The upper bound catches hinges that stretch, and the second
        // range proves that the rope really swung almost straight down.
        Assert.InRange(longest, 530, 555);
        Assert.InRange(lowest, -555, -500);
    }

    [Fact]
    public void A_thing_that_is_moved_and_then_hung_up_hangs_by_its_anchor()
    {
        var weight = new SceneObject("Weight");
        weight.AddComponent<Body>();
        weight.Transform.Position = new(0, -65);
        // The hinge has no connected body, so its connected anchor is a point in the world. The
        // body must be pulled up from -65 to -20, although it was moved after it was made.
        weight.AddComponent<Hinge>(hinge =>
        {
            hinge.AutoAnchor = false;
            hinge.ConnectedAnchor = new(0, -20);
        });
        Host.StepSeconds(2);
        Assert.Equal(-20, weight.Transform.Position.y, 0.5f);
    }

    [Fact]
    public void Links_that_grow_hang_together_and_follow_their_hook()
    {
        var hook = new SceneObject("Hook").AddComponent<Body>();
        hook.Kind = BodyKind.Static;
        var upper = AddLink(hook, -50);
        var lower = AddLink(upper, -150);
        // Steps of 0.125 are exact in binary, so the ninth pass reaches a size of exactly 1. At
        // size 0 the anchor coincides with the link's centre; at full size it lies 50 above, and
        // the hinge has to follow that change.
        for (var size = 0f; size <= 1; size += 0.125f)
        {
            upper.Transform.LocalScale = Vector3.One * size;
            lower.Transform.LocalScale = Vector3.One * size;
            Host.Step(2);
        }
        Host.StepSeconds(2);
        // The upper link spans 0 to -100, so the lower one, hung by its top, has its centre at
        // -150.
        Assert.Equal(-150, lower.Transform.Position.y, 1f);

        hook.Transform.Position = new(30, 0);
        Host.StepSeconds(9);
        Assert.Equal(30, upper.Transform.TransformPoint(new(0, 50)).x, 1f);
        // Only the upper link's top is fixed to the hook; the lower link may still be swinging a
        // little, hence the wider tolerance.
        Assert.Equal(30, lower.Transform.Position.x, 20f);

        static Body AddLink(Body above, float y)
        {
            var link = new SceneObject("Link");
            link.Transform.Position = new(0, y);
            link.Transform.LocalScale = Vector3.Zero;
            var body = link.AddComponent<Body>();
            body.GravityScale = 100;
            body.AngularDrag = 2;
            var hinge = link.AddComponent<Hinge>();
            hinge.Anchor = new(0, 50);
            hinge.ConnectedBody = above;
            return body;
        }
    }

    [Fact]
    public void A_body_without_a_collider_has_its_mass()
    {
        var body = new SceneObject("Link").AddComponent<Body>();
        body.Mass = 4;
        body.AddImpulse(new(100, 0));
        // An impulse of 100 on a mass of 4 gives a speed of 25, with no step needed.
        Assert.Equal(25, body.Velocity.x, 0.001f);
    }

    [Theory]
    [InlineData(CompositeGeometry.Outlines, 0)]
    [InlineData(CompositeGeometry.Polygons, 0)]
    [InlineData(CompositeGeometry.Outlines, 30)]
    [InlineData(CompositeGeometry.Polygons, 30)]
    public void A_composite_unites_its_parts_follows_them_and_carries_bodies(CompositeGeometry geometry, float edge)
    {
        var wall = new SceneObject("Wall");
        var whole = wall.AddComponent<CompositeCollider2D>();
        whole.GeometryType = geometry;
        whole.EdgeRadius = edge;
        whole.Body!.Kind = BodyKind.Static;
        // The tiles span -50 to 50, 30 to 130 and 130 to 230. The first two overlap and the last
        // two merely touch, yet all three must become a single path.
        var tiles = Array.ConvertAll([0, 80, 180], x =>
        {
            var tile = Child(wall, "Tile").AddComponent<BoxCollider2D>();
            tile.Size = new(100, 100);
            tile.UsedByComposite = true;
            tile.Transform.Position = new(x, 0);
            return tile;
        });
        var cushion = new SceneObject("Cushion");
        cushion.Transform.Position = new(40, 200);
        cushion.AddComponent<BoxCollider2D>(box =>
        {
            box.Size = new(20, 20);
            box.EdgeRadius = 10;
        });
        cushion.AddComponent<Body>().GravityScale = 100;

        Host.StepSeconds(2);
        Assert.Equal(1, whole.PathCount);
        // This point lies inside two tiles, but only the composite may answer for it.
        Assert.Equal([whole], Physics.At(new(40, 0)));
        // The wall's top is at 50 and the cushion reaches 10 + 10 below its centre, which gives
        // 70. The composite's edge radius lifts it further, to 100 for a radius of 30.
        Assert.Equal(70 + edge, cushion.Transform.Position.y, 3f);

        tiles[2].Transform.Position = new(400, 0);
        Host.Step();
        Assert.Equal(2, whole.PathCount);

        // In manual mode the shape stays as last built, so it still covers x = 400 after the tile
        // has gone back to 180.
        whole.GenerationType = CompositeGeneration.Manual;
        tiles[2].Transform.Position = new(180, 0);
        Host.Step();
        Assert.True(whole.Contains(new(400, 0)));

        whole.Enabled = false;
        // The tile itself now covers x = 200. Nothing is found there, because a tile used by a
        // composite does not collide on its own even while the composite is off.
        Assert.Empty(Physics.At(new(200, 0)));
        Host.StepSeconds(1);
        Assert.InRange(cushion.Transform.Position.y, -1000, -100);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(CompositeGeometry.Outlines)]
    [InlineData(CompositeGeometry.Polygons)]
    public void A_ring_keeps_its_hole_in_a_composite(CompositeGeometry geometry)
    {
        var whole = new SceneObject("Wall").AddComponent<CompositeCollider2D>();
        whole.GeometryType = geometry;
        whole.Body!.Kind = BodyKind.Static;
        Child(whole.SceneObject, "Ring").AddComponent<PolygonCollider2D>(ring =>
        {
            // Both squares run the same way round, so the hole cannot depend on opposite winding.
            ring.Paths = [Square(200), Square(100)];
            ring.UsedByComposite = true;
        });
        var ball = new SceneObject("Ball").AddComponent<CircleCollider2D>(circle => circle.Radius = 10);
        ball.SceneObject.AddComponent<Body>().GravityScale = 50;

        Host.StepSeconds(2);
        // The ball starts inside the hole and lands on its floor at -100, with its centre one
        // radius higher.
        Assert.Equal(-90, ball.Transform.Position.y, 3f);
        Assert.False(whole.Contains(Vector2.Zero));

        static Vector2[] Square(float half) => [new(-half, -half), new(half, -half), new(half, half), new(-half, half)];
    }

    /// <summary>
    /// The tile's outline lies at 50 from the centre. A dot of radius 10 at x = 0 misses it, one at
    /// 45 reaches 55 and crosses it, and one of radius 200 encloses it. Polygons are solid, so
    /// there the small dot in the middle counts as well.
    /// </summary>
    [Theory]
    [InlineData(CompositeGeometry.Polygons, 0, 10, true)]
    [InlineData(CompositeGeometry.Outlines, 0, 10, false)]
    [InlineData(CompositeGeometry.Outlines, 45, 10, true)]
    [InlineData(CompositeGeometry.Outlines, -45, 10, true)]
    [InlineData(CompositeGeometry.Outlines, 0, 200, true)]
    public void A_trigger_notices_a_hollow_composite_only_by_its_outline(CompositeGeometry geometry, float x, float radius, bool noticed)
    {
        var whole = new SceneObject("Wall").AddComponent<CompositeCollider2D>();
        whole.GeometryType = geometry;
        whole.Body!.Kind = BodyKind.Static;
        Child(whole.SceneObject, "Tile").AddComponent<BoxCollider2D>(tile =>
        {
            tile.Size = new(100, 100);
            tile.UsedByComposite = true;
        });
        var trigger = new SceneObject("Dot").AddComponent<CircleCollider2D>(dot =>
        {
            dot.Radius = radius;
            dot.IsTrigger = true;
        });
        trigger.Transform.Position = new(x, 0);
        List<Collider2D> met = [];
        trigger.Entered += met.Add;
        Host.Step(3);
        Assert.Equal(noticed ? [whole] : [], met);
    }
}
