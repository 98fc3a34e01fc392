using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays an intro once, and then repeats another timeline for ever.</summary>
public sealed class TimelinePlayer : Script
{
    public TimelineDirector Director = null!;
    public Timeline? IntroTimeLine, LoopTimeLine;
    public Notice OnPlayed { get; set; } = new();
    public Notice OnStopped { get; set; } = new();
    public bool PlayOnStart = true;

    /// <summary>The seconds before the loop starts. They pass even if there is no intro.</summary>
    public float IntroDuration;

    private bool isInIntro;

    public bool IsStarted { get; private set; }

    public void PlayTimeline()
    {
        IsStarted = true;
        isInIntro = true;
        // Otherwise the loop from an earlier call would cut off the new intro.
        StopAllRoutines();
        // On a hidden stage, the intro waits until the stage is shown.
        if (SceneObject.ActiveInHierarchy) StartRoutine(Sequence());
    }

    public void TryPlayIntroTimeline() => SetParameters(IntroTimeLine, TimelineWrap.None);
    public void TryPlayLoopTimeline() => SetParameters(LoopTimeLine, TimelineWrap.Loop);

    /// <summary>Despite the method's name, the timeline starts to play at once.</summary>
    public void SetParameters(Timeline? timeline, TimelineWrap wrap)
    {
        if (timeline) Director.Play(timeline, wrap);
    }

    protected override void OnWake()
    {
        Director.Played += TellPlayed;
        Director.Stopped += TellStopped;
    }

    protected override void OnEnable()
    {
        // Hiding the object has stopped the timeline. An unfinished intro begins anew, or the loop would never follow it.
        if (isInIntro) PlayTimeline();
        else if (IsStarted && !Director.IsPlaying) TryPlayLoopTimeline();
    }

    protected override void OnStart()
    {
        if (PlayOnStart) PlayTimeline();
    }

    protected override void OnDestroy()
    {
        Director.Played -= TellPlayed;
        Director.Stopped -= TellStopped;
    }

    private IEnumerator Sequence()
    {
        TryPlayIntroTimeline();
        yield return Wait.Seconds(IntroDuration);
        isInIntro = false;
        TryPlayLoopTimeline();
    }

    private void TellPlayed(TimelineDirector _) => OnPlayed.Raise();
    private void TellStopped(TimelineDirector _) => OnStopped.Raise();
}
