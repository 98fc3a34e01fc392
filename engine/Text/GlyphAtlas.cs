using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Holds all letters drawn so far, of all fonts, in one texture: captions of any font draw in one go.</summary>
internal static class GlyphAtlas
{
    private const int FirstSide = 1024, LargestSide = 4096, Gap = 1;

    /// <summary>The place for the next letter, and the height of the row so far.</summary>
    private static int x, y, rowHeight;
    private static Glyph? line;

    public static Texture Texture { get; } = new(FirstSide, FirstSide, "Letters");

    /// <summary>The number grows when letters moved to other texture coordinates.</summary>
    public static int Version { get; private set; }

    /// <summary>The middle of a long bar, for lines under and through text.</summary>
    public static Glyph Line => line ??= DrawLine();

    /// <summary>Distances go into alpha, so that a letter in any other shader still looks like one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static (int x, int y) Add(byte[] field, int width, int height)
    {
        if (x + width > Texture.Width)
        {
            x = 0;
            y = y + rowHeight + Gap;
            rowHeight = 0;
        }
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

    /// <summary>The atlas becomes twice as high and wide; what is there keeps its pixels, not its share of the texture.</summary>
    private static void Grow()
    {
        if (Texture.Width >= LargestSide) throw new InvalidOperationException("Too many different letters for one texture");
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
        // The bar reaches out of its picture on both sides, so that the part that is used has no ends.
        builder.AddRect(SKRect.Create(-side, edge, 3 * side, thickness));
        using var bar = builder.Detach();
        var (left, bottom) = Add(DistanceField.Draw(bar, side, side), side, side);
        return new(Advance: 1, Box: new(0, 0, 1, side / FontFace.Em), X: left + side / 2 - 1, Y: bottom, Width: 2, Height: side);
    }
}
