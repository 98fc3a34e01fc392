namespace Kelvo.Engine;

/// <summary>A vector of 3 floats. Unlike Equals, == accepts small differences.</summary>
public struct Vector3(float x, float y, float z) : IEquatable<Vector3>
{
    public float x = x, y = y, z = z;

    public Vector3(float x, float y) : this(x, y, 0) { }

    public static Vector3 Zero => default;
    public static Vector3 One => new(1, 1, 1);
    public static Vector3 Up => new(0, 1, 0);
    public static Vector3 Down => new(0, -1, 0);
    public static Vector3 Left => new(-1, 0, 0);
    public static Vector3 Right => new(1, 0, 0);
    public static Vector3 Forward => new(0, 0, 1);
    public static Vector3 Back => new(0, 0, -1);

    public float this[int index]
    {
        readonly get => index switch
        {
            0 => x,
            1 => y,
            2 => z,
            _ => throw new IndexOutOfRangeException($"Vector3 has no component {index}"),
        };
        set
        {
            switch (index)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                case 2: z = value; break;
                default: throw new IndexOutOfRangeException($"Vector3 has no component {index}");
            }
        }
    }

    public readonly float SqrMagnitude => x * x + y * y + z * z;
    public readonly float Magnitude => MathF.Sqrt(SqrMagnitude);

    /// <summary>The vector brought to length 1. A vector shorter than a hundred-thousandth becomes zero.</summary>
    public readonly Vector3 Normalized
    {
        get
        {
            var length = Magnitude;
            return length > Mathf.TinyLength ? this / length : Zero;
        }
    }

    public static float Dot(Vector3 a, Vector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;
    public static float Distance(Vector3 a, Vector3 b) => (a - b).Magnitude;
    public static Vector3 Scale(Vector3 a, Vector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);
    public static Vector3 Min(Vector3 a, Vector3 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z));
    public static Vector3 Max(Vector3 a, Vector3 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z));
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Mathf.Clamp01(t);
    public static Vector3 LerpUnclamped(Vector3 a, Vector3 b, float t) => a + (b - a) * t;

    /// <summary>A point of a cubic curve; <paramref name="t"/> is not clamped.</summary>
    public static Vector3 Bezier(Vector3 start, Vector3 startHandle, Vector3 endHandle, Vector3 end, float t)
    {
        var u = 1 - t;
        return start * (u * u * u) + startHandle * (3 * u * u * t) + endHandle * (3 * u * t * t) + end * (t * t * t);
    }

    /// <summary>Stops at the target. A negative step leads away from the target, unless "current" already is at the target.</summary>
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float step)
    {
        var way = target - current;
        var length = way.Magnitude;
        return length <= step || length == 0 ? target : current + way / length * step;
    }

    public static Vector3 Cross(Vector3 a, Vector3 b) =>
        new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);

    /// <summary>The angle is unsigned, 0 to 180, and 0 when a vector is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.SqrMagnitude * b.SqrMagnitude);
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Dot(a, b) / lengths, -1, 1)) * Mathf.Rad2Deg;
    }

    /// <summary>Turns the direction from a to b, while the length changes evenly from that of a to that of b.</summary>
    public static Vector3 Slerp(Vector3 a, Vector3 b, float t)
    {
        t = Mathf.Clamp01(t);
        float startLength = a.Magnitude, endLength = b.Magnitude;
        if (startLength <= Mathf.TinyLength || endLength <= Mathf.TinyLength) return Lerp(a, b, t);
        var from = a / startLength;
        var to = b / endLength;
        var axis = Cross(from, to).Normalized;
        var areParallel = axis.SqrMagnitude == 0;
        if (areParallel && Dot(from, to) > 0) return Lerp(a, b, t);
        // Opposite vectors have no single shortest turn between them, so the turn is made about any axis at right angles to them.
        if (areParallel) axis = Across(from);
        return Quaternion.AngleAxis(Angle(from, to) * t, axis) * from * Mathf.LerpUnclamped(startLength, endLength, t);
    }

    /// <summary>Returns a vector at right angles to <paramref name="way"/>. Both vectors have length 1.</summary>
    internal static Vector3 Across(Vector3 way)
    {
        // A vector of length 1 cannot be parallel to Right when its x is below 0.9.
        var notAlong = MathF.Abs(way.x) < 0.9f ? Right : Up;
        return Cross(way, notAlong).Normalized;
    }

    public static Vector3 Project(Vector3 vector, Vector3 onto) =>
        onto.SqrMagnitude < 1e-12f ? Zero : onto * (Dot(vector, onto) / onto.SqrMagnitude);

    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float deltaTime) =>
        new(Mathf.SmoothDamp(current.x, target.x, ref velocity.x, smoothTime, deltaTime),
            Mathf.SmoothDamp(current.y, target.y, ref velocity.y, smoothTime, deltaTime),
            Mathf.SmoothDamp(current.z, target.z, ref velocity.z, smoothTime, deltaTime));

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator -(Vector3 a) => new(-a.x, -a.y, -a.z);
    public static Vector3 operator *(Vector3 a, float k) => new(a.x * k, a.y * k, a.z * k);
    public static Vector3 operator *(float k, Vector3 a) => a * k;
    public static Vector3 operator /(Vector3 a, float k) => new(a.x / k, a.y / k, a.z / k);
    public static bool operator ==(Vector3 a, Vector3 b) => (a - b).SqrMagnitude < 1e-10f;
    public static bool operator !=(Vector3 a, Vector3 b) => !(a == b);

    public readonly bool Equals(Vector3 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z);
    public override readonly bool Equals(object? other) => other is Vector3 v && Equals(v);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {z:0.###})");
}
