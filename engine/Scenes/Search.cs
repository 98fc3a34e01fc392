namespace Kelvo.Engine;

/// <summary>Finds objects and components in the loaded scenes and among the kept objects. Templates are never found.</summary>
public static class Search
{
    /// <summary>Finds an active object by its name, or by its whole path, such as "A/B/C".</summary>
    public static SceneObject? Find(string nameOrPath)
    {
        var path = nameOrPath.Trim('/');
        var isName = !path.Contains('/');
        foreach (var o in Active())
        {
            var found = isName ? o.Name == path : Matches(o, path);
            if (found) return o;
        }
        return null;
    }

    public static SceneObject? ByTag(string tag) => Active().FirstOrDefault(o => o.Tag == tag);
    public static SceneObject[] AllByTag(string tag) => [.. Active().Where(o => o.Tag == tag)];

    /// <summary>The first component of a type or interface in scene order.</summary>
    public static T? First<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in Scenes.WithKept)
            foreach (var root in scene.RootList)
            {
                if (root.SceneObject.GetComponentInChildren<T>(includeInactive) is not { } found) continue;
                if (!IsHidden((found as Component)?.SceneObject)) return found;
                // The first component found belongs to a hidden object. The slower All searches on without the hidden objects.
                return All<T>(includeInactive).FirstOrDefault();
            }
        return null;
    }

    public static T[] All<T>(bool includeInactive = false) where T : class
    {
        var found = Every<T>(includeInactive);
        found.RemoveAll(static c => IsHidden((c as Component)?.SceneObject));
        return [.. found];
    }

    /// <summary>Unlike <see cref="All"/>, this also finds the components of hidden objects.</summary>
    internal static List<T> Every<T>(bool includeInactive) where T : class
    {
        List<T> found = [];
        foreach (var scene in Scenes.WithKept)
            foreach (var root in scene.RootList) root.SceneObject.CollectComponents(found, includeInactive);
        return found;
    }

    private static bool IsHidden(SceneObject? o) => o != null && (o.Flags & ObjectFlags.Hidden) != 0;

    private static IEnumerable<SceneObject> Active()
    {
        List<SceneObject> all = [];
        foreach (var scene in Scenes.WithKept)
            foreach (var root in scene.RootList) root.SceneObject.Collect(all);
        return all.Where(static o => o.ActiveInHierarchy && !IsHidden(o));
    }

    private static bool Matches(SceneObject o, string path)
    {
        var names = path.Split('/');
        var t = o.Transform;
        for (var i = names.Length - 1; i >= 0; i--)
        {
            if (t == null || t.Name != names[i]) return false;
            t = t.Parent;
        }
        return t == null;
    }
}
