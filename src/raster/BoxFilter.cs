using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kelvo.Legacy.ToolKit;

/// <summary>One pass of a box filter with radius r; beyond its ends a line repeats its end elements.</summary>
public interface IBoxFilter<T>
{
    void Rows(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r);
    void Columns(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r);
}

/// <summary>
/// The box slides by one element that enters and one that leaves, so its size costs nothing. Each step begins with a slide, so the
/// box starts with its middle one element before the line: its first r + 1 elements all repeat the line's first one.
/// If the box is longer than the line, the elements beyond the end repeat the last one.
/// Columns are summed side by side, the way memory runs.
/// </summary>
public static class BoxFilter
{
    public static void Rows<T, TSum>(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) where TSum : struct, ISum<T>
    {
        var scale = 1f / (2 * r + 1);
        var start = Math.Min(r + 1, w);
        var end = Math.Max(start, w - r);
        for (var y = 0; y < h; y++)
        {
            var line = source.Slice(y * w, w);
            var output = dest.Slice(y * w, w);
            var sum = default(TSum);
            sum.Add(line[0], r + 1);
            sum.Add(line[^1], Math.Max(0, r - w));
            foreach (var element in line[..Math.Min(r, w)]) sum.Add(element);

            // From start to end the whole box lies inside the line, and no index needs a limit.
            for (var x = 0; x < start; x++) output[x] = Slide(ref sum, line[Math.Min(x + r, w - 1)], line[0], scale);
            var inside = output[start..end];
            var entering = line.Slice(Math.Min(start + r, w), inside.Length);
            var leaving = line[..inside.Length];
            for (var i = 0; i < inside.Length; i++) inside[i] = Slide(ref sum, entering[i], leaving[i], scale);
            for (var x = end; x < w; x++) output[x] = Slide(ref sum, line[^1], line[x - r - 1], scale);
        }
    }

    public static void Columns<T, TSum>(ReadOnlySpan<T> source, Span<T> dest, int w, int h, int r) where TSum : struct, ISum<T>
    {
        var scale = 1f / (2 * r + 1);
        var sums = new TSum[w];
        for (var x = 0; x < w; x++)
        {
            sums[x].Add(source[x], r + 1);
            sums[x].Add(source[x + (h - 1) * w], Math.Max(0, r - h));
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
