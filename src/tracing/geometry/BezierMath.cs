using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Points, lengths and samples of strokes. Lengths are sums of chords.</summary>
public static partial class BezierMath
{
    /// <summary>A part is divided into this many steps, both to measure its length and to find its nearest point.</summary>
    internal const int Chords = 50;

    /// <summary>A small step along a stroke, a fiftieth of a part.</summary>
    private const float Nudge = 0.02f;

    public static Vector2 CubicInterpolation(CurvePart part, float t)
    {
        var s = 1 - t;
        return CubicInterpolationByCountedCoef(part, s * s * s, 3 * s * s * t, 3 * s * t * t, t * t * t);
    }

    public static Vector2 CubicInterpolationByCountedCoef(CurvePart part, float c1, float c2, float c3, float c4) =>
        c1 * part.startPoint + c2 * part.startTangent + c3 * part.endTangent + c4 * part.endPoint;

    /// <summary>Positions on a stroke count its parts. The position 1.5, for example, lies in the second part.</summary>
    public static Vector2 CubicInterpolationUnnormilized(Curve curve, float position)
    {
        var index = Math.Min((int)position, curve.parts.Length - 1);
        return CubicInterpolation(curve.parts[index], position - index);
    }

    /// <summary>
    /// Gives the point at a fraction of the length. The point is not exact, because the speed within a part is not constant.
    /// </summary>
    public static Vector2 CubicInterpolation(Curve curve, float fraction) =>
        CubicInterpolationCurveByLength(curve, MathF.Max(0, fraction) * CurveLength(curve));

    public static Vector2 CubicInterpolationCurveByLength(Curve curve, float length)
    {
        foreach (var part in curve.parts)
        {
            var partLength = CurvePartLength(part);
            if (length <= partLength) return CubicInterpolation(part, partLength > 0 ? length / partLength : 0);
            length -= partLength;
        }
        return curve.endPoint;
    }

    /// <summary>Gives the point at a length, with the table that <see cref="LengthProgressCurveCounter"/> makes for the stroke.</summary>
    public static Vector2 PointAtLength(Curve curve, Engine.Curve lengthToProgress, float length) =>
        CubicInterpolationUnnormilized(curve, GetValueFromCurve(lengthToProgress, length));

    /// <summary>The point at this distance from the start, in the direction in which the stroke begins.</summary>
    public static Vector2 GetSecondStartCurvePoint(Curve curve, float distance) =>
        curve.startPoint + distance * (CubicInterpolationUnnormilized(curve, Nudge) - curve.startPoint).Normalized;

    /// <summary>The point at this distance beyond the end, in the direction in which the stroke ends.</summary>
    public static Vector2 GetEndCurvePoint(Curve curve, float distance) =>
        curve.endPoint + distance * (curve.endPoint - CubicInterpolationUnnormilized(curve, curve.parts.Length - Nudge)).Normalized;

    public static float CurvePartLength(CurvePart part)
    {
        var length = 0f;
        var previous = part.startPoint;
        for (var i = 1; i <= Chords; i++)
        {
            var point = CubicInterpolation(part, (float)i / Chords);
            length += Range(previous, point);
            previous = point;
        }
        return length;
    }

    public static float CurveLength(Curve curve) => GetCurveLengthByUnNormilizedProgress(curve, curve.parts.Length);

    public static float GetCurveLengthByUnNormilizedProgress(Curve curve, float position)
    {
        var length = 0f;
        for (var i = 0; i < curve.parts.Length && i < position; i++)
            length += GetCurvePartLengthByProgress(curve.parts[i], MathF.Min(position - i, 1));
        return length;
    }

    /// <summary>The approximate length of a part up to a parameter, as if the length grew evenly with the parameter.</summary>
    public static float GetCurvePartLengthByProgress(CurvePart part, float t) => CurvePartLength(part) * t;

    /// <summary>Gives for each point the length of the polyline up to it.</summary>
    public static float[] CountStepLengths(IReadOnlyList<Vector2> points)
    {
        var lengths = new float[points.Count];
        for (var i = 1; i < points.Count; i++) lengths[i] = lengths[i - 1] + Range(points[i - 1], points[i]);
        return lengths;
    }

    /// <summary>The number of points, with both ends, that divide a part into steps of no more than this length.</summary>
    public static int GetStepsCount(CurvePart part, float step)
    {
        var steps = (int)(CurvePartLength(part) / step) + 1;
        return steps + 1;
    }

    public static Vector2[] GetPathByStepArray(CurvePart part, float step) => [.. GetPathByStep(part, step)];

    public static List<Vector2> GetPathByStep(CurvePart part, float step)
    {
        var count = GetStepsCount(part, step);
        return [.. Enumerable.Range(0, count).Select(i => CubicInterpolation(part, (float)i / (count - 1)))];
    }

    /// <summary>The point where two parts meet is listed once.</summary>
    public static List<Vector2> GetPathByStep(Curve curve, float step)
    {
        List<Vector2> path = [];
        foreach (var part in curve.parts)
        {
            if (path.Count > 0) path.RemoveAt(path.Count - 1);
            path.AddRange(GetPathByStep(part, step));
        }
        return path;
    }

    /// <summary>Gives a point for each whole step between previousLength and currentLength.</summary>
    public static Vector2[] CountsPerfectPointsForSpawn(
        Curve curve, Engine.Curve lengthToProgress, float previousLength, float currentLength, float step, out float lastLength)
    {
        var points = new Vector2[(int)((currentLength - previousLength) / step)];
        for (var i = 0; i < points.Length; i++) points[i] = PointAtLength(curve, lengthToProgress, previousLength + (i + 1) * step);
        lastLength = previousLength + points.Length * step;
        return points;
    }

    public static int GetCurveIndex(Character character, Curve curve) => Array.IndexOf(character.curves, curve);

    public static int GetPartIndex(Curve curve, CurvePart part) => Array.IndexOf(curve.parts, part);

    public static float GetValueFromCurve(Engine.Curve table, float key) => table.Evaluate(key);
}
