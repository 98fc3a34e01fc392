/*
 * Does the arithmetic of points and directions in the plane. Lengths build on SqrMagnitude:
 * Magnitude takes its root, and Normalized, Distance and MoveTowards use that, while == compares
 * the square itself. Angles are degrees for callers and radians for MathF. The implicit conversion
 * to Vector3 lets Angle hand its work to that type. Operators and static methods return new
 * values, so a vector changes in place only through its fields, the indexer's setter or a ref such
 * as the velocity of SmoothDamp.
 */
namespace Kelvo.Engine;

/// <summary>A vector of 2 floats. Unlike Equals, == accepts small differences.</summary>
public struct Vector2(float x, float y) : IEquatable<Vector2>
{
    /// <summary>
    /// These are fields because SmoothDamp passes velocity.x and velocity.y by ref, which
    /// properties would not allow.
    /// </summary>
    public float x = x, y = y;

    public static Vector2 Zero => default;
    public static Vector2 One => new(1, 1);
    public static Vector2 Up => new(0, 1);
    public static Vector2 Down => new(0, -1);
    public static Vector2 Left => new(-1, 0);
    public static Vector2 Right => new(1, 0);

    public float this[int index]
    {
        readonly get => index switch
        {
            0 => x,
            1 => y,
            _ => throw new IndexOutOfRangeException($"Vector2 has no component {index}"),
        };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                default: throw new IndexOutOfRangeException($"Vector2 has no component {index}");
            }
        }
    }

    public readonly float SqrMagnitude => x * x + y * y;
    public readonly float Magnitude => MathF.Sqrt(SqrMagnitude);

    /// <summary>The vector brought to length 1. A vector shorter than a hundred-thousandth becomes zero.</summary>
    public readonly Vector2 Normalized
    {
        get
        {
            var length = Magnitude;
            // The limit keeps a tiny or zero length out of the division. A NaN length fails the
            // comparison as well and gives Zero.
            return length > Mathf.TinyLength ? this / length : Zero;
        }
    }

    /// <summary>The vector turned counter-clockwise.</summary>
    public readonly Vector2 Turned(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Mathf.Deg2Rad);
        // Turning (1, 0) by 90 degrees gives cos 0 and sin 1, so the result is (0, 1), apart from
        // rounding.
        return new(x * cos - y * sin, x * sin + y * cos);
    }

    /// <summary>The angle in degrees counter-clockwise from the x axis, −180 to 180.</summary>
    public static float Heading(Vector2 way) => MathF.Atan2(way.y, way.x) * Mathf.Rad2Deg;

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Magnitude;
    public static Vector2 Scale(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);
    /// <summary>
    /// Each axis is chosen separately, so the result can be neither input: (1, 5) and (3, 2) give
    /// (1, 2).
    /// </summary>
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Mathf.Clamp01(t);
    public static Vector2 LerpUnclamped(Vector2 a, Vector2 b, float t) => a + (b - a) * t;

    /// <summary>Stops at the target. A negative step leads away from the target, unless "current" already is at the target.</summary>
    public static Vector2 MoveTowards(Vector2 current, Vector2 target, float step)
    {
        var way = target - current;
        var length = way.Magnitude;
        // From (0, 0) to (3, 4) the length is 5, so a step of 2 gives (1.2, 1.6). The test for 0
        // matters with a negative step, where 0 / 0 would otherwise make the result NaN.
        return length <= step || length == 0 ? target : current + way / length * step;
    }

    /// <summary>The angle is unsigned, 0 to 180.</summary>
    public static float Angle(Vector2 a, Vector2 b) => Vector3.Angle(a, b);

    /// <summary>A turn counter-clockwise gives a positive angle.</summary>
    public static float SignedAngle(Vector2 from, Vector2 to) =>
        MathF.Atan2(from.x * to.y - from.y * to.x, Dot(from, to)) * Mathf.Rad2Deg;

    /// <summary>
    /// The axes are damped independently. The caller must keep velocity from one call to the next.
    /// </summary>
    public static Vector2 SmoothDamp(Vector2 current, Vector2 target, ref Vector2 velocity, float smoothTime, float deltaTime) =>
        new(Mathf.SmoothDamp(current.x, target.x, ref velocity.x, smoothTime, deltaTime),
            Mathf.SmoothDamp(current.y, target.y, ref velocity.y, smoothTime, deltaTime));

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);
    public static Vector2 operator *(Vector2 a, float k) => new(a.x * k, a.y * k);
    public static Vector2 operator *(float k, Vector2 a) => a * k;
    public static Vector2 operator /(Vector2 a, float k) => new(a.x / k, a.y / k);
    /// <summary>
    /// The limit is a squared distance, so vectors less than about 0.00001 apart count as equal. A
    /// vector with a NaN component equals nothing here, not even itself.
    /// </summary>
    public static bool operator ==(Vector2 a, Vector2 b) => (a - b).SqrMagnitude < 1e-10f;
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);
    /// <summary>
    /// Drops z without a cast in the calling code.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);

    /// <summary>
    /// float.Equals is exact and treats NaN as equal to NaN, which keeps Equals consistent with
    /// GetHashCode.
    /// </summary>
    public readonly bool Equals(Vector2 other) => x.Equals(other.x) && y.Equals(other.y);
    public override readonly bool Equals(object? other) => other is Vector2 v && Equals(v);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###})");
}
