namespace Kelvo.Engine;

/// <summary>Plays one clip. Without a clip it is over at once.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>Negative plays backwards.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }

    /// <summary>Runs on silently.</summary>
    public bool Mute { get; set; }
    public MixerGroup? Group { get; set; }
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Stored only, like the roll-off: everything sounds flat.</summary>
    public float SpatialBlend { get; set; }
    [NotCopied] public float MinDistance { get; set; } = 1;
    [NotCopied] public float MaxDistance { get; set; } = 500;

    /// <summary>Where in the clip it is.</summary>
    [NotCopied] public float Seconds { get; set; }
    [NotCopied] public int Sample { get; set; }

    /// <summary>True from the play call on until the clip is over.</summary>
    public bool Playing { get; private set; }

    /// <summary>From the set position; a playing sound starts again, a paused one goes on.</summary>
    public void Play() => Playing = true;
    public void Pause() => Playing = false;
    public void Stop() => Playing = false;
}
