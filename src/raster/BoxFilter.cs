using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kelvo.Legacy.ToolKit;

/// <summary>One pass of a box filter with radius r. Beyond the ends of a line, its first and last elements repeat.</summary>
public interface IBoxFilter<T>
{
    void Rows(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r);
    void Columns(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r);
}

/// <summary>
/// The box covers 2r + 1 elements. When the box moves by one element, the sum gains the element that enters and loses the element that
/// leaves, so a large box takes no longer than a small one.
/// The columns are summed side by side, row after row, because the pixels have this order in memory.
/// </summary>
public static class BoxFilter
{
    public static void Rows<T, TSum>(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) where TSum : struct, ISum<T>
    {
        var scale = 1f / (2 * r + 1);
        // From start to end, the element that enters the box and the element that leaves it both lie inside the line.
        var start = Math.Min(r + 1, w);
        var end = Math.Max(start, w - r);
        for (var y = 0; y < h; y++)
        {
            var line = source.Slice(y * w, w);
            var output = dest.Slice(y * w, w);

            // Slide moves the box before each output, so the middle of the box starts at index -1, and the box covers the indices -1 - r to
            // r - 1. The first element counts for the r + 1 places before the line. If r is greater than w, the last element counts for the
            // r - w places after the line.
            var sum = default(TSum);
            sum.Add(line[0], r + 1);
            if (r > w) sum.Add(line[^1], r - w);
            foreach (var element in line[..Math.Min(r, w)]) sum.Add(element);

            for (var x = 0; x < start; x++) output[x] = Slide(ref sum, line[Math.Min(x + r, w - 1)], line[0], scale);

            // Here the whole box lies inside the line. The first element of the line leaves the box first, and the last element enters it
            // last.
            var inside = output[start..end];
            var leaving = line[..inside.Length];
            var entering = line[^inside.Length..];
            for (var i = 0; i < inside.Length; i++) inside[i] = Slide(ref sum, entering[i], leaving[i], scale);

            for (var x = end; x < w; x++) output[x] = Slide(ref sum, line[^1], line[x - r - 1], scale);
        }
    }

    public static void Columns<T, TSum>(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) where TSum : struct, ISum<T>
    {
        var scale = 1f / (2 * r + 1);
        var sums = new TSum[w];
        // As in Rows, the middle of each box starts at index -1.
        for (var x = 0; x < w; x++)
        {
            sums[x].Add(source[x], r + 1);
            if (r > h) sums[x].Add(source[x + (h - 1) * w], r - h);
        }
        for (var y = 0; y < Math.Min(r, h); y++)
            for (var x = 0; x < w; x++) sums[x].Add(source[x + y * w]);

        for (var y = 0; y < h; y++)
        {
            var entering = source.Slice(Math.Min(y + r, h - 1) * w, w);
            var leaving = source.Slice(Math.Max(y - r - 1, 0) * w, w);
            var output = dest.Slice(y * w, w);
            for (var x = 0; x < output.Length; x++) output[x] = Slide(ref sums[x], entering[x], leaving[x], scale);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static T Slide<T, TSum>(ref TSum sum, T entering, T leaving, float scale) where TSum : struct, ISum<T>
    {
        sum.Add(entering);
        sum.Sub(leaving);
        return sum.Get(scale);
    }

    /// <summary>Filters columns of bytes, 16 at a time. A pixel of four bytes is simply four columns.</summary>
    public static void ByteColumns(ReadOnlySpan<byte> source, Span<byte> dest, int w, int h, int r)
    {
        var scale = 1f / (2 * r + 1);
        var sums = new int[w];
        // As in Rows, the middle of each box starts at index -1.
        for (var x = 0; x < w; x++) sums[x] = source[x] * (r + 1) + source[x + (h - 1) * w] * Math.Max(0, r - h);
        for (var y = 0; y < Math.Min(r, h); y++)
            for (var x = 0; x < w; x++) sums[x] += source[x + y * w];
        var wideSums = MemoryMarshal.Cast<int, Vector512<int>>(sums.AsSpan());

        for (var y = 0; y < h; y++)
        {
            var entering = source.Slice(Math.Min(y + r, h - 1) * w, w);
            var leaving = source.Slice(Math.Max(y - r - 1, 0) * w, w);
            var output = dest.Slice(y * w, w);

            var wideEntering = MemoryMarshal.Cast<byte, Vector128<byte>>(entering);
            var wideLeaving = MemoryMarshal.Cast<byte, Vector128<byte>>(leaving);
            var wideOutput = MemoryMarshal.Cast<byte, Vector128<byte>>(output);
            for (var x = 0; x < wideOutput.Length; x++)
            {
                wideSums[x] += WideBytes.Widen(wideEntering[x]) - WideBytes.Widen(wideLeaving[x]);
                wideOutput[x] = WideBytes.Average(wideSums[x], scale);
            }
            for (var x = wideOutput.Length * 16; x < w; x++)
            {
                sums[x] += entering[x] - leaving[x];
                output[x] = (byte)(sums[x] * scale + 0.5f);
            }
        }
    }
}
