using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class PhysicsExtensions
{
    /// <summary>Whether the ray hits this collider, whatever else lies in its way.</summary>
    public static bool Raycast(this Collider2D collider, Ray2D ray, out RayHit2D hitInfo, float maxDistance) =>
        collider.Raycast(ray.origin, ray.direction, maxDistance, out hitInfo);
}
