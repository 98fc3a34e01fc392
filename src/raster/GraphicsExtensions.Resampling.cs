using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Resizes pixel maps. Each new pixel is blended from several old pixels.</summary>
public static partial class GraphicsExtensions
{
    /// <summary>Works for every type of element that has an accumulator.</summary>
    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, int w_new, int h_new, bool keep_aspect) =>
        pixmap.Resampled(Accumulator<T>.Create()!, w_new, h_new, keep_aspect);

    public static Pixmap<Color> Resampled(this Pixmap<Color> pixmap, int w_new, int h_new, bool keep_aspect) =>
        Resampled<Color, ColorLanes>(pixmap, w_new, h_new, keep_aspect);

    /// <summary>The parts of the blended colours are truncated, not rounded.</summary>
    public static Pixmap<Color32> Resampled(this Pixmap<Color32> pixmap, int w_new, int h_new, bool keep_aspect) =>
        Resampled<Color32, CutOffByteLanes>(pixmap, w_new, h_new, keep_aspect);

    public static void Resample<T>(this Pixmap<T> pixmap, int w_new, int h_new, bool keep_aspect) =>
        pixmap.Resample(Accumulator<T>.Create()!, w_new, h_new, keep_aspect);

    // Resampled gets keep_aspect: false because _AspectSizeSame has already adapted the new size.
    public static void Resample(this Pixmap<Color> pixmap, int w_new, int h_new, bool keep_aspect)
    {
        if (!pixmap._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) pixmap.Adopt(pixmap.Resampled(w_new, h_new, keep_aspect: false));
    }

    public static void Resample(this Pixmap<Color32> pixmap, int w_new, int h_new, bool keep_aspect)
    {
        if (!pixmap._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) pixmap.Adopt(pixmap.Resampled(w_new, h_new, keep_aspect: false));
    }

    /// <summary>For each new row, blends the old rows into a single row and then the pixels along this single row.</summary>
    private static Pixmap<T> Resampled<T, TLanes>(Pixmap<T> source, int w_new, int h_new, bool keep_aspect)
        where T : struct where TLanes : ILanes<T>
    {
        if (source._AspectSizeSame(ref w_new, ref h_new, keep_aspect)) return source.Copy();
        var (columns, columnWeights) = MagicKernel.CalcKernels(w_new, source.w);
        var (rows, rowWeights) = MagicKernel.CalcKernels(h_new, source.h);
        var result = new Pixmap<T>(w_new, h_new);
        var blended = new Vector128<float>[source.w];

        for (var y = 0; y < h_new; y++)
        {
            var row = rows[y];
            var weights = rowWeights.AsSpan(row.ki, row.Length);
            Array.Clear(blended);
            for (var i = 0; i < row.Length; i++)
                AddWeighted<T, TLanes>(source.pixels.AsSpan((row.min + i) * source.w, source.w), weights[i], blended);

            var output = result.pixels.AsSpan(y * w_new, w_new);
            for (var x = 0; x < output.Length; x++)
            {
                var column = columns[x];
                output[x] = TLanes.Write(Sum(blended.AsSpan(column.min, column.Length), columnWeights.AsSpan(column.ki, column.Length)));
            }
        }
        return result;
    }

    private static void AddWeighted<T, TLanes>(ReadOnlySpan<T> row, float weight, Span<Vector128<float>> sums)
        where T : struct where TLanes : ILanes<T>
    {
        var x = 0;
        if (typeof(T) == typeof(Color32))
        {
            // Four pixels of four bytes each are added at a time, and the loop below takes the rest.
            var four = MemoryMarshal.Cast<T, Vector128<byte>>(row);
            var fourSums = MemoryMarshal.Cast<Vector128<float>, Vector512<float>>(sums);
            for (var i = 0; i < four.Length; i++) fourSums[i] += Vector512.ConvertToSingle(WideBytes.Widen(four[i])) * weight;
            x = 4 * four.Length;
        }
        for (; x < row.Length; x++) sums[x] += TLanes.Read(row[x]) * weight;
    }

    private static Vector128<float> Sum(ReadOnlySpan<Vector128<float>> pixels, ReadOnlySpan<float> weights)
    {
        var sum = Vector128<float>.Zero;
        for (var i = 0; i < pixels.Length; i++) sum += pixels[i] * weights[i];
        return sum;
    }
}
