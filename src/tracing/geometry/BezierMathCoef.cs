/*
 * Tabulates the cubic weights once per step count and shares them through one lazily built
 * instance, in the order that BezierMath.CubicInterpolationByCountedCoef takes them.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>The weights of a cubic curve's four points at evenly spaced parameters.</summary>
public sealed class BezierMathCoef
{
    private static BezierMathCoef? obj;

    public readonly float[] c1, c2, c3, c4;

    static BezierMathCoef() => Statics.OnReset(() => obj = null);

    private BezierMathCoef(int count)
    {
        c1 = Weights((_, b) => b * b * b);
        c2 = Weights((a, b) => 3 * a * b * b);
        c3 = Weights((a, b) => 3 * a * a * b);
        c4 = Weights((a, _) => a * a * a);

        // Both ends count, so 50 steps give 51 entries; at i = 25 the four weights are 0.125,
        // 0.375, 0.375 and 0.125.
        float[] Weights(Func<float, float, float> of) =>
            [.. Enumerable.Range(0, count + 1).Select(i => of((float)i / count, 1 - (float)i / count))];
    }

    public static BezierMathCoef instance => obj ??= new(50);

    /// <summary>
    /// Replaces the shared instance; a reference fetched earlier keeps its old step count.
    /// </summary>
    public static void InitNew(int count) => obj = new(count);
}
