namespace Kelvo.Sounds;

/// <summary>
/// Speaks by a neural network, which knows the tone of sentences only. A lone word is therefore said at the end of a sentence, and a text
/// without a final mark, which the game completes with another line, goes on with a word. What was added is cut away again.
/// </summary>
public static class NeuralVoice
{
    private const string Pause = "... ";

    /// <summary>Calm enough for small children. The network itself swallows and adds sounds when it is asked to speak so slowly.</summary>
    private const string Tempo = "0.9";

    public static float[] Say(Recipe line)
    {
        var pieces = line.Text!.Split(" | ");
        var introduced = !pieces[0].Contains(' ');
        var open = char.IsLetterOrDigit(line.Text[^1]);
        var before = introduced ? line.Options["before"] + Pause : "";
        var after = open ? Pause + line.Options["after"] : "";

        var phones = Pronunciation.Of(before + string.Join(Pause, pieces) + after, line);
        var samples = SpeechModel.Shared.Speak(phones, line.Options["voice"], line.Number("speed", 1));
        var pauses = Pauses.Find(samples, SpeechModel.Rate);
        var asked = samples[(introduced ? pauses[0] : 0)..(open ? pauses[^1] : samples.Length)];
        return Sox.Apply(asked, Rate(line), "tempo", "-s", Tempo);
    }

    /// <summary>Played faster than it was spoken, a voice is not only higher, but sounds like that of somebody small.</summary>
    private static int Rate(Recipe line) => (int)(SpeechModel.Rate * Math.Pow(2, line.Number("pitch", 0) / 12));
}
