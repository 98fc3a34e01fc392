/*
 * Checks the actions that drive the hand from a scene's graph, in the editions whose names begin
 * with WJ, JD1, JD2 and JD3. GiveHand starts the action in the state Help; it waits, fades the
 * hand in, drags a copy of the lemon to the goal, fades out and raises DONE, which leads to the
 * state Done. The tests stop at points on this way and compare hand, copy and original, or break
 * in with AGAIN, TIDY or DONE to see that everything is put back.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class SceneHandTests : HandTest
{
    /// <summary>
    /// From x = -200 to 100 at 600 units a second the drag takes half a second, or 30 frames, as
    /// long as each fade. Some tests change this text with Replace, which does nothing when the
    /// part it looks for is not found, so their search strings must be kept in step with it.
    /// </summary>
    private const string Drag = "OriginalGO: /Table/Lemon, moveTo: [100, 0, -600], scaleTo: [1, 1, 1], rotateTo: [0, 0, 40], "
        + "appearanceTime: 0.5, recursive: true, moveSpeed: 600, finishEvent: DONE";

    [Theory]
    [InlineData("WJ_HelpHandControl", "ANY", true, 1, 50, 0.5f)]
    [InlineData("JD2_WJ_HelpHandControl", "AMBAR_SC", true, 1, 50, 0.48f)]
    [InlineData("JD3_WJ_HelpHandControl", "PHOTOROBOT", false, 1, 50, 0.5f)]
    [InlineData("WJ_HelpHandControl", "PAROCHKI", true, 0, 50, 0.5f)]
    [InlineData("JD1_WJ_HelpHandControl", "AMBAR_SC", false, 1, 20, 0.5f)]
    [InlineData("JD1_WJ_HelpHandControl", "xmasScene", false, 1, 50, 0.5f)]
    public void A_copy_is_dragged_as_the_scene_wants_it(string hand, string scene, bool hides, float alphaAfter, float depth, float size)
    {
        Scenes.SetActive(Scenes.Create(scene));
        var machine = GiveHand($"{hand}: {{ {Drag} }}");
        Host.StepUntil(() => Ghost);
        // After 30 frames of fading in, about 15 frames of the drag at 10 units each bring the
        // copy halfway, to x = -50. The tolerance of 21 allows for two frames.
        Host.Step(46);
        Assert.Equal((hides, 1f), (!Lemon.ActiveSelf, AlphaOf(Hand)));
        AssertNear(new(-50, 0, -600 + depth), Ghost!.Transform.Position, 21);
        // The depth and the size are compared on their own, because the tolerance above would let
        // a depth of 20 pass for one near 50.
        Assert.Equal((-600 + depth, size), (MathF.Round(Ghost.Transform.Position.z), MathF.Round(Ghost.Transform.WorldScale.x, 3)));

        // About 15 frames of dragging and 30 of fading out are left, which makes 45.
        Assert.InRange(Host.StepUntil(() => machine.ActiveState == "Done"), 42, 48);
        Assert.Equal((true, alphaAfter, 0f, null), (Lemon.ActiveSelf, AlphaOf(Lemon), AlphaOf(Hand), Ghost));
        AssertNear(new(1.5f, 1.5f, 1), Hand.Transform.LocalScale);
        AssertSilent();
    }

    [Fact]
    public void In_hide_and_seek_the_hand_and_the_hiding_place_move_to_the_one_who_hides()
    {
        Scenes.SetActive(Scenes.Create("PryatkiScene"));
        var hider = new SceneObject("Hider").Transform;
        hider.SetParent(Lemon.Transform);
        // The hider has to be the first child, since the lemon may have parts of its own and the
        // check below takes child 0 of the copy.
        hider.SiblingIndex = 0;
        hider.Position = new(-150, 20);
        GiveHand($"JD1_WJ_HelpHandControl: {{ {Drag} }}");
        Host.StepUntil(() => Ghost);

        // The hiding place shrinks from 0.5 to 0.45, which brings the hider nearer to its middle at (-200, 0).
        var expected = new Vector2(-155, 18);
        // The hider stands (50, 20) from the middle; nine tenths of that is (45, 18), which gives
        // (-155, 18). Hand, copy and copied hider must all be there.
        var place = Ghost!.Transform;
        foreach (var part in new[] { Hand.Transform, place, place.GetChild(0) }) AssertNear(expected, (Vector2)part.Position);
    }

    [Theory, InlineData("WJ_HelpHandControl", 1), InlineData("JD1_WJ_HelpHandControl", 0.1f)]
    public void A_flat_copy_gets_its_depth_back_when_it_fades_out_but_not_in_the_first_edition(string hand, float depth)
    {
        GiveHand($"{hand}: {{ {Drag.Replace("scaleTo: [1, 1, 1]", "scaleTo: [1, 1, 0.1]", StringComparison.Ordinal)} }}");
        // The hand ends its way exactly on the goal, so the comparison needs no tolerance. The
        // next frame is the first of the fade, where the editions differ.
        Host.StepUntil(() => Hand.Transform.Position.x == 100);
        Assert.Equal(0.1f, Ghost!.Transform.WorldScale.z, 0.01f);
        Host.Step();
        Assert.Equal(depth, Ghost.Transform.WorldScale.z, 0.05f);
    }

    /// <summary>
    /// The two numbers at the end are the waits before the first and the second showing. Only JD1
    /// changes to loopWait for the second; WJ keeps to startWait, but a loopWait of 0 cancels its
    /// wait altogether. In both, a startWait of 0 gives way to loopWait.
    /// </summary>
    [Theory]
    [InlineData("WJ_HelpHandControl", 3, 5, 3, 3)]
    [InlineData("WJ_HelpHandControl", 0, 5, 5, 5)]
    [InlineData("WJ_HelpHandControl", 3, 0, 0, 0)]
    [InlineData("JD1_WJ_HelpHandControl", 3, 5, 3, 5)]
    [InlineData("JD1_WJ_HelpHandControl", 0, 5, 5, 5)]
    public void The_waits_come_from_the_graph(string hand, int startWait, int loopWait, int first, int second)
    {
        var machine = GiveHand($"{hand}: {{ {Drag}, startWait: {startWait}, loopWait: {loopWait} }}");
        AssertComesAfter(first);
        Host.StepUntil(() => machine.ActiveState == "Done");
        machine.RaiseEvent("AGAIN");
        AssertComesAfter(second);
    }

    [Fact]
    public void Without_a_startWait_the_first_edition_also_waits_after_the_graph_has_changed_loopWait()
    {
        var machine = GiveHand($"JD1_WJ_HelpHandControl: {{ {Drag}, loopWait: $wait }}");
        AssertComesAfter(2);
        Host.StepUntil(() => machine.ActiveState == "Done");
        // The action is bound to the variable and not to its first value of 2, so the next round
        // must wait for 4 seconds.
        machine.Set("wait", 4f);
        machine.RaiseEvent("AGAIN");
        AssertComesAfter(4);
    }

    [Fact]
    public void A_hand_without_a_fade_time_tidies_up_after_a_hint_that_was_cut_short()
    {
        // The hint is cut off in the middle of its drag, with time slowed to a tenth and the lemon
        // hidden. The second action has no appearanceTime, so it must restore all of this within a
        // few frames and not over a fade.
        var machine = GiveHand($"WJ_HelpHandControl: {{ {Drag}, slowTime: true }}",
            "WJ_HelpHandControl: { OriginalGO: /Table/Lemon, scaleTo: [1, 1, 1], slowTime: true }");
        Host.StepSeconds(1);
        Assert.Equal((0.1f, false), (Time.Scale, Lemon.ActiveSelf));
        machine.RaiseEvent("TIDY");
        Host.Step(6);
        Assert.Equal((1f, true, 1f), (Time.Scale, Lemon.ActiveSelf, AlphaOf(Lemon)));
        Assert.Equal((0f, null), (AlphaOf(Hand), Ghost));
    }

    [Theory]
    [InlineData("WJ_HelpHandControl", 0)]
    [InlineData("WJ_HelpHandControl", 0, "TIDY")]
    [InlineData("WJ_HelpHandControl", 0, "AGAIN")]
    [InlineData("WJ_HelpHandControl", 10, "DONE")]
    [InlineData("WJ_HelpHandControl", 10, "AGAIN")]
    [InlineData("JD1_WJ_HelpHandControl", 0)]
    public void A_soft_shadow_stays_soft_and_a_hidden_part_hidden(string hand, int framesAfterDrag, string breaksIn = "")
    {
        // A fade has to scale the transparency of each part by its own value. If it set one value
        // for all, the shadow would end at 1 instead of 0.3 and the hidden glow would appear.
        var parts = new[] { Part("Shadow", 0.3f), Part("Glow", 0) };
        var machine = GiveHand($"{hand}: {{ {Drag} }}", "WJ_HelpHandControl: { OriginalGO: /Table/Lemon }");
        Host.StepUntil(() => Hand.Transform.Position.x > 0);
        Assert.Equal([0.3f, 0], parts.Select(part => AlphaOf(Ghost!.Transform.Find(part.Name)!.SceneObject)));
        // With 0 the event breaks into the drag; with 10 it comes a third of the way through the
        // 30 frames of fading out, when the transparency is between its two ends.
        if (framesAfterDrag > 0) Host.StepUntil(() => Hand.Transform.Position.x == 100);
        Host.Step(framesAfterDrag);
        if (breaksIn != "") machine.RaiseEvent(breaksIn);
        Host.StepSeconds(3);
        Assert.Equal((true, 1f), (Lemon.ActiveSelf, AlphaOf(Lemon)));
        Assert.Equal([0.3f, 0], parts.Select(AlphaOf));

        SceneObject Part(string name, float alpha)
        {
            var part = Card(name, -200, -50, 100, 20, Lemon);
            part.GetComponent<MeshRenderer>()!.Material!.Color = new(0, 0, 0, alpha);
            return part;
        }
    }

    [Theory, InlineData("WJ_HelpHandControl"), InlineData("JD1_WJ_HelpHandControl")]
    public void A_hand_that_is_given_no_scale_keeps_its_own(string hand)
    {
        GiveHand($"{hand}: {{ {Drag.Replace("scaleTo: [1, 1, 1], ", "", StringComparison.Ordinal)} }}");
        Host.StepUntil(() => Hand.Transform.Position.x == 100);
        AssertNear(new(1.5f, 1.5f, 1), Hand.Transform.LocalScale);
        AssertNear(new(0.5f, 0.5f, 1), Ghost!.Transform.WorldScale);
    }

    [Theory, InlineData("WJ_HelpHandControl"), InlineData("JD1_WJ_HelpHandControl")]
    public void A_hand_tilted_to_the_right_turns_the_short_way(string hand)
    {
        var machine = GiveHand($"{hand}: {{ {Drag.Replace("[0, 0, 40]", "[0, 0, -30]", StringComparison.Ordinal)} }}");
        // An angle of -10 may be read back as 350. Turning from there to -30 by plain numbers
        // would lead through 180, so every frame has to stay between -30 and -10; DeltaAngle
        // brings the reading into that form.
        Hand.Transform.LocalEulerAngles = new(0, 0, -10);
        while (machine.ActiveState != "Done")
        {
            Host.Step();
            Assert.InRange(Mathf.DeltaAngle(0, Hand.Transform.LocalEulerAngles.z), -30.01f, -9.99f);
        }
    }

    [Theory, InlineData("WJ_HelpHandControl"), InlineData("JD1_WJ_HelpHandControl")]
    public void A_hand_that_only_taps_needs_no_goal_and_no_angles(string hand)
    {
        var machine = GiveHand($"{hand}: {{ OriginalGO: /Table/Lemon, onlyTap: true, appearanceTime: 0.5, finishEvent: DONE }}");
        Hand.Transform.LocalEulerAngles = new(0, 0, 20);
        var depth = Hand.Transform.Position.z;
        // The hand is also fainter than 0.5 before it has faded in, so the test waits for full
        // strength first and then catches the fade out.
        Host.StepUntil(() => AlphaOf(Hand) == 1);
        Host.StepUntil(() => AlphaOf(Hand) < 0.5f);
        AssertNear(new(-200, 0, depth), Hand.Transform.Position);
        Assert.Equal(20, Hand.Transform.LocalEulerAngles.z, 0.01f);
        Host.StepUntil(() => machine.ActiveState == "Done");
    }

    [Fact]
    public void It_ends_at_once_when_the_thing_is_destroyed()
    {
        var machine = GiveHand($"WJ_HelpHandControl: {{ {Drag}, slowTime: true }}");
        Host.StepSeconds(1);
        // Slow time is on, so the test also sees that the normal speed returns although the drag
        // never reached its end.
        EngineObject.DestroyNow(Lemon);
        Host.Step();
        Assert.Equal(("Done", 1f, 0f, null), (machine.ActiveState, Time.Scale, AlphaOf(Hand), Ghost));
        AssertSilent();
    }
}
