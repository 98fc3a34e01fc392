using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// One named animation of an object, whether its <see cref="Animation"/> or its <see cref="Animator"/> plays it. Times are seconds.
/// </summary>
public abstract class AnimBasic
{
    /// <summary>False when the caller gave no name, and the animation that was playing was taken instead.</summary>
    public bool anim_was_specified { get; protected init; }

    /// <summary>Empty when the animation was not found.</summary>
    public string anim_name { get; protected set; } = "";

    public abstract float length { get; }
    public abstract float speed { get; set; }

    /// <summary>The speed in clip lengths per second.</summary>
    public abstract float normalizedSpeed { get; set; }
    public abstract float time { get; set; }
    public abstract float normalizedTime { get; set; }

    /// <summary>
    /// When the mode changes, the object keeps its pose. For example, a clip of 2 seconds has played in a loop for 5 seconds, and shows its
    /// pose at 1 second. Then a new mode sets <see cref="time"/> from 5 to 1.
    /// </summary>
    public abstract WrapMode wrapMode { get; set; }
    public abstract Clip? clip { get; }
    public abstract bool isPlaying { get; }

    /// <summary>Whether <see cref="isPlaying"/> stays true until other code stops the animation.</summary>
    public abstract bool isEndless { get; }

    /// <summary>
    /// With <paramref name="speed_is_time"/>, <paramref name="anim_speed"/> tells how many times the clip plays in a second, so 2 plays it
    /// in half a second. With a negative speed the animation plays backwards from its end.
    /// </summary>
    public abstract void Play(float anim_speed = 1, bool speed_is_time = false);
    public abstract void Stop();

    /// <summary>Poses the object for the present <see cref="time"/> at once, without waiting for the next frame.</summary>
    public abstract void Update();

    public Transform transform => Component.Transform;
    public SceneObject gameObject => Component.SceneObject;
    public bool enabled { get => Component.Enabled; set => Component.Enabled = value; }
    public bool isActive => Component && gameObject.ActiveInHierarchy && enabled;

    protected abstract Component Component { get; }

    /// <summary>
    /// Without a name, the animation that plays now is taken. The result is null when there is no such animation. An <see cref="Animator"/>
    /// is not asked whether it has a state of this name: if the state is missing, <see cref="Play"/> reports the error.
    /// </summary>
    public static AnimBasic? Create(SceneObject? obj, string? anim_name)
    {
        if (!obj)
        {
            EngineConsole.Error($"Attempt to get \"{anim_name}\" animation state of null object");
            return null;
        }
        AnimBasic? anim = null;
        if (obj.GetComponent<Animation>() is { } animation) anim = new AnimOld(animation, anim_name);
        else if (obj.GetComponent<Animator>() is { } animator) anim = new AnimNew(animator, anim_name);
        if (anim == null && Game.DebugBuild)
            EngineConsole.Error($"anim {anim_name}: object {obj.Name} has no Animation or Animator component!", obj);
        return anim?.anim_name == "" ? null : anim;
    }

    /// <summary>Converts the parameters of <see cref="Play"/> to a factor for the clip's own speed.</summary>
    protected float ClipSpeed(float anim_speed, bool speed_is_time) => speed_is_time ? length * anim_speed : anim_speed;

    /// <summary>
    /// Gives the place in the clip, from 0 to <see cref="length"/>, that shows at the present time. In a loop, <see cref="time"/> itself
    /// grows past the length.
    /// </summary>
    public float WrapAnimTime()
    {
        if (length <= 0) return 0;
        var wrap = wrapMode == WrapMode.Default && clip is { } own ? own.Wrap : wrapMode;
        return wrap switch
        {
            WrapMode.PingPong => Mathf.PingPong(time, length),
            WrapMode.Loop => Mathf.Repeat(time, length),
            _ => Math.Clamp(time, 0, length),
        };
    }
}
