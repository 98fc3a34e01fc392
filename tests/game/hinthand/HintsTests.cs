/*
 * Checks when the hand comes for the hint that a game has set, and when it gives way. A test hands
 * a hint to Hints.Next, steps the host, and plays the child through Tap, MoveRightly or
 * Answers.Wrong; AssertComesAfter then measures the wait, or NextHint follows a whole showing. The
 * waits depend on what went before: a new child waits 4 seconds, a quick right move makes it 8,
 * and a move that was only copied from the hand makes it shorter again after three in a row.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.HintHand;

namespace JollyDish.Tests;

public sealed class HintsTests : HandTest
{
    [Fact]
    public void The_hand_asks_for_the_move_when_it_is_due_and_yields_to_a_finger()
    {
        var wanted = Lemon;
        // The hint is given as a function and its target changes after a frame has passed. The
        // hand must still go to the basket at x = 100, so the function has to be asked when the
        // hand is due.
        Hints.Next(() => Hint.Tap(wanted));
        Host.Step();
        wanted = Basket;
        AssertComesAfter(4);
        AssertNear(new(100, 0, -700), Hand.Transform.Position);

        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        Assert.Equal((false, 0f), (Hints.IsShowing, AlphaOf(Hand)));
        Host.StepSeconds(3);
        Host.Pointer.Release();
        AssertComesAfter(2);
        AssertSilent();
    }

    [Fact]
    public void A_hand_that_only_rests_on_the_screen_does_not_keep_the_hint_away()
    {
        Hints.Next(Hint.Tap(Lemon));
        Host.TouchDown(1, Pixel(-300, -200));
        Host.Step();
        // The resting hand trembles.
        Host.TouchMove(1, Pixel(-298, -201));
        AssertComesAfter(6);

        // Finger 1 is never lifted. The second half therefore also shows that a new touch hides
        // the hint, and that the hand returns after this touch ends although the first finger is
        // still down.
        Host.TouchDown(2, Pixel(0, 0));
        Host.Step();
        Assert.False(Hints.IsShowing);
        Host.TouchUp(2, Pixel(0, 0));
        AssertComesAfter(6);
    }

    [Fact]
    public void A_child_who_makes_three_wrong_moves_in_a_row_is_shown_the_right_one_at_once()
    {
        Hints.Next(Hint.Tap(Lemon));
        Host.Step();
        Answers.Wrong(Lemon, tryAgain: false);
        Answers.Wrong(Lemon, tryAgain: false);
        // The right move starts the count of wrong ones anew. Without that, the next wrong move
        // would be the third and bring the hand too early.
        Hints.Success();
        Answers.Wrong(Lemon, tryAgain: false);
        Answers.Wrong(Lemon, tryAgain: false);
        Host.Step(2);
        Assert.False(Hints.IsShowing);
        Answers.Wrong(Lemon, tryAgain: false);
        Host.Step(2);
        Assert.True(Hints.IsShowing);
    }

    [Fact]
    public void A_right_move_after_three_wrong_ones_calls_off_the_hand()
    {
        Hints.Next(Hint.Tap(Lemon));
        // The finger stays down so that the hand called by the three wrong moves cannot appear
        // before the right move withdraws it.
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        for (var count = 0; count < 3; count++) Answers.Wrong(Lemon, tryAgain: false);
        Host.Step();
        Hints.Success();
        Host.Pointer.Release();
        // The hand waits for 8 seconds after a quick move.
        AssertComesAfter(8);
    }

    [Fact]
    public void A_choice_is_left_to_the_child_unless_she_needed_the_hand_for_the_last_three_moves()
    {
        // With two more lemons under the table that can be touched like the wanted one, there is
        // something to choose from.
        foreach (var x in new[] { 0, 200 }) Place("Prefabs/LEMON", "Other", x).Transform.SetParent(Table.Transform);
        foreach (var lemon in Table.Transform.Children) lemon.SceneObject.AddComponent<BoxCollider2D>();
        Hints.Next(Hint.Tap(Lemon));
        Host.Step();
        // These are the 4 seconds of a new child and 4 more for the choice.
        AssertComesAfter(8);
        Assert.Equal((-200, -200, true), NextHint());
        // Where there is no choice the waits after shown moves are 6, 6 and 2 seconds. Here the
        // first two are 4 longer, but after three moves made with the hand the extra time is
        // dropped and 2 remain.
        foreach (var seconds in new[] { 10, 10, 2 })
        {
            MoveRightly();
            AssertComesAfter(seconds);
            NextHint();
        }
        MoveRightly();
        Host.StepSeconds(1);
        MoveRightly();
        // This move was quick too, so the hand waits for 8 seconds, and leaves the choice for 4 more.
        AssertComesAfter(12);
    }

    [Fact]
    public void A_child_who_makes_only_the_shown_moves_soon_sees_the_next_one()
    {
        Hints.Next(Hint.Tap(Lemon));
        Host.Step();
        foreach (var seconds in new[] { 4, 6, 6, 2 })
        {
            AssertComesAfter(seconds);
            // The hint is played to its end first, so that the tap of the next move does not cut
            // it short.
            Host.StepUntil(() => !Hints.IsShowing);
            MoveRightly();
        }
        MoveRightly();
        // The last move was her own, and quick.
        AssertComesAfter(8);
    }

    [Fact]
    public void The_fourth_hint_in_vain_darkens_the_rest_until_a_right_move()
    {
        Hints.Next(Hint.Tap(Lemon));
        // Each call moves the game on to the next hint, so the four values stand for four hints in
        // a row with no right move between them.
        Assert.Equal([false, false, false, true], Enumerable.Range(0, 4).Select(_ => IsNextDark()));
        MoveRightly();
        Assert.False(IsNextDark());

        bool IsNextDark()
        {
            // Waiting for the current hint to end keeps one hint from being counted twice.
            Host.StepUntil(() => !Hints.IsShowing);
            Host.StepUntil(() => Hints.IsShowing, 2000);
            return Search.First<MaskCreator>()!.trigger;
        }
    }

    [Fact]
    public void A_right_move_that_the_game_reports_twice_does_not_make_a_slow_child_seem_quick()
    {
        Hints.Next(Hint.Tap(Lemon));
        for (var round = 0; round < 3; round++)
        {
            Host.StepSeconds(8);
            MoveRightly();
            Host.StepSeconds(2);
            // This second report comes 2 seconds after the first and with no touch between them.
            // If it were taken for a quick move, the level would rise and the last wait would be
            // longer than 6 seconds.
            Hints.Success();
        }
        AssertComesAfter(6);
    }

    [Fact]
    public void After_a_try_in_vain_the_hand_soon_shows_the_move_again()
    {
        Hints.Next(Hint.Drag(Lemon, Basket));
        Host.Step();
        NextHint();
        Tap();
        AssertComesAfter(2);
    }

    [Fact]
    public void The_game_awaits_a_move_from_its_wish_or_hint_until_the_hint_is_cleared()
    {
        Wish.Add("CARROT");
        Hints.Next(Hint.Tap(Lemon));
        Host.Step();
        Assert.True(Hints.AwaitMove);
        // Clearing the hint also ends the wait for the wish CARROT, which has not been forgotten.
        // Either a new wish or a new hint alone starts the wait again, even before the next frame.
        Hints.Clear();
        Host.Step();
        Assert.False(Hints.AwaitMove);
        Wish.Add("LEMON");
        Assert.True(Hints.AwaitMove);
        Wish.Forget();
        Hints.Next(Hint.Tap(Lemon));
        Assert.True(Hints.AwaitMove);
    }

    [Theory]
    [InlineData(0, new[] { false, true, false, true })]
    [InlineData(3, new[] { true, true, true, true })]
    public void The_task_is_repeated_with_every_second_hand_or_with_each_when_they_are_far_apart(int quickMoves, bool[] repeated)
    {
        Wish.Set("CARROT");
        Hints.Next(Hint.Tap(Lemon));
        // Three quick moves lengthen the pause between hands, and then the task is spoken with
        // each of them. Without such moves the first hand is silent and the second speaks.
        for (var move = 0; move < quickMoves; move++)
        {
            Host.StepSeconds(1);
            MoveRightly();
        }
        Assert.Equal(repeated, repeated.Select(_ => IsAskedAgain()));
    }

    /// <summary>Whether the voice speaks while the next hand shows its move.</summary>
    private bool IsAskedAgain()
    {
        Host.StepUntil(() => Hints.IsShowing, 2000);
        var speaks = false;
        for (; Hints.IsShowing; Host.Step()) speaks |= Narrator.IsSpeaking;
        return speaks;
    }

    private void Tap()
    {
        // Press and release fall into different frames, so that both are noticed. The point is the
        // middle of the screen, away from the wanted lemon; whether a move was right is reported
        // only by Hints.Success.
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step();
        Host.Pointer.Release();
        Host.Step(2);
    }

    private void MoveRightly()
    {
        Tap();
        // The touch has to come first, since a success without a new touch does not count as
        // another move.
        Hints.Success();
        Host.Step(2);
    }

    /// <summary>How far to the left and right the hand goes, to the nearest 50, and whether it touches anything.</summary>
    private (int From, int To, bool Presses) NextHint()
    {
        var way = new List<float>();
        var presses = false;
        // Samples every frame from the first in which the hint shows to the last. If none came,
        // the list would be empty and Min would throw.
        for (Host.StepUntil(() => Hints.IsShowing, 2000); Hints.IsShowing; Host.Step())
        {
            way.Add(Hand.Transform.Position.x);
            presses |= Hand.Transform.FindDescendant("PS_Wave") != null;
        }
        return (Rounded(way.Min()), Rounded(way.Max()), presses);

        // The cast applies to the rounded quotient and not to the product: -212 / 50 is -4.24,
        // which becomes -4 and then -200.
        static int Rounded(float x) => (int)MathF.Round(x / 50) * 50;
    }

    [Theory]
    [InlineData("cleared")]
    [InlineData("hidden")]
    [InlineData("destroyed")]
    [InlineData("unwanted")]
    public void No_hand_comes_for_a_hint_that_is(string what)
    {
        Hints.Next(Hint.Drag(Lemon, Basket));
        // The hint is due at once, and no frame passes before it is spoiled, so each case catches
        // a hand that is already on its way.
        Hints.ShowNow();
        if (what == "cleared") Hints.Clear();
        else if (what == "hidden") Table.SetActive(false);
        else if (what == "destroyed") EngineObject.DestroyNow(Basket);
        else PlayerPrefs.SetInt("Omnix/HelpHand", 0);
        // 400 frames are more than 6 seconds, longer than the usual 4, so a hand that merely came
        // late would be seen too.
        for (var frame = 0; frame < 400; frame++, Host.Step()) Assert.Equal(0, AlphaOf(Hand));
        AssertSilent();
    }

    [Fact]
    public void A_thing_that_goes_in_the_middle_of_its_hint_does_no_harm()
    {
        Hints.Next(Hint.Drag(Lemon, Basket) with { Spotlight = true });
        Hints.ShowNow();
        Host.StepUntil(() => Hints.IsShowing);
        EngineObject.Destroy(Lemon);
        // After its lemon is gone the hand may finish its hint, but it must stay within 30 units
        // of where the lemon was. The time limit ends the loop if the hint never does.
        while (Hints.IsShowing && Time.Now < 9)
        {
            Assert.InRange(Hand.Transform.Position.x, -230, -170);
            Host.Step();
        }
        Host.StepSeconds(1);
        Assert.Equal((false, false), (Hints.IsShowing, Host.Find("Spotlight").GetComponent<SpriteRenderer>()!.Enabled));
        AssertSilent();
    }

    [Fact]
    public void The_ghost_of_a_character_in_the_middle_of_a_laugh_has_its_own_mouth()
    {
        Hints.Next(Hint.Drag(Lemon, Basket));
        Hints.ShowNow();
        Host.StepSeconds(0.5f);
        // The laugh starts after the hint is called but before the copy exists, so the copy is
        // taken from a face in motion. A null texture means that no picture of the laugh was
        // carried over to the mouth of the copy.
        Lemon.GetComponent<Character>()!.Puppet!.Play("PERS_RADOST");
        Host.StepUntil(() => Ghost);
        var look = new MaterialValues();
        Ghost!.Transform.FindDescendant(Rig.MouthPicture)!.GetComponent<Renderer>()!.GetValues(look);
        Assert.Null(look.GetTexture("_MainTex"));
    }

    [Fact]
    public void Waiting_and_dragging_make_no_garbage()
    {
        // The far goal keeps the drag going through the whole measured second. Each measurement
        // starts only after the phase has run for a while, so that what is allocated at its start
        // does not count.
        Basket.Transform.Position = new(3000, 0);
        Hints.Next(Hint.Drag(Lemon, Basket));
        Host.StepSeconds(2);
        Assert.Equal(0, GarbageOfASecond());
        Host.StepUntil(() => Ghost);
        Host.StepSeconds(1);
        Assert.Equal(0, GarbageOfASecond());

        long GarbageOfASecond() => Garbage.Of(() => Host.Step(60));
    }
}
