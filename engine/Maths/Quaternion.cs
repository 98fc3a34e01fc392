namespace Kelvo.Engine;

/// <summary>A rotation. The product a * b turns by b first and then by a. Unlike Equals, == accepts small differences.</summary>
public struct Quaternion(float x, float y, float z, float w) : IEquatable<Quaternion>
{
    public float x = x, y = y, z = z, w = w;

    public static Quaternion Identity => new(0, 0, 0, 1);

    /// <summary>The angles turn about z, then x, then y. They are read back as 0 to 360.</summary>
    public Vector3 EulerAngles
    {
        readonly get => ToEuler();
        set => this = Euler(value);
    }

    public readonly Quaternion Inverse => new(-x, -y, -z, w);

    public readonly Quaternion Normalized
    {
        get
        {
            var length = MathF.Sqrt(Dot(this, this));
            return length < 1e-12f ? Identity : new(x / length, y / length, z / length, w / length);
        }
    }

    public static Quaternion Euler(float x, float y, float z) => Euler(new Vector3(x, y, z));

    public static Quaternion Euler(Vector3 degrees)
    {
        // In a 2D scene nearly all turns are about z, and such a turn needs no products.
        if (degrees.x == 0 && degrees.y == 0) return AboutZ(degrees.z);
        return AngleAxis(degrees.y, Vector3.Up) * AngleAxis(degrees.x, Vector3.Right) * AboutZ(degrees.z);
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = axis.Normalized;
        if (axis.SqrMagnitude == 0) return Identity;
        var (sin, cos) = MathF.SinCos(degrees * Mathf.Deg2Rad / 2);
        return new(axis.x * sin, axis.y * sin, axis.z * sin, cos);
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.Up);

    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var f = forward.Normalized;
        if (f.SqrMagnitude == 0) return Identity;
        var r = Vector3.Cross(up, f).Normalized;
        // When "forward" and "up" lie on one line, they do not tell where the right side is.
        if (r.SqrMagnitude == 0) return FromTo(Vector3.Forward, f);
        var u = Vector3.Cross(f, r);
        return FromAxes(r, u, f);
    }

    /// <summary>The shortest turn that brings one direction onto another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = from.Normalized;
        to = to.Normalized;
        var axis = Vector3.Cross(from, to);
        var areOpposite = axis.SqrMagnitude < 1e-12f && Vector3.Dot(from, to) < 0;
        if (areOpposite) axis = Vector3.Across(from);
        // A small turn has a very short axis. The property Normalized, which AngleAxis uses, would take that axis for zero. So the axis is
        // lengthened to 1 here.
        if (axis.SqrMagnitude >= 1e-12f) axis /= axis.Magnitude;
        return AngleAxis(Vector3.Angle(from, to), axis);
    }

    public static float Dot(Quaternion a, Quaternion b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;

    /// <summary>Unsigned angle between two rotations.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        var dot = MathF.Min(MathF.Abs(Dot(a, b)), 1);
        // So near to 1, a rounding error of the product would show as an angle.
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * Mathf.Rad2Deg;
    }

    public static Quaternion Lerp(Quaternion a, Quaternion b, float t) => Blend(a, b, 1 - Mathf.Clamp01(t), Mathf.Clamp01(t));

    /// <summary>Turns the shorter way.</summary>
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => SlerpUnclamped(a, b, Mathf.Clamp01(t));

    public static Quaternion SlerpUnclamped(Quaternion a, Quaternion b, float t)
    {
        var dot = MathF.Abs(Dot(a, b));
        // Nearly equal rotations are blended evenly. The formula below would divide by a sine near 0.
        if (dot > 0.9995f) return Blend(a, b, 1 - t, t);
        var angle = MathF.Acos(dot);
        var sin = MathF.Sin(angle);
        return Blend(a, b, MathF.Sin((1 - t) * angle) / sin, MathF.Sin(t * angle) / sin);
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        return angle <= degrees ? to : SlerpUnclamped(from, to, degrees / angle);
    }

    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    /// <summary>Turns a vector. This is the product q · v · q⁻¹, in a form that needs fewer multiplications.</summary>
    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        var axis = new Vector3(q.x, q.y, q.z);
        var t = Vector3.Cross(axis, v) * 2;
        return v + t * q.w + Vector3.Cross(axis, t);
    }

    /// <summary>
    /// Compares two quaternions of the length 1, with a small tolerance. A quaternion and its negative turn vectors alike, but they are not
    /// equal.
    /// </summary>
    public static bool operator ==(Quaternion a, Quaternion b) => Dot(a, b) > 0.999999f;
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);

    public readonly bool Equals(Quaternion other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? other) => other is Quaternion q && Equals(q);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => FormattableString.Invariant($"({x:0.###}, {y:0.###}, {z:0.###}, {w:0.###})");

    private static Quaternion AboutZ(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Mathf.Deg2Rad / 2);
        return new(0, 0, sin, cos);
    }

    private static Quaternion Blend(Quaternion a, Quaternion b, float ka, float kb)
    {
        // The quaternions b and -b are the same rotation. Blending a with the nearer of b and -b turns the shorter way.
        if (Dot(a, b) < 0) kb = -kb;
        return new Quaternion(a.x * ka + b.x * kb, a.y * ka + b.y * kb, a.z * ka + b.z * kb, a.w * ka + b.w * kb).Normalized;
    }

    /// <summary>
    /// Finds the rotation whose right, up and forward axes are r, u and f. Four formulas give the same result. A large divisor s makes the
    /// result exact, so the formula with a large divisor is taken.
    /// </summary>
    private static Quaternion FromAxes(Vector3 r, Vector3 u, Vector3 f)
    {
        float s;
        var trace = r.x + u.y + f.z;
        if (trace > 0)
        {
            s = MathF.Sqrt(trace + 1) * 2;
            return new((u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4);
        }
        if (r.x > u.y && r.x > f.z)
        {
            s = MathF.Sqrt(1 + r.x - u.y - f.z) * 2;
            return new(s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s);
        }
        if (u.y > f.z)
        {
            s = MathF.Sqrt(1 + u.y - r.x - f.z) * 2;
            return new((u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s);
        }
        s = MathF.Sqrt(1 + f.z - r.x - u.y) * 2;
        return new((f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s);
    }

    private readonly Vector3 ToEuler()
    {
        if (x == 0 && y == 0) return new(0, 0, Positive(2 * MathF.Atan2(z, w)));
        // The formulas below would tell a turn of 120 degrees about x as 60, 180 and 180. Whoever then set x to 0 would get it upside down.
        if (y == 0 && z == 0) return new(Positive(2 * MathF.Atan2(x, w)), 0, 0);
        var sinX = 2 * (w * x - y * z);
        // When x is 90 or −90 degrees, turns about y and z have the same effect. The whole turn is then reported as y, and z as 0.
        if (MathF.Abs(sinX) > 0.99999f)
            return new(Positive(MathF.CopySign(MathF.PI / 2, sinX)), Positive(2 * MathF.Atan2(y, w)), 0);
        return new(
            Positive(MathF.Asin(sinX)),
            Positive(MathF.Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            Positive(MathF.Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z))));
    }

    private static float Positive(float radians)
    {
        var degrees = radians * Mathf.Rad2Deg;
        if (degrees < 0) degrees += 360;
        return degrees >= 360 ? degrees - 360 : degrees;
    }
}
