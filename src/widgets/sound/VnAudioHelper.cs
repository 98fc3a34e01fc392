using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>The click of all buttons, one at a time, and single clips outside the sound manager.</summary>
public static class VnAudioHelper
{
    public const string defAudioObjectName = AppConfig.AutoObjectPrefix + "AudioClick";

    private const string TemporaryPrefix = AppConfig.AutoObjectPrefix + "audio_", Group = "menus";
    private const float FarAway = 1_000_000, Rest = 0.2f;
    private static AudioSource? audioSourceClick;

    static VnAudioHelper() => Statics.OnReset(ResetAudioClick);

    /// <summary>Takes the object of that name as it is, or makes one that outlives scenes. The result is false without a source.</summary>
    public static bool _InitAudioClick(string audioObjectName = defAudioObjectName, string audioClip = "")
    {
        if (Search.Find(audioObjectName) is { } present) return InitAudioClick(present);
        var home = new SceneObject(audioObjectName);
        Scenes.Keep(home);
        audioSourceClick = AddSource(home, FarAway);
        audioSourceClick.Clip = Assets.Load<AudioClip>(audioClip == "" ? AppSettings.instance.ui.uriClick : audioClip);
        return true;
    }

    public static bool InitAudioClick(SceneObject? audioObject = null)
    {
        if (!audioObject) return _InitAudioClick();
        audioSourceClick = audioObject.GetComponent<AudioSource>();
        return audioSourceClick;
    }

    /// <summary>The next click looks for its source anew.</summary>
    public static void ResetAudioClick() => audioSourceClick = null;

    /// <summary>Cuts the last click short. The object counts only while there is no click source yet.</summary>
    public static void Click(float volume = 1, SceneObject? audioObject = null)
    {
        if (!audioSourceClick && !InitAudioClick(audioObject)) return;
        audioSourceClick!.Volume = volume;
        audioSourceClick.Play();
    }

    /// <summary>
    /// Plays on the given object, else on one of its own below the main camera; the result is null without either. With <paramref
    /// name="autoDestroy"/> that object, also the caller's, goes when the clip has played once.
    /// </summary>
    public static AudioSource? Play(
        AudioClip? clip, float volume = 1, bool loop = false, float speed = 1, bool autoDestroy = true, SceneObject? audioObject = null,
        float maxDistance = FarAway)
    {
        if (!clip) return null;
        var home = audioObject ? audioObject : UnderCamera(TemporaryPrefix + clip.Name);
        if (home == null) return null;
        var source = home.GetComponent<AudioSource>() ?? AddSource(home, maxDistance);
        source.Clip = clip;
        source.Volume = volume;
        source.Loop = loop;
        source.Pitch = speed;
        if (autoDestroy) EngineObject.Destroy(home, PlayTime.At(speed, clip.Length) + Rest);
        source.Play();
        return source;
    }

    private static SceneObject? UnderCamera(string name)
    {
        if (Camera.Main is not { } camera) return null;
        return camera.Transform.AddChild(name).SceneObject;
    }

    private static AudioSource AddSource(SceneObject home, float maxDistance) =>
        home.AddComponent<AudioSource>(source =>
        {
            source.PlayOnEnable = false;
            source.MaxDistance = maxDistance;
            // Menus are as loud as the effects, and can still be heard while a view mutes those.
            source.Group = VornAudioMixer.GetGroup(Group);
        });
}
