/*
 * Tests what surrounds a game: stars, instructions, praise, mistakes, hints, and the small
 * movements of things. FrameTests steps the app through Host and asks what is heard or shown at a
 * given moment, so the order of calls and the length of waits matter. FrameActionTests runs
 * actions written as text, then checks the state the machine ends in, its variables and the
 * objects.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Games;

/// <summary>The frame in the real app, around the model game.</summary>
public sealed class FrameTests : GameTest
{
    private const string Game = "COUNT_TO_5";

    private static StateMachine Frame => Search.All<ProgressStars>().Single().GetComponentInParents<StateMachine>()!;

    private static bool IsVoiceHeard => AudioController.GetGroup(Audio.GroupName_Voice).SoundsCount > 0;

    /// <summary>
    /// Gives 1 for a shining star and 0 for a dark one, in the order of the children. OfType drops
    /// the nulls that Find returns for children without a part called Won.
    /// </summary>
    private static int[] Stars()
    {
        var shining = Search.All<ProgressStars>().Single().Transform.Children.Select(star => star.Find("Won")).OfType<Transform>();
        return [.. shining.Select(star => star.SceneObject.ActiveSelf ? 1 : 0)];
    }

    [Fact]
    public void What_appears_in_a_swing_does_not_jump()
    {
        Rng.Seed(1);
        var seat = new SceneObject("Seat");
        seat.AddComponent<Sway>(sway => sway.move = new(130, 0));
        var before = 0f;
        for (var frame = 0; frame < 300; frame++)
        {
            Host.Step();
            var x = seat.Transform.Position.x;
            // Since before starts at 0, the first frame is held to the same limit of 10 units, so
            // a swing of 130 that begins at its edge fails at once.
            Assert.InRange(x - before, -10, 10);
            before = x;
        }
    }

    [Fact]
    public void Mistakes_do_not_leave_a_swinging_thing_askew()
    {
        Rng.Seed(1);
        var robot = new SceneObject("Robot");
        var sway = robot.AddComponent<Sway>();
        sway.degrees = 2.5f;
        sway.seconds = 2.4f;
        for (var mistake = 0; mistake < 10; mistake++)
        {
            Host.StepSeconds(2.4f);
            robot.Transform.Wobble();
        }
        Host.StepSeconds(2.4f);
        // The swing itself reaches 2.5 degrees. If each wobble took the angle it happened to find
        // as the new middle, ten of them could add up beyond the limit.
        Assert.InRange(Mathf.DeltaAngle(0, robot.Transform.EulerAngles.z), -2.6f, 2.6f);
    }

    [Theory]
    [InlineData(PlaceKind.Scale, 1, false)]
    [InlineData(PlaceKind.Turn, 40, false)]
    [InlineData(PlaceKind.Scale, 1, true)]
    [InlineData(PlaceKind.Turn, 40, true)]
    public void A_touch_does_not_keep_a_thing_from_gliding_to_its_size_or_turn(PlaceKind what, float end, bool isTouchedBefore)
    {
        var thing = new SceneObject("Sign").Transform;
        thing.LocalScale = new(0.1f, 0.1f, 1);
        // The vector serves both kinds: a size ends at x = 1, a turn at z = 40. Only five frames
        // lie between the two steps, so they overlap in either order.
        Action[] steps = [Touch, new Glide { Owner = thing.SceneObject, what = what, to = new Vector3(1, 1, end), seconds = 0.3f }.Enter];
        foreach (var step in isTouchedBefore ? steps : steps.Reverse())
        {
            step();
            Host.Step(5);
        }
        Host.StepSeconds(1);
        Assert.Equal(end, what == PlaceKind.Turn ? thing.LocalEulerAngles.z : thing.LocalScale.x, 1e-3f);

        void Touch()
        {
            if (what == PlaceKind.Turn) thing.Wobble();
            else thing.Bounce();
        }
    }

    [Fact]
    public void A_thing_that_is_given_a_size_while_it_bounces_keeps_that_size()
    {
        var thing = new SceneObject("Plate").Transform;
        thing.Bounce();
        Host.StepSeconds(0.1f);
        // Set in mid-bounce, this size must win: the bounce may not end by restoring the 1 it
        // started from.
        thing.LocalScale = new(2, 2, 1);
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 1), thing.LocalScale);
    }

    [Fact]
    public void A_thing_that_is_mirrored_while_it_bounces_keeps_its_size()
    {
        var thing = new SceneObject("Helicopter").Transform;
        thing.Bounce();
        Host.StepSeconds(0.05f);
        // Mid-bounce the scale may be, say, 1.1, which is mirrored to -1.1. At rest it must be -1,
        // so the bounce has to keep the new sign but not the momentary size.
        thing.LocalScale = thing.LocalScale with { x = -thing.LocalScale.x };
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(-1, 1, 1), thing.LocalScale);
    }

    [Fact]
    public void A_thing_on_a_touched_button_bounces_at_its_present_size()
    {
        var button = new SceneObject("Button").AddComponent<ButtonWidget>();
        var bell = Child(button.SceneObject, "Bell").Transform;
        // This first bounce happens at size 1. If that size were remembered, the later bounce
        // under the touched button would take the bell from 2 back to 1.
        bell.Bounce();
        Host.StepSeconds(1);
        bell.LocalScale = new(2, 2, 1);
        button.Touch();
        bell.Bounce();
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 1), bell.LocalScale);
    }

    [Fact]
    public void A_thing_that_is_turned_as_it_begins_to_wobble_keeps_its_new_angle()
    {
        var thing = new SceneObject("Lid").Transform;
        thing.Wobble();
        // No frame passes between Wobble and this turn, so the wobble must settle at 40 although
        // it began at 0.
        thing.LocalEulerAngles = new(0, 0, 40);
        Host.StepSeconds(1);
        Assert.Equal(40, thing.LocalEulerAngles.z, 1e-3f);
    }

    [Theory]
    [InlineData("PERS_DANCE", false, true)]
    [InlineData("PERS_HELLO", false, false)]
    [InlineData("PERS_DANCE", true, true)]
    [InlineData("PERS_HELLO", true, false)]
    public void A_tickle_ends_a_greeting_but_not_a_dance(string movement, bool hasGraph, bool goesOn)
    {
        StartGame(Game);
        Host.StepSeconds(2);
        var guest = Characters.Create("CARROT")!;
        guest.Transform.Position = new(0, 0, -250);
        if (hasGraph) guest.AddComponent<StateMachine>().Graph = Assets.Load<Graph>("Prefabs/Games/Giggle");
        else guest.AddComponent<Ticklish>();
        var puppet = guest.GetComponent<Character>()!.Puppet!;
        puppet.Play(movement);
        Host.Step();
        Host.Tap(guest);
        Assert.True(Host.Hears("PERS_PodPalcem"));
        Assert.Equal(goesOn, puppet.GetComponent<Animation>()!.IsPlayingState(movement));
    }

    [Fact]
    public void A_game_goes_on_when_a_character_is_hidden_in_the_middle_of_its_movement()
    {
        var guest = Characters.Create("CARROT")!;
        var greeting = new Perform { Owner = guest, movement = "PERS_HELLO", wait = true };
        greeting.Enter();
        Assert.False(greeting.Finished);
        // Perform is waiting for the end of the movement. Once its character is hidden, the next
        // Update has to give up waiting, or the game would stand still.
        guest.SetActive(false);
        greeting.Update();
        Assert.True(greeting.Finished);
    }

    [Fact]
    public void Each_round_lights_one_star_and_the_won_game_is_recorded_once_in_its_category()
    {
        StartGame(Game);
        Host.StepSeconds(2);
        for (var round = 0; round < 4; round++)
        {
            Assert.Equal(Enumerable.Range(0, 4).Select(star => star < round ? 1 : 0), Stars());
            Assert.Equal("Playing", Frame.ActiveState);
            new RoundWon().Enter();
            // The second call in the same round must light no further star: after the first round
            // the stars are [1, 0, 0, 0], as the next pass checks.
            new RoundWon().Enter();
            Host.StepSeconds(1);
        }
        // A call after the fourth star must not record the game again; the stored count stays at
        // 1.
        new RoundWon().Enter();
        Host.StepSeconds(1);
        Assert.Equal([1, 1, 1, 1], Stars());
        Assert.Equal(MiniGameState.FanfaresStarted, MiniGameManager.GameState);
        Assert.Equal("COUNTING.COUNT_TO_5 1 ", PlayerPrefs.GetString("parentZone/CountCompleteGamesPlayed"));
    }

    [Fact]
    public void The_instruction_waits_for_the_fader_and_other_lines_wait_for_the_instruction()
    {
        StartGame("DefaultMap");
        Host.StepSeconds(3);
        Host.Tap(Game);
        Host.StepUntil(() => SceneManager.CurrentName == Game);
        while (SceneManager.IsLoading)
        {
            Assert.False(IsVoiceHeard);
            Host.Step();
        }
        Host.StepUntil(() => IsVoiceHeard, limit: 3);
        // This line has to queue behind the instruction: half a second later it is still unheard,
        // and it comes later.
        Narrator.Say("9");
        Host.StepSeconds(0.5f);
        Assert.False(Host.Hears("9"));
        Host.StepUntil(() => Host.Hears("9"));
        AssertSilent();
    }

    [Fact]
    public void The_task_is_said_again_when_the_guest_is_tapped_and_with_the_hand()
    {
        StartGame(Game);
        HearTask();
        Host.StepSeconds(1);
        Assert.False(IsVoiceHeard);
        Host.Tap("Seat");
        Host.StepUntil(() => IsVoiceHeard, limit: 3);
        HearTask();

        Host.StepUntil(() => Host.Hears("GIVE"), limit: 20 * 60);
        Assert.True(Hints.IsShowing);
        AssertSilent();
    }

    [Fact]
    public void A_won_round_ends_its_last_wish_and_the_next_begins_with_the_instruction()
    {
        StartGame("VODOPROVOD_SC");
        Host.StepUntil(() => IsVoiceHeard);
        Host.StepUntil(() => !Narrator.IsSpeaking);
        // Winning the round must clear this wish. After the four seconds below, a tap makes the
        // guest speak again, but not of CARROT.
        Wish.Set("CARROT");
        new RoundWon().Enter();
        // Whoever is tapped between two rounds says nothing. Otherwise the next question would have to wait.
        Assert.False(Wish.SayAgain());

        Host.StepSeconds(4);
        Host.StepUntil(() => !Narrator.IsSpeaking);
        Host.Tap("Plumber");
        Host.StepUntil(() => IsVoiceHeard, limit: 3);
        Assert.False(Host.Hears("CARROT"));
        AssertSilent();
    }

    [Fact]
    public void Some_praise_names_what_the_child_has_done_and_most_does_not()
    {
        StartGame(Game);
        Host.StepUntil(() => !Narrator.IsSpeaking);
        var naming = 0;
        for (var count = 0; count < 30; count++)
        {
            // Each praise starts from silence, so COUNTING can only come from the call that
            // follows. The range of 3 to 20 in 30 leaves room for chance.
            Narrator.Hush();
            Answers.Right(null);
            Host.Step();
            if (Host.Hears("COUNTING")) naming++;
        }
        Assert.InRange(naming, 3, 20);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_thing_that_drops_because_the_window_loses_the_focus_is_no_mistake(bool losesFocus)
    {
        // The pointer follows the finger only from its first use on.
        InputMT.GetMouseButton();
        Host.TouchDown(1, new(100, 100));
        Host.Step();
        // Both ways end the touch, but only a lifted finger counts as the child's own mistake.
        if (losesFocus) Host.Focus(false);
        else Host.TouchUp(1, new(100, 100));
        Host.Step();
        new Wrong().Enter();
        Assert.Equal(!losesFocus, Host.Hears("WRONG"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_task_that_a_mistake_cuts_short_is_said_again_once_unless_the_game_speaks_on(bool speaksOn)
    {
        Wish.Set("CARROT");
        Narrator.Instruct("CARROT", covered: () => false);
        Host.StepUntil(() => Host.Hears("CARROT"));
        new Wrong().Enter();
        // A second mistake must not queue a second repetition: after CARROT has been heard once
        // more, the narrator falls silent.
        new Wrong().Enter();
        if (speaksOn) Narrator.SayNext("APPLE");
        Host.Step();
        Assert.False(Host.Hears("CARROT"));

        Host.StepUntil(() => Host.Hears("CARROT") || !Narrator.IsSpeaking);
        Assert.Equal(!speaksOn, Host.Hears("CARROT"));
        Host.StepUntil(() => !Host.Hears("CARROT"));
        Assert.False(Narrator.IsSpeaking);
    }

    [Fact]
    public void Whoever_finds_two_of_a_kind_quickly_hears_their_name_to_its_end()
    {
        var right = new Right { lines = [new Var<string>("CARROT")], praise = false };
        Narrator.Instruct("APPLE", covered: () => false);
        right.Enter();
        Narrator.SayNext("LEMON", "CARROT");
        Host.StepSeconds(0.3f);
        // CARROT is still being said, 0.3 s in. Starting it over would end it at about 1.0 s,
        // outside the range. PEAR then takes the place of the waiting LEMON.
        right.Enter();
        Narrator.SayNext("PEAR");
        Host.StepUntil(() => !Host.Hears("CARROT"));
        // "Carrot" takes 0.7 seconds.
        Assert.InRange(Time.Seconds, 0.6f, 0.8f);
        Assert.True(Host.Hears("PEAR"));
    }

    // "Find the letter", cut short by the name of the letter that the child has touched, must not sound like "Find the letter B".
    [Fact]
    public void The_name_of_a_wrong_thing_does_not_end_the_question()
    {
        Narrator.Say("CARROT", "APPLE");
        Host.StepSeconds(0.5f);
        new Wrong { lines = [new Var<string>("PEAR")] }.Enter();
        // The question stops within a frame, and a pause of 0.3 to 0.5 s sets PEAR apart from it.
        var start = Time.Seconds;
        Host.Step();
        Assert.False(IsVoiceHeard);
        Host.StepUntil(() => Host.Hears("PEAR"));
        Assert.InRange(Time.Seconds - start, 0.3f, 0.5f);
    }

    [Fact]
    public void Who_corrects_a_mistake_at_once_is_not_told_to_try_again()
    {
        new Wrong { lines = [new Var<string>("PEAR")] }.Enter();
        Host.StepSeconds(0.3f);
        // The right answer comes 0.3 s after the mistake and must drop the request to try again,
        // which is checked in each frame until silence.
        new Right { lines = [new Var<string>("CARROT")], remark = true, praise = false }.Enter();
        Host.StepUntil(() =>
        {
            Assert.DoesNotContain(Narrator.TryAgainLines, Host.Hears);
            return !Narrator.IsSpeaking;
        });
    }

    private void HearTask()
    {
        // Waiting for the start comes first: before the task begins the narrator may be silent,
        // and the second wait would end at once.
        Host.StepUntil(() => Host.Hears("GIVE"));
        Host.StepUntil(() => !Narrator.IsSpeaking);
    }
}

public sealed class FrameActionTests : KitTest
{
    [Fact]
    public void Cast_replaces_what_stood_on_the_places_and_stores_the_first()
    {
        Author("resources/Prefabs/CARROT.yaml", "name: CARROT");
        Author("resources/Prefabs/LEMON.yaml", "name: LEMON");
        // Two ids meet three places, so the third stays empty. Running it again must leave one
        // thing on each filled place, not two.
        Run("Cast: { ids: [CARROT, LEMON], place: Plate, children: true, scale: 0.5, store: $other }");
        Again();
        Expect("other=CARROT");
        Assert.Equal(["CARROT", "LEMON", ""], Part("Plate").Transform.Children.Select(p => string.Concat(p.Children.Select(c => c.Name))));
        AssertNear(new(0.5f, 0.5f, 1), Part("Plate/B/LEMON").Transform.LocalScale);
    }

    // The places A and C lie at x 15 and 30, the hidden B at 50; all at y 20.
    [Theory]
    [InlineData("Bowl", 20, "Yes;other=A")]
    [InlineData("Bowl", 49, "Yes;other=C")]
    [InlineData("Bowl", 51, "No")]
    [InlineData("Plate/A", 15, "Yes;other=C")]
    public void Over_finds_the_nearest_other_shown_area_within_reach(string thing, int x, string expected)
    {
        // At x 49, B is 1 away but hidden, and C is 19 away, within the reach of 20. At 51, C is
        // 21 away, so NO is raised. Plate/A skips itself and finds C, 15 away.
        Run($"Place: {{ target: {thing}, world: true, to: [{x}, 20, -200] }} + "
            + $"Over: {{ target: {thing}, area: Plate, children: true, reach: 20, store: $other, hit: YES, miss: NO }}");
        Expect(expected);
    }

    // The place A lies at y 20.
    [Theory]
    [InlineData(29, "Yes")]
    [InlineData(31, "Done")]
    public void Below_tells_what_was_dropped_under_the_edge_of_a_place(int y, string expected)
    {
        // The limit is the y of the place plus the edge, 20 + 10 = 30. Above it no event is
        // raised, so the machine ends in Done.
        Run($"Place: {{ target: Bowl, world: true, y: {y} }} + Below: {{ target: Bowl, place: Plate/A, edge: 10, below: YES }}");
        Expect(expected);
    }

    [Fact]
    public void Leaving_the_state_midway_puts_things_where_they_were_going()
    {
        Run("Appear: { target: Plate, children: true } + Hop: { target: Bowl, toObject: Plate, to: [0, 5, 0], scale: 2 }");
        Host.StepSeconds(0.1f);
        // This event leaves the state while both movements still run. They must finish at once: C
        // at its full size of 3, Bowl at Plate's position plus 5 in y, with scale 2.
        Machine.RaiseEvent("YES");
        Expect("Yes");
        AssertNear(new(3, 3, 1), Part("Plate/C").Transform.LocalScale);
        AssertNear(new(10, 25, 30), Part("Bowl").Transform.Position);
        AssertNear(new(2, 2, 1), Part("Bowl").Transform.LocalScale);
    }

    [Theory]
    [InlineData("Vanish: { target: Plate/C } + Appear: { target: Plate/C }")]
    [InlineData("Vanish: { target: Plate, children: true } + Appear: { target: Plate, children: true }")]
    [InlineData("Appear: { target: Plate/C } + Bounce: { target: Plate/C }")]
    public void Movements_that_overlap_leave_the_thing_shown_at_its_size(string actions)
    {
        // The actions overlap. The thing must end at its true size of 3, not at one that another
        // movement has changed for the moment, and Vanish must not hide it afterwards.
        Run(actions);
        Host.StepSeconds(1);
        Expect("Done");
        Assert.True(Part("Plate/C").ActiveSelf);
        AssertNear(new(3, 3, 1), Part("Plate/C").Transform.LocalScale);
    }
}
