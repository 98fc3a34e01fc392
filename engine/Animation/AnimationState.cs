namespace Kelvo.Engine;

/// <summary>The playing state of one clip on an <see cref="Animation"/>.</summary>
public sealed class AnimationState
{
    private readonly Animation animation;
    private readonly ClipRun run;

    internal AnimationState(Animation animation, string name, Clip clip)
    {
        this.animation = animation;
        run = new(clip, animation.SceneObject);
        Name = name;
        Wrap = clip.Wrap;
    }

    public string Name { get; }
    public Clip Clip => run.Clip;
    public float Length => Clip.Length;

    /// <summary>When the clip loops, the time keeps growing beyond the length of the clip.</summary>
    public float Time { get => (float)run.Time; set => run.Time = value; }
    public float NormalizedTime { get => Length > 0 ? Time / Length : 0; set => Time = value * Length; }

    /// <summary>A negative speed plays the clip backwards.</summary>
    public float Speed { get; set; } = 1;
    private bool IsBackwards => Speed < 0;

    /// <summary>The state begins with the mode of its clip. With Default, the <see cref="Animation"/> decides.</summary>
    public WrapMode Wrap { get; set; }

    /// <summary>Whether the clip plays on, or is held at its end, until other code stops it.</summary>
    public bool IsEndless => EffectiveWrap != WrapMode.Once;

    /// <summary>Only an enabled state runs on and moves the object.</summary>
    public bool Enabled { get; set; }
    public bool Playing => Enabled;

    /// <summary>
    /// With ClampForever, a clip stays enabled at its end while its time runs on. Code may have changed the mode to Once since then.
    /// </summary>
    private bool IsHeldAtAnEnd
    {
        get
        {
            var repeats = EffectiveWrap is WrapMode.Loop or WrapMode.PingPong;
            var isBetweenEnds = Time > 0 && Time < Length;
            return Enabled && !repeats && !isBetweenEnds;
        }
    }

    private WrapMode EffectiveWrap
    {
        get
        {
            if (Wrap != WrapMode.Default) return Wrap;
            if (animation.Wrap != WrapMode.Default) return animation.Wrap;
            // Code may have set the state to Default although its clip has a mode.
            return Clip.Wrap != WrapMode.Default ? Clip.Wrap : WrapMode.Once;
        }
    }

    internal void Start()
    {
        var beginsAnew = IsHeldAtAnEnd && Speed != 0;
        if (beginsAnew) run.Time = IsBackwards ? Length : 0;
        if (beginsAnew || !Enabled) run.FindObjectsAgain();
        Enabled = true;
    }

    internal void Stop()
    {
        Enabled = false;
        run.Rewind();
    }

    internal void Show() => run.Show(EffectiveWrap);

    internal void Advance(float gameSeconds)
    {
        var seconds = Clip.RealTime ? Engine.Time.UnscaledDelta : gameSeconds;
        var wrap = EffectiveWrap;
        var to = run.Time + seconds * Speed;
        var isAtEnd = IsBackwards ? to <= Wrapping.Epsilon : to >= Length - Wrapping.Epsilon;
        var isOver = isAtEnd && wrap == WrapMode.Once;
        if (isOver) Finish();
        else run.MoveTo(to, wrap);
    }

    private void Finish()
    {
        var wasBackwards = IsBackwards;
        var end = wasBackwards ? 0 : Length;

        // The state is disabled before MoveTo raises the last events of the clip, because an event may start the clip again.
        Enabled = false;
        run.MoveTo(end, WrapMode.Once);

        // An event may have set another time, or may have turned the clip around, so that the clip can run back from the end that it has
        // reached. Otherwise the clip is rewound.
        var hasNewTime = run.Time != end;
        var isTurnedAround = IsBackwards != wasBackwards;
        if (!hasNewTime && !isTurnedAround) run.Rewind();
    }
}
