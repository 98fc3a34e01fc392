using System.Text.Json;
using System.Text.RegularExpressions;

namespace Kelvo.Engine;

/// <summary>Makes JSON from outside ready for a parser.</summary>
public static partial class JsonText
{
    /// <summary>Every value takes much more memory than its text. Without a limit, a long list of "{}" could fill the memory.</summary>
    private const int MostValues = 200_000;

    /// <summary>The code of the sign that stands for an unknown letter.</summary>
    private const string Unknown = @"\ufffd";

    /// <summary>
    /// Some letters are written as two codes, such as <c>\ud83d\ude00</c>. When one of the two is missing, the parser would fail later,
    /// when the text is read from it. So a single half is replaced by the code for an unknown letter.
    /// </summary>
    /// <exception cref="JsonException">The text holds so many values that they could fill the memory.</exception>
    public static string Checked(string json)
    {
        // A comma or an opening bracket stands before each item of a list and each property of an object. So the text holds at most one
        // value more than it has such characters.
        if (json.AsSpan().CountAny(",[{") > MostValues) throw new JsonException("The text holds too many values.");
        return json.Contains(@"\ud", StringComparison.OrdinalIgnoreCase) ? WithWholeLetters(json) : json;
    }

    private static string WithWholeLetters(string json)
    {
        var whole = json.ToCharArray();
        foreach (var escape in Escapes().EnumerateMatches(json))
        {
            // A single half is as long as the code for an unknown letter. Two halves are longer, and all other matches are shorter.
            var isHalf = escape.Length == Unknown.Length;
            if (isHalf) Unknown.CopyTo(whole.AsSpan(escape.Index));
        }
        return new(whole);
    }

    /// <summary>
    /// Finds two halves that belong together, a single half, or a backslash with any other character. The last kind is there for the text
    /// <c>\\ud83d</c>, in which the first backslash belongs to the second one and no code begins.
    /// </summary>
    [GeneratedRegex(@"\\ud[89ab][0-9a-f]{2}\\ud[c-f][0-9a-f]{2}|\\ud[89a-f][0-9a-f]{2}|\\.", RegexOptions.IgnoreCase)]
    private static partial Regex Escapes();
}
