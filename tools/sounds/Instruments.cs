/*
 * Synthesises notes as samples at OggFile.Rate. Get picks a recipe by name, and the note is made
 * when the returned delegate is called: by Struck from fading partials, by Blown from held
 * overtones, by Plucked from a delay line or by Air from filtered noise. Struck and Blown add up
 * their phase sample by sample, so that a slide has no jumps. The noise comes from fixed seeds, so
 * equal arguments give equal samples.
 */
namespace Kelvo.Sounds;

/// <summary>A note that starts at one frequency, may slide to another, and lasts so many seconds (plus its ringing).</summary>
public delegate float[] Instrument(double from, double to, double seconds);

public static class Instruments
{
    /// <summary>
    /// Partials as multiples of the note's frequency. The gains that Get passes pair with them by
    /// position, so both lists need the same length.
    /// </summary>
    private static readonly double[] Wooden = [1, 3.93, 9.2], Metal = [1, 2.76, 5.4], Glass = [1, 2, 3.01, 4.2], Hollow = [1, 2.42, 3.7];

    /// <summary>
    /// Struck and plucked notes ignore the seconds asked for, as their ringing sets their length.
    /// </summary>
    public static Instrument Get(string name) => name switch
    {
        "marimba" => (f, t, _) => Struck(f, t, Wooden, [1, 0.28, 0.08], 0.42, 0.25),
        "bell" => (f, t, _) => Struck(f, t, Metal, [1, 0.3, 0.12], 1.1, 0.05),
        "celesta" => (f, t, _) => Struck(f, t, Glass, [1, 0.35, 0.12, 0.05], 0.7, 0.08),
        "wood" => (f, t, _) => Struck(f, t, Hollow, [1, 0.4, 0.15], 0.05, 0.5),
        "bubble" => (f, t, s) => Blown(f, t, s, [1, 0.05], 0.008, 0.03, 0),
        "flute" => (f, t, s) => Blown(f, t, s, [1, 0.22, 0.1, 0.03], 0.05, 0.12, 0.006),
        "pad" => (f, t, s) => Blown(f, t, s, [1, 0.4, 0.2, 0.1], 0.35, 0.6, 0.002),
        "bass" => (f, t, s) => Blown(f, t, s * 0.8, [1, 0.5, 0.15, 0.05], 0.012, 0.12, 0),
        "ukulele" => (f, _, _) => Plucked(f, 1.6),
        "air" => Air,
        "shaker" => (_, _, _) => Air(5200, 6400, 0.07),
        _ => throw new FormatException($"no instrument {name}"),
    };

    private static float[] Struck(double from, double to, double[] ratios, double[] gains, double ring, double knock)
    {
        // Higher notes ring shorter: 440 Hz keeps the given ring, 1760 Hz has half of it, and from
        // 110 Hz down it stays at double.
        ring *= Math.Sqrt(440 / Math.Max(from, 110));
        // After six ring times the first partial is down to e^-6, about 0.25 %, so the cut is
        // hardly heard.
        var note = new float[(int)(ring * 6 * OggFile.Rate)];
        var random = new Random(1);
        var phase = 0.0;
        for (var i = 0; i < note.Length; i++)
        {
            var t = i / (double)OggFile.Rate;
            phase += Math.Tau * Between(from, to, Math.Min(t / (ring * 1.5), 1)) / OggFile.Rate;
            var sum = knock * Math.Exp(-t * 900) * (random.NextDouble() - 0.5);
            // Partials above half the file's rate would sound as wrong, lower tones.
            for (var p = 0; p < ratios.Length; p++)
                if (from * ratios[p] < OggFile.Rate * 0.45)
                    sum += gains[p] * Math.Exp(-t * ratios[p] / ring) * Math.Sin(phase * ratios[p]);
            note[i] = (float)(sum * Math.Min(t / 0.0015, 1));
        }
        return note;
    }

    private static float[] Blown(double from, double to, double seconds, double[] overtones, double attack, double release, double vibrato)
    {
        var note = new float[(int)((seconds + release) * OggFile.Rate)];
        var phase = 0.0;
        for (var i = 0; i < note.Length; i++)
        {
            var t = i / (double)OggFile.Rate;
            var wobble = 1 + vibrato * Math.Sin(Math.Tau * 5 * t) * Math.Min(t * 3, 1);
            phase += Math.Tau * Between(from, to, Math.Min(t / seconds, 1)) * wobble / OggFile.Rate;
            var sum = 0.0;
            for (var n = 0; n < overtones.Length; n++) sum += overtones[n] * Math.Sin(phase * (n + 1));
            // The fall begins at seconds and takes the whole release, so the note ends near zero
            // without a click.
            note[i] = (float)(sum * Soft(Math.Min(t / attack, 1)) * Soft(Math.Clamp((seconds + release - t) / release, 0, 1)));
        }
        return note;
    }

    /// <summary>A string: a burst of noise that runs round a delay line and loses its brightness.</summary>
    private static float[] Plucked(double frequency, double ring)
    {
        var random = new Random(2);
        // A round is delayed by the line, by tune and by half a sample from the averaging. For 440
        // Hz, 32000 / 440 - 0.5 is 72.23: a line of 72 and a tune of 0.23.
        var exact = OggFile.Rate / frequency - 0.5;
        var line = new double[(int)exact];
        var tune = exact - line.Length;
        for (var i = 0; i < line.Length; i++) line[i] = random.NextDouble() * 2 - 1;
        for (var soften = 0; soften < 3; soften++)
            for (var i = 1; i < line.Length; i++) line[i] = (line[i] + line[i - 1]) / 2;

        var note = new float[(int)(ring * OggFile.Rate)];
        double last = 0, before = 0;
        for (var i = 0; i < note.Length; i++)
        {
            var value = line[i % line.Length];
            var tuned = value * (1 - tune) + last * tune;
            // Averaging neighbours dulls high tones faster than low ones, and 0.996 makes the
            // whole string fade.
            line[i % line.Length] = 0.996 * (tuned + before) / 2;
            last = value;
            before = tuned;
            note[i] = (float)(3 * value * Math.Min((note.Length - i) / 3000.0, 1));
        }
        return note;
    }

    /// <summary>Wind: noise around a frequency that swells and fades.</summary>
    private static float[] Air(double from, double to, double seconds)
    {
        var random = new Random(3);
        var note = new float[(int)(seconds * OggFile.Rate)];
        double low = 0, band = 0;
        for (var i = 0; i < note.Length; i++)
        {
            var t = i / (double)note.Length;
            var cut = 2 * Math.Sin(Math.PI * Between(from, to, t) / OggFile.Rate);
            low += cut * band;
            band += cut * (random.NextDouble() * 2 - 1 - low - 0.5 * band);
            // The root moves the peak forward to a quarter of the length.
            note[i] = (float)(band * Math.Pow(Math.Sin(Math.PI * Math.Sqrt(t)), 2));
        }
        return note;
    }

    /// <summary>
    /// Slides by equal ratios, as pitch is heard: halfway from 220 to 880 is 440, not 550.
    /// </summary>
    private static double Between(double from, double to, double t) => from == to ? from : from * Math.Pow(to / from, t);

    private static double Soft(double t) => t * t * (3 - 2 * t);
}
