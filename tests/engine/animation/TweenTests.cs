/*
 * Tests tweens and the sequences that hold them, on the one transform that each test gets anew. A
 * tween runs by itself with the steps of the host, until a sequence takes it over and decides when
 * it runs. Where x is compared closely, Ease.Linear makes it follow from the time; the default
 * ease runs ahead of that, so such tests check a range.
 */
namespace Kelvo.Engine.Tests;

public sealed class TweenTests : HeadlessTest
{
    private readonly Transform t;

    public TweenTests() => t = new SceneObject("T").Transform;

    [Fact]
    public void A_tween_waits_moves_ends_exactly_and_tells()
    {
        var told = 0;
        // Binary floats cannot hold these numbers exactly, so a tween that only added up its steps
        // would miss them.
        var end = new Vector3(0.1f, 0.7f, 1.3f);
        var tween = t.MoveTo(end, 0.5f).After(0.1f).Then(() => told++);
        Host.StepSeconds(0.1f);
        Assert.Equal((true, Vector3.Zero), (tween.IsPlaying, t.Position));
        Host.StepSeconds(0.25f);
        // Half the time of the move is over, but the ease starts fast, so x is past 0.05, the
        // middle.
        Assert.InRange(t.Position.x, 0.06f, 0.09f);
        Host.StepSeconds(0.25f);
        Assert.True(t.Position.Equals(end));
        Assert.Equal((1, true), (told, tween.Done));
    }

    [Fact]
    public void Of_two_on_one_value_the_later_wins_and_the_dead_take_theirs_along()
    {
        t.MoveXTo(100, 1);
        t.MoveXTo(-100, 1);
        // A hidden object is still moved; only destroying it ends its tweens, and then without a
        // call of Then.
        t.SceneObject.SetActive(false);
        Host.StepSeconds(1);
        Assert.Equal(-100, t.Position.x);
        var told = false;
        t.MoveXTo(0, 1).Then(() => told = true);
        EngineObject.Destroy(t.SceneObject);
        Host.StepSeconds(1.1f);
        Assert.False(told);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(false, 0.25f, 25f)]
    [InlineData(false, 1.25f, 25f)]
    [InlineData(true, 1.25f, 75f)]
    [InlineData(true, 2f, 0f)]
    [InlineData(false, 2f, 100f)]
    public void Loops_restart_or_go_to_and_fro(bool back, float seconds, float x)
    {
        var loops = 0;
        var tween = t.MoveXTo(100, 1).With(Ease.Linear).EachLoop(() => loops++);
        if (back) tween.BackAndForth(2);
        else tween.Repeat(2);
        Host.StepSeconds(seconds);
        Assert.Equal(x, t.Position.x, 0.01f);
        // Whole seconds are finished loops. To and fro counts as two, so after 2 seconds x is back
        // at 0.
        Assert.Equal((int)seconds, loops);
    }

    [Fact]
    public void Stopping_completing_and_finding_go_by_exact_target_or_id()
    {
        var done = 0;
        t.MoveTo(Vector3.One, 1).Then(() => done++);
        Tweens.To(() => 0f, _ => { }, 1f, 1).For(t.SceneObject).As("fade").Then(() => done++);
        // The move has the transform as its target and the fade the scene object. Only the fade
        // stops, though both belong to one object, and stopping does not call Then.
        Tweens.Stop(t.SceneObject);
        Assert.Equal((1, 0, 0), (Tweens.Of(t).Length, Tweens.Of("fade").Length, done));
        t.ScaleTo(2, 1).As("grow").Then(() => done++);
        // Completing sets the end value and calls Then at once, without a step.
        Tweens.Complete("grow");
        Assert.Equal((1, new Vector3(2, 2, 2), 1), (Tweens.Of(t).Length, t.LocalScale, done));
    }

    [Fact]
    public void Punches_and_jumps_come_to_rest_where_they_should()
    {
        t.PunchScale(Vector3.One, 0.5f, 3, 0.5f);
        t.JumpTo(new(10, 0, 0), 100, 2, 0.5f);
        var highest = 0f;
        var largest = 0f;
        // The 30 steps have to cover the half second that both tweens take.
        for (var i = 0; i < 30; i++)
        {
            Host.Step();
            highest = MathF.Max(highest, t.Position.y);
            largest = MathF.Max(largest, t.LocalScale.x);
        }
        // The frames may miss the very top of a jump, so the highest is a little below 100.
        Assert.InRange(highest, 90, 100);
        Assert.InRange(largest, 1.5f, 2);
        Assert.Equal((new Vector3(10, 0, 0), Vector3.One), (t.Position, t.LocalScale));
    }

    [Theory]
    [InlineData(0.5f, 0f)]
    [InlineData(1.5f, 50f)]
    [InlineData(2.5f, 100f)]
    [InlineData(4f, 150f)]
    [InlineData(9f, 200f)]
    public void A_sequence_by_hand_shows_any_moment_from_any_other(float seconds, float x)
    {
        // Rests until 1, moves to 100 until 2, rests until 3 and moves to 200 until 5. So 4 gives
        // 150, and 9 lies past the end.
        var sequence = new Sequence().Wait(1).Append(t.MoveXTo(100, 1).With(Ease.Linear)).Wait(1)
            .Append(t.MoveXTo(200, 2).With(Ease.Linear))
            .ByHand();
        Host.Step(5);
        Assert.Equal(0, t.Position.x);
        // Reaches the moment once from the start and once from the end. On the way back, the
        // second move has to begin at 100 again and not at the place where the object is.
        foreach (var (moment, place) in ((float, float)[])[(9, 200), (0, 0), (seconds, x), (9, 200), (seconds, x)])
        {
            sequence.GoTo(moment);
            Assert.Equal(place, t.Position.x, 0.01f);
        }
    }

    [Fact]
    public void A_sequence_runs_its_tweens_in_turn_and_side_by_side()
    {
        var calls = new List<string>();
        // Join starts together with the tween before it, so "grown" comes at 0.1 and "moved" at
        // 0.2. Call follows when the longer one is done, and only then does y begin to move.
        new Sequence().Append(t.MoveXTo(10, 0.2f).Then(() => calls.Add("moved"))).Join(t.ScaleTo(2, 0.1f).Then(() => calls.Add("grown")))
            .Call(() => calls.Add("called")).Append(t.MoveYTo(10, 0.2f)).Then(() => calls.Add("over"));
        Host.StepSeconds(0.3f);
        Assert.InRange(t.Position.y, 5, 9);
        Host.StepSeconds(0.1f);
        Assert.Equal("grown moved called over", string.Join(' ', calls));
        Assert.Equal(10, t.Position.y);
    }

    [Fact]
    public void A_tween_that_is_stopped_in_a_sequence_stays_where_it_is()
    {
        var move = t.MoveXTo(100, 1).With(Ease.Linear);
        new Sequence().Append(move);
        Host.StepSeconds(0.5f);
        move.Stop();
        Host.StepSeconds(1);
        Assert.Equal(50, t.Position.x, 3f);
    }

    [Fact]
    public void A_tween_in_a_sequence_reports_the_end_of_each_loop()
    {
        var loops = 0;
        new Sequence().Append(t.MoveXTo(10, 0.5f).EachLoop(() => loops++).Repeat(3));
        // The loops end at 0.5, 1 and 1.5 seconds, so two are over here.
        Host.StepSeconds(1.25f);
        Assert.Equal(2, loops);
        Host.StepSeconds(0.5f);
        Assert.Equal(3, loops);
    }

    [Fact]
    public void A_tween_that_waits_in_a_repeated_sequence_leaves_the_value_to_the_tween_before_it()
    {
        // The second tween waits one second and then takes over at 100. In the second round it
        // must not write x while it waits, or 2.5 seconds would not show 50.
        new Sequence().Append(t.MoveXTo(100, 1).With(Ease.Linear)).Join(t.MoveXTo(200, 1).With(Ease.Linear).After(1)).Repeat();
        Host.StepSeconds(2.5f);
        Assert.Equal(50, t.Position.x, 0.01f);
    }

    [Fact]
    public void Every_ease_starts_at_0_and_ends_at_1_without_a_leap()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal((0f, 1f), (ease.At(0), ease.At(1)));
            // A thousandth of the time may change the value by less than 0.05, which leaves room
            // for steep eases but not for a jump.
            for (var i = 0; i < 1000; i++) Assert.True(MathF.Abs(ease.At((i + 1) / 1000f) - ease.At(i / 1000f)) < 0.05f, $"{ease} at {i}");
        }
    }

    [Fact]
    public void A_turn_goes_the_short_way_and_can_go_by_speed()
    {
        t.LocalEulerAngles = new(0, 0, 350);
        // With AtSpeed, 60 is degrees a second. From 350 to 20 the short way is 30 degrees and
        // takes half a second; after half of that the angle is 365, which reads as 5.
        var tween = t.TurnTo(new Vector3(0, 0, 20), 60).AtSpeed().With(Ease.Linear);
        Host.StepSeconds(0.25f);
        Assert.Equal(5, t.EulerAngles.z, 0.1f);
        Host.StepSeconds(0.25f);
        Assert.Equal((true, 20f), (tween.Done, MathF.Round(t.EulerAngles.z, 3)));
    }

    [Fact]
    public void A_shake_that_is_cut_short_leaves_its_object_in_place()
    {
        t.SceneObject.AddComponent<TweenComponent>(shake =>
        {
            shake.Kind = TweenKind.Shake;
            shake.To = new(50, 0, 0);
        });
        Host.StepSeconds(0.1f);
        Assert.NotEqual(0, t.Position.x);
        t.SceneObject.SetActive(false);
        // No step comes between, so hiding itself has to put the object back.
        Assert.Equal(0, t.Position.x);
    }
}
