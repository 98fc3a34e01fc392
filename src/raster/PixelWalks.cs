namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Walks the pixels of a region row by row, without allocating. The region comes from Pixmap.Clip, so an empty region has no rows, and the
/// walk ends at once.
/// </summary>
internal struct RegionWalk(IntRect region)
{
    /// <summary>Starts at the end of the row before the region, so the first step leads to the first row.</summary>
    private Vector2i at = new(region.xMax - 1, region.yMin - 1);

    public readonly Vector2i Current => at;
    public readonly RegionWalk GetEnumerator() => this;

    public bool MoveNext()
    {
        at.x++;
        if (at.x < region.xMax) return true;
        at.x = region.xMin;
        at.y++;
        return at.y < region.yMax;
    }
}

/// <summary>
/// Walks the border of a region: first row, last row, then the columns between them. Pixmap.Clip gives an empty region the size 0 x 0, so
/// its walk ends at once.
/// If the region is one pixel high or wide, the walk visits some pixels twice.
/// </summary>
internal struct BorderWalk(IntRect region)
{
    private readonly int rowLength = region.w, columnLength = Math.Max(0, region.h - 2);
    private int step = -1;

    public readonly Vector2i Current
    {
        get
        {
            if (step < rowLength) return new(region.xMin + step, region.yMin);
            if (step < 2 * rowLength) return new(region.xMin + step - rowLength, region.yMax - 1);
            var columnStep = step - 2 * rowLength;
            if (columnStep < columnLength) return new(region.xMin, region.yMin + 1 + columnStep);
            return new(region.xMax - 1, region.yMin + 1 + columnStep - columnLength);
        }
    }

    public readonly BorderWalk GetEnumerator() => this;

    public bool MoveNext()
    {
        step++;
        return step < 2 * (rowLength + columnLength);
    }
}
