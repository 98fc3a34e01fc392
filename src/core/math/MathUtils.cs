using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Segments, lines, and numbers packed into colours.</summary>
public static class MathUtils
{
    public static readonly Vector4 RGBA_ENCODE_FLOAT = new(1, 255, 255 * 255, 255 * 255 * 255);
    public static readonly Vector4 RGBA_DECODE_FLOAT = new(1, 1f / 255, 1f / (255 * 255), 1f / (255 * 255 * 255));

    public static float DistToSegment(Vector3 s0, Vector3 s1, Vector3 p)
    {
        var d = s1 - s0;
        var length = d.Magnitude;
        if (length <= float.Epsilon) return (s0 - p).Magnitude;
        var direction = d * (1 / length);
        var along = Math.Clamp(Vector3.Dot(p - s0, direction), 0, length);
        return (p - s0 - direction * along).Magnitude;
    }

    /// <summary>Whether the segments AB and CD have at least one point in common.</summary>
    public static bool LinesIntersect(Vector2 A, Vector2 B, Vector2 C, Vector2 D)
    {
        Vector2 AC = C - A, r = B - A, s = D - C;
        var turn = Cross(r, s);
        var areParallel = turn == 0;
        if (areParallel)
        {
            // If AB has the length 0, only the second test tells anything. If CD has the length 0, only the first test does.
            var areOnOneLine = Cross(AC, r) == 0 && Cross(AC, s) == 0;
            return areOnOneLine && Overlap(A.x, B.x, C.x, D.x) && Overlap(A.y, B.y, C.y, D.y);
        }
        var t = Cross(AC, s) / turn;
        var u = Cross(AC, r) / turn;
        return t is >= 0 and <= 1 && u is >= 0 and <= 1;
    }

    /// <summary>
    /// The point where the line through p1 and p2 meets the line through p3 and p4. For parallel lines its coordinates are not finite.
    /// </summary>
    public static Vector2 LineLineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4)
    {
        Vector2 first = p2 - p1, second = p4 - p3;
        return p1 + first * (Cross(p3 - p1, second) / Cross(first, second));
    }

    /// <summary>Splits a number from 0 to 1 into four fractions that survive storage in 8 bits each.</summary>
    public static Vector4 EncodeFloatRGBA(float v)
    {
        const float k = 1 / 255f;
        var e = RGBA_ENCODE_FLOAT * Mathf.Clamp01(v);
        // The part that the next fraction stores is subtracted from each fraction.
        float y = e.y % 1, z = e.z % 1, w = e.w % 1;
        return new Vector4(e.x - y * k, y - z * k, z - w * k, w);
    }

    public static float DecodeFloatRGBA(Vector4 rgba) => Vector4.Dot(rgba, RGBA_DECODE_FLOAT);

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    private static float Cross(Vector2 a, Vector2 b) => a.x * b.y - a.y * b.x;

    private static bool Overlap(float a0, float a1, float b0, float b1) =>
        MathF.Max(MathF.Min(a0, a1), MathF.Min(b0, b1)) <= MathF.Min(MathF.Max(a0, a1), MathF.Max(b0, b1));
}
