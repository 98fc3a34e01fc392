using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>One state of an <see cref="Animator"/>. Setting the speed changes the speed of the whole animator.</summary>
public sealed class AnimNew : AnimBasic
{
    private static readonly AnimatorInfo Nowhere = new("", null, 0);

    private readonly Animator animator;
    private readonly int hash;
    private AnimatorInfo state;
    private Clip? ownClip;
    private WrapMode ownWrapMode;

    public AnimNew(Animator animator, string? anim_name)
    {
        this.animator = animator;
        anim_was_specified = !string.IsNullOrEmpty(anim_name);
        // This class expects that a state has the same name as its clip.
        if (!anim_was_specified) anim_name = animator.Current.Clip?.Name;
        this.anim_name = anim_name ?? "";
        hash = Animator.HashOf(this.anim_name);
        RefreshState();
        if (RefreshClip() is { } found) ownWrapMode = found.Wrap;
    }

    public override float length => state.Length;
    public override float speed { get => animator.Speed; set => animator.Speed = value; }
    public override float normalizedSpeed { get => length > 0 ? speed / length : 0; set => speed = value * length; }
    public override float time
    {
        get => normalizedTime * length;
        set
        {
            // The length is only known while the animator is in this state, so the animator enters the state first.
            if (RefreshState().Hash != hash) normalizedTime = 0;
            normalizedTime = length > 0 ? value / length : 0;
        }
    }

    public override Clip? clip => ownClip;

    /// <summary>
    /// In loops the value grows past 1. Setting the value makes the animator enter this state, even if another state played.
    /// </summary>
    public override float normalizedTime
    {
        get => RefreshState().NormalizedTime;
        set
        {
            if (animator.HasState(hash)) Enter(value);
        }
    }

    /// <summary>Setting the mode does not change the mode of the clip itself, because other objects share the clip.</summary>
    public override WrapMode wrapMode
    {
        get => ownWrapMode;
        set
        {
            var now = WrapAnimTime();
            ownWrapMode = value;
            // Setting the time also hands the new mode to the animator.
            if (RefreshState().Hash == hash) time = now;
        }
    }

    /// <summary>False once the clip has played through, even if the state then loops.</summary>
    public override bool isPlaying
    {
        get
        {
            if (RefreshState().Hash != hash) return false;
            return speed >= 0 ? state.NormalizedTime < 1 : state.NormalizedTime > 0;
        }
    }

    public override bool isEndless => false;

    protected override Component Component => animator;

    public override void Play(float anim_speed = 1, bool speed_is_time = false)
    {
        try
        {
            Enter(0);
            animator.Evaluate(0);
        }
        // The animator throws when it has no such state.
        catch (Exception)
        {
            if (Game.DebugBuild)
                EngineConsole.Error($"Animation state '{anim_name}' not found (object: '{gameObject.Name}')", animator);
            return;
        }
        // Evaluate may have led on to the next state.
        RefreshState();
        RefreshClip();
        speed = ClipSpeed(anim_speed, speed_is_time);
        if (speed < 0) time = length;
    }

    /// <summary>The object keeps its present pose. If the clip has not reached its end, <see cref="isPlaying"/> stays true.</summary>
    public override void Stop()
    {
        // After the end of this animation, the animator may go on to another state, which must keep moving.
        var shownNext = animator.Next ?? animator.Current;
        var hasGoneOn = anim_was_specified && shownNext.Hash != hash;
        if (!hasGoneOn) speed = 0;
    }

    public override void Update() => animator.Evaluate(0);

    /// <summary>Once the clip has ended, other code can move the object. See <see cref="Animator.LetGo"/>.</summary>
    public void LetGo()
    {
        var isEntered = RefreshState().Hash == hash;
        if (isEntered && !isPlaying) animator.LetGo();
    }

    private void Enter(float at)
    {
        // Play also resets the animator's wrap mode.
        animator.Play(hash, at);
        animator.Wrap = ownWrapMode;
        RefreshState();
    }

    /// <summary>
    /// Reads the animator's current state. If the animator is still in another state than <see cref="hash"/>, reads its next state instead.
    /// </summary>
    private AnimatorInfo RefreshState()
    {
        state = animator.Current;
        if (state.Hash != hash) state = animator.Next ?? Nowhere;
        return state;
    }

    /// <summary>Reads the clip of the current state. If that clip has another name, the clip of the next state is read.</summary>
    private Clip? RefreshClip()
    {
        ownClip = animator.Current.Clip;
        if (ownClip?.Name != anim_name) ownClip = animator.Next?.Clip;
        return ownClip;
    }
}
