namespace Kelvo.Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>The box in the object's own units. A size may be negative, and then counts like the positive size.</summary>
    private Bounds Box => new(Center, Vector3.Max(Size, -Size));

    public override Bounds Bounds => Box.Transformed(Transform.LocalToWorld);
    public override bool Raycast(Ray ray, float length, out RayHit hit) => CastLocal(ray, length, Cast, out hit);
    protected override void FitTo(Bounds mesh)
    {
        Center = mesh.center;
        Size = mesh.Size;
    }

    private bool Cast(Ray ray, out float distance, out Vector2 uv)
    {
        uv = default;
        return Box.IntersectRay(ray, out distance);
    }
}

/// <summary>
/// A sphere that stays round when its object is stretched. Its radius grows with the largest of the object's three scales.
/// </summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set; }
    public float Radius { get; set; } = 0.5f;

    public override Bounds Bounds => new(Transform.TransformPoint(Center), Vector3.One * (2 * WorldRadius));

    public override bool Raycast(Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (!Spheres.Hit(ray, Transform.TransformPoint(Center), WorldRadius, out var distance) || distance > length) return false;
        hit = new(this, Collider2D: null, ray.GetPoint(distance), distance, Uv: default);
        return true;
    }

    protected override void FitTo(Bounds mesh)
    {
        Center = mesh.center;
        Radius = MathF.Max(mesh.extents.x, MathF.Max(mesh.extents.y, mesh.extents.z));
    }

    private float WorldRadius
    {
        get
        {
            var s = Transform.WorldScale;
            return Radius * MathF.Max(MathF.Abs(s.x), MathF.Max(MathF.Abs(s.y), MathF.Abs(s.z)));
        }
    }
}

/// <summary>A cylinder with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector3 Center { get; set; }

    /// <summary>The direction of the cylinder: 0 for x, 1 for y and 2 for z.</summary>
    public int Axis { get; set; } = 1;

    /// <summary>The two directions at right angles to the axis.</summary>
    private (int first, int second) Across => ((Axis + 1) % 3, (Axis + 2) % 3);

    /// <summary>The height of the whole shape, including the round ends.</summary>
    public float Height { get; set; } = 1;
    public float Radius { get; set; } = 0.5f;

    public override Bounds Bounds
    {
        get
        {
            var size = Vector3.One * (2 * Radius);
            size[Axis] = MathF.Max(Height, 2 * Radius);
            return new Bounds(Center, size).Transformed(Transform.LocalToWorld);
        }
    }

    public override bool Raycast(Ray ray, float length, out RayHit hit) => CastLocal(ray, length, Cast, out hit);

    protected override void FitTo(Bounds mesh)
    {
        Center = mesh.center;
        Height = mesh.Size[Axis];
        Radius = MathF.Max(mesh.extents[Across.first], mesh.extents[Across.second]);
    }

    private bool Cast(Ray ray, out float distance, out Vector2 uv)
    {
        distance = float.PositiveInfinity;
        uv = default;
        var halfLength = MathF.Max(Height / 2 - Radius, 0);
        var toEnd = Vector3.Zero;
        toEnd[Axis] = halfLength;
        if (Spheres.Hit(ray, Center - toEnd, Radius, out var lowerEnd)) distance = lowerEnd;
        if (Spheres.Hit(ray, Center + toEnd, Radius, out var upperEnd)) distance = MathF.Min(distance, upperEnd);
        if (HitsSide(ray, halfLength, out var side)) distance = MathF.Min(distance, side);
        return distance < float.PositiveInfinity;
    }

    private bool HitsSide(Ray ray, float halfLength, out float distance)
    {
        distance = 0;
        var o = ray.origin - Center;
        var d = ray.direction;
        var x = o[Across.first];
        var y = o[Across.second];
        var dx = d[Across.first];
        var dy = d[Across.second];
        // Seen along the axis, the ray meets the circle at a distance t where a·t² + 2·b·t + c = 0.
        var a = dx * dx + dy * dy;
        var b = x * dx + y * dy;
        var c = x * x + y * y - Radius * Radius;
        var beginsInside = c <= 0 && MathF.Abs(o[Axis]) <= halfLength;
        if (beginsInside) return true;
        var underRoot = b * b - a * c;
        var runsAlongAxis = a < 1e-12f;
        if (runsAlongAxis || underRoot < 0) return false;
        distance = (-b - MathF.Sqrt(underRoot)) / a;
        return distance >= 0 && MathF.Abs(o[Axis] + d[Axis] * distance) <= halfLength;
    }
}

/// <summary>Tests every triangle of a mesh. A hit also tells the texture coordinate.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>The mesh to test. When null, the mesh that the object shows is tested.</summary>
    public Mesh? Mesh { get; set; }

    private Mesh? Used => Mesh is { Alive: true } own ? own : MeshBox.MeshOf(SceneObject);

    public override Bounds Bounds => (Used?.Bounds ?? default).Transformed(Transform.LocalToWorld);
    public override bool Raycast(Ray ray, float length, out RayHit hit) => CastLocal(ray, length, Cast, out hit);
    protected override void FitTo(Bounds mesh) { }

    private bool Cast(Ray ray, out float distance, out Vector2 uv)
    {
        distance = float.PositiveInfinity;
        uv = default;
        if (Used is not { } mesh) return false;
        for (var part = 0; part < mesh.SubMeshCount; part++) FindNearest(ray, mesh, mesh.IndexSpan(part), ref distance, ref uv);
        return distance < float.PositiveInfinity;
    }

    /// <summary>
    /// Whenever the ray hits a triangle nearer than the given distance, stores the distance and texture coordinate of that hit.
    /// </summary>
    private static void FindNearest(Ray ray, Mesh mesh, ReadOnlySpan<int> corners, ref float distance, ref Vector2 uv)
    {
        var points = mesh.VertexSpan;
        var coordinates = mesh.UvSpan(0);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            int a = corners[i], b = corners[i + 1], c = corners[i + 2];
            var hits = HitsTriangle(ray, points[a], points[b], points[c], out var t, out var u, out var v);
            if (!hits || t >= distance) continue;
            distance = t;
            if (coordinates.Length > 0) uv = coordinates[a] * (1 - u - v) + coordinates[b] * u + coordinates[c] * v;
        }
    }

    private static bool HitsTriangle(Ray ray, Vector3 a, Vector3 b, Vector3 c, out float t, out float u, out float v)
    {
        t = 0;
        u = 0;
        v = 0;
        // Solves origin + t·direction = a + u·ab + v·ac by determinants.
        var ab = b - a;
        var ac = c - a;
        var p = Vector3.Cross(ray.direction, ac);
        var det = Vector3.Dot(ab, p);
        if (MathF.Abs(det) < 1e-12f) return false;
        var from = ray.origin - a;
        u = Vector3.Dot(from, p) / det;
        var q = Vector3.Cross(from, ab);
        v = Vector3.Dot(ray.direction, q) / det;
        t = Vector3.Dot(ac, q) / det;
        return u >= 0 && v >= 0 && u + v <= 1 && t >= 0;
    }
}

internal static class Spheres
{
    public static bool Hit(Ray ray, Vector3 center, float radius, out float distance)
    {
        distance = 0;
        var way = center - ray.origin;
        if (way.SqrMagnitude <= radius * radius) return true;
        var along = Vector3.Dot(way, ray.direction);
        var centerToRaySquared = way.SqrMagnitude - along * along;
        var reachSquared = radius * radius - centerToRaySquared;
        if (along < 0 || reachSquared < 0) return false;
        distance = along - MathF.Sqrt(reachSquared);
        return true;
    }
}
