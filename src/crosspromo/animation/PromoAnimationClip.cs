/*
 * Poses, plays and stops one named clip on an Animation component. While the component or clip is
 * missing, Length is 0, poses do nothing and the coroutines end without waiting.
 */
using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>An animation that consists of one clip.</summary>
public sealed class PromoAnimationClip(Animation? animation, string clipName) : IPromoAnimationItem
{
    public bool isPlaying { get; private set; }
    public float Length => GetClipLength();
    public bool disabled => !CheckAnimationAvailability(animation, clipName);

    public static bool CheckAnimationAvailability(Animation? animation, string clipName) => animation && animation[clipName] != null;

    public float GetClipLength() => disabled ? 0 : animation![clipName]!.Length;

    public void SetFirstFrame() => Pose(0);

    public void Stop()
    {
        isPlaying = false;
        // Another clip running on the same component is left alone.
        if (!disabled && animation!.IsPlayingState(clipName)) animation.Stop();
    }

    public void OnDestroy() => isPlaying = false;

    public IEnumerator SetFirstFrameAsync()
    {
        if (Pose(0)) yield return Wait.FrameEnd;
    }

    public IEnumerator SetLastFrameAsync()
    {
        if (Pose(GetClipLength())) yield return Wait.FrameEnd;
    }

    public IEnumerator PlayAsync()
    {
        if (disabled) yield break;
        isPlaying = animation!.Play(clipName);
        // The component is tested again during the wait because it may be destroyed meanwhile.
        // Stop also ends the wait by halting the animation.
        yield return IPromoAnimationItem.While(() => animation && animation.IsPlaying, Length);
        isPlaying = false;
    }

    private bool Pose(float time)
    {
        if (!disabled) CrossUtils.SampleAnimation(animation, clipName, time);
        // Tells the async methods whether a frame is worth waiting for.
        return !disabled;
    }
}
