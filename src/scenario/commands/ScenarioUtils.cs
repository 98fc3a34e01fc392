/*
 * Forwards playback to Audio and Anim, and keeps its two settings as texts in the variables that
 * all scripts share, so a script and C# code change the same value. The settings outlast a scene
 * change.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>Plays animations and sounds, and holds the settings that scripts make for them.</summary>
public static class ScenarioUtils
{
    /// <summary>
    /// Stored under "[animspeed]"; a missing or unreadable text gives 1, which leaves speeds
    /// unchanged.
    /// </summary>
    public static float AnimSpeed
    {
        get => ScenarioPlayer.GetFloatVar("animspeed", 1, brackets: true);
        set => ScenarioPlayer.SetFloatVar("animspeed", value, brackets: true);
    }

    /// <summary>With a negative time, a voice does not fade out when the next voice starts.</summary>
    public static float VoiceFadeTime
    {
        get => ScenarioPlayer.GetFloatVar("voicefadetime", 0.25f, brackets: true);
        set => ScenarioPlayer.SetFloatVar("voicefadetime", value, brackets: true);
    }

    /// <summary>
    /// AnimSpeed is not applied here, so a caller that wants it must multiply it in, as Stage_Sound
    /// does.
    /// </summary>
    public static AudioController.Sound? PlaySound(
        string? clip_path, float volume = 1, float speed = 1, bool speed_is_time = false, bool loop = false, float? time_start = null,
        string? group_name = null) => Audio.PlaySound(clip_path, volume, speed, speed_is_time, loop, time_start, group_name);

    public static AudioController.Sound? PlaySound(
        AudioClip? clip, float volume = 1, float speed = 1, bool speed_is_time = false, bool loop = false, float? time_start = null,
        string? group_name = null) => Audio.PlaySound(clip, volume, speed, speed_is_time, loop, time_start, group_name);

    public static AnimBasic? PlayWithSound(
        SceneObject? obj, string? anim_name, float anim_speed = 1, bool speed_is_time = false, WrapMode wrap_mode = WrapMode.Default,
        float sound_volume = 1, bool unhide = false, float? time_start = null)
    {
        // A duration must stay as given: with AnimSpeed 2, speed 1.5 becomes 3, but a time of 1.5
        // stays 1.5.
        if (!speed_is_time) anim_speed *= AnimSpeed;
        var anim = Anim.PlayWithSound(obj, anim_name, anim_speed, speed_is_time, wrap_mode, sound_volume, time_start);
        // Without an animation, the object's components are left as they were.
        if (anim != null && unhide) ObjectUtils.EnableAllComponents(obj!, true);
        return anim;
    }
}
