namespace Kelvo.Engine;

/// <summary>A loaded scene and its root objects in order.</summary>
public sealed class Scene(string name, string path, int buildIndex)
{
    internal readonly List<Transform> RootList = [];

    public string Name => name;
    public string Path => path;

    /// <summary>The scene's place in the build list, or −1 when the scene is not in the list.</summary>
    public int BuildIndex => buildIndex;
    public bool IsLoaded { get; internal set; }

    /// <summary>The game time in seconds at which the scene opened.</summary>
    public double LoadTime { get; internal set; }

    /// <summary>The scene's own bindings. They are disposed of when the scene is unloaded.</summary>
    internal IDisposable? Context { get; set; }
    public SceneObject[] Roots => [.. RootList.Select(t => t.SceneObject)];

    /// <summary>
    /// The list itself and not a copy, so that loops in every frame make no garbage. Such a loop must not add or remove roots.
    /// </summary>
    public IReadOnlyList<Transform> RootTransforms => RootList;
    public override string ToString() => name;
}
