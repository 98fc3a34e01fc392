namespace Kelvo.Engine;

/// <summary>A box: centre and extents (half its size).</summary>
public struct Bounds(Vector3 center, Vector3 size) : IEquatable<Bounds>
{
    public Vector3 center = center, extents = size * 0.5f;

    public static Bounds MinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, max - min);

    public Vector3 Size { readonly get => extents * 2; set => extents = value * 0.5f; }
    public readonly Vector3 Min => center - extents;
    public readonly Vector3 Max => center + extents;

    public readonly bool Contains(Vector3 p)
    {
        var d = p - center;
        return MathF.Abs(d.x) <= extents.x && MathF.Abs(d.y) <= extents.y && MathF.Abs(d.z) <= extents.z;
    }

    public readonly bool Intersects(Bounds o)
    {
        var d = o.center - center;
        var e = o.extents + extents;
        return MathF.Abs(d.x) <= e.x && MathF.Abs(d.y) <= e.y && MathF.Abs(d.z) <= e.z;
    }

    public void Encapsulate(Vector3 p) => this = MinMax(Vector3.Min(Min, p), Vector3.Max(Max, p));
    public void Encapsulate(Bounds b) => this = MinMax(Vector3.Min(Min, b.Min), Vector3.Max(Max, b.Max));
    public void Expand(float amount) => extents += Vector3.One * (amount / 2);

    public readonly Vector3 ClosestPoint(Vector3 p) => Vector3.Max(Min, Vector3.Min(Max, p));

    /// <summary>Transforms the box and returns the smallest upright box around the result.</summary>
    public readonly Bounds Transformed(in Matrix4 m)
    {
        var e = extents;
        return new()
        {
            center = m.MultiplyPoint3x4(center),
            extents = new(
                MathF.Abs(m.m00) * e.x + MathF.Abs(m.m01) * e.y + MathF.Abs(m.m02) * e.z,
                MathF.Abs(m.m10) * e.x + MathF.Abs(m.m11) * e.y + MathF.Abs(m.m12) * e.z,
                MathF.Abs(m.m20) * e.x + MathF.Abs(m.m21) * e.y + MathF.Abs(m.m22) * e.z),
        };
    }

    /// <summary>Finds the distance along the ray to this box. The distance is 0 for a ray that starts inside the box.</summary>
    public readonly bool IntersectRay(Ray ray, out float distance)
    {
        // On each axis, one stretch of the ray lies between two sides of the box. The ray is in the box where all three stretches overlap.
        float near = 0, far = float.PositiveInfinity;
        distance = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            float start = ray.origin[axis], way = ray.direction[axis], min = Min[axis], max = Max[axis];
            var isParallel = MathF.Abs(way) < 1e-12f;
            if (isParallel && (start < min || start > max)) return false;
            if (isParallel) continue;
            float toMin = (min - start) / way, toMax = (max - start) / way;
            near = MathF.Max(near, MathF.Min(toMin, toMax));
            far = MathF.Min(far, MathF.Max(toMin, toMax));
            if (near > far) return false;
        }
        distance = near;
        return true;
    }

    public readonly bool IntersectRay(Ray ray) => IntersectRay(ray, out _);

    public static bool operator ==(Bounds a, Bounds b) => a.center == b.center && a.extents == b.extents;
    public static bool operator !=(Bounds a, Bounds b) => !(a == b);
    public readonly bool Equals(Bounds o) => center.Equals(o.center) && extents.Equals(o.extents);
    public override readonly bool Equals(object? other) => other is Bounds b && Equals(b);
    public override readonly int GetHashCode() => HashCode.Combine(center, extents);
    public override readonly string ToString() => $"centre {center}, extents {extents}";
}
