namespace Kelvo.Engine;

/// <summary>A touch area in 3D. A disabled collider is not found by the scene's ray casts, but its own ray cast still works.</summary>
public abstract class Collider : TouchArea
{
    public bool IsTrigger { get; set; }

    /// <summary>The box around the collider, in world space.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>A ray that begins inside hits at distance 0.</summary>
    public abstract bool Raycast(Ray ray, float length, out RayHit hit);

    protected override void OnEnable() => Physics.Colliders.Add(this);
    protected override void OnDisable() => Physics.Colliders.Remove(this);

    /// <summary>
    /// Casts the ray in the collider's local space, where every shape is simple. The distance of the hit is in world units.
    /// </summary>
    protected bool CastLocal(Ray ray, float length, LocalCast cast, out RayHit hit)
    {
        hit = default;
        // An object without width or height is invisible, and no ray hits it.
        if (Transform.WorldScale is { x: 0 } or { y: 0 }) return false;
        ref readonly var inverse = ref Transform.WorldToLocal;
        var way = inverse.MultiplyVector(ray.direction);
        var scale = way.Magnitude;
        // An object without depth is hit only by slanted rays. In its local space, a ray along the z axis has no direction.
        if (scale < 1e-12f) return false;
        var localRay = new Ray(inverse.MultiplyPoint3x4(ray.origin), way / scale);
        if (!cast(localRay, out var localDistance, out var uv)) return false;
        var distance = localDistance / scale;
        if (distance > length) return false;
        hit = new(this, null, ray.GetPoint(distance), distance, uv);
        return true;
    }

    protected delegate bool LocalCast(Ray ray, out float distance, out Vector2 uv);
}
