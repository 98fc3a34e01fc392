namespace Kelvo.Sounds;

/// <summary>Says a lone word as a teacher would: synthesisers rush it and swallow its consonants.</summary>
public static class Diction
{
    private const double WordSeconds = 0.55, ConsonantStretch = 1.4, LeastVowelStretch = 1.15, MostVowelStretch = 5;
    private const double Ramp = 0.012, SoftOnset = 0.06, MostGain = 12;

    /// <summary>The least loudness of hissing sounds, in decibels against the word's loudest vowel.</summary>
    private static readonly Dictionary<string, double> Hisses = new()
    {
        ["s"] = -10,
        ["z"] = -10,
        ["sh"] = -8,
        ["ch"] = -8,
        ["jh"] = -10,
        ["f"] = -22,
        ["th"] = -22,
    };

    /// <summary>The same phones, with vowels long enough for the word to last about half a second or more.</summary>
    public static Phone[] Lengthen(Phone[] phones)
    {
        var vowels = phones.Where(p => p.IsVowel).Sum(p => p.Seconds);
        var consonants = phones.Where(p => !p.IsVowel && !p.IsPause).Sum(p => p.Seconds) * ConsonantStretch;
        var vowelStretch = Math.Clamp((WordSeconds - consonants) / Math.Max(vowels, 0.01), LeastVowelStretch, MostVowelStretch);
        return [.. phones.Select(p => p with { Seconds = p.Seconds * Stretch(p) })];

        double Stretch(Phone phone)
        {
            if (phone.IsPause) return 1;
            return phone.IsVowel ? vowelStretch : ConsonantStretch;
        }
    }

    /// <summary>Lifts faint hisses, and softens the start of a first vowel, which would sound like a "k" or "p".</summary>
    public static void Articulate(float[] samples, Phone[] phones)
    {
        var spans = Spans(phones, samples.Length);
        var vowel = spans.Where(s => s.Phone.IsVowel).Select(s => Loudness(samples.AsSpan(s.Range))).DefaultIfEmpty().Max();
        foreach (var (phone, range) in spans)
            if (Hisses.TryGetValue(phone.Name, out var decibels)) Lift(samples.AsSpan(range), vowel * Math.Pow(10, decibels / 20));

        var first = spans.First(s => !s.Phone.IsPause);
        if (first.Phone.IsVowel) FadeIn(samples, first.Range.Start.Value);
    }

    private static List<(Phone Phone, Range Range)> Spans(Phone[] phones, int length)
    {
        var spans = new List<(Phone, Range)>();
        var time = 0.0;
        foreach (var phone in phones)
        {
            var end = time + phone.Seconds;
            spans.Add((phone, At(time)..At(end)));
            time = end;
        }
        return spans;

        int At(double seconds) => Math.Min((int)(seconds * OggFile.Rate), length);
    }

    private static void Lift(Span<float> hiss, double wanted)
    {
        // Its edges hold some of the sounds beside it.
        var middle = hiss[(hiss.Length / 3)..^(hiss.Length / 4)];
        var gain = Math.Clamp(wanted / Loudness(middle), 1, MostGain);
        for (var i = 0; i < hiss.Length; i++)
        {
            var toEdge = Math.Min(i, hiss.Length - i);
            hiss[i] *= (float)Math.Pow(gain, Math.Min(toEdge / (2 * Ramp * OggFile.Rate), 1));
        }
    }

    private static void FadeIn(float[] samples, int start)
    {
        var length = SoftOnset * OggFile.Rate;
        for (var i = 0; i < Math.Min(start + length, samples.Length); i++) samples[i] *= (float)Math.Max((i - start) / length, 0);
    }

    private static double Loudness(ReadOnlySpan<float> samples)
    {
        var sum = 1e-12;
        foreach (var sample in samples) sum += sample * sample;
        return Math.Sqrt(sum / Math.Max(samples.Length, 1));
    }
}
