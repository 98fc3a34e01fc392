namespace Kelvo.ToolKit.Core;

/// <summary>
/// Gives the four control points of each segment of a curve. The segment runs from p1 to p2. In the first segment p0 equals p1, and in the
/// last segment p3 equals p2.
/// </summary>
public sealed class CurveSegmentIterator<T>(IEnumerator<T> enumerator)
{
    public T p0 = default!, p1 = default!, p2 = default!, p3 = default!;

    /// <summary>Whether another segment runs from p2 to p3.</summary>
    private bool hasNextSegment;

    public CurveSegmentIterator(IEnumerable<T> points) : this(points.GetEnumerator()) { }

    public bool MoveNext()
    {
        // The flag is false before the first segment and at the last one. After the last segment, Begin finds no more points and returns
        // false.
        if (!hasNextSegment) return Begin();
        p0 = p1;
        p1 = p2;
        p2 = p3;
        ReadP3();
        return true;
    }

    private bool Begin()
    {
        if (!enumerator.MoveNext()) return false;
        // If the curve has only this point, all four fields keep it.
        p0 = enumerator.Current;
        p1 = p0;
        p2 = p0;
        p3 = p0;
        if (!enumerator.MoveNext()) return false;
        p2 = enumerator.Current;
        ReadP3();
        return true;
    }

    private void ReadP3()
    {
        hasNextSegment = enumerator.MoveNext();
        p3 = hasNextSegment ? enumerator.Current : p2;
    }
}
