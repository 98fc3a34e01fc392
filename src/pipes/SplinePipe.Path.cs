using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

// Samples the path of the water through the drop records, in the direction of the flow.
public abstract partial class SplinePipe
{
    private const int FewestSamples = 5;

    /// <summary>On average, the samples of a stretch are at most this share of the resolution apart.</summary>
    private const double WidestSpacing = 0.95;

    /// <summary>
    /// Leaves out points between a and b that are closer than epsilon to the simpler path, and appends the others to
    /// <paramref name="kept_points"/>. The radius counts as a third axis.
    /// </summary>
    public static void SimplifyPath(List<Vector4> points, List<Vector4> kept_points, float epsilon, int a = 0, int b = -1)
    {
        if (b < 0) b = points.Count - 1;
        var way = ((Vector3)(points[b] - points[a])).Normalized;
        var farthest = -1;
        var greatest = epsilon;
        for (var i = a + 1; i < b; i++)
        {
            var distance = Vector3.Cross(points[i] - points[a], way).Magnitude;
            if (distance <= greatest) continue;
            farthest = i;
            greatest = distance;
        }
        if (farthest >= 0)
        {
            SimplifyPath(points, kept_points, epsilon, a, farthest);
            SimplifyPath(points, kept_points, epsilon, farthest, b);
            return;
        }
        // When the list is not empty, points[a] is already its last point.
        if (kept_points.Count == 0) kept_points.Add(points[a]);
        kept_points.Add(points[b]);
    }

    public void CreatePathPoints(double spatial_resolution, ref double accum_dist, ref Vector3 accum_last_p)
    {
        if (drops_data.Length == 0) return;
        path_points = [];
        simplifiedPoints.Clear();

        Vector3[] drops = [.. drops_data];
        if (flow_direction < 0) Array.Reverse(drops);

        // The finger drags the water through a balloon until the water enters the next tube. Where no tube follows, this manual segment
        // ends at once, after a quarter of a step, for old scenes.
        ManualSegmentStart = (float)accum_dist;
        ManualSegmentFinish = (float)(accum_dist + 0.25 * spatial_resolution);

        // The first pipe of a chain has no pipe before it, so the distance is measured from its own beginning.
        if (accum_dist <= float.Epsilon) accum_last_p = ToWorld(drops[0]);
        var simplifiedUntil = 0;
        var lastStretch = drops.Length - 2;
        for (var i = 0; i <= lastStretch; i++)
        {
            // The drop 0 lies in the opening of the tube, so the balloon itself begins at the drop 1. The tube at end0 counts as the tube
            // before the balloon, even if the water flows the other way, for old scenes.
            var hasLeftTube = hasTubeAtEnd0 && i == 1;
            var entersTube = hasTubeAtEnd1 && i == lastStretch;
            if (hasLeftTube) ManualSegmentStart = (float)accum_dist;
            if (entersTube) ManualSegmentFinish = (float)accum_dist;

            // Only the stretch into the next tube includes its end, so that the water reaches the opening of that tube.
            foreach (var sample in Samples(drops, i, spatial_resolution, withEnd: entersTube))
            {
                accum_dist += Vector2.Distance(ToWorld(sample), accum_last_p);
                accum_last_p = ToWorld(sample);
                path_points.Add(new(sample.x, sample.y, sample.z, (float)accum_dist));
            }
            if (!isBallon) continue;
            var newestPoint = path_points.Count - 1;
            SimplifyPath(path_points, simplifiedPoints, (float)spatial_resolution * 0.5f, simplifiedUntil, newestPoint);
            simplifiedUntil = newestPoint;
        }
    }

    /// <summary>Returns the world position at a distance along the chain, with the radius of the pipe in z.</summary>
    internal Vector3 PointAt(float progress)
    {
        var last = path_points.Count - 1;
        // The points are spaced almost evenly, so this guess is close to the right point, and the loops correct it.
        var i = Mathf.RoundToInt(Mathf.InverseLerp(ProgressMin, ProgressMax, progress) * last);
        while (i > 0 && path_points[i].w > progress) i--;
        while (i < last && path_points[i + 1].w <= progress) i++;
        var from = path_points[i];
        var to = path_points[Math.Min(i + 1, last)];
        var point = Vector4.Lerp(from, to, Mathf.InverseLerp(from.w, to.w, progress));
        // Where the radius changes quickly, the spline can overshoot and make a radius negative.
        return ToWorld(point) with { z = MathF.Abs(point.z) };
    }

    /// <summary>Samples the stretch from drop i to the next drop.</summary>
    private IEnumerable<Vector3> Samples(Vector3[] drops, int i, double resolution, bool withEnd)
    {
        var spline = new SplineInterpolator(isLinear ? SplineType.Linear : SplineType.Hermite);
        var p0 = Drop(i - 1);
        var p1 = Drop(i);
        var p2 = Drop(i + 1);
        var p3 = Drop(i + 2);
        // The curve from p1 to p2 can be longer than the straight line, but it is never longer than these three lines together.
        var greatestLength = Chord(p0, p1) + Chord(p1, p2) + Chord(p2, p3);
        var spacing = (float)(WidestSpacing * resolution);
        var wanted = Mathf.CeilToInt(greatestLength / spacing);
        var count = Math.Max(FewestSamples, wanted);
        var last = withEnd ? count : count - 1;
        for (var j = 0; j <= last; j++)
        {
            var weights = spline.Item((float)j / count);
            yield return weights.x * p0 + weights.y * p1 + weights.z * p2 + weights.w * p3;
        }

        Vector3 Drop(int index) => drops[Math.Clamp(index, 0, drops.Length - 1)];
        float Chord(Vector3 a, Vector3 b) => Vector3.Distance(ToWorld(a), ToWorld(b));
    }

    private Vector3 ToWorld(Vector2 local) => Transform.TransformPoint(local);
}
