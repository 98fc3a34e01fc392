using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>A sound that plays in a loop all the time. Only its volume changes. All strokes share one sound of each kind.</summary>
public abstract class BaseAudio
{
    /// <summary>The volume that FadeOut takes away in a second.</summary>
    private const float FadeSpeed = 2;

    private static Dictionary<Type, BaseAudio>? audios;
    private readonly float maxVolume;
    private AudioSource source;

    static BaseAudio() => Statics.OnReset(() =>
    {
        audios = null;
        LastUsedSettings = null;
        LastTouched = null;
    });

    protected BaseAudio(RenderedBackgroundSettings settings, float maxVolume)
    {
        source = CreateObject(GetType().Name, GetClip(settings));
        this.maxVolume = maxVolume;
    }

    public static RenderedBackgroundSettings? LastUsedSettings { get; private set; }

    /// <summary>The letter on which a finger has landed or moved last.</summary>
    public static DrawingCharacter? LastTouched { get; set; }

    /// <summary>The first call makes all sounds from its settings. The settings of later calls are ignored.</summary>
    public static T GetAudio<T>(RenderedBackgroundSettings settings) where T : BaseAudio
    {
        if (audios == null) InitializeTypes(settings);
        return (T)audios![typeof(T)];
    }

    public static void InitializeTypes(RenderedBackgroundSettings settings)
    {
        LastUsedSettings = settings;
        BaseAudio[] all = [new DrawingAudio(settings), new EraseAudio(settings), new BadAudio(settings)];
        audios = all.ToDictionary(audio => audio.GetType());
    }

    public static AudioSource CreateObject(string name, AudioClip? clip)
    {
        var source = new SceneObject(name).AddComponent<AudioSource>();
        source.Clip = clip;
        source.Volume = 0;
        source.Loop = true;
        source.Group = VornAudioMixer.GetGroup(Audio.GroupName_Sound);
        source.Play();
        return source;
    }

    public void SetVolume(float volume) => CheckSource().Volume = Mathf.Clamp01(MathF.Min(volume, maxVolume));

    public void AddVolume(float more) => SetVolume(CheckSource().Volume + more);

    public void SubstractVolume(float less) => AddVolume(-less);

    /// <summary>Returns the source of the sound. If a change of scene has destroyed the source, a new source is made.</summary>
    public AudioSource CheckSource()
    {
        if (!source) source = CreateObject(GetType().Name, GetClip(LastUsedSettings!));
        return source;
    }

    /// <summary>Fades the sound out, in a routine of the runner.</summary>
    public void Mute(Component runner, bool destroy = false) => runner.StartRoutine(FadeOut(destroy));

    public void Silence()
    {
        if (source) source.Volume = 0;
    }

    public void Destroy()
    {
        if (source) EngineObject.Destroy(source.SceneObject);
    }

    protected abstract AudioClip? GetClip(RenderedBackgroundSettings settings);

    private IEnumerator FadeOut(bool destroy)
    {
        var left = maxVolume;
        while (source && source.Volume > 0)
        {
            // The sound swells again, because a finger has begun the next stroke.
            if (source.Volume > left) yield break;
            SubstractVolume(FadeSpeed * Time.Delta);
            left = source.Volume;
            yield return null;
        }
        if (destroy) Destroy();
    }
}

public sealed class DrawingAudio(RenderedBackgroundSettings look) : BaseAudio(look, look.audioDrawVolume)
{
    protected override AudioClip? GetClip(RenderedBackgroundSettings settings) => settings.drawSound;
}

public sealed class EraseAudio(RenderedBackgroundSettings look) : BaseAudio(look, look.audioEraceVolume)
{
    protected override AudioClip? GetClip(RenderedBackgroundSettings settings) => settings.eraseSound;
}

/// <summary>Warns when the finger moves away from the stroke.</summary>
public sealed class BadAudio(RenderedBackgroundSettings look) : BaseAudio(look, look.audioErrorVolume)
{
    protected override AudioClip? GetClip(RenderedBackgroundSettings settings) => settings.badSound;
}
