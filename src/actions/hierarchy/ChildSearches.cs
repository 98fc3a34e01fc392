using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Searches the descendants of an object, depth first, and stores the first match. Without a match it stores null.</summary>
public abstract class ChildSearch : VariableRepeatAction
{
    public OwnerVar sceneObject = new();

    /// <summary>An empty name takes any child.</summary>
    public Var<string> childName = "";

    /// <summary>An empty tag takes any child. The default value takes only children without a tag of their own.</summary>
    public Var<string> withTag = "Untagged";
    public Var<SceneObject?>? storeResult = new();

    protected bool HasName => !string.IsNullOrEmpty(childName.Value);
    protected bool HasTag => !string.IsNullOrEmpty(withTag.Value);

    public override string? Check()
    {
        // A variable of the graph may still be empty here and get its text later.
        var mayGetText = childName.IsNamed || withTag.IsNamed;
        return HasName || HasTag || mayGetText ? null : "Specify Child Name, Tag, or both.";
    }

    protected override void Work()
    {
        if (storeResult == null) CannotStore();
        else storeResult.Value = sceneObject.Value is { } root ? Below(root.Transform) : null;
    }

    protected virtual bool Matches(SceneObject child)
    {
        // Without a name and a tag there is nothing to look for.
        if (!HasName && !HasTag) return false;
        return NameFits(child) && TagFits(child);
    }

    /// <summary>False leaves out the child and everything below the child.</summary>
    protected virtual bool LooksAt(SceneObject child) => true;

    /// <summary>
    /// Runs instead of the search when <see cref="storeResult"/> is null. In a graph it is never null, but code can set it to null.
    /// </summary>
    protected virtual void CannotStore() { }

    protected bool TagFits(SceneObject child) => !HasTag || child.Tag == withTag.Value;
    private bool NameFits(SceneObject child) => !HasName || child.Name == childName.Value;

    private SceneObject? Below(Transform parent)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i).SceneObject;
            if (!LooksAt(child)) continue;
            if (Matches(child)) return child;
            if (Below(child.Transform) is { } found) return found;
        }
        return null;
    }
}

/// <summary>Finds a shown or hidden descendant by name and tag.</summary>
[AlsoNamed("FindChildByTag", "JD2_WJ_GetChild")]
public sealed class WJ_GetChild : ChildSearch;

/// <summary>Finds a visible descendant by name and tag.</summary>
[AlsoNamed("FindVisibleChild")]
public class WJ_GetActiveChild : ChildSearch
{
    protected override bool LooksAt(SceneObject child) => child.ActiveInHierarchy;
}

/// <summary>Searches the given object and its shown and hidden descendants for a name.</summary>
[AlsoNamed("FindChild")]
public sealed class QY_FIND_IN_CHILD : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<string> childName = "";
    public Var<SceneObject?> storeResult = new();

    protected override void Work()
    {
        if (sceneObject.Value is { } root) storeResult.Value = root.FindChild(childName.Value);
        else Log.Warning("there is no object to search in");
    }
}

/// <summary>Stores the child that is nearest to an object in x and y, or no object when all are too far away.</summary>
[AlsoNamed("FindNearestChild")]
public sealed class WJ_GetNearestChild : VariableRepeatAction
{
    public OwnerVar fromObj = new();
    public Var<SceneObject?> parent = new(), storeSceneObject = new();
    public Var<float> maxNeedDistance = float.MaxValue;

    protected override void Work() =>
        storeSceneObject.Value = fromObj.Value is { } from && parent.Value is { } holder ? Nearest(from.Transform, holder.Transform) : null;

    private SceneObject? Nearest(Transform from, Transform holder)
    {
        SceneObject? nearest = null;
        var least = float.PositiveInfinity;
        for (var i = 0; i < holder.ChildCount; i++)
        {
            var distance = Vector2.Distance(from.Position, holder.GetChild(i).Position);
            if (distance <= maxNeedDistance.Value && distance < least)
            {
                nearest = holder.GetChild(i).SceneObject;
                least = distance;
            }
        }
        return nearest;
    }
}
