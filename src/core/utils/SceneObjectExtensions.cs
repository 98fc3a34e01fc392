using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

public static class SceneObjectExtensions
{
    /// <summary>Finds the object itself or its first descendant with exactly that name, depth first. Inactive objects count too.</summary>
    public static SceneObject? FindChild(this SceneObject self, string nameObject)
    {
        if (self.Name == nameObject) return self;
        foreach (var child in self.Transform.Children)
            if (child.SceneObject.FindChild(nameObject) is { } found) return found;
        return null;
    }

    /// <summary>The name reads like "Root/Parent/Self".</summary>
    public static string GetFullName(this SceneObject self) =>
        self.Transform.Parent is { } parent ? $"{parent.SceneObject.GetFullName()}/{self.Name}" : self.Name;

    public static string GetRootName(this SceneObject self) => self.GetRootInstance().Name;

    public static SceneObject GetRootInstance(this SceneObject self) => self.Transform.Root.SceneObject;

    /// <summary>Calls back for every component of type T on the object and its descendants. Inactive objects count too.</summary>
    public static void ForComponentsInChildren<T>(this SceneObject self, Action<T> callback) where T : class
    {
        foreach (var component in self.GetComponentsInChildren<T>(includeInactive: true)) callback(component);
    }
}
