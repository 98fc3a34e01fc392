using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The user's volumes for music and effects, 0 to 1, kept between runs. One instance, made when the game starts.
/// Each volume acts twice: on the sound group and on the mixer, which also reaches sounds outside the groups.
/// </summary>
public sealed class SoundState
{
    private const string MusicKey = "SoundState MusicVolume", SoundKey = "SoundState SoundVolume";
    private const string MusicLevel = "MusicVolume", SoundLevel = "SoundVolume", MenuLevel = "MenuVolume";
    private const float FirstUpdate = 0.1f;

    public event EventHandler<float>? OnMusicVolumeChange;
    public event EventHandler<float>? OnSoundVolumeChange;

    public SoundState()
    {
        // A silenced game must not begin with a noise, and the first scene may still change the levels while it starts.
        UpdateSoundState();
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(FirstUpdate, UpdateSoundState));
    }

    public float MusicVolume
    {
        get => Stored(MusicKey);
        set
        {
            Settings.SetFloat(MusicKey, value);
            UpdateSoundState();
            OnMusicVolumeChange.Raise(this, value);
        }
    }

    public float SoundVolume
    {
        get => Stored(SoundKey);
        set
        {
            Settings.SetFloat(SoundKey, value);
            UpdateSoundState();
            OnSoundVolumeChange.Raise(this, value);
        }
    }

    /// <summary>Decibels; 0 without a mixer.</summary>
    public float MusicMixerValue
    {
        get => VornAudioMixer.GetFloat(MusicLevel, out var level) ? level : 0;
        set => VornAudioMixer.SetFloat(MusicLevel, value);
    }

    public float SoundMixerValue
    {
        get => VornAudioMixer.GetFloat(SoundLevel, out var level) ? level : 0;
        set => VornAudioMixer.SetFloat(SoundLevel, value);
    }

    /// <summary>The level runs straight in decibels, from -80 to 0.</summary>
    public static float ValueToMixerVolume(float value) => value * 80 - 80;

    public void UpdateSoundState()
    {
        Audio.MusicVolume = MusicVolume;
        Audio.SoundVolume = SoundVolume;
        MusicMixerValue = ValueToMixerVolume(MusicVolume);
        SoundMixerValue = ValueToMixerVolume(SoundVolume);
        // The clicks of menus follow the effects, but have a level of their own: open menus silence the effects only.
        VornAudioMixer.SetFloat(MenuLevel, ValueToMixerVolume(SoundVolume));
    }

    /// <summary>A value outside the range counts as absent.</summary>
    private static float Stored(string key)
    {
        var volume = Settings.GetFloat(key, 1);
        return volume is >= 0 and <= 1 ? volume : 1;
    }
}
