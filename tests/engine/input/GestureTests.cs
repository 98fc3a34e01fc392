/*
 * Feeds touches, pointer moves and focus changes to gesture recognisers and compares what they
 * report, in order. Watch registers a gesture and writes its notices to the shared list seen, as
 * "Pan Began" for a state and "Pan over" for completion. Tests queue input through Host and call
 * Host.Step to let a frame handle it, so the list shows which frame's input led to what.
 */
namespace Kelvo.Engine.Tests;

public sealed class GestureTests : HeadlessTest
{
    private readonly List<string> seen = [];
    /// <summary>
    /// At 96 pixels an inch a centimetre has about 37.8 pixels; distances are given in centimetres
    /// because the gestures measure in them.
    /// </summary>
    private readonly float cm = 96 / 2.54f;

    private T Watch<T>(T gesture) where T : Gesture
    {
        // The type's name without "Gesture" labels the lines, so PanGesture is "Pan".
        var name = typeof(T).Name.Replace("Gesture", "");
        gesture.Recognised += g => seen.Add($"{name} {g.State}");
        gesture.Completed += _ => seen.Add($"{name} over");
        Gestures.Add(gesture);
        return gesture;
    }

    [Fact]
    public void A_short_touch_is_a_tap_and_a_moving_one_a_pan_and_a_swipe()
    {
        var pan = Watch(new PanGesture());
        var swipe = Watch(new SwipeGesture());
        var tap = Watch(new TapGesture());
        Host.Tap(300, 200);
        Assert.Equal(["Tap Ended"], seen);
        Assert.Equal(new Vector2(300, 200), tap.Location);
        seen.Clear();
        // Two centimetres in four frames are steps of half a centimetre. The pan reports each of
        // the four, the swipe is recognised along the way, and both may run on the same finger.
        Host.Drag(new(400, 200), new(400 - 2 * cm, 200), frames: 4);
        Assert.Equal(["Pan Began", "Pan Moved", "Swipe Ended", "Pan Moved", "Pan Moved", "Pan over"], seen);
        // Half a centimetre in a sixtieth of a second makes 30 centimetres a second.
        Assert.Equal((SwipeDirection.Left, 30f), (swipe.Direction, MathF.Round(swipe.Speed)));
        Assert.True(pan.LastStepCm == new Vector2(-0.5f, 0));
    }

    [Fact]
    public void A_long_press_lasts_until_the_finger_goes_up_or_the_focus()
    {
        Watch(new LongPressGesture { Touches = -1 });
        Watch(new TapGesture());
        Host.Pointer.Press(new(10, 10));
        // 32 frames are a little over half a second, enough for the long press and too long for a
        // tap.
        Host.Step(32);
        Assert.Equal(["LongPress Began"], seen);
        Host.Focus(false);
        Host.Step();
        Assert.Equal(["LongPress Began", "LongPress over"], seen);
    }

    [Fact]
    public void Touches_count_in_their_area_and_in_their_number()
    {
        Watch(new TapGesture { Area = new(0, 0, 100, 100) });
        Host.Tap(150, 50);
        Assert.Empty(seen);
        // Two fingers inside the area are one too many for a plain tap gesture, so lifting both
        // tells nothing.
        Host.TouchDown(1, new(20, 20));
        Host.TouchDown(2, new(40, 20));
        Host.Step();
        Host.TouchUp(1, new(20, 20));
        Host.TouchUp(2, new(40, 20));
        Host.Step();
        Assert.Empty(seen);
        Host.Tap(50, 50);
        Assert.Equal(["Tap Ended"], seen);
    }

    [Fact]
    public void One_finger_too_many_ends_what_has_begun()
    {
        Watch(new PanGesture());
        Host.TouchDown(1, new(20, 20));
        Host.Step();
        Host.TouchMove(1, new(20 + 2 * cm, 20));
        Host.Step();
        // The pan was set up for its default number of fingers, so the second one completes it
        // without a further move.
        Host.TouchDown(2, new(40, 60));
        Host.Step();
        Assert.Equal(["Pan Began", "Pan over"], seen);
    }

    [Fact]
    public void Lifting_one_of_two_fingers_is_no_movement()
    {
        Watch(new PanGesture { Touches = -1 });
        Host.TouchDown(1, new(20, 20));
        Host.TouchDown(2, new(400, 20));
        Host.Step();
        // With the first finger gone, the middle of the touches jumps from 210 to 400 although no
        // finger moved. That jump must not begin a pan; the real move of 100 pixels below must.
        Host.TouchUp(1, new(20, 20));
        Host.Step(3);
        Assert.Empty(seen);
        Host.TouchMove(2, new(300, 20));
        Host.Step();
        Assert.Equal(["Pan Began"], seen);
    }

    [Fact]
    public void Without_multi_touch_the_oldest_finger_goes_on_alone()
    {
        Watch(new PanGesture { Touches = -1 });
        Host.TouchDown(1, new(20, 20));
        Host.TouchDown(2, new(400, 20));
        Host.Step();
        // Here the younger finger drops out while both stay down, and again the change in number
        // alone must not look like a movement.
        Input.MultiTouch = false;
        Host.Step();
        Assert.Empty(seen);
        Host.TouchMove(1, new(120, 20));
        Host.Step();
        Assert.Equal(["Pan Began"], seen);
    }

    [Fact]
    public void A_touch_that_is_swallowed_is_no_tap()
    {
        Watch(new TapGesture());
        Host.TouchDown(1, new(20, 20));
        Host.Step();
        // The input is swallowed for one frame in the middle of the touch. The handler is taken
        // off again at once, because the event belongs to the whole frame loop and the release
        // below has to get through.
        FrameLoop.BeforeGameFrame += Input.Swallow;
        Host.Step();
        FrameLoop.BeforeGameFrame -= Input.Swallow;
        Host.TouchUp(1, new(20, 20));
        Host.Step();
        Assert.Empty(seen);
    }

    [Fact]
    public void Holders_stop_those_that_exist()
    {
        var removed = new PanGesture();
        Watch(new TapGesture());
        Watch(removed);
        // Holds are counted, so two of them need two releases. They stop the gestures that exist
        // now: the long press added later still works, and a gesture that is removed gets its
        // Enabled back.
        Gestures.Hold();
        Gestures.Hold();
        Gestures.Remove(removed);
        Assert.True(removed.Enabled);
        Watch(new LongPressGesture { MinSeconds = 0 });
        Host.Tap(1, 1);
        Assert.Equal(["LongPress Began", "LongPress over"], seen);
        Gestures.Release();
        Gestures.Release();
        Host.Tap(1, 1);
        Assert.Contains("Tap Ended", seen);
    }

    /// <summary>
    /// An inch has 2.54 centimetres, so 254 / 2.54 = 100 and 96 / 2.54 = 37.795.
    /// </summary>
    [Theory]
    [InlineData(254, 100)]
    [InlineData(96, 37.795f)]
    public void Centimetres_follow_the_density_of_the_screen(float dpi, float pixels)
    {
        Screen.Changed(1024, 768, fullScreen: false, dpi);
        Assert.Equal(pixels, Gestures.PixelsPerCm, 0.001f);
    }
}
