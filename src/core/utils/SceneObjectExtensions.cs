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

    /// <summary>
    /// Returns the components of one type on the object and on all below it, but not on children that are switched off. The object itself
    /// may be hidden, so that it can be measured and coloured before it appears.
    /// </summary>
    public static T[] ShownParts<T>(this SceneObject self) where T : class
    {
        var shownChildren = self.Transform.Children.Where(static child => child.SceneObject.ActiveSelf);
        return [.. self.GetComponents<T>(), .. shownChildren.SelectMany(static child => child.SceneObject.ShownParts<T>())];
    }

    /// <summary>Returns the first of the <see cref="ShownParts"/>. Makes no garbage, so it can be called in every frame.</summary>
    public static T? FirstShownPart<T>(this SceneObject self) where T : class
    {
        if (self.GetComponent<T>() is { } own) return own;
        for (var i = 0; i < self.Transform.ChildCount; i++)
        {
            var child = self.Transform.GetChild(i).SceneObject;
            if (child.ActiveSelf && child.FirstShownPart<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>Calls back for every component of type T on the object and its descendants. Inactive objects count too.</summary>
    public static void ForComponentsInChildren<T>(this SceneObject self, Action<T> callback) where T : class
    {
        foreach (var component in self.GetComponentsInChildren<T>(includeInactive: true)) callback(component);
    }
}
