namespace Kelvo.Engine;

/// <summary>A source's position in its clip. The main thread starts and stops it, the audio thread advances it.</summary>
internal sealed class Voice(AudioSource source)
{
    /// <summary>The volume at which the last block ended; null before the first one, which has its full volume without a ramp.</summary>
    private float? level;

    /// <summary>The position in samples of the clip.</summary>
    public double Position;
    public volatile bool Playing;
    public AudioClip? Clip => source.Clip;
    public string? ClipName => Clip?.Name;

    /// <summary>Moves on without a sound, for as long as the clip would take.</summary>
    public void Skip(double seconds)
    {
        if (source.Clip is not { } clip) return;
        Position += seconds * clip.Rate * source.Pitch;
        Wrap(clip);
    }

    /// <summary>Adds itself to interleaved stereo.</summary>
    public void Mix(Span<float> stereo, int rate)
    {
        if (source.Clip is not { } clip) return;
        var step = (double)source.Pitch * clip.Rate / rate;
        var target = source.Gain;
        // A volume that is not a number would stay in the level for ever.
        if (float.IsNaN(target)) target = 0;
        var gain = level ?? target;
        // The level ramps to its new value within the block, since a jump would click.
        var pairs = stereo.Length / 2;
        var glide = (target - gain) / pairs;
        for (var i = 0; i < stereo.Length && Playing; i += 2)
        {
            var index = (int)Position;
            // What is not decoded yet is waited for, not skipped.
            if (!clip.Has(index)) break;
            var next = index + 1;
            if (next >= clip.SampleCount) next = source.Loop ? 0 : index;
            var a = clip.At(index);
            var b = clip.At(clip.Has(next) ? next : index);
            var share = (float)(Position - index);
            gain += glide;
            stereo[i] += (a.left + (b.left - a.left) * share) * gain;
            stereo[i + 1] += (a.right + (b.right - a.right) * share) * gain;
            Position += step;
            Wrap(clip);
        }
        level = gain;
    }

    public void Begin(double position)
    {
        Position = position;
        level = null;
        Playing = true;
    }

    private void Wrap(AudioClip clip)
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
