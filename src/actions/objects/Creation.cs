using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Places, names and tags a copy of an object; the subclasses say where the copy comes from.</summary>
public abstract class CreateAction : MachineAction
{
    public Var<SceneObject?> sceneObject = new();

    /// <summary>Receives the newest copy.</summary>
    public Var<SceneObject?> storeObject = new();

    /// <summary>With an empty tag the copy gets the source's tag.</summary>
    public Var<string> tag = new();

    /// <summary>Without these values the copy gets the source's position and rotation.</summary>
    public Var<Vector3>? position = new(), rotation = new();

    /// <summary>Without a parent, new copies stay at the root of the scene, and objects from a pool stay below the pool.</summary>
    public OwnerVar? parentObject = OwnerVar.Nothing;

    /// <summary>True takes <see cref="position"/> as a place in the parent's space.</summary>
    public Var<bool> LocalPosition = false;
    public Var<bool> resetLocalPosition = false, resetLocalRotation = false;
    public Var<bool> getSourceObjectName = false, getSourceObjectRotation = false, useUnloadAssets = false;
    public bool DontUseFinish;

    public sealed override void Enter()
    {
        if (sceneObject.Value is { } source) Create(source);
        if (useUnloadAssets.Value) Assets.UnloadUnused();
        if (!DontUseFinish) Finish();
    }

    protected abstract void Create(SceneObject source);

    protected Vector3 PositionFor(SceneObject source) => position is { Bound: true } ? position.Value : source.Transform.Position;

    protected Quaternion RotationFor(SceneObject source) =>
        rotation is { Bound: true } && !getSourceObjectRotation.Value ? Quaternion.Euler(rotation.Value) : source.Transform.Rotation;

    /// <summary>The copy already wakes below its parent, because its components and graphs may name the parent.</summary>
    protected SceneObject Copy(SceneObject source) =>
        EngineObject.Clone(source, PositionFor(source), RotationFor(source), parentObject?.Value?.Transform);

    protected void Arrange(SceneObject copy, SceneObject source)
    {
        if (getSourceObjectName.Value) copy.Name = source.Name;
        storeObject.Value = copy;
        // Here, a missing position means the origin of the parent.
        if (LocalPosition.Value) copy.Transform.LocalPosition = position?.Value ?? Vector3.Zero;
        if (resetLocalPosition.Value) copy.Transform.LocalPosition = Vector3.Zero;
        if (resetLocalRotation.Value) copy.Transform.LocalRotation = Quaternion.Identity;
        copy.Tag = string.IsNullOrEmpty(tag.Value) ? source.Tag : tag.Value;
    }
}

/// <summary>Makes one or more copies of an object or template.</summary>
[AlsoNamed("CreateCopy")]
public sealed class WJ_CreateObject : CreateAction
{
    public Var<int> newObjectCount = 1;

    /// <summary>Gives each copy materials of its own. In spite of the name, the shaders stay the same.</summary>
    public Var<bool> resetShaders = true;

    protected override void Create(SceneObject source)
    {
        for (var i = 0; i < newObjectCount.Value; i++)
        {
            var copy = Copy(source);
            Arrange(copy, source);
            if (resetShaders.Value) OwnMaterials(copy);
        }
    }

    private static void OwnMaterials(SceneObject copy)
    {
        // The first read of Material gives the renderer its own copy of the shared material.
        foreach (var renderer in copy.GetComponentsInChildren<Renderer>(includeInactive: true)) _ = renderer.Material;
    }
}
