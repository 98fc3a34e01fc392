namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Calls a function for each pixel, row by row.
/// The methods with <c>cmp</c> stop at the first pixel for which the function returns <c>cmp</c>, and then return <c>cmp</c> too. So with
/// true they tell whether the function accepts any pixel, and with false whether it accepts all pixels.
/// </summary>
public partial class Pixmap<T>
{
    private IntRect All => new(0, 0, w, h);

    public void Apply(Func<T, T> filter)
    {
        // The property count multiplies w by h, so each loop in this file reads it only once.
        var n = count;
        for (var i = 0; i < n; i++) pixels[i] = filter(pixels[i]);
    }

    public void Apply(Func<int, T, T> filter)
    {
        var n = count;
        for (var i = 0; i < n; i++) pixels[i] = filter(i, pixels[i]);
    }

    public void Apply(Func<int, int, T, T> filter) => Apply(filter, All);

    public void Apply(Func<int, int, T, T> filter, IntRect region)
    {
        foreach (var p in new RegionWalk(Clip(region))) this[p.x, p.y] = filter(p.x, p.y, this[p.x, p.y]);
    }

    public void Scan(Action<T> scanner)
    {
        var n = count;
        for (var i = 0; i < n; i++) scanner(pixels[i]);
    }

    public void Scan(Action<int, T> scanner)
    {
        var n = count;
        for (var i = 0; i < n; i++) scanner(i, pixels[i]);
    }

    public void Scan(Action<int, int, T> scanner) => Scan(scanner, All);

    public void Scan(Action<int, int, T> scanner, IntRect region)
    {
        foreach (var p in new RegionWalk(Clip(region))) scanner(p.x, p.y, this[p.x, p.y]);
    }

    public bool Scan(Func<T, bool> scanner, bool cmp)
    {
        var n = count;
        for (var i = 0; i < n; i++)
            if (scanner(pixels[i]) == cmp) return cmp;
        return !cmp;
    }

    public bool Scan(Func<int, T, bool> scanner, bool cmp)
    {
        var n = count;
        for (var i = 0; i < n; i++)
            if (scanner(i, pixels[i]) == cmp) return cmp;
        return !cmp;
    }

    public bool Scan(Func<int, int, T, bool> scanner, bool cmp) => Scan(scanner, All, cmp);

    public bool Scan(Func<int, int, T, bool> scanner, IntRect region, bool cmp)
    {
        foreach (var p in new RegionWalk(Clip(region)))
            if (scanner(p.x, p.y, this[p.x, p.y]) == cmp) return cmp;
        return !cmp;
    }

    public void ScanPerimeter(Action<T> scanner) => ScanPerimeter((_, _, pixel) => scanner(pixel));

    public void ScanPerimeter(Action<int, int, T> scanner) => ScanPerimeter(scanner, All);

    public void ScanPerimeter(Action<int, int, T> scanner, IntRect region)
    {
        foreach (var p in new BorderWalk(Clip(region))) scanner(p.x, p.y, this[p.x, p.y]);
    }

    public bool ScanPerimeter(Func<T, bool> scanner, bool cmp) => ScanPerimeter((_, _, pixel) => scanner(pixel), cmp);

    public bool ScanPerimeter(Func<int, int, T, bool> scanner, bool cmp) => ScanPerimeter(scanner, All, cmp);

    public bool ScanPerimeter(Func<int, int, T, bool> scanner, IntRect region, bool cmp)
    {
        foreach (var p in new BorderWalk(Clip(region)))
            if (scanner(p.x, p.y, this[p.x, p.y]) == cmp) return cmp;
        return !cmp;
    }
}
