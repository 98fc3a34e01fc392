using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// A letter that has been drawn into the atlas. Advance and Box are in shares of the font size. X, Y, Width and Height are the letter's
/// place in the atlas, in pixels.
/// </summary>
internal sealed record Glyph(float Advance, Rect Box, int X, int Y, int Width, int Height)
{
    public bool Visible => Width > 0;

    public static Glyph Invisible(float advance) => new(advance, Box: default, X: 0, Y: 0, Width: 0, Height: 0);
}

/// <summary>One weight of a typeface. Letters are drawn into the atlas when they are first needed.</summary>
internal sealed class FontFace
{
    /// <summary>The font size in which letters are drawn into the atlas, in pixels.</summary>
    public const float Em = 64;

    private readonly SKFont font;
    private readonly float rounding;
    private readonly Dictionary<ushort, Glyph> glyphs = [];
    private readonly Dictionary<int, ushort> indices = [];

    /// <summary><paramref name="rounding"/> is the radius of corners as a share of the font size.</summary>
    public FontFace(SKTypeface typeface, float rounding = 0)
    {
        this.rounding = rounding;
        Typeface = typeface;
        font = new(typeface, Em) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        font.GetFontMetrics(out var m);
        Ascent = -m.Ascent / Em;
        Descent = m.Descent / Em;
        LineHeight = Ascent + Descent + m.Leading / Em;
        XHeight = m.XHeight / Em;
    }

    public SKTypeface Typeface { get; }
    public SKFont Font => font;
    public float Ascent { get; }
    public float Descent { get; }
    public float LineHeight { get; }
    public float XHeight { get; }

    /// <summary>
    /// When true, the capital I has a bar at each end, as children learn to write it. So it does not look like a small l.
    /// </summary>
    public bool BarsCapitalI { get; init; }

    public bool Has(int character) => IndexOf(character) != 0;
    public Glyph Of(int character) => At(IndexOf(character));

    /// <summary>Returns a letter by the number that it has in the typeface. Shaping gives such numbers instead of characters.</summary>
    public Glyph At(ushort index)
    {
        if (glyphs.TryGetValue(index, out var known)) return known;
        var glyph = Draw(index);
        glyphs[index] = glyph;
        return glyph;
    }

    /// <summary>Returns the number of a character in the typeface, or 0 when the typeface lacks it.</summary>
    private ushort IndexOf(int character)
    {
        if (indices.TryGetValue(character, out var known)) return known;
        var index = font.GetGlyph(character);
        indices[character] = index;
        return index;
    }

    private Glyph Draw(ushort index)
    {
        Span<float> advance = stackalloc float[1];
        font.GetGlyphWidths([index], advance, []);
        using var drawn = font.GetGlyphPath(index);
        var isBarred = BarsCapitalI && drawn != null && index == IndexOf('I');
        using var barred = isBarred ? Barred(drawn!.TightBounds, ref advance[0]) : null;
        var letter = barred ?? drawn;
        if (letter == null || letter.IsEmpty) return Glyph.Invisible(advance[0] / Em);
        // Simplify removes the edges that lie inside the letter where its strokes overlap.
        using var outline = SoftCorners.Of(letter.Simplify() ?? letter, rounding * Em);
        var box = outline.TightBounds;
        var left = (int)MathF.Floor(box.Left) - DistanceField.Spread;
        var top = (int)MathF.Floor(box.Top) - DistanceField.Spread;
        var width = (int)MathF.Ceiling(box.Right) + DistanceField.Spread - left;
        var height = (int)MathF.Ceiling(box.Bottom) + DistanceField.Spread - top;
        outline.Transform(SKMatrix.CreateTranslation(-left, -top));
        // A letter that finds no room is left out, so that the game can go on.
        if (GlyphAtlas.Add(DistanceField.Draw(outline, width, height), width, height) is not var (x, y))
            return Glyph.Invisible(advance[0] / Em);
        // In the outline, y grows downwards. In the box of a glyph, y grows upwards.
        var area = new Rect(left / Em, -(top + height) / Em, width / Em, height / Em);
        return new(advance[0] / Em, area, x, y, width, height);
    }

    /// <summary>Draws the capital I anew, from its stem and two bars. The bars make the letter wider, so its advance changes.</summary>
    private static SKPath Barred(SKRect stem, ref float advance)
    {
        var overhang = 0.85f * stem.Width;
        // As in the typeface's own E, a bar is a little thinner than the stem.
        var thickness = 0.82f * stem.Width;
        // The free space beside the bars is half as wide as the space beside the plain letter.
        var left = stem.Left / 2;
        var right = left + stem.Width + 2 * overhang;
        using var letter = new SKPathBuilder();
        letter.AddRect(new(left, stem.Top, right, stem.Top + thickness));
        letter.AddRect(new(left + overhang, stem.Top, right - overhang, stem.Bottom));
        letter.AddRect(new(left, stem.Bottom - thickness, right, stem.Bottom));
        advance = right + left;
        return letter.Detach();
    }
}
