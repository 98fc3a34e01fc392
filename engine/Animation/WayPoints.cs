namespace Kelvo.Engine;

public enum PathKind { Linear, CatmullRom, CubicBezier }

/// <summary>
/// A way through points, which can be followed at an even speed.
/// A Bezier way lists its start first, and then three points for each segment: two handles and the end of the segment.
/// </summary>
public sealed class WayPoints
{
    private const int PointsPerSegment = 20;

    /// <summary>A part of a segment that is short enough to show the direction of the curve.</summary>
    private const float SmallStep = 0.01f;

    private readonly Vector3[] points;
    private readonly PathKind kind;

    /// <summary>The way as a line of short straight pieces. All distances are measured along this line.</summary>
    private readonly Vector3[] drawn;

    /// <summary>How far each drawn point is from the start, measured along the way.</summary>
    private readonly float[] distances;

    public WayPoints(IEnumerable<Vector3> points, PathKind kind)
    {
        this.points = [.. points];
        this.kind = kind;
        drawn = Draw(PointsPerSegment);
        distances = new float[drawn.Length];
        for (var i = 1; i < drawn.Length; i++) distances[i] = distances[i - 1] + Vector3.Distance(drawn[i - 1], drawn[i]);
    }

    public float Length => distances.Length == 0 ? 0 : distances[^1];
    public int Segments => Math.Max(0, kind == PathKind.CubicBezier ? (points.Length - 1) / 3 : points.Length - 1);

    private bool IsCurved => kind != PathKind.Linear && Segments > 0;

    /// <summary>The point at a share of the length, from 0 to 1.</summary>
    public Vector3 At(float share) => AtDistance(Mathf.Clamp01(share) * Length);

    public Vector3 AtDistance(float distance)
    {
        if (drawn.Length == 0) return default;
        var i = IndexAt(distance);
        if (i == 0) return drawn[0];
        var length = distances[i] - distances[i - 1];
        return length <= 0 ? drawn[i] : Vector3.Lerp(drawn[i - 1], drawn[i], (distance - distances[i - 1]) / length);
    }

    /// <summary>The direction of the way at a distance, as a vector of length 1.</summary>
    public Vector3 DirectionAt(float distance)
    {
        if (drawn.Length < 2) return Vector3.Forward;
        var i = Math.Max(1, IndexAt(distance));
        if (!IsCurved) return (drawn[i] - drawn[i - 1]).Normalized;

        // All of a straight piece has one direction, so an object would turn in jerks. The curve itself turns smoothly.
        var (segment, step) = Math.DivRem(i - 1, PointsPerSegment);
        var t = (step + Mathf.InverseLerp(distances[i - 1], distances[i], distance)) / PointsPerSegment;
        var behind = Point(segment, MathF.Max(0, t - SmallStep));
        var ahead = Point(segment, MathF.Min(1, t + SmallStep));
        return (ahead - behind).Normalized;
    }

    /// <summary>
    /// Returns <paramref name="subdivisions"/> points for each segment, and then the end of the way. A linear way gives only its way
    /// points.
    /// </summary>
    public Vector3[] Draw(int subdivisions)
    {
        if (!IsCurved) return [.. points];
        var result = new Vector3[Segments * subdivisions + 1];
        for (var i = 0; i < result.Length - 1; i++)
        {
            var (segment, step) = Math.DivRem(i, subdivisions);
            result[i] = Point(segment, step / (float)subdivisions);
        }
        result[^1] = Point(Segments - 1, 1);
        return result;
    }

    /// <summary>The index of the first drawn point at the distance or beyond it.</summary>
    private int IndexAt(float distance)
    {
        var i = Array.BinarySearch(distances, distance);
        return Math.Min(i < 0 ? ~i : i, drawn.Length - 1);
    }

    private Vector3 Point(int segment, float t)
    {
        if (kind == PathKind.CubicBezier)
        {
            var first = segment * 3;
            return Vector3.Bezier(points[first], points[first + 1], points[first + 2], points[first + 3], t);
        }
        Vector3 p1 = points[segment], p2 = points[segment + 1];
        // The spline needs a point before and after the segment. At the ends of the way, a mirrored point stands in.
        var p0 = segment > 0 ? points[segment - 1] : p1 * 2 - p2;
        var p3 = segment + 2 < points.Length ? points[segment + 2] : p2 * 2 - p1;
        // This is the formula of the Catmull-Rom spline, which goes from p1 to p2.
        return (p1 * 2 + (p2 - p0) * t + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (t * t) + (p1 * 3 - p0 - p2 * 3 + p3) * (t * t * t)) * 0.5f;
    }
}
