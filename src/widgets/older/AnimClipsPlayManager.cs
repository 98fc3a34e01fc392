using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Starts clips on the objects that carry them, wherever those are in the scene, each after its delay and as often as it says.
/// </summary>
public sealed class AnimClipsPlayManager : Script
{
    public const float FRAME_PER_SECOND = 60;

    /// <summary>The search for the clips then includes inactive objects.</summary>
    public bool playIncludeInactive = true;
    public bool playAutomatic = true;

    /// <summary>Makes everything faster by <see cref="scaleSpeed"/>, the delays too.</summary>
    public bool useScaleSpeed;
    public float scaleSpeed = 1;
    public AnimationClipItem[] animClipItems = [new()];

    private readonly List<AnimationClipItem> repeatClipItems = [];

    /// <summary>The clips were started, or must not be.</summary>
    private bool isPlayMode;

    private IEnumerable<AnimationClipItem> Playable => animClipItems.Where(item => item.clip && item.animation);

    // A factor of 0 would delay everything for ever.
    private float Haste => useScaleSpeed && scaleSpeed != 0 ? Math.Abs(scaleSpeed) : 1;

    /// <summary>Plays once; <see cref="ResetPlayMode"/> allows it again.</summary>
    public void StartPlayAnim()
    {
        if (isPlayMode) return;
        isPlayMode = true;
        repeatClipItems.Clear();
        foreach (var item in Playable) StartRoutine(PlayLater(item));
    }

    public void StopAllAnimations()
    {
        foreach (var item in Playable)
        {
            item.playCounter = 1;
            item.playStart = false;
            item.animation!.Stop();
        }
    }

    /// <summary>The seconds until the last clip has played once. The speeds and repetitions of single clips are not counted.</summary>
    public float GetTotalAnimationLength() =>
        Playable.Select(item => item.frameStart / FRAME_PER_SECOND + item.clip!.Length).DefaultIfEmpty(0).Max() / Haste;

    public void ForbidPlayMode() => isPlayMode = true;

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
        if (isPlayMode && repeatClipItems.Count > 0) repeatClipItems.RemoveAll(PlayAgain);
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
        yield return Wait.Seconds(item.frameStart / FRAME_PER_SECOND / Haste);
        if (!item.animation) yield break;
        item.playStart = true;
        item.playCounter = 1;
        item.animation.Play(item.state!, useScaleSpeed ? scaleSpeed * item.speed : item.speed);
        if (item.repeat > 1) repeatClipItems.Add(item);
    }

    /// <summary>Starts the clip again if it is over. The result is true when nothing is left to repeat.</summary>
    private static bool PlayAgain(AnimationClipItem item)
    {
        if (!item.animation) return true;
        if (!item.playStart || item.state!.Playing) return false;
        item.animation.Play(item.state, item.state.Speed);
        item.playCounter++;
        return item.playCounter >= item.repeat;
    }

    public sealed class AnimationClipItem
    {
        public Clip? clip;

        /// <summary>The delay in frames.</summary>
        public float frameStart;
        public float speed = 1;

        /// <summary>How often it plays in all.</summary>
        public int repeat = 1;

        [NotCopied] public Animation? animation;

        /// <summary>Its delay is over, and nobody has stopped it.</summary>
        [NotCopied] public bool playStart;

        /// <summary>How often it has been started.</summary>
        [NotCopied] public int playCounter = 1;
        internal AnimationState? state;
    }
}
