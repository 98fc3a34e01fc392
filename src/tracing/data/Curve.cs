using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>How near to its end a stroke must be traced.</summary>
public enum CurveQuality { Hard = 0, Easy = 1 }

/// <summary>
/// A stroke that consists of parts. A position on the stroke is the index of a part plus the parameter within that part: 1.5 lies in the
/// middle of the second part.
/// </summary>
public sealed class Curve(CurvePart[] parts)
{
    public CurvePart[] parts = parts;
    public CurveQuality CurveQuality;

    public Curve() : this([new()]) { }

    public Vector2 startPoint => parts[0].startPoint;
    public Vector2 endPoint => parts[^1].endPoint;
    public float length => BezierMath.CurveLength(this);

    /// <summary>The length of the stroke up to a position.</summary>
    public float LengthProgress(float position) => BezierMath.GetCurveLengthByUnNormilizedProgress(this, position);

    /// <summary>The length of the stroke up to a position, as a fraction of the whole length.</summary>
    public float RecalculatedArg(float position) => LengthProgress(position) / length;
}

/// <summary>A cubic Bezier curve; the tangents are points, not offsets.</summary>
public sealed class CurvePart(Vector2 startPoint, Vector2 startTangent, Vector2 endTangent, Vector2 endPoint)
{
    public Vector2 startPoint = startPoint, startTangent = startTangent, endTangent = endTangent, endPoint = endPoint;

    public CurvePart() : this(new(0, 0), new(0, 1), new(1, 1), new(1, 0)) { }

    public float length => BezierMath.CurvePartLength(this);
}
