/*
 * Builds small scenes in code, lets time pass and checks where things end up, what rays hit and
 * which contacts are told. Shape and ray tests ask right after the setup, without a step. Tests of
 * flat bodies advance with Host.Step, where sixty steps make one second, so a gravity scale of 100
 * gives a fall of about 981 units per second squared. Tests of ballistic bodies mostly call
 * BallisticBody.StepAll with the seconds to pass. Contacts reach the private scripts at the end of
 * each path, which record them or change the scene in the middle of a step.
 */
namespace Kelvo.Engine.Tests;

public sealed class PhysicsTests : HeadlessTest
{
    /// <summary>
    /// Keeps contacts in the order in which they are told, so a test can check order and number as
    /// well as names. The words tell the callbacks apart: "deep" stands for the 3D trigger, the
    /// others for the 2D ones.
    /// </summary>
    private sealed class Listener : Script
    {
        public readonly List<string> Heard = [];
        private void OnTriggerEnter2D(Collider2D other) => Heard.Add("enter " + other.Name);
        private void OnTriggerExit2D(Collider2D other) => Heard.Add("exit " + other.Name);
        private void OnCollisionEnter2D(Collider2D other) => Heard.Add("hit " + other.Name);
        private void OnTriggerEnter(Collider other) => Heard.Add("deep " + other.Name);
    }

    private static T Make<T>(string name, Vector3 at) where T : Component
    {
        var o = new SceneObject(name);
        // The object is placed before the component is added, so the component starts out at its
        // final position.
        o.Transform.Position = at;
        return o.AddComponent<T>();
    }

    [Fact]
    public void Flat_colliders_answer_right_after_a_change()
    {
        var box = Make<BoxCollider2D>("Box", new(100, 0, 0));
        box.Size = new(20, 10);
        Assert.True(box.Contains(new(109, 4)));
        Assert.False(box.Contains(new(111, 4)));
        box.Transform.LocalScale = new(2, 1, 1);
        box.Transform.LocalEulerAngles = new(0, 0, 90);
        // Scaled to 40 by 10 and then turned by 90 degrees, the box reaches 20 up and only 5
        // sideways. So 19 above the centre lies inside and 9 beside it lies outside, with no step
        // in between.
        Assert.True(box.Contains(new(100, 19)));
        Assert.False(box.Contains(new(109, 0)));
        Assert.Equal(40, box.Bounds.Size.y, 1e-3f);

        var ring = Make<PolygonCollider2D>("Ring", default);
        // The second path lies inside the first and cuts a hole: x = 7 is in the band between 5
        // and 10, while the centre is in the hole.
        ring.Paths = [[new(-10, -10), new(10, -10), new(10, 10), new(-10, 10)], [new(-5, -5), new(5, -5), new(5, 5), new(-5, 5)]];
        Assert.True(ring.Contains(new(7, 0)));
        Assert.False(ring.Contains(new(0, 0)));
    }

    [Theory]
    [InlineData("SpriteRenderer")]
    [InlineData("MeshFilter")]
    [InlineData("SkinnedMeshRenderer")]
    [InlineData("RichText")]
    [InlineData("Image")]
    public void A_collider_fits_whatever_its_object_shows(string shown)
    {
        var o = new SceneObject();
        o.AddComponent<Rectangle>().SizeDelta = new(80, 40);
        // The content must be there before the collider is added below, since that is when the
        // size is read. Image needs no case, as it has the rectangle of 80 by 40. The width of the
        // text depends on its font, hence the loose limits at the end.
        switch (o.AddComponent(shown))
        {
            case SpriteRenderer sprite: sprite.Sprite = new Texture(80, 40); break;
            case MeshFilter filter: filter.SharedMesh = Mesh.Quad(80, 40); break;
            case SkinnedMeshRenderer skinned: skinned.SharedMesh = Mesh.Quad(80, 40); break;
            case RichText caption: caption.Text = "WWWWWWW"; break;
        }
        var size = o.AddComponent<BoxCollider2D>().Size;
        Assert.True(size is { x: > 60, y: > 20 }, $"{size}");
    }

    [Fact]
    public void A_body_that_is_not_simulated_rides_on_its_parent_and_goes_on_from_there()
    {
        var body = Make<Body>("Load", default);
        var lift = new SceneObject("Lift").Transform;
        body.Transform.SetParent(lift);
        Host.Step(10);
        body.IsKinematic = true;
        body.Simulated = false;
        body.Velocity = Vector2.Zero;
        // The body has fallen for ten steps by now, so its place below the lift is not zero. This
        // distance must survive both the ride and the return to simulation; a body that went on
        // from its old simulated place would jump back down by 300.
        var seat = body.Transform.LocalPosition.y;
        lift.Position = new(0, 300, 0);
        Host.Step(10);
        Assert.Equal(300 + seat, body.Transform.Position.y, 0.01f);
        body.Simulated = true;
        Host.Step(10);
        Assert.Equal(300 + seat, body.Transform.Position.y, 0.01f);
    }

    [Fact]
    public void A_kinematic_body_goes_its_own_way_below_a_parent_that_swings()
    {
        var body = Make<Body>("Weight", default);
        body.Kind = BodyKind.Kinematic;
        body.Velocity = new(100, 0);
        var rope = new SceneObject("Rope").Transform;
        body.Transform.SetParent(rope);
        for (var degrees = 1; degrees <= 60; degrees++)
        {
            rope.LocalEulerAngles = new(0, 0, degrees);
            Host.Step();
        }
        Host.Step(60);
        // The 60 steps in the loop and the 60 after it are two seconds at 100 units per second. If
        // the rope carried the body along, its path would bend and its world rotation would not
        // stay at zero.
        Assert.Equal(200, body.Transform.Position.x, 3f);
        Assert.Equal(0, body.Transform.Rotation.z, 1e-3f);
    }

    [Fact]
    public void A_static_body_rides_on_its_parent()
    {
        var body = Make<Body>("Step", default);
        body.Kind = BodyKind.Static;
        var lift = new SceneObject("Lift").Transform;
        body.Transform.SetParent(lift);
        Host.Step(10);
        lift.Position = new(0, 300, 0);
        Host.Step(10);
        // Unlike the kinematic body above, a static one takes over the movement of its parent
        // although it is simulated.
        Assert.Equal(300, body.Transform.Position.y, 0.01f);
    }

    [Fact]
    public void Rays_in_the_plane_hit_the_nearest_first()
    {
        // The farther object is made first, so the order of creation can't yield the right answer
        // by chance.
        Make<CircleCollider2D>("Far", new(50, 0, 0)).Radius = 5;
        Make<BoxCollider2D>("Near", new(20, 0, 0)).Size = new(4, 4);
        Assert.True(Physics.Raycast(new Vector2(0, 0), new(1, 0), out RayHit2D hit));
        Assert.Equal(("Near", 18f), (hit.SceneObject.Name, hit.Distance));
        var all = Physics.RaycastAll(new(0, 0), new(3, 0));
        // The front of the box is at 20 - 2 = 18 and that of the circle at 50 - 5 = 45. The
        // direction has a length of 3 here, yet distances come in world units and not in multiples
        // of it. A ray of length 17 therefore ends just before the box.
        Assert.Equal([18f, 45f], all.Select(h => h.Distance));
        Assert.False(Physics.Raycast(new Vector2(0, 0), new(1, 0), out RayHit2D _, length: 17));
        Assert.False(Physics.Raycast(new Vector2(0, 0), new(0, 1), out RayHit2D _));
    }

    [Fact]
    public void A_scene_ray_takes_the_nearest_then_deep_before_flat_then_what_lies_above()
    {
        Ray ray = new(new(0, 0, -100), Vector3.Forward);
        Make<BoxCollider2D>("Under", default).Size = new(10, 10);
        Make<BoxCollider2D>("Over", default).Size = new(10, 10);
        Assert.True(Physics.Raycast(ray, out var hit));
        // Both boxes lie at the same depth, so the one made later wins.
        Assert.Equal("Over", hit.SceneObject.Name);

        // With its centre at 5 and a depth of 10, the front face lies at z = 0, level with the
        // flat boxes. The distances are equal, and only the rule that deep goes before flat
        // decides.
        var deep = Make<BoxCollider>("Deep", new(0, 0, 5));
        deep.Size = new(10, 10, 10);
        Assert.True(Physics.Raycast(ray, out hit));
        Assert.Equal("Deep", hit.SceneObject.Name);

        deep.Enabled = false;
        Assert.True(Physics.Raycast(ray, out hit) && hit.SceneObject.Name == "Over");
        // A ray through the scene passes over a disabled collider, but a collider that is asked
        // directly still answers.
        Assert.True(deep.Raycast(ray, 1000, out _));
        Assert.False(Physics.Raycast(ray, out _, layers: 1 << 3));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(6, false)]
    public void A_flattened_object_is_hit_from_the_front(float x, bool hits)
    {
        var box = Make<BoxCollider>("Flat", new(0, 0, 20));
        box.Size = new(10, 10, 0);
        // Size and scale are both zero in depth. Such a scale has no inverse, so a ray can't
        // simply be carried into the space of the box. The front still counts at z = 20, which is
        // 120 from the start of the ray.
        box.Transform.LocalScale = new(1, 1, 0);
        Assert.Equal(hits, Physics.Raycast(new(new(x, 0, -100), Vector3.Forward), out var hit));
        if (hits) Assert.Equal(120, hit.Distance);
    }

    [Fact]
    public void A_box_of_negative_size_counts_like_one_of_positive_size()
    {
        var box = Make<BoxCollider>("Mirrored", default);
        // The box still covers x from -5 to 5, so x = 4 must be inside. Bounds whose minimum lay
        // above their maximum would miss it.
        box.Size = new(-10, 10, 10);
        Assert.True(box.Bounds.Intersects(new(new(4, 0, 0), Vector3.One)));
        Assert.True(box.Raycast(new(new(4, 0, -100), Vector3.Forward), 1000, out _));
    }

    [Theory]
    [InlineData(0, 0, 95f)]
    [InlineData(0, 14, 95f)]
    [InlineData(0, 19, 97f)]
    [InlineData(6, 0, null)]
    public void Capsules_have_round_ends(float x, float y, float? distance)
    {
        // The straight part ends at 40 / 2 - 5 = 15. Up to there the front is at z = -5, which
        // gives 95. At y = 19 the ray is 4 above the centre of the cap, where the surface is only
        // 3 deep, since 25 - 16 = 9, which gives 97. At x = 6 the ray passes beside the radius of
        // 5.
        var capsule = Make<CapsuleCollider>("C", default);
        capsule.Radius = 5;
        capsule.Height = 40;
        var hits = capsule.Raycast(new(new(x, y, -100), Vector3.Forward), 1000, out var hit);
        Assert.Equal(distance != null, hits);
        if (distance is { } expected) Assert.Equal(expected, hit.Distance, 1e-2f);
    }

    [Fact]
    public void Bodies_fall_land_and_tell()
    {
        var floor = Make<BoxCollider2D>("Floor", new(0, -200, 0));
        floor.Size = new(1000, 20);
        var ball = Make<CircleCollider2D>("Ball", default);
        ball.Radius = 20;
        ball.SceneObject.AddComponent<Listener>();
        var body = ball.SceneObject.AddComponent<Body>();
        body.GravityScale = 100;
        Host.Step(6);
        // Six steps are a tenth of a second, in which the ball falls about 4.9.
        Assert.InRange(ball.Transform.Position.y, -10, -1);
        Host.Step(180);
        // The top of the floor is at -190, and the radius of 20 puts the resting ball at -170.
        Assert.InRange(ball.Transform.Position.y, -172, -168);
        Assert.Contains("hit Floor", ball.GetComponent<Listener>()!.Heard);
        // A position written to the transform must win over the one the simulation holds, or the
        // ball would be back on the floor after the next step.
        ball.Transform.Position = new(0, 300, 0);
        Host.Step(2);
        Assert.InRange(ball.Transform.Position.y, 290, 301);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(1)]
    public void A_rounded_box_lies_on_its_edge(float width)
    {
        Make<BoxCollider2D>("Floor", new(0, -100, 0)).Size = new(2000, 20);
        var box = Make<BoxCollider2D>("Box", default);
        box.Size = new(width, 1);
        box.EdgeRadius = 40;
        box.SceneObject.AddComponent<Body>().GravityScale = 100;
        Host.StepSeconds(3);
        // The edge radius adds to the box on each side: half the height plus 40 is 40.5 above the
        // floor's top at -90, so about -50. A width of 1 leaves almost nothing but the rounding,
        // and must lie just as high.
        Assert.Equal(-50, box.Transform.Position.y, 2f);
    }

    [Theory]
    [InlineData(0, -80)]
    [InlineData(200, 120)]
    public void A_ball_lies_in_a_frame_or_on_it(float from, float end)
    {
        Make<BoxCollider2D>("Floor", new(0, -160, 0)).Size = new(2000, 20);
        var frame = Make<PolygonCollider2D>("Frame", default);
        // The frame stands on the floor's top at -150 from the start. A ball that begins in the
        // hole lands on the inner edge at -100 + 20 = -80, and one from above on the outer edge at
        // 100 + 20 = 120. A body must therefore keep the hole open and not fill it.
        frame.Paths = [[new(-150, -150), new(150, -150), new(150, 100), new(-150, 100)],
            [new(-100, -100), new(100, -100), new(100, 50), new(-100, 50)]];
        frame.SceneObject.AddComponent<Body>().GravityScale = 100;
        var ball = Make<CircleCollider2D>("Ball", new(0, from, 0));
        ball.Radius = 20;
        ball.SceneObject.AddComponent<Body>().GravityScale = 100;
        Host.StepSeconds(3);
        Assert.Equal(end, ball.Transform.Position.y, 3f);
    }

    [Fact]
    public void A_box_in_a_mirrored_group_lands_flat()
    {
        Make<BoxCollider2D>("Floor", new(0, -100, 0)).Size = new(2000, 20);
        var group = new SceneObject("Group");
        group.Transform.LocalScale = new(-1, 1, 1);
        var box = Child(group, "Box").AddComponent<BoxCollider2D>();
        box.Size = new(50, 30);
        box.Transform.Rotation = Quaternion.Euler(0, 0, 20);
        box.SceneObject.AddComponent<Body>().GravityScale = 30;
        Host.StepSeconds(5);
        Assert.Equal(-75, box.Transform.Position.y, 2f);
        // At the first tilt of 20 degrees the bounds would be about 45 high, so 30 shows that the
        // box has come to lie flat in spite of the mirrored parent.
        Assert.Equal(30, box.Bounds.Size.y, 1f);
    }

    [Fact]
    public void A_figure_that_is_turned_round_goes_on_facing_that_way_while_it_falls()
    {
        var slope = Make<BoxCollider2D>("Slope", new(0, -100, 0));
        slope.Size = new(400, 20);
        slope.Transform.LocalEulerAngles = new(0, 0, 20);
        var figure = Make<BoxCollider2D>("Figure", default);
        figure.Size = new(60, 60);
        figure.Transform.LocalEulerAngles = new(0, 180, 0);
        figure.SceneObject.AddComponent<Body>().GravityScale = 100;
        Host.Step(45);
        // The half turn makes Right.x -1, and leaning on the slope brings it to about -cos 20 =
        // -0.94. Forward.z must stay at -1: if the step wrote back only the turn in the plane, the
        // figure would face the front again.
        Assert.InRange(figure.Transform.Right.x, -0.99f, -0.8f);
        Assert.Equal(-1, figure.Transform.Forward.z, 1e-3f);
    }

    [Fact]
    public void What_replaces_a_thing_is_not_pushed_away_by_it()
    {
        var old = Make<BoxCollider2D>("Old", default);
        old.Size = new(60, 60);
        old.SceneObject.AddComponent<Body>().GravityScale = 0;
        Host.Step(2);
        // The copy overlaps the old box by 50 of its 60 units. The old one has to leave the
        // simulation before the next step, or the overlap would push the copy away from x = 10.
        var next = EngineObject.Clone(old.SceneObject);
        next.Transform.Position = new(10, 0);
        EngineObject.Destroy(old.SceneObject);
        Host.Step(30);
        Assert.Equal(10, next.Transform.Position.x, 1e-3f);
    }

    [Fact]
    public void A_force_holds_for_one_step_so_a_fall_follows_gravity()
    {
        var falling = Make<Body>("Falling", default);
        falling.GravityScale = 100;
        var pushed = Make<Body>("Pushed", default);
        pushed.GravityScale = 0;
        pushed.SceneObject.AddComponent<ConstantForce>().Force = new(600, 0);
        Host.Step(60);
        Assert.Equal(-981, falling.Velocity.y, 25f);
        Assert.Equal(-490, falling.Transform.Position.y, 25f);
        // A force of 600 adds 10 to the speed in each step, which makes 600 in a second. If forces
        // were not cleared after a step they would pile up, and the sum would be 10 * 1830 =
        // 18300.
        Assert.Equal(600, pushed.Velocity.x, 15f);
    }

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(0, 3, 0)]
    [InlineData(0, 0, 3)]
    public void A_body_falls_at_its_full_speed_while_code_moves_it_sideways_or_in_depth_or_turns_it(float x, float z, float degrees)
    {
        var free = Make<Body>("Free", new(500, 0)).Transform;
        var moved = Make<Body>("Moved", default).Transform;
        // Below such a parent, the moves are rounded.
        var group = new SceneObject("Group").Transform;
        group.Position = new(37.3f, 211.7f);
        group.LocalScale *= 0.73f;
        moved.SetParent(group);
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            moved.Position += new Vector3(x, 0, z);
            moved.Rotate(new(0, 0, degrees));
        }
        // Each move writes the whole position, including a height that has gone through the
        // parent's scale and back. The simulation must not take that for a new height or lose its
        // speed over it, so the fall is compared with a body that nobody touches.
        Assert.Equal(free.Position.y, moved.Position.y, 0.5f);
        Assert.Equal(60 * x, moved.Position.x, 0.01f);
        Assert.Equal(60 * degrees, moved.EulerAngles.z, 0.1f);
    }

    [Fact]
    public void A_body_whose_collider_lies_beside_its_origin_falls_without_turning()
    {
        var box = Make<BoxCollider2D>("Box", default);
        box.Size = new(60, 60);
        box.Offset = new(40, 0);
        box.SceneObject.AddComponent<Body>().GravityScale = 100;
        // The force has to act at the centre of mass, 40 beside the origin. Acting at the origin,
        // it would turn the body. Gravity less this force leaves 681, so about 340 of fall in one
        // second.
        box.SceneObject.AddComponent<ConstantForce>().Force = new(0, 300);
        Host.Step(60);
        Assert.Equal(0, box.Transform.Rotation.z, 1e-3f);
        Assert.InRange(box.Transform.Position.y, -400, -300);
    }

    [Fact]
    public void A_body_that_is_added_in_the_frame_in_which_the_old_one_is_destroyed_stays()
    {
        var ball = new SceneObject("Ball");
        ball.AddComponent<Body>();
        EngineObject.Destroy(ball.GetComponent<Body>());
        // The new body arrives while the old one is still being removed. The removal must take
        // only the old one and leave the new one attached after the step.
        var body = ball.AddComponent<Body>();
        Host.Step();
        Assert.Equal([body], ball.GetComponents<Body>());
    }

    [Fact]
    public void A_sleeping_body_wakes_when_it_may_not_sleep_any_more()
    {
        var body = new SceneObject("Ball").AddComponent<Body>();
        body.Sleep();
        // The setting alone has to wake the body; no step runs before the check.
        body.NeverSleeps = true;
        Assert.True(body.Inner!.Awake);
    }

    [Fact]
    public void A_sleeping_body_wakes_when_its_gravity_changes()
    {
        var hanging = Make<Body>("Hanging", default);
        hanging.GravityScale = 0;
        // Two seconds without any movement let the body fall asleep, so that the change of its
        // gravity scale has to wake it. Half a second of fall is then about 120, well past the
        // limit of 50.
        Host.Step(120);
        hanging.GravityScale = 100;
        Host.Step(30);
        Assert.True(hanging.Transform.Position.y < -50);

        Make<BoxCollider2D>("Floor", new(500, -60, 0)).Size = new(400, 20);
        var resting = Make<CircleCollider2D>("Resting", new(500, -30, 0));
        resting.Radius = 20;
        resting.SceneObject.AddComponent<Body>().GravityScale = 100;
        Host.Step(180);
        // This changes the gravity of the whole world and not a property of the body, which must
        // wake nevertheless. The pull of 9 * 100 sideways moves it by about 110 in half a second.
        Physics.Gravity = new(9, 0);
        Host.Step(30);
        Assert.True(resting.Transform.Position.x > 550);
    }

    [Theory]
    [InlineData("Ball", 300)]
    [InlineData("Floor", -200)]
    public void A_resting_body_falls_when_it_is_lifted_or_loses_its_floor(string moved, float distance)
    {
        Make<BoxCollider2D>("Floor", new(0, -60, 0)).Size = new(400, 20);
        var ball = Make<CircleCollider2D>("Ball", new(0, -30, 0));
        ball.Radius = 20;
        ball.SceneObject.AddComponent<Body>().GravityScale = 100;
        Host.Step(180);
        Host.Find(moved).Transform.Position += new Vector3(0, distance, 0);
        // The start is read after the move, so that lifting the ball does not itself count. Twenty
        // steps of free fall make about 54, more than the 30 asked for, while a ball that slept on
        // would not move at all.
        var start = ball.Transform.Position.y;
        Host.Step(20);
        Assert.True(ball.Transform.Position.y < start - 30);
    }

    [Fact]
    public void A_body_keeps_its_speed_while_it_is_hidden()
    {
        var sled = new SceneObject("Sled");
        sled.SetActive(false);
        var body = sled.AddComponent<Body>();
        body.GravityScale = 0;
        // Without drag the turning speed has no reason to change, so any loss comes from hiding
        // the body.
        body.AngularDrag = 0;
        body.Velocity = new(100, 0);
        body.AngularVelocity = 90;
        sled.SetActive(true);
        Host.Step(30);
        sled.SetActive(false);
        Host.Step(30);
        sled.SetActive(true);
        Host.Step(30);
        Assert.Equal(100, body.Velocity.x, 0.01f);
        Assert.Equal(90, body.AngularVelocity, 0.01f);
        // Only the two visible half seconds count: 30 + 30 steps at 100 units per second make 100.
        // The speeds were set while the object was inactive and must hold from then on.
        Assert.Equal(100, sled.Transform.Position.x, 5f);
    }

    [Fact]
    public void Odd_shapes_and_numbers_stop_no_step()
    {
        // A fixed seed gives the same outlines in each run, so a failure can be repeated.
        Rng.Seed(1);
        for (var i = 0; i < 40; i++)
        {
            // Outlines that cross themselves, as children draw them.
            var scribble = Make<PolygonCollider2D>("Scribble", new(i * 50, 0, 0));
            scribble.Points = [.. Enumerable.Range(0, 20).Select(_ => Rng.InsideCircle(60))];
            scribble.SceneObject.AddComponent<Body>();
        }
        var lost = Make<BoxCollider2D>("Lost", default);
        // A speed that is no number and a size without end would spread through positions and
        // contacts. The check at the end asks that the position stays finite.
        lost.SceneObject.AddComponent<Body>().Velocity = new(float.NaN, 0);
        lost.Size = new(float.PositiveInfinity, 1);
        Host.Step(5);
        Assert.True(float.IsFinite(lost.Transform.Position.x));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Triggers_notice_what_is_moved_by_its_transform(bool hasBody)
    {
        var zone = Make<BoxCollider2D>("Zone", default);
        zone.Size = new(50, 50);
        zone.IsTrigger = true;
        var listener = zone.SceneObject.AddComponent<Listener>();
        var hand = Make<CircleCollider2D>("Hand", new(200, 0, 0));
        if (hasBody) hand.SceneObject.AddComponent<Body>().Kind = BodyKind.Kinematic;
        Host.Step(3);
        // The hand starts outside and nothing may be heard yet, so the enter that follows comes
        // from the move alone. It must be noticed with a kinematic body as well as with no body at
        // all.
        Assert.Empty(listener.Heard);
        hand.Transform.Position = default;
        Host.Step(3);
        hand.Transform.Position = new(200, 0, 0);
        Host.Step(3);
        Assert.Equal(["enter Hand", "exit Hand"], listener.Heard);
    }

    [Fact]
    public void A_trigger_notices_a_collider_that_is_carried_by_its_parent()
    {
        var zone = Make<BoxCollider2D>("Zone", default);
        zone.Size = new(50, 50);
        zone.IsTrigger = true;
        var listener = zone.SceneObject.AddComponent<Listener>();
        var arm = new SceneObject("Arm");
        Child(arm, "Hand").AddComponent<CircleCollider2D>();
        // The first move takes the arm to -200 before any step runs, so the hand's start inside
        // the zone is not told. Only the parent's transform changes, and crossing the zone over
        // several steps must still give one enter and one exit.
        for (var x = -200; x <= 200; x += 20)
        {
            arm.Transform.Position = new(x, 0);
            Host.Step();
        }
        Assert.Equal(["enter Hand", "exit Hand"], listener.Heard);
    }

    /// <summary>
    /// The frame is solid between 50 and 100 from the centre. A dot of radius 10 at 45 reaches 55
    /// and touches it. At 107 it is 9.9 from the outer corner and touches, at 108 it is 11.3 away
    /// and does not. The rounded chip reaches 15 sideways, from 113 to 98, but its rounding misses
    /// the corner. The bar and the sheet have their centre in the hole and overlap the frame all
    /// the same; the sheet covers it whole, so no outlines cross.
    /// </summary>
    [Theory]
    [InlineData("dot", 0, 0, false)]
    [InlineData("dot", 75, 0, true)]
    [InlineData("dot", 45, 0, true)]
    [InlineData("dot", 107, 107, true)]
    [InlineData("dot", 108, 108, false)]
    [InlineData("chip", 0, 0, false)]
    [InlineData("chip", 75, 0, true)]
    [InlineData("rounded chip", 113, 0, true)]
    [InlineData("rounded chip", 113, 113, false)]
    [InlineData("bar", 0, 0, true)]
    [InlineData("sheet", 0, 0, true)]
    public void A_trigger_with_a_hole_notices_what_overlaps_it(string shape, float x, float y, bool noticed)
    {
        var frame = Make<PolygonCollider2D>("Frame", default);
        frame.Paths = [[new(-100, -100), new(100, -100), new(100, 100), new(-100, 100)],
            [new(-50, -50), new(50, -50), new(50, 50), new(-50, 50)]];
        frame.IsTrigger = true;
        var listener = frame.SceneObject.AddComponent<Listener>();
        var thing = new SceneObject("Thing");
        // The thing first spends three steps far away, so that the contact can come only from the
        // later move.
        thing.Transform.Position = new(5000, 0, 0);
        if (shape == "dot") thing.AddComponent<CircleCollider2D>().Radius = 10;
        else
            thing.AddComponent<BoxCollider2D>(box =>
            {
                box.Size = shape switch { "bar" => new(500, 10), "sheet" => new(500, 500), _ => new Vector2(10, 10) };
                box.EdgeRadius = shape == "rounded chip" ? 10 : 0;
            });
        Host.Step(3);
        thing.Transform.Position = new(x, y, 0);
        Host.Step(3);
        Assert.Equal(noticed ? ["enter Thing"] : [], listener.Heard);
    }

    [Fact]
    public void A_body_falls_through_triggers_onto_a_floor_that_moved_while_there_was_no_body()
    {
        var zone = Make<BoxCollider2D>("Zone", default);
        zone.Size = new(50, 50);
        zone.IsTrigger = true;
        zone.SceneObject.AddComponent<Body>().Kind = BodyKind.Kinematic;
        var floor = Make<BoxCollider2D>("Floor", new(900, 0, 0));
        floor.Size = new(200, 20);
        Host.Step(3);
        // This was the only body, so none is left while the floor moves. When bodies return, the
        // simulation must know the floor's new place and not the one at x = 900.
        zone.Body!.Enabled = false;
        floor.Transform.Position = new(0, -100, 0);
        Host.Step(3);
        zone.Body.Enabled = true;
        var ball = Make<CircleCollider2D>("Ball", new(0, 100, 0));
        ball.Radius = 10;
        ball.SceneObject.AddComponent<Body>().GravityScale = 100;
        var listener = ball.SceneObject.AddComponent<Listener>();
        Host.Step(90);
        Assert.Equal(["enter Zone", "exit Zone", "hit Floor"], listener.Heard);
    }

    [Fact]
    public void A_floor_that_becomes_a_trigger_lets_bodies_fall_until_it_is_solid_again()
    {
        var floor = Make<BoxCollider2D>("Floor", default);
        floor.Size = new(200, 20);
        CircleCollider2D Drop()
        {
            var ball = Make<CircleCollider2D>("Ball", new(0, 30, 0));
            ball.Radius = 10;
            ball.SceneObject.AddComponent<Body>().GravityScale = 100;
            Host.Step(60);
            return ball;
        }
        var ball = Drop();
        Assert.InRange(ball.Transform.Position.y, 15, 25);
        floor.IsTrigger = true;
        Host.Step(60);
        // The ball was at rest on the floor when it became a trigger. It has to lose its support
        // and fall, about 490 in a second, without being touched itself.
        Assert.True(ball.Transform.Position.y < -100);
        floor.IsTrigger = false;
        Assert.InRange(Drop().Transform.Position.y, 15, 25);
    }

    [Fact]
    public void A_hinge_holds_its_body()
    {
        var weight = Make<BoxCollider2D>("Weight", new(100, 0, 0));
        weight.Size = new(20, 20);
        weight.SceneObject.AddComponent<Body>().GravityScale = 100;
        // The anchor is given in the weight's own space, so it lies at the world's origin. Without
        // a connected body the hinge holds to that fixed point, and the weight swings on a radius
        // of 100.
        weight.SceneObject.AddComponent<Hinge>().Anchor = new(-100, 0);
        var lowest = 0f;
        for (var i = 0; i < 120; i++)
        {
            Host.Step(1);
            lowest = MathF.Min(lowest, weight.Transform.Position.y);
            Assert.InRange(((Vector2)weight.Transform.Position).Magnitude, 97, 103);
        }
        // Keeping the distance would also be met by a weight that never moves, so it must really
        // have swung down.
        Assert.True(lowest < -90);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hinge_still_holds_after_a_body_was_switched_off_and_on(bool own)
    {
        var hook = Make<Body>("Hook", default);
        hook.Kind = BodyKind.Kinematic;
        var weight = Make<Body>("Weight", new(0, -100, 0));
        weight.GravityScale = 100;
        var hinge = weight.SceneObject.AddComponent<Hinge>();
        hinge.Anchor = new(0, 100);
        hinge.ConnectedBody = hook;
        Host.Step(10);
        // Either end of the hinge may drop out for a step, and the hinge has to take hold again
        // once that end returns. The weight falls only a fraction of a unit meanwhile, well within
        // the tolerance of 6.
        var switched = own ? weight : hook;
        switched.Enabled = false;
        Host.Step(1);
        switched.Enabled = true;
        Host.Step(60);
        Assert.InRange(weight.Transform.Position.y, -106, -94);
        // Without the hook nothing holds the weight any more, so it falls by about 490 in a
        // second.
        EngineObject.Destroy(hook.SceneObject);
        Host.Step(60);
        Assert.True(weight.Transform.Position.y < -300);
    }

    [Fact]
    public void Ballistic_bodies_fly_and_notice_colliders()
    {
        Make<BoxCollider>("Target", new(0, -100, 0)).Size = new(50, 10, 10);
        var stone = Make<SphereCollider>("Stone", default);
        stone.IsTrigger = true;
        var listener = stone.SceneObject.AddComponent<Listener>();
        var flight = stone.SceneObject.AddComponent<BallisticBody>();
        Physics.BallisticGravity = new(0, -981, 0);
        flight.ChangeVelocity(new(10, 0, 7));
        // A 1 on an axis freezes it: the speed of 7 in depth must leave z at exactly 0, while half
        // a second at 10 carries the stone about 5 along x.
        flight.FrozenPosition = new(0, 0, 1);
        Host.Step(30);
        Assert.Equal(["deep Target"], listener.Heard);
        Assert.Equal(0, stone.Transform.Position.z);
        Assert.InRange(stone.Transform.Position.x, 4, 5.5f);
    }

    [Fact]
    public void A_ballistic_body_meets_a_collider_again_that_was_switched_off_meanwhile()
    {
        var target = Make<BoxCollider>("Target", default);
        target.IsTrigger = true;
        var stone = Make<SphereCollider>("Stone", default).SceneObject;
        var listener = stone.AddComponent<Listener>();
        stone.AddComponent<BallisticBody>().UseGravity = false;
        // The stone stays in place. The first step tells the contact, the second stays silent as
        // it lasts, the third forgets it while the target is off, and the fourth tells it anew.
        foreach (var isOn in new[] { true, true, false, true })
        {
            target.Enabled = isOn;
            BallisticBody.StepAll(1);
        }
        Assert.Equal(["deep Target", "deep Target"], listener.Heard);
    }

    [Fact]
    public void A_ballistic_body_tells_no_contact_with_a_collider_that_a_listener_has_just_switched_off()
    {
        var targets = new[] { Make<BoxCollider>("One", default), Make<BoxCollider>("Two", default) };
        var stone = Make<SphereCollider>("Stone", default).SceneObject;
        var hits = stone.AddComponent<SwitchingOff>();
        hits.Targets = targets;
        stone.AddComponent<BallisticBody>().UseGravity = false;
        BallisticBody.StepAll(1);
        // Both targets overlap the stone in the same step. The first call switches both off, so
        // the second contact, though already due, must be dropped before it is told.
        Assert.Equal(1, hits.Count);
    }

    private sealed class SwitchingOff : Script
    {
        public Collider[] Targets = [];
        public int Count;

        private void OnCollisionEnter(Collider _)
        {
            Count++;
            foreach (var target in Targets) target.Enabled = false;
        }
    }

    [Fact]
    public void Two_ballistic_bodies_hear_of_their_contact_once()
    {
        var one = Make<SphereCollider>("One", default);
        var two = Make<SphereCollider>("Two", default);
        one.IsTrigger = true;
        var listeners = new[] { one, two }.Select(c => c.SceneObject.AddComponent<Listener>()).ToArray();
        foreach (var c in new[] { one, two }) c.SceneObject.AddComponent<BallisticBody>().UseGravity = false;
        // Each body could find the same pair by itself, yet each may hear of it only once, and the
        // second step must add nothing. One trigger is enough for both sides to get the trigger
        // call.
        BallisticBody.StepAll(1);
        BallisticBody.StepAll(1);
        Assert.Equal(["deep Two"], listeners[0].Heard);
        Assert.Equal(["deep One"], listeners[1].Heard);
    }

    [Fact]
    public void A_ballistic_body_that_ends_at_its_contact_holds_up_no_other()
    {
        Make<BoxCollider>("Target", default).Size = new(50, 10, 10);
        var first = Make<SphereCollider>("First", default).SceneObject;
        first.AddComponent<Ending>();
        first.AddComponent<BallisticBody>().UseGravity = false;
        var second = new SceneObject("Second").AddComponent<BallisticBody>();
        second.Velocity = new(50, 0, 0);
        second.UseGravity = false;
        // The first body switches its own object off while the bodies are being stepped. The loop
        // has to bear this and still move the second one by its full 50.
        BallisticBody.StepAll(1);
        Assert.False(first.ActiveSelf);
        Assert.Equal(50, second.Transform.Position.x);
    }

    private sealed class Ending : Script
    {
        private void OnCollisionEnter(Collider _) => SceneObject.SetActive(false);
    }
}
