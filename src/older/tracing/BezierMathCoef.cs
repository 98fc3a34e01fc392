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
        c1 = Weights(t => (1 - t) * (1 - t) * (1 - t));
        c2 = Weights(t => 3 * t * (1 - t) * (1 - t));
        c3 = Weights(t => 3 * t * t * (1 - t));
        c4 = Weights(t => t * t * t);

        float[] Weights(Func<float, float> weightAt) => [.. Enumerable.Range(0, count + 1).Select(i => weightAt((float)i / count))];
    }

    public static BezierMathCoef instance => obj ??= new(BezierMath.Chords);

    public static void InitNew(int count) => obj = new(count);
}
