namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    /// <summary>
    /// Lays this map over dst, with the first pixel at (ofsX, ofsY). Wherever two pixels lie over each other, calls the operation with the
    /// index of the pixel in this map and the index of the pixel in dst. A skipmap, see <see cref="SkipmapCache"/>, can leave out pixels.
    /// </summary>
    public void Paint<T2>(Pixmap<T2> dst, int ofsX, int ofsY, Action<int, int> operation, uint[]? skipmap)
    {
        int x0 = Math.Max(0, ofsX), x1 = Math.Min(dst.w, ofsX + w);
        int y0 = Math.Max(0, ofsY), y1 = Math.Min(dst.h, ofsY + h);

        for (var y = y0; y < y1; y++)
        {
            // The pixel at column x has the index x + source in this map and x + target in dst.
            int source = (y - ofsY) * w - ofsX, target = y * dst.w;
            var x = x0;
            while (x < x1)
            {
                var skip = skipmap is null ? SkipmapCache.Process : skipmap[x + source];
                if (skip == SkipmapCache.Process)
                {
                    operation(x + source, x + target);
                    x++;
                    continue;
                }
                if (skip == SkipmapCache.End) return;

                // The low half of the entry is the step in columns, and the high half is the step in rows.
                int dx = (short)skip, dy = (short)(skip >> 16);
                var leadsOn = dy > 0 || (dy == 0 && dx > 0);
                if (!leadsOn) throw new ArgumentException("The skipmap leads backwards", nameof(skipmap));

                // The step can lead to a later row. The inner loop then goes on in that row, so y, source and target change together.
                y += dy;
                if (y >= y1) return;
                source += dy * w;
                target += dy * dst.w;

                // A step to a later row can lead to a column left of dst. Nothing can be painted there, so the loop goes on at the left
                // edge of dst.
                x = Math.Max(x + dx, x0);
            }
        }
    }

    /// <summary>Replaces each covered pixel of dst by the operation's result for the two pixels.</summary>
    public void Blend<T2>(Pixmap<T2> dst, int ofsX, int ofsY, Func<T, T2, T2> operation, uint[]? skipmap)
    {
        var from = pixels;
        var to = dst.pixels;
        Paint(dst, ofsX, ofsY, (i, j) => to[j] = operation(from[i], to[j]), skipmap);
    }
}
