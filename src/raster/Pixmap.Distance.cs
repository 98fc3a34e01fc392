namespace Kelvo.Legacy.ToolKit;

/// <summary>Distance fields of this map, see <see cref="GraphicsExtensions.DistanceTransform(Pixmap{Vector2i})"/>.</summary>
public partial class Pixmap<T>
{
    /// <summary>The way from each pixel to a near one that fits.</summary>
    public Pixmap<Vector2i> DistanceField(Predicate<T> predicate)
    {
        var field = new Pixmap<Vector2i>(w, h);
        field.DistanceTransform(this, predicate);
        return field;
    }

    /// <summary>
    /// For each pixel the least of cost + squared distance over all pixels. The conversion gives the costs; a pixel with a negative one
    /// is left out.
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
    /// Distances, in pixels of this map, to the border pixels of the shape that fits: positive outside, negative inside.
    /// The result is larger by scale, and measured on a map that is larger again by quality.
    /// </summary>
    public Pixmap<float> SignedDistanceField(Predicate<T> predicate, float scale, float quality)
    {
        int w_new = (int)MathF.Round(w * scale), h_new = (int)MathF.Round(h * scale);
        int wa = Math.Max((int)MathF.Round(w_new * quality), w), ha = Math.Max((int)MathF.Round(h_new * quality), h);
        var norm = ((float)w / wa + (float)h / ha) * 0.5f;

        var source = wa == w && ha == h ? this : this.Resampled(wa, ha, keep_aspect: false);
        var outside = source.DistanceField(v => predicate(v) ? 0 : -1);
        var inside = source.DistanceField(v => predicate(v) ? -1 : 0);

        // A border pixel is 1 away from the nearest pixel outside, but 0 from the border.
        var field = new Pixmap<float>(wa, ha);
        field.Fill(i => (MathF.Sqrt(outside.pixels[i]) - MathF.Max(MathF.Sqrt(inside.pixels[i]) - 1, 0)) * norm);
        field.Resample(w_new, h_new, keep_aspect: false);
        return field;
    }
}
