using SkiaSharp.HarfBuzz;

namespace Kelvo.Engine;

/// <summary>Places the letters of scripts in which they join, move or run from right to left.</summary>
internal static class Shaping
{
    private static readonly Dictionary<FontFace, SKShaper> Shapers = [];

    /// <summary>
    /// The scripts from Hebrew up to Myanmar need it, and Khmer, and the joined forms of Hebrew and Arabic letters that have codes of their
    /// own. Latin, Greek, Cyrillic and the ideographs just stand one after the other.
    /// </summary>
    public static bool Needed(int c) =>
        c is >= 0x0590 and < 0x10a0 or >= 0x1780 and < 0x1800 or >= 0xfb1d and < 0xfe00 or >= 0xfe70 and < 0xff00;

    public static bool RightToLeft(int c) => c is >= 0x0590 and < 0x0900 or >= 0xfb1d and < 0xfe00 or >= 0xfe70 and < 0xff00;

    /// <summary>Gives the letters of a word from left to right; their source is counted from the word's beginning.</summary>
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
