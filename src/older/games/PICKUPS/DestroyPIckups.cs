using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lets an object's parent fall, and moves the parent's outline to the object's first child. The object itself gets a large 3D sphere. The
/// action does not finish.
/// </summary>
public sealed class DestroyPIckups : MachineAction
{
    public OwnerVar owner = new();
    public SurfaceMaterial? mat;
    public Var<bool> offset = false;

    public override void Enter()
    {
        if (owner.Value is not { Transform: { Parent: { } parent, ChildCount: > 0 } } thing) return;
        parent.SceneObject.AddComponent<ConstantForce>().Force = new(-100, -2000);
        // Rays in 3D can hit the object anywhere in this sphere.
        thing.AddComponent<SphereCollider>().Radius = 400;
        if (parent.GetComponent<PolygonCollider2D>() is not { } outline) return;

        var child = thing.Transform.GetChild(0);
        var copy = child.SceneObject.AddComponent<PolygonCollider2D>();
        // The outline now belongs to the child, but with offset it stays around the object.
        if (offset.Value) copy.Offset = -(Vector2)child.LocalPosition;
        copy.SetPath(0, [.. outline.Points]);
        copy.Surface = mat;
        EngineObject.Destroy(outline);
    }
}
