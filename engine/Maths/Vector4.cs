/*
 * Does component-wise arithmetic on four floats, with w treated like the other three in lengths,
 * dot products and comparisons. Magnitude is the root of SqrMagnitude and serves Normalized,
 * Distance and MoveTowards. Implicit conversions link the type to Vector2 and Vector3: widening
 * fills the new components with 0, and narrowing drops the extra ones.
 */
namespace Kelvo.Engine;

/// <summary>A vector of 4 floats. Unlike Equals, == accepts small differences.</summary>
public struct Vector4(float x, float y, float z, float w) : IEquatable<Vector4>
{
    public float x = x, y = y, z = z, w = w;

    /// <summary>
    /// Leaves w at 0, as the conversion from Vector3 does. A caller that needs another w must pass
    /// all four values.
    /// </summary>
    public Vector4(float x, float y, float z) : this(x, y, z, 0) { }

    public static Vector4 Zero => default;
    public static Vector4 One => new(1, 1, 1, 1);

    public float this[int index]
    {
        readonly get => index switch
        {
            0 => x,
            1 => y,
            2 => z,
            3 => w,
            _ => throw new IndexOutOfRangeException($"Vector4 has no component {index}"),
        };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                case 2: z = value; break;
                case 3: w = value; break;
                default: throw new IndexOutOfRangeException($"Vector4 has no component {index}");
            }
        }
    }

    /// <summary>
    /// Because w counts, (0, 0, 0, 2) has length 2 here but length 0 once converted to Vector3.
    /// </summary>
    public readonly float SqrMagnitude => x * x + y * y + z * z + w * w;
    public readonly float Magnitude => MathF.Sqrt(SqrMagnitude);

    /// <summary>The vector brought to length 1. A vector shorter than a hundred-thousandth becomes zero.</summary>
    public readonly Vector4 Normalized
    {
        get
        {
            var length = Magnitude;
            // For (2, 2, 2, 2) the length is 4, so each component becomes 0.5. The zero vector
            // takes the other branch, which avoids 0 / 0.
            return length > Mathf.TinyLength ? this / length : Zero;
        }
    }

    public static float Dot(Vector4 a, Vector4 b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    public static float Distance(Vector4 a, Vector4 b) => (a - b).Magnitude;
    public static Vector4 Scale(Vector4 a, Vector4 b) => new(a.x * b.x, a.y * b.y, a.z * b.z, a.w * b.w);
    public static Vector4 Min(Vector4 a, Vector4 b) =>
        new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z), MathF.Min(a.w, b.w));
    public static Vector4 Max(Vector4 a, Vector4 b) =>
        new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z), MathF.Max(a.w, b.w));
    public static Vector4 Lerp(Vector4 a, Vector4 b, float t) => a + (b - a) * Mathf.Clamp01(t);
    /// <summary>
    /// A t outside 0 to 1 goes past the ends: between 0 and 10, a t of 1.5 gives 15.
    /// </summary>
    public static Vector4 LerpUnclamped(Vector4 a, Vector4 b, float t) => a + (b - a) * t;

    /// <summary>Stops at the target. A negative step leads away from the target, unless "current" already is at the target.</summary>
    public static Vector4 MoveTowards(Vector4 current, Vector4 target, float step)
    {
        var way = target - current;
        var length = way.Magnitude;
        // A step that reaches or passes the target returns the target itself, free of rounding.
        // From zero towards (1, 1, 1, 1) the length is 2, so a step of 0.5 adds 0.25 to each
        // component.
        return length <= step || length == 0 ? target : current + way / length * step;
    }

    public static Vector4 operator +(Vector4 a, Vector4 b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);
    public static Vector4 operator -(Vector4 a, Vector4 b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);
    public static Vector4 operator -(Vector4 a) => new(-a.x, -a.y, -a.z, -a.w);
    public static Vector4 operator *(Vector4 a, float k) => new(a.x * k, a.y * k, a.z * k, a.w * k);
    public static Vector4 operator *(float k, Vector4 a) => a * k;
    /// <summary>
    /// Float division by 0 does not throw but gives infinity or NaN, so Normalized and MoveTowards
    /// check the length before they divide.
    /// </summary>
    public static Vector4 operator /(Vector4 a, float k) => new(a.x / k, a.y / k, a.z / k, a.w / k);
    /// <summary>
    /// The four differences add up: 0.000004 on every axis still counts as equal, but 0.000006 on
    /// every axis does not, though it would on a single one.
    /// </summary>
    public static bool operator ==(Vector4 a, Vector4 b) => (a - b).SqrMagnitude < 1e-10f;
    public static bool operator !=(Vector4 a, Vector4 b) => !(a == b);

    public static implicit operator Vector4(Vector3 v) => new(v.x, v.y, v.z, 0);
    public static implicit operator Vector4(Vector2 v) => new(v.x, v.y, 0, 0);
    /// <summary>
    /// Drops w and does not divide by it.
    /// </summary>
    public static implicit operator Vector3(Vector4 v) => new(v.x, v.y, v.z);
    public static implicit operator Vector2(Vector4 v) => new(v.x, v.y);

    public readonly bool Equals(Vector4 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? other) => other is Vector4 v && Equals(v);
    /// <summary>
    /// The hash follows the exact Equals. Two vectors that == accepts as equal can have different
    /// hashes, so a dictionary lookup needs exactly the same components.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    /// <summary>
    /// The invariant culture keeps the point as decimal sign on every machine. Components are
    /// rounded to three decimals, so different vectors can print alike.
    /// </summary>
    public override readonly string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {z:0.###}, {w:0.###})");
}
