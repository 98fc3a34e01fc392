namespace Kelvo.Engine;

/// <summary>A sound. The length is known at once. The samples are decoded on another thread when the sound is first needed.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Sounds shorter than this stay in memory after they were decoded.</summary>
    private const float LongSeconds = 8;

    private readonly byte[]? ogg;
    private readonly string from = "";
    private short[] samples = [];

    /// <summary>The number of samples of each channel that are ready.</summary>
    private volatile int decoded;

    /// <summary>This is 1 after the first request to decode and 0 before. Further requests then do nothing.</summary>
    private int requested;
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
        // The samples are ready, so a later request must not decode anything.
        requested = 1;
    }

    /// <summary>Takes the bytes of an Ogg Vorbis file. Other bytes throw an <see cref="InvalidDataException"/>.</summary>
    /// <param name="from">The name of the file in error messages.</param>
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

    /// <summary>
    /// True when the decoding of the file has ended. A sound that was made from samples has no file, so IsDecoded stays false, and
    /// <see cref="DropUnusedSamples"/> never frees its samples.
    /// </summary>
    internal bool IsDecoded => decoding is { IsCompleted: true };

    /// <summary>Begins to decode the samples, so that the sound can later start without delay.</summary>
    public void Prepare()
    {
        if (Interlocked.Exchange(ref requested, 1) == 0) decoding = Task.Run(Decode);
    }

    /// <summary>
    /// Frees the samples of a long sound that is not playing. They take megabytes, and they are decoded again when the sound is needed.
    /// </summary>
    internal void DropUnusedSamples()
    {
        if (Length < LongSeconds || !IsDecoded || SoundMix.Plays(this)) return;
        decoded = 0;
        samples = [];
        decoding = null;
        requested = 0;
    }

    /// <summary>Returns false while the sample at this index is not decoded yet.</summary>
    internal bool Has(int index) => index < decoded;

    /// <summary>The samples for the left and the right side. Both are the same when the sound has a single channel.</summary>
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
        // After an error, the samples that are missing stay silent.
        decoded = SampleCount;
    }
}
