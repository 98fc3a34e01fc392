using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Scenarios;

/// <summary>
/// Numbers as scripts write them: "3", "2.5", or "1:6" for a random number from 1 to 6. If the end of a range is no number, as in "4:", the
/// range gives its start.
/// </summary>
public static class ScriptNumbers
{
    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    // Adding 0 makes "0" of "-0", which labels and comparisons of texts would take for something else.
    public static string Write(float value) => (value + 0f).ToString("G7", Invariant);
    public static string Write(double value) => (value + 0.0).ToString("G15", Invariant);

    /// <summary>Reads a whole number. For a range such as "1:6" the value is a random number from 1 to 6.</summary>
    public static bool ParseInt(string text, out int value)
    {
        if (Split(text) is not (var from, var to)) return int.TryParse(text, NumberStyles.Integer, Invariant, out value);
        if (!int.TryParse(from, NumberStyles.Integer, Invariant, out value)) return false;
        if (int.TryParse(to, NumberStyles.Integer, Invariant, out var end))
            value = Rng.Inclusive(Math.Min(value, end), Math.Max(value, end));
        return true;
    }

    public static bool ParseFloat(string text, out float value)
    {
        if (Split(text) is not (var from, var to)) return ParseFinite(text, out value);
        if (!ParseFinite(from, out value)) return false;
        if (ParseFinite(to, out var end)) value = Rng.Range(value, end);
        return true;
    }

    /// <summary>Also rewrites the text as a plain number: "05" becomes "5", and "1:6" becomes the random number.</summary>
    public static bool TryParseNumber(ref string text, out double number)
    {
        number = 0;
        if (text.Contains('.'))
        {
            if (!ParseFloat(text, out var real)) return false;
            text = Write(real);
            number = real;
            return true;
        }
        if (!ParseInt(text, out var whole)) return false;
        text = whole.ToString(Invariant);
        number = whole;
        return true;
    }

    private static (string from, string to)? Split(string text)
    {
        var colon = text.IndexOf(':');
        return colon < 0 ? null : (text[..colon], text[(colon + 1)..]);
    }

    /// <summary>"NaN" and "Infinity" do not count as numbers, because a wait of that many seconds would never end.</summary>
    private static bool ParseFinite(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, Invariant, out value) && float.IsFinite(value);
}
