using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Finds the nearest of some colours, and rounds to the colours that 16-bit pictures can hold.</summary>
public class ColorPalette(Color[] palette)
{
    private const float color4Factor = 15, color5Factor = 31, color6Factor = 63;

    public Color[] palette = palette;
    public int palette_size = palette.Length;

    public Color FindRGB(Color c) => Find(c, 0);
    public Color FindRGBA(Color c) => Find(c, 1);

    public static Color RGBA4444(Color c) =>
        new(Round(c.r, color4Factor), Round(c.g, color4Factor), Round(c.b, color4Factor), Round(c.a, color4Factor));

    public static Color RGB565(Color c) =>
        new(Round(c.r, color5Factor), Round(c.g, color6Factor), Round(c.b, color5Factor));

    private static float Round(float part, float factor) => (int)(part * factor + 0.5f) / factor;

    /// <summary>The first of the nearest entries; the colour itself when none is at all near.</summary>
    private Color Find(Color c, float alphaWeight)
    {
        var (best, nearest) = (c, 5f);
        foreach (var entry in palette)
        {
            var (r, g, b, a) = (entry.r - c.r, entry.g - c.g, entry.b - c.b, entry.a - c.a);
            var distance = r * r + g * g + b * b + a * a * alphaWeight;
            if (distance < nearest) (best, nearest) = (entry, distance);
        }
        return best;
    }
}
