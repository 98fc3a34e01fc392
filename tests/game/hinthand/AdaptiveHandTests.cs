/*
 * Drives state machines whose actions show a hint: a hand that comes after a wait, drags a ghost
 * copy of a thing to its targets and fades, sometimes with a spotlight. GiveHand gets the action
 * as text and hands back the machine; tests then set its variables or raise events, step the host
 * and look at Hand, Ghost, time scale and light. The hint in charge is reachable through the
 * static instanc, so a hint that ends must clean up what the next one would meet.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;

namespace JollyDish.Tests;

public sealed class AdaptiveHandTests : HandTest
{
    /// <summary>
    /// The names with a dollar sign tie action fields to machine variables, so a test can switch,
    /// force or reward a hint while it runs by setting on, force or success.
    /// </summary>
    private const string Bound = "ActiveSwitch: $on, ForceHand: $force, Success: $success, SmoothMoving: false, ScaleVector: [1, 1, 1]";
    private const string ToBasket = "OriginalGO: /Table/Lemon, TargetGO: /Basket";

    [Fact]
    public void It_drags_a_ghost_over_all_targets_and_comes_again_later()
    {
        // The ghost's first leg ends at (100, 0) and not at (9, 9): TargetGO takes the place of
        // the first point, and the remaining points follow it.
        GiveHand($"XJ_HelpHandControl: {{ {Bound}, {ToBasket}, TargetPos: [[9, 9], [100, 300]] }}");
        AssertComesAfter(4);
        AssertNear(new(-200, 0, -700), Hand.Transform.Position);

        Assert.InRange(Host.StepUntil(() => Ghost), 64, 69);
        // The ghost hangs 50 units behind the hand, at -700 + 50. It covers the 300 units of a leg
        // in about 30 steps, 10 a step, so a tolerance of 11 allows for being one step off.
        AssertNear(new(-200, 0, -650), Ghost!.Transform.Position, 11);
        AssertNear(new(0.5f, 0.5f, 1), Ghost.Transform.WorldScale, 0.001f);
        // The copy must lose the parts that would let it react to touches or move on its own.
        Assert.DoesNotContain(Ghost.GetComponentsInChildren<Component>(), c => c is TouchArea or Animation or Looker);
        Assert.NotNull(Hand.Transform.Find("PS_Wave"));

        Host.Step(30);
        AssertNear(new(100, 0, -650), Ghost.Transform.Position, 11);
        Host.Step(31);
        AssertNear(new(100, 300, -700), Hand.Transform.Position);
        Assert.InRange(Host.StepUntil(() => !XJ_HelpHandControl.instanc!.GetProces()), 28, 33);
        // The two transforms taken off are the parent and the hand, so zero means that the ghost
        // and the wave are both gone.
        Assert.Equal((0, 1f), (Hand.Transform.Parent!.GetComponentsInChildren<Transform>().Length - 2, AlphaOf(Lemon)));
        // The next wait is 6, longer than the first one of 4.
        AssertComesAfter(6);
        AssertSilent();
    }

    [Fact]
    public void A_quick_success_lengthens_the_wait_and_entering_again_does_not_count_it_twice()
    {
        var machine = GiveHand($"XJ_HelpHandControl: {{ {Bound}, OnlyTap: true }}");
        machine.RaiseEvent("AGAIN");
        Host.StepSeconds(2);
        // The success comes after 2 seconds, within the first wait of 4, and raises the next wait
        // to 8. The action sets the variable back to false, so the same success can't be counted
        // again on a later visit.
        machine.Set("success", true);
        AssertComesAfter(8);
        Assert.False(machine.Get<bool>("success"));
    }

    [Fact]
    public void A_hint_that_the_action_forces_comes_at_once_on_each_visit()
    {
        // ForceHand is a fixed value here and no variable, so it holds again each time the state
        // is entered.
        var machine = GiveHand("XJ_HelpHandControl: { OnlyTap: true, ForceHand: true }");
        AssertComesAfter(0);
        machine.RaiseEvent("TIDY");
        // The hand must have faded out first, or the one left from the first visit would pass for
        // a new hint.
        Host.StepUntil(() => AlphaOf(Hand) == 0);
        machine.RaiseEvent("AGAIN");
        AssertComesAfter(0);
    }

    [Fact]
    public void A_hand_that_waits_for_the_spotlight_is_switched_on_at_each_visit()
    {
        var machine = GiveHand("QY_HelpHandControl: { ActiveSwitch: $on, ForceHandFade: true }");
        Host.Step();
        machine.RaiseEvent("TIDY");
        machine.RaiseEvent("AGAIN");
        Host.Step();
        Assert.True(machine.Get<bool>("on"));
    }

    [Theory]
    [InlineData("switch")]
    [InlineData("enter")]
    [InlineData("hide")]
    [InlineData("destroy")]
    public void A_hint_that_is_cut_short_leaves_no_ghost_and_gives_the_time_back(string how)
    {
        var machine = GiveHand($"XJ_HelpHandControl: {{ {Bound}, {ToBasket}, SlowTime: true }}");
        machine.Set("force", true);
        Assert.InRange(Host.StepUntil(() => Ghost), 64, 71);
        // Both objects are held on to, because after the cut the test must ask about this very
        // ghost, and looking it up again would find nothing.
        var ghost = Ghost!;
        var hand = Hand;
        Assert.Equal(0.1f, Time.Scale);

        if (how == "switch") machine.Set("on", false);
        else if (how == "enter") machine.RaiseEvent("AGAIN");
        else if (how == "hide") hand.SetActive(false);
        else EngineObject.Destroy(hand);
        Host.Step(2);
        Assert.Equal((1, false), (Time.Scale, ghost.Alive));

        // A scale of 0 stands for a pause set by someone else. A hint that has already given the
        // time back must not write the scale once more and end that pause.
        Time.Scale = 0;
        Host.Step(2);
        Assert.Equal(0, Time.Scale);
        // Switching off or entering again leaves the action in charge, while hiding or destroying
        // the hand ends it and clears the static reference.
        Assert.Equal(how is "switch" or "enter", XJ_HelpHandControl.instanc != null);
        AssertSilent();
    }

    [Theory]
    [InlineData("XJ_HelpHandControl")]
    [InlineData("QY_HelpHandControl")]
    public void The_soft_shadow_of_a_ghost_stays_soft_while_all_fade_out(string hand)
    {
        Card("Shadow", -200, -50, 100, 20, Lemon).GetComponent<MeshRenderer>()!.Material!.Color = new(0, 0, 0, 0.3f);
        GiveHand($"{hand}: {{ ForceHand: true, {ToBasket} }}");
        Host.StepUntil(() => Ghost);
        var shadow = Ghost!.Transform.Find("Shadow")!.SceneObject;
        Host.StepUntil(() => AlphaOf(Hand) < 0.9f);
        // The fade multiplies each part's own alpha: with the hand at 0.8 the shadow should be at
        // 0.3 × 0.8 = 0.24. Giving all parts the hand's alpha would turn the soft shadow dark.
        Assert.Equal(0.3f * AlphaOf(Hand), AlphaOf(shadow), 0.001f);
    }

    [Fact]
    public void On_a_long_arc_the_hand_stays_in_front_of_the_camera()
    {
        Lemon.Transform.Position = new(-800, 300);
        Basket.Transform.Position = new(800, 300);
        GiveHand($"XJ_HelpHandControl: {{ ForceHand: true, {ToBasket} }}");
        // Stops at the first step past the middle, where the arc is highest: 135 above the ends at
        // 300. Only the height may grow with the distance; the depth has to stay at -700.
        Host.StepUntil(() => Ghost && Hand.Transform.Position.x >= 0);
        AssertNear(new(0, 435, -700), Hand.Transform.Position, 11);
    }

    [Fact]
    public void A_hint_of_the_next_state_ends_the_one_before_it()
    {
        var machine = GiveHand(
            $"XJ_HelpHandControl: {{ {Bound}, {ToBasket} }}",
            tidy: $"XJ_HelpHandControl: {{ {Bound}, OnlyTap: true, OriginalGO: /Basket }}");
        // Taken before the hint starts, since an interrupted hint must put back the hand's size
        // for the next state.
        var size = Hand.Transform.LocalScale;
        machine.Set("force", true);
        Host.StepUntil(() => Ghost);
        machine.RaiseEvent("TIDY");
        Host.Step(2);
        Assert.Equal((null, 0f), (Ghost, AlphaOf(Hand)));
        AssertNear(size, Hand.Transform.LocalScale, 0.001f);
    }

    [Fact]
    public void New_points_are_taken_between_hints_only()
    {
        var machine = GiveHand($"XJ_HelpHandControl: {{ {Bound}, MoveFinishedAction: DONE }}");
        QY_Set_Help_Array.SetArray(new ArrayVar<Vector3>([new(0, 200)]));
        machine.Set("force", true);
        Host.Step(3);
        // The hint is already under way, so it must finish with (0, 200). The machine reaches Done
        // through MoveFinishedAction, and the points are read right then, before another hint can
        // take the new ones.
        QY_Set_Help_Array.SetArray(new ArrayVar<Vector3>([new(0, -200)]));
        Host.StepUntil(() => machine.ActiveState == "Done");
        Assert.Equal(new(0, 200), XJ_HelpHandControl.instanc!.TargetPos.Single().Value);
        AssertNear(new(0, 200, -700), Hand.Transform.Position);
    }

    [Theory]
    [InlineData("XJ_HelpHandControl", "", 50, 1, 0, false)]
    [InlineData("JD1_XJ_HelpHandControl", "resetScale: false,", 10, 0.1f, 30, true)]
    [InlineData("JD2_XJ_HelpHandControl", "resetRotation: false,", 50, 0.01f, 30, false)]
    [InlineData("JD3_XJ_HelpHandControl", "", 50, 1, 0, true)]
    [InlineData("QY_HelpHandControl", "", 50, 1, 0, true)]
    public void The_editions_differ_in_their_ghosts(string hand, string fields, float depth, float thickness, float angle, bool collider)
    {
        // Without this setting the editions whose names begin with JD would keep their hand away.
        PlayerPrefs.SetInt("Omnix/HelpHand", 1);
        GiveHand($"{hand}: {{ {fields} {Bound}, {ToBasket} }}").Set("force", true);
        Host.StepUntil(() => Ghost);
        Assert.Equal(-700 + depth, Ghost!.Transform.Position.z, 0.01f);
        Assert.Equal(thickness, Ghost.Transform.LocalScale.z, 0.001f);
        // DeltaAngle compares around the circle, so an angle just under 360 counts as close to 0.
        Assert.Equal(0, Mathf.DeltaAngle(angle, Ghost.Transform.EulerAngles.z), 0.1f);
        Assert.Equal(collider, Ghost.GetComponent<Collider2D>() != null);
    }

    [Theory]
    [InlineData("XJ_HelpHandControl", false)]
    [InlineData("JD2_XJ_HelpHandControl", true)]
    public void A_thing_without_a_parent_gets_a_hint_from_the_second_edition_only(string hand, bool comes)
    {
        PlayerPrefs.SetInt("Omnix/HelpHand", 1);
        GiveHand($"{hand}: {{ OriginalGO: /Basket, OnlyTap: true }}");
        // Half a second more than the first wait of 4, so a hand still invisible by now isn't
        // merely late.
        Host.StepSeconds(4.5f);
        Assert.Equal(comes, AlphaOf(Hand) > 0);
    }

    [Fact]
    public void An_edition_hand_stays_away_unless_the_parents_want_it()
    {
        var machine = GiveHand("JD1_XJ_HelpHandControl: { OnlyTap: true }");
        // The action switches off its own object when hints aren't wanted, and staying away must
        // not leave a stored mode behind.
        Assert.False(machine.SceneObject.ActiveInHierarchy);
        Assert.DoesNotContain(Settings.Keys, key => key.Contains("_HandMode"));
        AssertSilent();
    }

    [Fact]
    public void The_spotlight_joins_after_three_hints_in_vain_and_goes_with_a_success()
    {
        var light = Place("Prefabs/HAND/Spotlight", "Spotlight").GetComponent<MaskCreator>()!;
        var machine = GiveHand($"QY_TotalHelpHand: {{ {ToBasket}, TargetPos: [[0, 0]], mode: capsul }}, "
            + $"XJ_HelpHandControl_Legasy: {{ {Bound} }}");
        // Without being forced, this hand is still invisible after 7 seconds, so the loop below
        // alone decides how many hints there are.
        Host.StepSeconds(7);
        Assert.Equal(0, AlphaOf(Hand));
        for (var hint = 1; hint <= 4; hint++)
        {
            machine.Set("force", true);
            Host.StepSeconds(3);
            Assert.Equal(hint == 4, light.GetComponent<SpriteRenderer>()!.Enabled);
        }
        // OriginalGO, TargetGO and the one point make three round holes, and each pair of
        // neighbours gets a band: three holes, two bands.
        Assert.Equal(["0", "1", "2", "0capsul", "1capsul"], light.Transform.Children.Select(hole => hole.SceneObject.Name));
        AssertNear(new(-200, 0), light.Transform.GetChild(0).Position);
        Assert.Equal(200, light.Transform.GetChild(0).GetComponent<SpriteMask>()!.Bounds.Size.x, 0.5f);

        var band = light.Transform.Find("0capsul")!;
        var length = band.LocalScale.x;
        machine.Set("success", true);
        Host.StepSeconds(1);
        // Otherwise its corners stick out of the round holes while they open.
        Assert.Equal(length, band.LocalScale.x);
        var opened = light.Transform.GetChild(0).LocalScale;
        // The light is already out, so a second success must not open the holes any further.
        machine.Set("success", true);
        Host.StepSeconds(1);
        Assert.Equal((false, opened), (light.sr!.Enabled, light.Transform.GetChild(0).LocalScale));
    }

    [Fact]
    public void The_spotlight_closes_in_time_even_when_the_hint_slows_the_game_down()
    {
        var light = Place("Prefabs/HAND/Spotlight", "Spotlight");
        var hand = $"XJ_HelpHandControl_Legasy: {{ {Bound}, SlowTime: true, countForFade: 0 }}";
        GiveHand($"QY_TotalHelpHand: {{ {ToBasket} }}, {hand}").Set("force", true);
        // At a time scale of 0.1 an animation in game time would get only a tenth of this second;
        // the hole must still reach its final width of 200. With countForFade at 0 the light joins
        // the first hint.
        Host.StepSeconds(1);
        Assert.Equal(0.1f, Time.Scale);
        Assert.Equal(200, light.Transform.GetChild(0).GetComponent<SpriteMask>()!.Bounds.Size.x, 0.5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_spotlight_goes_with_its_hand(bool destroy)
    {
        var light = Place("Prefabs/HAND/Spotlight", "Spotlight").GetComponent<SpriteRenderer>()!;
        var hand = $"XJ_HelpHandControl_Legasy: {{ {Bound}, countForFade: 0 }}";
        GiveHand($"QY_TotalHelpHand: {{ {ToBasket} }}, {hand}").Set("force", true);
        Host.StepSeconds(1);
        Assert.True(light.Enabled);
        // The light is an object of its own and would stay on if the hand vanished in the middle
        // of a hint without putting it out.
        if (destroy) EngineObject.Destroy(Hand);
        else Hand.SetActive(false);
        Host.StepSeconds(1);
        Assert.False(light.Enabled);
    }

    [Theory]
    [InlineData("[[0, 100], [200, 0]]", 2)]
    [InlineData("$points", 0)]
    public void A_spotlight_keeps_the_points_of_its_action_but_uses_up_those_of_a_variable(string positions, int lightsAtNextVisit)
    {
        var light = Place("Prefabs/HAND/Spotlight", "Spotlight");
        var machine = GiveHand($"QY_HelpHand: {{ positions: {positions} }}");
        Assert.Equal(2, light.Transform.ChildCount);
        machine.RaiseEvent("AGAIN");
        // Points written in the action are there again on each visit. Those from a variable are
        // used up by the first visit, so the second finds none and makes no holes.
        Assert.Equal(lightsAtNextVisit, light.Transform.ChildCount);
    }

    [Fact]
    public void A_spotlight_that_was_hidden_when_its_state_ended_has_gone_when_it_is_shown_again()
    {
        var light = Place("Prefabs/HAND/Spotlight", "Spotlight");
        var machine = GiveHand("QY_HelpHand: { positions: [[0, 100]] }");
        // An inactive light can't play its closing when the state ends, so it has to catch up once
        // it is shown again.
        light.SetActive(false);
        machine.RaiseEvent("TIDY");
        light.SetActive(true);
        Host.StepSeconds(1);
        Assert.False(light.GetComponent<SpriteRenderer>()!.Enabled);
    }
}
