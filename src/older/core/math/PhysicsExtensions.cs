using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class PhysicsExtensions
{
    /// <summary>
    /// Tests the ray against this collider alone. Other colliders in the way do not stop the ray. A collider that is switched off is never
    /// hit.
    /// </summary>
    public static bool Raycast(this Collider2D collider, Ray2D ray, out RayHit2D hitInfo, float maxDistance)
    {
        hitInfo = default;
        return collider.IsActiveAndEnabled && collider.Raycast(ray.origin, ray.direction, maxDistance, out hitInfo);
    }
}
