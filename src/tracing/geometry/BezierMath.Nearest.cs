using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

public static partial class BezierMath
{
    public static float Range(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    public static float DistancePointToSegment(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var along = Vector2.Dot(point - from, way);
        if (along <= 0) return Range(point, from);
        if (along >= way.SqrMagnitude) return Range(point, to);
        return Range(point, from + way * (along / way.SqrMagnitude));
    }

    /// <summary>
    /// Compares evenly spaced samples, and gives the parameter of the nearest. If from is greater than to, the result is 0.
    /// </summary>
    public static float FindClosestPositionInRange(CurvePart part, Vector2 point, int steps, float from, float to)
    {
        if (from > to) return 0;
        var best = 0f;
        var nearest = float.MaxValue;
        for (var i = 0; i <= steps; i++)
        {
            var t = Mathf.Lerp(from, to, (float)i / steps);
            var range = Range(CubicInterpolation(part, t), point);
            if (range >= nearest) continue;
            best = t;
            nearest = range;
        }
        return best;
    }

    /// <summary>
    /// Gives the parameter of the nearest sample in a whole part, with the weights of <see cref="BezierMathCoef"/>. The end of the part is
    /// not among the samples.
    /// </summary>
    public static float FindClosestPositionByCountedCoef(
        CurvePart part, Vector2 point, int steps, float[] c1, float[] c2, float[] c3, float[] c4)
    {
        var best = 0;
        var nearest = float.MaxValue;
        for (var i = 0; i < steps; i++)
        {
            var range = Range(CubicInterpolationByCountedCoef(part, c1[i], c2[i], c3[i], c4[i]), point);
            if (range < nearest)
            {
                best = i;
                nearest = range;
            }
        }
        return (float)best / steps;
    }

    public static float GetNearestSplineCoefficient(CurvePart part, Vector2 point)
    {
        var rough = FindClosestPositionInRange(part, point, Chords, 0, 1);
        return FindClosestPositionInRange(part, point, Chords, MathF.Max(rough - Nudge, 0), MathF.Min(rough + Nudge, 1));
    }

    public static Vector2 FindClosestPointOnCurvePart(CurvePart part, Vector2 point) =>
        CubicInterpolation(part, GetNearestSplineCoefficient(part, point));

    public static float GetRangeFromPointToCurvePart(CurvePart part, Vector2 point) =>
        Range(point, FindClosestPointOnCurvePart(part, point));

    public static float GetRangeFromPointToCurve(Curve curve, Vector2 point)
    {
        var nearest = float.MaxValue;
        foreach (var part in curve.parts) nearest = MathF.Min(nearest, GetRangeFromPointToCurvePart(part, point));
        return nearest;
    }

    /// <summary>
    /// Gives the distance to the nearest sample of the stroke. The overload without a position searches again around the nearest sample, so
    /// it is a little more exact.
    /// </summary>
    public static float GetRangeFromPointToCurve(Curve curve, Vector2 point, out float position) =>
        NearestOfParts(curve, point, part => FindClosestPositionInRange(part, point, Chords, 0, 1), out position);

    public static float GetRangeFromPointToCurveByCountedCoef(
        Curve curve, Vector2 point, out float position, float[] c1, float[] c2, float[] c3, float[] c4) =>
        NearestOfParts(curve, point, part => FindClosestPositionByCountedCoef(part, point, Chords, c1, c2, c3, c4), out position);

    /// <summary>Gives the distance to the section of the stroke between the positions min and max.</summary>
    public static float GetRangeFromPointToCurve(Curve curve, Vector2 point, float min, float max, out float position)
    {
        // Search leaves out the end of its range, so the end is measured first.
        var best = max;
        var nearest = Range(CubicInterpolationUnnormilized(curve, max), point);
        Search(min, max, Nudge);
        // The second search looks only around the result of the first, but in much smaller steps.
        Search(MathF.Max(min, best - Nudge), MathF.Min(max, best + Nudge), Nudge * Nudge);
        position = best;
        return nearest;

        void Search(float from, float to, float step)
        {
            for (var at = from; at < to; at += step)
            {
                var range = Range(CubicInterpolationUnnormilized(curve, at), point);
                if (range >= nearest) continue;
                best = at;
                nearest = range;
            }
        }
    }

    private static float NearestOfParts(Curve curve, Vector2 point, Func<CurvePart, float> parameterOf, out float position)
    {
        position = 0;
        var nearest = float.MaxValue;
        for (var i = 0; i < curve.parts.Length; i++)
        {
            var t = parameterOf(curve.parts[i]);
            var range = Range(CubicInterpolation(curve.parts[i], t), point);
            if (range < nearest)
            {
                position = i + t;
                nearest = range;
            }
        }
        return nearest;
    }
}
