using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>The usual way to play a sound. If the clip is missing, the result is null.</summary>
public static class Audio
{
    public static readonly string GroupName_Sound = "sfx";
    public static readonly string GroupName_Voice = "voice_main";
    public static readonly string GroupName_Music = "music";

    private const string Folder = "Sounds/";

    public static float SoundVolume
    {
        get => AudioController.GetGroup(GroupName_Sound).volume;
        set => AudioController.GetGroup(GroupName_Sound).volume = value;
    }

    public static float VoiceVolume
    {
        get => AudioController.GetGroup(GroupName_Voice).volume;
        set => AudioController.GetGroup(GroupName_Voice).volume = value;
    }

    public static float MusicVolume
    {
        get => AudioController.GetGroup(GroupName_Music).volume;
        set => AudioController.GetGroup(GroupName_Music).volume = value;
    }

    /// <summary>Finds the sound by its path below "Sounds/".</summary>
    public static AudioController.Sound? PlaySound(
        string? clip_path, float volume = 1, float speed = 1, bool speed_is_time = false, bool loop = false, float? time_start = null,
        string? group_name = null) =>
        PlaySound(Assets.Load<AudioClip>(Folder + clip_path), volume, speed, speed_is_time, loop, time_start, group_name);

    /// <summary>
    /// A higher <paramref name="speed"/> also raises the pitch. With <paramref name="speed_is_time"/>, the speed is not a factor, but the
    /// seconds that the clip takes.
    /// </summary>
    public static AudioController.Sound? PlaySound(
        AudioClip? clip, float volume = 1, float speed = 1, bool speed_is_time = false, bool loop = false, float? time_start = null,
        string? group_name = null)
    {
        if (!clip) return null;
        if (speed_is_time) speed = PlayTime.SpeedFor(speed, clip.Length);
        var sound = AudioController.Play(string.IsNullOrEmpty(group_name) ? GroupName_Sound : group_name, clip, speed, loop);
        if (sound == null) return null;
        if (time_start is { } start) sound.time = start;
        sound.volume = volume;
        return sound;
    }

    public static AudioController.Sound? FindSound(AudioClip clip) => AudioController.Find(clip).FirstOrDefault();

    public static AudioController.Sound? FindSound(string clip_name) => AudioController.Find(clip_name).FirstOrDefault();

    public static void AbortSound(AudioClip clip) => Abort(AudioController.Find(clip));

    public static void AbortSound(string clip_name) => Abort(AudioController.Find(clip_name));

    /// <summary>Sounds with <see cref="AudioController.Sound.dontDestroy"/> play on.</summary>
    public static void AbortAllSounds() => AudioController.StopAll();

    private static void Abort(IEnumerable<AudioController.Sound> sounds)
    {
        foreach (var sound in sounds) sound.Destroy();
    }
}
