using System.Globalization;
using System.Text;

namespace Kelvo.ToolKit.Core;

/// <summary>Cutting, joining, reading and printing texts, the same in every culture.</summary>
public static partial class StringUtils
{
    private static readonly string[] newlineSeparators = ["\r\n", "\n\r", "\n", "\r"];

    /// <summary>The lines of the text, empty ones kept.</summary>
    public static string[] SplitLines(string s) => s.Split(newlineSeparators, StringSplitOptions.None);

    /// <summary>Cuts the text at the first separator. When the text has no separator, s0 is the whole text and s1 is empty.</summary>
    public static bool SplitBy(string s, string? sep, out string s0, out string s1)
    {
        var at = string.IsNullOrEmpty(sep) ? -1 : s.IndexOf(sep, StringComparison.Ordinal);
        s0 = at < 0 ? s : s[..at];
        s1 = at < 0 ? "" : s[(at + sep!.Length)..];
        return at >= 0;
    }

    /// <summary>The characters from iStart to the one before iEnd. Negative positions count from the end of the text.</summary>
    public static string Slice(string s, int iStart, int? iEnd = null)
    {
        var (start, end) = CollectionsUtils.SliceRange(s.Length, iStart, iEnd ?? s.Length);
        return s[start..end];
    }

    /// <summary>Joins the parts with the separator s. Empty parts at the beginning get no separator.</summary>
    public static string Join(string? s, IEnumerable<string?> parts)
    {
        var text = new StringBuilder();
        foreach (var part in parts) text.Append(text.Length > 0 ? s : null).Append(part);
        return text.ToString();
    }

    public static string Join<T>(string? s, IEnumerable<T> parts) =>
        Join(s, parts.Select(part => Convert.ToString(part, CultureInfo.InvariantCulture)));

    /// <summary>
    /// Text input sends some characters in two halves. For the first half, the result is null; for the second half, it is the whole
    /// character.
    /// </summary>
    public static string? InputCharOrPair(char input_char, ref char prev_input_char)
    {
        var previous = prev_input_char;
        prev_input_char = '\0';
        if (input_char == 0) return null;
        if (!char.IsSurrogate(input_char)) return input_char.ToString();
        if (previous != 0) return SurrogatePairToString(input_char, previous);
        prev_input_char = input_char;
        return null;
    }

    /// <summary>Joins the two halves of a character, which may come in either order. The result is null when they do not match.</summary>
    public static string? SurrogatePairToString(char a, char b)
    {
        if (char.IsSurrogatePair(a, b)) return $"{a}{b}";
        return char.IsSurrogatePair(b, a) ? $"{b}{a}" : null;
    }

    /// <summary>The text without its last character, which may consist of two halves.</summary>
    public static string StringMinusCodepoint(string? s)
    {
        if (string.IsNullOrEmpty(s)) return "";
        var endsInPair = s.Length > 1 && char.IsSurrogatePair(s[^2], s[^1]);
        return endsInPair ? s[..^2] : s[..^1];
    }

    public static bool ParseBool(string? s, bool fallback = false) => bool.TryParse(s, out var value) ? value : fallback;

    /// <summary>Also reads numbers such as "1,000" and "12.00". For "12.5" the result is the fallback.</summary>
    public static int ParseInt(string? s, int fallback = 0) =>
        int.TryParse(s, NumberStyles.Number, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static float ParseFloat(string? s, float fallback = 0)
    {
        if (!float.TryParse(s, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return fallback;
        // A number that is too large is read as infinity, but so is the word for it, which has no digits.
        var isTooLarge = float.IsInfinity(value) && s.Any(char.IsAsciiDigit);
        return isTooLarge ? fallback : value;
    }

    public static string PrintBool(bool value) => value.ToString();

    public static string PrintInt(int value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>Prints at most seven digits, as older builds did.</summary>
    public static string PrintFloat(float value) => value.ToString("G7", CultureInfo.InvariantCulture);
}
