/*
 * Tests water that runs through a chain of pipes: it flows by itself up to a balloon, waits there,
 * is dragged on by a finger, and reports marks on its way through the Messenger. Chain builds a
 * straight tube with the inlet at its left end, and the constructor's listener gathers the names
 * of passed marks in heard. Drag presses, moves and releases, while Slide leaves the finger down
 * so that a test can go on with it. Later tests cover PipeFigure, which fills the strokes of a
 * letter one chain after another, and the pipe classes of the JollyDishes namespace. In the
 * straight chain progress is x plus 20, and free water covers about 100 units in a second.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Pipes;

namespace JollyDish.Tests.Pipes;

public sealed class PipeChainTests : GameTest
{
    private readonly List<string> heard = [];
    private readonly Camera camera;

    public PipeChainTests()
    {
        camera = AddCamera();
        // Heard by name for every chain in the test, including the STROKE_FULL and PIPES_FULL that
        // a figure sends.
        Messenger.AddListener<JD4_PipeSystem.ProgressEvent>("JD4_PipeSystem_ProgressEvent", mark => heard.Add(mark.name!));
    }

    /// <summary>
    /// From x −20 to 420. The balloon's own drops lie from 100 to 300, so the finger fills from 130 to 310 along the chain.
    /// </summary>
    private static JD4_PipeSystem Chain(bool activated = true, params string[] marks)
    {
        var home = new SceneObject("Chain");
        // The line is 400 long and reaches 20 further at each end, which makes the total length of
        // 440 that the tests expect.
        var inlet = CentreLinePipes.Stroke(home.Transform, [new(0, 0), new(400, 0)], 20, new("tube"));
        return home.AddComponent<JD4_PipeSystem>(chain =>
        {
            chain.StartingPipe = inlet;
            chain.WaterMaterial = new("drops");
            chain.activated = activated;
            chain.ProgressEventsInfo = marks;
            chain.SpatialResolutionInMm = false;
        });
    }

    private void Drag(params Vector2[] way)
    {
        // The press gets two steps before the first move, so that the chain can notice it where
        // the drag begins.
        Host.Pointer.Press(camera.WorldToScreen(way[0]));
        Host.Step(2);
        foreach (var point in way)
        {
            Host.Pointer.Move(camera.WorldToScreen(point));
            Host.Step();
        }
        Host.Pointer.Release();
        Host.Step(2);
    }

    [Fact]
    public void Water_runs_waits_is_dragged_through_and_hands_over()
    {
        var chain = Chain();
        var next = Chain(activated: false);
        chain.activateNextPS = true;
        chain.NextPS = next.SceneObject;
        Host.StepSeconds(1);
        // After a second the water is at 100, where the balloon's drops begin. It then goes on to
        // 130 and stays there for the finger.
        Assert.Equal(100, chain.PipeProgress, 2f);
        Assert.Equal(440, chain.TotalLength, 0.5f);
        Host.StepSeconds(3);
        Assert.Equal(130, chain.PipeProgress, 2f);
        // The front stands at 130, which is x 110. A finger that comes down at 170 is too far
        // ahead to take hold of the water, so nothing moves.
        Drag(new(170, 0), new(400, 0));
        Assert.Equal(130, chain.PipeProgress, 2f);
        Assert.False(next.activated);

        // Starting 20 ahead of the front and 30 beside the line is close enough, and the water
        // follows to the end.
        Drag(new(130, 30), new(400, 30));
        Host.StepSeconds(1.5f);
        Assert.True(next.activated);
        Host.StepSeconds(2);
        // Progress does not stop at the chain's length but runs 100 beyond it, and by then the
        // next chain has been switched on.
        Assert.Equal(chain.TotalLength + 100, chain.PipeProgress);
        Assert.True(chain.StartingPipe!.ActiveMaterial!.IsKeywordEnabled("NOT_PARTIALLY_FILLED"));
        AssertSilent();
    }

    [Theory, InlineData(0, Ease.OutQuad), InlineData(0, Ease.InQuint), InlineData(0.07f, Ease.OutQuad)]
    public void A_chain_that_is_still_growing_is_measured_at_its_full_size(float scale, Ease ease)
    {
        var chain = Chain();
        chain.Transform.LocalScale = new(scale, scale, 1);
        chain.Transform.ScaleTo(Vector3.One, 0.5f).With(ease);
        // The growth takes 0.5 seconds, so the chain is still below full size here and no water
        // may run. Measured now, its length would come out too short.
        Host.StepSeconds(0.4f);
        Assert.Equal(0, chain.PipeProgress);
        Host.StepSeconds(1.2f);
        Assert.Equal(440, chain.TotalLength, 0.5f);
        Assert.Equal(100, chain.PipeProgress, 15f);
        AssertSilent();
    }

    [Fact]
    public void Water_that_is_let_go_runs_back_after_a_second_and_passes_its_marks_again()
    {
        // "200,5" is read with a decimal comma as 200.5. The entries without a number, with a
        // negative one or without a name tell nothing. In the last, spare spaces and the third
        // word are ignored.
        var chain = Chain(true, "200,5 half", "x bad", "-1 bad", "7", " 50.5  early extra");
        Host.StepSeconds(2);
        Drag(new(110, 0), new(230, 0));
        Host.StepSeconds(0.9f);
        // The finger let go at x 230, which is progress 250, and the water holds there for the
        // first second.
        Assert.Equal(250, chain.PipeProgress, 2f);
        // The inlet takes up the first 20, so the balloon has 250 - 20 of its 400 filled.
        Assert.Equal((250 - 20) / 400f, chain.StartingPipe!.end1.pipe!.ProgressRelative, 0.01f);
        Host.StepSeconds(1.1f);
        // After the second of waiting it runs back about 50 units in a second, passing 200.5 and
        // so telling "half" again. It stops at 130, before it could reach 50.5.
        Assert.Equal(200, chain.PipeProgress, 4f);
        Host.StepSeconds(3);
        Assert.Equal(130, chain.PipeProgress, 2f);
        Assert.Equal(["early", "half", "half"], heard);
    }

    [Fact]
    public void Water_runs_back_when_the_finger_lifts_while_the_chain_is_hidden()
    {
        var chain = Chain();
        Host.StepSeconds(2);
        Host.Pointer.Press(camera.WorldToScreen(new(110, 0)));
        Host.Step(2);
        Host.Pointer.Move(camera.WorldToScreen(new(180, 0)));
        Host.Step(2);
        Assert.Equal(200, chain.PipeProgress, 4f);
        // The release happens while the chain is inactive and cannot see it. Once shown again, the
        // chain has to find the finger gone and let the water run back from 200.
        chain.SceneObject.SetActive(false);
        Host.Pointer.Release();
        Host.Step(2);
        chain.SceneObject.SetActive(true);
        Host.StepSeconds(3);
        Assert.Equal(130, chain.PipeProgress, 2f);
    }

    [Fact]
    public void A_balloon_between_two_tubes_needs_one_drop_record_of_its_own()
    {
        var chain = Chain();
        // Replaces the balloon's drops with a single record in the middle, the least it is meant
        // to work with; the length must still come out as 440.
        chain.StartingPipe!.end1.pipe!.drops_data = [new(200, 0, 20)];
        Host.StepSeconds(0.1f);
        Assert.Equal(440, chain.TotalLength, 0.5f);
        AssertSilent();
    }

    [Fact]
    public void A_mark_lies_ahead_until_it_has_been_told()
    {
        var chain = Chain(true, "50 a", "80 b");
        List<float> behind = [];
        // Read inside the listener. While "a" is being told no mark lies behind, so the value is
        // -1; for "b" it is 50, the place of "a".
        Messenger.AddListener<JD4_PipeSystem.ProgressEvent>(JD4_PipeSystem.progressEventType, _ => behind.Add(chain.PrevEventProgress));
        Host.StepSeconds(1);
        Assert.Equal([-1, 50], behind);
    }

    [Fact]
    public void A_mark_that_is_added_while_the_water_runs_is_heard_only_if_it_lies_ahead()
    {
        var chain = Chain(true, "20 a", "40 b");
        // The water has come to about 60. The mark at 10 is therefore already passed and stays
        // silent, while the one at 80 is reached within the next half second.
        Host.StepSeconds(0.6f);
        chain.AddProgressEvent(10, isOn: false, isOff: false, "behind");
        chain.AddProgressEvent(80, isOn: false, isOff: false, "ahead");
        Host.StepSeconds(0.5f);
        Assert.Equal(["a", "b", "ahead"], heard);
    }

    [Fact]
    public void A_listener_can_set_the_water_back_and_hears_its_mark_only_once()
    {
        var chain = Chain(true, "30 a", "60 b");
        Messenger.AddListener<JD4_PipeSystem.ProgressEvent>(JD4_PipeSystem.progressEventType, mark =>
        {
            // Sets the water back from 60 to 10 in the middle of the report. It then passes 30 and
            // 60 again, but neither mark is heard twice. With 0.9 seconds left it comes to 100.
            if (mark.name == "b") chain.PipeProgress = 10;
        });
        Host.StepSeconds(1.5f);
        Assert.Equal(["a", "b"], heard);
        Assert.Equal(100, chain.PipeProgress, 2f);
    }

    [Fact]
    public void A_chain_switched_off_behind_a_balloon_empties_and_flows_again()
    {
        var chain = Chain();
        Host.StepSeconds(2);
        Drag(new(110, 0), new(400, 0));
        // Switched off while the water is beyond the balloon, not just in the inlet. It must be
        // empty within ten frames and then start as a new chain does, with 100 after a second.
        chain.activated = false;
        Host.Step(10);
        Assert.Equal(0, chain.PipeProgress);
        chain.activated = true;
        Host.StepSeconds(1);
        Assert.Equal(100, chain.PipeProgress, 2f);
    }

    [Fact]
    public void A_ring_of_pipes_and_a_failing_listener_are_told_once_and_the_water_runs_on()
    {
        var chain = Chain(true, "10 boom");
        var inlet = chain.StartingPipe!;
        inlet.flow_direction = 1;
        // Joins the far end of the last pipe to the inlet, which closes the ring. Following the
        // pipes from one to the next would then never come to an end by itself.
        inlet.end1.pipe!.end1.pipe!.Connect(1, inlet, 0);
        Messenger.AddListener<JD4_PipeSystem.ProgressEvent>(JD4_PipeSystem.progressEventType, _ => throw new InvalidOperationException());
        Host.StepSeconds(1);
        Assert.Equal(100, chain.PipeProgress, 2f);
        // One error for the ring and one for the listener that throws; neither is repeated in each
        // frame, and the water still arrives at 100.
        Assert.Equal(2, Host.Errors.Length);
    }

    [Fact]
    public void Every_letter_can_be_filled_by_a_finger_that_cuts_corners()
    {
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>();
        foreach (var letter in LetterStrokes.Known)
        {
            // The same figure is used for all letters, so the marks of the letter before have to
            // go.
            heard.Clear();
            figure.Show(letter);
            foreach (var chain in figure.Chains)
            {
                // A chain may also fill without a finger, in which case the figure has moved on
                // and there is nothing to drag.
                Host.StepUntil(() => chain.WaitsForFinger || figure.Current != chain);
                // Leaves out every second point and adds the last one, so the finger takes short
                // cuts through bends but still reaches the end.
                if (chain.WaitsForFinger) Drag([.. figure.WayAhead.Where((_, i) => i % 2 == 0), figure.WayAhead[^1]]);
                Host.StepUntil(() => figure.Current != chain, 60, $"{chain.Name} of {letter} is full");
            }
            Assert.Equal([.. figure.Chains.Select(_ => "STROKE_FULL"), "PIPES_FULL"], heard);
            // The figure has as many children as chains, so nothing of the letter before was left
            // behind.
            Assert.Equal(figure.Chains.Count, figure.Transform.ChildCount);
        }
        AssertSilent();
    }

    [Fact]
    public void A_squeezed_figure_with_repeated_points_is_filled_and_tells_it()
    {
        // The nested initializer sets the scale on the transform the object already has.
        var page = new SceneObject("Page") { Transform = { LocalScale = new(1.4f, 0.6f, 1) } };
        Child(page, "Figure").AddComponent<PipeFigure>(made =>
        {
            // The first stroke repeats its starting point, and the second has no length at all.
            // The second makes no STROKE_FULL of its own, so a single one is heard before
            // PIPES_FULL.
            made.strokes = [[new(0, -200), new(0, -200), new(0, 200)], [new(300, 0), new(300, 0)]];
            made.manual = false;
        });
        Host.StepSeconds(2);
        Assert.Equal(["STROKE_FULL", "PIPES_FULL"], heard);
    }

    [Fact]
    public void A_figure_that_grows_from_nothing_can_be_filled_by_the_finger()
    {
        var popup = new SceneObject("Popup");
        popup.Transform.LocalScale = Vector3.Zero;
        var figure = Child(popup, "Letter").AddComponent<PipeFigure>(made => made.strokes = [[new(0, -200), new(0, 200)]]);
        popup.Transform.ScaleTo(Vector3.One, 0.3f);
        Host.StepUntil(() => figure.Current!.WaitsForFinger);
        // At a size of zero all lengths vanish too, and the figure must not take itself for full
        // because of that.
        Assert.Empty(heard);
        Slide([new(0, -200), new(0, 200)]);
        Host.StepSeconds(0.5f);
        Assert.Equal(["STROKE_FULL", "PIPES_FULL"], heard);
    }

    /// <summary>Both strokes of an N begin at the same corner.</summary>
    [Theory, InlineData(0.05f), InlineData(0.3f), InlineData(0.6f)]
    public void A_quick_finger_may_begin_the_next_stroke_before_the_water_is_there(float pause)
    {
        // The pauses run from nearly none to longer than the free water needs to settle. In each
        // case the second slide has to fill the stroke, after which no current chain is left.
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>(made => made.letter = "N");
        var lines = LetterStrokes.CentreLines("N", figure.height);
        Host.StepUntil(() => figure.Current!.WaitsForFinger);
        Slide(lines[0]);
        Host.Pointer.Release();
        Host.StepSeconds(pause);
        Slide(lines[1]);
        Host.Pointer.Release();
        Host.StepSeconds(0.5f);
        Assert.Null(figure.Current);
    }

    [Fact]
    public void A_finger_that_stays_down_after_a_stroke_leaves_the_next_one_empty()
    {
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>(made => made.letter = "N");
        Host.StepUntil(() => figure.Current!.WaitsForFinger);
        Slide(LetterStrokes.CentreLines("N", figure.height)[0]);
        // Slide does not release, so the finger still rests at the end of the first stroke. The
        // second chain must reach its waiting point without taking that old press for its own.
        Host.StepSeconds(1);
        Assert.True(figure.Chains[1].WaitsForFinger);
        Assert.False(figure.Chains[1].IsHalfway);
    }

    /// <summary>The first stroke of an I runs straight down from 400 to −400.</summary>
    [Theory]
    [InlineData(200, true)]
    [InlineData(-100, false)]
    public void A_finger_that_strays_loses_the_water_and_drags_it_on_only_if_it_comes_back_to_it(float back, bool isFilled)
    {
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>(made => made.letter = "I");
        var water = figure.Chains[0];
        Host.StepUntil(() => water.WaitsForFinger);
        Vector2 left = new(0, 200), astray = new(600, 200);
        // The finger follows the water down to height 200 and then moves 600 aside. The repeated
        // last point keeps it there for a while, so that the front read next has come to rest.
        Slide([new(0, 400), left, astray, astray]);
        var front = water.PipeProgress;
        Slide([astray, new(600, -400), new(600, back)]);
        Assert.False(water.IsHeld);
        // The button is still down, so the water may slip by no more than 5 and does not run back
        // as it does after a release.
        Assert.InRange(water.PipeProgress, front - 5, front);
        // Returns to the line at the height of back. At 200 the finger meets the front and drags
        // it to the end; at -100 it is 300 ahead of the water, which stays where it is.
        Slide([new(600, back), new(0, back), new(0, -400)]);
        Host.StepSeconds(0.5f);
        Assert.Equal(isFilled, water.IsFull);
    }

    /// <summary>Presses at the first point and moves along the line in about a second.</summary>
    private void Slide(Vector2[] line)
    {
        Host.Pointer.Press(camera.WorldToScreen(line[0]));
        // The division is a whole-number one: 2 points give 31, and the loop takes both ends in,
        // so their one segment lasts 32 steps. With 4 points it is 16, which makes three times 17
        // steps.
        var framesPerPoint = 60 / line.Length + 1;
        foreach (var (from, to) in line.Zip(line.Skip(1)))
            for (var frame = 0; frame <= framesPerPoint; frame++)
            {
                Host.Pointer.Move(camera.WorldToScreen(Vector2.Lerp(from, to, (float)frame / framesPerPoint)));
                Host.Step();
            }
    }

    [Fact]
    public void An_older_chain_starts_only_the_listener_that_its_mark_names_and_that_one_retires()
    {
        // The word after "out_" names the object whose listener is to react. Both waiting objects
        // carry a listener, but only "Second" matches.
        new SceneObject("First").AddComponent<JollyDishes.PipeSystem>(chain => chain.ProgressEventsInfo = ["20 out_Second"]);
        var second = Waiting("Second");
        var third = Waiting("Third");
        Host.StepSeconds(0.5f);
        Assert.Equal((true, false), (second.Enabled, third.Enabled));
        // Once it has started its chain, the listener switches itself off.
        Assert.False(second.GetComponent<JollyDishes.PipeSystemSubListener>()!.Enabled);

        static PipeChain Waiting(string name)
        {
            var home = new SceneObject(name);
            home.AddComponent<JollyDishes.PipeSystemSubListener>().isDirectlyListner = true;
            return home.AddComponent<JollyDishes.PipeSystem>(chain => chain.Enabled = false);
        }
    }

    [Fact]
    public void The_water_closes_a_valve_with_the_clip_that_has_opened_it()
    {
        var valve = new SceneObject("Valve");
        // The clip lifts the valve from 0 to 100 in 0.2 seconds. Both directions share it, with
        // speed -1 playing it from the end.
        var open = new Clip { Name = "Open" }.Track("", "at.y", Curve.Linear(0, 0, 0.2f, 100));
        valve.AddComponent<Animation>().AddClip(open);
        var listener = valve.AddComponent<JollyDishes.PipeSystemAnimListener>();
        listener.autoDisable = false;
        listener.foneAnim[JollyDishes.PipeSystemFlowListener.FlowDirection.Forward] = new() { animClip = open };
        listener.foneAnim[JollyDishes.PipeSystemFlowListener.FlowDirection.Backward] = new() { animClip = open, speed = -1 };
        // The mark at 20 ends in "<" and plays the forward entry, and the one at 60 ends in ">"
        // and plays the backward one.
        var chain = new SceneObject("Chain").AddComponent<JollyDishes.PipeSystem>(made =>
            made.ProgressEventsInfo = ["20 out_<", "60 out_>"]);
        Host.StepUntil(() => chain.PipeProgress > 55);
        Assert.Equal(100, valve.Transform.LocalPosition.y, 0.1f);
        Host.StepUntil(() => chain.PipeProgress > 70);
        // From 60 to 70 the water needs about 0.1 seconds, half the clip, so the valve should be
        // near 50 on its way down. A clip that jumped to its end would fall outside the range.
        Assert.InRange(valve.Transform.LocalPosition.y, 30, 70);
    }

    [Fact]
    public void Markers_give_cross_sections()
    {
        var creator = new SceneObject("Pipe").AddComponent<JollyDishes.PipeCreator>(made => made.Inflation = 5);
        // A name must begin with an underscore to count, so "other" is passed over. A number after
        // it is the weight, a negative one being added to 1, so -0.25 gives 0.75. An exclamation
        // mark makes the point a bone, and so does a name without a number, whose weight is -1.
        string[] names = ["_", "other", "_-0.25", "_0.5!", "_end"];
        // Markers stand 10 apart, which gives the distances 0, 20, 30 and 40 once "other" at 10
        // has dropped out.
        for (var i = 0; i < names.Length; i++) Child(creator.SceneObject, names[i]).Transform.LocalPosition = new(0, 10 * i);
        var points = creator.GatherKeypoints();
        Assert.Equal([(-1, 0, true), (0.75f, 20, false), (0.5f, 30, true), (-1, 40, true)],
            points.Select(p => (p.weight, p.distance, p.isBone)));
        Assert.Equal((new Vector3(-10, 0), 0.5f, 10f, Vector3.Down), (points[0].pL, points[0].kL, points[0].dropSize, points[0].dropDir));
    }
}
