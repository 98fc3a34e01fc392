using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class CopyComponentExtension
{
    /// <summary>Adds a component with the template's authored settings. Returns null when the component cannot be added.</summary>
    public static T? AddComponent<T>(this SceneObject target, T? template) where T : Component =>
        template && target.AddComponent(template.GetType()) is { } added ? added.GetCopyOf(template) : null;

    /// <summary>Copies the template's authored settings. Returns null when the two components are not of exactly the same type.</summary>
    public static T? GetCopyOf<T>(this Component target, T template) where T : Component
    {
        if (target.GetType() != template.GetType()) return null;
        EngineObject.CopySettings(template, target);
        return (T)target;
    }
}

public static class TransformDeepChildExtension
{
    /// <summary>
    /// Searches by name or relative path. Looks at the direct children first, and then searches each child in the same way.
    /// </summary>
    public static Transform? FindDeepChild(this Transform parent, string name) =>
        parent.Find(name) ?? parent.Children.Select(child => child.FindDeepChild(name)).FirstOrDefault(found => found);
}

public static class AnimationExtension
{
    /// <summary>Takes every playing clip back to its first frame and stops it.</summary>
    public static void ResetAnimation(this Animation animation)
    {
        foreach (var state in animation.Where(state => state.Playing))
        {
            state.Time = 0;
            animation.Sample();
            state.Enabled = false;
        }
    }
}
