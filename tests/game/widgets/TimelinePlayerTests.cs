/*
 * These tests pin down when a stage passes from its intro timeline to its loop, also when it is
 * restarted or hidden on the way. Both timelines last one second, and the tests step simulated
 * time to just before and just after that mark, then compare the director's current timeline by
 * reference.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class TimelinePlayerTests : GameTest
{
    private readonly Timeline intro = new() { Length = 1 }, loop = new() { Length = 1 };

    [Fact]
    public void The_intro_comes_whole_before_the_loop_even_when_it_begins_anew()
    {
        var player = MakePlayer();
        // 0.6 + 0.9 seconds exceed the intro's length, yet it must still be playing, because the
        // restart at 0.6 sets the count back. The loop is due 1.1 seconds after the restart.
        Host.StepSeconds(0.6f);
        player.PlayTimeline();
        Host.StepSeconds(0.9f);
        Assert.Same(intro, player.Director.Timeline);
        Host.StepSeconds(0.2f);
        Assert.Same(loop, player.Director.Timeline);
    }

    [Fact]
    public void The_loop_also_follows_an_intro_during_which_the_stage_was_hidden()
    {
        var player = MakePlayer();
        Host.StepSeconds(0.6f);
        player.SceneObject.SetActive(false);
        Host.Step();
        player.SceneObject.SetActive(true);
        // Long enough for a whole intro, so the test holds whether the intro resumes or starts
        // over.
        Host.StepSeconds(1.1f);
        Assert.Same(loop, player.Director.Timeline);
    }

    [Fact]
    public void An_intro_that_is_asked_for_on_a_hidden_stage_plays_when_the_stage_is_shown()
    {
        var player = MakePlayer();
        // Switched off before the first step, so only the explicit call below can start the intro.
        // Its second is counted from the moment the stage is shown.
        player.PlayOnStart = false;
        player.SceneObject.SetActive(false);
        player.PlayTimeline();
        Host.Step();
        player.SceneObject.SetActive(true);
        Host.StepSeconds(0.9f);
        Assert.Same(intro, player.Director.Timeline);
        Host.StepSeconds(0.2f);
        Assert.Same(loop, player.Director.Timeline);
        AssertSilent();
    }

    [Fact]
    public void The_loop_plays_again_after_the_stage_was_hidden()
    {
        var player = MakePlayer();
        // Keeps the director from starting by itself when shown, which leaves that to the player.
        player.Director.PlayOnEnable = false;
        Host.StepSeconds(1.5f);
        player.SceneObject.SetActive(false);
        Host.Step();
        player.SceneObject.SetActive(true);
        Host.Step();
        Assert.True(player.Director.IsPlaying);
    }

    [Fact]
    public void A_page_in_the_middle_plays_its_intro_once_and_then_its_loop()
    {
        // No `IntroDuration` is set here, unlike in `MakePlayer`; the change is still expected at
        // about one second.
        var page = new SceneObject("Page").AddComponent<MainScreenTimelineController>(added =>
        {
            added.Timeline = added.SceneObject.AddComponent<TimelineDirector>();
            added.IntroTimeLine = intro;
            added.LoopTimeLine = loop;
        });
        Host.StepSeconds(0.9f);
        Assert.Same(intro, page.Timeline.Timeline);
        Host.StepSeconds(0.2f);
        Assert.Same(loop, page.Timeline.Timeline);
    }

    private TimelinePlayer MakePlayer() => new SceneObject("Stage").AddComponent<TimelinePlayer>(player =>
    {
        player.Director = player.SceneObject.AddComponent<TimelineDirector>();
        player.IntroTimeLine = intro;
        player.LoopTimeLine = loop;
        player.IntroDuration = 1;
    });
}
