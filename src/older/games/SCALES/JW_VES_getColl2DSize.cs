using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Measures an object's 2D collider. If there are a polygon and a box, the polygon is measured. The object's origin counts as one of the
/// polygon's points.
/// </summary>
public sealed class JW_VES_getColl2DSize : InstantAction
{
    public OwnerVar obj = new();
    public Var<bool> considerScale = true;
    public Var<Vector2> storeSize = new();
    public Var<float> storeXSize = new(), storeYSize = new();

    /// <summary>Is never written.</summary>
    public Var<float> storeZSize = new();
    public string? NoObject;

    protected override void Work()
    {
        if (obj.Value is not { } thing) Send(NoObject);
        else if (Measure(thing) is { } size) Store(size, considerScale.Value ? thing.Transform.LocalScale : Vector3.One);
    }

    private static Vector2? Measure(SceneObject thing)
    {
        if (thing.GetComponent<PolygonCollider2D>() is not { } polygon) return thing.GetComponent<BoxCollider2D>()?.Size;
        Vector2[] points = [Vector2.Zero, .. polygon.Points];
        return new Vector2(points.Max(p => p.x) - points.Min(p => p.x), points.Max(p => p.y) - points.Min(p => p.y));
    }

    private void Store(Vector2 size, Vector3 scale)
    {
        // A mirrored object has a negative scale, but its size is positive.
        size = new(MathF.Abs(size.x * scale.x), MathF.Abs(size.y * scale.y));
        storeSize.Value = size;
        storeXSize.Value = size.x;
        storeYSize.Value = size.y;
    }
}
