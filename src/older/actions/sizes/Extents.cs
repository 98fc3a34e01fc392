using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Measures something along one axis.</summary>
public abstract class AxisMeasure : RepeatableAction
{
    public enum Type { x, y, z }

    public Type boundsType;
    public Var<float> value = new();

    /// <summary>The index of the axis. Code may have set an unknown one, which counts as x.</summary>
    protected int Axis => boundsType is Type.y or Type.z ? (int)boundsType : 0;
}

/// <summary>
/// Stores how far the active meshes of a tree reach along an axis. Each mesh is measured as if its pivot were in its middle, and the span
/// always includes the world's origin.
/// </summary>
public sealed class GetMaxBounds : AxisMeasure
{
    public OwnerVar sceneObject = new();

    /// <summary>When true, each mesh is measured with its scale in the world.</summary>
    public Var<bool> isRealSize = false;

    protected override void Work()
    {
        if (sceneObject.Value is not { } root) return;
        var low = 0f;
        var high = 0f;
        if (root.ActiveInHierarchy) Include(root.Transform, ref low, ref high);
        value.Value = high - low;
    }

    private void Include(Transform part, ref float low, ref float high)
    {
        if (part.GetComponent<MeshFilter>()?.SharedMesh is { } mesh)
        {
            var scale = isRealSize.Value ? MathF.Abs(part.WorldScale[Axis]) : 1;
            var half = mesh.Bounds.extents[Axis] * scale;
            low = MathF.Min(low, part.Position[Axis] - half);
            high = MathF.Max(high, part.Position[Axis] + half);
        }
        for (var i = 0; i < part.ChildCount; i++)
        {
            var child = part.GetChild(i);
            if (child.SceneObject.ActiveSelf) Include(child, ref low, ref high);
        }
    }
}

/// <summary>Stores the size of a 3D or 2D collider's box in the world.</summary>
public sealed class QY_ColliderBounds : AxisMeasure
{
    public OwnerVar Go = new();
    public Var<bool> inChildren = false;
    public Var<Vector3> valuesVec3 = new();

    private bool hasLogged;

    public override void Enter()
    {
        hasLogged = false;
        base.Enter();
    }

    protected override void Work()
    {
        var box = Find<Collider>()?.Bounds;
        if (box == null)
        {
            box = Find<Collider2D>()?.Bounds;

            // A 2D collider is measured too, but the author is told that its box has no depth. The action may repeat every frame, but the
            // message appears only once for each visit to the state.
            if (!hasLogged) EngineConsole.Log(box == null ? $"{Go} has no collider component" : "collider2 dont have bounds z");
            hasLogged = true;
        }
        if (box is { Size: var size })
        {
            valuesVec3.Value = size;
            if (boundsType is Type.x or Type.y or Type.z) value.Value = size[Axis];
        }
    }

    private T? Find<T>() where T : class => inChildren.Value ? Go.Value?.FirstShownPart<T>() : Go.Get<T>();
}

/// <summary>Stores the width and height of an object's renderer in the world.</summary>
public sealed class XQ_getSize : InstantAction
{
    public Var<SceneObject?> sceneObject = new();
    public Var<float> sizeX = new(), sizeY = new();

    protected override void Work()
    {
        if (sceneObject.Value?.GetComponent<Renderer>()?.Bounds.Size is { } size)
        {
            sizeX.Value = size.x;
            sizeY.Value = size.y;
        }
    }
}

/// <summary>
/// Stores "Middle" when the own mesh is at least one and a half times as high as wide. For any other mesh, the variable keeps its text.
/// </summary>
public sealed class Ebbot_Blast_GetMeshSize : InstantAction
{
    private const float TallFrom = 1.5f;

    public Var<string> size = new();

    protected override void Work()
    {
        if (Owner.GetComponent<MeshFilter>()?.SharedMesh?.Bounds.Size is not { } box) return;
        if (box.y / box.x >= TallFrom) size.Value = "Middle";

        // The text ends with width and height without a space between them, as it always has.
        EngineConsole.Log($"{Owner.Name} {box.y} {box.x}{box.y}");
    }
}
