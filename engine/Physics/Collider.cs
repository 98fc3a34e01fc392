namespace Kelvo.Engine;

/// <summary>A touch area in 3D. A disabled collider is not found by the scene's ray casts, but its own ray cast still works.</summary>
public abstract class Collider : TouchArea
{
    public bool IsTrigger { get; set; }

    /// <summary>The box around the collider, in world space.</summary>
    public abstract Bounds Bounds { get; }

    protected override void OnEnable() => Physics.Colliders.Add(this);
    protected override void OnDisable() => Physics.Colliders.Remove(this);

    /// <summary>
    /// Casts the ray in the collider's local space, where every shape is simple. The distance of the hit is in world units.
    /// </summary>
    protected bool CastLocal(Ray ray, float length, LocalCast cast, out RayHit hit)
    {
        hit = default;
        var scale = Transform.WorldScale;
        // An object without width or height is invisible, and no ray hits it.
        if (scale.x == 0 || scale.y == 0) return false;
        var start = Transform.InverseTransformPoint(ray.origin);
        var way = Transform.InverseTransformVector(ray.direction);
        if (scale.z == 0)
        {
            // A flat object is visible, so it is hit as if its z scale were 1.
            start.z = Vector3.Dot(ray.origin - Transform.Position, Transform.Forward);
            way.z = Vector3.Dot(ray.direction, Transform.Forward);
        }
        var localPerWorld = way.Magnitude;
        if (localPerWorld == 0) return false;
        if (!cast(new(start, way / localPerWorld), out var localDistance, out var uv)) return false;
        var distance = localDistance / localPerWorld;
        if (distance > length) return false;
        hit = new(this, null, ray.GetPoint(distance), distance, uv);
        return true;
    }

    protected delegate bool LocalCast(Ray ray, out float distance, out Vector2 uv);
}
