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
