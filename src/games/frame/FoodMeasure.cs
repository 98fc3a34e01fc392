using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Measures a food for games that fit it into a place.</summary>
public static class FoodMeasure
{
    /// <summary>The unscaled size of its 3D box, else the size of its outline in the world; null when it has neither.</summary>
    public static Vector2? Of(SceneObject food)
    {
        if (food.GetComponent<BoxCollider>() is { } box) return (Vector2)box.Size;
        return food.GetComponent<PolygonCollider2D>()?.Bounds.Size;
    }

    /// <summary>The factor by which a size just fits into a room; 1 for a size of nothing.</summary>
    public static float Fit(Vector2 size, Vector2 room) =>
        size == Vector2.Zero ? 1 : MathF.Min(MathF.Abs(room.x / size.x), MathF.Abs(room.y / size.y));
}
