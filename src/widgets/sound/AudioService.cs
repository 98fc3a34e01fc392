using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Plays sounds without the groups of the <see cref="AudioController"/>. Each sound has an object in the scene, which is destroyed when the
/// clip has ended. The volumes that the user has chosen only apply to clips that <see cref="AudioMixerGroupSettings"/> lists.
/// </summary>
public sealed class AudioService : PersistentService<AudioService>
{
    private static readonly Dictionary<string, AudioSource> sources = [];

    static AudioService() => Statics.OnReset(sources.Clear);

    /// <summary>The path is the full asset path. If there is no such clip, the result is null.</summary>
    public static AudioSource? PlayAudio(string clipPath, float speed = 1, float volume = 1, bool loop = false) =>
        PlayAudio(Assets.Load<AudioClip>(clipPath), speed, volume, loop);

    public static AudioSource? PlayAudio(AudioClip? clip, float speed = 1, float volume = 1, bool loop = false)
    {
        if (!clip) return null;
        var source = new SceneObject("audio:" + clip.Name).AddComponent<AudioSource>(s => s.PlayOnEnable = false);
        source.Clip = clip;
        source.Pitch = speed;
        source.Volume = volume;
        source.Loop = loop;
        if (AudioMixerGroupSettings.instance.GetAudioMixerGroupName(clip) is { } group)
            source.Group = VornAudioMixer.GetGroup(group);
        source.Play();
        if (!loop) Instance.StartRoutine(AnimationService.Destroy(source.SceneObject, PlayTime.At(speed, clip.Length)));
        return source;
    }

    /// <summary>
    /// The path starts below "Sounds/". The path for <see cref="PlayAudio(string, float, float, bool)"/> is the full asset path.
    /// </summary>
    public static void DelayedPlayAudio(float delay, string clipPath, float speed = 1, float volume = 1, bool loop = false) =>
        DelayedPlayAudio(delay, Assets.Load<AudioClip>("Sounds/" + clipPath), speed, volume, loop);

    public static void DelayedPlayAudio(float delay, AudioClip? clip, float speed = 1, float volume = 1, bool loop = false) =>
        Instance.StartRoutine(PlayAudioAsync(delay, clip, speed, volume, loop));

    /// <summary>Only registered sources can be stopped by <see cref="StopAudio"/>.</summary>
    public static void RegisterAudioSource(string clipPath, AudioSource source) => sources[clipPath] = source;

    /// <summary>Destroys the source, but not the object on which the source sits.</summary>
    public static void StopAudio(string clipPath)
    {
        if (!sources.Remove(clipPath, out var source) || !source) return;
        source.Stop();
        Destroy(source);
    }

    private static IEnumerator PlayAudioAsync(float delay, AudioClip? clip, float speed, float volume, bool loop)
    {
        yield return Wait.Seconds(delay);
        PlayAudio(clip, speed, volume, loop);
    }
}
