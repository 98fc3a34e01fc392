using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// One clip of an <see cref="Animation"/>. If the component has no clip of this name, the clip is loaded from the assets.
/// </summary>
public sealed class AnimOld : AnimBasic
{
    private readonly Animation animation;

    /// <summary>Null only when no clip was found; <see cref="AnimBasic.Create"/> then drops this object.</summary>
    private readonly AnimationState state = null!;

    public AnimOld(Animation animation, string? anim_name)
    {
        this.animation = animation;
        anim_was_specified = !string.IsNullOrEmpty(anim_name);
        var found = anim_was_specified ? Named(anim_name!) : animation.FirstOrDefault(s => s.Playing);
        if (found == null) return;
        state = found;
        this.anim_name = found.Name;
    }

    public override float length => state.Length;
    public override float speed { get => state.Speed; set => state.Speed = value; }
    public override float normalizedSpeed { get => length > 0 ? speed / length : 0; set => speed = value * length; }
    public override float time { get => state.Time; set => state.Time = value; }
    public override float normalizedTime { get => state.NormalizedTime; set => state.NormalizedTime = value; }
    public override Clip clip => state.Clip;

    /// <summary>True while any clip of the component plays, not only this clip, for old scenes.</summary>
    public override bool isPlaying => animation.IsPlaying;

    /// <summary>Counts all clips of the component, like <see cref="isPlaying"/>.</summary>
    public override bool isEndless => animation.Any(static other => other.Playing && other.IsEndless);

    public override WrapMode wrapMode
    {
        get => state.Wrap;
        set
        {
            // In a loop, the time grows past the length of the clip. A clip that then plays only once would jump to its end.
            var timeInClip = WrapAnimTime();
            state.Wrap = value;
            time = timeInClip;
        }
    }

    protected override Component Component => animation;

    public override void Play(float anim_speed = 1, bool speed_is_time = false) =>
        animation.Play(state, ClipSpeed(anim_speed, speed_is_time));

    public override void Stop() => animation.Stop(anim_name);

    public override void Update()
    {
        // Sample() poses the object from enabled clips only, so this clip is enabled for the duration of the call.
        var wasEnabled = state.Enabled;
        state.Enabled = true;
        animation.Sample();
        state.Enabled = wasEnabled;
    }

    private AnimationState? Named(string name) => animation[name] ?? Fetch(name);

    private AnimationState? Fetch(string name)
    {
        var clip = Assets.Load<Clip>("Animation/" + name) ?? Assets.Load<Clip>("Animations/" + name);
        if (clip == null) return null;
        animation.AddClip(clip, name);
        return animation[name];
    }
}
