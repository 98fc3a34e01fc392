using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Makes tables that convert the length along a stroke into a position on the stroke, and back.</summary>
public static class LengthProgressCurveCounter
{
    public const int StepCount = 50;

    public static Engine.Curve GetLengthToUnnormalizedCurve(Curve curve) => new([.. LengthsAndPositions(curve)]);

    public static Engine.Curve GetUnnormalizedToLengthCurve(Curve curve) =>
        new([.. LengthsAndPositions(curve).Select(key => new Key(key.Value, key.Time))]);

    /// <summary>
    /// An <see cref="Engine.Curve"/> is flat at each of these keys, so between two keys its values do not grow quite evenly. The keys lie
    /// so close together that nobody sees this.
    /// </summary>
    private static IEnumerable<Key> LengthsAndPositions(Curve curve)
    {
        var length = 0f;
        var previous = curve.startPoint;
        yield return new(0, 0);
        for (var i = 0; i < curve.parts.Length; i++)
            for (var j = 1; j <= StepCount; j++)
            {
                var t = (float)j / StepCount;
                var point = BezierMath.CubicInterpolation(curve.parts[i], t);
                length += BezierMath.Range(previous, point);
                previous = point;
                yield return new(length, i + t);
            }
    }
}
