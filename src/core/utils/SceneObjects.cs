using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Lists what the loaded scenes hold.</summary>
public static class SceneObjects
{
    private const ObjectFlags NonSceneHideFlags = ObjectFlags.HideAndDontSave;

    /// <summary>A search that includes inactive objects also finds hidden helpers that belong to no scene. These are left out.</summary>
    public static IEnumerable<T> Components<T>(bool include_inactive) where T : Component
    {
        foreach (var component in Search.All<T>(include_inactive))
        {
            // A caller may destroy some of the components while it goes through them.
            if (!component.Alive) continue;
            if (!include_inactive || !IsHidden(component)) yield return component;
        }
    }

    public static IEnumerable<Transform> Transforms(bool include_inactive) => Components<Transform>(include_inactive);

    public static HashSet<Transform> Roots(bool include_inactive) => [.. Transforms(include_inactive).Select(tfm => tfm.Root)];

    public static IEnumerable<SceneObject> Objects(bool include_inactive) => Transforms(include_inactive).Select(tfm => tfm.SceneObject);

    public static IEnumerable<SceneObject> ByName(string name, bool include_inactive) =>
        Objects(include_inactive).Where(thing => thing.Name == name);

    public static IEnumerable<SceneObject> ByTag(string tag, bool include_inactive) =>
        Objects(include_inactive).Where(thing => thing.Tag == tag);

    /// <summary>
    /// The first enabled component on an active object. When there is none, the first component is returned. With
    /// <paramref name="checkOnlyGameObj"/>, only the object must be active, and the component may be disabled.
    /// </summary>
    public static T? FirstComponent<T>(bool include_inactive, bool checkOnlyGameObj = false) where T : Component
    {
        T? first = null;
        foreach (var component in Components<T>(include_inactive))
        {
            var counts = checkOnlyGameObj
                ? component.SceneObject.ActiveInHierarchy
                : ObjectUtils.IsComponentEnabled(component, activeObject: true);
            if (counts) return component;
            first ??= component;
        }
        return first;
    }

    private static bool IsHidden(Component component) => ((component.Flags | component.SceneObject.Flags) & NonSceneHideFlags) != 0;
}
