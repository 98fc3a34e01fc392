using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores the ancestor that is <see cref="parentLevel"/> levels up, or null when there is none.</summary>
[AlsoNamed("GetParent", "WJ_GetParentNumNum")]
public sealed class GetParentNumNum : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> parentLevel = 1;
    public Var<SceneObject?> storeResult = new();

    protected override void Work()
    {
        var reached = sceneObject.Value?.Transform.Parent;
        for (var level = 1; level < parentLevel.Value && reached != null; level++) reached = reached.Parent;
        storeResult.Value = reached?.SceneObject;
    }
}

/// <summary>
/// Gives an object a new parent, or with <c>parent: none</c> makes it a root of the scene. The object stays at its place in the world
/// unless a reset is asked for.
/// </summary>
[AlsoNamed("SetParent")]
public sealed class WJ_SetParent : InstantAction
{
    public OwnerVar sceneObject = new(), parent = new();
    public Var<bool> resetLocalPosition = false, resetLocalRotation = false, resetLocalScale = false;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } moved) return;
        moved.SetParent(parent.Value?.Transform);
        if (resetLocalPosition.Value) moved.LocalPosition = Vector3.Zero;
        if (resetLocalRotation.Value) moved.LocalRotation = Quaternion.Identity;
        if (resetLocalScale.Value) moved.LocalScale = Vector3.One;
    }
}

/// <summary>
/// Moves all children of <see cref="ChildrenOwner"/> below <see cref="TargetOwner"/>, and puts them all at the one point
/// <see cref="localPosition"/>. With <see cref="changeOwnerName"/>, <see cref="TargetOwner"/> also takes the name of
/// <see cref="ChildrenOwner"/>.
/// </summary>
public sealed class XJ_COSMOPORT_REPARENTALLCHILDREN : InstantAction
{
    public Var<SceneObject?> ChildrenOwner = new(), TargetOwner = new();
    public Var<Vector3> localPosition = new();
    public Var<bool> changeOwnerName = false;

    /// <summary>Has no effect.</summary>
    public Var<bool> resetLocalPosition = false;

    protected override void Work()
    {
        if (ChildrenOwner.Value is not { } source || TargetOwner.Value is not { } target) return;
        foreach (var child in source.Transform.Children)
        {
            child.SetParent(target.Transform);
            child.LocalPosition = localPosition.Value;
        }
        if (changeOwnerName.Value) target.Name = source.Name;
    }
}

/// <summary>
/// Checks the number, from 0 to 10, with which an object's name begins. If the number is right, the name gets an "R" in front and the
/// object moves below <see cref="CorrectGObjParent"/>. Otherwise the name gets an "N" and the object moves below
/// <see cref="InCorrectGObjParent"/>.
/// </summary>
public sealed class AddBoolToRightObj : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> CorrectNum = 0;
    public Var<SceneObject?> CorrectGObjParent = new(), InCorrectGObjParent = new();

    protected override void Work()
    {
        if (sceneObject.Value is not { } target) return;
        var right = NumberIn(target.Name) == CorrectNum.Value;
        target.Name = (right ? "R" : "N") + target.Name;
        var parent = right ? CorrectGObjParent.Value : InCorrectGObjParent.Value;
        if (parent != null) target.Transform.SetParent(parent.Transform);
    }

    private static int? NumberIn(string name)
    {
        if (name == "" || !char.IsAsciiDigit(name[0])) return null;

        // Of the numbers up to 10, only 10 itself has a second digit.
        return name.Length > 1 && name[1] == '0' ? 10 : name[0] - '0';
    }
}
