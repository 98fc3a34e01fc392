using Kelvo.Engine;
using Kelvo.ToolKit.Platform.Extensions;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Destroys an object when an animator leaves the state that has the same name as the animator's object. The action finishes only if there
/// is no animator.
/// </summary>
public sealed class Omnix_PlayAnimator : MachineAction
{
    public OwnerVar sceneObjectAnim = new(), sceneObjectDestroy = new();

    private Animator? animator;
    private int ownState;

    public override void Enter()
    {
        animator = sceneObjectAnim.Get<Animator>();
        // A copy's states still have the name of the original.
        if (animator) ownState = Animator.HashOf(animator.Name.ReplaceCloneInValue());
        else Finish();
    }

    public override void Update()
    {
        if (animator && animator.Current.Hash != ownState) EngineObject.Destroy(sceneObjectDestroy.Value);
    }
}

/// <summary>Switches an animator's root motion off.</summary>
public sealed class QV_ChangeAnimatorPar : InstantAction
{
    public OwnerVar go = new();

    protected override void Work() => go.Get<Animator>()?.ApplyRootMotion = false;
}

/// <summary>
/// Plays a timeline and sends <see cref="startedEvent"/> at the start. With this event the action then lasts until the state is left.
/// Without it, the action waits for the end of the timeline and then sends <see cref="finishEvent"/>.
/// </summary>
public sealed class TimelinePlayable : MachineAction
{
    public OwnerVar sceneObject = new();
    public Timeline? timelineAsset;
    public string? finishEvent, startedEvent;
    public TimelineWrap mode;
    public Var<bool> stopOnExit = false;

    private TimelineDirector? director;
    private float elapsed;
    private bool hasStopped;

    public override void Enter()
    {
        director = sceneObject.Get<TimelineDirector>();
        elapsed = 0;
        hasStopped = false;
        var played = timelineAsset ?? director?.Timeline;
        if (director && played) director.Play(played, mode);
        else Log.Warning($"{sceneObject} has no timeline to play");
        director?.Stopped += NoteStop;
        Send(startedEvent);
        var staysUntilExit = TellsStart && director && played;
        var waitsForEnd = !TellsStart && !string.IsNullOrEmpty(finishEvent);
        if (!staysUntilExit && !waitsForEnd) Finish();
    }

    public override void Update()
    {
        if (TellsStart) return;
        elapsed += Time.Delta;
        // The timeline of a hidden object stands still, so nobody waits for its end.
        if (director is { IsActiveAndEnabled: true, IsPlaying: true } && !hasStopped && !HoldsLastFrame(director)) return;
        Send(finishEvent);
        Finish();
    }

    public override void Exit()
    {
        director?.Stopped -= NoteStop;
        // After a stop, the director may already play another timeline for somebody else.
        if (stopOnExit.Value && !hasStopped && director) director.Stop();
    }

    private void NoteStop(TimelineDirector stopped) => hasStopped = true;

    private bool TellsStart => !string.IsNullOrEmpty(startedEvent);

    /// <summary>In the mode Hold, a director goes on playing after the end, so the elapsed time tells whether the end is reached.</summary>
    private bool HoldsLastFrame(TimelineDirector playing) => mode == TimelineWrap.Hold && elapsed >= playing.Duration;
}
