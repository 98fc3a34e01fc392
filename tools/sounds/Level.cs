namespace Kelvo.Sounds;

/// <summary>Brings every sound to the loudness of its kind, so that nothing is louder than the voice.</summary>
public static class Level
{
    public const double Voice = -17, Effect = -23, Music = -29;

    private const int Window = OggFile.Rate / 8;
    private const double HighestPeak = 0.85, Inaudible = 0.008;

    /// <summary>Scales so that the loudest eighth of a second has the given level in decibels.</summary>
    public static float[] Set(float[] samples, double decibels)
    {
        var loudest = 1e-9;
        for (var start = 0; start < samples.Length; start += Window / 2)
        {
            var sum = 0.0;
            for (var i = start; i < Math.Min(start + Window, samples.Length); i++) sum += samples[i] * samples[i];
            loudest = Math.Max(loudest, Math.Sqrt(sum / Window));
        }

        var gain = Math.Pow(10, decibels / 20) / loudest;
        var peak = Math.Max(samples.Max(Math.Abs), 1e-9f);
        gain = Math.Min(gain, HighestPeak / peak);
        return [.. samples.Select(s => (float)(s * gain))];
    }

    /// <summary>Fades out where the ringing can no longer be heard, so that waiting for the end of a sound is short.</summary>
    public static float[] TrimEnd(float[] samples)
    {
        var limit = samples.Max(Math.Abs) * Inaudible;
        var length = Math.Min(Array.FindLastIndex(samples, s => Math.Abs(s) > limit) + Window / 4, samples.Length);
        return [.. samples[..length].Select((s, i) => s * Math.Min((length - i) / (Window / 2f), 1))];
    }
}
