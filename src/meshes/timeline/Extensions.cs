using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Searches by exact name, which begin with the root itself, and the toolkit's names for two common helpers.</summary>
public static class Extensions
{
    /// <summary>Breadth first: the match nearest to the root.</summary>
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

    /// <summary>Depth first: the match that comes first in the tree from top to bottom.</summary>
    public static SceneObject? DeepSearchChild(this SceneObject root, string nameToFind) =>
        root.Name == nameToFind ? root : root.Transform.FindDescendant(nameToFind)?.SceneObject;

    public static string GetFullName(SceneObject part) => part.GetFullName();

    public static void Shuffle<T>(IList<T> list) => Rng.Shuffle(list);
}
