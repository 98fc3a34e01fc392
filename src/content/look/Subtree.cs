using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Visits an object and what lies below it without making garbage: <c>foreach (var part in Subtree.Of(food))</c>.</summary>
public struct Subtree : IDisposable
{
    private static readonly Stack<List<SceneObject>> Spare = [];

    private readonly SceneObject? root;
    private readonly bool recursive;
    private List<SceneObject>? parts;
    private int index;

    private Subtree(SceneObject? root, bool recursive, int first)
    {
        this.root = root;
        this.recursive = recursive;
        index = first - 1;
    }

    /// <summary>
    /// Visits the root and everything below it, or only the root when <paramref name="recursive"/> is false. Parents come before their
    /// children, and inactive objects are included. A missing root gives nothing.
    /// </summary>
    public static Subtree Of(SceneObject? root, bool recursive = true) => new(root, recursive, 0);

    /// <summary>Visits everything but the root itself.</summary>
    public static Subtree Below(SceneObject? root) => new(root, recursive: true, 1);

    public readonly SceneObject Current => parts![index];

    public readonly Subtree GetEnumerator()
    {
        var walk = this with { parts = Spare.TryPop(out var list) ? list : [] };
        if (root) Collect(root.Transform, walk.parts);
        return walk;
    }

    public bool MoveNext()
    {
        index++;
        return index < parts!.Count;
    }

    public readonly void Dispose()
    {
        if (parts == null) return;
        parts.Clear();
        Spare.Push(parts);
    }

    private readonly void Collect(Transform part, List<SceneObject> into)
    {
        into.Add(part.SceneObject);
        if (!recursive) return;
        for (var i = 0; i < part.ChildCount; i++) Collect(part.GetChild(i), into);
    }
}
