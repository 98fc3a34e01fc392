namespace Kelvo.Engine.Tests;

public sealed class InputTests : HeadlessTest
{
    [Fact]
    public void A_press_and_release_that_arrive_together_take_two_frames()
    {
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

    /// <summary>Some systems report each movement, others only the last one before a late frame.</summary>
    [Theory]
    [InlineData(false, 20, 40, 60)]
    [InlineData(false, 60)]
    [InlineData(true, 60)]
    public void Frames_that_run_at_once_share_the_way_of_the_mouse_or_finger(bool isFinger, params int[] moves)
    {
        const int finger = 7;
        if (isFinger) Host.TouchDown(finger, default);
        else Host.Pointer.Press(default);
        Host.Step();
        foreach (var x in moves)
        {
            if (isFinger) Host.TouchMove(finger, new(x, 0));
            else Host.Pointer.Move(new(x, 0));
        }
        if (isFinger) Host.TouchUp(finger, new(moves[^1], 0));
        else Host.Pointer.Release();
        InputState.ShareAmong(4);
        var seen = new List<Touch>();
        do
        {
            Host.Step();
            seen.Add(Input.GetTouch(0));
        }
        while (!seen[^1].Over);
        Assert.Equal(4, seen.Count);
        Assert.All(seen, touch => Assert.InRange(touch.Delta.x, 0, 30));
        Assert.Equal(60, seen[^1].Position.x);
    }

    [Fact]
    public void Fingers_keep_their_number_and_free_ones_are_used_again()
    {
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
        Assert.Equal([(1, TouchPhase.Stationary), (0, TouchPhase.Began)], Input.Touches.Select(t => (t.Finger, t.Phase)));
        Input.MultiTouch = false;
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
        Input.Swallow();
        Assert.False(Input.ButtonPressed("Submit") || Input.AnyHeld);
        Host.Step();
        Assert.True(Input.ButtonHeld("Submit") && !Input.ButtonPressed("Submit"));
    }
}
