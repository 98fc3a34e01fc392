namespace Kelvo.Sounds;

/// <summary>
/// Spoken lines, in voices that were made from people's recordings: children must understand every word.
/// A bar parts a text into pieces with a short pause between them; a piece of one word is said slowly.
/// </summary>
public static class Voice
{
    private const double Pause = 0.14;

    /// <summary>No silence around the words.</summary>
    private static readonly string[] Trim = ["silence", "1", "0.005", "0.1%", "reverse", "silence", "1", "0.005", "0.1%", "reverse"];

    /// <summary>A little presence and evenness.</summary>
    private static readonly string[] Tone =
        ["highpass", "110", "equalizer", "3000", "1q", "+2", "compand", "0.01,0.15", "6:-70,-70,-40,-28,-20,-14,0,-8", "0", "-25"];

    /// <summary>As small as that of the other sounds.</summary>
    private static readonly string[] Room = ["pad", "0.02", "0.15", "reverb", "8", "60", "20", "100", "0", "-9"];

    public static float[] Render(Recipe line)
    {
        var pause = new float[(int)(Pause * OggFile.Rate)];
        var pieces = line.Text!.Split('|', StringSplitOptions.TrimEntries).Select(piece => Say(piece, line));
        var words = pieces.Aggregate((before, next) => [.. before, .. pause, .. next]);
        return Level.Set(Shape(words, [.. Tone, .. Room]), line.Number("level", Level.Voice));
    }

    private static float[] Say(string text, Recipe line)
    {
        using var scratch = new Scratch();
        var reading = new Reading(text, line, scratch);
        var alone = !text.Contains(' ');
        var speed = line.Number("speed", 1);
        var timed = alone ? Diction.Lengthen(reading.Phones) : reading.Phones;
        timed = [.. timed.Select(phone => phone with { Seconds = phone.Seconds / speed })];
        var samples = reading.Speak(timed);
        if (alone) Diction.Articulate(samples, timed);
        return Shape(Level.Set(samples, Level.Voice), Trim);
    }

    private static float[] Shape(float[] samples, string[] effects)
    {
        using var scratch = new Scratch();
        WaveFile.Write(scratch["in.wav"], samples, OggFile.Rate);
        Programs.Run("sox", ["-R", "-D", scratch["in.wav"], scratch["out.wav"], .. effects]);
        return WaveFile.Read(scratch["out.wav"]);
    }
}
