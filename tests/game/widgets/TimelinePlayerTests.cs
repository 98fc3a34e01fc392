using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class TimelinePlayerTests : GameTest
{
    [Fact]
    public void The_intro_comes_whole_before_the_loop_even_when_it_begins_anew()
    {
        Timeline intro = new() { Length = 1 }, loop = new() { Length = 1 };
        var player = new SceneObject("Stage").AddComponent<TimelinePlayer>(added =>
        {
            added.Director = added.SceneObject.AddComponent<TimelineDirector>();
            added.IntroTimeLine = intro;
            added.LoopTimeLine = loop;
            added.IntroDuration = 1;
        });
        Host.StepSeconds(0.6f);
        player.PlayTimeline();
        Host.StepSeconds(0.9f);
        Assert.Same(intro, player.Director.Timeline);
        Host.StepSeconds(0.2f);
        Assert.Same(loop, player.Director.Timeline);
    }

    [Fact]
    public void A_page_in_the_middle_plays_its_intro_once_and_then_its_loop()
    {
        Timeline intro = new() { Length = 1 }, loop = new() { Length = 1 };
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
}
