namespace Kelvo.Engine.Tests;

public sealed class InputTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_press_and_release_that_arrive_together_take_two_frames()
    {
        host.Pointer.Press(new(10, 20));
        host.Pointer.Release();
        host.Pointer.Move(new(300, 20));
        host.Step();
        Assert.True(Input.MousePressed() && Input.MouseHeld() && !Input.MouseReleased());
        Assert.Equal(TouchPhase.Began, Input.Touches.Single().Phase);
        host.Step();
        Assert.True(Input.MouseReleased() && !Input.MouseHeld());
        Assert.Equal(new Vector2(10, 20), Input.MousePosition);
        Assert.Equal(TouchPhase.Ended, Input.Touches.Single().Phase);
        host.Step();
        Assert.Equal(new Vector2(300, 20), Input.MousePosition);
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void Fingers_keep_their_number_and_free_ones_are_used_again()
    {
        host.TouchDown(77, new(1, 1));
        host.TouchDown(99, new(2, 2));
        host.Step();
        host.TouchUp(77, new(1, 1));
        host.TouchMove(99, new(5, 2));
        host.Step();
        Assert.Equal([(0, TouchPhase.Ended), (1, TouchPhase.Moved)], Input.Touches.Select(t => (t.Finger, t.Phase)));
        Assert.Equal(new Vector2(3, 0), Input.GetTouch(1).Delta);
        host.TouchDown(5, new(3, 3));
        host.Step();
        Assert.Equal([(1, TouchPhase.Stationary), (0, TouchPhase.Began)], Input.Touches.Select(t => (t.Finger, t.Phase)));
        Input.MultiTouch = false;
        Assert.Equal(1, Input.TouchCount);
        Assert.False(Input.MouseHeld());
    }

    [Fact]
    public void Fingers_move_the_mouse_only_when_asked_to()
    {
        Input.TouchesActAsMouse = true;
        host.TouchDown(3, new(40, 50));
        host.TouchDown(4, new(90, 90));
        host.Step();
        Assert.True(Input.MousePressed());
        Assert.Equal(new Vector2(40, 50), Input.MousePosition);
        host.TouchUp(3, new(41, 50));
        host.Step();
        Assert.True(Input.MouseReleased());
        Assert.Equal(2, Input.TouchCount);
    }

    [Fact]
    public void Losing_the_focus_cancels_touches_and_releases_all()
    {
        host.Pointer.Press(new(1, 1));
        host.Hold(Keys.A);
        host.TouchDown(1, new(5, 5));
        host.Step();
        host.Focus(false);
        host.Step();
        Assert.All(Input.Touches, t => Assert.Equal(TouchPhase.Cancelled, t.Phase));
        Assert.Equal(2, Input.TouchCount);
        Assert.True(Input.MouseReleased() && Input.KeyReleased(Keys.A) && !Input.AnyHeld);
        host.Step();
        Assert.Empty(Input.Touches);
    }

    [Fact]
    public void Arrow_keys_tilt_and_steer()
    {
        Assert.True(new Vector3(0, 0, -1) == Input.Acceleration);
        host.Hold(Keys.Left);
        host.Step(18);
        Assert.True(new Vector3(-0.7f, 0, -1) == Input.Acceleration);
        Assert.Equal(-1, Input.AxisRaw("Horizontal"));
        Assert.InRange(Input.Axis("Horizontal"), -0.95f, -0.5f);
        host.Release(Keys.Left);
        host.Step(18);
        Assert.True(new Vector3(0, 0, -1) == Input.Acceleration);
    }

    [Fact]
    public void Swallowed_input_is_back_in_the_next_frame()
    {
        host.Hold(Keys.Enter);
        host.Step();
        Assert.True(Input.ButtonPressed("Submit"));
        Input.Swallow();
        Assert.False(Input.ButtonPressed("Submit") || Input.AnyHeld);
        host.Step();
        Assert.True(Input.ButtonHeld("Submit") && !Input.ButtonPressed("Submit"));
    }
}
