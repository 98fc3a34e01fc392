using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>A path for cream, as a row of points close to each other. The points have no depth.</summary>
public sealed class PipingLine
{
    private const int Subdivisions = 10;
    private const float SamePlace = 0.001f;

    private readonly List<Vector2> points = [];

    /// <summary>
    /// Each corner becomes a point, and there are further points between the corners, at the distance <paramref name="spacing"/>. The start
    /// itself does not become a point.
    /// </summary>
    public PipingLine(Vector2 start, IEnumerable<Vector2> corners, float spacing)
    {
        foreach (var corner in corners)
        {
            var way = corner - start;
            var length = way.Magnitude;
            if (spacing > 0)
                for (var step = 1; step * spacing < length - SamePlace; step++) points.Add(start + way.Normalized * (step * spacing));
            if (length > SamePlace) points.Add(corner);
            start = corner;
        }
    }

    public IReadOnlyList<Vector2> Points => points;

    /// <summary>The index of the third point from the end. A piece at this point or at a later one finishes the path.</summary>
    public int FinishIndex => points.Count - 3;

    public static PipingLine Of(WayPointPath path, float spacing) =>
        new(path.Transform.Position, path.Draw(Subdivisions).Select(point => (Vector2)point), spacing);

    /// <summary>Returns the place that lies this distance beyond the end of the line.</summary>
    public Vector2 Beyond(float distance) => points[^1] + (points[^1] - points[^2]).Normalized * distance;

    /// <summary>
    /// Returns the distance of a place from the line, and the index of the nearest point. Only points from the index
    /// <paramref name="from"/> on are searched, and at most <paramref name="reach"/> of them. The place must be within the distance
    /// <paramref name="zone"/> of both the nearest point and the point beside it. Otherwise, the place is too far away, and the returned
    /// distance is twice the zone.
    /// </summary>
    public (float distance, int nearest) Measure(Vector2 place, int from, int reach, float zone)
    {
        var nearest = from;
        for (var j = from + 1; j < Math.Min(points.Count, from + reach); j++)
            if (Away(j) < Away(nearest)) nearest = j;
        var neighbour = NearerNeighbour(nearest);
        if (MathF.Max(Away(nearest), Away(neighbour)) > zone) return (2 * zone, nearest);

        var along = (points[neighbour] - points[nearest]).Normalized;
        var aside = place - points[nearest];
        return (MathF.Abs(along.x * aside.y - along.y * aside.x), nearest);

        float Away(int index) => Vector2.Distance(points[index], place);

        int NearerNeighbour(int index)
        {
            if (index == 0) return 1;
            if (index == points.Count - 1) return index - 1;
            return Away(index - 1) < Away(index + 1) ? index - 1 : index + 1;
        }
    }

    /// <summary>
    /// Follows the line to the place that has the given distance from the last piece. Returns this place, and the index of the point before
    /// it. The search begins at the point <paramref name="from"/> and covers at most <paramref name="reach"/> points.
    /// </summary>
    public (Vector2 place, int index) Next(Vector2 last, int from, int reach, float distance)
    {
        var index = from;
        var lastIndex = Math.Min(from + reach - 1, FinishIndex);
        while (index < lastIndex && Away(index + 1) < distance) index++;

        var near = Away(index);
        var far = Away(index + 1);
        var share = far == near ? 1 : (distance - near) / (far - near);
        return (Vector2.Lerp(points[index], points[index + 1], share), index);

        float Away(int point) => Vector2.Distance(points[point], last);
    }
}
