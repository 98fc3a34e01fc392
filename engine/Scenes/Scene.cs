namespace Kelvo.Engine;

/// <summary>A loaded scene and its root objects in order.</summary>
public sealed class Scene(string name, string path, int buildIndex)
{
    internal readonly List<Transform> RootList = [];

    public string Name => name;
    public string Path => path;

    /// <summary>The place in the build list; −1 for scenes outside it.</summary>
    public int BuildIndex => buildIndex;
    public bool IsLoaded { get; internal set; }
    public double LoadTime { get; internal set; }

    /// <summary>The scene's own bindings, which are disposed of when it is unloaded.</summary>
    internal IDisposable? Context { get; set; }
    public SceneObject[] Roots => [.. RootList.Select(t => t.SceneObject)];

    /// <summary>The live list, for walks that change nothing and must make no garbage.</summary>
    public IReadOnlyList<Transform> RootTransforms => RootList;
    public override string ToString() => name;
}
