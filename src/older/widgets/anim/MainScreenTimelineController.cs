using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays a page's timelines while the page stands in the middle of the screen: the intro once, and then the loop.</summary>
public sealed class MainScreenTimelineController : Script
{
    /// <summary>Up to this distance from the middle of the screen, the page counts as standing there.</summary>
    private const float Centered = 0.01f;

    public Timeline? IntroTimeLine, LoopTimeLine;
    public TimelineDirector Timeline = null!;

    [NotCopied] public bool IntroWasStarted { get; private set; }

    protected override void OnUpdate()
    {
        var director = Timeline;
        if (MathF.Abs(Transform.Position.x) >= Centered || director.IsPlaying) return;
        if (!IntroWasStarted && IntroTimeLine)
        {
            IntroWasStarted = true;
            director.Play(IntroTimeLine);
        }
        else if (LoopTimeLine) director.Play(LoopTimeLine, TimelineWrap.Loop);
    }
}
