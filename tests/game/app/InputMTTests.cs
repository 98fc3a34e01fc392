/*
 * Checks how touches, the mouse and keys become one pointer that sends enter, down, drag, click
 * and up messages to scene objects. The host simulates the devices, and objects carrying an Ear
 * write what they hear into one shared list. A test acts, steps frames and reads the list through
 * Told, which also empties it, so each check covers what happened since the last one. Later tests
 * add menus worked by keys, interface elements, ads and loss of focus, which may take a press away
 * without a click.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.App;

public sealed class InputMTTests : GameTest
{
    private readonly List<string> heard = [];

    /// <summary>
    /// The camera is needed to turn places into pixels and to find objects under the pointer.
    /// Reading Instance is done for its effect: the pointer exists before the first frame is
    /// stepped.
    /// </summary>
    public InputMTTests()
    {
        AddCamera();
        _ = InputMT.Instance;
    }

    /// <summary>
    /// The handlers are private and are reached by their names, so renaming one would silence it.
    /// OnMouseOverMT counts instead of writing, because it comes each frame and would flood the
    /// list.
    /// </summary>
    private sealed class Ear : Script
    {
        [NotCopied] public List<string> Heard = null!;
        [NotCopied] public int FramesOver;
        private void OnMouseOverMT() => FramesOver++;
        private void OnMouseEnterMT() => Heard.Add(Name + " enter");
        private void OnMouseExitMT() => Heard.Add(Name + " exit");
        private void OnMouseDownMT() => Heard.Add(Name + " down");
        private void OnMouseDragMT() => Heard.Add(Name + " drag");
        private void OnMouseUpAsButtonMT() => Heard.Add(Name + " click");
        private void OnMouseUpMT() => Heard.Add(Name + " up");
    }

    /// <summary>
    /// Colliders are 100 wide, so objects at 0 and 300 do not overlap. The list is handed over
    /// before any frame runs, as the handlers write to it without a null check.
    /// </summary>
    private SceneObject Thing(string name, float x, float z = 0)
    {
        var o = new SceneObject(name);
        o.Transform.Position = new(x, 0, z);
        o.AddComponent<BoxCollider2D>().Size = new(100, 100);
        o.AddComponent<Ear>().Heard = heard;
        return o;
    }

    /// <summary>
    /// The copy is taken before clearing. The list itself must stay the same object, because the
    /// Ears hold a reference to it.
    /// </summary>
    private string[] Told()
    {
        var all = heard.ToArray();
        heard.Clear();
        return all;
    }

    [Fact]
    public void A_click_goes_through_enter_down_drag_click_up_and_raises_machine_events()
    {
        // The failing subscriber proves that an exception during a highlight change is logged once
        // and breaks neither the click nor the state machine.
        Messenger.Subscribe<SceneObject?, SceneObject?>("OnHightlightChange", (_, to) => throw new InvalidOperationException(to?.Name));
        var a = Thing("A", 0);
        var machine = a.AddComponent<StateMachine>();
        machine.Graph = new Graph().State("Wait").On("MouseMT/UpAsButton", "Done").State("Done");
        Host.Tap(a);
        Host.Step(4);
        // Drag may be told in several frames, so repeats are dropped and the order of first
        // appearance is compared.
        Assert.Equal(["A enter", "A down", "A drag", "A click", "A up"], Told().Distinct());
        Assert.Equal("Done", machine.ActiveState);
        Assert.Single(Host.Errors);
    }

    /// <summary>
    /// Entering B is allowed while A is held, but drags and the final up belong to A.
    /// </summary>
    [Fact]
    public void Releasing_elsewhere_is_no_click_and_drags_stay_with_the_pressed_object()
    {
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        Host.Drag(a, b);
        Host.Step(2);
        var told = Told();
        Assert.DoesNotContain("A click", told);
        Assert.Contains("B enter", told);
        Assert.DoesNotContain("B drag", told);
        Assert.Equal("A up", told[^1]);
    }

    /// <summary>
    /// Press, move and release all fall before the first step. The press still counts where it
    /// happened, and the exit comes before the up, so the release is no click although A was
    /// pressed.
    /// </summary>
    [Fact]
    public void A_mouse_that_flicks_away_within_a_frame_clicks_nothing()
    {
        var a = Thing("A", 0);
        Host.Pointer.Press(Host.PixelOf(a));
        Host.Pointer.Move(new(900, 700));
        Host.Pointer.Release();
        Host.Step(3);
        Assert.Equal(["A enter", "A down", "A drag", "A exit", "A up"], Told());
        Assert.Equal(new(900, 700, 0), InputMT.mousePosition);
    }

    /// <summary>
    /// Finger 2 lands on empty ground and changes nothing. Finger 3 lands on B and takes over in
    /// two frames: the first only releases A, the next enters and presses B. Drags are filtered out
    /// of the first, since A may still be dragged there.
    /// </summary>
    [Fact]
    public void A_second_finger_on_an_object_takes_over_one_on_empty_ground_does_not()
    {
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Told();
        Host.TouchDown(2, new(10, 10));
        Host.Step(2);
        Assert.DoesNotContain("A up", Told());
        Host.TouchDown(3, Host.PixelOf(b));
        Host.Step();
        Assert.Equal(["A up"], Told().Where(t => !t.Contains("drag")));
        Host.Step();
        Assert.Equal(["A exit", "B enter", "B down", "B drag"], Told());
    }

    /// <summary>
    /// The hand-over to the mouse takes the same two frames as one between fingers. Finger 1 is
    /// never lifted, so the last tap also shows that a resting finger does not block later clicks.
    /// </summary>
    [Fact]
    public void The_mouse_takes_over_from_a_resting_finger_as_another_finger_does()
    {
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Told();
        Host.Pointer.Press(Host.PixelOf(b));
        Host.Step();
        Assert.Equal(["A up"], Told().Where(t => !t.Contains("drag")));
        Host.Step();
        Assert.Equal(["A exit", "B enter", "B down", "B drag"], Told());
        Host.Pointer.Release();
        Host.Step();
        Assert.Equal(["B click", "B up"], Told());
        Host.Tap(a);
        Assert.Contains("A click", Told());
    }

    /// <summary>
    /// A null name prints as nothing, so "&gt;A" means from none to A. After B is destroyed, the
    /// tap on empty ground tells nothing, and the next highlight starts from none instead of from
    /// B.
    /// </summary>
    [Fact]
    public void Highlights_pass_from_object_to_object_and_one_that_is_gone_counts_as_none()
    {
        List<string> told = [];
        Messenger.Subscribe<SceneObject?, SceneObject?>("OnHightlightChange", (from, to) => told.Add($"{from?.Name}>{to?.Name}"));
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        Host.Tap(a);
        Host.Tap(b);
        EngineObject.DestroyNow(b);
        Host.Tap(10, 10);
        Host.Tap(a);
        Assert.Equal([">A", "A>B", ">A"], told);
    }

    /// <summary>
    /// The state is asked for at two moments of a frame, when input is ready and during update, and
    /// in two ways each time. The press counts as down in a single frame, which gives two positive
    /// entries, one from each moment.
    /// </summary>
    [Fact]
    public void Every_query_of_a_frame_sees_the_same_state()
    {
        List<(bool, bool)> seen = [];
        FrameLoop.InputReady += () => seen.Add((InputMT.GetMouseButtonDown(0), InputMT.GetMouseButtonDown()));
        var probe = new SceneObject("Probe").AddComponent<Probe>();
        probe.Seen = seen;
        Host.Pointer.Press(new(500, 300));
        Host.Step(3);
        Assert.All(seen, s => Assert.Equal(s.Item1, s.Item2));
        Assert.Equal(2, seen.Count(s => s.Item1));
    }

    private sealed class Probe : Script
    {
        [NotCopied] public List<(bool, bool)> Seen = null!;
        protected override void OnUpdate() => Seen.Add((InputMT.GetMouseButtonDown(0), InputMT.GetMouseButtonDown()));
    }

    /// <summary>
    /// In First mode finger 2, which landed while finger 1 led, is not picked up after finger 1
    /// lifts. Any mode accepts a finger that is already down, so switching to it presses B in the
    /// next frame.
    /// </summary>
    [Fact]
    public void The_mode_decides_which_finger_leads()
    {
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        InputMT.trackingMode = TrackingMode.First;
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Host.TouchDown(2, Host.PixelOf(b));
        Host.Step(2);
        Host.TouchUp(1, Host.PixelOf(a));
        Host.Step(3);
        Assert.DoesNotContain("B down", Told());
        InputMT.trackingMode = TrackingMode.Any;
        Host.Step();
        Assert.Equal(["A exit", "B enter", "B down", "B drag"], Told());
    }

    /// <summary>
    /// Finger 1 stays down, so "A up" can only mean that finger 2 took over. The loop tries empty
    /// ground and then B, and lifts both fingers at the end so that the second round starts with
    /// none down.
    /// </summary>
    [Theory]
    [InlineData(SwitchingCondition.Always, true, true)]
    [InlineData(SwitchingCondition.OnCollider, false, true)]
    [InlineData(SwitchingCondition.NotWhileDrag, false, false)]
    public void A_second_finger_takes_over_on_a_condition(SwitchingCondition condition, bool onEmptyGround, bool onAnObject)
    {
        InputMT.switchingCondition = condition;
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        foreach (var (at, takesOver) in new[] { (new Vector2(10, 10), onEmptyGround), (Host.PixelOf(b), onAnObject) })
        {
            Host.TouchDown(1, Host.PixelOf(a));
            Host.Step(2);
            Told();
            Host.TouchDown(2, at);
            Host.Step(2);
            Assert.Equal(takesOver, Told().Contains("A up"));
            Host.TouchUp(1, Host.PixelOf(a));
            Host.TouchUp(2, at);
            Host.Step(2);
        }
    }

    /// <summary>
    /// No frame is stepped between lifting one finger and landing the next, so both reach the
    /// pointer in the same frame. Fingers 0 to 3 alternate between the places, which gives A, B, A,
    /// B.
    /// </summary>
    [Theory]
    [InlineData(TrackingMode.Last)]
    [InlineData(TrackingMode.First)]
    public void Drumming_fingers_click_one_after_the_other(TrackingMode mode)
    {
        InputMT.trackingMode = mode;
        Vector2[] places = [Host.PixelOf(Thing("A", 0)), Host.PixelOf(Thing("B", 300))];
        for (var finger = 0; finger < 4; finger++)
        {
            Host.TouchDown(finger, places[finger % 2]);
            Host.Step(4);
            Host.TouchUp(finger, places[finger % 2]);
        }
        Host.Step(2);
        Assert.Equal(["A click", "B click", "A click", "B click"], Told().Where(t => t.EndsWith("click")));
    }

    /// <summary>
    /// Finger 2 gets a single frame, which is spent on releasing A, and lifts before B has been
    /// pressed. The press must be made up for, or the quick tap would be lost.
    /// </summary>
    [Fact]
    public void A_finger_that_takes_over_for_a_moment_only_clicks_too()
    {
        var a = Thing("A", 0);
        var b = Thing("B", 300);
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Host.TouchDown(2, Host.PixelOf(b));
        Host.Step();
        Host.TouchUp(2, Host.PixelOf(b));
        Host.Step(3);
        Assert.Equal(["B click"], Told().Where(t => t.EndsWith("click")));
    }

    /// <summary>
    /// The object is hidden between press and release, so the release finds nothing to click. The
    /// menu's selection is set directly, which lets Enter press A without any arrow key first.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_hidden_meanwhile_is_not_clicked(bool byKey)
    {
        var a = Thing("A", 0);
        a.AddComponent<InputMTButton>();
        new SceneObject("Menu").AddComponent<InputMTMenu>().Selected = a;
        Host.Step();
        if (byKey) Host.Hold(Keys.Enter);
        else Host.Pointer.Press(Host.PixelOf(a));
        Host.Step(2);
        Assert.Contains("A down", Told());
        a.SetActive(false);
        if (byKey) Host.Release(Keys.Enter);
        else Host.Pointer.Release();
        Host.Step(2);
        Assert.DoesNotContain("A click", Told());
    }

    /// <summary>
    /// In the starting mode a mouse that moves without a press is silent. In Engine mode it enters
    /// and exits as it moves. The touch then gives a full click with one drag, and no exit follows,
    /// because the pointer stays where the finger lifted.
    /// </summary>
    [Fact]
    public void The_mouse_hovers_in_the_engines_mode_only_and_a_touch_stands_for_it()
    {
        var a = Thing("A", 0);
        Host.Pointer.Move(Host.PixelOf(a));
        Host.Step(2);
        Assert.Empty(Told());
        InputMT.trackingMode = TrackingMode.Engine;
        Host.Step(2);
        Assert.Equal(["A enter"], Told());
        Host.Pointer.Move(new(10, 10));
        Host.Step(2);
        Assert.Equal(["A exit"], Told());
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step();
        Host.TouchUp(1, Host.PixelOf(a));
        Host.Step();
        Assert.Equal(["A enter", "A down", "A drag", "A click", "A up"], Told());
    }

    /// <summary>
    /// The first mode is given a frame to take effect before the finger lands. The change in
    /// mid-press may neither drop the held button nor leave it stuck after the lift.
    /// </summary>
    [Theory]
    [InlineData(TrackingMode.Engine, TrackingMode.Last)]
    [InlineData(TrackingMode.Last, TrackingMode.Engine)]
    public void A_finger_that_is_down_still_clicks_although_the_mode_has_changed(TrackingMode before, TrackingMode after)
    {
        var a = Thing("A", 0);
        InputMT.trackingMode = before;
        Host.Step();
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step();
        InputMT.trackingMode = after;
        Host.Step();
        Assert.True(InputMT.GetMouseButton());
        Host.TouchUp(1, Host.PixelOf(a));
        Host.Step();
        Assert.Contains("A click", Told());
        Assert.False(InputMT.GetMouseButton());
    }

    /// <summary>
    /// The button counts as held while the element covers A, but A hears nothing. When the catcher
    /// is switched off, A is entered and not pressed, because the press began on the interface.
    /// </summary>
    [Fact]
    public void An_element_of_the_interface_shields_the_scene_when_asked_to()
    {
        var a = Thing("A", 0);
        var catcher = ShieldedBy(new(2000, 2000));
        Host.Pointer.Press(Host.PixelOf(a));
        Host.Step(2);
        Assert.True(InputMT.GetMouseButton());
        catcher.Enabled = false;
        Host.Step(2);
        Assert.Equal(["A enter"], Told());
    }

    /// <summary>
    /// A at 300 lies outside the element of 100 by 100 in the middle, so the press reaches it. The
    /// finger then moves onto the element before lifting, which costs A the click but not the up.
    /// </summary>
    [Fact]
    public void A_finger_that_lifts_over_the_interface_clicks_nothing_in_the_scene()
    {
        var a = Thing("A", 300);
        ShieldedBy(new(100, 100));
        var middle = new Vector2(512, 384);
        Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Host.TouchMove(1, middle);
        Host.Step(2);
        Host.TouchUp(1, middle);
        Host.Step(2);
        Assert.Equal(["A enter", "A down", "A drag", "A up"], Told().Distinct());
    }

    /// <summary>Puts an element of the interface into the middle of the screen.</summary>
    private static PointerCatcher ShieldedBy(Vector2 size)
    {
        var canvas = new SceneObject("Canvas");
        canvas.AddComponent<Canvas>();
        var image = Child(canvas, "Image");
        image.AddComponent<Image>();
        ((Rectangle)image.Transform).SizeDelta = size;
        // The scene is shielded only with this switch on. The catcher is returned so that a test
        // can turn the shield off again.
        InputMT.IsCheckTouchOverUI = true;
        return canvas.AddComponent<PointerCatcher>();
    }

    [Fact]
    public void A_camera_that_fills_its_picture_hides_what_is_behind()
    {
        var low = Thing("Low", 0);
        var high = Thing("High", 0);
        high.Layer = 5;
        // Mask 1 shows layer 0 and 1 << 5 shows layer 5, so each camera sees one object. The upper
        // camera lets the ray pass where it draws nothing as long as it clears depth alone;
        // clearing to a colour fills its picture, and the ray ends there with null.
        Camera.Main!.CullingMask = 1;
        var top = new SceneObject("Top").AddComponent<Camera>();
        top.Depth = 5;
        top.CullingMask = 1 << 5;
        top.Clear = ClearMode.DepthOnly;
        top.Transform.Position = new(0, 0, -1000);
        var middle = new Vector3(512, 384, 0);
        Assert.Equal(high, InputMT.Raycast(middle));
        high.SetActive(false);
        Assert.Equal(low, InputMT.Raycast(middle));
        top.Clear = ClearMode.Color;
        Assert.Null(InputMT.Raycast(middle));
    }

    [Fact]
    public void A_question_between_two_frames_loses_no_press()
    {
        var a = Thing("A", 0);
        Host.Step(3);
        // Reading the position outside a frame must not use up input, or the tap that follows
        // would lose its press.
        _ = InputMT.mousePosition;
        Host.Tap(a);
        Assert.Contains("A click", Told());
    }

    /// <summary>
    /// The test itself never releases the finger or the button; the lost focus does. That release
    /// must send an up, so that A is not left pressed, but no click.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Losing_the_focus_releases_what_is_held_without_a_click(bool byMouse)
    {
        var a = Thing("A", 0);
        if (byMouse) Host.Pointer.Press(Host.PixelOf(a));
        else Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        Host.Focus(false);
        Host.Step(3);
        Assert.Contains("A up", heard);
        Assert.DoesNotContain("A click", heard);
        Assert.False(InputMT.GetMouseButton());
    }

    /// <summary>
    /// Here the button is held by Enter through the menu, a separate way in that has to be released
    /// as well.
    /// </summary>
    [Fact]
    public void Losing_the_focus_releases_the_button_that_a_key_holds_without_a_click()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        menu.Selected = Button(menu, "A", 0);
        Host.Step(3);
        Host.Hold(Keys.Enter);
        Host.Step(3);
        Host.Focus(false);
        Host.Step(3);
        Assert.Contains("A up", heard);
        Assert.DoesNotContain("A click", heard);
    }

    /// <summary>
    /// The ad is loaded before the press, so that showing it covers a finger that is already down.
    /// A gets its up, but no click.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_ad_that_covers_a_held_finger_clicks_nothing(bool byMouse)
    {
        Network.Setting = Reach.Local;
        var ad = new AdCard("unit");
        ad.Load();
        Host.StepUntil(() => ad.IsLoaded);
        var a = Thing("A", 0);
        if (byMouse) Host.Pointer.Press(Host.PixelOf(a));
        else Host.TouchDown(1, Host.PixelOf(a));
        Host.Step(2);
        ad.Show();
        Host.Step(2);
        Assert.Contains("A up", heard);
        Assert.DoesNotContain("A click", heard);
    }

    /// <summary>
    /// The press lands where A lies while the ad is open, and the ad is gone within five frames
    /// with the finger still down. Until it lifts, that finger must show neither as a held button
    /// nor as a touch, and lifting it must reach nothing.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_finger_that_closes_an_ad_touches_nothing_behind_it(bool byMouse)
    {
        Network.Setting = Reach.Local;
        var ad = new AdCard("unit");
        ad.Load();
        Host.StepUntil(() => ad.IsLoaded);
        var place = Host.PixelOf(Thing("A", 0));
        ad.Show();
        Host.Step(2);
        if (byMouse) Host.Pointer.Press(place);
        else Host.TouchDown(1, place);
        Host.Step(5);
        Assert.False(AdCard.IsAnyOpen);
        Assert.Equal((false, 0), (InputMT.GetMouseButton(), Input.TouchCount));
        if (byMouse) Host.Pointer.Release();
        else Host.TouchUp(1, place);
        Host.Step(2);
        Assert.Empty(heard);
    }

    /// <summary>
    /// Being a child of the menu is enough for the keys to find the button; tests set Selected only
    /// when they need a given start. The mesh has the size of the collider.
    /// </summary>
    private SceneObject Button(InputMTMenu menu, string name, float x)
    {
        var button = Thing(name, x);
        button.AddComponent<MeshFilter>().Mesh = Mesh.Quad(100, 100);
        button.AddComponent<MeshRenderer>();
        button.AddComponent<InputMTButton>();
        button.Transform.SetParent(menu.Transform);
        return button;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Direction_keys_move_the_selection_and_confirm_presses_it(bool emulatesMouse)
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        Button(menu, "L", -200);
        menu.FistItem = Button(menu, "M", 0);
        Button(menu, "R", 200);
        menu.LoopX = true;
        menu.EmulateMouse = emulatesMouse;
        // The first press of Right selects FistItem instead of moving on from it. The second goes
        // to R, and the third wraps round to L because LoopX is set.
        foreach (var expected in new[] { "M", "R", "L" })
        {
            Host.Step(5);
            Host.Hold(Keys.Right);
            Host.Step(2);
            Host.Release(Keys.Right);
            Host.Step(2);
            Assert.Equal(expected, menu.Selected?.Name);
        }
        Told();
        // A second key that is held must not hide the confirm key.
        foreach (var holdsAnother in new[] { false, true })
        {
            if (holdsAnother) Host.Hold(Keys.X);
            Host.Step(2);
            Host.Tap(Keys.Enter);
            Host.Step(3);
            Assert.Equal(["L down", "L click", "L up"], Told());
        }
    }

    /// <summary>
    /// The key that begins a selection is not a move: Left picks the button at 200, since the first
    /// item is out of view.
    /// </summary>
    [Fact]
    public void While_the_first_item_is_hidden_the_keys_begin_at_the_first_button_in_view()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        menu.FistItem = Button(menu, "Hidden", 0);
        menu.FistItem.SetActive(false);
        Button(menu, "Shown", 200);
        Host.Step(5);
        Host.Tap(Keys.Left);
        Host.Step(2);
        Assert.Equal("Shown", menu.Selected?.Name);
    }

    [Fact]
    public void The_confirm_key_alone_selects_a_button_and_then_presses_it_on_every_page()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        Button(menu, "Back", -400);
        var begin = menu.FistItem = Button(menu, "Begin", 0);
        var answer = Button(menu, "Answer", 200);
        answer.SetActive(false);
        // The mouse has chosen what lies behind the buttons.
        menu.Selected = menu.SceneObject;
        // On each page the first Space only selects and the second clicks. Back stays in view on
        // both pages but is not chosen: Begin is the first item, and Answer follows once Begin is
        // hidden.
        foreach (var expected in new[] { begin, answer })
        {
            Host.Step(5);
            Told();
            Host.Tap(Keys.Space);
            Host.Step(2);
            Assert.Equal(expected, menu.Selected);
            Assert.DoesNotContain(Told(), told => told.EndsWith("click"));
            Host.Tap(Keys.Space);
            // Tap runs the frames for its press and release itself, so the click is already in the
            // list.
            Assert.Contains($"{expected.Name} click", Told());
            begin.SetActive(false);
            answer.SetActive(true);
        }
    }

    /// <summary>
    /// With 0 no frame lies between Right going down and Enter coming up; with 3 both are held for
    /// a while. In both cases L, which took the press, gets the click.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void An_arrow_key_before_the_confirm_key_is_up_leaves_the_click_with_the_pressed_button(int framesTogether)
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        menu.Selected = Button(menu, "L", -200);
        Button(menu, "R", 200);
        Host.Step(5);
        Told();
        Host.Hold(Keys.Enter);
        Host.Step(3);
        Host.Hold(Keys.Right);
        Host.Step(framesTogether);
        Host.Release(Keys.Enter);
        Host.Step(2);
        Assert.Equal(["L down", "L click", "L up"], Told());
        // Right is still held, so once the repeat delay has passed the selection moves to R.
        Host.StepSeconds(menu.RepeatDelay);
        Assert.Equal("R", menu.Selected.Name);
    }

    [Fact]
    public void The_release_of_a_key_clicks_nothing_in_a_menu_that_came_after_the_press()
    {
        var opener = new SceneObject("Opener").AddComponent<InputMTMenu>();
        opener.Selected = Button(opener, "Open", -200);
        var view = new SceneObject("View").AddComponent<InputMTMenu>();
        // The higher priority gives Enter to the view while both menus are active. Hiding the view
        // in mid-press releases Close without a click, and the opener ignores that key until it is
        // pressed anew.
        view.Priority = 1;
        view.Selected = Button(view, "Close", 200);
        Host.Step(5);
        Told();
        Host.Hold(Keys.Enter);
        Host.Step(3);
        view.SceneObject.SetActive(false);
        Host.Step(3);
        Host.Release(Keys.Enter);
        Host.Step(3);
        Assert.Equal(["Close down", "Close up"], Told().Where(told => !told.EndsWith("enter") && !told.EndsWith("exit")));
        Host.Tap(Keys.Enter);
        Assert.Equal(["Open down", "Open click", "Open up"], Told());
    }

    /// <summary>
    /// Moving onto R clicks it at once. The second Right finds no further button and, without
    /// LoopX, leaves R selected, which must not count as a new selection.
    /// </summary>
    [Fact]
    public void A_button_that_reacts_to_selection_is_clicked_once_and_not_again_at_the_edge_of_the_menu()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        menu.EmulateMouse = true;
        menu.Selected = Button(menu, "L", -200);
        Button(menu, "R", 200).GetComponent<InputMTButton>()!.ReactToSelection = true;
        for (var press = 0; press < 2; press++)
        {
            Host.Step(5);
            Host.Tap(Keys.Right);
        }
        Host.Step(5);
        Assert.Equal(["R down", "R click", "R up"], Told().Where(told => told[0] == 'R' && !told.EndsWith("enter")));
    }

    /// <summary>
    /// Escape works Close through its ButtonName although the menu cannot select it, and Play,
    /// which is selected, hears nothing. The second round taps Close first, to show that a pointer
    /// already there changes nothing.
    /// </summary>
    [Fact]
    public void A_buttons_own_key_presses_that_button_alone_and_brings_the_pointer_there()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        menu.EmulateMouse = true;
        menu.Selected = Button(menu, "Play", 0);
        var close = Button(menu, "Close", 200);
        var button = close.GetComponent<InputMTButton>()!;
        button.Selectable = false;
        button.ButtonName = "Cancel";
        Host.Step(2);
        foreach (var wasTapped in new[] { false, true })
        {
            if (wasTapped) Host.Tap(close);
            Told();
            Host.Tap(Keys.Escape);
            Host.Step(3);
            Assert.Equal(["Close down", "Close click", "Close up"], Told());
            Assert.Equal((Vector3)Host.PixelOf(close), InputMT.mousePosition);
        }
    }

    /// <summary>
    /// The swap happens on the down message, while the key is still held, so the next page appears
    /// under a key that its own button also listens to.
    /// </summary>
    private sealed class PageTurner : Script
    {
        public SceneObject Next = null!;

        private void OnMouseDownMT()
        {
            SceneObject.SetActive(false);
            Next.SetActive(true);
        }
    }

    [Fact]
    public void One_press_of_a_key_turns_one_page()
    {
        var menu = new SceneObject("Menu").AddComponent<InputMTMenu>();
        SceneObject[] pages = [Button(menu, "1", 0), Button(menu, "2", 0), Button(menu, "3", 0)];
        for (var i = 0; i < pages.Length; i++)
        {
            var button = pages[i].GetComponent<InputMTButton>()!;
            button.Selectable = false;
            button.ButtonName = "Horizontal:Right";
            // The remainder closes the ring: the third page leads back to index 0. A held key that
            // counted again for the new page would turn further than one page for a tap.
            pages[i].AddComponent<PageTurner>().Next = pages[(i + 1) % pages.Length];
            pages[i].SetActive(i == 0);
        }
        foreach (var expected in new[] { "2", "3", "1" })
        {
            Host.Step(5);
            Host.Tap(Keys.Right);
            Host.Step(2);
            Assert.Equal(expected, Assert.Single(pages, page => page.ActiveSelf).Name);
        }
    }

    /// <summary>
    /// A press at 1000 lies far to the right of the middle, at its height, so the pupil moves by
    /// the full 10 along axisX. It is still there 60 frames after the release and back at 0 after
    /// 120 more. Both ranges give the same result here.
    /// </summary>
    [Theory]
    [InlineData(100)]
    [InlineData(0)]
    public void Eyes_follow_a_press_hold_for_a_while_and_return(float reactionRange)
    {
        new SceneObject("Emulator").AddComponent<MouseEmulator>();
        var pupil = new SceneObject("Pupil").AddComponent<Looker>();
        pupil.reactionRange = reactionRange;
        pupil.axisX = new(10, 0);
        pupil.axisY = new(0, 4);
        Host.Step();
        Host.Pointer.Press(new(1000, 384));
        Host.Step(60);
        Assert.Equal(10, pupil.Transform.LocalPosition.x, 0.1f);
        Host.Pointer.Release();
        Host.Step(60);
        Assert.Equal(10, pupil.Transform.LocalPosition.x, 0.1f);
        Host.Step(120);
        Assert.Equal(0, pupil.Transform.LocalPosition.x, 0.1f);
    }

    [Fact]
    public void Copied_eyes_return_to_the_place_of_their_original()
    {
        new SceneObject("Emulator").AddComponent<MouseEmulator>();
        var pupil = new SceneObject("Pupil") { Transform = { LocalPosition = new(5, 0) } };
        pupil.AddComponent<Looker>().axisX = new(10, 0);
        Host.Step();
        Host.Pointer.Press(new(1000, 384));
        Host.Step(60);
        // The copies are made while the pupil is displaced, at about 5 + 10 = 15. The first must
        // return to 5, the resting place of its original, and not to 15. The second is moved by
        // hand after copying, and 50 becomes its resting place.
        var copy = EngineObject.Clone(pupil);
        var moved = EngineObject.Clone(pupil);
        moved.Transform.LocalPosition = new(50, 0);
        Host.Pointer.Release();
        Host.StepSeconds(4);
        Assert.Equal(5, copy.Transform.LocalPosition.x, 0.1f);
        Assert.Equal(50, moved.Transform.LocalPosition.x, 0.1f);
    }

    /// <summary>
    /// Five frames give five calls, so the frame of the press counts too, and the object beside the
    /// pointer gets none.
    /// </summary>
    [Fact]
    public void What_lies_under_the_pointer_hears_so_once_in_every_frame()
    {
        var under = Thing("Under", 0).GetComponent<Ear>()!;
        var beside = Thing("Beside", 300).GetComponent<Ear>()!;
        Host.Pointer.Press(new(512, 384));
        Host.Step(5);
        Assert.Equal((5, 0), (under.FramesOver, beside.FramesOver));
    }
}
