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

    /// <summary>The time grows past the length in loops.</summary>
    public float Time { get => (float)run.Time; set => run.Time = value; }
    public float NormalizedTime { get => Length > 0 ? Time / Length : 0; set => Time = value * Length; }

    /// <summary>A negative speed runs backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>At first this is the clip's mode. Default stands for the component's mode.</summary>
    public WrapMode Wrap { get; set; }

    /// <summary>Takes part in the pose and runs on.</summary>
    public bool Enabled { get; set; }
    public bool Playing => Enabled;

    private WrapMode Effective
    {
        get
        {
            if (Wrap != WrapMode.Default) return Wrap;
            if (animation.Wrap != WrapMode.Default) return animation.Wrap;
            return Clip.Wrap != WrapMode.Default ? Clip.Wrap : WrapMode.Once;
        }
    }

    internal void Start()
    {
        if (!Enabled) run.Refresh();
        Enabled = true;
    }

    internal void Show()
    {
        run.Refresh();
        run.Show(Effective);
    }

    internal void Advance(float seconds)
    {
        var wrap = Effective;
        var to = run.Time + seconds * Speed;
        var isAtEnd = Speed < 0 ? to <= Wrapping.Epsilon : to >= Length - Wrapping.Epsilon;
        if (wrap != WrapMode.Once || !isAtEnd)
        {
            run.MoveTo(to, wrap);
            return;
        }
        // A finished clip keeps its last pose and is rewound, unless one of its last events has started it again.
        Enabled = false;
        run.MoveTo(Speed < 0 ? 0 : Length, wrap);
        if (!Enabled) run.Time = 0;
    }
}
