/*
 * Builds, combines, inverts and applies transforms of 3D space. Translate, Scale, Rotate, TRS and
 * Ortho make matrices, the product chains them, and the Multiply methods apply the result to
 * points and directions. The elements lie in memory column by column; the indexers rely on that
 * order, and through them so do GetColumn, GetRow, the comparisons and the hash.
 */
namespace Kelvo.Engine;

/// <summary>
/// A 4 × 4 matrix for column vectors. In a product, the right matrix acts first. The translation is in column 3. The element m12 is in row
/// 1 and column 2. Unlike Equals, == accepts small differences.
/// </summary>
public struct Matrix4 : IEquatable<Matrix4>
{
    /// <summary>
    /// The indexer reads these fields through a pointer to m00, so their order must stay: an index
    /// is the row plus 4 times the column. m12, for example, is number 1 + 2 * 4 = 9.
    /// </summary>
    public float m00, m10, m20, m30, m01, m11, m21, m31, m02, m12, m22, m32, m03, m13, m23, m33;

    public static Matrix4 Identity => new() { m00 = 1, m11 = 1, m22 = 1, m33 = 1 };

    public static Matrix4 Translate(Vector3 v) => Identity with { m03 = v.x, m13 = v.y, m23 = v.z };
    public static Matrix4 Scale(Vector3 v) => new() { m00 = v.x, m11 = v.y, m22 = v.z, m33 = 1 };
    public static Matrix4 Rotate(Quaternion q) => TRS(Vector3.Zero, q, Vector3.One);

    /// <summary>
    /// Scales first, then rotates, then moves. Columns 0 to 2 are the turned axes, each times its
    /// scale. The formulas need a quaternion of length 1. A turn of 90 degrees about z makes zz and
    /// wz 1, so with a scale of 2 on x, the x axis becomes (0, 2, 0).
    /// </summary>
    public static Matrix4 TRS(Vector3 position, Quaternion q, Vector3 scale)
    {
        float xx = q.x * q.x * 2, yy = q.y * q.y * 2, zz = q.z * q.z * 2;
        float xy = q.x * q.y * 2, xz = q.x * q.z * 2, yz = q.y * q.z * 2;
        float wx = q.w * q.x * 2, wy = q.w * q.y * 2, wz = q.w * q.z * 2;
        return new()
        {
            m00 = (1 - yy - zz) * scale.x,
            m10 = (xy + wz) * scale.x,
            m20 = (xz - wy) * scale.x,
            m01 = (xy - wz) * scale.y,
            m11 = (1 - xx - zz) * scale.y,
            m21 = (yz + wx) * scale.y,
            m02 = (xz + wy) * scale.z,
            m12 = (yz - wx) * scale.z,
            m22 = (1 - xx - yy) * scale.z,
            m03 = position.x,
            m13 = position.y,
            m23 = position.z,
            m33 = 1,
        };
    }

    /// <summary>
    /// Maps each range to −1 to 1, with near at −1 and far at 1. With near 0 and far 10, m22 is 0.2
    /// and m23 is −1, so z = 5 lands on 0. The two ends of a range must differ, as their difference
    /// is the divisor.
    /// </summary>
    public static Matrix4 Ortho(float left, float right, float bottom, float top, float near, float far) => new()
    {
        m00 = 2 / (right - left),
        m03 = -(right + left) / (right - left),
        m11 = 2 / (top - bottom),
        m13 = -(top + bottom) / (top - bottom),
        m22 = 2 / (far - near),
        m23 = -(far + near) / (far - near),
        m33 = 1,
    };

    public float this[int row, int column]
    {
        readonly get => this[row + column * 4];
        set => this[row + column * 4] = value;
    }

    /// <summary>The elements, column by column.</summary>
    public unsafe float this[int index]
    {
        readonly get
        {
            // A negative index becomes a huge uint, so this one test refuses both ends before the
            // pointer is used.
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, 15u);
            fixed (float* p = &m00) return p[index];
        }
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, 15u);
            fixed (float* p = &m00) p[index] = value;
        }
    }

    public readonly Vector4 GetColumn(int c) => new(this[0, c], this[1, c], this[2, c], this[3, c]);
    public readonly Vector4 GetRow(int r) => new(this[r, 0], this[r, 1], this[r, 2], this[r, 3]);

    /// <summary>Transforms a point by a matrix that only rotates, scales and translates.</summary>
    public readonly Vector3 MultiplyPoint3x4(Vector3 p) => new(
        m00 * p.x + m01 * p.y + m02 * p.z + m03,
        m10 * p.x + m11 * p.y + m12 * p.z + m13,
        m20 * p.x + m21 * p.y + m22 * p.z + m23);

    /// <summary>Transforms a point by any matrix, with the division that a perspective needs.</summary>
    public readonly Vector3 MultiplyPoint(Vector3 p)
    {
        // The bottom row gives the divisor. In a matrix from TRS it is 0, 0, 0, 1, so w is 1 and
        // changes nothing. When w is 0, the point is left undivided.
        var w = m30 * p.x + m31 * p.y + m32 * p.z + m33;
        return MultiplyPoint3x4(p) / (w == 0 ? 1 : w);
    }

    /// <summary>Transforms a direction, without the translation.</summary>
    public readonly Vector3 MultiplyVector(Vector3 v) => new(
        m00 * v.x + m01 * v.y + m02 * v.z,
        m10 * v.x + m11 * v.y + m12 * v.z,
        m20 * v.x + m21 * v.y + m22 * v.z);

    public readonly Vector3 Position => new(m03, m13, m23);

    /// <summary>True for a projection that makes far things look small.</summary>
    public readonly bool IsPerspective => m33 == 0;

    /// <summary>The inverse, or a matrix of zeros when this matrix has no inverse.</summary>
    public readonly Matrix4 Inverse
    {
        get
        {
            // These are the determinants of all pairs of rows: a to f in the columns 0 and 1, and g to l in the columns 2 and 3.
            float a = m00 * m11 - m10 * m01, b = m00 * m21 - m20 * m01, c = m00 * m31 - m30 * m01;
            float d = m10 * m21 - m20 * m11, e = m10 * m31 - m30 * m11, f = m20 * m31 - m30 * m21;
            float g = m02 * m13 - m12 * m03, h = m02 * m23 - m22 * m03, i = m02 * m33 - m32 * m03;
            float j = m12 * m23 - m22 * m13, k = m12 * m33 - m32 * m13, l = m22 * m33 - m32 * m23;
            // Each pair of rows is multiplied by the pair of the other two rows, such as a (rows 0
            // and 1) by l (rows 2 and 3).
            var det = a * l - b * k + c * j + d * i - e * h + f * g;
            var n = 1 / det;
            // A determinant of 0, as from a scale of 0 on one axis, makes n infinite. One too
            // small for its reciprocal to fit a float ends here too.
            if (!float.IsFinite(n)) return default;
            // Each element is a 3 × 3 determinant, put together from the pairs, times n. For
            // Scale(2, 4, 5), a is 8, l is 5 and n is 1 / 40, so m00 becomes 4 * 5 / 40 = 0.5.
            return new()
            {
                m00 = (m11 * l - m21 * k + m31 * j) * n,
                m10 = (-m10 * l + m20 * k - m30 * j) * n,
                m20 = (m13 * f - m23 * e + m33 * d) * n,
                m30 = (-m12 * f + m22 * e - m32 * d) * n,
                m01 = (-m01 * l + m21 * i - m31 * h) * n,
                m11 = (m00 * l - m20 * i + m30 * h) * n,
                m21 = (-m03 * f + m23 * c - m33 * b) * n,
                m31 = (m02 * f - m22 * c + m32 * b) * n,
                m02 = (m01 * k - m11 * i + m31 * g) * n,
                m12 = (-m00 * k + m10 * i - m30 * g) * n,
                m22 = (m03 * e - m13 * c + m33 * a) * n,
                m32 = (-m02 * e + m12 * c - m32 * a) * n,
                m03 = (-m01 * j + m11 * h - m21 * g) * n,
                m13 = (m00 * j - m10 * h + m20 * g) * n,
                m23 = (-m03 * d + m13 * b - m23 * a) * n,
                m33 = (m02 * d - m12 * b + m22 * a) * n,
            };
        }
    }

    /// <summary>
    /// Each column of the result is a applied to the same column of b, which is why b acts first. A
    /// translation by 1 times a scale of 2 takes x = 3 to 7; the other way round it goes to 8.
    /// </summary>
    public static Matrix4 operator *(in Matrix4 a, in Matrix4 b) => new()
    {
        m00 = a.m00 * b.m00 + a.m01 * b.m10 + a.m02 * b.m20 + a.m03 * b.m30,
        m10 = a.m10 * b.m00 + a.m11 * b.m10 + a.m12 * b.m20 + a.m13 * b.m30,
        m20 = a.m20 * b.m00 + a.m21 * b.m10 + a.m22 * b.m20 + a.m23 * b.m30,
        m30 = a.m30 * b.m00 + a.m31 * b.m10 + a.m32 * b.m20 + a.m33 * b.m30,
        m01 = a.m00 * b.m01 + a.m01 * b.m11 + a.m02 * b.m21 + a.m03 * b.m31,
        m11 = a.m10 * b.m01 + a.m11 * b.m11 + a.m12 * b.m21 + a.m13 * b.m31,
        m21 = a.m20 * b.m01 + a.m21 * b.m11 + a.m22 * b.m21 + a.m23 * b.m31,
        m31 = a.m30 * b.m01 + a.m31 * b.m11 + a.m32 * b.m21 + a.m33 * b.m31,
        m02 = a.m00 * b.m02 + a.m01 * b.m12 + a.m02 * b.m22 + a.m03 * b.m32,
        m12 = a.m10 * b.m02 + a.m11 * b.m12 + a.m12 * b.m22 + a.m13 * b.m32,
        m22 = a.m20 * b.m02 + a.m21 * b.m12 + a.m22 * b.m22 + a.m23 * b.m32,
        m32 = a.m30 * b.m02 + a.m31 * b.m12 + a.m32 * b.m22 + a.m33 * b.m32,
        m03 = a.m00 * b.m03 + a.m01 * b.m13 + a.m02 * b.m23 + a.m03 * b.m33,
        m13 = a.m10 * b.m03 + a.m11 * b.m13 + a.m12 * b.m23 + a.m13 * b.m33,
        m23 = a.m20 * b.m03 + a.m21 * b.m13 + a.m22 * b.m23 + a.m23 * b.m33,
        m33 = a.m30 * b.m03 + a.m31 * b.m13 + a.m32 * b.m23 + a.m33 * b.m33,
    };

    /// <summary>
    /// The w of v decides about the translation: 1 adds it in full, 0 leaves it out. Nothing is
    /// divided by the resulting w.
    /// </summary>
    public static Vector4 operator *(in Matrix4 m, Vector4 v) => new(
        m.m00 * v.x + m.m01 * v.y + m.m02 * v.z + m.m03 * v.w,
        m.m10 * v.x + m.m11 * v.y + m.m12 * v.z + m.m13 * v.w,
        m.m20 * v.x + m.m21 * v.y + m.m22 * v.z + m.m23 * v.w,
        m.m30 * v.x + m.m31 * v.y + m.m32 * v.z + m.m33 * v.w);

    public static bool operator ==(in Matrix4 a, in Matrix4 b) =>
        a.GetColumn(0) == b.GetColumn(0) && a.GetColumn(1) == b.GetColumn(1) && a.GetColumn(2) == b.GetColumn(2)
            && a.GetColumn(3) == b.GetColumn(3);
    public static bool operator !=(in Matrix4 a, in Matrix4 b) => !(a == b);

    public readonly bool Equals(Matrix4 o) => GetColumn(0).Equals(o.GetColumn(0)) && GetColumn(1).Equals(o.GetColumn(1))
        && GetColumn(2).Equals(o.GetColumn(2)) && GetColumn(3).Equals(o.GetColumn(3));
    public override readonly bool Equals(object? other) => other is Matrix4 m && Equals(m);
    /// <summary>
    /// The hash covers the same four columns that Equals compares. It does not go with the tolerant
    /// ==, since two nearly equal matrices can hash differently.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(GetColumn(0), GetColumn(1), GetColumn(2), GetColumn(3));
    public override readonly string ToString() => $"{GetRow(0)} {GetRow(1)} {GetRow(2)} {GetRow(3)}";
}
