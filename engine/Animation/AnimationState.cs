namespace Kelvo.Engine;

/// <summary>How one clip stands on an <see cref="Animation"/>.</summary>
public sealed class AnimationState
{
    private readonly Animation animation;
    private Pose? pose;
    private double time;
    private bool atStart = true;

    internal AnimationState(Animation animation, string name, Clip clip) => (this.animation, Name, Clip, Wrap) = (animation, name, clip, clip.Wrap);

    public string Name { get; }
    public Clip Clip { get; }
    public float Length => Clip.Length;

    /// <summary>Grows past the length in loops.</summary>
    public float Time
    {
        get => (float)time;
        set => (time, atStart) = (value, true);
    }

    public float NormalizedTime { get => Length > 0 ? Time / Length : 0; set => Time = value * Length; }

    /// <summary>Negative runs backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Default means the component's, and without that once.</summary>
    public WrapMode Wrap { get; set; }

    /// <summary>Takes part in the pose and runs on.</summary>
    public bool Enabled { get; set; }
    public bool Playing => Enabled;

    private WrapMode Effective => Wrap != WrapMode.Default ? Wrap : animation.Wrap != WrapMode.Default ? animation.Wrap : WrapMode.Once;

    internal void Bind()
    {
        if (pose is { Stale: true }) pose = null;
    }

    internal void Show() => (pose ??= new(Clip, animation.SceneObject)).Show((float)Effective.Fold(time, Length));

    internal void Advance(float seconds)
    {
        var (from, fresh) = (time, atStart);
        (time, atStart) = (time + seconds * Speed, false);
        var over = Effective == WrapMode.Once && (Speed < 0 ? time <= 0 : time >= Length - 1e-4);
        if (over) time = Speed < 0 ? 0 : Length;
        Show();
        var to = time;
        // A finished one keeps its last pose, yet stands at its start again.
        if (over) (Enabled, time, atStart) = (false, 0, true);
        if (Clip.Events.Count > 0) RaiseEvents(from, to, fresh);
    }

    /// <summary>Those between two times, in the order in which they were passed.</summary>
    private void RaiseEvents(double from, double to, bool fresh)
    {
        double length = Length;
        if (length <= 0 || from == to && !fresh) return;
        var wrap = Effective;
        var repeats = wrap is WrapMode.Loop or WrapMode.PingPong;
        var (low, high) = from <= to ? (from, to) : (to, from);
        var (first, last) = repeats ? ((int)Math.Floor(low / length), (int)Math.Floor(high / length)) : (0, 0);
        var way = from <= to ? 1 : -1;
        for (var round = way > 0 ? first : last; round >= first && round <= last; round += way)
        {
            var mirrored = wrap == WrapMode.PingPong && round % 2 != 0;
            var forward = way > 0 != mirrored;
            for (var i = forward ? 0 : Clip.Events.Count - 1; i >= 0 && i < Clip.Events.Count; i += forward ? 1 : -1)
            {
                var call = Clip.Events[i];
                var at = round * length + (mirrored ? length - call.At : call.At);
                var passed = way > 0 ? at > from && at <= to : at < from && at >= to;
                if (passed || fresh && at == from) animation.Raise(call);
            }
        }
    }
}
