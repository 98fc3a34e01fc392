/*
 * Replaces a colour by the nearest one of a palette, or rounds its parts to the levels that fewer
 * bits can hold. Nearness is the sum of squared differences, and the rounded colours still have 8
 * bits per part.
 */
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary><see cref="ColorPalette"/> for 8-bit colours.</summary>
public class Color32Palette(Color32[] palette)
{
    /// <summary>These factors turn a part with 8 bits into a part with 4, 5 or 6 bits.</summary>
    public const float Color4_factor = 15 / 255f, Color5_factor = 31 / 255f, Color6_factor = 63 / 255f;

    public Color32[] palette = palette;
    public int palette_size = palette.Length;

    public Color32 FindRGB(Color32 c) => Find(c, 0);
    public Color32 FindRGBA(Color32 c) => Find(c, 1);

    public static Color32 RGBA4444(Color32 c) =>
        new(Round(c.r, Color4_factor), Round(c.g, Color4_factor), Round(c.b, Color4_factor), Round(c.a, Color4_factor));

    public static Color32 RGB565(Color32 c) =>
        new(Round(c.r, Color5_factor), Round(c.g, Color6_factor), Round(c.b, Color5_factor));

    private static byte Round(byte part, float factor)
    {
        // With Color4_factor, 100 gives 5.88, so level 6, which goes back to 102.
        var level = (int)(part * factor + 0.5f);
        return (byte)(level / factor + 0.5f);
    }

    private Color32 Find(Color32 c, int alphaWeight)
    {
        // An empty palette gives the colour itself back.
        var best = c;
        var nearest = int.MaxValue;
        foreach (var entry in palette)
        {
            var r = entry.r - c.r;
            var g = entry.g - c.g;
            var b = entry.b - c.b;
            var a = entry.a - c.a;
            // With the weight 0 alpha does not count, yet the result carries the alpha of the
            // entry.
            var distance = r * r + g * g + b * b + a * a * alphaWeight;
            // Of equally near entries, the first wins.
            if (distance < nearest)
            {
                best = entry;
                nearest = distance;
            }
        }
        return best;
    }
}
