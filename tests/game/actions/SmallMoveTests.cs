/*
 * Puts objects into a scene, runs movement actions or components on them and checks the resulting
 * places, angles and lifetimes. Some actions are built in code and driven by calling Enter and
 * Update directly; others are written as YAML for Make and run by a StateMachine while Host steps.
 * Expected numbers follow from the starting poses, so those are set before frames pass.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Actions;

public sealed class SmallMoveTests : MovingTest
{
    private static SceneObject At(float x, float y)
    {
        var o = new SceneObject("Thing");
        o.Transform.Position = new(x, y);
        return o;
    }

    /// <summary>
    /// One Enter and 19 Updates make 20 steps of 60 units, hence x = 1200. The second Enter adds a
    /// step to 1260 but leaves y alone, so the swerve is not repeated. The sideways offset settles
    /// near 100, upwards for a screen height of 768 and downwards for 100.
    /// </summary>
    [Theory]
    [InlineData(768, 1)]
    [InlineData(100, -1)]
    public void An_arc_swerves_away_from_the_top_of_the_screen_and_only_once(float screenHeight, int side)
    {
        var mover = At(0, 0);
        var arc = new XQ_MoveByArc2d { Owner = mover, target = At(100_000, 0), speed = 60f, height = 95f, screenHeight = screenHeight };
        Host.Step();
        arc.Enter();
        for (var frame = 1; frame < 20; frame++) arc.Update();
        AssertNear(new(1200, 100 * side), mover.Transform.Position, 1.5f);
        arc.Enter();
        AssertNear(new(1260, 100 * side), mover.Transform.Position, 1.5f);
    }

    /// <summary>
    /// In the wide window 768 * 1680 / 720 = 1792, plus half the quad, gives 1842. The same sum for
    /// 1024 by 768 is only 1074, yet 1350 is expected, so there is a lower bound. Signs are dropped
    /// because either side will do.
    /// </summary>
    [Theory]
    [InlineData(1024, 768, 1350)]
    [InlineData(1680, 720, 1792 + 50)]
    public void A_spinning_flyer_starts_out_of_view_in_every_window(int width, int height, float x)
    {
        Camera.Main!.Size = 768;
        Host.Resize(width, height);
        var flyer = At(0, 0);
        flyer.AddComponent<MeshFilter>().Mesh = Mesh.Quad(100, 100);
        flyer.AddComponent<MeshRenderer>();
        flyer.AddComponent<JD2_QZ_StrangeMovement>(flight => flight.speed = 0);
        Host.Step();
        Assert.Equal((x, 585), (MathF.Abs(flyer.Transform.Position.x), MathF.Abs(flyer.Transform.Position.y)));
    }

    [Fact]
    public void A_flyer_that_consists_of_parts_also_goes_when_it_has_left_the_view()
    {
        Camera.Main!.Size = 768;
        var flyer = At(0, 0);
        // The flyer has no mesh of its own, so leaving the view must be judged by its parts.
        Card("Wing", 0, 0, 100, 100, flyer);
        flyer.AddComponent<JD2_QZ_StrangeMovement>(flight => flight.speed = 2000);
        Host.StepUntil(() => !flyer);
    }

    /// <summary>
    /// Tracking gives 100 + 10 = 110 and 30 + 20 = 50; what is not tracked stays at 10 and 20. Real
    /// parenting would swing the offset round the turned leader, to about (108.7, 5).
    /// </summary>
    [Theory]
    [InlineData(true, true, 110, 50)]
    [InlineData(true, false, 110, 20)]
    [InlineData(false, true, 10, 50)]
    public void A_follower_keeps_its_offsets_without_swinging_round(bool position, bool rotation, float x, float angle)
    {
        var leader = At(0, 0).Transform;
        var follower = At(10, 0).Transform;
        follower.EulerAngles = new(0, 0, 20);
        follower.SceneObject.AddComponent<CustomParent>(f =>
        {
            f.parent = leader;
            f.trackPosition = position;
            f.trackRotation = rotation;
        });
        // The offsets come from the poses in this step, so it has to run before the leader moves.
        Host.Step();
        leader.Position = new(100, 0);
        leader.EulerAngles = new(0, 0, 30);
        Host.Step(2);
        AssertNear(new(x, 0), follower.Position);
        Assert.Equal(angle, follower.EulerAngles.z, 0.01f);
    }

    [Fact]
    public void A_graph_can_wait_for_the_end_of_a_named_tween()
    {
        var o = Make("""
            with:
              Tween: { name: wobble, to: [100, 0], seconds: 0.5 }
              StateMachine: { states: { Go: { do: [ QY_Tween_Complet: { tag: wobble } ], on: { FINISHED: Done } }, Done: {} } }
            """);
        Host.StepSeconds(0.4f);
        Assert.Equal("Go", StateOf(o));
        Host.StepSeconds(0.2f);
        Assert.Equal("Done", StateOf(o));
        AssertSilent();
    }

    [Fact]
    public void A_thing_that_is_stopped_while_it_wobbles_stands_upright_in_the_end()
    {
        var thing = new SceneObject("Thing");
        thing.Transform.Wobble();
        thing.Transform.MoveTo(new(300, 0), 1);
        Host.StepSeconds(0.1f);
        // Unstopped, the move would reach 300 within the next second. Staying below 100 shows that
        // it stopped, and at least 1 that it had begun.
        new ZJ_TweenStopBySceneObject { sceneObject = new(thing) }.Enter();
        Host.StepSeconds(1);
        Assert.InRange(thing.Transform.Position.x, 1, 100);
        Assert.Equal(0, thing.Transform.LocalEulerAngles.z, 0.01f);
    }

    /// <summary>
    /// Field copies the property into out, which starts at 0, so a nonzero result also proves that
    /// the copy ran. Giving only Y, for instance, must leave the x size at 2.
    /// </summary>
    [Theory]
    [InlineData("BoxCollider: { size: [2, 3, 4] }", "QV_SetBoxColliderSize: { Y: 5 }", "BoxCollider.Size.x", 2)]
    [InlineData("Body: { mass: 3 }", "XJ_CON_RIGIDBODY2D: { GravityScale: 2 }", "Body.Mass", 3)]
    [InlineData("Particles: { rate: 4 }", "SetRateAndSpeed: { size: 9 }", "Particles.Rate", 4)]
    [InlineData("Body: {}", "ScaleOrMirror: {}", "Transform.LocalScale.x", 1)]
    public void What_an_action_leaves_out_stays_as_it_was(string component, string action, string path, float expected)
    {
        var o = Make($$"""
            with:
              {{component}}
              StateMachine:
                variables: { out: 0.0 }
                states: { Go: { do: [ {{action}}, Field: { path: {{path}}, get: $out, everyFrame: true } ] } }
            """);
        Host.Step(3);
        Assert.Equal(expected, o.GetComponent<StateMachine>()!.Get<float>("out"));
    }

    /// <summary>
    /// The path lies on y = 0 from x = 0 to 200, so (95, -60) gives 60. Points 120 beside it or 130
    /// past its end both give 200, not their real distance.
    /// </summary>
    [Theory]
    [InlineData(95, 3, 3)]
    [InlineData(95, -60, 60)]
    [InlineData(95, 120, 200)]
    [InlineData(330, 0, 200)]
    public void The_range_from_a_path_is_measured_square_to_it(float x, float y, float range)
    {
        var look =
            Make("with: { WayPointPath: { kind: Linear, points: [[0, 0], [200, 0]] }, PathRangeLook: {} }").GetComponent<PathRangeLook>()!;
        Host.Tap(Pixel(x, y));
        Assert.Equal(range, look.Range(new(x, y)), 0.01f);
        Assert.Equal(range < 100, look.RangeLessThat);
    }

    /// <summary>
    /// Near is 50 away in x and y, and its z of 900 must not count. Exactly 50 still leaves room;
    /// 51 does not.
    /// </summary>
    [Theory]
    [InlineData(50, true)]
    [InlineData(51, false)]
    public void Room_among_children_is_measured_flat(float distance, bool clear)
    {
        var group = At(0, 0);
        Child(group, "Far").Transform.Position = new(500, 0);
        Child(group, "Near").Transform.Position = new(30, 40, 900);
        // storeResult starts with the opposite answer, so the action has to write it.
        var check =
            new WJ_CheckDistanceToAllChildren { Owner = group, parent = group, permissibleDistance = distance, storeResult = !clear };
        check.Enter();
        Assert.Equal(clear, check.storeResult.Value);
    }

    /// <summary>
    /// The start height does not follow the camera evenly: at -500 it is still -1000, at -900 it is
    /// -900 - 1000 = -1900. The aim does follow, as cameraY + 120.
    /// </summary>
    [Theory]
    [InlineData(0, -1000)]
    [InlineData(-500, -1000)]
    [InlineData(-900, -1900)]
    public void A_shot_starts_below_the_screen_and_aims_at_the_pointer(float cameraY, float startY)
    {
        Camera.Main!.Transform.Position = new(0, cameraY, -1000);
        var bullet = Make("""
            active: false
            with: { StateMachine: { variables: { toPos: { kind: vector } }, states: { Fly: {} } } }
            """);
        Host.TouchDown(0, Pixel(50, 120));
        Host.Step();
        new Halloween_BulletControl { Owner = bullet, bullet = bullet }.Enter();
        Host.Step();
        var shot = Camera.Main!.Transform.GetChild(0).SceneObject;
        AssertNear(new(450, startY, 200), shot.Transform.Position);
        AssertNear(new(50, cameraY + 120, 200), shot.GetComponent<StateMachine>()!.Get<Vector3>("toPos"));
        Assert.Equal((bullet.Name, true), (shot.Name, shot.ActiveSelf));
    }

    [Fact]
    public void Random_points_lie_on_the_screens_ellipse_or_nearly_opposite_on_a_circle()
    {
        for (var i = 0; i < 10; i++)
        {
            var point = Run("JW_SPA_rotateV2: { chechAspect: true, multyPl: 2 }").Transform.Position;
            // Dividing by the half axes turns the ellipse into a unit circle; multyPl 2 doubles
            // them from 512 and 384.
            Assert.Equal(1, new Vector2(point.x / 1024, point.y / 768).Magnitude, 0.001f);
            var onTheEdge = Run("JW_SPA_rotateV2: { chechAspect: true }").Transform.Position;
            Assert.Equal(1, new Vector2(onTheEdge.x / 512, onTheEdge.y / 384).Magnitude, 0.001f);
            var two = new Kelvo.ToolKit.Games.JW_SPA_GetTwoPointInRadius
            {
                radius = 100f,
                delta = 120f,
                checkStart = true,
                startPos = Vector3.Zero,
                finishPos = Vector3.Zero,
            };
            two.Enter();
            Assert.Equal(100, two.finishPos.Value.Magnitude, 0.01f);
            Assert.Equal(100, Vector3.Distance(two.startPos.Value, two.finishPos.Value), 0.01f);
        }
    }
}
