namespace Kelvo.Engine;

/// <summary>Plays clips on the bound object.</summary>
public sealed class ClipTrack : TimelineTrack<ClipItem>;

public sealed class ClipItem : TimelineItem
{
    private float length;
    public Clip? Clip;
    public float Speed = 1;

    /// <summary>The length in seconds. When no length is set, the clip plays once at its speed.</summary>
    [Authored]
    public override float Length
    {
        get
        {
            if (length > 0) return length;
            return Clip == null || Speed == 0 ? 0 : Clip.Length / MathF.Abs(Speed);
        }
        set => length = value;
    }

    public override TimelineBehaviour Create(TimelineDirector director) => new Run(this);

    private sealed class Run(ClipItem item) : TimelineBehaviour
    {
        private ClipRun? run;

        /// <summary>Each time the item becomes active, the clip starts again.</summary>
        public override void Play() => run = null;
        public override void BeginAgain() => run = null;

        public override void Frame(EngineObject? bound, float time)
        {
            if (item.Clip == null || bound is not SceneObject { Alive: true } o) return;
            var start = item.Speed < 0 ? item.Clip.Length : 0;
            // MoveTo raises the events between the old time and the new one, so a new run has to stand at the start first.
            run ??= new(item.Clip, o) { Time = start };
            run.MoveTo(start + time * item.Speed, item.Clip.Wrap);
        }
    }
}

/// <summary>The bound object is active during the items and hidden between them.</summary>
public sealed class ActivationTrack : TimelineTrack<ActivationItem>
{
    public override TimelineMixer CreateMixer() => new Switch();

    private sealed class Switch : TimelineMixer
    {
        public override void Frame(EngineObject? bound, float time)
        {
            // The end belongs to the item, so that the object stays active when the item and the timeline end together.
            if (bound is SceneObject { Alive: true } o)
                o.SetActive(Inputs.Any(i => Holds(i.Item!, time)));
        }

        /// <summary>An item without a length lasts until the end of the timeline.</summary>
        private static bool Holds(TimelineItem item, float time) =>
            time >= item.At && (item.Length == 0 || time <= item.At + item.Length);
    }
}

/// <summary>Only marks a time. The track's mixer shows and hides the object.</summary>
public sealed class ActivationItem : TimelineItem
{
    public override TimelineBehaviour Create(TimelineDirector director) => new Nothing();
    private sealed class Nothing : TimelineBehaviour;
}

/// <summary>Plays sounds; it needs no bound object.</summary>
public sealed class SoundTrack : TimelineTrack<SoundItem>;

public sealed class SoundItem : TimelineItem
{
    private float length;
    public AudioClip? Sound;
    public float Volume = 1;

    /// <summary>Without a group, the sound goes on when the player has switched the sounds off.</summary>
    public MixerGroup? Group;

    /// <summary>The length in seconds. When no length is set, the sound plays once.</summary>
    [Authored]
    public override float Length
    {
        get
        {
            if (length > 0) return length;
            return Sound?.Length ?? 0;
        }
        set => length = value;
    }

    public override TimelineBehaviour Create(TimelineDirector director) => new Run(this);

    private sealed class Run(SoundItem item) : TimelineBehaviour
    {
        private AudioSource? source;

        public override void Play()
        {
            source = Director.SceneObject.AddComponent<AudioSource>();
            source.Clip = item.Sound;
            source.Volume = item.Volume;
            source.Group = item.Group;
            source.Play();
        }

        public override void BeginAgain() => source?.Play();

        /// <summary>The item is over, and the next call of Play makes a new source.</summary>
        public override void Pause() => EngineObject.Destroy(source);
    }
}
