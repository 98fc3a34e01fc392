namespace Kelvo.Legacy.ToolKit;

/// <summary>Rectangles of pixels copied between maps.</summary>
public partial class Pixmap<T>
{
    /// <summary>Copies a whole map into this one, its first pixel onto (x, y), clipped to both.</summary>
    public void Blit(Pixmap<T> pixmap, int x, int y)
    {
        int x0 = Math.Max(x, 0), x1 = Math.Min(x + pixmap.w, w);
        int y0 = Math.Max(y, 0), y1 = Math.Min(y + pixmap.h, h);
        if (x0 >= x1 || y0 >= y1) return;

        void CopyRow(int row) => Array.Copy(pixmap.pixels, x0 - x + (row - y) * pixmap.w, pixels, x0 + row * w, x1 - x0);

        // Within one array the rows that are still to be read must not be overwritten.
        if (y > 0 && pixmap.pixels == pixels)
            for (var row = y1 - 1; row >= y0; row--) CopyRow(row);
        else
            for (var row = y0; row < y1; row++) CopyRow(row);
    }

    /// <summary>The rectangle as a map of its own; it may reach beyond this one.</summary>
    public Pixmap<T> Extract(IntRect rect)
    {
        var result = Of(rect);
        result.Blit(this, checked(-rect.xMinAbs), checked(-rect.yMinAbs));
        return result;
    }

    public Pixmap<T> Extract(IntRect rect, T background)
    {
        var result = Of(rect);
        result.Fill(background);
        result.Blit(this, checked(-rect.xMinAbs), checked(-rect.yMinAbs));
        return result;
    }

    /// <summary>The map with a margin around it; negative margins cut pixels away.</summary>
    public Pixmap<T> Extract(int dr) => Extract(Margins(dr, dr, dr, dr));
    public Pixmap<T> Extract(int dr, T background) => Extract(Margins(dr, dr, dr, dr), background);
    public Pixmap<T> Extract(int dx, int dy) => Extract(Margins(dx, dy, dx, dy));
    public Pixmap<T> Extract(int dx, int dy, T background) => Extract(Margins(dx, dy, dx, dy), background);
    public Pixmap<T> Extract(int dx0, int dy0, int dx1, int dy1) => Extract(Margins(dx0, dy0, dx1, dy1));
    public Pixmap<T> Extract(int dx0, int dy0, int dx1, int dy1, T background) => Extract(Margins(dx0, dy0, dx1, dy1), background);

    private IntRect Margins(int dx0, int dy0, int dx1, int dy1) => checked(new(-dx0, -dy0, w + dx0 + dx1, h + dy0 + dy1));

    /// <summary>The smallest region around the pixels that fit. When none does, it is the first pixel, not initialised.</summary>
    public IntRect CropRect(Predicate<T> predicate)
    {
        var box = default(IntRect);
        for (var y = 0; y < h; y++)
            for (var x = 0; x < w; x++)
                if (predicate(this[x, y])) box.Encapsulate(x, y);

        // A region's upper edges are exclusive.
        box.xMax += 1;
        box.yMax += 1;
        return box;
    }

    public Pixmap<T> Crop(Predicate<T> predicate) => Extract(CropRect(predicate));
}
