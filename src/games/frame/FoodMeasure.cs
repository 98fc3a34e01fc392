using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Measures a food for games that fit it into a place.</summary>
public static class FoodMeasure
{
    /// <summary>
    /// Returns the size of the food's 3D box without the food's scale. A food without a 3D box has the size that its 2D outline takes in
    /// the world. Returns null for a food with neither.
    /// </summary>
    public static Vector2? Of(SceneObject food)
    {
        if (food.GetComponent<BoxCollider>() is { } box) return (Vector2)box.Size;
        return food.GetComponent<PolygonCollider2D>()?.Bounds.Size;
    }

    /// <summary>Returns the factor that makes a size just fit into a room. The factor is 1 for a size of zero.</summary>
    public static float Fit(Vector2 size, Vector2 room) =>
        size == Vector2.Zero ? 1 : MathF.Min(MathF.Abs(room.x / size.x), MathF.Abs(room.y / size.y));
}
