using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class CopyComponentExtension
{
    /// <summary>A new component with the template's authored settings; null when it cannot be added.</summary>
    public static T? AddComponent<T>(this SceneObject target, T? template) where T : Component =>
        template && target.AddComponent(template.GetType()) is { } added ? added.GetCopyOf(template) : null;

    /// <summary>Takes over the template's authored settings; null unless both are of exactly one type.</summary>
    public static T? GetCopyOf<T>(this Component target, T template) where T : Component
    {
        if (target.GetType() != template.GetType()) return null;
        EngineObject.CopySettings(template, target);
        return (T)target;
    }
}

public static class TransformDeepChildExtension
{
    /// <summary>Searches by name or relative path. At every level the direct children come before any grandchild.</summary>
    public static Transform? FindDeepChild(this Transform parent, string name) =>
        parent.Find(name) ?? parent.Children.Select(child => child.FindDeepChild(name)).FirstOrDefault(found => found);
}

public static class AnimationExtension
{
    /// <summary>Every clip that plays goes back to its first frame and stops.</summary>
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

public static class TimelineExtensions
{
    public static void SetWarpMode(this TimelineDirector director, TimelineWrap mode) => director.Wrap = mode;
}
