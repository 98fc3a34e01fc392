/*
 * Turns the text of SVG attributes into numbers, ids, colours and matrices for SvgReader. Colours
 * and transforms cut out what lies between their brackets and pass it to Numbers, which reads each
 * piece with Number. Nothing is kept between calls. Text that cannot be read throws, and
 * SvgReader.Node turns such an exception into an SvgException that knows the element.
 */
using System.Globalization;
using System.Reflection;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Numbers, colours and transforms as SVG writes them.</summary>
internal static class SvgValues
{
    public static float Number(string text)
    {
        var value = text.AsSpan().Trim();
        // A percentage becomes a share of 1, so "50%" gives 0.5, while "12px" gives 12.
        if (value.EndsWith("%")) return float.Parse(value[..^1], CultureInfo.InvariantCulture) / 100;
        return float.Parse(value.EndsWith("px") ? value[..^2] : value, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Separators in a row count as one, so "1, 2" gives two numbers and an empty text gives an
    /// empty array.
    /// </summary>
    public static float[] Numbers(string text) =>
        [.. text.Split([' ', ',', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries).Select(Number)];

    /// <summary>The id in "url(#id)".</summary>
    public static string IdIn(string url) => url[4..].Trim(')', '\'', '"', ' ', '#');

    public static SKColor ToColor(string text)
    {
        text = text.Trim();
        if (text.StartsWith("rgb"))
        {
            // SvgVocabulary refuses colours in percent, so red, green and blue go from 0 to 255.
            var n = Numbers(text[(text.IndexOf('(') + 1)..].TrimEnd(')'));
            // Alpha is written from 0 to 1, unlike the other three: 0.5 becomes 127.5 and is
            // rounded to 128.
            var alpha = n.Length > 3 ? n[3] : 1;
            return new(ToByte(n[0]), ToByte(n[1]), ToByte(n[2]), ToByte(alpha * 255));
        }
        if (Color.TryParse(text, out var hex))
        {
            Color32 c = hex;
            return new(c.r, c.g, c.b, c.a);
        }
        // Finds a colour name among the fields of SKColors in any case, so "darkred" finds
        // DarkRed.
        var field = typeof(SKColors).GetField(text, BindingFlags.IgnoreCase | BindingFlags.Public | BindingFlags.Static);
        return field?.GetValue(null) is SKColor named ? named : throw new FormatException($"\"{text}\" is no colour");
    }

    public static SKMatrix Transform(string text)
    {
        var all = SKMatrix.Identity;
        foreach (var call in text.Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var open = call.IndexOf('(');
            if (open < 0) throw new FormatException($"\"{text}\" is no transform");
            var n = Numbers(call[(open + 1)..]);
            var step = call[..open].Trim(' ', ',') switch
            {
                "translate" => SKMatrix.CreateTranslation(n[0], n.Length > 1 ? n[1] : 0),
                "scale" => SKMatrix.CreateScale(n[0], n.Length > 1 ? n[1] : n[0]),
                "rotate" => n.Length > 2 ? SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]) : SKMatrix.CreateRotationDegrees(n[0]),
                "skewX" => SKMatrix.CreateSkew(MathF.Tan(n[0] * Mathf.Deg2Rad), 0),
                "skewY" => SKMatrix.CreateSkew(0, MathF.Tan(n[0] * Mathf.Deg2Rad)),
                // SVG lists the numbers column by column, SKMatrix row by row.
                "matrix" => new SKMatrix(n[0], n[2], n[4], n[1], n[3], n[5], 0, 0, 1),
                _ => throw new FormatException($"\"{text}\" is no transform"),
            };
            // The last step in the text acts on a point first: "translate(10 0) scale(2)" takes x
            // = 1 to 2, then to 12. SvgReader.Expand relies on this order when it appends its
            // shift.
            all = SKMatrix.Concat(all, step);
        }
        return all;
    }

    private static byte ToByte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 255));
}
