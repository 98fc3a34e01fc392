using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Finds the nearest of some colours, and rounds to the colours that 16-bit pictures can hold.</summary>
public class ColorPalette(Color[] palette)
{
    /// <summary>The highest value of a colour part with 4, 5 or 6 bits.</summary>
    public const float Color4_factor = 15, Color5_factor = 31, Color6_factor = 63;

    public Color[] palette = palette;
    public int palette_size = palette.Length;

    public Color FindRGB(Color c) => Find(c, 0);
    public Color FindRGBA(Color c) => Find(c, 1);

    public static Color RGBA4444(Color c) =>
        new(Round(c.r, Color4_factor), Round(c.g, Color4_factor), Round(c.b, Color4_factor), Round(c.a, Color4_factor));

    public static Color RGB565(Color c) =>
        new(Round(c.r, Color5_factor), Round(c.g, Color6_factor), Round(c.b, Color5_factor));

    private static float Round(float part, float factor) => (int)(part * factor + 0.5f) / factor;

    /// <summary>Gives the first of the nearest entries, or the colour itself when no entry is near enough.</summary>
    private Color Find(Color c, float alphaWeight)
    {
        var best = c;
        // An entry must be nearer than this. Two colours with parts from 0 to 1 have a squared distance of at most 4, so the limit only
        // matters for colours outside this range.
        var nearest = 5f;
        foreach (var entry in palette)
        {
            var r = entry.r - c.r;
            var g = entry.g - c.g;
            var b = entry.b - c.b;
            var a = entry.a - c.a;
            var distance = r * r + g * g + b * b + a * a * alphaWeight;
            if (distance < nearest)
            {
                best = entry;
                nearest = distance;
            }
        }
        return best;
    }
}
