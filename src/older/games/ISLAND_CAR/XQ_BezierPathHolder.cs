/*
 * Hands out points in the order they were added and removes them; GetNextPoint throws when no
 * point is left.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>A queue of points.</summary>
public sealed class XQ_BezierPathHolder : Script
{
    public List<Vector3> points = [];

    public void AddPoint(Vector3 point) => points.Add(point);
    public void ClearAll() => points.Clear();

    public Vector3 GetNextPoint()
    {
        var next = points[0];
        points.RemoveAt(0);
        return next;
    }
}
