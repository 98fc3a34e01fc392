namespace Kelvo.Sounds;

/// <summary>
/// Speaks by pieces of recordings. It has no sense for pauses, so each piece of a text is said by itself; that of one word slowly.
/// </summary>
public static class RecordedVoice
{
    private const double Pause = 0.14;

    public static float[] Say(Recipe line)
    {
        var pause = new float[(int)(Pause * OggFile.Rate)];
        var pieces = line.Text!.Split('|', StringSplitOptions.TrimEntries).Select(piece => Say(piece, line));
        return pieces.Aggregate((before, next) => [.. before, .. pause, .. next]);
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
        return Voice.Trim(samples);
    }
}
