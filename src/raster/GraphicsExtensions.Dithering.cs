using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Floyd-Steinberg dithering: each pixel becomes a colour of the palette. The difference to its old colour is shared out among the
/// neighbours that are converted later.
/// </summary>
public static partial class GraphicsExtensions
{
    /// <summary>Dithers for the 16-bit formats. For other formats the map stays as it is.</summary>
    public static void FloydSteinberg(this Pixmap<Color> pixmap, TextureFormat format)
    {
        if (format is TextureFormat.ARGB4444 or TextureFormat.RGBA4444) pixmap.FloydSteinberg(ColorPalette.RGBA4444);
        if (format is TextureFormat.RGB565) pixmap.FloydSteinberg(ColorPalette.RGB565);
    }

    public static void FloydSteinberg(this Pixmap<Color32> pixmap, TextureFormat format)
    {
        if (format is TextureFormat.ARGB4444 or TextureFormat.RGBA4444) pixmap.FloydSteinberg(Color32Palette.RGBA4444);
        if (format is TextureFormat.RGB565) pixmap.FloydSteinberg(Color32Palette.RGB565);
    }

    public static void FloydSteinberg(this Pixmap<Color> pixmap, Func<Color, Color> palette_converter) =>
        Dither<Color, ColorLanes>(pixmap, palette_converter);

    public static void FloydSteinberg(this Pixmap<Color32> pixmap, Func<Color32, Color32> palette_converter) =>
        Dither<Color32, ByteLanes>(pixmap, palette_converter);

    private static void Dither<T, TLanes>(Pixmap<T> pixmap, Func<T, T> convert) where TLanes : ILanes<T>
    {
        var pixels = pixmap.pixels;
        var w = pixmap.w;
        var h = pixmap.h;
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
            {
                var i = x + y * w;
                var before = pixels[i];
                pixels[i] = convert(before);
                var error = TLanes.Read(before) - TLanes.Read(pixels[i]);

                if (x < w - 1) AddError(i + 1, 7 / 16f);
                if (y == h - 1) continue;
                if (x > 0) AddError(i + w - 1, 3 / 16f);
                AddError(i + w, 5 / 16f);
                if (x < w - 1) AddError(i + w + 1, 1 / 16f);

                void AddError(int at, float share) => pixels[at] = TLanes.Write(TLanes.Read(pixels[at]) + error * share);
            }
    }
}
