using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

public static class ChildPaths
{
    /// <summary>
    /// Goes down from child to child, one level for each index. The index -1 stands for the last child. Returns null when a child is
    /// missing.
    /// </summary>
    public static Transform? Descend(this Transform? top, params ReadOnlySpan<int> indexes)
    {
        foreach (var index in indexes)
        {
            if (!top) return null;
            var place = index == -1 ? top.ChildCount - 1 : index;
            top = place >= 0 && place < top.ChildCount ? top.GetChild(place) : null;
        }
        return top;
    }

    public static Transform? Descend(this SceneObject? top, params ReadOnlySpan<int> indexes) =>
        top ? top.Transform.Descend(indexes) : null;
}
