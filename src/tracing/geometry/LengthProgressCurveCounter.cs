using Kelvo.Engine;
// In this folder, Curve is a stroke. The engine's Curve is a look-up table, so it is called Table here.
using Table = Kelvo.Engine.Curve;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Makes tables that convert the length along a stroke into a position on the stroke, and back. The position 2.5 means the third part of
/// the stroke at t = 0.5.
/// </summary>
public static class LengthProgressCurveCounter
{
    public const int StepCount = 50;

    public static Table GetLengthToUnnormalizedCurve(Curve stroke) => new([.. LengthsAndPositions(stroke)]);

    public static Table GetUnnormalizedToLengthCurve(Curve stroke) =>
        new([.. LengthsAndPositions(stroke).Select(key => new Key(key.Value, key.Time))]);

    /// <summary>Gives lengths along the stroke, each with the position at this length.</summary>
    private static IEnumerable<Key> LengthsAndPositions(Curve stroke)
    {
        var length = 0f;
        var previous = stroke.startPoint;
        yield return new(0, 0);
        for (var i = 0; i < stroke.parts.Length; i++)
            for (var j = 1; j <= StepCount; j++)
            {
                var t = (float)j / StepCount;
                var point = BezierMath.CubicInterpolation(stroke.parts[i], t);
                length += BezierMath.Range(previous, point);
                previous = point;
                yield return new(length, i + t);
            }
    }
}
