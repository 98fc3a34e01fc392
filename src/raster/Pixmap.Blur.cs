using System.Buffers;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Blurs with several box filters, one after the other. Their widths are chosen so that the result is close to a Gaussian blur.
/// </summary>
public partial class Pixmap<T>
{
    /// <summary>Keeps the sum of the bytes in a box well inside the range of int.</summary>
    private const int WidestBox = 1 << 22;

    public Pixmap<T> Blurred(float r) => Blurred(r, r);

    /// <summary>rx and ry are standard deviations in pixels, n the number of passes.</summary>
    public Pixmap<T> Blurred(float rx, float ry, int n = 3)
    {
        var copy = Copy();
        copy.Blur(rx, ry, n);
        return copy;
    }

    public void Blur(float r) => Blur(r, r);

    public void Blur(float rx, float ry, int n = 3)
    {
        if (n < 1 || count <= 0) return;
        CheckLength();
        var buffer = ArrayPool<T>.Shared.Rent(count);
        try { BoxGaussBlur(pixels, buffer, w, h, rx, ry, n); }
        finally { ArrayPool<T>.Shared.Return(buffer); }
    }

    /// <summary>Blurs the source in place and returns it. The array dest holds intermediate results and is overwritten.</summary>
    public static T[] BoxGaussBlur(T[] source, T[] dest, int w, int h, float rx, float ry, int n = 3)
    {
        if (n < 1 || w < 1 || h < 1) return source;
        if (!float.IsFinite(rx) || !float.IsFinite(ry)) throw new ArgumentException($"Cannot blur by {rx}, {ry}");
        var acc = Accumulator<T>.Create();
        BoxGaussSizes(rx, n, out var narrowX, out var wideX, out var narrowPassesX);
        BoxGaussSizes(ry, n, out var narrowY, out var wideY, out var narrowPassesY);
        for (var i = 0; i < n; i++)
        {
            var boxWidth = i < narrowPassesX ? narrowX : wideX;
            var boxHeight = i < narrowPassesY ? narrowY : wideY;
            BoxGaussH(source, dest, w, h, boxWidth / 2, acc);
            BoxGaussV(dest, source, w, h, boxHeight / 2, acc);
        }
        return source;
    }

    /// <summary>One pass along the rows with a box of 2r + 1 elements.</summary>
    public static void BoxGaussH(T[] source, T[] dest, int w, int h, int r, Accumulator<T>? acc) =>
        FilterOf(acc).Rows(source, dest, w, h, r);

    /// <summary>One pass along the columns.</summary>
    public static void BoxGaussV(T[] source, T[] dest, int w, int h, int r, Accumulator<T>? acc) =>
        FilterOf(acc).Columns(source, dest, w, h, r);

    /// <summary>
    /// Gives the odd box widths wl and wu just below and above the ideal width. Of the n passes, m must use the narrow width wl.
    /// </summary>
    public static void BoxGaussSizes(float sigma, int n, out int wl, out int wu, out int m)
    {
        // A box of width w has the variance (w² - 1) / 12, and the variances of the passes add up.
        var twelveVariances = 12 * sigma * sigma;
        var ideal = (int)Math.Min(MathF.Sqrt(twelveVariances / n + 1), WidestBox);
        wl = ideal % 2 == 0 ? ideal - 1 : ideal;
        wu = wl + 2;
        // The product may be too large for an int.
        float squares = (long)n * wl * wl;
        // With this many narrow passes, all passes together come nearest to the wanted deviation.
        m = (int)MathF.Round((twelveVariances - squares - 4f * n * wl - 3f * n) / (-4f * wl - 4));
    }

    private static IBoxFilter<T> FilterOf(Accumulator<T>? acc) =>
        acc as IBoxFilter<T> ?? throw new ArgumentException($"{typeof(T).Name} elements cannot be averaged");
}
