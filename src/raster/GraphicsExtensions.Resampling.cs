using System.Runtime.Intrinsics;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Helpers over pixel maps.</summary>
public static partial class GraphicsExtensions
{
    /// <summary>A blended copy in a new size, for every element that has an accumulator.</summary>
    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, int w_new, int h_new, bool keep_aspect) =>
        pixmap.Resampled(Accumulator<T>.Create()!, w_new, h_new, keep_aspect);

    public static Pixmap<Color> Resampled(this Pixmap<Color> pixmap, int w_new, int h_new, bool keep_aspect) =>
        Resampled<Color, ColorLanes>(pixmap, w_new, h_new, keep_aspect);

    /// <summary>Parts are cut off, not rounded.</summary>
    public static Pixmap<Color32> Resampled(this Pixmap<Color32> pixmap, int w_new, int h_new, bool keep_aspect) =>
        Resampled<Color32, CutOffByteLanes>(pixmap, w_new, h_new, keep_aspect);

    public static void Resample<T>(this Pixmap<T> pixmap, int w_new, int h_new, bool keep_aspect) =>
        pixmap.Resample(Accumulator<T>.Create()!, w_new, h_new, keep_aspect);

    public static void Resample(this Pixmap<Color> pixmap, int w_new, int h_new, bool keep_aspect)
    {
        if (!pixmap._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) pixmap.Adopt(pixmap.Resampled(w_new, h_new, false));
    }

    public static void Resample(this Pixmap<Color32> pixmap, int w_new, int h_new, bool keep_aspect)
    {
        if (!pixmap._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) pixmap.Adopt(pixmap.Resampled(w_new, h_new, false));
    }

    /// <summary>
    /// First along the rows, then down the columns. Each old row is blended once and kept in a ring
    /// for as long as new rows reach back to it.
    /// </summary>
    private static Pixmap<T> Resampled<T, TLanes>(Pixmap<T> source, int w_new, int h_new, bool keep_aspect) where TLanes : ILanes<T>
    {
        if (source._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) return source.Copy();
        var (columns, columnWeights) = MagicKernel.CalcKernels(w_new, source.w);
        var (rows, rowWeights) = MagicKernel.CalcKernels(h_new, source.h);
        var result = new Pixmap<T>(w_new, h_new);

        var ring = new Vector128<float>[Math.Max(1, rows.Select(row => row.Length).DefaultIfEmpty().Max())][];
        for (var i = 0; i < ring.Length; i++) ring[i] = new Vector128<float>[w_new];
        var old = new Vector128<float>[source.w];
        var next = 0;

        for (var y = 0; y < h_new; y++)
        {
            var row = rows[y];
            for (; next <= row.max; next++)
            {
                Read<T, TLanes>(source.pixels.AsSpan(next * source.w, source.w), old);
                BlendAlong(old, columns, columnWeights, ring[next % ring.Length]);
            }
            for (var x = 0; x < w_new; x++)
            {
                var total = Vector128<float>.Zero;
                for (var sy = row.min; sy <= row.max; sy++) total += ring[sy % ring.Length][x] * rowWeights[row.ki + sy - row.min];
                result.pixels[x + y * w_new] = TLanes.Write(total);
            }
        }
        return result;
    }

    private static void Read<T, TLanes>(ReadOnlySpan<T> pixels, Span<Vector128<float>> lanes) where TLanes : ILanes<T>
    {
        for (var x = 0; x < pixels.Length; x++) lanes[x] = TLanes.Read(pixels[x]);
    }

    private static void BlendAlong(ReadOnlySpan<Vector128<float>> old, MagicKernel.KernelInfo[] columns, float[] weights, Span<Vector128<float>> row)
    {
        for (var x = 0; x < columns.Length; x++)
        {
            var column = columns[x];
            var total = Vector128<float>.Zero;
            for (var sx = column.min; sx <= column.max; sx++) total += old[sx] * weights[column.ki + sx - column.min];
            row[x] = total;
        }
    }
}
