/*
 * Runs a speech network with ONNX Runtime. Speak rewrites the phones into the network's spelling,
 * maps each character to a number, picks a style by their count and returns the waveform. Session
 * and alphabet are loaded once, on the first use of Shared, and serve later calls.
 */
using System.Runtime.InteropServices;
using System.Text.Json;
using Microsoft.ML.OnnxRuntime;

namespace Kelvo.Sounds;

/// <summary>A neural network that speaks phones of the international alphabet.</summary>
public sealed class SpeechModel
{
    public const int Rate = 24000;

    /// <summary>A voice has one style for each length of an utterance.</summary>
    private const int StyleSize = 256;

    /// <summary>Sounds that the network knows by one letter, or by others than the alphabet's.</summary>
    private static readonly (string Phones, string Known)[] spellings =
    [
        ("eɪ", "A"), ("aɪ", "I"), ("oʊ", "O"), ("aʊ", "W"), ("ɔɪ", "Y"), ("dʒ", "ʤ"), ("tʃ", "ʧ"),
        ("ɜː", "ɜɹ"), ("ɚ", "əɹ"), ("ɹɹ", "ɹ"), ("əl", "ᵊl"), ("ɐ", "ə"), ("oː", "ɔ"), ("ː", ""), ("\u0329", ""),
    ];

    /// <summary>
    /// Lazy lets one thread build the model while the others wait. A failure is kept and thrown
    /// again at each later use.
    /// </summary>
    private static readonly Lazy<SpeechModel> shared = new(() => new(VoicePackage.Folder));

    private readonly string folder;
    private readonly InferenceSession network;
    private readonly Dictionary<char, long> alphabet;

    private SpeechModel(string folder)
    {
        this.folder = folder;
        // Lines are spoken side by side, each by one thread.
        using var options = new SessionOptions { IntraOpNumThreads = 1 };
        network = new InferenceSession(Path.Combine(folder, "kokoro-quantized.onnx"), options);
        using var tokenizer = JsonDocument.Parse(File.ReadAllText(Path.Combine(folder, "tokenizer.json")));
        var letters = tokenizer.RootElement.GetProperty("model").GetProperty("vocab").EnumerateObject();
        // Only the first character of an entry is its key; two entries that begin alike would
        // throw.
        alphabet = letters.ToDictionary(letter => letter.Name[0], letter => letter.Value.GetInt64());
    }

    public static SpeechModel Shared => shared.Value;

    public float[] Speak(string phones, string voice, double speed)
    {
        // Order matters, as each replacement works on the result of the last: "ɚɹ" becomes "əɹɹ",
        // then "əɹ", and "ɜː" must be handled before the bare "ː" is dropped.
        phones = spellings.Aggregate(phones, (text, spelling) => text.Replace(spelling.Phones, spelling.Known));
        // The network wants a zero at both ends.
        long[] tokens = [0, .. phones.Select(Token), 0];
        using var input = OrtValue.CreateTensorValueFromMemory(tokens, [1, tokens.Length]);
        // The length counts characters after respelling, without the two zeros.
        using var style = OrtValue.CreateTensorValueFromMemory(Style(voice, phones.Length), [1, StyleSize]);
        using var pace = OrtValue.CreateTensorValueFromMemory([(float)speed], [1]);
        using var run = new RunOptions();
        using var output = network.Run(run, ["input_ids", "style", "speed"], [input, style, pace], ["waveform"]);
        // Copied, because the span points into memory that is freed with output.
        return output[0].GetTensorDataAsSpan<float>().ToArray();
    }

    private long Token(char phone) =>
        alphabet.TryGetValue(phone, out var token) ? token : throw new FormatException($"the voice does not know the phone \"{phone}\"");

    private float[] Style(string voice, int length)
    {
        var styles = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(Path.Combine(folder, "voices", $"{voice}.bin")));
        // Styles lie end to end: 10 phones take floats 2560 to 2815. Slice throws if the file has
        // none for that length.
        return styles.Slice(length * StyleSize, StyleSize).ToArray();
    }
}
