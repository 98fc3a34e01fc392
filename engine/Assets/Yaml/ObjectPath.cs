namespace Kelvo.Engine;

/// <summary>
/// A scene object or component as files name it: <c>self</c>, <c>parent</c>, <c>Body/Head</c> below the object itself,
/// <c>/Camera</c> from the root of its scene, each optionally with <c>:Component</c>.
/// </summary>
internal static class ObjectPath
{
    /// <summary>Tells whether a text names a scene object. Where any engine object fits, a plain path means an asset.</summary>
    public static bool IsMeant(string text, Type wanted) =>
        wanted == typeof(SceneObject) || wanted.IsAssignableTo(typeof(Component)) || wanted.IsInterface
        || text is ['/', ..] or ['.', '/', ..] or ['.', '.', '/', ..] or "self" || text.StartsWith("self:", StringComparison.Ordinal);

    /// <summary>Cannot be found before the tree is part of a scene.</summary>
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

    /// <summary>The search begins in the object's own scene. The others follow, since a kept object may name something in them.</summary>
    private static SceneObject? FromRoot(SceneObject self, string path)
    {
        var cut = path.IndexOf('/');
        var name = cut < 0 ? path : path[..cut];
        foreach (var scene in Scenes.WithKept.Prepend(self.Scene).OfType<Scene>())
        {
            foreach (var root in scene.RootList)
            {
                if (root.Name != name) continue;
                var found = cut < 0 ? root : root.Find(path[(cut + 1)..]);
                if (found != null) return found.SceneObject;
            }
        }
        return null;
    }
}
