using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public static class PlumkinsExtension
{
    /// <summary>Adds a component of the same type as the source, and copies the settings of the source.</summary>
    public static void CopyComponent<T>(this SceneObject target, T source) where T : Component => target.AddComponent(source);

    /// <summary>Keeps the first of several equal items.</summary>
    public static void RemoveDuplicateElements<T>(this List<T> items)
    {
        HashSet<T> seen = [];
        items.RemoveAll(item => !seen.Add(item));
    }

    /// <summary>Destroys all components at once, except the transform and components of exactly the given types.</summary>
    public static SceneObject RemoveAllComponents(this SceneObject o, params Type[] keep)
    {
        // A component stands behind those that it needs, and may still use them while it is destroyed.
        foreach (var component in o.GetComponents<Component>().AsEnumerable().Reverse())
            if (component is not Transform && !keep.Contains(component.GetType())) EngineObject.DestroyNow(component);
        return o;
    }
}
