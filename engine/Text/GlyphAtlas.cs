using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Holds the letters of all fonts in one texture, so that captions in different fonts can be drawn together.</summary>
internal static class GlyphAtlas
{
    private const int FirstSide = 1024, LargestSide = 4096, Gap = 1;

    /// <summary>The place for the next letter, and the height of the highest letter in its row.</summary>
    private static int x, y, rowHeight;
    private static Glyph? line;

    public static Texture Texture { get; } = new(FirstSide, FirstSide, "Letters");

    /// <summary>This number grows with the size of the texture, because the texture coordinates of all letters change then.</summary>
    public static int Version { get; private set; }

    /// <summary>A piece of a horizontal bar, for lines under and through text.</summary>
    public static Glyph Line => line ??= DrawLine();

    /// <summary>
    /// Copies the distance field of a letter into the texture and returns its place. The distances are stored as alpha, so that a letter
    /// stays readable even when another shader draws it. Returns null when the texture has no room left.
    /// </summary>
    [MethodImpl(DistanceField.Fast)]
    public static (int x, int y)? Add(byte[] field, int width, int height)
    {
        if (x + width > Texture.Width)
        {
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y + height > LargestSide) return null;
        while (y + height > Texture.Height) Grow();
        var place = (x, y);
        var pixels = Texture.Pixels;
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
                pixels[(y + row) * Texture.Width + x + column] = new(255, 255, 255, field[row * width + column]);
        Texture.Changed();
        x += width + Gap;
        rowHeight = Math.Max(rowHeight, height);
        return place;
    }

    /// <summary>Makes the texture twice as wide and high. Each letter stays at the same pixels.</summary>
    private static void Grow()
    {
        var old = Texture.Pixels;
        var side = Texture.Width;
        Texture.Resize(side * 2, side * 2);
        for (var row = 0; row < side; row++) old.AsSpan(row * side, side).CopyTo(Texture.Pixels.AsSpan(row * side * 2));
        Version++;
    }

    private static Glyph DrawLine()
    {
        const int side = 4 * DistanceField.Spread, thickness = 5, edge = (side - thickness) / 2;
        using var builder = new SKPathBuilder();
        // The shadow of a letter may show a little of what lies beside the letter in the texture. So the bar ends well inside its picture.
        builder.AddRect(SKRect.Create(DistanceField.Spread, edge, side - 2 * DistanceField.Spread, thickness));
        using var bar = builder.Detach();
        if (Add(DistanceField.Draw(bar, side, side), side, side) is not var (left, bottom)) return Glyph.Invisible(advance: 1);
        // The glyph is only the two middle columns of the picture, which can be stretched to a line of any length.
        return new(Advance: 1, Box: new(0, 0, 1, side / FontFace.Em), X: left + side / 2 - 1, Y: bottom, Width: 2, Height: side);
    }
}
