namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    /// <summary>
    /// Lays this map over another, its first pixel on (ofsX, ofsY), and calls the operation with the indices of each
    /// pair of pixels, leaving out those that the skipmap (see <see cref="SkipmapCache"/>) steps over.
    /// </summary>
    public void Paint<T2>(Pixmap<T2> dst, int ofsX, int ofsY, Action<int, int> operation, uint[]? skipmap)
    {
        int x0 = Math.Max(0, ofsX), x1 = Math.Min(dst.w, ofsX + w);
        int y0 = Math.Max(0, ofsY), y1 = Math.Min(dst.h, ofsY + h);
        if (x0 >= x1) return;

        for (var y = y0; y < y1; y++)
        {
            // Each pair's indices are these plus x.
            int source = (y - ofsY) * w - ofsX, target = y * dst.w;
            for (var x = x0; x < x1; x++)
            {
                var skip = skipmap is null ? SkipmapCache.Process : skipmap[x + source];
                if (skip == SkipmapCache.Process)
                {
                    operation(x + source, x + target);
                    continue;
                }
                if (skip == SkipmapCache.End) return;

                int dx = (short)skip, dy = (short)(skip >> 16);
                if (dy < 0 || dy == 0 && dx <= 0) throw new ArgumentException("The skipmap leads backwards", nameof(skipmap));
                y += dy;
                if (y >= y1) return;
                source += dy * w;
                target += dy * dst.w;

                // The loop itself goes on by one column.
                x = Math.Max(x + dx, x0) - 1;
            }
        }
    }

    /// <summary>Each pixel below becomes the operation's result for the pair.</summary>
    public void Blend<T2>(Pixmap<T2> dst, int ofsX, int ofsY, Func<T, T2, T2> operation, uint[]? skipmap)
    {
        var from = pixels;
        var to = dst.pixels;
        Paint(dst, ofsX, ofsY, (i, j) => to[j] = operation(from[i], to[j]), skipmap);
    }
}
