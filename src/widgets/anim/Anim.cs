using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Plays an animation together with the sound of the same name.</summary>
public static class Anim
{
    /// <summary>When nothing is found to animate, the result is null and no sound plays either.</summary>
    public static AnimBasic? PlayWithSound(
        SceneObject? obj, string? anim_name, float anim_speed = 1, bool speed_is_time = false, WrapMode wrap_mode = WrapMode.Default,
        float sound_volume = 1, float? time_start = null, bool align_sound = true) =>
        PlayWithSound(out _, obj, anim_name, anim_speed, speed_is_time, wrap_mode, sound_volume, time_start, align_sound);

    /// <summary>
    /// With <paramref name="speed_is_time"/>, <paramref name="anim_speed"/> is the seconds that the animation takes. With
    /// <paramref name="align_sound"/>, the sound plays faster or slower, so that it ends together with the animation.
    /// </summary>
    public static AnimBasic? PlayWithSound(
        out AudioController.Sound? sound, SceneObject? obj, string? anim_name, float anim_speed = 1, bool speed_is_time = false,
        WrapMode wrap_mode = WrapMode.Default, float sound_volume = 1, float? time_start = null, bool align_sound = true)
    {
        sound = null;
        if (AnimBasic.Create(obj, anim_name) is not { } anim) return null;
        anim.enabled = true;
        anim.wrapMode = wrap_mode;
        if (speed_is_time) PlayInSeconds(anim, anim_speed);
        else anim.Play(anim_speed);
        if (time_start is { } start) anim.time = start;
        var loop = wrap_mode == WrapMode.Loop;
        sound = align_sound
            ? Audio.PlaySound(anim_name, sound_volume, SecondsOf(anim, anim_speed, speed_is_time), speed_is_time: true, loop)
            : Audio.PlaySound(anim_name, sound_volume, loop: loop);
        return anim;
    }

    /// <summary>Shows the object as it looks at a moment of the animation. A normalized time runs from 0 to 1.</summary>
    public static void SetAnimTime(SceneObject? obj, string? anim_name, float time, bool is_normalized = true)
    {
        if (AnimBasic.Create(obj, anim_name) is not { } anim) return;
        if (is_normalized) anim.normalizedTime = time;
        else anim.time = time;
        anim.Update();
    }

    private static void PlayInSeconds(AnimBasic anim, float seconds)
    {
        // An animation cannot take 0 seconds, so with 0 it plays at its normal speed.
        if (seconds == 0)
        {
            anim.Play();
            return;
        }
        var playsPerSecond = 1 / seconds;
        // Despite its name, the flag speed_is_time tells AnimBasic.Play that it gets the number of plays per second.
        anim.Play(playsPerSecond, speed_is_time: true);
    }

    /// <summary>The seconds that the sound is to take. With 0 seconds the sound plays at its normal speed.</summary>
    private static float SecondsOf(AnimBasic anim, float anim_speed, bool speed_is_time)
    {
        if (speed_is_time) return anim_speed;
        return anim_speed == 0 ? 0 : anim.length / anim_speed;
    }
}
