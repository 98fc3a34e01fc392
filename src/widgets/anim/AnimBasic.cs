using System.Diagnostics.CodeAnalysis;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// One named animation of an object, whether its <see cref="Animation"/> or its <see cref="Animator"/> plays it. Times are seconds.
/// </summary>
public abstract class AnimBasic
{
    /// <summary>It is false when the name was taken from what plays.</summary>
    public bool anim_was_specified { get; protected init; }

    /// <summary>It is empty when there is no such animation.</summary>
    public string anim_name { get; protected set; } = "";

    public abstract float length { get; }
    public abstract float speed { get; set; }

    /// <summary>The speed in clip lengths per second.</summary>
    public abstract float normalizedSpeed { get; set; }
    public abstract float time { get; set; }
    public abstract float normalizedTime { get; set; }

    /// <summary>A change keeps the pose: the time is folded into the clip first.</summary>
    public abstract WrapMode wrapMode { get; set; }
    public abstract Clip? clip { get; }
    public abstract bool isPlaying { get; }

    /// <summary>
    /// With <paramref name="speed_is_time"/> the speed counts clip lengths per second, and not seconds as in <see cref="Anim"/>. A negative
    /// speed starts at the end.
    /// </summary>
    public abstract void Play(float anim_speed = 1, bool speed_is_time = false);
    public abstract void Stop();

    /// <summary>Shows the pose of the present time at once.</summary>
    public abstract void Update();

    public Transform transform => Component.Transform;
    public SceneObject gameObject => Component.SceneObject;
    public bool enabled { get => Component.Enabled; set => Component.Enabled = value; }
    public bool isActive => Component && gameObject.ActiveInHierarchy && enabled;

    protected abstract Component Component { get; }

    /// <summary>
    /// An empty name means what plays now. The result is null when there is no such animation; but whether an <see cref="Animator"/> has a
    /// state is only found out when it is played.
    /// </summary>
    public static AnimBasic? Create([NotNullWhen(true)] SceneObject? obj, string? anim_name)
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

    /// <summary>The present time as a place in the clip.</summary>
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
