using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Destroys an object as soon as an animator is no longer in the state that is named like the animator's object. It finishes only when
/// there is no animator.
/// </summary>
public sealed class Omnix_PlayAnimator : MachineAction
{
    public OwnerVar sceneObjectAnim = new(), sceneObjectDestroy = new();

    private Animator? animator;
    private int ownState;

    public override void Enter()
    {
        animator = sceneObjectAnim.Get<Animator>();
        if (animator) ownState = Animator.HashOf(animator.Name);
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

/// <summary>Plays a timeline and tells of its start or, if no event is given for that, of its end.</summary>
public sealed class TimelinePlayable : MachineAction
{
    public OwnerVar sceneObject = new();
    public Timeline? timelineAsset;
    public string? finishEvent, startedEvent;
    public TimelineWrap mode;
    public Var<bool> stopOnExit = false;

    private TimelineDirector? director;
    private float elapsed;

    public override void Enter()
    {
        director = sceneObject.Get<TimelineDirector>();
        elapsed = 0;
        if (director && (timelineAsset ?? director.Timeline) is { } timeline) director.Play(timeline, mode);
        else Log.Warning($"{sceneObject} has no timeline to play");
        Send(startedEvent);
        var waitsForEnd = string.IsNullOrEmpty(startedEvent) && !string.IsNullOrEmpty(finishEvent);
        if (!waitsForEnd) Finish();
    }

    public override void Update()
    {
        elapsed += Time.Delta;
        // A timeline that holds its last frame counts as playing for ever.
        if (director && director.IsPlaying && (mode != TimelineWrap.Hold || elapsed < director.Duration)) return;
        Send(finishEvent);
        Finish();
    }

    public override void Exit()
    {
        if (stopOnExit.Value && director) director.Stop();
    }
}
