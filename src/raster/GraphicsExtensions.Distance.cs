namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Distance transforms, in place. Maps of vectors lead each pixel to a near seed; maps of numbers hold the least of
/// cost + squared distance over all pixels. Seeds cost 0; what is no source holds <see cref="FarVector"/> or <see cref="FarCost"/>.
/// </summary>
public static partial class GraphicsExtensions
{
    /// <summary>The float transform leaves out pixels that cost more.</summary>
    private const float Unreachable = 1e20f;

    public static void DistanceTransform<T>(this Pixmap<Vector2i> df, Pixmap<T> pixmap, Predicate<T> predicate)
    {
        var far = FarVector(df);
        df.Fill(i => predicate(pixmap.pixels[i]) ? default : far);
        df.DistanceTransform();
    }

    public static void DistanceTransform<T>(this Pixmap<int> df, Pixmap<T> pixmap, Func<T, int> conversion)
    {
        var far = FarCost(df);
        df.Fill(i =>
        {
            var cost = conversion(pixmap.pixels[i]);
            return cost >= 0 ? cost : far;
        });
        df.DistanceTransform();
    }

    public static void DistanceTransform<T>(this Pixmap<float> df, Pixmap<T> pixmap, Func<T, float> conversion)
    {
        var far = FarCost(df);
        df.Fill(i =>
        {
            var cost = conversion(pixmap.pixels[i]);
            return cost >= 0 ? cost : far;
        });
        df.DistanceTransform();
    }

    private static Vector2i FarVector<T>(Pixmap<T> map) => new(map.w + 1, map.h + 1);
    private static int FarCost<T>(Pixmap<T> map) => checked((map.w + 1) * (map.w + 1) + (map.h + 1) * (map.h + 1) + 1);

    /// <summary>Neighbours pass on what they have found, up and then down. The seed is a near one, but not always the nearest.</summary>
    public static void DistanceTransform(this Pixmap<Vector2i> df_pixmap)
    {
        if (df_pixmap.count <= 0) return;
        Sweep(df_pixmap, 1);
        Sweep(df_pixmap, -1);
    }

    private static void Sweep(Pixmap<Vector2i> map, int d)
    {
        var farEnd = new Vector2i(map.w - 1, map.h - 1);
        var first = d > 0 ? default : farEnd;
        var last = farEnd - first;
        var far = FarVector(map);
        for (var y = first.y; y >= 0 && y < map.h; y += d)
        {
            var inner = y != first.y;

            // The two loops over a row reach its first pixel only from the second one. A map one pixel wide has no second pixel,
            // so here its only column asks the row before.
            if (map.w == 1 && inner) Offer(0, y, 0, -d);
            for (var x = first.x + d; x >= 0 && x < map.w; x += d)
            {
                if (inner) Offer(x, y, -d, -d);
                if (inner) Offer(x, y, 0, -d);
                Offer(x, y, -d, 0);
                if (inner && x != last.x) Offer(x, y, d, -d);
            }
            for (var x = last.x - d; x >= 0 && x < map.w; x -= d) Offer(x, y, d, 0);
        }

        void Offer(int x, int y, int dx, int dy)
        {
            var found = map[x + dx, y + dy];
            if (found == far) return;
            var way = found + new Vector2i(dx, dy);
            if (SquaredLength(way) < SquaredLength(map[x, y])) map[x, y] = way;
        }
    }

    private static long SquaredLength(Vector2i v) => (long)v.x * v.x + (long)v.y * v.y;

    /// <summary>The result is exact between seeds and far pixels; other costs may come out a little too high.</summary>
    public static void DistanceTransform(this Pixmap<int> im)
    {
        if (im.count <= 0) return;
        for (var x = 0; x < im.w; x++)
        {
            AddSquares(im, x, 1, 1);
            AddSquares(im, x, im.h - 2, -1);
        }
        var line = new int[im.w];
        var apex = new int[im.w];
        var start = new int[im.w];
        for (var y = 0; y < im.h; y++) LowerEnvelope(im.pixels.AsSpan(y * im.w, im.w), line, apex, start);
    }

    /// <summary>1 + 3 + 5 … make up the squares of the distance along a column.</summary>
    private static void AddSquares(Pixmap<int> im, int x, int y, int d)
    {
        for (var step = 1; y >= 0 && y < im.h; y += d)
        {
            var cost = (long)im[x, y - d] + step;
            var better = cost < im[x, y];
            if (better) im[x, y] = (int)cost;
            step = better ? step + 2 : 1;
        }
    }

    /// <summary>Each pixel of the row stands for a parabola on its own cost; the lowest one at each place wins.</summary>
    private static void LowerEnvelope(Span<int> row, int[] costs, int[] apex, int[] start)
    {
        row.CopyTo(costs);
        long Height(int s, long at) => (at - s) * (at - s) + costs[s];

        var q = 0;
        apex[0] = 0;
        start[0] = 0;
        for (var u = 1; u < row.Length; u++)
        {
            while (q >= 0 && Height(apex[q], start[q]) > Height(u, start[q])) q--;
            var takesOver = 0L;
            if (q >= 0)
            {
                var s = apex[q];
                takesOver = ((long)u * u + costs[u] - (long)s * s - costs[s]) / (2L * (u - s)) + 1;
            }
            if (takesOver >= row.Length) continue;
            q++;
            apex[q] = u;
            start[q] = (int)takesOver;
        }
        for (var u = row.Length - 1; u >= 0; u--)
        {
            row[u] = (int)Height(apex[q], u);
            if (u == start[q] && q > 0) q--;
        }
    }

    /// <summary>The result is exact for all costs.</summary>
    public static void DistanceTransform(this Pixmap<float> im)
    {
        if (im.count <= 0) return;
        var n = Math.Max(im.w, im.h);
        var costs = new float[n];
        var apex = new int[n];
        var bound = new float[n + 1];
        for (var x = 0; x < im.w; x++) LowerEnvelope(im, x, im.w, im.h, costs, apex, bound);
        for (var y = 0; y < im.h; y++) LowerEnvelope(im, y * im.w, 1, im.w, costs, apex, bound);
    }

    private static void LowerEnvelope(Pixmap<float> im, int first, int step, int length, float[] costs, int[] apex, float[] bound)
    {
        for (var q = 0; q < length; q++) costs[q] = im.pixels[first + q * step];

        var k = -1;
        for (var q = 0; q < length; q++)
        {
            if (costs[q] >= Unreachable || float.IsNaN(costs[q])) continue;
            var from = float.NegativeInfinity;
            for (; k >= 0; k--)
            {
                from = Crossing(apex[k], q);
                // A parabola that the new one undercuts from its very beginning is dropped.
                if (from > bound[k]) break;
            }
            k++;
            apex[k] = q;
            bound[k] = from;
            bound[k + 1] = float.PositiveInfinity;
        }
        if (k < 0) return;

        k = 0;
        for (var q = 0; q < length; q++)
        {
            while (bound[k + 1] < q) k++;
            im.pixels[first + q * step] = costs[apex[k]] + (float)((long)(q - apex[k]) * (q - apex[k]));
        }

        float Crossing(int p, int q) => (costs[q] + (float)((long)q * q) - (costs[p] + (float)((long)p * p))) / (2f * q - 2f * p);
    }
}
