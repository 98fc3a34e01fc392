namespace Kelvo.Engine;

/// <summary>
/// Finds scene objects by the paths in files: <c>self</c>, <c>parent</c>, <c>Body/Head</c> below the object itself, <c>../Hat</c> beside
/// it, and <c>/Camera</c> from the root of its scene. Each path can end with <c>:Component</c>.
/// </summary>
internal static class ObjectPath
{
    /// <summary>
    /// True when a text means an object of the scene, and false when it means an asset. For a field that can hold both, only <c>self</c>
    /// and paths that begin with <c>/</c>, <c>./</c> or <c>../</c> mean an object. Any other text, such as <c>parent</c> or
    /// <c>Menus/Shop</c>, means an asset.
    /// </summary>
    public static bool IsMeant(string text, Type wanted)
    {
        // A field with an interface as its type holds a component.
        var isSceneObjectWanted = wanted == typeof(SceneObject) || wanted.IsAssignableTo(typeof(Component)) || wanted.IsInterface;
        if (isSceneObjectWanted) return true;
        if (text == "self" || text.StartsWith("self:", StringComparison.Ordinal)) return true;
        return text is ['/', ..] or ['.', '/', ..] or ['.', '.', '/', ..];
    }

    /// <summary>
    /// True for a path from the root of the scene. While the object itself is still being built, it is in no scene, and such a path has to
    /// wait.
    /// </summary>
    public static bool NeedsScene(string text) => text.StartsWith('/');

    public static object? Find(SceneObject self, string text, Type wanted, out string? problem)
    {
        problem = null;
        var path = text;
        var colon = text.LastIndexOf(':');
        if (colon > 0 && TypeRegistry.Component(text[(colon + 1)..]) is { } named)
        {
            path = text[..colon];
            wanted = named;
        }
        if (Locate(self, path) is not { } found)
        {
            problem = WhyNot(self, path);
            return null;
        }
        if (wanted.IsInstanceOfType(found)) return found;
        if (found.GetComponent(wanted) is { } component) return component;
        problem = $"{found.Name} has no {wanted.Name}";
        return null;
    }

    private static string WhyNot(SceneObject self, string path)
    {
        if (NeedsScene(path)) return $"the scene has no object \"{path}\"";
        return path.StartsWith("parent", StringComparison.Ordinal)
            ? $"{self.Name} has no {path}"
            : $"{self.Name} has no object \"{path}\" below it";
    }

    private static SceneObject? Locate(SceneObject self, string path)
    {
        if (path.StartsWith('/')) return FromRoot(self, path.Trim('/'));
        var at = self.Transform;
        foreach (var step in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            var next = step switch
            {
                "." => at,
                "self" when at == self.Transform => at,
                ".." => at.Parent,
                "parent" when at == self.Transform => at.Parent,
                _ => at.ChildList.Find(c => c.Name == step),
            };
            if (next == null) return null;
            at = next;
        }
        return at.SceneObject;
    }

    /// <summary>
    /// Searches the object's own scene first, if it is in one, and then all others. An object that is kept between scenes can
    /// refer to objects of the open scene.
    /// </summary>
    private static SceneObject? FromRoot(SceneObject self, string path)
    {
        if (self.Scene != null && FindIn(self.Scene, path) is { } near) return near;
        foreach (var scene in Scenes.WithKept)
            if (FindIn(scene, path) is { } found) return found;
        return null;
    }

    private static SceneObject? FindIn(Scene scene, string path)
    {
        var cut = path.IndexOf('/');
        var name = cut < 0 ? path : path[..cut];
        foreach (var root in scene.RootList)
        {
            if (root.Name != name) continue;
            var found = cut < 0 ? root : root.Find(path[(cut + 1)..]);
            if (found != null) return found.SceneObject;
        }
        return null;
    }
}
