/*
 * Turns a recipe's lines into samples. Render splits each line into a label and tokens, Play adds
 * the notes with their start times to one shared list, Mix sums them into a buffer, and Room and
 * Level finish the sound. The time where each label stopped is kept between lines, so the order of
 * lines matters within a label.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Kelvo.Sounds;

/// <summary>
/// Plays lines of notes: "marimba 0.6: C4 E4+G4:2 _ C4>C5 x2" is an instrument with its volume, then notes of one beat
/// each; + joins a chord, :2 lasts two beats, *0.5 is softer, _ rests, > slides, a last x2 repeats the line.
/// Lines that begin alike follow one another, others sound together.
/// </summary>
public static partial class Song
{
    /// <summary>
    /// Seconds between the starts of a chord's notes: the third begins at 0.028.
    /// </summary>
    private const double Strum = 0.014;

    public static float[] Render(Recipe recipe)
    {
        // Seconds for one beat: tempo 120 gives 0.5, so E4:2 lasts one second.
        var beat = 60 / recipe.Number("tempo", 120);
        var ends = new Dictionary<string, double>();
        var notes = new List<(double Start, double Volume, float[] Samples)>();
        foreach (var line in recipe.Lines)
        {
            var (label, tokens) = Split(line);
            // A new label starts at 0. The key is all that stands before the colon, so "marimba
            // 0.6" and "marimba 0.5" sound together.
            ends[label] = Play(label.Split(' '), tokens, beat, ends.GetValueOrDefault(label), notes);
        }

        var loop = recipe.Has("loop");
        var dry = Mix(notes, ends.Values.Max(), loop);
        var wet = Room.Around(dry, recipe.Number("room", 0.15), loop);
        if (loop) return Level.Set(wet, recipe.Number("level", Level.Music));
        return Level.Set(Level.TrimEnd(wet), recipe.Number("level", Level.Effect));
    }

    private static (string Label, string[] Tokens) Split(string line)
    {
        var colon = line.IndexOf(':');
        var tokens = line[(colon + 1)..].Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(t => t != "|").ToArray();
        if (tokens[^1] is ['x', .. var times] && int.TryParse(times, out var count))
            tokens = [.. Enumerable.Repeat(tokens[..^1], count).SelectMany(t => t)];
        return (line[..colon], tokens);
    }

    private static double Play(string[] label, string[] tokens, double beat, double time, List<(double, double, float[])> notes)
    {
        var instrument = Instruments.Get(label[0]);
        var volume = label.Length > 1 ? Number(label[1]) : 1;
        foreach (var token in tokens)
        {
            var match = Token().Match(token);
            if (!match.Success) throw new FormatException($"not a note: {token}");
            var seconds = beat * (match.Groups["length"].Success ? Number(match.Groups["length"].Value) : 1);
            var softer = match.Groups["volume"].Success ? Number(match.Groups["volume"].Value) : 1;
            // A rest leaves an empty chord: no note is added, but time still moves on.
            var chord = match.Groups["notes"].Value.Split('+').Where(n => n != "_").ToArray();
            for (var i = 0; i < chord.Length; i++)
            {
                // Without a slide there is one part, so start and end pitch are the same.
                var slide = chord[i].Split('>');
                var samples = instrument(Pitch(slide[0]), Pitch(slide[^1]), seconds);
                notes.Add((time + i * Strum, volume * softer / Math.Sqrt(chord.Length), samples));
            }
            time += seconds;
        }
        return time;
    }

    private static float[] Mix(List<(double Start, double Volume, float[] Samples)> notes, double seconds, bool loop)
    {
        var length = (int)(seconds * OggFile.Rate);
        var longest = notes.Max(n => (int)(n.Start * OggFile.Rate) + n.Samples.Length);
        // A loop is as long as its beats, and notes that ring past its end wrap round to the start
        // by the modulo below. Otherwise the buffer grows to hold the last ringing note.
        var mix = new float[loop ? length : Math.Max(length, longest)];
        foreach (var (start, volume, samples) in notes)
        {
            var from = (int)(start * OggFile.Rate);
            for (var i = 0; i < samples.Length; i++) mix[(from + i) % mix.Length] += (float)(samples[i] * volume);
        }
        return mix;
    }

    private static double Pitch(string note)
    {
        // A letter's place in this text is its distance from C in semitones; A4, the ninth, has 440 Hz.
        var step = "C D EF G A B".IndexOf(note[0]);
        if (step < 0) throw new FormatException($"not a note: {note}");
        if (note.Contains('#')) step++;
        // The octave is the last character, a single digit. C5 has step 0, so 440 * 2^(-9/12 + 1)
        // gives about 523.25 Hz.
        return 440 * Math.Pow(2, (step - 9) / 12.0 + (note[^1] - '4'));
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// The length must stand before the volume: C4:2*0.5 matches, C4*0.5:2 does not.
    /// </summary>
    [GeneratedRegex(@"^(?<notes>[^:*]+)(:(?<length>[\d.]+))?(\*(?<volume>[\d.]+))?$")]
    private static partial Regex Token();
}
