namespace Kelvo.Engine;

/// <summary>A way through points of the scene. Games draw lines and move objects along it.</summary>
public sealed class WayPointPath : Component
{
    public PathKind Kind { get; set; } = PathKind.CatmullRom;

    /// <summary>The points in the object's space.</summary>
    public List<Vector3> Points { get; set; } = [];

    public Vector3[] WorldPoints => [.. Points.Select(Transform.TransformPoint)];

    /// <summary>
    /// Returns points along the way in world space: <paramref name="subdivisions"/> points for each segment, and then the end of the way. A
    /// linear path gives only its way points.
    /// </summary>
    public Vector3[] Draw(int subdivisions) => new WayPoints(WorldPoints, Kind).Draw(subdivisions);

    /// <summary>
    /// The distance to each way point from the point before it. No point comes before the first one, so its distance is measured from the
    /// object.
    /// </summary>
    public float[] SegmentLengths
    {
        get
        {
            var points = WorldPoints;
            return [.. points.Select((p, i) => Vector3.Distance(i == 0 ? Transform.Position : points[i - 1], p))];
        }
    }
}
