/*
 * Plays movements frame by frame and checks where objects are on the way, when they arrive and
 * what they leave behind. Run and Make from the base class create an object, the first with its
 * action in the state Go; a DONE event leads to Done and plain finishing to Finished. Tests step
 * the host, then compare positions, scales or states. Many of them disturb the movement: a missing
 * value, a repeated tap, a vanished target or a heavy body.
 */
using JD2;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Games;
using static JD2.EaseCurvesFunctions;

namespace JollyDish.Tests;

/// <summary>
/// A second has 60 frames here, so a speed of 600 is 10 units per frame. The frame counts and the
/// positions expected below follow from that.
/// </summary>
public sealed class MoveTests : MovingTest
{
    /// <summary>
    /// The curve runs from 10 to 30, so a share of 1 means 30. Quad goes past the end, 1.5 * 1.5 =
    /// 2.25, while linear stops at 1, and an unknown type behaves like linear. The expo curves
    /// don't touch their ends: at 0 the share is 2 to the power of -10, which is 1 / 1024.
    /// </summary>
    [Theory]
    [InlineData(EaseType.easeInQuad, 1.5f, 2.25f)]
    [InlineData(EaseType.linear, 1.5f, 1)]
    [InlineData((EaseType)40, 0.25f, 0.25f)]
    [InlineData(EaseType.easeInOutCubic, 0.75f, 0.9375f)]
    [InlineData(EaseType.easeInExpo, 0, 1 / 1024f)]
    [InlineData(EaseType.easeInOutExpo, 1, 1 - 1 / 2048f)]
    [InlineData(EaseType.easeOutBounce, 0.5f, 0.765625f)]
    [InlineData(EaseType.easeInOutBack, 0.25f, -0.099682f)]
    [InlineData(EaseType.easeOutElastic, 0.15f, 1.353553f)]
    [InlineData(EaseType.easeInElastic, 0, 0)]
    [InlineData(EaseType.spring, 0.5f, 1.05102f)]
    public void Easing_curves_follow_their_formulas(EaseType curve, float t, float share) =>
        Assert.Equal(10 + 20 * share, GetMethod(curve)(10, 30, t), 0.001f);

    /// <summary>
    /// From 350 to 10 the short way is 20 upwards, so the middle is 360 and is not wrapped to 0.
    /// From 10 to 350 it is 20 downwards, which gives 0.
    /// </summary>
    [Fact]
    public void Angles_are_eased_the_short_way() => Assert.Equal((360f, 0f), (clerp(350, 10, 0.5f), clerp(10, 350, 0.5f)));

    /// <summary>Each goes from the origin to (400, 0): where it is after some frames, and after how many it has arrived.</summary>
    [Theory]
    [InlineData("WJ_MoveToBySpeed: { destinationPosition: [400, 0], speed: 600, finishEvent: DONE }", 20, 200, 0, 40)]
    [InlineData("QX_MoveTowards: { targetPosition: [400, 90], ignoreVertical: true, maxSpeed: 600, finishEvent: DONE }", 20, 200, 0, 40)]
    [InlineData("MoveToPosBySpeed: { Xpos: 400, speed: 600, FinishEv: DONE }", 20, 200, 0, 40)]
    [InlineData("MoveToPositionByTime: { Xpos: 400, time: 1, FinishEv: DONE }", 15, 100, 0, 60)]
    [InlineData("XJ_Quadratic_Bezier_Moving: { TargetPosition: [400, 0], Heigh: 200, Speed: 458.6, FinishEvent: DONE }", 30, 200, 100, 60)]
    [InlineData("JD3_WJ_MoveByCurve: { TargetPosition: [400, 0], Height: 200, Gravity: 1600, FinishEvent: DONE }", 30, 200, 200, 60)]
    [InlineData("XQ_Quorsy_MoveToWithCircle: { target: [400, 0], finishEvent: DONE }", 24, 200, -100, 48)]
    // An object that begins on the origin counts as having reached its first point.
    [InlineData("QX_BezierCurve: { typeToMove: VECTOR3, moveToThisPosition: [400, 0], poinCount: 4, height: 300, "
        + "moveSpeed: 1500, finishEvent: DONE }", 10, 200, 150, 23)]
    public void Moves_pass_their_way_and_arrive_in_time(string action, int frames, float x, float y, int arrival)
    {
        // A control point at a height of 200 lifts a quadratic curve only to 100, halfway through.
        // The JD3 curve takes its height as the real top: at a gravity of 1600 it rises 200 in
        // half a second, which is 30 frames, and lands after 60.
        var o = Run(action);
        Host.Step(frames);
        AssertNear(new(x, y), o.Transform.Position, 1);
        // StepUntil counts from now, so the frames already played are added. One frame either way
        // is allowed for rounding, but the final place has to be exact.
        Assert.InRange(frames + Host.StepUntil(() => StateOf(o) == "Done"), arrival - 1, arrival + 1);
        AssertNear(new(400, 0), o.Transform.Position);
        AssertSilent();
    }

    /// <summary>
    /// A missing height, gravity, speed or time must not keep a move from ending, and neither must
    /// a missing object or target. XQ_MoveTransformToPos without everyFrame makes a single step of
    /// 600 / 60 = 10, hence -10. QZ_MoveObjBySpeed goes 50 per frame and stops only beyond its
    /// limit: 100 is not past 100, so it ends at 150. The scale is checked too, since a jump also
    /// squashes its object.
    /// </summary>
    [Theory]
    [InlineData("WJ_MoveByCurve: { TargetPosition: [400, 0], Height: 200, FinishEvent: DONE }", 400)]
    [InlineData("WJ_MoveByCurve: { TargetPosition: [400, 0], Gravity: 900, FinishEvent: DONE }", 400)]
    [InlineData("WJ_MoveByCurve: { sceneObject: none, TargetPosition: [400, 0], Gravity: 9, Height: 90, FinishEvent: DONE }", 0)]
    [InlineData("XJ_Quadratic_Bezier_Moving: { Speed: 100, FinishEvent: DONE }", 0)]
    [InlineData("XJ_Quadratic_Bezier_Moving_JUMP: { TargetPosition: [400, 0], Speed: 3000, ImitateJump: true, FinishEvent: DONE }", 400)]
    [InlineData("MoveToPosBySpeed: { Xpos: 400, FinishEv: DONE }", 400)]
    [InlineData("MoveToPositionByTime: { Xpos: 400, FinishEv: DONE }", 400)]
    [InlineData("XQ_Quorsy_MoveToWithCircle: { time: 0.2, finishEvent: DONE }", 0)]
    [InlineData("QZ_MoveObjBySpeed: { xSpeed: 3000, checkX: true, finalPos: [100, 500], finishEvent: DONE }", 150)]
    [InlineData("QZ_MoveObjBySpeed: { xSpeed: 3000, checkX: true, finalPos: [-100, 500], finishEvent: DONE }", 30)]
    [InlineData("QZ_MoveObjBySpeed: { xSpeed: 3000, checkY: true, finalPos: [100, 500], finishEvent: DONE }", 150)]
    [InlineData("QZ_MoveObjBySpeed: { finalPos: [400, 0], finishEvent: DONE }", 400)]
    [InlineData("XQ_MoveTransformToPos: { target: [-900, 0], speed: 600, sendEvent: DONE }", -10)]
    [InlineData("XQ_SKY_MoveTransformToPos: { target: [100, 0], speed: 30, everyFrame: true, sendEvent: DONE }", 90)]
    public void Moves_end_whatever_is_missing(string action, float x)
    {
        var o = Run(action);
        Host.StepSeconds(0.7f);
        Assert.Equal(("Done", Vector3.One), (StateOf(o), o.Transform.LocalScale));
        AssertNear(new(x, 0), o.Transform.Position);
        AssertSilent();
    }

    /// <summary>
    /// Halfway, after 15 frames, the hops are 100 above the start: a control point 200 higher lifts
    /// a curve by half of that, and a gravity of 3200 needs a quarter of a second for 100. The
    /// circle of radius 50 is then one diameter to the left. At the end all are back at the start,
    /// not at the origin.
    /// </summary>
    [Theory]
    [InlineData("WJ_MoveByCurve: { Height: 100, Gravity: 3200, FinishEvent: DONE }", 0, 100)]
    [InlineData("XJ_Quadratic_Bezier_Moving: { Heigh: 200, Speed: 400, FinishEvent: DONE }", 0, 100)]
    [InlineData("QY_QuadraticBizie: { curvePoint: [300, 240], timeMove: 0.5 }", 0, 100)]
    [InlineData("MoveAlongArc: { curvePoint: [300, 240], timeMove: 0.5 }", 0, 100)]
    [InlineData("XQ_Quorsy_MoveToWithCircle: { radius: 50, numOfHalfs: 2, time: 0.5, finishEvent: DONE }", -100, 0)]
    [InlineData("WJ_MoveToBySpeed: { speed: 600, finishEvent: DONE }", 0, 0)]
    [InlineData("XQ_SKY_MoveTransformToPos: { speed: 30, everyFrame: true, sendEvent: DONE }", 0, 0)]
    [InlineData("XQ_MoveTransformToPos: { speed: 30, everyFrame: true, sendEvent: DONE }", 0, 0)]
    [InlineData("XQ_ScaleTransformTo: { speed: 30, everyFrame: true, sendEvent: DONE }", 0, 0)]
    public void Without_a_target_moves_end_at_their_start(string action, float x, float y)
    {
        // The flight with a given control point ends one frame too early.
        const float frame = 15;
        var start = new Vector3(300, 40, 5);
        var o = Run(action, "[300, 40, 5]");
        Host.Step(15);
        AssertNear(start + new Vector3(x, y), o.Transform.Position, frame);
        Host.StepSeconds(0.4f);
        // Some of these actions send DONE and others just finish, so the test asks only that Go
        // has been left.
        Assert.NotEqual("Go", StateOf(o));
        AssertNear(start, o.Transform.Position, frame);
    }

    /// <summary>
    /// The taps come 0.2 seconds apart, which is before a flight of half a second is over. TAP
    /// enters Go again and OTHER_TAP moves to a second action with the same text, so both ways of
    /// breaking off are covered. If a new flight took the place in mid-air as its start, the thing
    /// would drift upwards with the taps.
    /// </summary>
    [Theory]
    [InlineData("WJ_MoveByCurve: { Height: 100, Gravity: 1600 }")]
    [InlineData("WJ_MoveByCurve: { Height: 100, Gravity: 1600, transformPos: localposition }")]
    [InlineData("XJ_Quadratic_Bezier_Moving: { Heigh: 200, Speed: 400 }")]
    [InlineData("QY_QuadraticBizie: { curvePoint: [300, 240], timeMove: 0.5 }")]
    [InlineData("MoveAlongArc: { curvePoint: [300, 240], timeMove: 0.5 }")]
    [InlineData("CircleMovement: { radius: 50, numOfHalfs: 2, time: 0.5 }")]
    [InlineData("FlyWithLoop: { startPos: [900, 500], maxHeight: 45, timeMove: 0.5 }")]
    [InlineData("FlyWithLoop: { startPos: [900, 500], maxHeight: 45, timeMove: 0.5, posit: local }")]
    [InlineData("QX_BezierCurve: { poinCount: 20, height: 200, moveSpeed: 900 }")]
    [InlineData("QX_BezierCurve: { typeToMove: VECTOR3, poinCount: 20, height: 200, moveSpeed: 900 }")]
    public void A_thing_that_is_tapped_again_and_again_while_it_hops_on_the_spot_lands_where_it_stood(string action)
    {
        var hopper = Make($$"""
            at: [300, 40, 5]
            with:
              StateMachine:
                any: { TAP: Go, OTHER_TAP: Again }
                states: { Rest: {}, Go: { do: [ {{action}} ] }, Again: { do: [ {{action}} ] } }
            """);
        // One step lets the machine settle in Rest before the first tap arrives.
        Host.Step();
        foreach (var tap in new[] { "TAP", "TAP", "OTHER_TAP", "TAP", "OTHER_TAP" })
        {
            hopper.GetComponent<StateMachine>()!.RaiseEvent(tap);
            Host.StepSeconds(0.2f);
        }
        Host.StepSeconds(2);
        // The flights with a given control point end one frame too early.
        AssertNear(new(300, 40, 5), hopper.Transform.Position, 15);
    }

    /// <summary>
    /// The target rises by 5 per frame while the flight is under way. The flight must bend towards
    /// it gradually: a step of more than 20 in a frame would be a visible jump. The loop ends once
    /// Go is left, so the last height is the one at the landing.
    /// </summary>
    [Theory]
    [InlineData("CircleMovement: { target: $point, radius: 50, time: 1 }")]
    [InlineData("WJ_MoveByCurve: { TargetPosition: $point, Height: 50, Gravity: 800 }")]
    public void A_flight_lands_on_a_moving_target_without_a_jump(string action)
    {
        var o = Run(action);
        var target = o.GetComponent<StateMachine>()!.Find("point")!;
        for (var height = 0; height < 600 && StateOf(o) == "Go"; height += 5)
        {
            var before = o.Transform.Position;
            target.Boxed = new Vector3(0, height);
            Host.Step();
            AssertNear(before, o.Transform.Position, 20);
        }
        AssertNear((Vector3)target.Boxed!, o.Transform.Position);
    }

    /// <summary>
    /// The object is mirrored before it is squashed. The squash has to work on this scale and give
    /// it back, because a return to a plain 1 would turn the object round.
    /// </summary>
    [Theory]
    [InlineData("SquashAndSpringBack: { FinishEvent: DONE }")]
    [InlineData("XJ_Quadratic_Bezier_Moving_JUMP: { TargetPosition: [400, 0], Speed: 3000, ImitateJump: true, FinishEvent: DONE }")]
    public void Whoever_faces_left_does_so_after_a_squash_too(string action)
    {
        var o = Run("Place: { what: Scale, x: -1 }, " + action);
        Host.StepSeconds(1);
        Assert.Equal(("Done", new Vector3(-1, 1, 1)), (StateOf(o), o.Transform.LocalScale));
    }

    /// <summary>
    /// A bounce that starts during a squash meets a distorted scale. If either of the two took it
    /// for the object's own shape, the distortion would remain. The jump lasts longer than the
    /// squash, so five taps a quarter of a second apart cover its flight and its landing.
    /// </summary>
    [Theory]
    [InlineData("SquashAndSpringBack: { FinishEvent: DONE }", 1)]
    [InlineData("XJ_Quadratic_Bezier_Moving_JUMP: { TargetPosition: [400, 0], Speed: 600, ImitateJump: true, FinishEvent: DONE }", 5)]
    public void Whoever_bounces_at_a_tap_in_the_middle_of_a_squash_gets_its_own_shape_back(string action, int taps)
    {
        var jumper = Run(action);
        Host.Step(4);
        for (var i = 0; i < taps; i++)
        {
            jumper.Transform.Bounce();
            Host.StepSeconds(0.25f);
        }
        Host.StepSeconds(1);
        Assert.Equal("Done", StateOf(jumper));
        AssertNear(Vector3.One, jumper.Transform.LocalScale, 0.001f);
    }

    [Fact]
    public void A_jumper_that_is_caught_in_the_air_is_not_stretched()
    {
        var jumper = Run("XJ_Quadratic_Bezier_Moving_JUMP: { TargetPosition: [400, 0], Speed: 600, ImitateJump: true }");
        // After ten frames the jumper is still in the air and stretched. The assertion makes sure
        // of that, as otherwise the check after leaving Go would prove nothing.
        Host.Step(10);
        Assert.NotEqual(Vector3.One, jumper.Transform.LocalScale);
        jumper.GetComponent<StateMachine>()!.RaiseEvent("DONE");
        Host.Step();
        Assert.Equal(Vector3.One, jumper.Transform.LocalScale);
    }

    /// <summary>
    /// The shot goes to the touched point and keeps the depth of 5. The hop that follows has no
    /// target, so it must land where it began, at the touched point and not at the object's first
    /// place.
    /// </summary>
    [Fact]
    public void A_shot_at_the_touched_point_needs_no_other_target_and_stays_there()
    {
        var o = Make("""
            at: [300, 40, 5]
            with:
              StateMachine:
                states:
                  Shoot:
                    do: [ QX_BezierCurve: { moveToTouch: true, mousePosition: [100, 200], poinCount: 20, moveSpeed: 900 } ]
                    on: { FINISHED: Hop }
                  Hop: { do: [ QX_BezierCurve: { poinCount: 20, height: 200, moveSpeed: 900 } ], on: { FINISHED: Done } }
                  Done:
            """);
        Host.StepSeconds(2);
        Assert.Equal("Done", StateOf(o));
        AssertNear(new(100, 200, 5), o.Transform.Position);
    }

    /// <summary>
    /// The food vanishes after five frames, with 50 of 300 units covered. The mover goes on to the
    /// place it last saw, plus the offset if one is given: 300 + 20 = 320.
    /// </summary>
    [Theory]
    [InlineData("", 300)]
    [InlineData("targetPosition: [0, 20], ", 320)]
    public void Whoever_moves_to_a_thing_that_vanishes_goes_to_its_last_place(string offset, float height)
    {
        var food = new SceneObject("Food");
        food.Transform.Position = new(0, 300);
        var o = Run($"QX_MoveTowards: {{ targetObject: /Food, {offset}maxSpeed: 600, finishEvent: DONE }}");
        Host.Step(5);
        EngineObject.Destroy(food);
        Host.StepSeconds(1);
        Assert.Equal("Done", StateOf(o));
        AssertNear(new(0, height), o.Transform.Position, 1);
    }

    /// <summary>
    /// With a screen height of 100 there is no room above, and the move swerves down instead.
    /// Multiplying y by the side lets one range check both directions.
    /// </summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData("screenHeight: 100, ", -1)]
    public void A_move_swerves_up_where_there_is_room(string screen, int side)
    {
        new SceneObject("Bowl").Transform.Position = new(600, 0);
        var o = Run($"XQ_MoveByArc2d: {{ target: /Bowl, speed: 10, height: 100, {screen}everyFrame: true }}");
        Host.Step(20);
        Assert.InRange(o.Transform.Position.y * side, 10, 100);
    }

    /// <summary>
    /// At half time the place is half of the control point plus a quarter of the end: x is -2000
    /// and y is 1000 + 1000 = 2000. The curve runs straight up there, at 90 degrees.
    /// </summary>
    [Fact]
    public void A_timed_curve_turns_its_object_along_the_way()
    {
        var o = Run("QY_QuadraticBizie: { finishMove: [0, 4000], curvePoint: [-4000, 2000], timeMove: 1, rotation: true }");
        Host.Step(30);
        AssertNear(new(-2000, 2000), o.Transform.Position, 1);
        // The nose already points a little further along the curve.
        Assert.Equal(88.85f, o.Transform.EulerAngles.z, 0.1f);
        Assert.InRange(Host.StepUntil(() => StateOf(o) == "Finished"), 30, 31);
    }

    /// <summary>
    /// The angle is read 30 times at two frames apart, which covers the whole second including the
    /// arrival. In the last case the parent stands at 500, so mixing up local and world places
    /// would tilt the nose.
    /// </summary>
    [Theory]
    [InlineData("finishMove: [100, 0]", 0, 0)]
    [InlineData("finishMove: [0, 100]", 0, 90)]
    [InlineData("finishMove: [0, 100], transformPos: localposition", 500, 90)]
    public void The_nose_also_points_along_a_short_way(string way, float parentX, float angle)
    {
        var parent = Make($$"""
            at: [{{parentX}}, 0]
            children:
              - with: { StateMachine: { states: { Go: { do: [ QY_QuadraticBizie: { {{way}}, timeMove: 1, rotation: true } ] } } } }
            """);
        for (var frame = 0; frame < 30; frame++)
        {
            Host.Step(2);
            Assert.Equal(angle, parent.Transform.GetChild(0).EulerAngles.z, 0.1f);
        }
    }

    /// <summary>
    /// The legs are 95 long at 10 per frame, so the tenth frame is only half used and the mover
    /// must stop on the point, not pass it. The listener is a separate object, which shows that the
    /// event reaches others. The depth of 7 is set only on arrival.
    /// </summary>
    [Fact]
    public void A_mover_passes_its_points_in_order_then_tells_everyone_and_goes()
    {
        var o = new SceneObject("Thing");
        var listener = Run("Delay: { seconds: 9 }");
        var mover = o.AddComponent<JD2_QZ_MoveToBySpeed>();
        mover.destinationPosition = new(0, 95);
        mover.speed = 600;
        mover.finishEvent = "DONE";
        mover.useIntermediatePositions = true;
        mover.intermediatePositions = [new(95, 0), new(95, 95)];
        mover.resetZAtTheEnd = true;
        mover.zForReset = 7;
        foreach (var point in new Vector3[] { new(95, 0), new(95, 95), new(0, 95, 7) })
        {
            Assert.Equal("Go", StateOf(listener));
            Host.Step(10);
            AssertNear(point, o.Transform.Position);
        }
        Assert.Equal("Done", StateOf(listener));
        Assert.Null(o.GetComponent<SpeedMover>());
    }

    /// <summary>
    /// The destination is left out, and this must not be read as an order to go to the origin.
    /// </summary>
    [Fact]
    public void A_mover_without_orders_leaves_its_object_in_place()
    {
        var o = Make("{ at: [300, 40], with: { JD2_QZ_MoveToBySpeed: {} } }");
        Host.Step(5);
        AssertNear(new(300, 40), o.Transform.Position);
    }

    /// <summary>
    /// The first step shows the starting scale, so 30 of the 31 steps count, which is half a
    /// second: from 1 to 3 that gives 2. Afterwards the scale is compared without tolerance, and
    /// the component has removed itself.
    /// </summary>
    [Fact]
    public void A_scale_tween_is_halfway_at_half_time_and_ends_exactly()
    {
        var o = Make("with: { ScaleToByTime: { destinationScale: [3, 3, 1], time: 1, easeType: linear } }");
        Host.Step(31);
        AssertNear(new(2, 2, 1), o.Transform.LocalScale, 0.001f);
        Host.Step(32);
        Assert.Equal(new(3, 3, 1), o.Transform.LocalScale);
        Assert.Null(o.GetComponent<ScaleToByTime>());
    }

    [Theory]
    [InlineData("MoveToObject: { targetObject: /Goal }")]
    [InlineData("TurnSteadily: { sceneObject: /Goal, finishRotZ: 90 }")]
    public void Without_a_speed_a_move_ends_at_once(string action)
    {
        new SceneObject("Goal").Transform.Position = new(300, 0);
        var o = Run(action);
        Host.Step();
        Assert.Equal("Finished", StateOf(o));
    }

    /// <summary>
    /// The way is 300 at a speed of 300, about 60 frames. If gravity gathered speed in the body
    /// during the move, it would arrive late or not at all. The body is added after the action has
    /// begun.
    /// </summary>
    [Theory]
    [InlineData("WJ_MoveToBySpeed: { destinationPosition: [0, 300], speed: 300 }")]
    [InlineData("QX_MoveTowards: { targetPosition: [0, 300], maxSpeed: 300 }")]
    [InlineData("MoveToObject: { targetObject: /Goal, speed: 300 }")]
    [InlineData("QX_BezierCurve: { go: /Goal, poinCount: 5, moveSpeed: 300 }")]
    public void A_heavy_body_can_be_moved_up(string action)
    {
        new SceneObject("Goal").Transform.Position = new(0, 300);
        var o = Run(action);
        o.AddComponent<Body>().GravityScale = 100;
        Assert.InRange(Host.StepUntil(() => StateOf(o) == "Finished"), 55, 70);
    }

    /// <summary>
    /// In the tenth of a second after the flight the body must have begun to fall, hence at most
    /// 299. It must not have fallen more than 10, as it would with speed gathered during the whole
    /// flight.
    /// </summary>
    [Theory]
    [InlineData("FlyWithLoop: { finishPos: [0, 300], timeMove: 1 }")]
    [InlineData("MoveAlongArc: { finishMove: [0, 300], timeMove: 1 }")]
    [InlineData("Hop: { to: [0, 300], seconds: 1 }")]
    [InlineData("Glide: { to: [0, 300] }")]
    [InlineData("Glide: { y: 300 }")]
    [InlineData("FlyInArcToObject: { currentFood: self, targetPoint: /Goal, speed: 300 }")]
    public void A_heavy_body_falls_from_rest_after_its_flight(string action)
    {
        new SceneObject("Goal").Transform.Position = new(0, 300);
        var o = Run(action);
        o.AddComponent<Body>().GravityScale = 100;
        Host.StepUntil(() => StateOf(o) == "Finished");
        Host.StepSeconds(0.1f);
        Assert.InRange(o.Transform.Position.y, 290, 299);
    }

    /// <summary>
    /// These actions go on holding the object, so DONE is raised to make the machine leave them.
    /// Two seconds of gravity must not have built up in the body by then.
    /// </summary>
    [Theory]
    [InlineData("Place: { to: [0, 300], everyFrame: true }")]
    [InlineData("XQ_SKY_MoveTransformToPos: { target: [0, 300], everyFrame: true }")]
    [InlineData("YJ_TwoDimentionFollowAction: { target: /Goal }")]
    [InlineData("CopyPosition: { sceneObjectFollow: /Goal, everyFrame: true }")]
    [InlineData("FlyHelicopterToGroup: { currentFoodGroup: /Goal, MoveToPoint: true, DoNotExit: true }")]
    [InlineData("SteerShip: { CameraX: 0, CameraY: 900, radius: 300, everyFrame: true }")]
    public void A_heavy_body_that_was_held_up_for_long_falls_from_rest(string action)
    {
        new SceneObject("Goal").Transform.Position = new(0, 300);
        var o = Run(action);
        o.AddComponent<Body>().GravityScale = 100;
        Host.StepSeconds(2);
        o.GetComponent<StateMachine>()!.RaiseEvent("DONE");
        Host.StepSeconds(0.1f);
        Assert.InRange(o.Transform.Position.y, 280, 299);
    }

    /// <summary>
    /// The factor 0.5 applies to the size and keeps the sign: -1 becomes -0.5. The depth stays 1.
    /// </summary>
    [Fact]
    public void A_mirrored_thing_that_lands_smaller_goes_on_facing_its_way()
    {
        var o = Run("Place: { what: Scale, x: -1 }, Hop: { to: [0, 300], scale: 0.5 }");
        Host.StepUntil(() => StateOf(o) == "Finished");
        Assert.Equal(new(-0.5f, 0.5f, 1), o.Transform.LocalScale);
    }

    /// <summary>
    /// Only x is given, so the glide must leave y to the body, which falls in the meantime.
    /// </summary>
    [Fact]
    public void A_heavy_body_falls_while_it_glides_sideways()
    {
        var o = Run("Glide: { x: 300 }");
        o.AddComponent<Body>().GravityScale = 100;
        Host.StepUntil(() => StateOf(o) == "Finished");
        Assert.True(o.Transform.Position.y < -100);
    }

    /// <summary>
    /// The bird has a depth of 40, but the follower stays at 0. Only the lower limit is set, so
    /// -500 is held at -100 while 300 is reached. Full speed would be 10 in a frame; the first step
    /// is below 1 because the speed builds up over 0.3 seconds.
    /// </summary>
    [Theory]
    [InlineData(-500, -100)]
    [InlineData(300, 300)]
    public void A_follower_keeps_its_depth_and_its_limits(float height, float reached)
    {
        new SceneObject("Bird").Transform.Position = new(300, height, 40);
        var o = Run("YJ_TwoDimentionFollowAction: { target: /Bird, followSpeed: 600, timeToMaxDelta: 0.3, clampsY: true, minY: -100 }");
        Host.Step();
        Assert.InRange(o.Transform.Position.Magnitude, 0.001f, 1);
        Host.StepSeconds(2);
        AssertNear(new(300, reached), o.Transform.Position);
    }

    /// <summary>
    /// Both rides last 12 frames of a build-up that takes a full second. If the second one went on
    /// with the speed reached by the first, it would get further. The bird is far enough away that
    /// its distance plays no part.
    /// </summary>
    [Fact]
    public void A_follower_starts_softly_again_after_it_was_stopped_on_the_way()
    {
        new SceneObject("Bird").Transform.Position = new(9000, 0);
        var o = Make("""
            with:
              StateMachine:
                any: { GO: Go, STOP: Rest }
                states: { Rest: {}, Go: { do: [ YJ_TwoDimentionFollowAction: { target: /Bird, followSpeed: 600, timeToMaxDelta: 1 } ] } }
            """);
        Host.Step();
        Assert.Equal(Ride(), Ride(), 0.1f);

        float Ride()
        {
            var start = o.Transform.Position.x;
            o.GetComponent<StateMachine>()!.RaiseEvent("GO");
            Host.Step(12);
            o.GetComponent<StateMachine>()!.RaiseEvent("STOP");
            return o.Transform.Position.x - start;
        }
    }

    /// <summary>
    /// At a scale of 0 all children share one world position, so the swap has to work with local
    /// places, and those are what is compared. The seed is set before the shelf is made, because a
    /// shuffle may also leave the order as it was, which would fail the last check.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Things_on_a_shelf_swap_their_places_also_when_the_shelf_has_still_to_grow(float scale)
    {
        Rng.Seed(1);
        var shelf = Make($"{{ scale: {scale}, with: {{ XQ_ReshuffleChilds: {{}} }}, "
            + "children: [{ at: [1, 0] }, { at: [2, 0] }, { at: [3, 0] }, { at: [4, 0] }] }").Transform;
        Host.Step();
        var places = shelf.Children.Select(child => child.LocalPosition.x).ToList();
        Assert.Equal([1, 2, 3, 4], places.Order());
        Assert.NotEqual([1, 2, 3, 4], places);
    }

    /// <summary>
    /// Until it is enabled the follower leaves the rider alone. One second at 200 along the path
    /// gives a depth of 200, and the 50 comes from fierPos. Disabling it hands the rider to the
    /// station at local zero. The second ride must begin at the start of the path again to reach
    /// the same place.
    /// </summary>
    [Fact]
    public void A_path_follower_carries_its_passengers_and_hands_them_over()
    {
        Make("with: { BezierPath: { points: [[0, 0], [0, 0, 100], [0, 0, 200], [0, 0, 300]] } }");
        var rider = new SceneObject("Rider");
        var station = new SceneObject("Station");
        var train = Make("with: { PathFollower: { parent: /Station, children: [/Rider], fierPos: [50, 0], speed: 200, "
            + "endOfPathInstruction: Stop } }").GetComponent<PathFollower>()!;
        Host.Step(10);
        Assert.Null(rider.Transform.Parent);
        for (var ride = 0; ride < 2; ride++)
        {
            train.Enabled = true;
            Host.StepSeconds(1);
            AssertNear(new(50, 0, 200), rider.Transform.Position, 5);
            train.Enabled = false;
            Assert.Equal((station.Transform, Vector3.Zero), (rider.Transform.Parent, rider.Transform.LocalPosition));
        }
    }

    /// <summary>
    /// The rider stands 30 to the left of the train each time it is enabled. The distance has to be
    /// taken anew at each boarding, since the train has moved by 500 between the two rides.
    /// </summary>
    [Fact]
    public void Passengers_sit_where_they_boarded_after_their_train_was_moved_to_another_platform()
    {
        Make("with: { BezierPath: { points: [[0, 0], [100, 0], [200, 0], [300, 0]] } }");
        var rider = new SceneObject("Rider").Transform;
        var train = Make("with: { PathFollower: { children: [/Rider], fierPos: [0, 0], speed: 100 } }").GetComponent<PathFollower>()!;
        Host.Step();
        foreach (var platform in new[] { 0, 500 })
        {
            train.Transform.Position = new(platform, 0);
            rider.Position = new(platform - 30, 0);
            train.Enabled = true;
            Host.StepSeconds(1.2f);
            AssertNear(new(-30, 0), rider.Position - train.Transform.Position);
            train.Enabled = false;
        }
    }

    /// <summary>
    /// The speed is high enough to reach the end of the path within the two steps. The tilt there
    /// follows the last stretch: from [100, 200] to [0, 200] it points left, which is 180. A path
    /// up to the left ends at 315, half a turn from its direction of 135. The forward axis must
    /// still point along z, or the passengers would be seen from the side.
    /// </summary>
    [Theory]
    [InlineData("[100, 100], [200, 200], [300, 300]", 45)]
    [InlineData("[-100, 100], [-200, 200], [-300, 300]", 315)]
    [InlineData("[0, 100], [0, 200], [0, 300]", 90)]
    [InlineData("[100, 0], [100, 200], [0, 200]", 180)]
    public void Passengers_on_a_path_across_the_view_tilt_with_it_and_face_the_camera(string points, float angleAtTheEnd)
    {
        Make($"with: {{ BezierPath: {{ points: [[0, 0], {points}] }} }}");
        var rider = new SceneObject("Rider").Transform;
        var train = Make("with: { PathFollower: { children: [/Rider], speed: 99999, endOfPathInstruction: Stop } }");
        Host.Step();
        train.GetComponent<PathFollower>()!.Enabled = true;
        Host.Step(2);
        Assert.Equal(1, (rider.Rotation * Vector3.Forward).z, 0.001f);
        Assert.Equal(angleAtTheEnd, rider.EulerAngles.z, 10f);
    }

    /// <summary>
    /// A move of 2 units at a spacing of 0.5 gives four particles. A spacing of 0 must give none
    /// and must not loop without end. The rate is 0, so the particles come from the spacing alone.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 4)]
    [InlineData(0, 0)]
    public void A_trail_gets_a_particle_for_each_spacing(float spacing, int particles)
    {
        // The invariant culture keeps the decimal point in 0.5; a comma would split the value in
        // the YAML.
        var o = Make(FormattableString.Invariant($$"""
            with: { StrimingRotation: { planeTr: self, rainbowTr: Rainbow, stepEmit: {{spacing}} } }
            children: [{ name: Rainbow, with: { Particles: { rate: 0, inWorldSpace: true } } }]
            """));
        o.Transform.Position = new(2, 0);
        Host.Step(20);
        Assert.Equal(particles, o.GetComponentInChildren<Particles>()!.Count);
    }

    /// <summary>
    /// The turn of 40 degrees is spread over the four particles of one move in steps of 40 / 4 =
    /// 10. It begins with the old angle, so the last particle has 30 and not yet 40.
    /// </summary>
    [Fact]
    public void A_trail_turns_its_particles_like_the_object()
    {
        var o = Make("""
            with: { StrimingRotation: { planeTr: self, rainbowTr: Rainbow, stepEmit: 0.5 } }
            children: [{ name: Rainbow, with: { Particles: { rate: 0, inWorldSpace: true } } }]
            """);
        o.Transform.Position = new(2, 0);
        o.Transform.EulerAngles = new(0, 0, 40);
        Host.Step(20);
        var trail = new Particle[4];
        o.GetComponentInChildren<Particles>()!.GetParticles(trail);
        Assert.Equal([0, 10, 20, 30], trail.Select(particle => MathF.Round(particle.rotation)));
    }

    /// <summary>
    /// An angle of 90 leads to x = 2 and y = 0, so angles here are not counted from the x axis. The
    /// depth of the start is kept. The object at [300, 0] has a radius of 100, and a point 50 above
    /// its centre is moved out to 100.
    /// </summary>
    [Theory]
    [InlineData("ZJ_GetPosByAngleAndDistance: { useVectorPos: true, startPos: [0, 0, 5], angle: 90, distance: 2, vector3Variable: $point }",
        2, 0, 5)]
    [InlineData("JD2_TestMousePos: { MouseX: 300, MouseY: 50, ResPos: $point }", 300, 100, 50)]
    [InlineData("JD1_TestMousePos: { MouseX: 300, MouseY: -20, ResPos: $point }", 300, -66.67f, 750)]
    [InlineData("JD1_TestMousePos: { MouseX: 360, MouseY: -20, ResPos: $point }", 360, -20, 750)]
    [InlineData("ScaleOnMouseDrag: { scaleX: 1.6, scaleY: 1.6, scaleXForMult: 1.5, scaleYForMult: 2, ResScale: $point }", 1.5f, 2, 0)]
    public void Points_are_worked_out(string action, float x, float y, float z)
    {
        Make("{ at: [300, 0], with: { SphereCollider: { radius: 100 } } }").Name = "GUSAK";
        var o = Run(action);
        Host.Step();
        AssertNear(new(x, y, z), o.GetComponent<StateMachine>()!.Get<Vector3>("point"), 0.01f);
    }

    /// <summary>
    /// The stored angle is the one before the limit, and only the object is held to it. In the
    /// second case the direction is -173.66, less the offset of 90 gives -263.66, which is the same
    /// as 96.34 and is cut to 60. In the third, -135 equals 225 and lies between 135 and 270, so it
    /// stays.
    /// </summary>
    [Theory]
    [InlineData("touchPosition: [0, 9], minAngle: -45, maxAngle: 45", 90, 45)]
    [InlineData("touchPosition: [-9, -1], offsetAngle: 90, minAngle: -60, maxAngle: 60", -263.66f, 60)]
    [InlineData("touchPosition: [-9, -9], minAngle: 135, maxAngle: 270", -135, 225)]
    public void An_aim_turns_only_as_far_as_its_limit(string aim, float stored, float angle)
    {
        var o = Run($"QX_AngleBeetwenTwoVectors: {{ {aim}, moveObject: true, storeAngleAxisZ: $out }}");
        Assert.Equal(stored, o.GetComponent<StateMachine>()!.Get<float>("out"), 0.01f);
        Assert.Equal(angle, o.Transform.EulerAngles.z, 0.01f);
    }

    /// <summary>
    /// In the plane the distance is 5, from 3 and 4; with the depth of 900 it would be far more. A
    /// distance equal to the target already counts as Less. Without an object WJ_GetDistance
    /// finishes, whereas the JD4 action stays in Go.
    /// </summary>
    [Theory]
    [InlineData("XQ_GetDistance: { goTo: /Far, targetDistance: 5, GreaterLess: Less, Exit: DONE }", "Done")]
    [InlineData("WJ_GetDistance: { GOto: /Far, targetDistance: 6, Exit: DONE }", "Go")]
    [InlineData("WJ_GetDistance: { GOto: none, Exit: DONE }", "Finished")]
    [InlineData("JD4_WJ_GetDistance: { goTo: none, Exit: DONE }", "Go")]
    public void Distances_ignore_depth(string action, string state)
    {
        new SceneObject("Far").Transform.Position = new(3, 4, 900);
        var o = Run(action);
        Host.Step();
        Assert.Equal(state, StateOf(o));
    }
}
