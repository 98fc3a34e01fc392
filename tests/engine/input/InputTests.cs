/*
 * Checks how raw events from pointer, fingers and keys become the state that a game reads from
 * Input in each frame. Events given to Host wait until Host.Step runs a frame, so several calls
 * before one step stand for input that arrives together. Most tests therefore queue events, step
 * once and look at phases, positions and counts. When several frames run for one picture,
 * InputState.ShareAmong spreads the waiting events over them.
 */
namespace Kelvo.Engine.Tests;

public sealed class InputTests : HeadlessTest
{
    [Fact]
    public void A_press_and_release_that_arrive_together_take_two_frames()
    {
        // A press and a release in one frame would be missed by a game that asks whether the
        // button is held, so the release waits for the second frame. The move came after the
        // release and waits for the third, which keeps the position at 10 until then.
        Host.Pointer.Press(new(10, 20));
        Host.Pointer.Release();
        Host.Pointer.Move(new(300, 20));
        Host.Step();
        Assert.True(Input.MousePressed() && Input.MouseHeld() && !Input.MouseReleased());
        Assert.Equal(TouchPhase.Began, Input.Touches.Single().Phase);
        Host.Step();
        Assert.True(Input.MouseReleased() && !Input.MouseHeld());
        Assert.Equal(new Vector2(10, 20), Input.MousePosition);
        Assert.Equal(TouchPhase.Ended, Input.Touches.Single().Phase);
        Host.Step();
        Assert.Equal(new Vector2(300, 20), Input.MousePosition);
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void Every_button_counts_as_the_left_one_from_the_first_press_to_the_last_release()
    {
        const int left = 0, right = 1;
        // The right button alone already counts as a press of the left. The left one then adds no
        // second press, and the right one's release is told only to those who ask for that button,
        // because the left is still down.
        Host.Pointer.Press(default, right);
        Host.Step();
        Assert.True(Input.MousePressed() && Input.MouseHeld());
        Host.Pointer.Press(default, left);
        Host.Step();
        Assert.True(!Input.MousePressed() && Input.MouseHeld());
        Host.Pointer.Release(right);
        Host.Step();
        Assert.True(Input.MouseReleased(right) && !Input.MouseReleased() && Input.MouseHeld());
        Host.Pointer.Release(left);
        Host.Step();
        Assert.True(Input.MouseReleased() && !Input.MouseHeld());
    }

    [Fact]
    public void Frames_that_run_at_once_share_the_way_of_the_finger()
    {
        Host.Pointer.Press(default);
        Host.Step();
        for (var x = 10; x <= 50; x += 10) Host.Pointer.Move(new(x, 0));
        Host.Pointer.Release();
        // Five moves and a release make six events, two for each of three frames: the first ends
        // at 20, the second at 40, and the third takes 50 and the release.
        InputState.ShareAmong(3);
        var seen = new List<(float, bool)>();
        for (var frame = 0; frame < 3; frame++)
        {
            Host.Step();
            seen.Add((Input.MousePosition.x, Input.MouseHeld()));
        }
        Assert.Equal([(20, true), (40, true), (50, false)], seen);
    }

    /// <summary>The computer shows 4 pictures a second, and the child taps 12 times a second, for a minute.</summary>
    [Fact]
    public void A_slow_computer_keeps_up_with_a_drumming_child()
    {
        // 240 pictures at 4 a second are a minute. Three taps need six frames, as press and
        // release never share one, but a picture has only five, so the input would fall further
        // behind with each picture unless some of it is given up.
        const int pictures = 240, frames = 5, taps = 3, mostPicturesLate = 4;
        for (var picture = 0; picture < pictures; picture++)
        {
            for (var tap = 0; tap < taps; tap++)
            {
                // The picture's number serves as the x position, so the difference measured below
                // is the age of a press in pictures.
                Host.Pointer.Press(new(picture, 0));
                Host.Pointer.Move(new(picture, 9));
                Host.Pointer.Release();
            }
            InputState.ShareAmong(frames);
            var presses = 0;
            for (var frame = 0; frame < frames; frame++)
            {
                Host.Step();
                if (!Input.MousePressed()) continue;
                Assert.InRange(picture - Input.MousePosition.x, 0, mostPicturesLate);
                presses++;
            }
            // Catching up must not swallow the taps altogether: each picture shows at least one
            // press.
            Assert.NotEqual(0, presses);
        }
    }

    [Fact]
    public void Fingers_keep_their_number_and_free_ones_are_used_again()
    {
        // The system's numbers 77 and 99 become the fingers 0 and 1. An ended touch stays in the
        // list for its last frame, and only then is its number free.
        Host.TouchDown(77, new(1, 1));
        Host.TouchDown(99, new(2, 2));
        Host.Step();
        Host.TouchUp(77, new(1, 1));
        Host.TouchMove(99, new(5, 2));
        Host.Step();
        Assert.Equal([(0, TouchPhase.Ended), (1, TouchPhase.Moved)], Input.Touches.Select(t => (t.Finger, t.Phase)));
        Assert.Equal(new Vector2(3, 0), Input.GetTouch(1).Delta);
        Host.TouchDown(5, new(3, 3));
        Host.Step();
        // The new finger gets the free number 0 but stands behind the older one, as the list goes
        // by age.
        Assert.Equal([(1, TouchPhase.Stationary), (0, TouchPhase.Began)], Input.Touches.Select(t => (t.Finger, t.Phase)));
        Input.MultiTouch = false;
        // Takes effect without a step. The mouse is not held, since touches do not act as one
        // unless asked to.
        Assert.Equal(1, Input.TouchCount);
        Assert.False(Input.MouseHeld());
    }

    [Fact]
    public void Fingers_move_the_mouse_only_when_asked_to()
    {
        Input.TouchesActAsMouse = true;
        Host.TouchDown(3, new(40, 50));
        Host.TouchDown(4, new(90, 90));
        Host.Step();
        Assert.True(Input.MousePressed());
        Assert.Equal(new Vector2(40, 50), Input.MousePosition);
        // The mouse belongs to the first finger, so it is released although the second is still
        // down. Both touches count, as the ended one is listed for this frame.
        Host.TouchUp(3, new(41, 50));
        Host.Step();
        Assert.True(Input.MouseReleased());
        Assert.Equal(2, Input.TouchCount);
    }

    [Fact]
    public void Losing_the_focus_cancels_touches_and_releases_all()
    {
        Host.Pointer.Press(new(1, 1));
        Host.Hold(Keys.A);
        Host.TouchDown(1, new(5, 5));
        Host.Step();
        Host.Focus(false);
        Host.Step();
        Assert.All(Input.Touches, t => Assert.Equal(TouchPhase.Cancelled, t.Phase));
        // The held mouse button is a touch as well, which with the finger makes two.
        Assert.Equal(2, Input.TouchCount);
        Assert.True(Input.MouseReleased() && Input.KeyReleased(Keys.A) && !Input.AnyHeld);
        Host.Step();
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void A_press_in_the_frame_that_lost_the_focus_counts()
    {
        Host.TouchDown(1, new(5, 5));
        Host.Step();
        Host.Focus(false);
        // The same finger comes down again before the frame runs, so one frame has to show the old
        // touch as cancelled and the new one as begun.
        Host.TouchDown(1, new(7, 7));
        Host.Step();
        Assert.Equal([TouchPhase.Cancelled, TouchPhase.Began], Input.Touches.Select(t => t.Phase));
        Host.Step();
        Assert.Equal(new Vector2(7, 7), Input.Touches.Single().Position);
    }

    [Fact]
    public void A_cancelled_touch_stays_cancelled_when_the_finger_leaves()
    {
        Host.TouchDown(1, new(5, 5));
        Host.Step();
        Host.Focus(false);
        // The finger goes up before the cancellation was seen by a frame; it must not turn into an
        // ordinary end, which a game could take for a tap.
        Host.TouchUp(1, new(5, 5));
        Host.Step();
        Assert.Equal(TouchPhase.Cancelled, Input.GetTouch(0).Phase);
    }

    [Fact]
    public void Arrow_keys_tilt_and_steer()
    {
        Assert.True(new Vector3(0, 0, -1) == Input.Acceleration);
        Host.Hold(Keys.Left);
        Host.Step(18);
        // After 18 frames the tilt has reached its full 0.7, the raw axis is at -1 from the start,
        // and the smoothed one is still on its way.
        Assert.True(new Vector3(-0.7f, 0, -1) == Input.Acceleration);
        Assert.Equal(-1, Input.AxisRaw("Horizontal"));
        Assert.InRange(Input.Axis("Horizontal"), -0.95f, -0.5f);
        Host.Release(Keys.Left);
        Host.Step(18);
        Assert.True(new Vector3(0, 0, -1) == Input.Acceleration);
    }

    [Fact]
    public void Swallowed_input_is_back_in_the_next_frame()
    {
        Host.Hold(Keys.Enter);
        Host.Step();
        Assert.True(Input.ButtonPressed("Submit"));
        // Swallow works at once, within the frame. The key is still down, so in the next frame it
        // is held again but does not count as newly pressed.
        Input.Swallow();
        Assert.False(Input.ButtonPressed("Submit") || Input.AnyHeld);
        Host.Step();
        Assert.True(Input.ButtonHeld("Submit") && !Input.ButtonPressed("Submit"));
    }
}
