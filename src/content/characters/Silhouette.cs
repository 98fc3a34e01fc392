using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Makes the outline inside which a touch counts for a character. The outline is convex, because small fingers would miss the thin parts of
/// an exact outline.
/// </summary>
internal static class Silhouette
{
    private const float CornerCut = 0.25f;

    /// <summary>Gives the outline around the boxes with their corners cut off, counterclockwise.</summary>
    public static Vector2[] Around(IEnumerable<Rect> boxes)
    {
        var points = boxes.SelectMany(Octagon).OrderBy(p => p.x).ThenBy(p => p.y).ToList();
        var lower = HalfHull(points);
        points.Reverse();
        return [.. lower, .. HalfHull(points)];
    }

    private static Vector2[] Octagon(Rect b)
    {
        var x = b.width * CornerCut;
        var y = b.height * CornerCut;
        return
        [
            new(b.XMin + x, b.YMin), new(b.XMax - x, b.YMin), new(b.XMax, b.YMin + y), new(b.XMax, b.YMax - y),
            new(b.XMax - x, b.YMax), new(b.XMin + x, b.YMax), new(b.XMin, b.YMax - y), new(b.XMin, b.YMin + y),
        ];
    }

    /// <summary>
    /// Returns one half of the convex hull, from the first point to the last. The last point is left out, because the other half begins
    /// with it.
    /// </summary>
    private static List<Vector2> HalfHull(List<Vector2> sorted)
    {
        List<Vector2> hull = [];
        foreach (var point in sorted)
        {
            while (hull.Count > 1 && !TurnsLeft(hull[^1] - hull[^2], point - hull[^1])) hull.RemoveAt(hull.Count - 1);
            hull.Add(point);
        }
        return hull[..^1];
    }

    private static bool TurnsLeft(Vector2 a, Vector2 b) => a.x * b.y - a.y * b.x > 0;
}
