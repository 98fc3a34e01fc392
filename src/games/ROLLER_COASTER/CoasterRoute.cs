using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The whole track: all rides, one after another, from the origin on. <see cref="Rides"/> has the arcs that the train drives.
/// <see cref="Points"/> has evenly spaced points along the track, for drawing and measuring.
/// </summary>
public sealed class CoasterRoute
{
    public const float Step = 20;

    /// <summary>Straight track before the first station and after the last.</summary>
    private const float Siding = 2000;
    private const float Fastest = 2300, Slowest = 950, SlowestHeight = 1400;
    private const int Pieces = 200;

    public readonly record struct Arc(Vector3 End, Vector3 Control, float Seconds);

    /// <summary>
    /// Each ride is a list of corners, measured from the start of the ride. The track rounds the corners off. The last entry is the end of
    /// the ride.
    /// </summary>
    public CoasterRoute(IEnumerable<IReadOnlyList<Vector2>> rides)
    {
        Points.Add(Vector3.Left * Siding);
        Lay(Vector3.Left * Siding, Vector3.Left * Siding / 2, Vector3.Zero);
        Stops.Add((Vector3.Zero, Length));
        foreach (var ride in rides) Add([.. ride.Select(corner => Stops[^1].Place + (Vector3)corner)]);
        var last = Stops[^1].Place;
        Lay(last, last + Vector3.Right * Siding / 2, last + Vector3.Right * Siding);
    }

    public List<Vector3> Points { get; } = [];
    public List<(Vector3 Place, float Distance)> Stops { get; } = [];
    public List<Queue<Arc>> Rides { get; } = [];

    private float Length => (Points.Count - 1) * Step;

    public Vector3 PointAt(float distance)
    {
        var index = Math.Clamp((int)(distance / Step), 0, Points.Count - 2);
        return Vector3.Lerp(Points[index], Points[index + 1], distance / Step - index);
    }

    /// <summary>
    /// Finds how far along the track a thing has come. The search begins at the previous distance of the thing and only goes ahead, because
    /// the track crosses itself in a loop.
    /// </summary>
    public float Advance(float distance, Vector3 to)
    {
        while (distance < Length && Vector2.Distance(PointAt(distance + Step), to) < Vector2.Distance(PointAt(distance), to))
            distance += Step;
        return distance;
    }

    private void Add(Vector3[] corners)
    {
        var from = Stops[^1].Place;
        var arcs = new Queue<Arc>();
        var bends = corners[..^1];
        foreach (var (i, corner) in bends.Index())
        {
            var isLast = i == bends.Length - 1;
            // Two arcs that meet halfway between their corners join without a kink.
            var end = isLast ? corners[^1] : (corner + bends[i + 1]) / 2;
            // The train leaves a station slowly for two arcs, and comes slowly into the next station.
            var isNearStation = i < 2 || isLast;
            var middleHeight = (from.y + end.y) / 2;
            var speed = isNearStation ? Slowest : Mathf.Lerp(Fastest, Slowest, middleHeight / SlowestHeight);
            var length = Lay(from, corner, end);
            arcs.Enqueue(new(end, corner, length / speed));
            from = end;
        }
        Rides.Add(arcs);
        Stops.Add((from, Length));
    }

    /// <summary>Adds the points of an arc, and returns the length of the arc.</summary>
    private float Lay(Vector3 from, Vector3 control, Vector3 to)
    {
        var before = Length;
        for (var piece = 1; piece <= Pieces; piece++)
        {
            var point = QY_QuadraticBizie.CalculationQuadraticBiziePosition((float)piece / Pieces, from, to, control);
            while (Vector3.Distance(Points[^1], point) >= Step) Points.Add(Points[^1] + (point - Points[^1]).Normalized * Step);
        }
        return Length - before;
    }
}
