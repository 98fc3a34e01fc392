using System.Numerics.Tensors;

namespace Kelvo.Sounds;

/// <summary>Some voices breathe out before a vowel, which then sounds as if it began with an "h".</summary>
public static class Breath
{
    private const string Vowels = "aeiouyæøœɐɑɒɔəɚɛɜɪʊʌ";

    /// <summary>A breath is fainter than this share of the syllable's loudest moment.</summary>
    private const float Faint = 0.2f;

    private const double Moment = 0.015, FirstSyllable = 0.8;

    public static bool MayPrecede(string phones) => Vowels.Contains(phones.TrimStart(' ', 'ˈ', 'ˌ')[0]);

    /// <summary>The sound from where the voice sets in, which swells within a moment so that it does not click.</summary>
    public static float[] Drop(float[] samples, int rate)
    {
        var moment = (int)(Moment * rate);
        var levels = samples.Take((int)(FirstSyllable * rate)).Chunk(moment).Select(part => TensorPrimitives.Norm<float>(part)).ToArray();
        var start = Array.FindIndex(levels, level => level > levels.Max() * Faint) * moment;

        var voice = samples[start..];
        for (var i = 0; i < moment; i++) voice[i] *= (float)i / moment;
        return voice;
    }
}
