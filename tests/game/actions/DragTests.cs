/*
 * Drives the drag actions with a simulated mouse and fingers and checks where a thing ends, how
 * large it is and in which state. Draggable builds the usual thing: a press takes it from Rest to
 * Held, where the drag action runs, and the action's UP event leads back to Rest. HOME and AGAIN
 * work from any state, the first to mark an arrival or a tap, the second to enter Held anew. Input
 * takes effect as the host steps, so tests alternate pointer calls with steps, and Hold leaves the
 * pointer pressed until the test releases it.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests;

public sealed class DragTests : MovingTest
{
    /// <summary>
    /// A thing starts at depth 5, so a held one is told by its depth of -50 and one that is back by
    /// 5.
    /// </summary>
    private const string Homing = "scaleMultiplier: 1.5, z: -50, resetZ: true, moveToStart: true, speed: 600";
    private static readonly Vector3 Home = new(100, 0, 5);

    // The pointer follows the mouse only from its first use on.
    public DragTests() => InputMT.GetMouseButton();

    [Theory]
    [InlineData("WJ_FollowMouse")]
    [InlineData("JD1_WJ_FollowMouse")]
    [InlineData("JD3_WJ_FollowMouse")]
    public void The_grabbed_point_stays_under_the_finger_and_a_thing_caught_in_flight_still_goes_home(string drag)
    {
        var thing = Draggable(drag, Homing + ", FinishMoveToStartEvent: HOME");
        // The press is 20 right of and 10 above the middle at (100, 0). With the finger at (-200,
        // 110) the middle must therefore be at (-220, 100).
        Hold(Pixel(120, 10), Pixel(-200, 110));
        AssertNear(new(-220, 100, -50), thing.Transform.Position);
        AssertNear(new(1.5f, 1.5f, 1), thing.Transform.LocalScale, 0.001f);

        Host.Pointer.Release();
        Host.Step(10);
        // Catches the thing on its way home. The place where it is caught must not become its new
        // home.
        Hold(Host.PixelOf(thing), Pixel(0, -200));
        Host.Step(30);
        // The thing flies on between the reading of its pixel and the frame that catches it, so
        // the grabbed point may be off by about one frame's way.
        AssertNear(new(0, -200, -50), thing.Transform.Position, 12);
        Host.Pointer.Release();
        Host.StepUntil(() => StateOf(thing) == "Home");
        Host.Step();
        AssertAtRest(thing);
    }

    [Theory]
    [InlineData("WJ_FollowMouse")]
    [InlineData("JD1_WJ_FollowMouse")]
    public void Drumming_fingers_leave_the_thing_at_home_in_its_own_size(string drag)
    {
        var thing = Draggable(drag, Homing);
        // The fixed seed repeats the same sequence of touches in each run.
        var random = new Random(7);
        var down = new bool[3];
        for (var i = 0; i < 400; i++)
        {
            var finger = random.Next(3);
            // The thing reaches 50 to each side of its middle but the touches up to 60, so some of
            // them miss it.
            var at = Host.PixelOf(thing) + new Vector2(random.Next(-60, 60), random.Next(-60, 60));
            // Only a finger that is down can move. One that is down and does not move is lifted,
            // and one that is up is put down.
            var moves = down[finger] && random.Next(2) == 0;
            if (moves) Host.TouchMove(finger, at);
            else if (down[finger]) Host.TouchUp(finger, at);
            else Host.TouchDown(finger, at);
            if (!moves) down[finger] = !down[finger];
            // Zero steps are possible, so several touches can fall into the same frame.
            Host.Step(random.Next(3));
        }
        // Lifts the fingers whether they are down or not, so that none holds the thing while it
        // has four seconds to fly home.
        for (var finger = 0; finger < 3; finger++) Host.TouchUp(finger, default);
        Host.StepSeconds(4);
        Assert.Equal("Rest", StateOf(thing));
        AssertAtRest(thing);
    }

    [Fact]
    public void A_thing_that_is_caught_in_flight_before_the_finger_presses_gets_its_own_size_back()
    {
        var thing = Draggable("JD1_WJ_FollowMouse", Homing);
        Hold(Pixel(100, 0), Pixel(-200, 0));
        Host.Pointer.Release();
        Host.Step(10);
        // Enters Held by the event alone, in mid-flight and with no finger down. The real press
        // follows a frame later, when the drag action is already waiting.
        thing.GetComponent<StateMachine>()!.RaiseEvent("MouseMT/Down");
        Host.Step();
        Hold(Host.PixelOf(thing), Pixel(0, -200));
        Host.Pointer.Release();
        Host.StepSeconds(4);
        AssertAtRest(thing);
    }

    [Theory]
    [InlineData(200, "Held")]
    [InlineData(10, "Rest")]
    public void Another_finger_takes_over_from_a_resting_one_but_not_from_one_that_drags(float way, string state)
    {
        var thing = Draggable("WJ_FollowMouse", Homing);
        // Gives the second finger something of its own to press.
        Make("{ at: [-300, 0], with: { BoxCollider2D: { size: [100, 100] } } }");
        Host.TouchDown(0, Pixel(100, 0));
        Host.Step();
        // With a way of 200 the first finger drags, so the thing stays with it. A way of 10 counts
        // as resting, so the second finger takes over and the thing goes home.
        Host.TouchMove(0, Pixel(100, way));
        Host.Step();
        Host.TouchDown(1, Pixel(-300, 0));
        Host.Step(20);
        Assert.Equal(state, StateOf(thing));
        AssertNear(state == "Held" ? new(100, way, -50) : Home, thing.Transform.Position);
    }

    [Fact]
    public void A_thing_that_still_flies_home_from_an_earlier_state_stays_where_the_next_state_lets_go_of_it()
    {
        // The flight begins in Homing and the release raises DROP at once, so the thing is already
        // in Free while it still flies. Free has no moveToStart and must end that flight when it
        // takes hold.
        var thing = Make("""
            with:
              StateMachine:
                states:
                  Homing: { do: [ WJ_FollowMouse: { moveToStart: true, speed: 300, onMouseUp: DROP } ], on: { DROP: Free } }
                  Free: { do: [ WJ_FollowMouse: {} ] }
            """);
        Host.Step();
        Hold(Pixel(0, 0), Pixel(-300, 0));
        Host.Pointer.Release();
        Host.Step(10);
        Hold(Host.PixelOf(thing), Pixel(0, -200));
        Host.Pointer.Release();
        // Read before another frame passes. Two seconds are ample for the 200 back to the start at
        // speed 300, so a flight that went on would show.
        var dropped = thing.Transform.Position;
        Host.StepSeconds(2);
        AssertNear(dropped, thing.Transform.Position);
    }

    [Theory]
    [InlineData("WJ_FollowMouse", "moveToStart: true, speed: 900", 100, 0)]
    [InlineData("JD1_WJ_FollowMouse", "moveToStart: true, speed: 900", 100, 0)]
    [InlineData("WJ_FollowMouse", "z: -50, resetZ: true", -200, 100)]
    [InlineData("QZ_FollowMouse", "z: -50, resetZ: true", -200, 100)]
    public void A_thing_keeps_its_home_when_its_state_is_entered_again_in_the_middle_of_a_drag(string drag, string fields, float x, float y)
    {
        var thing = Draggable(drag, fields);
        Hold(Pixel(100, 0), Pixel(-200, 100));
        // Enters Held again while the thing is at (-200, 100) and maybe at depth -50. Neither may
        // be taken for its home: the first two rows must return to (100, 0), and all four to depth
        // 5.
        thing.GetComponent<StateMachine>()!.RaiseEvent("AGAIN");
        Host.Step(2);
        Host.Pointer.Release();
        Host.StepSeconds(1);
        Assert.Equal("Rest", StateOf(thing));
        // The way home is about 316 long, so at speed 900 one second is enough. The rows without
        // moveToStart stay where they were dropped.
        AssertNear(new(x, y, 5), thing.Transform.Position);
    }

    /// <summary>
    /// WJ_FollowMouse takes z as the depth itself, but QZ_FollowMouse adds it: 5 and -20 give -15.
    /// Changes that piled up over six drags would end at a size of about 2.99 or a depth of -115.
    /// </summary>
    [Theory]
    [InlineData("WJ_FollowMouse", "scaleMultiplier: 1.2, ResetScale: false", 5, 1.2f)]
    [InlineData("QZ_FollowMouse", "z: -20", -15, 1)]
    public void Many_drags_change_a_thing_no_more_than_one(string drag, string fields, float depth, float size)
    {
        var thing = Draggable(drag, fields);
        for (var i = 0; i < 6; i++)
        {
            Hold(Host.PixelOf(thing), Pixel(100, 0));
            Host.Pointer.Release();
            Host.Step(2);
        }
        AssertNear(new(100, 0, depth), thing.Transform.Position);
        Assert.Equal(size, thing.Transform.LocalScale.x, 0.001f);
    }

    [Fact]
    public void A_thing_that_grew_while_it_waited_for_a_finger_keeps_its_new_size_when_it_is_dragged()
    {
        var thing = Draggable("WJ_FollowMouse", "ResetScale: false");
        var machine = thing.GetComponent<StateMachine>()!;
        // Enters Held with no finger down, so the action waits while the thing is doubled. On the
        // second entry it must go by the size of 2 and not by the 1 it met first.
        machine.RaiseEvent("AGAIN");
        Host.Step();
        thing.Transform.LocalScale *= 2;
        machine.RaiseEvent("AGAIN");
        Hold(Host.PixelOf(thing), Pixel(100, 0));
        Assert.Equal(2, thing.Transform.LocalScale.x);
    }

    [Theory]
    [InlineData("Drag")]
    [InlineData("WJ_FollowMouse")]
    [InlineData("QZ_FollowMouse")]
    public void A_thing_that_is_held_in_the_middle_of_a_bounce_gets_its_own_size_back(string drag)
    {
        var thing = Draggable(drag, "scaleMultiplier: 1.5");
        thing.Transform.Bounce();
        Host.StepSeconds(0.04f);
        // Makes sure that the bounce is really under way. Otherwise the hold below would start
        // from the plain size and prove nothing.
        Assert.True(thing.Transform.LocalScale.x > 1.05f);
        Hold(Pixel(100, 0), Pixel(200, 0));
        // Gives the bounce time to run out while the thing is held, so that it cannot change the
        // size after the release.
        Host.StepSeconds(1);
        Host.Pointer.Release();
        Host.Step(2);
        Assert.Equal("Rest", StateOf(thing));
        AssertNear(Vector3.One, thing.Transform.LocalScale);
    }

    [Theory]
    [InlineData("Drag")]
    [InlineData("WJ_FollowMouse")]
    [InlineData("QZ_FollowMouse")]
    [InlineData("WJ_SwitchSound")]
    public void A_thing_that_is_caught_in_flight_stays_under_the_finger(string drag)
    {
        var thing = Draggable(drag, "");
        // Starts a flight of one second that does not come from a drag. The drag action has to
        // stop it, or the thing would slip from under the finger.
        thing.Transform.MoveTo(new(400, 0, 5), 1);
        Host.StepSeconds(0.3f);
        var caught = thing.Transform.Position;
        Hold(Host.PixelOf(thing), Pixel(-200, 100));
        // Shows that the thing had left 100 and not yet reached 400 when it was caught.
        Assert.True(caught.x is > 110 and < 390);
        AssertNear(new(-200, 100, 5), thing.Transform.Position, 20);
    }

    [Fact]
    public void A_thing_that_is_caught_in_flight_goes_home_to_where_it_flew()
    {
        var thing = Draggable("WJ_FollowMouse", "moveToStart: true, speed: 900");
        thing.Transform.MoveTo(new(400, 0, 5), 1);
        Host.StepSeconds(0.3f);
        Hold(Host.PixelOf(thing), Pixel(-200, 100));
        Host.Pointer.Release();
        Host.StepSeconds(1);
        // Home is the goal of the interrupted flight, neither the old place at 100 nor the point
        // where the finger caught the thing.
        AssertNear(new(400, 0, 5), thing.Transform.Position);
    }

    [Theory]
    [InlineData("Drag")]
    [InlineData("WJ_FollowMouse")]
    [InlineData("QZ_FollowMouse")]
    public void A_thing_that_bounces_at_each_touch_keeps_its_own_size(string drag)
    {
        var thing = Draggable(drag, "scaleMultiplier: 1.5");
        for (var i = 0; i < 6; i++)
        {
            Host.Pointer.Press(Pixel(100, 0));
            Host.Step();
            // The bounce starts while the thing is held and perhaps enlarged. That larger size
            // must not be kept as its own, or it would grow with each of the six rounds.
            thing.Transform.Bounce();
            Host.Step(2);
            Host.Pointer.Release();
            Host.Step(4);
        }
        Host.StepSeconds(1);
        AssertNear(Vector3.One, thing.Transform.LocalScale);
    }

    [Theory]
    [InlineData(100, 0.2f, 20)]
    [InlineData(2, 1, 10)]
    public void A_body_that_was_held_for_long_falls_like_any_other(float gravityScale, float seconds, float way)
    {
        var thing = Draggable("WJ_FollowMouse", "");
        thing.AddComponent<Body>().GravityScale = gravityScale;
        Hold(Pixel(100, 0), Pixel(100, 200));
        // Gravity must not build up speed during these three seconds, since the fall has to begin
        // from rest.
        Host.StepSeconds(3);
        Host.Pointer.Release();
        Host.StepSeconds(seconds);
        // The way is half the gravity times the scale and the squared time. With a gravity near
        // 10, scale 100 and 0.2 seconds give 20, and scale 2 and one second give 10.
        Assert.Equal(200 - way, thing.Transform.Position.y, 3f);
    }

    [Fact]
    public void A_heavy_body_flies_home()
    {
        var thing = Draggable("WJ_FollowMouse", Homing + ", FinishMoveToStartEvent: HOME");
        thing.AddComponent<Body>().GravityScale = 100;
        Hold(Pixel(100, 0), Pixel(100, -300));
        Host.Pointer.Release();
        // A way of 300 at speed 600 takes half a second, about 30 frames at 60 a second. The
        // strong gravity may neither hold the thing back nor speed it up.
        Assert.InRange(Host.StepUntil(() => StateOf(thing) == "Home"), 25, 40);
    }

    [Fact]
    public void Off_the_window_it_stays_in_reach_and_losing_the_focus_drops_it()
    {
        var thing = Draggable("WJ_FollowMouse", "z: -50, resetZ: true");
        // The target is given in raw pixels far outside the window. The thing stops at (512,
        // -384), the lower right corner, and losing the focus then ends the drag as a release
        // would.
        Hold(Pixel(100, 0), new(5000, -900));
        Host.Focus(false);
        Host.Step(2);
        Assert.Equal("Rest", StateOf(thing));
        AssertNear(new(512, -384, 5), thing.Transform.Position);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_mouse_button_drags_and_another_one_meanwhile_changes_nothing(int button)
    {
        var thing = Draggable("WJ_FollowMouse", Homing);
        // Pairs 0 with 1, 1 with 2 and 2 with 0. The other button goes down and up beside the
        // thing while the first one stays pressed.
        var other = (button + 1) % 3;
        Host.Pointer.Press(Pixel(100, 0), button);
        Host.Step(2);
        Host.Pointer.Press(Pixel(-100, 0), other);
        Host.Step(2);
        Host.Pointer.Release(other);
        Host.Pointer.Move(Pixel(-200, 0));
        Host.Step(2);
        AssertNear(new(-200, 0, -50), thing.Transform.Position);
        Host.Pointer.Release(button);
        Host.StepSeconds(4);
        Assert.Equal("Rest", StateOf(thing));
        AssertAtRest(thing);
    }

    [Fact]
    public void Without_a_multiplier_the_held_thing_keeps_its_size()
    {
        var thing = Draggable("WJ_FollowMouse", "scaleMultiplier: none");
        Hold(Pixel(100, 0), Pixel(200, 0));
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
    }

    [Fact]
    public void A_stretched_thing_keeps_its_shape_in_the_hand()
    {
        var thing = Draggable("Drag", "scaleMultiplier: 2");
        thing.Transform.LocalScale = new(1, 0.5f, 1);
        Hold(Pixel(100, 0), Pixel(200, 0));
        // The multiplier works on each axis by itself, so 1 by 0.5 becomes 2 by 1. The depth scale
        // stays 1.
        Assert.Equal(new(2, 1, 1), thing.Transform.LocalScale);
    }

    [Theory]
    [InlineData("Drag")]
    [InlineData("WJ_FollowMouse")]
    [InlineData("QZ_FollowMouse")]
    public void A_thing_is_larger_while_the_finger_that_took_it_holds_it(string drag)
    {
        var thing = Draggable(drag, "scaleMultiplier: 2");
        Hold(Pixel(100, 0), Pixel(200, 0));
        // Depth is left out of the comparison, so only width and height must have doubled.
        AssertNear(new(2, 2, 1), thing.Transform.LocalScale with { z = 1 });
        Host.Pointer.Release();
        Host.Step(2);
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
    }

    [Fact]
    public void A_released_thing_is_its_own_size_at_once_but_is_drawn_larger_until_it_has_shrunk()
    {
        var thing = Draggable("Drag", "scaleMultiplier: 2, ScaleTime: 0.1");
        // DrawnSize gets its value while the thing is rendered, so the thing needs a mesh and a
        // material.
        thing.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(100, 100);
        thing.AddComponent<MeshRenderer>().SharedMaterial = new("KelvoUber/RGBA/T/Blend: Alpha");
        var picture = thing.AddComponent<DrawnSize>();
        Hold(Pixel(100, 0), Pixel(200, 0));
        Host.StepSeconds(0.2f);
        Host.Pointer.Release();
        Host.StepUntil(() => StateOf(thing) == "Rest");
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
        // LocalScale is already 1 between frames, yet the last drawing still used a size between
        // the two. The 0.2 seconds below outlast the ScaleTime of 0.1.
        Assert.InRange(picture.Scale, 1.6f, 1.99f);
        Host.StepSeconds(0.2f);
        Assert.Equal(1, picture.Scale);
    }

    /// <summary>
    /// The drag goes from (100, 0) to (300, 80). Where both axes are locked only x is held:
    /// WJ_FollowMouse still ends at y 80, and QZ_SwitchSound at 30 because of its limit. A limit
    /// without min bounds the upper side alone.
    /// </summary>
    [Theory]
    [InlineData("WJ_FollowMouse", "StopX: true, StopY: true", 100, 80, 5)]
    [InlineData("WJ_FollowMouse", "StopY: true", 300, 0, 5)]
    [InlineData("QZ_FollowMouse", "z: -20, scaleMultiplier: 2", 300, 80, -15)]
    [InlineData("WJ_SwitchSound", "extrX: { min: 0, max: 150 }, extrY: { min: -90, max: 90 }", 150, 80, 5)]
    [InlineData("WJ_SwitchSound", "extrX: { max: 150 }", 150, 80, 5)]
    [InlineData("QZ_SwitchSound", "axisX: true, axisY: true, extrY: { min: 0, max: 30 }", 100, 30, 5)]
    public void Locks_and_limits_say_where_it_is_dropped(string drag, string fields, float x, float y, float z)
    {
        var thing = Draggable(drag, fields);
        Host.Drag(Pixel(100, 0), Pixel(300, 80), 20);
        Host.Step(2);
        Assert.Equal("Rest", StateOf(thing));
        AssertNear(new(x, y, z), thing.Transform.Position);
        Assert.Equal(Vector3.One, thing.Transform.LocalScale);
    }

    [Theory]
    [InlineData("onTap: HOME", 9, "Home")]
    [InlineData("onTap: HOME", 10, "Rest")]
    [InlineData("", 9, "Rest")]
    public void A_knob_released_within_nine_frames_was_tapped(string tap, int frames, string state)
    {
        // Nine frames are still a tap and ten are not. With no onTap even the short press ends
        // with UP and so in Rest.
        var thing = Draggable("WJ_SwitchSound", tap);
        Host.Pointer.Press(Pixel(100, 0));
        Host.Step(frames);
        Host.Pointer.Release();
        Host.Step();
        Assert.Equal(state, StateOf(thing));
    }

    [Theory]
    [InlineData(0, "Home")]
    [InlineData(50, "Home")]
    [InlineData(200, "Rest")]
    public void A_thing_that_was_carried_about_and_put_back_is_not_tapped(float way, string state)
    {
        var thing = Draggable("Drag", "onTap: HOME");
        Hold(Pixel(100, 0), Pixel(100 + way, 0));
        // The finger is back where it pressed in each case, so the distance at the release says
        // nothing. What counts is how far it went meanwhile: 50 is still a tap, 200 is not.
        Host.Pointer.Move(Pixel(100, 0));
        Host.Step();
        Host.Pointer.Release();
        Host.Step(2);
        Assert.Equal(state, StateOf(thing));
    }

    [Theory]
    [InlineData(0.2f, "Rest")]
    [InlineData(0.6f, "Home")]
    public void A_thing_that_is_caught_as_soon_as_it_has_slipped_away_is_not_tapped(float pause, string state)
    {
        var thing = Draggable("Drag", "onTap: HOME");
        Hold(Pixel(100, 0), Pixel(300, 0));
        Host.Pointer.Release();
        // A tap 0.2 seconds after the drop counts as catching the thing again, one after 0.6
        // seconds as a tap of its own.
        Host.StepSeconds(pause);
        Host.Tap(thing);
        Host.Step();
        Assert.Equal(state, StateOf(thing));
    }

    [Fact]
    public void A_thing_under_a_resting_hand_is_not_tapped_when_the_other_hand_takes_something_else()
    {
        var thing = Draggable("Drag", "onTap: HOME");
        Make("{ at: [-300, 0], with: { BoxCollider2D: { size: [100, 100] } } }");
        Host.TouchDown(0, Pixel(100, 0));
        Host.Step(10);
        // The second finger takes over from the resting one, which ends the hold without a
        // release. That must lead to Rest by UP and not to Home by onTap.
        Host.TouchDown(1, Pixel(-300, 0));
        Host.Step(2);
        Assert.Equal("Rest", StateOf(thing));
    }

    /// <summary>
    /// Notes the scale that is in force during drawing, which can differ from the one a test reads
    /// between frames.
    /// </summary>
    private sealed class DrawnSize : Script
    {
        public float Scale { get; private set; }

        protected override void OnWillRender(Camera camera) => Scale = Transform.LocalScale.x;
    }

    private SceneObject Draggable(string drag, string fields)
    {
        // Doubled braces are filled in by C#, single ones belong to the YAML. The fields come
        // after onMouseUp and may be empty, as YAML allows a comma at the end of such a map.
        var thing = Make($$"""
            at: [100, 0, 5]
            with:
              BoxCollider2D: { size: [100, 100] }
              StateMachine:
                any: { HOME: Home, AGAIN: Held }
                states:
                  Rest: { on: { MouseMT/Down: Held } }
                  Held: { do: [ {{drag}}: { onMouseUp: UP, {{fields}} } ], on: { UP: Rest } }
                  Home: {}
            """);
        // Lets the machine enter Rest first, as only Rest listens for the press.
        Host.Step();
        return thing;
    }

    /// <summary>
    /// The frame between press and move lets the press be seen at its own place, which fixes the
    /// grabbed point. The pointer is still down on return.
    /// </summary>
    private void Hold(Vector2 from, Vector2 to)
    {
        Host.Pointer.Press(from);
        Host.Step();
        Host.Pointer.Move(to);
        Host.Step();
    }

    private void AssertAtRest(SceneObject thing)
    {
        AssertNear(Home, thing.Transform.Position);
        AssertNear(Vector3.One, thing.Transform.LocalScale, 0.001f);
        // A SpeedMover that is left over would mean that the flight home has not ended, even if
        // the place is already right.
        Assert.Null(thing.GetComponent<SpeedMover>());
        AssertSilent();
    }
}
