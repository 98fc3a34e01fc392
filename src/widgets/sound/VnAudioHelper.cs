using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays the click of all buttons, and single clips, without the <see cref="AudioController"/>.</summary>
public static class VnAudioHelper
{
    public const string defAudioObjectName = AppConfig.AutoObjectPrefix + "AudioClick";

    private const string TemporaryPrefix = AppConfig.AutoObjectPrefix + "audio_", Group = "menus";

    /// <summary>The object of a clip is destroyed this many seconds after the end of the clip.</summary>
    private const float Rest = 0.2f;
    private static AudioSource? audioSourceClick;

    static VnAudioHelper() => Statics.OnReset(ResetAudioClick);

    /// <summary>
    /// Takes the source for clicks from the object with this name. If there is no such object, a new object is made, which stays when the
    /// scene changes. The result is false if the object has no <see cref="AudioSource"/>.
    /// </summary>
    public static bool _InitAudioClick(string audioObjectName = defAudioObjectName, string audioClip = "")
    {
        if (Search.Find(audioObjectName) is { } present) return TakeSource(present);
        var home = new SceneObject(audioObjectName);
        Scenes.Keep(home);
        audioSourceClick = AddSource(home);
        audioSourceClick.Clip = Assets.Load<AudioClip>(audioClip == "" ? AppSettings.instance.ui.uriClick : audioClip);
        return true;
    }

    public static bool InitAudioClick(SceneObject? audioObject = null) => audioObject ? TakeSource(audioObject) : _InitAudioClick();

    /// <summary>Forgets the source for clicks. The next click searches for a source again.</summary>
    public static void ResetAudioClick() => audioSourceClick = null;

    /// <summary>
    /// If the previous click still sounds, it is cut short. <paramref name="audioObject"/> is only used if there is no source for clicks
    /// yet.
    /// </summary>
    public static void Click(float volume = 1, SceneObject? audioObject = null)
    {
        if (!audioSourceClick && !InitAudioClick(audioObject)) return;
        audioSourceClick!.Volume = volume;
        audioSourceClick.Play();
    }

    /// <summary>
    /// Plays the clip on <paramref name="audioObject"/>, or on a new object below the main camera. If there is neither an object nor a
    /// camera, the result is null. With <paramref name="autoDestroy"/>, the object is destroyed after the clip has played once, even if the
    /// caller has given it or the clip is looped.
    /// </summary>
    /// <param name="maxDistance">Has no effect, because all sound is 2D.</param>
    public static AudioSource? Play(
        AudioClip? clip, float volume = 1, bool loop = false, float speed = 1, bool autoDestroy = true, SceneObject? audioObject = null,
        float maxDistance = 1_000_000)
    {
        if (!clip) return null;
        var home = audioObject ? audioObject : UnderCamera(TemporaryPrefix + clip.Name);
        if (home == null) return null;
        var source = home.GetComponent<AudioSource>() ?? AddSource(home);
        source.Clip = clip;
        source.Volume = volume;
        source.Loop = loop;
        source.Pitch = speed;
        if (autoDestroy) EngineObject.Destroy(home, PlayTime.At(speed, clip.Length) + Rest);
        source.Play();
        return source;
    }

    private static bool TakeSource(SceneObject home)
    {
        audioSourceClick = home.GetComponent<AudioSource>();
        return audioSourceClick;
    }

    private static SceneObject? UnderCamera(string name)
    {
        if (Camera.Main is not { } camera) return null;
        return camera.Transform.AddChild(name).SceneObject;
    }

    private static AudioSource AddSource(SceneObject home) =>
        home.AddComponent<AudioSource>(source =>
        {
            source.PlayOnEnable = false;
            // While a menu or a dialog is open, the sound effects are muted, but not the sounds of this mixer group.
            source.Group = VornAudioMixer.GetGroup(Group);
        });
}
