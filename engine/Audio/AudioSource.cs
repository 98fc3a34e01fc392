namespace Kelvo.Engine;

/// <summary>Plays one clip. Without a clip it stays silent.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice;
    private AudioClip? clip;

    public AudioSource() => voice = new(this);

    /// <summary>Setting another clip stops the present clip.</summary>
    [Authored]
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
            clip?.Prepare();
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>A negative pitch plays the clip backwards.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }

    /// <summary>A muted source goes on playing without sound.</summary>
    public bool Mute { get; set; }
    public MixerGroup? Group { get; set; }

    /// <summary>The clip plays from its start each time the source becomes enabled.</summary>
    public bool PlayOnEnable { get; set; } = true;

    // The next three values have no effect, because all sound is 2D.
    public float SpatialBlend { get; set; }
    public float MinDistance { get; set; } = 1;
    public float MaxDistance { get; set; } = 500;

    /// <summary>The position in the clip, counted in samples.</summary>
    [NotCopied]
    public int Sample
    {
        get => (int)voice.Position;
        set
        {
            var last = clip == null ? 0 : Math.Max(0, clip.SampleCount - 1);
            voice.Position = Math.Clamp(value, 0, last);
        }
    }

    [NotCopied]
    public float Seconds
    {
        get => clip == null ? 0 : (float)(voice.Position / clip.Rate);
        set => Sample = (int)(value * (clip?.Rate ?? 0));
    }

    /// <summary>True from the call of Play until the end of the clip.</summary>
    public bool Playing => voice.Playing;

    internal float Gain => Mute ? 0 : Mathf.Clamp01(Volume) * Mathf.Clamp01(AudioListener.Volume) * (Group?.Gain ?? 1);

    /// <summary>Plays from the present position, so a paused clip goes on. A clip that is already playing starts again.</summary>
    public void Play()
    {
        if (clip is not { Alive: true, SampleCount: > 0 } || !IsActiveAndEnabled) return;
        // A long clip that has not played for a while has lost its samples, and decodes them again here.
        clip.Prepare();
        var from = Playing ? 0 : voice.Position;
        // A clip that plays backwards starts at its end.
        if (from == 0 && Pitch < 0) from = clip.SampleCount - 1;
        SoundMix.Start(voice, from);
    }

    public void Pause() => SoundMix.Stop(voice);

    public void Stop()
    {
        SoundMix.Stop(voice);
        voice.Position = 0;
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable() => Stop();
}
