using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Plays a list of clips. Each clip plays on the object whose <see cref="Animation"/> has it, wherever that object is in the scene. Each
/// clip has a delay and a number of repetitions of its own.
/// </summary>
public sealed class AnimClipsPlayManager : Script
{
    public const float FRAME_PER_SECOND = 60;

    /// <summary>If true, the clips are also searched for on inactive objects.</summary>
    public bool playIncludeInactive = true;
    public bool playAutomatic = true;

    /// <summary>
    /// If true, the clips play faster by the factor <see cref="scaleSpeed"/>, and their delays are shorter by the same factor.
    /// </summary>
    public bool useScaleSpeed;
    public float scaleSpeed = 1;
    public AnimationClipItem[] animClipItems = [new()];

    private readonly List<AnimationClipItem> repeatClipItems = [];

    /// <summary>
    /// True once the clips were started, and also after <see cref="ForbidPlayMode"/>. While this is true, clips are repeated, but the list
    /// cannot be started again.
    /// </summary>
    private bool isPlayMode;

    private IEnumerable<AnimationClipItem> Playable => animClipItems.Where(item => item.clip && item.animation);

    /// <summary>
    /// The delays and lengths of the clips are divided by this number. If <see cref="scaleSpeed"/> is 0, the clips start after their usual
    /// delays, but do not move.
    /// </summary>
    private float TimeDivisor => useScaleSpeed && scaleSpeed != 0 ? Math.Abs(scaleSpeed) : 1;

    /// <summary>After the first call this does nothing, until <see cref="ResetPlayMode"/> allows another start.</summary>
    public void StartPlayAnim()
    {
        if (isPlayMode) return;
        isPlayMode = true;
        repeatClipItems.Clear();
        foreach (var item in Playable) StartRoutine(PlayLater(item));
    }

    /// <summary>Stops the clips that are playing. A clip whose delay has not ended yet still starts after its delay.</summary>
    public void StopAllAnimations()
    {
        foreach (var item in Playable)
        {
            item.Reset();
            item.animation!.Stop();
        }
    }

    /// <summary>The seconds until the last clip has played once. The speeds and repetitions of single clips are not counted.</summary>
    public float GetTotalAnimationLength() =>
        Playable.Select(item => item.frameStart / FRAME_PER_SECOND + item.clip!.Length).DefaultIfEmpty(0).Max() / TimeDivisor;

    public void ForbidPlayMode() => isPlayMode = true;

    /// <summary>Stops the repetitions, and allows another start.</summary>
    public void ResetPlayMode() => isPlayMode = false;

    protected override void OnWake()
    {
        foreach (var animation in Search.All<Animation>(playIncludeInactive))
            foreach (var state in animation) Bind(animation, state);
    }

    protected override void OnStart()
    {
        if (playAutomatic) StartPlayAnim();
    }

    protected override void OnLateUpdate()
    {
        if (!isPlayMode) return;
        foreach (var item in repeatClipItems) PlayAgainIfEnded(item);
        repeatClipItems.RemoveAll(static item => !item.animation || item.playCounter >= item.repeat);
    }

    private void Bind(Animation animation, AnimationState state)
    {
        foreach (var item in animClipItems)
        {
            if (!item.clip || item.clip.Name != state.Clip.Name) continue;
            item.animation = animation;
            item.state = state;
        }
    }

    private IEnumerator PlayLater(AnimationClipItem item)
    {
        yield return Wait.Seconds(item.frameStart / FRAME_PER_SECOND / TimeDivisor);
        if (!item.animation) yield break;
        item.playStart = true;
        item.playCounter = 1;
        item.animation.Play(item.state!, useScaleSpeed ? scaleSpeed * item.speed : item.speed);
        if (item.repeat > 1) repeatClipItems.Add(item);
    }

    private static void PlayAgainIfEnded(AnimationClipItem item)
    {
        if (!item.animation || !item.playStart || item.state!.Playing) return;
        item.animation.Play(item.state, item.state.Speed);
        item.playCounter++;
    }

    public sealed class AnimationClipItem
    {
        public Clip? clip;

        /// <summary>The delay, counted in frames of 1/60 second.</summary>
        public float frameStart;
        public float speed = 1;

        /// <summary>How often the clip plays in all.</summary>
        public int repeat = 1;

        [NotCopied] public Animation? animation;

        /// <summary>True from the end of the delay until <see cref="StopAllAnimations"/> is called.</summary>
        [NotCopied] public bool playStart;

        /// <summary>The number of the present repetition, counted from 1.</summary>
        [NotCopied] public int playCounter = 1;
        internal AnimationState? state;

        internal void Reset()
        {
            playStart = false;
            playCounter = 1;
        }
    }
}
