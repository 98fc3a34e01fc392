using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Sets the radius of a sphere collider. Without a radius the collider stays as it is.</summary>
public sealed class WJ_SetSphereSize : InstantAction
{
    public OwnerVar go = new();
    public Var<float> radius = new();

    protected override void Work()
    {
        if (go.Get<SphereCollider>() is { } sphere) sphere.Radius = radius.Or(sphere.Radius);
    }
}

/// <summary>Sets the size of a 3D box collider. Measures that the graph leaves out stay as they are.</summary>
public sealed class QV_SetBoxColliderSize : InstantAction
{
    public OwnerVar obj = new();
    public Var<float> X = new(), Y = new(), Z = new();

    protected override void Work()
    {
        if (obj.Get<BoxCollider>() is { } box) box.Size = new(X.Or(box.Size.x), Y.Or(box.Size.y), Z.Or(box.Size.z));
    }
}

/// <summary>Moves the centre of a named object's capsule collider. Coordinates that the graph leaves out stay as they are.</summary>
public sealed class ZX_SetCapsuleColliderProperties : InstantAction
{
    public OwnerVar CapsuleColliderSceneObject = new();
    public Var<float> CenterX = new(), CenterY = new(), CenterZ = new();

    protected override void Work()
    {
        // If the graph names no object, the variable holds the machine's own object, and that object must not change.
        if (CapsuleColliderSceneObject.IsOwner) return;
        if (CapsuleColliderSceneObject.Get<CapsuleCollider>() is not { } capsule) return;
        var center = capsule.Center;
        capsule.Center = new(CenterX.Or(center.x), CenterY.Or(center.y), CenterZ.Or(center.z));
    }
}

/// <summary>Sets whether effectors use a 2D polygon collider.</summary>
public sealed class ZJ_SetUseFrictionPC2D : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> flag = false;

    protected override void Work() => sceneObject.Get<PolygonCollider2D>()?.UsedByEffector = flag.Value;
}

/// <summary>Does nothing and never finishes.</summary>
public sealed class ZJ_SwitshFisMat2D : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> flag = false;
}

/// <summary>
/// Adds a flat mesh collider with the width and height of a 3D box collider. Only a hit on a mesh collider has texture coordinates.
/// </summary>
internal static class FlatColliders
{
    /// <summary>The mesh always lies at this local depth, whatever the depth of the box.</summary>
    private const float Depth = 0.01f;

    public static void AddOver(BoxCollider box, string meshName)
    {
        var min = box.Center - box.Size / 2;
        var max = box.Center + box.Size / 2;
        var mesh = new Mesh(meshName)
        {
            Vertices = [new(min.x, min.y, Depth), new(max.x, min.y, Depth), new(max.x, max.y, Depth), new(min.x, max.y, Depth)],

            // The first coordinate runs upwards and the second to the right, and not the other way round.
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Triangles = [0, 2, 1, 0, 3, 2],
        };
        mesh.RecalculateNormals();
        box.SceneObject.AddComponent<MeshCollider>().Mesh = mesh;
    }
}

/// <summary>Replaces a 3D box collider by a flat mesh collider.</summary>
public sealed class WJ_CreateMeshColliderFromBoxCollider : InstantAction
{
    public OwnerVar obj = new();

    protected override void Work()
    {
        if (obj.Get<BoxCollider>() is not { } box) return;
        FlatColliders.AddOver(box, "New_Mesh_For_Collider");
        EngineObject.Destroy(box);
    }
}

/// <summary>Adds a flat mesh collider over a 3D box collider and switches the box off.</summary>
public sealed class CreateMeshColliderFromBox : InstantAction
{
    public OwnerVar own = new();

    protected override void Work()
    {
        if (own.Get<BoxCollider>() is not { } box) return;
        FlatColliders.AddOver(box, "Scripted_New_Mesh");
        box.Enabled = false;
    }
}
