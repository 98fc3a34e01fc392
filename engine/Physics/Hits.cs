namespace Kelvo.Engine;

/// <summary>The place where a ray hit a 2D or 3D collider. Only mesh colliders set the texture coordinate.</summary>
public readonly record struct RayHit(Collider? Collider, Collider2D? Collider2D, Vector3 Point, float Distance, Vector2 Uv)
{
    public SceneObject SceneObject => (Collider as Component ?? Collider2D)!.SceneObject;
}

public readonly record struct RayHit2D(Collider2D Collider, Vector2 Point, Vector2 Normal, float Distance)
{
    public SceneObject SceneObject => Collider.SceneObject;
}
