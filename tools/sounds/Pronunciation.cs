using System.Text.RegularExpressions;

namespace Kelvo.Sounds;

/// <summary>
/// Writes a text in phones of the international alphabet, with its marks, and with the corrections that belong to the line.
/// </summary>
public static partial class Pronunciation
{
    private const string Marks = "[.,:;!?…]+";

    public static string Of(string text, Recipe line)
    {
        var corrections = line.Lines.Select(word => word.Split(':', StringSplitOptions.TrimEntries))
            .ToDictionary(word => word[0], word => word[1], StringComparer.OrdinalIgnoreCase);
        string[] apart = [.. corrections.Keys.Select(word => $@"\b{word}\b"), Marks];
        return string.Concat(Regex.Split(text, $"({string.Join('|', apart)})", RegexOptions.IgnoreCase).Select(Read));

        string Read(string part) =>
            corrections.TryGetValue(part, out var phones) ? phones
            : part.Any(char.IsLetterOrDigit) ? ReadWords(part, line.Options["accent"])
            : NoSounds().Replace(part, "");
    }

    private static string ReadWords(string words, string accent)
    {
        using var scratch = new Scratch();
        Programs.Run("espeak-ng", "-q", "--ipa", "-v", accent, $"--phonout={scratch["phones"]}", words);
        var phones = NoSounds().Replace(File.ReadAllText(scratch["phones"]).Trim(), "");
        // The blanks at the edges hold these words and their neighbours apart.
        return words.Replace(words.Trim(), phones);
    }

    /// <summary>Hyphens, opening marks, and the names of languages around foreign words.</summary>
    [GeneratedRegex(@"[-¡¿]|\([a-z-]+\)")]
    private static partial Regex NoSounds();
}
