using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Destroys every child of an object. Until the frame ends, the object still has them.</summary>
[AlsoNamed("DestroyChildren", "JD1_WJ_DestroyAllChildrenGO", "JD2_WJ_DestroyAllChildrenGO")]
public class DestroyAllChildrenGO : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } parent) return;

        // The last child is destroyed first, for old scenes.
        foreach (var child in parent.Children.Reverse())
            if (!Spares(child.Name)) EngineObject.Destroy(child.SceneObject);
    }

    protected virtual bool Spares(string name) => false;
}

/// <summary>Destroys an object so that its parent's child count drops at once.</summary>
[AlsoNamed("DestroyObject")]
public sealed class WJ_FastDestroyObject : InstantAction
{
    public Var<SceneObject?> sceneObject = new();
    public Var<bool> detachChildren = false;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } target) return;
        if (detachChildren.Value) target.DetachChildren();
        target.Discard();
    }
}
