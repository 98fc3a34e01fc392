namespace Kelvo.Engine;

/// <summary>A sound. Its length is known at once, its samples are decoded on another thread when it is first wanted.</summary>
public sealed class AudioClip : EngineObject
{
    private const float LongSeconds = 8;

    private readonly byte[]? ogg;
    private readonly string from = "";
    private short[] samples = [];

    /// <summary>The number of samples of each channel that are ready.</summary>
    private volatile int decoded;

    /// <summary>This is 1 once decoding was asked for, so that only one task begins it.</summary>
    private int asked;
    private Task? decoding;

    /// <param name="samples">Interleaved, −1 to 1.</param>
    /// <param name="channels">1 or 2.</param>
    public AudioClip(string name, ReadOnlySpan<float> samples, int channels, int rate)
    {
        Name = name;
        Channels = channels;
        Rate = rate;
        SampleCount = samples.Length / channels;
        this.samples = new short[samples.Length];
        OggSound.ToShorts(samples, this.samples);
        decoded = SampleCount;
        // There is nothing to decode any more.
        asked = 1;
    }

    /// <summary>Takes an Ogg Vorbis file; anything else is an <see cref="InvalidDataException"/>.</summary>
    /// <param name="from">The file that messages name.</param>
    public AudioClip(string name, byte[] ogg, string? from = null)
    {
        Name = name;
        this.ogg = ogg;
        this.from = from ?? name;
        (Channels, Rate, SampleCount) = OggSound.ReadHeader(ogg);
    }

    public int Channels { get; }
    public int Rate { get; }

    /// <summary>The number of samples of each channel.</summary>
    public int SampleCount { get; }
    public float Length => (float)SampleCount / Rate;

    /// <summary>This stays false for a sound that was made from samples: without a file they could not be decoded again.</summary>
    internal bool IsDecoded => decoding is { IsCompleted: true };

    /// <summary>Begins to decode, for a sound that must start at once later on.</summary>
    public void Prepare()
    {
        if (Interlocked.Exchange(ref asked, 1) == 0) decoding = Task.Run(Decode);
    }

    /// <summary>Frees the samples of a long sound that rests: they take megabytes, and decode again faster than they play.</summary>
    internal void DropSamples()
    {
        if (Length < LongSeconds || !IsDecoded || SoundMix.Plays(this)) return;
        decoded = 0;
        samples = [];
        decoding = null;
        asked = 0;
    }

    /// <summary>Returns false while the sample at that place is still being decoded.</summary>
    internal bool Has(int index) => index < decoded;

    /// <summary>A single channel is heard on both sides.</summary>
    internal (float left, float right) At(int index)
    {
        const float scale = 1f / short.MaxValue;
        var at = index * Channels;
        return (samples[at] * scale, samples[at + Channels - 1] * scale);
    }

    private void Decode()
    {
        try
        {
            samples = new short[SampleCount * Channels];
            OggSound.Decode(ogg!, samples, Channels, count => decoded = count);
        }
        catch (Exception e) { EngineConsole.Error($"{from}: the sound is damaged: {e.Message}"); }
        // What is missing sounds as silence.
        decoded = SampleCount;
    }
}
