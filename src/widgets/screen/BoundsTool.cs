using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Gives the box in the world around an object's position and around all renderers on the object and below it.</summary>
public static class BoundsTool
{
    public static Bounds GetBounds(Transform transform) => GetBounds(transform, includeInActive: false);
    public static Bounds GetBoundsAll(Transform transform) => GetBounds(transform, includeInActive: true);
    public static Bounds GetBounds(SceneObject o, bool includeInActive) => GetBounds(o.Transform, includeInActive);
    public static Bounds GetBounds(Transform transform, bool includeInActive) => Around(transform, includeInActive, "");

    /// <summary>Only renderers whose name contains <paramref name="nameForSearch"/> are counted.</summary>
    public static Bounds GetBounds(Transform transform, string nameForSearch) => Around(transform, includeInActive: false, nameForSearch);

    public static Bounds Add(Bounds b1, Bounds b2)
    {
        b1.Encapsulate(b2);
        return b1;
    }

    private static Bounds Around(Transform transform, bool includeInActive, string name)
    {
        var box = new Bounds(transform.Position, Vector3.Zero);
        foreach (var renderer in transform.GetComponentsInChildren<Renderer>(includeInActive))
        {
            if (!renderer.Name.Contains(name, StringComparison.Ordinal)) continue;
            var next = renderer.Bounds;
            // A renderer that has nothing to draw has an empty box.
            if (next.extents != Vector3.Zero) box.Encapsulate(next);
        }
        return box;
    }
}
