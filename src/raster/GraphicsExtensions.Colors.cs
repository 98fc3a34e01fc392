using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

public static partial class GraphicsExtensions
{
    /// <summary>Gives the smallest part of the map that holds all pixels with an alpha above the level.</summary>
    public static Pixmap<Color> Crop(this Pixmap<Color> pixmap, float level) => pixmap.Crop(c => c.a > level);
    public static Pixmap<Color32> Crop(this Pixmap<Color32> pixmap, byte level) => pixmap.Crop(c => c.a > level);

    public static void FloodFill(this Pixmap<Color> pixmap, int sx, int sy, Color replacement) =>
        pixmap.FloodFill(sx, sy, replacement, static (c0, c1) => c0.SameAs(c1));

    public static void FloodFill(this Pixmap<Color32> pixmap, int sx, int sy, Color32 replacement) =>
        pixmap.FloodFill(sx, sy, replacement, static (c0, c1) => c0.SameAs(c1));
}
