using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>Measures the area in which the child can touch an object. An object without a collider is measured by what it draws.</summary>
internal static class TouchBox
{
    public static Bounds Of(SceneObject o) =>
        o.GetComponent<Collider2D>()?.Bounds ?? o.GetComponent<Collider>()?.Bounds ?? o.GetComponent<Renderer>()?.Bounds
        ?? new(o.Transform.Position, Vector3.Zero);

    /// <summary>Returns the longer side of the box.</summary>
    public static float SizeOf(SceneObject? o) => o ? MathF.Max(Of(o).Size.x, Of(o).Size.y) : 0;
}
