using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Reuses the pool's child that is named like the source, or makes a copy when there is none. Without a <c>parentObject</c>, a reused
/// object stays below the pool. The next time, the action takes the same object again, even while it is in use.
/// </summary>
public sealed class XQ_SimplePool_CreateObject : CreateAction
{
    public Var<SceneObject?> simplePool = new();
    public bool DontUseEnable;

    // The pool knows its objects by their names, so a copy with another name would never be used again.
    public XQ_SimplePool_CreateObject() => getSourceObjectName = true;

    protected override void Create(SceneObject source)
    {
        var copy = simplePool.Value?.Transform.Children.FirstOrDefault(child => child.Name == source.Name)?.SceneObject;
        if (copy == null) copy = Copy(source);
        else
        {
            copy.Transform.Position = PositionFor(source);
            copy.Transform.Rotation = RotationFor(source);
            if (parentObject?.Value is { } parent) copy.Transform.SetParent(parent.Transform);
        }
        Arrange(copy, source);
        if (!DontUseEnable) copy.SetActive(true);
    }
}

/// <summary>Hides an object, by default the machine's own, below a pool for later reuse.</summary>
[AlsoNamed("XQ_SimplePool_DestroySelf")]
public sealed class XQ_SimplePool_Destroy : InstantAction
{
    public Var<SceneObject?> simplePool = new();
    public OwnerVar sceneObject = new();
    public Var<bool> detachChildren = false;

    protected override void Work()
    {
        if (sceneObject.Value is not { } target) return;
        if (detachChildren.Value) target.Transform.DetachChildren();
        target.Transform.SetParent(simplePool.Value?.Transform);
        target.SetActive(false);
    }
}
