using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Walks through hierarchies, including inactive objects. Everywhere in this class, a destroyed object counts as null.</summary>
public static partial class ObjectUtils
{
    public static void WalkHierarchy(Transform tfm, Action<Transform> visitor, bool depth_first = true)
    {
        foreach (var visited in Walk(tfm, depth_first)) visitor(visited);
    }

    /// <summary>The first transform that the predicate accepts.</summary>
    public static Transform? WalkHierarchy(Transform tfm, Func<Transform, bool> predicate, bool depth_first = true) =>
        Walk(tfm, depth_first).FirstOrDefault(predicate);

    /// <summary>
    /// Visits the first component of type T on each object or, with <paramref name="all_components"/>, every component of type T.
    /// </summary>
    public static void WalkHierarchy<T>(Transform tfm, Action<T> visitor, bool depth_first = true, bool all_components = false)
        where T : Component
    {
        foreach (var visited in Walk(tfm, depth_first))
            foreach (var component in ComponentsOf<T>(visited, all_components)) visitor(component);
    }

    /// <summary>The first transform with a component that the predicate accepts.</summary>
    public static Transform? WalkHierarchy<T>(Transform tfm, Func<T, bool> predicate, bool depth_first = true, bool all_components = false)
        where T : Component =>
        Walk(tfm, depth_first).FirstOrDefault(visited => ComponentsOf<T>(visited, all_components).Any(predicate));

    public static void RecursiveSetLayer(Transform tfm, int layer) => WalkHierarchy(tfm, visited => { visited.SceneObject.Layer = layer; });

    public static void RecursiveSetLayer(Transform tfm, string layer_name)
    {
        var layer = Layers.ByName(layer_name);
        if (layer < 0) EngineConsole.Error($"There is no layer \"{layer_name}\"", tfm);
        else RecursiveSetLayer(tfm, layer);
    }

    public static void RecursiveSetTag(Transform tfm, string tag) => WalkHierarchy(tfm, visited => { visited.SceneObject.Tag = tag; });

    /// <summary>
    /// Returns a path such as "A/B/C", where A is a child of the root and C is the transform. Without a root, A is the topmost object. The
    /// result is null when the transform is not below the root, and empty when both are the same or both are null.
    /// </summary>
    public static string? HierarchyPath(Transform? tfm, Transform? root = null)
    {
        if (Same(tfm, root)) return "";
        ArgumentNullException.ThrowIfNull(tfm);
        var path = tfm.Name;
        var parent = tfm.Parent;
        while (parent && parent != root)
        {
            path = $"{parent.Name}/{path}";
            parent = parent.Parent;
        }
        return Same(parent, root) ? path : null;
    }

    /// <summary>
    /// The first descendant whose name contains the text. A text with a slash is searched in the descendant's path instead, which begins
    /// with the name of <paramref name="tfm"/>. For example, the path of a cup in the kitchen is "Kitchen/Table/Cup/".
    /// </summary>
    public static Transform? FindPartial(Transform tfm, string part, bool depth_first = false)
    {
        var descendants = Walk(tfm, depth_first).Skip(1);
        return part.Contains('/')
            ? descendants.FirstOrDefault(visited => PathOf(visited).Contains(part))
            : descendants.FirstOrDefault(visited => visited.Name.Contains(part));

        // With the slash at the end, the text "/Cup/" finds "Cup", but not "Cupboard".
        string PathOf(Transform visited) => HierarchyPath(visited, tfm.Parent) + "/";
    }

    /// <summary>Whether the parent is above the transform. A null parent stands for the scene root, which is above everything.</summary>
    public static bool HasParent(Transform tfm, Transform? parent, bool checkSelf = false)
    {
        if (!parent) return true;
        return tfm == parent ? checkSelf : tfm.IsChildOf(parent);
    }

    /// <summary>Nothing is ever selected in a running game.</summary>
    public static bool IsSelectedHierarchy(Transform? tfm, bool checkSelf = true) => false;

    /// <summary>Attaches the transform to the parent, and resets its local position, rotation and scale.</summary>
    public static void ResetToParent(Transform tfm, Transform? parent)
    {
        var livingParent = parent ? parent : null;
        if (!Same(tfm.Parent, livingParent)) tfm.SetParent(livingParent);
        tfm.LocalPosition = Vector3.Zero;
        tfm.LocalRotation = Quaternion.Identity;
        tfm.LocalScale = Vector3.One;
    }

    private static IEnumerable<Transform> Walk(Transform start, bool depth_first)
    {
        var open = new LinkedList<Transform>([start]);
        while (open.First is { } next)
        {
            open.RemoveFirst();
            yield return next.Value;
            if (depth_first)
                foreach (var child in next.Value.Children.Reverse()) open.AddFirst(child);
            else
                foreach (var child in next.Value.Children) open.AddLast(child);
        }
    }

    private static IEnumerable<T> ComponentsOf<T>(Transform tfm, bool all) where T : Component
    {
        var living = tfm.GetComponents<T>().Where(component => component);
        return all ? living : living.Take(1);
    }

    private static bool Same(EngineObject? a, EngineObject? b) => a ? a == b : !b;
}
