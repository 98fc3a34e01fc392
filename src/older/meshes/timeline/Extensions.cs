using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Small helpers. The searches compare exact names and begin with the root itself.</summary>
public static class Extensions
{
    /// <summary>Searches breadth first, so the match nearest to the root is found.</summary>
    public static SceneObject? WideSearchChild(this SceneObject root, string nameToFind)
    {
        var waiting = new Queue<Transform>([root.Transform]);
        while (waiting.TryDequeue(out var next))
        {
            if (next.Name == nameToFind) return next.SceneObject;
            foreach (var child in next.Children) waiting.Enqueue(child);
        }
        return null;
    }

    /// <summary>Searches depth first, so all descendants of a child come before the next child.</summary>
    public static SceneObject? DeepSearchChild(this SceneObject root, string nameToFind) =>
        root.Name == nameToFind ? root : root.Transform.FindDescendant(nameToFind)?.SceneObject;

    public static string GetFullName(SceneObject part) => SceneObjectExtensions.GetFullName(part);

    public static void Shuffle<T>(IList<T> list) => Rng.Shuffle(list);
}
