/*
 * Checks how a horizontal strip of items, moved by HScrollProxyWidget, answers drags, pushes,
 * taps, holds, keys and direct calls to MoveItems. The constructor makes the camera and an empty
 * strip and writes the scroller's messages into one list; tests then add the widget with their own
 * settings and play input frame by frame through Host. Results are read from that list or from the
 * strip's local x. Neighbouring items lie 600 units apart unless the screen class changes the
 * distance, so a strip at rest stands on a multiple of 600.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

/// <summary>The camera shows two units a pixel, so an item is 300 pixels wide.</summary>
public sealed class ScrollerTests : GameTest
{
    /// <summary>
    /// Keeps messages in the order of arrival, so comparing the whole list also proves that no
    /// extra message was sent. Long taps are written without their item, which changes while the
    /// strip scrolls.
    /// </summary>
    private readonly List<string> told = [];
    private readonly SceneObject strip;

    public ScrollerTests()
    {
        AddCamera();
        Messenger.Subscribe<int, int>(AMEvents.uiSPTapNavItem, (item, count) => told.Add($"nav {item} {count}"));
        Messenger.Subscribe<int, int>(AMEvents.uiSPTapActiveItem, (item, zone) => told.Add($"active {item} {zone}"));
        Messenger.Subscribe<int, int>(AMEvents.uiSPLongTapNavItem, (item, way) => told.Add($"long {way}"));
        Messenger.Subscribe(AMEvents.uiSPMoveFinished, () => told.Add("finished"));
        strip = new("Strip");
    }

    /// <summary>
    /// Runs the change inside the AddComponent callback, so a test gets a widget whose settings are
    /// already in place.
    /// </summary>
    private HScrollProxyWidget Scroller(Action<HScrollSettings>? change = null) =>
        strip.AddComponent<HScrollProxyWidget>(s => change?.Invoke(s.settings));

    /// <summary>
    /// With two units a pixel the default box is 150 pixels wide and 750 high, and x 800 lies 400
    /// pixels right of the middle.
    /// </summary>
    private static SceneObject Zone(string name, float x, float width = 300)
    {
        var o = new SceneObject(name);
        o.Transform.Position = new(x, 0, 10);
        o.AddComponent<BoxCollider>().Size = new(width, 1500, 1);
        return o;
    }

    /// <summary>
    /// Has the size of a default Zone but a 2D collider, so that taps are tried on both kinds.
    /// </summary>
    private static SceneObject FlatZone(string name, float x)
    {
        var o = new SceneObject(name) { Transform = { Position = new(x, 0, 10) } };
        o.AddComponent<BoxCollider2D>().Size = new(300, 1500);
        return o;
    }

    /// <summary>
    /// A slow pull ends on the nearest item: 100 pixels are 200 units, less than half of 600, and
    /// fall back to 0, while 200 pixels are 400 units and go on to 600. Speed adds to this, so the
    /// same 100 pixels in 5 frames carry the strip two items, to 1200.
    /// </summary>
    [Theory]
    [InlineData(100, 60, 0)]
    [InlineData(200, 60, 600)]
    [InlineData(-200, 60, -600)]
    [InlineData(100, 5, 1200)]
    [InlineData(-100, 5, -1200)]
    [InlineData(300, 4, 5400)]
    public void The_strip_follows_the_finger_and_rests_on_an_item(float pixels, int frames, float expected)
    {
        Scroller();
        Host.Step();
        Host.Drag(new(500, 300), new(500 + pixels, 300), frames);
        Host.StepSeconds(1);
        Assert.Equal(expected, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The finger creeps to 558 at 2 pixels a frame, and only the last step differs. A step of 10
    /// leaves the strip at 136 units, and it returns to 0; a step of 15 counts as a push. With -15
    /// the strip still stands 86 units to the right, yet it goes to -600, so the push decides and
    /// not the distance.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(15, 600)]
    [InlineData(-15, -600)]
    public void A_last_push_moves_on_by_one(float lastStep, float expected)
    {
        Scroller();
        Host.Step();
        Host.Pointer.Press(new(500, 300));
        for (var x = 500; x < 560; x += 2)
        {
            Host.Pointer.Move(new(x, 300));
            Host.Step();
        }
        Host.Pointer.Move(new(558 + lastStep, 300));
        Host.Step();
        Host.Pointer.Release();
        Host.StepSeconds(1);
        Assert.Equal(expected, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Center and Below share one place, and only the active message may come, so the middle wins
    /// over a side. Back is tapped while the move begun by Next still runs and must be ignored,
    /// which leaves one nav message and the strip at -600.
    /// </summary>
    [Fact]
    public void Taps_reach_the_middle_or_step_aside()
    {
        Scroller(s =>
        {
            s.sendMoveFinishedEvent = true;
            s.tapObjects = new()
            {
                tapCenter = [null, Zone("Center", 0)],
                tapLeft = [FlatZone("Next", 800), Zone("Below", 0)],
                tapRight = [Zone("Back", -800)]
            };
        });
        Host.Step();
        Host.Tap("Center");
        Host.Tap("Next");
        Host.Tap("Back");
        Host.StepSeconds(0.6f);
        Assert.Equal(["active 0 0", "nav 0 -1", "finished"], told);
        Assert.Equal(-600, strip.Transform.LocalPosition.x);
        Host.Tap(Keys.Left);
        Host.StepSeconds(0.6f);
        Assert.Equal(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The listener calls MoveItems from inside the message that a move sends. If that call were
    /// accepted it would send the message again, so the count of told messages limits how often
    /// another item is asked for.
    /// </summary>
    [Fact]
    public void Who_hears_of_a_move_cannot_begin_another()
    {
        var scroller = Scroller();
        Messenger.Subscribe<int, int>(AMEvents.uiSPTapNavItem, (_, _) => scroller.MoveItems(told.Count < 9 ? 1 : 0, 0.2f, 0));
        scroller.MoveItems(1, 0.2f, 0);
        Host.StepSeconds(0.5f);
        Assert.Equal(["nav 0 1"], told);
        Assert.Equal(600, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The message repeats while the finger is down. The exact item depends on how the scrolling
    /// runs out, so a range is checked, and then that the strip stands on a whole item.
    /// </summary>
    [Fact]
    public void Holding_a_side_scrolls_until_the_finger_goes_up()
    {
        Scroller(s => s.tapObjects.tapRight = [Zone("Back", -800)]);
        Host.Step();
        Host.Pointer.Press(Host.PixelOf(Host.Find("Back")));
        Host.StepSeconds(1.5f);
        Host.Pointer.Release();
        Host.Step(2);
        Assert.Equal(["long 1", "long 1", "long 1", "long 1"], told);
        Host.StepSeconds(1);
        var item = strip.Transform.LocalPosition.x / 600;
        Assert.InRange(item, 9, 12);
        Assert.Equal(MathF.Round(item), item);
    }

    /// <summary>
    /// The release happens while the strip is inactive, so the widget has to end the hold by being
    /// hidden. Landing on exactly 600 later shows that neither a lock nor a part of the old move
    /// was left over.
    /// </summary>
    [Fact]
    public void A_strip_that_a_listener_hides_while_it_is_held_can_move_again_later()
    {
        var scroller = Scroller(s => s.tapObjects.tapRight = [Zone("Back", -800)]);
        Messenger.Subscribe<int, int>(AMEvents.uiSPLongTapNavItem, (_, _) => strip.SetActive(false));
        Host.Step();
        Host.Pointer.Press(Host.PixelOf(Host.Find("Back")));
        Host.StepSeconds(1);
        Host.Pointer.Release();
        Host.Step(2);
        strip.SetActive(true);
        scroller.MoveItems(1, 0.2f, 0);
        Host.StepSeconds(0.5f);
        Assert.Equal(600, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Slider covers pixels 837 to 987, so the first drag begins inside it and is ignored. InfoView
    /// then blocks both drag and key. When the view changes in the middle of a pull, the strip,
    /// already at 200, must still go back to an item.
    /// </summary>
    [Fact]
    public void Locks_and_quiet_places_keep_the_strip_still_and_none_leaves_it_between_items()
    {
        Scroller(s => s.tkIgnoreBounds = [Zone("Slider", 800)]);
        Host.Step();
        Host.Drag(new(950, 300), new(850, 300), 5);
        AppState.instance.uiViewMode = VornAppUIViewMode.InfoView;
        Host.Drag(new(300, 300), new(500, 300), 5);
        Host.Tap(Keys.Left);
        Host.StepSeconds(1);
        Assert.Equal(0, strip.Transform.LocalPosition.x);
        AppState.instance.uiViewMode = 0;
        Host.Pointer.Press(new(300, 300));
        Host.Step();
        Host.Pointer.Move(new(400, 300));
        Host.Step();
        Assert.Equal(200, strip.Transform.LocalPosition.x);
        AppState.instance.uiViewMode = VornAppUIViewMode.InfoView;
        Host.Pointer.Release();
        Host.StepSeconds(1);
        Assert.Equal(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The first finger pulls slowly over 40 pixels, or 80 units, and is not lifted. The second
    /// touch alone has to end the pull and send the strip back to 0.
    /// </summary>
    [Fact]
    public void A_second_finger_ends_the_pull_on_an_item()
    {
        Scroller();
        // Until the game has started only one finger counts.
        Host.Step(10);
        Host.TouchDown(1, new(300, 300));
        for (var x = 300; x <= 340; x += 2)
        {
            Host.Step();
            Host.TouchMove(1, new(x, 300));
        }
        Host.Step();
        Assert.NotEqual(0, strip.Transform.LocalPosition.x);
        Host.TouchDown(2, new(600, 300));
        Host.StepSeconds(1);
        Assert.Equal(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Hiding stops the move at an item that the test does not fix in advance, so it reads
    /// CurrentItem and moves on to item 3 from there; a duration of 0 places the strip at once.
    /// After resizing, the extra distance of 100 makes each item 700 wide, and 3 × 700 is 2100.
    /// </summary>
    [Fact]
    public void Hiding_or_resizing_ends_a_move_on_an_item()
    {
        var scroller = Scroller(s => s.ItemDistanceByAspect[VornAppAspectRatio.Aspect195by90] = 100);
        Host.Step();
        scroller.MoveItems(2, 1, 0);
        Host.Step(10);
        strip.SetActive(false);
        strip.SetActive(true);
        var item = scroller.CurrentItem;
        Assert.Equal(600 * item, strip.Transform.LocalPosition.x);
        scroller.MoveItems(3 - item, 0, 0);
        Assert.Equal(1800, strip.Transform.LocalPosition.x);
        Host.Resize(2000, 900);
        Assert.Equal(2100, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The frame is given in units around its centre: 400 units up are 200 pixels, and 1000 by 200
    /// units are 500 by 100 pixels. It spans heights 534 to 634, so a drag at 300 does nothing and
    /// one at 580 pulls.
    /// </summary>
    [Fact]
    public void Touches_begin_in_the_frame_of_the_screen_class()
    {
        var scroller = Scroller(s => s.boundFrameData.toPanFrame[VornAppAspectRatio.AspectOthers] = new(new(0, 400), new(1000, 200)));
        Host.Step();
        Assert.Equal(new Rect(262, 534, 500, 100), scroller.GetBoundaryFrame(scroller.settings.boundFrameData.toPanFrame, new(0.5f, 0.5f)));
        Host.Drag(new(500, 300), new(800, 300));
        Assert.Equal(0, strip.Transform.LocalPosition.x);
        Host.Drag(new(500, 580), new(800, 580));
        Assert.NotEqual(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Halving the camera's size makes one unit a pixel, which moves the frame to heights 684 to
    /// 884. A frame worked out when the widget was added would end at 634 and refuse the drag at
    /// 700.
    /// </summary>
    [Fact]
    public void The_frame_fits_a_camera_that_gets_its_size_after_the_strip_is_made()
    {
        Scroller(s => s.boundFrameData.toPanFrame[VornAppAspectRatio.AspectOthers] = new(new(0, 400), new(1000, 200)));
        Camera.Main!.Size /= 2;
        Host.Step();
        Host.Drag(new(500, 700), new(800, 700));
        Assert.NotEqual(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// The numbers follow from the curves: CircIn at 0.6 is 1 - √(1 - 0.36) = 0.2, and Power at
    /// 0.25 is its square root. The Back curves leave the range 0 to 1 and mirror each other, hence
    /// -0.0625 and 1.0625.
    /// </summary>
    [Theory]
    [InlineData(TypeMoving.Power, 0.25f, 0.5f)]
    [InlineData(TypeMoving.PowerInOut, 0.125f, 0.25f)]
    [InlineData(TypeMoving.Sin, 0.5f, 1)]
    [InlineData(TypeMoving.CircIn, 0.6f, 0.2f)]
    [InlineData(TypeMoving.CircOut, 0.4f, 0.8f)]
    [InlineData(TypeMoving.SineInOut, 0.5f, 0.5f)]
    [InlineData(TypeMoving.BackIn, 0, 0)]
    [InlineData(TypeMoving.BackIn, 0.5f, -0.0625f)]
    [InlineData(TypeMoving.BackOut, 0.5f, 1.0625f)]
    [InlineData((TypeMoving)5, 0.5f, 0.5f)]
    public void Moves_are_eased(TypeMoving type, float t, float expected) =>
        Assert.Equal(expected, new MovingData { type = type }.At(t), 1e-4f);

    /// <summary>
    /// A jump of 60 pixels in one frame is far above a push, but half a second of rest before the
    /// release must wipe it out. What remains is 120 units, nearer to 0 than to 600.
    /// </summary>
    [Fact]
    public void A_push_is_forgotten_while_the_finger_rests()
    {
        Scroller();
        Host.Step();
        Host.Pointer.Press(new(500, 300));
        Host.Step();
        Host.Pointer.Move(new(560, 300));
        Host.StepSeconds(0.5f);
        Host.Pointer.Release();
        Host.StepSeconds(1);
        Assert.Equal(0, strip.Transform.LocalPosition.x);
    }

    /// <summary>
    /// Both listeners throw while the scroller is sending. How far the strip got by then is left
    /// open, so the test measures from there and asks for one more item and an open lock.
    /// </summary>
    [Fact]
    public void A_failing_listener_does_not_lock_the_strip()
    {
        var scroller = Scroller(s => s.tapObjects.tapRight = [Zone("Right", 800)]);
        Messenger.Subscribe<int, int>(AMEvents.uiSPTapNavItem, (_, _) => throw new InvalidOperationException("broken"));
        Messenger.Subscribe<int, int>(AMEvents.uiSPLongTapNavItem, (_, _) => throw new InvalidOperationException("broken"));
        Host.Step();
        Host.Pointer.Press(new(912, 384));
        Host.StepSeconds(1);
        Host.Pointer.Release();
        Host.StepSeconds(1);
        var before = strip.Transform.LocalPosition.x;
        scroller.MoveItems(1, 0.4f, 0);
        Host.StepSeconds(1);
        Assert.Equal((before + 600, false), (strip.Transform.LocalPosition.x, scroller.lockScroll));
    }
}
