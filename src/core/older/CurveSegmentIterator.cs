namespace Kelvo.ToolKit.Core;

/// <summary>Gives the four control points of each segment of a curve, p1 to p2, with the end points repeated.</summary>
public sealed class CurveSegmentIterator<T>(IEnumerator<T> enumerator)
{
    public T p0 = default!, p1 = default!, p2 = default!, p3 = default!;

    /// <summary>The point behind the present segment is read already, and ends the next one.</summary>
    private bool nextSegment;

    public CurveSegmentIterator(IEnumerable<T> points) : this(points.GetEnumerator()) { }

    public bool MoveNext()
    {
        var more = enumerator.MoveNext();
        if (nextSegment)
        {
            nextSegment = more;
            p0 = p1;
            p1 = p2;
            p2 = p3;
            if (more) p3 = enumerator.Current;
            return true;
        }
        return more && Begin();
    }

    private bool Begin()
    {
        p0 = enumerator.Current;
        p1 = p0;
        p2 = p0;
        p3 = p0;
        if (!enumerator.MoveNext()) return false;
        p2 = enumerator.Current;
        p3 = p2;
        nextSegment = enumerator.MoveNext();
        if (nextSegment) p3 = enumerator.Current;
        return true;
    }
}
