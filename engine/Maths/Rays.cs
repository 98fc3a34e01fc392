namespace Kelvo.Engine;

/// <summary>A ray. The constructor sets the length of the direction to 1.</summary>
public struct Ray(Vector3 origin, Vector3 direction)
{
    public Vector3 origin = origin, direction = direction.Normalized;
    public readonly Vector3 GetPoint(float distance) => origin + direction * distance;
}

/// <summary>A ray. The constructor sets the length of the direction to 1.</summary>
public struct Ray2D(Vector2 origin, Vector2 direction)
{
    public Vector2 origin = origin, direction = direction.Normalized;
    public readonly Vector2 GetPoint(float distance) => origin + direction * distance;
}
