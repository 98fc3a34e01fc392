namespace Kelvo.Engine.Tests;

public sealed class GestureTests : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly List<string> seen = [];
    private readonly float cm = 96 / 2.54f;

    public void Dispose() => host.Dispose();

    private T Watch<T>(T gesture) where T : Gesture
    {
        gesture.Recognised += g => seen.Add($"{g.GetType().Name[..^7]} {g.State}");
        gesture.Completed += g => seen.Add($"{g.GetType().Name[..^7]} over");
        Gestures.Add(gesture);
        return gesture;
    }

    [Fact]
    public void A_short_touch_is_a_tap_and_a_moving_one_a_pan_and_a_swipe()
    {
        var pan = Watch(new PanGesture());
        var swipe = Watch(new SwipeGesture());
        var tap = Watch(new TapGesture());
        host.Tap(300, 200);
        Assert.Equal(["Tap Ended"], seen);
        Assert.Equal(new Vector2(300, 200), tap.Location);
        seen.Clear();
        host.Drag(new(400, 200), new(400 - 2 * cm, 200), frames: 4);
        Assert.Equal(["Pan Began", "Pan Moved", "Swipe Ended", "Pan Moved", "Pan Moved", "Pan over"], seen);
        Assert.Equal((SwipeDirection.Left, 30f), (swipe.Direction, MathF.Round(swipe.Speed)));
        Assert.True(pan.LastStepCm == new Vector2(-0.5f, 0));
    }

    [Fact]
    public void A_long_press_lasts_until_the_finger_goes_up_or_the_focus()
    {
        Watch(new LongPressGesture { Touches = -1 });
        Watch(new TapGesture());
        host.Pointer.Press(new(10, 10));
        host.Step(32);
        Assert.Equal(["LongPress Began"], seen);
        host.Focus(false);
        host.Step();
        Assert.Equal(["LongPress Began", "LongPress over"], seen);
    }

    [Fact]
    public void Touches_count_in_their_area_and_in_their_number()
    {
        Watch(new TapGesture { Area = new(0, 0, 100, 100) });
        host.Tap(150, 50);
        Assert.Empty(seen);
        host.TouchDown(1, new(20, 20));
        host.TouchDown(2, new(40, 20));
        host.Step();
        host.TouchUp(1, new(20, 20));
        host.TouchUp(2, new(40, 20));
        host.Step();
        Assert.Empty(seen);
        host.Tap(50, 50);
        Assert.Equal(["Tap Ended"], seen);
    }

    [Fact]
    public void One_finger_too_many_ends_what_has_begun()
    {
        Watch(new PanGesture());
        host.TouchDown(1, new(20, 20));
        host.Step();
        host.TouchMove(1, new(20 + 2 * cm, 20));
        host.Step();
        host.TouchDown(2, new(40, 60));
        host.Step();
        Assert.Equal(["Pan Began", "Pan over"], seen);
    }

    [Fact]
    public void Holders_stop_those_that_exist()
    {
        Watch(new TapGesture());
        Gestures.Hold();
        Gestures.Hold();
        Watch(new LongPressGesture { MinSeconds = 0 });
        host.Tap(1, 1);
        Assert.Equal(["LongPress Began", "LongPress over"], seen);
        Gestures.Release();
        Gestures.Release();
        host.Tap(1, 1);
        Assert.Contains("Tap Ended", seen);
    }
}
