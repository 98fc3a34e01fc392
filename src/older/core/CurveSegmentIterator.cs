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
        if (!hasNextSegment)
        {
            // Only the first call finds a point here. After the last segment, none is left.
            return enumerator.MoveNext() && Begin(enumerator.Current);
        }
        p0 = p1;
        p1 = p2;
        p2 = p3;
        ReadP3();
        return true;
    }

    private bool Begin(T first)
    {
        // If the curve has only this point, all four fields keep it.
        p0 = first;
        p1 = first;
        p2 = first;
        p3 = first;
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
