/*
 * Drives the parental gates through simulated frames, taps, keys and touches, and compares what
 * callers hear with the expected order. The constructor prepares settings, camera and listeners;
 * Open then requests a gate from the service, and Solve waits for its answer buttons and works out
 * the sum. Callbacks and broadcast messages both write to told, so its order shows that an outcome
 * arrives once, callback first. The last tests use SwipeGate instead, which sets up a separate
 * gate passed by dragging two fingers down.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.Zibzab.Parental;

namespace JollyDish.Tests.Parents;

public sealed class ParentalGateTests : GameTest
{
    private readonly List<string> told = [];
    private readonly ParentalGateService gate = new();

    public ParentalGateTests()
    {
        // This must be written before the services start, so that they find it. The switch is off
        // in all these tests, yet the plain service still opens its gate; OptionalParentalGate is
        // the one that heeds it.
        RemoteFile.Write("""{ "app_parental_enabled": "false" }""");
        RemoteFile.StartServices();
        // The camera stands at x 300 instead of the origin, so a gate placed without regard to the
        // camera would be noticed.
        AddCamera(300);
        _ = InputMT.Instance;
        Messenger.Subscribe<bool>(AMEvents.pgShowUIView, shown => told.Add($"shown {shown}"));
        foreach (var name in (string[])[AMEvents.pgSuccess, AMEvents.pgReject, AMEvents.pgClose])
            Messenger.Subscribe(name, () => told.Add(name));
        Host.Step(2);
    }

    /// <summary>
    /// Returns true when a gate was opened and false when one is already up.
    /// </summary>
    private bool Open() => gate.CreateUIView(_ => told.Add("success"), _ => told.Add("reject"), _ => told.Add("close"));

    /// <summary>The buttons with the right answer and with a wrong one.</summary>
    private (SceneObject right, SceneObject wrong) Solve()
    {
        Host.StepUntil(() => Search.Find("buttons"));
        Host.Step(30);
        var question = Text(Host.Find("questionBanner"));
        // A question "9-4=" splits into "9", "4" and "", and the minus sign gives 5. The operands
        // must not be negative, because a leading minus would leave the first part empty and
        // int.Parse would throw.
        var parts = question.Split('+', '-', '=');
        var a = int.Parse(parts[0]);
        var b = int.Parse(parts[1]);
        var answer = question.Contains('+') ? a + b : a - b;
        var buttons = Host.Find("buttons").Transform.Children.Select(t => t.SceneObject).ToArray();
        // Distinct numbers guarantee that at most one button is right, which Single below relies
        // on, and that a wrong one exists.
        Assert.Equal(3, buttons.Select(Number).Distinct().Count());
        return (buttons.Single(o => Number(o) == answer), buttons.First(o => Number(o) != answer));

        static int Number(SceneObject button) => int.Parse(Text(button.Transform.GetChild(0).SceneObject));
        static string Text(SceneObject o) => o.GetComponent<IText>()!.Text;
    }

    [Fact]
    public void The_right_answer_passes_once_and_the_next_request_works()
    {
        Assert.True(Open());
        // A second request is refused in the same frame, before the gate has had a step, and again
        // some frames later.
        Assert.False(Open());
        Host.Step(3);
        Assert.False(Open());
        Host.Tap(Solve().right);
        Host.Step(2);
        Assert.Equal(["shown True", "success", "vn_pgSuccess"], told);
        Assert.False(AppState.instance.isShowParentalGate);
        // The right answer has already closed the gate, so the service has nothing left to close.
        Assert.False(gate.CloseUIView());
        Assert.True(Open());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_wrong_answer_rejects_and_nothing_in_the_same_frame_adds_a_second_outcome()
    {
        Open();
        Host.Step(3);
        var controller = Host.Find("parentalGateUIView(Clone)").GetComponent<ParentalGateControllerUni>()!;
        // The listener closes the gate from inside its own rejection. Together with the two calls
        // after the tap, that makes three more attempts to end it before the next step, and none
        // may add to told.
        controller.parentalGateRejectEvent += _ => controller.CloseParentalGate();
        Host.Tap(Solve().wrong);
        controller.SelectAnswer(ParentalGateControllerUni.Close);
        gate.CloseUIView();
        Host.Step(2);
        Assert.Equal(["shown True", "reject", "vn_pgReject"], told);
    }

    [Fact]
    public void Answer_buttons_may_start_before_the_numbers_are_written()
    {
        // The buttons get their components before the puzzle has its controller, so they can start
        // while their number texts are still empty. They must pick up their numbers later, not
        // once at the start.
        var buttons = new SceneObject("buttons");
        var puzzle = new SceneObject("Puzzle");
        Child(puzzle, "questionBanner").AddComponent<RichText>();
        for (var i = 0; i < 3; i++)
        {
            var button = Child(buttons, "Answer");
            Child(button, "Number").AddComponent<RichText>();
            button.AddComponent<ParentalGateSelectAnswer>().parentalGateController = puzzle;
        }
        var controller = puzzle.AddComponent<ParentalGateControllerUni>();
        controller.answers = buttons;
        controller.parentalGateSuccessEvent += _ => told.Add("success");
        Host.StepSeconds(2);
        Solve().right.GetComponent<ParentalGateSelectAnswer>()!.DoAction();
        Assert.Equal("success", told[0]);
    }

    [Fact]
    public void The_gate_can_be_seen_and_answered_while_game_time_stands_still()
    {
        // With game time stopped, the fade of the backdrop, the wait for the answers and the
        // closing must all run on real time, or the gate would hang unseen.
        Time.Scale = 0;
        Open();
        Host.Step(3);
        var answer = Solve().right;
        Assert.True(Host.Find("Backdrop").GetComponent<Renderer>()!.Material!.Color.a > 0.5f);
        Host.Tap(answer);
        Host.Step(20);
        Assert.Equal(["shown True", "success", "vn_pgSuccess"], told);
        Assert.Null(Search.Find("Shade"));
    }

    [Fact]
    public void Answers_come_only_after_a_second_without_a_tap()
    {
        Open();
        for (var i = 0; i < 30; i++)
        {
            // The taps cycle through x 352, 512 and 672. With 0.8 seconds between them, the
            // one-second wait starts afresh at each tap, so thirty taps bring no answers.
            Host.Tap(512 + (i % 3 - 1) * 160, 280);
            Host.StepSeconds(0.8f);
        }
        Assert.Equal(["shown True"], told);
        // StepUntil returns the frames it took. Of the 60 frames in the wait, 48 passed after the
        // last tap, so about 12 remain.
        Assert.InRange(Host.StepUntil(() => Search.Find("buttons")), 8, 14);
    }

    [Fact]
    public void Each_wrong_answer_makes_the_next_wait_longer_and_a_right_one_forgives_nothing()
    {
        // The elements are evaluated from left to right, and each Guess answers the gate that the
        // element before it left open. The right answer gives a wait of 1 second, but the earlier
        // mistakes still count: the third wrong one costs 20 seconds, not 5.
        int[] seconds = [Wait(), Guess(right: false), Guess(right: false), Guess(right: true), Guess(right: false)];
        Assert.Equal([1, 5, 10, 1, 20], seconds);

        int Guess(bool right)
        {
            var (rightButton, wrongButton) = Solve();
            Host.Tap(right ? rightButton : wrongButton);
            return Wait();
        }

        int Wait()
        {
            Host.Step(2);
            Open();
            Host.Step(2);
            // Frames become seconds at 60 a second, and rounding absorbs the few steps taken
            // before counting. The limit of 2000 frames leaves room for the longest wait of 1200.
            return (int)Math.Round(Host.StepUntil(() => Search.Find("buttons"), limit: 2000) / 60f);
        }
    }

    /// <summary>
    /// The answers must avoid the height of the button that opened the gate, so that a hasty
    /// repeated tap hits none of them. The opener sits above, below or beside the centre, and once
    /// is larger than the screen.
    /// </summary>
    [Theory]
    [InlineData(0, -215, 300)]
    [InlineData(320, -100, 200)]
    [InlineData(-320, -330, 260)]
    [InlineData(0, -215, 1500)]
    public void No_answer_lies_where_the_opening_button_was(float x, float y, float size)
    {
        var opener = new SceneObject("Opener");
        opener.Transform.Position = new(300 + x, y, 0);
        var box = opener.AddComponent<BoxCollider>();
        box.Size = new(size, size, 1);
        opener.AddComponent<Ear>().Touched = () => Open();
        Host.Tap(opener);
        Solve();
        // For the first case the band runs from -365 to -65, and each answer must lie wholly
        // outside it. An opener of 1500 leaves no free room, so there the answers need only miss
        // its centre line.
        var clear = size > 1000 ? 0 : size / 2;
        foreach (var answer in Host.Find("buttons").Transform.Children.Select(t => t.GetComponent<Collider>()!.Bounds))
            Assert.True(answer.Min.y > y + clear || answer.Max.y < y - clear);
        Assert.InRange(Host.PixelOf(Host.Find("Close")).y, 0, Screen.Height - 35);
    }

    [Fact]
    public void Button_back_key_and_service_close_it()
    {
        Open();
        Host.Step(20);
        Host.Tap("Close");
        Host.Step(2);
        Open();
        Host.Step(20);
        Host.Tap(Keys.Escape);
        Host.Step(2);
        Open();
        // Closing through the service counts as a rejection, unlike the Close button and the back
        // key, and is told at once without a step.
        Assert.True(gate.CloseUIView());
        Assert.Equal(["shown True", "close", "vn_pgClose", "shown True", "close", "vn_pgClose", "shown True", "reject", "vn_pgReject"],
            told);
    }

    [Fact]
    public void The_press_of_the_back_key_that_opened_it_does_not_close_it()
    {
        // The key goes down a frame before the gate opens and comes up while it is open. Neither
        // the held key nor its release may count as a new press.
        Host.Hold(Keys.Escape);
        Host.Step();
        Open();
        Host.Step(6);
        Host.Release(Keys.Escape);
        Host.Step(3);
        Assert.Equal(["shown True"], told);
    }

    [Fact]
    public void Arrows_and_enter_answer_it()
    {
        Open();
        Host.Step(3);
        var menu = Host.Find("parentalGateUIView(Clone)").GetComponent<InputMTMenu>()!;
        var right = Solve().right;
        // Each press is held and released for four frames, so that it registers as a separate
        // move. Six presses bound the search in case the right answer cannot be selected.
        for (var i = 0; i < 6 && menu.Selected != right; i++)
        {
            Host.Hold(Keys.Right);
            Host.Step(4);
            Host.Release(Keys.Right);
            Host.Step(4);
        }
        Host.Tap(Keys.Enter);
        Host.Step(3);
        Assert.Contains("success", told);
    }

    [Fact]
    public void It_covers_the_scene_and_stands_before_the_camera_at_its_zoom()
    {
        Camera.Main!.Size = 384;
        var touched = 0;
        var behind = new SceneObject("Behind");
        behind.AddComponent<BoxCollider>().Size = new(5000, 5000, 1);
        behind.AddComponent<Ear>().Touched = () => touched++;
        // This tap proves that the object behind can be touched at this spot. The same tap with
        // the gate open must leave the count at 1.
        Host.Tap(20, 20);
        Host.Step(2);
        Open();
        Host.Step(20);
        Host.Tap(20, 20);
        Host.Step(2);
        Assert.Equal(1, touched);
        var view = Host.Find("parentalGateUIView(Clone)").Transform;
        // The scale is the camera size divided by 768, so 384 gives 0.5. The view takes its x and
        // y from the camera.
        Assert.Equal((new Vector3(300, 0, -999), new Vector3(0.5f, 0.5f, 1)), (view.Position, view.LocalScale));
        // The camera may zoom and move while the gate is open.
        Camera.Main!.Size = 768;
        Camera.Main.Transform.Position += new Vector3(2000, 0, 0);
        Host.Step();
        Assert.Equal((new Vector3(2300, 0, -999), Vector3.One), (view.Position, view.LocalScale));
    }

    [Fact]
    public void The_second_click_of_a_double_click_presses_nothing_behind_it()
    {
        var touched = 0;
        var behind = new SceneObject("Behind");
        behind.AddComponent<BoxCollider>().Size = new(5000, 5000, 1);
        behind.AddComponent<Ear>().Touched = () => touched++;
        Open();
        Host.Step(20);
        // The pixel is noted now because the button is gone after the first tap.
        var close = Host.PixelOf(Host.Find("Close"));
        Host.Tap(close);
        Host.Step(10);
        // Ten frames after closing, a tap is still swallowed; another ten frames later it reaches
        // the object behind.
        Host.Tap(close);
        Assert.Equal(0, touched);
        Host.Step(10);
        Host.Tap(close);
        Assert.Equal(1, touched);
    }

    private sealed class Ear : Script
    {
        /// <summary>
        /// It must be set before the first press, as the handler calls it without a null check.
        /// </summary>
        [NotCopied] public Action Touched = null!;
        private void OnMouseDownMT() => Touched();
    }

    /// <summary>
    /// A square screen gets the _P view. A design that is a path falls back to "standard", while an
    /// unknown plain name opens nothing, and the broadcast then says False.
    /// </summary>
    [Theory]
    [InlineData(1024, 768, "standard", "parentalGateUIView (standard)(Clone)")]
    [InlineData(768, 768, "standard", "parentalGateUIView_P (standard)(Clone)")]
    [InlineData(1024, 768, "../../Prefabs/Food", "parentalGateUIView (standard)(Clone)")]
    [InlineData(1024, 768, "unknown", null)]
    public void Screen_and_design_choose_the_view(int width, int height, string design, string? expected)
    {
        Host.Resize(width, height);
        Assert.Equal(expected != null, gate.Show(design, _ => { }, _ => { }));
        Assert.Equal([$"shown {expected != null}"], told);
        if (expected != null) Host.Find(expected);
    }

    [Fact]
    public void A_failing_listener_leaves_no_dead_gate()
    {
        // The exception comes in the middle of closing, and the flag and the view must be cleared
        // all the same, or later requests would be refused.
        gate.CreateUIView(_ => throw new InvalidOperationException("broken"));
        Host.Step(20);
        Host.Tap(Solve().right);
        Host.Step(2);
        Assert.False(AppState.instance.isShowParentalGate);
        Assert.Null(Search.Find("parentalGateUIView(Clone)"));
    }

    [Fact]
    public void A_gate_that_a_listener_opens_stays_the_only_gate()
    {
        // The new gate is requested while the first is still being closed. The clean-up of the
        // first must not clear the flag or remove the view of the second.
        gate.CreateUIView(_ => { }, reject: _ => Open());
        gate.CloseUIView();
        Host.Step(2);
        Assert.True(AppState.instance.isShowParentalGate);
        Assert.False(Open());
    }

    [Fact]
    public void Switched_off_from_afar_everything_passes_but_a_forced_request()
    {
        var optional = new OptionalParentalGate();
        // The result is false because no view was opened, although the success callback has
        // already run.
        Assert.False(optional.CreateUIView(_ => told.Add("success"), _ => told.Add("reject")));
        Assert.Equal(["success"], told);
        Assert.True(optional.ForceCreateUIView(_ => { }));
    }

    /// <summary>
    /// Direction and length both count. On a screen 768 high, a share of 0.3 is a drag of about 230
    /// pixels and passes; the same drag upwards does not, nor does one of 0.02, about 15 pixels.
    /// </summary>
    [Theory]
    [InlineData(1, 0.3f, "success")]
    [InlineData(-1, 0.3f, null)]
    [InlineData(1, 0.02f, null)]
    public void Two_fingers_drawn_down_pass_the_swipe_gate(int way, float share, string? expected)
    {
        var swipe = SwipeGate();
        var step = new Vector2(0, -way * share * Screen.Height / 10);
        // The right finger starts 100 pixels behind the left one, seen along the drag, whichever
        // way it goes.
        Vector2 left = new(400, 400), right = new(600, 400 + way * 100);
        Host.TouchDown(1, left);
        Host.TouchDown(2, right);
        Host.Step(60);
        for (var i = 1; i <= 10; i++)
        {
            Host.TouchMove(1, left + step * i);
            Host.TouchMove(2, right + step * i);
            Host.Step();
        }
        // The finger that stays a little longer is the one that lies further back.
        Host.TouchUp(1, left + step * 10);
        Host.Step();
        Host.TouchUp(2, right + step * 10);
        Host.Step(3);
        Assert.Equal(expected, told.FirstOrDefault());
        // A passed gate destroys itself, and a destroyed engine object converts to false.
        Assert.Equal(expected == null, (bool)swipe);
    }

    [Fact]
    public void A_drag_that_the_window_loses_does_not_pass_the_swipe_gate()
    {
        SwipeGate();
        Vector2 left = new(400, 600), right = new(600, 600), down = new(0, -200);
        Host.TouchDown(1, left);
        Host.TouchDown(2, right);
        Host.Step(60);
        // The offsets count from the starting points, so the fingers move 100 and then 200 pixels
        // down.
        foreach (var way in (Vector2[])[down / 2, down])
        {
            Host.TouchMove(1, left + way);
            Host.TouchMove(2, right + way);
            Host.Step();
        }
        // Losing focus ends both touches without a release by the player, and that must not
        // complete the swipe.
        Host.Focus(false);
        Host.Step(3);
        Assert.Empty(told);
    }

    [Fact]
    public void A_tap_of_one_finger_rejects_the_swipe_gate_and_one_of_two_does_not()
    {
        SwipeGate();
        Host.TouchDown(1, new(400, 400));
        Host.TouchDown(2, new(600, 400));
        Host.Step(3);
        // The fingers lift a frame apart, and the one left over must not be taken for a tap of one
        // finger.
        Host.TouchUp(1, new(400, 400));
        Host.Step();
        Host.TouchUp(2, new(600, 400));
        Host.Step(3);
        Assert.Empty(told);
        Host.TouchDown(1, new(400, 400));
        Host.Step(2);
        Host.TouchUp(1, new(400, 400));
        Host.Step(3);
        Assert.Equal("reject", told[0]);
        // SwipeGate switched this off before the gate existed, so the gate must leave it as it
        // found it.
        Assert.False(Input.MultiTouch);
    }

    private ParentalGateController SwipeGate()
    {
        _ = AppState.instance;
        Host.Step(12);
        Input.MultiTouch = false;
        var swipe = new SceneObject("Swipe").AddComponent<ParentalGateController>();
        swipe.parentalGateSuccessEvent += _ => told.Add("success");
        swipe.parentalGateRejectEvent += _ => told.Add("reject");
        // These frames let the gate start before the first touch arrives.
        Host.Step(3);
        return swipe;
    }
}
