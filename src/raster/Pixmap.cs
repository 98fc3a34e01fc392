namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A picture of any type of element. Pixel (x, y) is element x + y·w of the array.
/// Several maps may share an array, and callers may replace the array and the size. So nothing ensures that the array is as long as the
/// size demands.
/// </summary>
public partial class Pixmap<T>
{
    public T[] pixels = null!;
    public int w, h;

    public Pixmap() { }

    public Pixmap(int w, int h)
    {
        // Creating an array with a negative length throws this exception anyway. But two negative sizes have a positive product.
        if (w < 0 || h < 0) throw new OverflowException($"A map cannot be {w} x {h} pixels");
        pixels = new T[checked(w * h)];
        this.w = w;
        this.h = h;
    }

    public Pixmap(int w, int h, T value) : this(w, h) => Fill(value);

    /// <summary>Uses the given array itself, not a copy.</summary>
    public Pixmap(T[] pixels, int w, int h)
    {
        this.pixels = pixels;
        this.w = w;
        this.h = h;
    }

    public Vector2i size => new(w, h);
    public int count => checked(w * h);

    public int width { get => w; set => w = value; }
    public int height { get => h; set => h = value; }

    /// <summary>An x beyond the end of a row reaches the next row. Only an index outside the array throws.</summary>
    public T this[int x, int y]
    {
        get => pixels[x + y * w];
        set => pixels[x + y * w] = value;
    }

    public T Get(int x, int y, T outside) => Holds(x, y) ? pixels[x + y * w] : outside;

    public void Set(int x, int y, T value)
    {
        if (Holds(x, y)) pixels[x + y * w] = value;
    }

    public int ToIndex(int x, int y) => x + y * w;
    public int ToIndex(Vector2i p) => p.x + p.y * w;
    public Vector2i ToPoint(int i) => new(i % w, i / w);
    public void ToPoint(int i, out int x, out int y)
    {
        x = i % w;
        y = i / w;
    }

    public Pixmap<T> Copy()
    {
        var copy = new Pixmap<T>(w, h);
        Array.Copy(pixels, copy.pixels, count);
        return copy;
    }

    public void Clear() => Fill(default(T)!);

    /// <summary>If the array is too short, all its elements are filled before the call fails, as in the other fillers.</summary>
    public void Fill(T v)
    {
        if (count <= 0) return;
        Array.Fill(pixels, v, 0, Math.Min(count, pixels.Length));
        CheckLength();
    }

    public void Fill(Func<int, T> filler)
    {
        var n = count;
        for (var i = 0; i < n; i++) pixels[i] = filler(i);
    }

    public void Fill(Func<int, int, T> filler)
    {
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
                pixels[x + y * w] = filler(x, y);
    }

    public Pixmap<T2> Convert<T2>(Func<T, T2> converter)
    {
        var result = new Pixmap<T2>(w, h);
        for (var i = 0; i < result.pixels.Length; i++) result.pixels[i] = converter(pixels[i]);
        return result;
    }

    public Pixmap<T2> Convert<T2>(Func<int, T, T2> converter)
    {
        var result = new Pixmap<T2>(w, h);
        for (var i = 0; i < result.pixels.Length; i++) result.pixels[i] = converter(i, pixels[i]);
        return result;
    }

    public Pixmap<T2> Convert<T2>(Func<int, int, T, T2> converter)
    {
        var result = new Pixmap<T2>(w, h);
        result.Fill((x, y) => converter(x, y, pixels[x + y * w]));
        return result;
    }

    /// <summary>The region may reach beyond this map. The converter gets the coordinates in this map.</summary>
    public Pixmap<T2> Convert<T2>(Func<int, int, T, T2> converter, IntRect region, T outside)
    {
        var left = region.xMinAbs;
        var bottom = region.yMinAbs;
        var result = Pixmap<T2>.Of(region);
        result.Fill((x, y) => converter(left + x, bottom + y, Get(left + x, bottom + y, outside)));
        return result;
    }

    internal static Pixmap<T> Of(IntRect region) =>
        new(checked(region.xMaxAbs - region.xMinAbs), checked(region.yMaxAbs - region.yMinAbs));

    /// <summary>Throws if the array is too short. Work that must not stop halfway calls this first.</summary>
    internal void CheckLength()
    {
        if (count > 0 && pixels.Length < count) throw new IndexOutOfRangeException($"The map holds {pixels.Length} of {count} pixels");
    }

    internal bool Holds(int x, int y) => x >= 0 && x < w && y >= 0 && y < h;

    /// <summary>The part of the region that lies on the map, never flipped. It is all zero if the region lies outside the map.</summary>
    private IntRect Clip(IntRect region)
    {
        var clipped = new IntRect
        {
            xMin = Math.Max(0, region.xMinAbs),
            yMin = Math.Max(0, region.yMinAbs),
            xMax = Math.Min(w, region.xMaxAbs),
            yMax = Math.Min(h, region.yMaxAbs),
        };
        return clipped.xMin < clipped.xMax && clipped.yMin < clipped.yMax ? clipped : default;
    }
}
