namespace Kelvo.Sounds;

/// <summary>
/// Speaks by a neural network, which knows the tone of sentences only, and begins with a breath that sounds like "a". So every text follows
/// an introduction, and one without a final mark, which the game completes with another line, goes on with a word. Both are cut away.
/// </summary>
public static class NeuralVoice
{
    private const string Pause = "... ";

    /// <summary>Calm enough for small children. The network itself swallows and adds sounds when it is asked to speak so slowly.</summary>
    private const double Tempo = 0.9;

    /// <summary>In seconds. If more follows the last pause of an unfinished text, then that pause is within the text.</summary>
    private const double LongestWord = 1.4;

    public static float[] Say(Recipe line)
    {
        var text = line.Text!.Replace(" | ", Pause);
        var open = char.IsLetterOrDigit(text[^1]);
        var before = Pronunciation.Of(line.Options["before"] + Pause, line);
        var phones = Pronunciation.Of(text, line);
        var after = open ? Pronunciation.Of(Pause + line.Options["after"], line) : "";

        var samples = SpeechModel.Shared.Speak(before + phones + after, line.Options["voice"], line.Number("speed", 1));
        var pauses = Pauses.Find(samples, SpeechModel.Rate);
        var cuts = open ? 2 : 1;
        if (pauses.Count < cuts) throw new FormatException("this voice did not pause, so its introduction cannot be cut away");

        var end = open ? pauses[^1] : samples.Length;
        if (samples.Length - end > LongestWord * SpeechModel.Rate) throw new FormatException("this voice did not pause after the text");
        var asked = samples[pauses[0]..end];
        if (Breath.MayPrecede(phones)) asked = Breath.Drop(asked, SpeechModel.Rate);
        return Sox.Apply(asked, Rate(line), "tempo", "-s", $"{line.Number("tempo", Tempo)}");
    }

    /// <summary>Played faster than it was spoken, a voice is not only higher, but sounds like that of somebody small.</summary>
    private static int Rate(Recipe line) => (int)(SpeechModel.Rate * Math.Pow(2, line.Number("pitch", 0) / 12));
}
