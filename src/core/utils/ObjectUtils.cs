using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>Names and places in the hierarchy, and what can be switched there.</summary>
public static partial class ObjectUtils
{
    /// <summary>"A/B/C" from below the root down to the transform; without a root from the top. None when it is not below the root.</summary>
    public static string? HierarchyPath(Transform? tfm, Transform? root = null)
    {
        if (Same(tfm, root))
            return "";
        ArgumentNullException.ThrowIfNull(tfm);
        var path = tfm.Name;
        for (var parent = tfm.Parent; !Same(parent, root); parent = parent.Parent)
        {
            if (!parent)
                return null;
            path = $"{parent.Name}/{path}";
        }
        return path;
    }

    /// <summary>Whether the parent is above the transform. Without a parent always true: everything hangs on nothing.</summary>
    public static bool HasParent(Transform tfm, Transform? parent, bool checkSelf = false)
    {
        if (checkSelf && Same(tfm, parent))
            return true;
        for (var above = tfm.Parent; above; above = above.Parent)
            if (Same(above, parent))
                return true;
        return !parent;
    }

    /// <summary>The component's own switch; with the flag its object must be active too. False for a missing one.</summary>
    public static bool IsComponentEnabled(Component? component, bool activeObject = false) =>
        component && (!activeObject || component.SceneObject.ActiveInHierarchy) && component.Enabled;

    // A destroyed object equals a missing one.
    private static bool Same(EngineObject? a, EngineObject? b) => a ? a == b : !b;
}
