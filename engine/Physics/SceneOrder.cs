namespace Kelvo.Engine;

/// <summary>Tells which of two things at the same distance from the camera is drawn on top. A touch goes to the thing on top.</summary>
internal static class SceneOrder
{
    /// <summary>Returns true when a is drawn after b.</summary>
    public static bool IsAbove(Component a, Component b)
    {
        if (a == b) return false;
        var first = a.GetComponentInChildren<Renderer>();
        var second = b.GetComponentInChildren<Renderer>();
        if (first != null && second != null && first.SortingOrder != second.SortingOrder) return first.SortingOrder > second.SortingOrder;
        return Compare(a.Transform, b.Transform) > 0;
    }

    /// <summary>Sorts parents before children, siblings by their index, and scenes by the order in which they were loaded.</summary>
    public static int Compare(Transform a, Transform b)
    {
        if (a == b) return 0;
        var depthA = Depth(a);
        var depthB = Depth(b);
        for (var d = depthA; d > depthB; d--) a = a.Parent!;
        for (var d = depthB; d > depthA; d--) b = b.Parent!;
        var isOneParentOfOther = a == b;
        if (isOneParentOfOther) return depthA.CompareTo(depthB);
        while (a.Parent != b.Parent)
        {
            a = a.Parent!;
            b = b.Parent!;
        }
        var sceneA = a.SceneObject.Scene;
        var sceneB = b.SceneObject.Scene;
        var areSiblings = a.Parent != null || sceneA == sceneB;
        if (areSiblings) return a.SiblingIndex.CompareTo(b.SiblingIndex);
        var scenes = Scenes.WithKept.ToList();
        return scenes.IndexOf(sceneA!).CompareTo(scenes.IndexOf(sceneB!));
    }

    private static int Depth(Transform t)
    {
        var depth = 0;
        for (; t.Parent != null; t = t.Parent) depth++;
        return depth;
    }
}
