namespace Kelvo.Engine;

/// <summary>
/// A rectangle around the middle of an object. A renderer that has it as its <see cref="Renderer.Place"/> draws nothing beside it.
/// </summary>
public sealed class DrawnPlace(Transform owner, Vector2 size)
{
    /// <summary>The pixels that the rectangle covers. When the object is turned, they are the upright box around it.</summary>
    internal Rect PixelsIn(Camera camera)
    {
        var local = new Rect(size / -2, size);
        var min = Vector2.One * float.PositiveInfinity;
        var max = Vector2.One * float.NegativeInfinity;
        for (var i = 0; i < 4; i++)
        {
            Vector2 corner = camera.WorldToScreen(owner.TransformPoint(local.Corner(i)));
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner);
        }
        return Rect.MinMax(MathF.Round(min.x), MathF.Round(min.y), MathF.Round(max.x), MathF.Round(max.y));
    }
}
