namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Distance transforms, in place.
/// In a map of vectors, a seed begins as a zero vector and every other pixel as <see cref="FarVector"/>. Afterwards each pixel holds the
/// way to a nearby seed.
/// In a map of numbers, each pixel begins with a cost, or with <see cref="FarCost"/> if it has none. Afterwards the value at p is the
/// lowest value of cost(q) + |p − q|² for all pixels q of the map.
/// </summary>
public static partial class GraphicsExtensions
{
    /// <summary>The float transform ignores this cost and all higher costs, such as infinity.</summary>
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

    /// <summary>Longer than any way inside the map.</summary>
    private static Vector2i FarVector<T>(Pixmap<T> map) => new(map.w + 1, map.h + 1);

    /// <summary>Higher than the squared length of any way inside the map.</summary>
    private static int FarCost<T>(Pixmap<T> map) => checked((map.w + 1) * (map.w + 1) + (map.h + 1) * (map.h + 1) + 1);

    /// <summary>
    /// Every pixel takes over the shortest way that its neighbours know. The seed found is near, but not always the nearest.
    /// </summary>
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
        var last = d > 0 ? farEnd : default;
        var far = FarVector(map);
        for (var y = first.y; y >= 0 && y < map.h; y += d)
        {
            var hasRowBefore = y != first.y;
            // Old results expect that this loop leaves out the first pixel of the row, so this pixel does not look at the row before. It
            // gets its way from its neighbour in the second loop.
            for (var x = first.x + d; x >= 0 && x < map.w; x += d)
            {
                if (hasRowBefore) Offer(x, y, -d, -d);
                if (hasRowBefore) Offer(x, y, 0, -d);
                Offer(x, y, -d, 0);
                if (hasRowBefore && x != last.x) Offer(x, y, d, -d);
            }
            for (var x = last.x - d; x >= 0 && x < map.w; x -= d) Offer(x, y, d, 0);
            // In a map that is one pixel wide, both loops are empty.
            if (map.w == 1 && hasRowBefore) Offer(0, y, 0, -d);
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

    /// <summary>
    /// The result is exact if every cost is 0 or <see cref="FarCost"/>. With other costs, the result may be too high. In a column with the
    /// costs 0, 2 and 5, the last pixel gets 0 + 2² = 4. The lower value 2 + 1² = 3 is not found, because the cost 2 has already been
    /// replaced by 0 + 1² = 1.
    /// </summary>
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

    /// <summary>The squared distance grows by 1, 3, 5 and so on from pixel to pixel, so the step grows by 2.</summary>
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

    /// <summary>
    /// Each pixel of the row has a parabola: its cost plus the squared distance from the pixel. The result at each place is the lowest
    /// parabola there. From left to right, apex lists the pixels of the lowest parabolas, and start the places where they become the
    /// lowest.
    /// </summary>
    private static void LowerEnvelope(Span<int> row, int[] costs, int[] apex, int[] start)
    {
        row.CopyTo(costs);
        var k = 0;
        apex[0] = 0;
        start[0] = 0;
        for (var x = 1; x < row.Length; x++)
        {
            // If the new parabola is already lower where parabola k starts, parabola k is never the lowest.
            while (k >= 0 && Height(apex[k], start[k]) > Height(x, start[k])) k--;
            var newStart = k < 0 ? 0 : Crossing(apex[k], x) + 1;
            if (newStart >= row.Length) continue;
            k++;
            apex[k] = x;
            start[k] = (int)newStart;
        }
        for (var x = row.Length - 1; x >= 0; x--)
        {
            row[x] = (int)Height(apex[k], x);
            if (x == start[k] && k > 0) k--;
        }

        long Height(int pixel, long at) => (at - pixel) * (at - pixel) + costs[pixel];

        // The last place where the right parabola is not lower than the left parabola.
        long Crossing(int left, int right) =>
            ((long)right * right + costs[right] - (long)left * left - costs[left]) / (2L * (right - left));
    }

    /// <summary>The result is exact for all costs.</summary>
    public static void DistanceTransform(this Pixmap<float> im)
    {
        if (im.count <= 0) return;
        var n = Math.Max(im.w, im.h);
        var costs = new float[n];
        var apex = new int[n];
        var start = new float[n + 1];
        for (var x = 0; x < im.w; x++) LowerEnvelope(im, x, im.w, im.h, costs, apex, start);
        for (var y = 0; y < im.h; y++) LowerEnvelope(im, y * im.w, 1, im.w, costs, apex, start);
    }

    /// <summary>
    /// Works like the LowerEnvelope for integers, but on a row or a column of floats. If all its pixels are unreachable, they keep their
    /// values.
    /// </summary>
    private static void LowerEnvelope(Pixmap<float> im, int first, int step, int length, float[] costs, int[] apex, float[] start)
    {
        for (var x = 0; x < length; x++) costs[x] = im.pixels[first + x * step];

        var k = -1;
        for (var x = 0; x < length; x++)
        {
            if (costs[x] >= Unreachable || float.IsNaN(costs[x])) continue;
            var newStart = k < 0 ? float.NegativeInfinity : Crossing(apex[k], x);
            // If the new parabola is already lower where parabola k starts, parabola k is never the lowest.
            while (k > 0 && newStart <= start[k])
            {
                k--;
                newStart = Crossing(apex[k], x);
            }
            k++;
            apex[k] = x;
            start[k] = newStart;
            start[k + 1] = float.PositiveInfinity;
        }
        if (k < 0) return;

        k = 0;
        for (var x = 0; x < length; x++)
        {
            while (start[k + 1] < x) k++;
            im.pixels[first + x * step] = costs[apex[k]] + Square(x - apex[k]);
        }

        float Crossing(int left, int right) => (costs[right] + Square(right) - (costs[left] + Square(left))) / (2f * right - 2f * left);
    }

    private static float Square(int x) => (long)x * x;
}
