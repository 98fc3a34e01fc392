using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A state of an <see cref="Animator"/>. Its speed is that of the whole animator.</summary>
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
            // Entering the state makes its clip's length known.
            if (RefreshState().Hash != hash) normalizedTime = 0;
            normalizedTime = length > 0 ? value / length : 0;
        }
    }

    public override Clip? clip => ownClip;

    /// <summary>Grows past 1 in loops. Setting it enters the state, whatever played before.</summary>
    public override float normalizedTime
    {
        get => RefreshState().NormalizedTime;
        set
        {
            if (animator.HasState(hash)) Enter(value);
        }
    }

    /// <summary>Holds for this run of the state only: the clip is shared and keeps its own mode.</summary>
    public override WrapMode wrapMode
    {
        get => ownWrapMode;
        set
        {
            var now = WrapAnimTime();
            ownWrapMode = value;
            if (RefreshState().Hash == hash) time = now;
        }
    }

    /// <summary>It is false after the first round, even if the state loops on.</summary>
    public override bool isPlaying
    {
        get
        {
            if (RefreshState().Hash != hash) return false;
            return speed >= 0 ? state.NormalizedTime < 1 : state.NormalizedTime > 0;
        }
    }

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
        RefreshState();
        RefreshClip();
        speed = speed_is_time ? length * anim_speed : anim_speed;
        if (speed < 0) time = length;
    }

    public override void Stop() => speed = 0;

    public override void Update() => animator.Evaluate(0);

    private void Enter(float at)
    {
        animator.Play(hash, at);
        animator.Wrap = ownWrapMode;
        RefreshState();
    }

    /// <summary>Reads the running state, or the one that comes next when the running one is not ours.</summary>
    private AnimatorInfo RefreshState()
    {
        state = animator.Current;
        if (state.Hash != hash) state = animator.Next ?? Nowhere;
        return state;
    }

    /// <summary>Reads the running clip, or that of the next state when the running one is not ours.</summary>
    private Clip? RefreshClip()
    {
        ownClip = animator.Current.Clip;
        if (ownClip?.Name != anim_name) ownClip = animator.Next?.Clip;
        return ownClip;
    }
}
