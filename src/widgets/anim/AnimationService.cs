using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Plays a clip, and calls back when the clip ends. The clip belongs to the first <see cref="Animation"/> that is found on the object or
/// below it.
/// </summary>
public sealed class AnimationService : PersistentService<AnimationService>
{
    /// <summary>
    /// When the clip ends, the callback runs. With <paramref name="destroy"/>, the object is destroyed after the callback. If the object
    /// has no clip of this name, both happen in the next frame.
    /// </summary>
    public static void PlayAnimation(SceneObject? gameObject, string? clipName, float speed = 1, bool destroy = false,
        Action? callback = null)
    {
        if (!gameObject) return;
        var delay = StartClip(gameObject, clipName, speed);
        var ending = destroy ? Destroy(gameObject, delay, callback) : CallbackWithDelay(delay, callback);
        Instance.StartRoutine(ending);
    }

    public static void PlayAnimation(SceneObject? gameObject, Clip? clip, float speed = 1, bool destroy = false, Action? callback = null) =>
        PlayAnimation(gameObject, clip?.Name, speed, destroy, callback);

    /// <summary>The clip's name is also the asset path of the sound.</summary>
    public static void PlayAnimationWithSound(SceneObject? gameObject, string clipName, float speed = 1, float volume = 1,
        bool destroy = false, Action? callback = null)
    {
        PlayAnimation(gameObject, clipName, speed, destroy, callback);
        AudioService.PlayAudio(clipName, speed, volume);
    }

    public static void PlayAnimationWithSound(
        SceneObject? gameObject, Clip? clip, AudioClip? audio, float speed = 1, float volume = 1, bool destroy = false,
        Action? callback = null)
    {
        PlayAnimation(gameObject, clip, speed, destroy, callback);
        AudioService.PlayAudio(audio, speed, volume);
    }

    public static void StopAnimation(SceneObject gameObject) => gameObject.GetComponentInChildren<Animation>()?.Stop();

    public static bool IsPlaying(SceneObject gameObject, string clipName) =>
        gameObject.GetComponentInChildren<Animation>()?.IsPlayingState(clipName) == true;

    public static IEnumerator Destroy(SceneObject gameObject, float delay, Action? callback = null)
    {
        yield return Wait.Seconds(delay);
        try
        {
            callback?.Invoke();
        }
        finally
        {
            EngineObject.Destroy(gameObject);
        }
    }

    public static IEnumerator CallbackWithDelay(float delay, Action? callback = null) => VnRoutineHelper.WaitThenCallback(delay, callback);

    /// <summary>Returns the seconds that the clip takes, or 0 when there is no such clip.</summary>
    private static float StartClip(SceneObject gameObject, string? clipName, float speed)
    {
        if (string.IsNullOrEmpty(clipName)) return 0;
        if (gameObject.GetComponentInChildren<Animation>() is not { } animation) return 0;
        if (animation[clipName] is not { } state) return 0;
        // The property Clip tells which clip plays again when the object is hidden and shown again.
        animation.Clip = state.Clip;
        animation.Play(state, speed);
        return PlayTime.At(speed, state.Length);
    }
}
