using System.Text.Json;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>Makes JSON from outside ready for a parser.</summary>
public static partial class JsonText
{
    /// <summary>A record takes far more memory than the two signs that may stand for it.</summary>
    private const int MostValues = 200_000;

    private const string Unknown = @"\ufffd";

    /// <summary>
    /// Some letters are written as two codes. Parsers accept one half without the other, but fail when the text is wanted, so a lone half
    /// becomes the sign for an unknown letter.
    /// </summary>
    /// <exception cref="JsonException">The text holds so many values that they could fill the memory.</exception>
    public static string Checked(string json)
    {
        if (json.AsSpan().CountAny(",[{") > MostValues) throw new JsonException("The text holds too many values.");
        return json.Contains(@"\ud", StringComparison.OrdinalIgnoreCase) ? WithWholeLetters(json) : json;
    }

    private static string WithWholeLetters(string json)
    {
        var whole = json.ToCharArray();
        foreach (var escape in Escapes().EnumerateMatches(json))
        {
            // Whole letters are longer and other escapes shorter.
            var isHalf = escape.Length == Unknown.Length;
            if (isHalf) Unknown.CopyTo(whole.AsSpan(escape.Index));
        }
        return new(whole);
    }

    /// <summary>Two halves that belong together, else one alone, else any other sign after a backslash.</summary>
    [GeneratedRegex(@"\\ud[89ab][0-9a-f]{2}\\ud[c-f][0-9a-f]{2}|\\ud[89a-f][0-9a-f]{2}|\\.", RegexOptions.IgnoreCase)]
    private static partial Regex Escapes();
}
