namespace Kelvo.Engine;

/// <summary>Plays the clip of one audio source. The main thread starts and stops the voice, and the audio thread mixes it.</summary>
internal sealed class Voice(AudioSource source)
{
    /// <summary>Two plays of a clip that begin within this time sound like one.</summary>
    private const float SecondsTogether = 0.03f;

    /// <summary>The gain at the end of the previous call of <see cref="Mix"/>, or null before the first call.</summary>
    private float? previousGain;

    /// <summary>The position in samples of the clip.</summary>
    public double Position;
    public volatile bool Playing;
    public AudioClip? Clip => source.Clip;
    public string? ClipName => Clip?.Name;
    private float Gain => source.Gain;

    /// <summary>True when this voice plays the same clip at the same time, and at least as loud.</summary>
    public bool Covers(Voice other)
    {
        if (Clip is not { } clip || clip != other.Clip) return false;
        var apart = Math.Abs(Position - other.Position);
        return apart < SecondsTogether * clip.Rate && Gain >= other.Gain;
    }

    /// <summary>Advances the position without making a sound.</summary>
    public void Skip(double seconds)
    {
        if (source.Clip is not { } clip) return;
        Position += seconds * clip.Rate * source.Pitch;
        LoopOrEnd(clip);
    }

    /// <summary>Adds the voice to a buffer that holds samples for the left and the right side in turn.</summary>
    public void Mix(Span<float> stereo, int rate, bool silent)
    {
        if (source.Clip is not { } clip) return;
        var step = (double)source.Pitch * clip.Rate / rate;
        var target = silent ? 0 : Gain;
        // Each call begins with the previous gain, so a single NaN would silence the voice for ever.
        if (float.IsNaN(target)) target = 0;
        var gain = previousGain ?? target;
        // A sudden change of volume would click, so the gain moves to its new value in small steps.
        var pairs = stereo.Length / 2;
        var gainStep = (target - gain) / pairs;
        for (var i = 0; i < stereo.Length && Playing; i += 2)
        {
            var index = (int)Position;
            // When this sample is not decoded yet, the voice waits for the next call.
            if (!clip.Has(index)) break;
            var next = index + 1;
            if (next >= clip.SampleCount) next = source.Loop ? 0 : index;
            // The position usually lies between two samples, so the sound is a mixture of both.
            var a = clip.At(index);
            var b = clip.At(clip.Has(next) ? next : index);
            var share = (float)(Position - index);
            gain += gainStep;
            stereo[i] += (a.left + (b.left - a.left) * share) * gain;
            stereo[i + 1] += (a.right + (b.right - a.right) * share) * gain;
            Position += step;
            LoopOrEnd(clip);
        }
        previousGain = gain;
    }

    public void Begin(double position)
    {
        Position = position;
        previousGain = null;
        Playing = true;
    }

    private void LoopOrEnd(AudioClip clip)
    {
        var length = clip.SampleCount;
        if (Position >= 0 && Position < length) return;
        if (source.Loop && length > 0)
        {
            Position -= Math.Floor(Position / length) * length;
            return;
        }
        Position = 0;
        Playing = false;
    }
}
