using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// When a brush moves by a few pixels between two stamps, it need not paint pixels that the previous stamp has already covered. There is
/// a skipmap for each small movement, with an entry for each pixel of the brush.
/// <see cref="Process"/> means that the pixel must be painted. <see cref="End"/> means that neither this pixel nor any later pixel must be
/// painted. Every other entry is the way to the next pixel to paint: the rows are in the high half, and the columns, which may be negative,
/// are in the low half.
/// </summary>
public class SkipmapCache
{
    public const uint Process = 0, End = 0xFFFFFFFF;

    /// <summary>An entry has 16 bits for the columns, and one of them is the sign.</summary>
    private const int LongestSide = short.MaxValue;

    public int datasize, radiusX, radiusY, windowW, windowH, windowArea;
    public uint[][]? skipmaps;

    public SkipmapCache(Pixmap<Color32>? pixmap, int rX, int rY) => Update(pixmap, rX, rY);

    /// <summary>
    /// The skipmap for a movement. A movement that is too large gets the skipmap for no movement, which paints every visible pixel.
    /// </summary>
    public uint[]? this[int dx, int dy] => skipmaps?[ID(dx, dy)];

    public int ID(int dx, int dy)
    {
        var isInside = Math.Abs(dx) <= radiusX && Math.Abs(dy) <= radiusY;
        return isInside ? dx + radiusX + (dy + radiusY) * windowW : ID(0, 0);
    }

    /// <summary>Must be called whenever the brush's pixels have changed. A negative radius means the current radius.</summary>
    public void Update(Pixmap<Color32>? pixmap, int rX, int rY)
    {
        if (pixmap is null) return;
        if (pixmap.w is < 0 or > LongestSide || pixmap.h is < 0 or > LongestSide)
            throw new ArgumentException($"There are no skipmaps for a brush of {pixmap.w} x {pixmap.h} pixels");
        pixmap.CheckLength();

        Reserve(pixmap.count, rX < 0 ? radiusX : rX, rY < 0 ? radiusY : rY);
        for (var dy = -radiusY; dy <= radiusY; dy++)
            for (var dx = -radiusX; dx <= radiusX; dx++)
                Build(skipmaps![ID(dx, dy)], pixmap, dx, dy);
    }

    private void Reserve(int pixels, int rX, int rY)
    {
        var width = checked(2 * rX + 1);
        var height = checked(2 * rY + 1);
        // If the area is too large for an int, this throws before any field has changed.
        var area = checked(width * height);

        datasize = pixels;
        radiusX = rX;
        radiusY = rY;
        windowW = width;
        windowH = height;
        windowArea = area;
        if (skipmaps is null || skipmaps.Length < area) skipmaps = new uint[area][];
        for (var i = 0; i < area; i++)
            if (skipmaps[i] is null || skipmaps[i].Length < pixels) skipmaps[i] = new uint[pixels];
    }

    /// <summary>Goes backwards, so that the next pixel to paint is always known.</summary>
    private static void Build(uint[] skipmap, Pixmap<Color32> brush, int dx, int dy)
    {
        // The first stamp of a stroke uses the skipmap for no movement, so this skipmap paints every visible pixel.
        var paintsAll = dx == 0 && dy == 0;
        int nextX = -1, nextY = -1;
        for (var y = brush.h - 1; y >= 0; y--)
            for (var x = brush.w - 1; x >= 0; x--)
            {
                var i = x + y * brush.w;
                if (MustPaint(brush, brush.pixels[i], x + dx, y + dy, paintsAll))
                {
                    nextX = x;
                    nextY = y;
                    skipmap[i] = Process;
                }
                else
                    skipmap[i] = nextX < 0 ? End : (uint)(nextY - y) << 16 | (ushort)(nextX - x);
            }
    }

    private static bool MustPaint(Pixmap<Color32> brush, Color32 pixel, int beforeX, int beforeY, bool paintsAll)
    {
        if (pixel.a == 0) return false;
        if (paintsAll) return true;
        var before = brush.Get(beforeX, beforeY, default);
        var isCovered = before.a == 255 && before.r == pixel.r && before.g == pixel.g && before.b == pixel.b;
        return !isCovered;
    }
}
