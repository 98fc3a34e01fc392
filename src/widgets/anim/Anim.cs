using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays an animation together with the sound of the same name.</summary>
public static class Anim
{
    /// <summary>The result is null when the object has no such animation; then there is no sound either.</summary>
    public static AnimBasic? PlayWithSound(
        SceneObject? obj, string? anim_name, float anim_speed = 1, bool speed_is_time = false, WrapMode wrap_mode = WrapMode.Default,
        float sound_volume = 1, float? time_start = null, bool align_sound = true) =>
        PlayWithSound(out _, obj, anim_name, anim_speed, speed_is_time, wrap_mode, sound_volume, time_start, align_sound);

    /// <summary>
    /// The speed is the seconds that the animation takes with <paramref name="speed_is_time"/>. An aligned sound is stretched, so that both
    /// end together.
    /// </summary>
    public static AnimBasic? PlayWithSound(
        out AudioController.Sound? sound, SceneObject? obj, string? anim_name, float anim_speed = 1, bool speed_is_time = false,
        WrapMode wrap_mode = WrapMode.Default, float sound_volume = 1, float? time_start = null, bool align_sound = true)
    {
        sound = null;
        if (AnimBasic.Create(obj, anim_name) is not { } anim) return null;
        anim.enabled = true;
        anim.wrapMode = wrap_mode;
        if (speed_is_time && anim_speed != 0) anim.Play(1 / anim_speed, speed_is_time: true);
        else anim.Play(speed_is_time ? 1 : anim_speed);
        if (time_start is { } start) anim.time = start;
        var seconds = speed_is_time || anim_speed == 0 ? anim_speed : anim.length / anim_speed;
        sound = Audio.PlaySound(anim_name, sound_volume, align_sound ? seconds : 1, align_sound, wrap_mode == WrapMode.Loop);
        return anim;
    }

    /// <summary>Shows the object as it is at that moment of the animation.</summary>
    public static void SetAnimTime(SceneObject? obj, string? anim_name, float time, bool is_normalized = true)
    {
        if (AnimBasic.Create(obj, anim_name) is not { } anim) return;
        if (is_normalized) anim.normalizedTime = time;
        else anim.time = time;
        anim.Update();
    }
}
