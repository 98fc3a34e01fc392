namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Resize copies the nearest old pixels and works for every type of element. Resample blends old pixels and needs an accumulator.
/// </summary>
public partial class Pixmap<T>
{
    /// <summary>
    /// Tells whether the new size is the size of this map. With keep_aspect, the new size is reduced first, so that it has the same shape
    /// as this map.
    /// </summary>
    public bool _AspectSizeSame(ref int w_new, ref int h_new, bool keep_aspect)
    {
        if (keep_aspect)
        {
            var r = Math.Min((float)w_new / w, (float)h_new / h);
            // The short side of a long thin picture keeps at least one pixel.
            var least = count > 0 && w_new > 0 && h_new > 0 ? 1 : 0;
            w_new = Math.Max((int)(r * w), least);
            h_new = Math.Max((int)(r * h), least);
        }
        return w_new == w && h_new == h;
    }

    public Pixmap<T> Resized(int w_new, int h_new, bool keep_aspect)
    {
        if (_AspectSizeSame(ref w_new, ref h_new, keep_aspect)) return Copy();
        var result = new Pixmap<T>(w_new, h_new);
        for (var y = 0; y < h_new; y++)
        {
            var row = (int)((long)y * h / h_new) * w;
            for (var x = 0; x < w_new; x++) result.pixels[x + y * w_new] = pixels[row + (int)((long)x * w / w_new)];
        }
        return result;
    }

    // Resized gets keep_aspect: false because _AspectSizeSame has already adapted the new size.
    public void Resize(int w_new, int h_new, bool keep_aspect)
    {
        if (!_AspectSizeSame(ref w_new, ref h_new, keep_aspect)) Adopt(Resized(w_new, h_new, keep_aspect: false));
    }

    public Pixmap<T> Resampled(Accumulator<T>? accumulator, int w_new, int h_new, bool keep_aspect)
    {
        if (_AspectSizeSame(ref w_new, ref h_new, keep_aspect)) return Copy();
        // All weights for the columns are in one array. The weights for a new column begin at its index ki. The same is true for the rows.
        var (columns, columnWeights) = MagicKernel.CalcKernels(w_new, w);
        var (rows, rowWeights) = MagicKernel.CalcKernels(h_new, h);
        // An empty map needs no accumulator.
        if (accumulator is null && w_new > 0 && h_new > 0) throw new ArgumentNullException(nameof(accumulator));

        var result = new Pixmap<T>(w_new, h_new);
        result.Fill((x, y) =>
        {
            var column = columns[x];
            var row = rows[y];
            accumulator!.Reset();
            for (var sy = row.min; sy <= row.max; sy++)
                for (var sx = column.min; sx <= column.max; sx++)
                    accumulator.Add(pixels[sx + sy * w], rowWeights[row.ki + sy - row.min] * columnWeights[column.ki + sx - column.min]);
            return accumulator.Get();
        });
        return result;
    }

    public void Resample(Accumulator<T>? accumulator, int w_new, int h_new, bool keep_aspect)
    {
        if (!_AspectSizeSame(ref w_new, ref h_new, keep_aspect)) Adopt(Resampled(accumulator, w_new, h_new, keep_aspect: false));
    }

    internal void Adopt(Pixmap<T> other)
    {
        pixels = other.pixels;
        w = other.w;
        h = other.h;
    }
}
