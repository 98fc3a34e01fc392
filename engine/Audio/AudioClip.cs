namespace Kelvo.Engine;

/// <summary>A sound, ready to play.</summary>
public sealed class AudioClip : EngineObject
{
    /// <param name="samples">Interleaved, −1 to 1.</param>
    public AudioClip(string name, float[] samples, int channels, int rate)
    {
        Name = name;
        (Samples, Channels, Rate) = (samples, channels, rate);
    }

    /// <summary>1 or 2.</summary>
    public int Channels { get; }
    public int Rate { get; }

    /// <summary>Per channel.</summary>
    public int SampleCount => Samples.Length / Channels;
    public float Length => (float)SampleCount / Rate;

    internal float[] Samples { get; }
}
