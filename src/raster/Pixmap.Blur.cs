using System.Buffers;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Box filters in a row, their widths chosen so that together they come close to a Gaussian.</summary>
public partial class Pixmap<T>
{
    /// <summary>Beyond this a wider box no longer changes what single precision holds.</summary>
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
        if (!float.IsFinite(rx) || !float.IsFinite(ry)) throw new ArgumentException($"Cannot blur by {rx}, {ry}");
        if (Accumulator<T>.Create() is not IBoxFilter<T> filter)
            throw new ArgumentException($"{typeof(T).Name} elements cannot be averaged");
        CheckLength();

        var between = ArrayPool<T>.Shared.Rent(count);
        BoxGaussSizes(rx, n, out var narrowX, out var wideX, out var narrowPassesX);
        BoxGaussSizes(ry, n, out var narrowY, out var wideY, out var narrowPassesY);
        for (var i = 0; i < n; i++)
        {
            filter.Rows(pixels, between, w, h, (i < narrowPassesX ? narrowX : wideX) / 2);
            filter.Columns(between, pixels, w, h, (i < narrowPassesY ? narrowY : wideY) / 2);
        }
        ArrayPool<T>.Shared.Return(between);
    }

    /// <summary>The two odd box widths around the ideal one, and how many of the n passes take the narrow one.</summary>
    internal static void BoxGaussSizes(float sigma, int n, out int wl, out int wu, out int m)
    {
        var s = sigma * 12 * sigma;
        var ideal = (int)Math.Min(MathF.Sqrt(s / n + 1), WidestBox);
        wl = ideal % 2 == 0 ? ideal - 1 : ideal;
        wu = wl + 2;
        m = (int)MathF.Round((s - (float)((double)n * wl * wl) - 4f * n * wl - 3f * n) / (-4f * wl - 4));
    }
}
