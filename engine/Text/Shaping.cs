using SkiaSharp.HarfBuzz;

namespace Kelvo.Engine;

/// <summary>Places the letters of scripts such as Arabic, in which letters join, change their places or run from right to left.</summary>
internal static class Shaping
{
    private static readonly Dictionary<FontFace, SKShaper> Shapers = [];

    /// <summary>
    /// True for the scripts from Hebrew to Myanmar, for Khmer, and for the special codes of joined Hebrew and Arabic letters. The letters
    /// of other scripts, such as Latin, Cyrillic and Chinese, are simply put one after another.
    /// </summary>
    public static bool Needed(int c) =>
        c is >= 0x0590 and < 0x10a0 or >= 0x1780 and < 0x1800 or >= 0xfb1d and < 0xfe00 or >= 0xfe70 and < 0xff00;

    public static bool RightToLeft(int c) => c is >= 0x0590 and < 0x0900 or >= 0xfb1d and < 0xfe00 or >= 0xfe70 and < 0xff00;

    /// <summary>Returns the letters of a word from left to right. The source is the place of a letter's character in the word.</summary>
    public static IEnumerable<(ushort glyph, int source, float advance, float y)> Shape(FontFace face, string word)
    {
        if (!Shapers.TryGetValue(face, out var shaper))
        {
            shaper = new(face.Typeface);
            Shapers.Add(face, shaper);
        }
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(word);
        buffer.GuessSegmentProperties();
        var result = shaper.Shape(buffer, face.Font);
        for (var i = 0; i < result.Codepoints.Length; i++)
        {
            var place = result.Points[i];
            var end = i + 1 < result.Points.Length ? result.Points[i + 1].X : result.Width;
            var advance = (end - place.X) / FontFace.Em;
            yield return ((ushort)result.Codepoints[i], (int)result.Clusters[i], advance, -place.Y / FontFace.Em);
        }
    }
}
