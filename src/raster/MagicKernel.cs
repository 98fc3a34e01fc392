namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// When a picture is resized, each new pixel is blended from several old pixels. Their weights follow a quadratic B-spline, which is three
/// old pixels wide when a side grows, and three new pixels wide when a side shrinks.
/// </summary>
public static class MagicKernel
{
    public const int LongestSide = 8192;

    /// <summary>A new pixel is blended from the old pixels min to max. Their weights begin at index ki.</summary>
    public readonly record struct KernelInfo(int ki, int min, int max)
    {
        public int Length => max - min + 1;
    }

    /// <summary>The kernels for a side of <paramref name="len0"/> pixels that becomes <paramref name="len"/> long.</summary>
    public static (KernelInfo[] Infos, float[] Weights) CalcKernels(int len, int len0)
    {
        if (len is < 0 or > LongestSide)
            throw new ArgumentOutOfRangeException(nameof(len), $"A side of {len} pixels is not between 0 and {LongestSide}");

        var infos = new KernelInfo[len];
        var weights = new float[len * MostSources(len, len0)];
        CalcKernels(len, len0, infos, weights);
        return (infos, weights);
    }

    public static void CalcKernels(int len, int len0, KernelInfo[] kernel_i, float[] kernel_w)
    {
        var scale = (float)len / len0;
        var oldPerNew = 1 / scale;
        var cursor = 0;
        for (var j = 0; j < len; j++)
        {
            // The place of new pixel j among the old pixels.
            var centre = (oldPerNew - 1) * 0.5f + oldPerNew * j;
            kernel_i[j] = oldPerNew < 1
                ? Enlarging(centre, len0, cursor, kernel_w)
                : Shrinking(centre, scale, len0, cursor, kernel_w);
            cursor += kernel_i[j].Length;
        }
    }

    /// <summary>Gives the greatest number of old pixels from which a new pixel can be blended.</summary>
    private static long MostSources(int len, int len0)
    {
        if (len > len0) return 3;
        var oldPixelsInThreeNew = 3L * len0 / Math.Max(len, 1);
        const int roomForRounding = 5;
        return Math.Min(len0, oldPixelsInThreeNew + roomForRounding);
    }

    private static KernelInfo Enlarging(float centre, int len0, int cursor, float[] weights)
    {
        var nearest = (int)MathF.Round(centre);
        var t = centre - nearest;
        var left = 0.5f * Square(t - 0.5f);
        var middle = 0.75f - Square(t);
        var right = 0.5f * Square(t + 0.5f);
        var info = new KernelInfo(cursor, Math.Max(nearest - 1, 0), Math.Min(nearest + 1, len0 - 1));
        // There are no sources if the old side has no pixels.
        if (info.Length < 1) return info;

        var kernel = weights.AsSpan(cursor, info.Length);
        kernel.Clear();
        // A weight beyond the edge of the old pixels is added to the weight of the pixel at the edge.
        kernel[0] += left;
        kernel[nearest - info.min] += middle;
        kernel[^1] += right;
        return info;
    }

    /// <summary>
    /// Weights beyond the edge of the old pixels are left out. The remaining weights are scaled so that they add up to 1.
    /// </summary>
    private static KernelInfo Shrinking(float centre, float scale, int len0, int cursor, float[] weights)
    {
        var reach = 1.5f / scale;
        var info = new KernelInfo(cursor, Math.Max((int)MathF.Ceiling(centre - reach), 0),
            Math.Min((int)MathF.Floor(centre + reach), len0 - 1));
        var kernel = weights.AsSpan(cursor, info.Length);
        var sum = 0f;
        for (var i = 0; i < kernel.Length; i++)
        {
            var distance = Math.Abs(scale * (info.min + i - centre));
            kernel[i] = distance <= 0.5f ? 0.75f - Square(distance) : 0.5f * Square(distance - 1.5f);
            sum += kernel[i];
        }
        for (var i = 0; i < kernel.Length; i++) kernel[i] *= 1 / sum;
        return info;
    }

    private static float Square(float x) => x * x;
}
