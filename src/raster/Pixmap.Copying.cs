namespace Kelvo.Legacy.ToolKit;

/// <summary>Copies rectangles of pixels between maps.</summary>
public partial class Pixmap<T>
{
    /// <summary>
    /// Copies another map into this map, with its first pixel at (x, y). Pixels that would lie outside this map are left out.
    /// </summary>
    public void Blit(Pixmap<T> pixmap, int x, int y)
    {
        int x0 = Math.Max(x, 0), x1 = Math.Min(x + pixmap.w, w);
        int y0 = Math.Max(y, 0), y1 = Math.Min(y + pixmap.h, h);
        if (x0 >= x1 || y0 >= y1) return;

        void CopyRow(int row) => Array.Copy(pixmap.pixels, x0 - x + (row - y) * pixmap.w, pixels, x0 + row * w, x1 - x0);

        // If both maps share an array, a copied row can overwrite a row that is still to be copied. When the rows move to higher numbers,
        // copying from the last row to the first prevents that.
        if (y > 0 && pixmap.pixels == pixels)
            for (var row = y1 - 1; row >= y0; row--) CopyRow(row);
        else
            for (var row = y0; row < y1; row++) CopyRow(row);
    }

    /// <summary>Copies a rectangle into a new map. The rectangle may be flipped, and may reach beyond this map.</summary>
    public Pixmap<T> Extract(IntRect rect)
    {
        var result = Of(rect);
        CopyPart(rect, result);
        return result;
    }

    public Pixmap<T> Extract(IntRect rect, T background)
    {
        var result = Of(rect);
        result.Fill(background);
        CopyPart(rect, result);
        return result;
    }

    /// <summary>In a flipped rectangle xMin is greater than xMax, and xMinAbs is the lower of the two.</summary>
    private void CopyPart(IntRect rect, Pixmap<T> target) => target.Blit(this, checked(-rect.xMinAbs), checked(-rect.yMinAbs));

    /// <summary>Copies the map with a margin around it. A negative margin cuts pixels away.</summary>
    public Pixmap<T> Extract(int dr) => Extract(Margins(dr, dr, dr, dr));
    public Pixmap<T> Extract(int dr, T background) => Extract(Margins(dr, dr, dr, dr), background);
    public Pixmap<T> Extract(int dx, int dy) => Extract(Margins(dx, dy, dx, dy));
    public Pixmap<T> Extract(int dx, int dy, T background) => Extract(Margins(dx, dy, dx, dy), background);
    public Pixmap<T> Extract(int dx0, int dy0, int dx1, int dy1) => Extract(Margins(dx0, dy0, dx1, dy1));
    public Pixmap<T> Extract(int dx0, int dy0, int dx1, int dy1, T background) => Extract(Margins(dx0, dy0, dx1, dy1), background);

    private IntRect Margins(int dx0, int dy0, int dx1, int dy1) => checked(new(-dx0, -dy0, w + dx0 + dx1, h + dy0 + dy1));

    /// <summary>
    /// The smallest region around the pixels that satisfy the predicate. If there are none, the result is the region of the first pixel,
    /// and its field "initialized" is false.
    /// </summary>
    public IntRect CropRect(Predicate<T> predicate)
    {
        var box = default(IntRect);
        // Each scan comes from outside and ends at its first hit, so most pixels within the region are never tested.
        ScanFromTop();
        ScanFromBottom();
        ScanFromLeft();
        ScanFromRight();

        // The box includes its last column and row, but a region must end just behind them.
        box.xMax += 1;
        box.yMax += 1;
        return box;

        void ScanFromTop()
        {
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++)
                    if (Hits(x, y)) return;
        }

        void ScanFromBottom()
        {
            for (var y = h - 1; y > box.yMin; y--)
                for (var x = w - 1; x >= 0; x--)
                    if (Hits(x, y)) return;
        }

        void ScanFromLeft()
        {
            for (var x = 0; x < box.xMin; x++)
                for (var y = box.yMax; y > box.yMin; y--)
                    if (Hits(x, y)) return;
        }

        void ScanFromRight()
        {
            for (var x = w - 1; x > box.xMax; x--)
                for (var y = box.yMin; y <= box.yMax; y++)
                    if (Hits(x, y)) return;
        }

        bool Hits(int x, int y)
        {
            if (!predicate(this[x, y])) return false;
            box.Encapsulate(x, y);
            return true;
        }
    }

    public Pixmap<T> Crop(Predicate<T> predicate) => Extract(CropRect(predicate));
}
