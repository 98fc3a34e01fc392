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

    /// <summary>The state begins with the mode of its clip. With Default, the <see cref="Animation"/> decides.</summary>
    public WrapMode Wrap { get; set; }

    /// <summary>Only an enabled state runs on and moves the object.</summary>
    public bool Enabled { get; set; }
    public bool Playing => Enabled;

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
        if (!Enabled) run.FindObjectsAgain();
        Enabled = true;
    }

    internal void Show() => run.Show(EffectiveWrap);

    internal void Advance(float seconds)
    {
        var wrap = EffectiveWrap;
        var to = run.Time + seconds * Speed;
        var isAtEnd = Speed < 0 ? to <= Wrapping.Epsilon : to >= Length - Wrapping.Epsilon;
        var isOver = isAtEnd && wrap == WrapMode.Once;
        if (isOver) Finish();
        else run.MoveTo(to, wrap);
    }

    /// <summary>The time at which the clip is over.</summary>
    private float End => Speed < 0 ? 0 : Length;

    private void Finish()
    {
        // The state is disabled before MoveTo raises the last events of the clip, because an event may start the clip again.
        Enabled = false;
        run.MoveTo(End, WrapMode.Once);
        // The clip is rewound, unless an event has set another time or has turned the clip around.
        if (run.Time == End) run.Time = 0;
    }
}
