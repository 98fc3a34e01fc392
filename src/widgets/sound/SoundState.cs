using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Stores the volumes that the user has chosen for music and effects, from 0 to 1. Each volume is set twice: for the sound group of the
/// <see cref="AudioController"/>, and in the mixer. The mixer is also needed for sounds that belong to no sound group.
/// </summary>
public sealed class SoundState
{
    private const string MusicKey = "SoundState MusicVolume", SoundKey = "SoundState SoundVolume";
    private const string MusicLevel = "MusicVolume", SoundLevel = "SoundVolume", MenuLevel = "MenuVolume";
    private const float SecondsUntilRepeat = 0.1f;

    public event EventHandler<float>? OnMusicVolumeChange;
    public event EventHandler<float>? OnSoundVolumeChange;

    public SoundState()
    {
        // The volumes are set at once, so that a muted game starts in silence.
        UpdateSoundState();
        // They are set again a moment later, because the first scene may have changed the levels while it started.
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(SecondsUntilRepeat, UpdateSoundState));
    }

    public float MusicVolume
    {
        get => Stored(MusicKey);
        set
        {
            var volume = Store(MusicKey, value);
            UpdateSoundState();
            OnMusicVolumeChange.Raise(this, volume);
        }
    }

    public float SoundVolume
    {
        get => Stored(SoundKey);
        set
        {
            var volume = Store(SoundKey, value);
            UpdateSoundState();
            OnSoundVolumeChange.Raise(this, volume);
        }
    }

    /// <summary>The level of the music in decibels, or 0 if there is no mixer.</summary>
    public float MusicMixerValue
    {
        get => VornAudioMixer.GetFloat(MusicLevel, out var level) ? level : 0;
        set => VornAudioMixer.SetFloat(MusicLevel, value);
    }

    /// <summary>The level of the effects in decibels, or 0 if there is no mixer.</summary>
    public float SoundMixerValue
    {
        get => VornAudioMixer.GetFloat(SoundLevel, out var level) ? level : 0;
        set => VornAudioMixer.SetFloat(SoundLevel, value);
    }

    /// <summary>Converts a volume from 0 to 1 to a level from −80 to 0 decibels.</summary>
    public static float ValueToMixerVolume(float value) => value * 80 - 80;

    public void UpdateSoundState()
    {
        // The class Audio sets the volumes of the sound groups.
        Audio.MusicVolume = MusicVolume;
        Audio.SoundVolume = SoundVolume;
        MusicMixerValue = ValueToMixerVolume(MusicVolume);
        SoundMixerValue = ValueToMixerVolume(SoundVolume);
        // The clicks in menus are as loud as the effects. They have a level of their own, because an open menu mutes the effects but not
        // the clicks.
        VornAudioMixer.SetFloat(MenuLevel, ValueToMixerVolume(SoundVolume));
    }

    /// <summary>Ten steps of 0.1 down from 1 end slightly below 0, because of rounding. They must lead to silence.</summary>
    private static float Store(string key, float value)
    {
        var volume = Math.Clamp(value, 0, 1);
        Settings.SetFloat(key, volume);
        return volume;
    }

    /// <summary>If the stored volume is missing or not a number, the result is full volume.</summary>
    private static float Stored(string key)
    {
        var volume = Settings.GetFloat(key, 1);
        return float.IsNaN(volume) ? 1 : Math.Clamp(volume, 0, 1);
    }
}
