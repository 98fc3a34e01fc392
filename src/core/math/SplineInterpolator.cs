using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public enum SplineType { Linear = 0, Cubic = 1, Catmull = 2, Hermite = 3 }

/// <summary>Weights of the four control points of a curve segment that runs from p1 (t = 0) to p2 (t = 1).</summary>
public sealed class SplineInterpolator(SplineType spline_type)
{
    public SplineType spline_type = spline_type;
    private float ownTension, ownBias;

    // The tangent of a Hermite curve at a point is (point - previous) * fromPrevious + (next - point) * toNext.
    private float fromPrevious = 0.5f, toNext = 0.5f;

    public float tension
    {
        get => ownTension;
        set => CalcM(value, ownBias);
    }

    public float bias
    {
        get => ownBias;
        set => CalcM(ownTension, value);
    }

    public Vector4 Item(float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return spline_type switch
        {
            SplineType.Cubic => new(-t3 + 2 * t2 - t, t3 - 2 * t2 + 1, -t3 + t2 + t, t3 - t2),
            SplineType.Catmull =>
                new(-0.5f * t3 + t2 - 0.5f * t, 1.5f * t3 - 2.5f * t2 + 1, -1.5f * t3 + 2 * t2 + 0.5f * t, 0.5f * t3 - 0.5f * t2),
            SplineType.Hermite => Hermite(2 * t3 - 3 * t2 + 1, t3 - 2 * t2 + t, -2 * t3 + 3 * t2, t3 - t2),
            _ => new(0, 1 - t, t, 0),
        };
    }

    /// <summary>Also sets the tension for later calls.</summary>
    public Vector4 Item(float t, float tension) => Item(t, tension, bias);

    /// <summary>Also sets tension and bias for later calls.</summary>
    public Vector4 Item(float t, float tension, float bias)
    {
        CalcM(tension, bias);
        return Item(t);
    }

    private Vector4 Hermite(float h00, float h10, float h01, float h11) => new(
        -h10 * fromPrevious,
        h00 + h10 * fromPrevious - h10 * toNext - h11 * fromPrevious,
        h10 * toNext + h11 * fromPrevious - h11 * toNext + h01,
        h11 * toNext);

    private void CalcM(float tension, float bias)
    {
        ownTension = tension;
        ownBias = bias;
        fromPrevious = (1 - tension) * 0.5f * (1 + bias);
        toNext = (1 - tension) * 0.5f * (1 - bias);
    }
}
