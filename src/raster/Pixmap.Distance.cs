namespace Kelvo.Legacy.ToolKit;

/// <summary>Distance fields of this map, see <see cref="GraphicsExtensions.DistanceTransform(Pixmap{Vector2i})"/>.</summary>
public partial class Pixmap<T>
{
    /// <summary>For each pixel, the way to a pixel that satisfies the predicate. This pixel is near, but not always the nearest.</summary>
    public Pixmap<Vector2i> DistanceField(Predicate<T> predicate)
    {
        var field = new Pixmap<Vector2i>(w, h);
        field.DistanceTransform(this, predicate);
        return field;
    }

    /// <summary>
    /// The conversion gives each pixel a cost. In the result, the value of a pixel A is the minimum of cost(B) + distance(A, B)² over all
    /// pixels B. Pixels with a negative cost are ignored.
    /// </summary>
    public Pixmap<int> DistanceField(Func<T, int> conversion)
    {
        var field = new Pixmap<int>(w, h);
        field.DistanceTransform(this, conversion);
        return field;
    }

    public Pixmap<float> DistanceField(Func<T, float> conversion)
    {
        var field = new Pixmap<float>(w, h);
        field.DistanceTransform(this, conversion);
        return field;
    }

    /// <summary>
    /// For each pixel, the distance to the border of the shape whose pixels satisfy the predicate, in pixels of this map. The distance is
    /// positive outside and negative inside the shape.
    /// The result is larger than this map by the factor scale. For more precision, the distances are measured on a map that is larger than
    /// the result by the factor quality.
    /// </summary>
    public Pixmap<float> SignedDistanceField(Predicate<T> predicate, float scale, float quality)
    {
        int w_new = (int)MathF.Round(w * scale), h_new = (int)MathF.Round(h * scale);
        var measuredW = Math.Max((int)MathF.Round(w_new * quality), w);
        var measuredH = Math.Max((int)MathF.Round(h_new * quality), h);
        var pixelSize = ((float)w / measuredW + (float)h / measuredH) * 0.5f;

        var isSameSize = measuredW == w && measuredH == h;
        var source = isSameSize ? this : this.Resampled(measuredW, measuredH, keep_aspect: false);
        var toShape = source.SquaredDistances(predicate);
        var toOutside = source.SquaredDistances(v => !predicate(v));

        var field = new Pixmap<float>(measuredW, measuredH);
        field.Fill(i =>
        {
            // The distance inside is measured to the nearest pixel outside, so a border pixel would have 1. Subtracting 1 makes it 0.
            var depth = MathF.Max(MathF.Sqrt(toOutside.pixels[i]) - 1, 0);
            return (MathF.Sqrt(toShape.pixels[i]) - depth) * pixelSize;
        });
        field.Resample(w_new, h_new, keep_aspect: false);
        return field;
    }

    /// <summary>For each pixel, the squared distance to the nearest pixel that satisfies the predicate.</summary>
    private Pixmap<int> SquaredDistances(Predicate<T> predicate)
    {
        const int ignored = -1;
        return DistanceField(v => predicate(v) ? 0 : ignored);
    }
}
