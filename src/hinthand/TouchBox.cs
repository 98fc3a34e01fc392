using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>What the child can touch of an object, else what she sees of it.</summary>
internal static class TouchBox
{
    public static Bounds Of(SceneObject o) =>
        o.GetComponent<Collider2D>()?.Bounds ?? o.GetComponent<Collider>()?.Bounds ?? o.GetComponent<Renderer>()?.Bounds
        ?? new(o.Transform.Position, Vector3.Zero);

    /// <summary>The longer side.</summary>
    public static float SizeOf(SceneObject? o) => o ? MathF.Max(Of(o).Size.x, Of(o).Size.y) : 0;
}
