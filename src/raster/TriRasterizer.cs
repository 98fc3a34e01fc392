using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Finds the pixels whose centres lie in a triangle. The corners are converted to fixed-point numbers, so that two triangles with a common
/// edge never share a pixel.
/// </summary>
public static class TriRasterizer
{
    /// <summary>
    /// Calls back for each covered pixel with the weights of the three corners. With y upwards, a positive cull leaves out triangles that
    /// turn counter-clockwise, and a negative cull leaves out triangles that turn clockwise.
    /// The rectangle r clips the triangle, unless r is empty or flipped. The fixed-point numbers have sub_bits fractional bits.
    /// </summary>
    public static void Rasterize(Vector2 v0, Vector2 v1, Vector2 v2, IntRect r, Action<int, int, Vector3> callback, int cull, int sub_bits)
    {
        var turn = (v1.x - v0.x) * (v2.y - v0.y) - (v1.y - v0.y) * (v2.x - v0.x);
        var isWanted = turn > 0 && cull <= 0 || turn < 0 && cull >= 0;
        if (!isWanted) return;

        var bits = Math.Clamp(sub_bits, 0, 16);
        // The fixed-point number for one pixel.
        var one = 1L << bits;
        if (!Fix(v0, one, out var a) || !Fix(v1, one, out var b) || !Fix(v2, one, out var c)) return;
        if (turn < 0) (b, c) = (c, b);

        // The values of the edges of a huge triangle need more than 64 bits.
        if (IsHuge(a, b, c)) Scan<Int128>(a, b, c, r, bits, turn > 0, callback);
        else Scan<long>(a, b, c, r, bits, turn > 0, callback);
    }

    /// <summary>
    /// Visits the covered pixels. The corners run counter-clockwise, for which b and c were swapped unless <paramref name="inOrder"/> is
    /// true. T holds the values of the edges.
    /// </summary>
    private static void Scan<T>(
        (long x, long y) a, (long x, long y) b, (long x, long y) c, IntRect r, int bits, bool inOrder, Action<int, int, Vector3> callback)
        where T : System.Numerics.IBinaryInteger<T>
    {
        var one = 1L << bits;
        if (!FindBox(a, b, c, r, one, out var left, out var right, out var bottom, out var top)) return;

        Edge<T> ab = new(a, b), bc = new(b, c), ca = new(c, a);
        // Turns the value of an edge into the weight of the corner opposite to the edge.
        var scale = 1 / double.CreateTruncating(ab.Unbiased(c.x, c.y));

        // Old callers may rely on the order of the rows: from the leftmost corner down, and then from the corner up.
        var leftmost = c.x <= b.x ? c : b;
        if (a.x <= leftmost.x) leftmost = a;
        var cornerRow = RoundDown(Math.Clamp(leftmost.y, bottom, top), one);
        var start = left;
        for (var y = cornerRow - one; y >= bottom; y -= one) ScanRow(y);
        for (var y = cornerRow; y <= top; y += one) ScanRow(y);

        // Calls back for the covered pixels of the row. They lie side by side, and the first of them is at start.
        void ScanRow(long y)
        {
            MoveStartToTriangle(y);
            for (var x = start; x <= right; x += one)
            {
                var eAB = ab.At(x, y);
                var eBC = bc.At(x, y);
                var eCA = ca.At(x, y);
                var isOutside = T.IsNegative(eAB) || T.IsNegative(eBC) || T.IsNegative(eCA);
                if (isOutside) return;
                var w0 = (float)(double.CreateTruncating(eBC) * scale);
                var w1 = (float)(double.CreateTruncating(eCA) * scale);
                var w2 = (float)(double.CreateTruncating(eAB) * scale);
                callback((int)(x >> bits), (int)(y >> bits), inOrder ? new(w0, w1, w2) : new(w0, w2, w1));
            }
        }

        // Moves the start to the first column that is not left of the triangle. Neighbouring rows start at nearly the same column.
        void MoveStartToTriangle(long y)
        {
            while (start > left && !IsLeftOfTriangle(start - one, y)) start -= one;
            while (start <= right && IsLeftOfTriangle(start, y)) start += one;
        }

        bool IsLeftOfTriangle(long x, long y) =>
            ab.IsLeftSide && T.IsNegative(ab.At(x, y)) || bc.IsLeftSide && T.IsNegative(bc.At(x, y))
            || ca.IsLeftSide && T.IsNegative(ca.At(x, y));
    }

    private static bool IsHuge((long x, long y) a, (long x, long y) b, (long x, long y) c)
    {
        var width = Math.Max(a.x, Math.Max(b.x, c.x)) - Math.Min(a.x, Math.Min(b.x, c.x));
        var height = Math.Max(a.y, Math.Max(b.y, c.y)) - Math.Min(a.y, Math.Min(b.y, c.y));
        return (double)width * height > long.MaxValue / 2;
    }

    /// <summary>
    /// Gives the first and the last column and row of pixels that the triangle may cover. Returns false if there are none.
    /// </summary>
    private static bool FindBox(
        (long x, long y) a, (long x, long y) b, (long x, long y) c, IntRect r, long one, out long left, out long right, out long bottom,
        out long top)
    {
        left = Math.Min(a.x, Math.Min(b.x, c.x));
        right = Math.Max(a.x, Math.Max(b.x, c.x));
        bottom = Math.Min(a.y, Math.Min(b.y, c.y));
        top = Math.Max(a.y, Math.Max(b.y, c.y));

        left = RoundUp(left, one);
        right = RoundDown(right, one);
        bottom = RoundUp(bottom, one);
        top = RoundDown(top, one);
        if (r.xMin < r.xMax && r.yMin < r.yMax)
        {
            left = Math.Max(left, r.xMin * one);
            right = Math.Min(right, (r.xMax - 1) * one);
            bottom = Math.Max(bottom, r.yMin * one);
            top = Math.Min(top, (r.yMax - 1) * one);
        }
        return left <= right && bottom <= top;
    }

    private static long RoundUp(long value, long one) => -RoundDown(-value, one);

    /// <summary>Since <paramref name="one"/> is a power of two, −one is a mask that clears the fraction.</summary>
    private static long RoundDown(long value, long one) => value & -one;

    /// <summary>
    /// Converts a corner to fixed-point numbers, and moves it by half a pixel, so that the centre of pixel 0 is at 0. Returns false if the
    /// corner is out of range.
    /// </summary>
    private static bool Fix(Vector2 v, long one, out (long x, long y) point)
    {
        var x = v.x * one;
        var y = v.y * one;
        point = ((long)x - one / 2, (long)y - one / 2);
        return Math.Abs(x) < int.MaxValue && Math.Abs(y) < int.MaxValue;
    }

    /// <summary>
    /// One side of the triangle. At gives 0 or more for pixels on the inner side. If a pixel centre lies right on the common edge of two
    /// triangles, the bias gives the pixel to only one of them. The two triangles run along the common edge in opposite directions, so the
    /// bias depends on the direction.
    /// </summary>
    private readonly struct Edge<T>((long x, long y) from, (long x, long y) to) where T : System.Numerics.IBinaryInteger<T>
    {
        private readonly T dx = T.CreateTruncating(to.x - from.x), dy = T.CreateTruncating(to.y - from.y);
        private readonly T bias = to.y > from.y || to.y == from.y && to.x >= from.x ? -T.One : T.Zero;

        /// <summary>The edges run counter-clockwise, so an edge that leads downwards is on the left side of the triangle.</summary>
        public bool IsLeftSide => T.IsNegative(dy);

        public T At(long x, long y) => Unbiased(x, y) + bias;
        public T Unbiased(long x, long y) => dx * T.CreateTruncating(y - from.y) - dy * T.CreateTruncating(x - from.x);
    }
}
