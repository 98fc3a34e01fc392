using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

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
