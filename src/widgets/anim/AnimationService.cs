using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The platform shell's own player of clips: on the first <see cref="Animation"/> of an object or below it, with a call at the clip's end.
/// </summary>
public sealed class AnimationService : PersistentService<AnimationService>
{
    /// <summary>
    /// The callback runs at the clip's end, and then the object is destroyed if asked. Without such a clip both happen in the next frame.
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

    /// <summary>The sound is the resource whose full path is the clip's name.</summary>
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

    /// <summary>Runs as a routine, like <see cref="CallbackWithDelay"/>.</summary>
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

    /// <summary>Answers the seconds that the clip takes; 0 when there is no such clip.</summary>
    private static float StartClip(SceneObject gameObject, string? clipName, float speed)
    {
        if (string.IsNullOrEmpty(clipName)) return 0;
        if (gameObject.GetComponentInChildren<Animation>() is not { } animation) return 0;
        if (animation[clipName] is not { } state) return 0;
        animation.Clip = state.Clip;
        animation.Play(state, speed);
        return PlayTime.At(speed, state.Length);
    }
}
