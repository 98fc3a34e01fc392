/*
 * Adds echoes to a finished mix: Around feeds the dry samples through parallel delay lines,
 * averages them, sends the sum through Smear, and adds a share of it to the dry sound. Each delay
 * line is a ring indexed by sample number modulo its length, so samples must be visited in order.
 */
namespace Kelvo.Sounds;

/// <summary>A small friendly room: four echoes that feed back, made dense by two all-pass delays.</summary>
public static class Room
{
    private static readonly double[] Echoes = [0.0297, 0.0371, 0.0411, 0.0437], Blur = [0.005, 0.0017];

    /// <summary>The sound with its room. A looped one is heard twice first, so that its end rings into its beginning.</summary>
    public static float[] Around(float[] dry, double share, bool loop)
    {
        var tail = loop ? 0 : (int)(0.5 * OggFile.Rate);
        var length = dry.Length + tail;
        var wet = new double[loop ? length * 2 : length];
        foreach (var echo in Echoes)
        {
            var delay = (int)(echo * OggFile.Rate);
            var line = new double[delay];
            var dull = 0.0;
            for (var i = 0; i < wet.Length; i++)
            {
                var value = line[i % delay];
                // A low-pass in the feedback makes high tones die first; the factor 0.74 below one
                // keeps the echo from growing.
                dull = value * 0.65 + dull * 0.35;
                line[i % delay] = Input(i) + dull * 0.74;
                wet[i] += value / Echoes.Length;
            }
        }
        foreach (var blur in Blur) Smear(wet, (int)(blur * OggFile.Rate));

        var result = new float[length];
        // For a loop this is one whole length, so the second hearing is taken; otherwise it is 0.
        var lastHearing = wet.Length - length;
        for (var i = 0; i < length; i++)
        {
            // Stays 1 through the dry sound, then falls evenly over the tail.
            var fade = loop ? 1 : Math.Min((length - i) / (double)tail, 1);
            result[i] = (float)((Input(i) + share * wet[lastHearing + i]) * fade);
        }
        return result;

        double Input(int i)
        {
            if (loop) return dry[i % dry.Length];
            return i < dry.Length ? dry[i] : 0;
        }
    }

    private static void Smear(double[] wet, int delay)
    {
        var line = new double[delay];
        for (var i = 0; i < wet.Length; i++)
        {
            var old = line[i % delay];
            line[i % delay] = wet[i] + old * 0.6;
            wet[i] = old - wet[i] * 0.6;
        }
    }
}
