using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Finds an object by its distance in the tree, counted in levels. Null when the tree ends too early.</summary>
public static class Relatives
{
    public static SceneObject? Ancestor(this SceneObject? part, int levels)
    {
        if (levels == 0 || !part) return part;
        return part.Transform.Parent?.SceneObject.Ancestor(levels - 1);
    }

    /// <summary>The first child, or with more levels the first child's first child and so on.</summary>
    public static Transform? FirstBelow(this Transform? parent, int levels = 1)
    {
        if (levels == 0) return parent;
        return parent is { ChildCount: > 0 } ? parent.GetChild(0).FirstBelow(levels - 1) : null;
    }
}
