using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores the authored size of a collider. By default the size is multiplied by the object's local scale.</summary>
public abstract class ColliderSizeReader : InstantAction
{
    public OwnerVar obj = new();
    public Var<bool> considerScale = true;
    public Var<Vector3> storeSize = new();
    public Var<float> storeXSize = new(), storeYSize = new(), storeZSize = new();

    protected sealed override void Work()
    {
        if (obj.Value is not { } target || SizeOf(target) is not { } size) return;
        if (considerScale.Value)
        {
            var scaled = Vector3.Scale(size, target.Transform.LocalScale);
            // A mirrored object has a negative scale, but its size is positive.
            size = Vector3.Max(scaled, -scaled);
        }
        storeSize.Value = size;
        storeXSize.Value = size.x;
        storeYSize.Value = size.y;
        storeZSize.Value = size.z;
    }

    protected abstract Vector3? SizeOf(SceneObject target);
}

/// <summary>Stores the size of an object's own 3D box collider.</summary>
public sealed class QZ_GetBoxColliderSize : ColliderSizeReader
{
    protected override Vector3? SizeOf(SceneObject target) => target.GetComponent<BoxCollider>()?.Size;
}

/// <summary>
/// Stores the size of the first 3D box collider in an object's tree. If the tree has none now, the collider of the previous visit counts.
/// </summary>
public sealed class WJ_GetBoxColliderSize : ColliderSizeReader
{
    private BoxCollider? box;

    protected override Vector3? SizeOf(SceneObject target)
    {
        box = target.FirstShownPart<BoxCollider>() ?? box;
        return box ? box.Size : null;
    }
}

/// <summary>Stores the size of an object's own 2D box collider.</summary>
[AlsoNamed("GetBoxCollider2DSize", "JD3_WJ_GetBoxCollider2DSize")]
public class WJ_GetBoxCollider2DSize : ColliderSizeReader
{
    protected override Vector3? SizeOf(SceneObject target) => target.GetComponent<BoxCollider2D>() is { } box ? (Vector3)box.Size : null;
}

/// <summary>
/// Stores the size of the smallest box around the points of a 2D polygon collider. The box also contains the object's origin. Without a
/// polygon collider, the size of the 2D box collider counts.
/// </summary>
public sealed class JD2_WJ_GetBoxCollider2DSize : WJ_GetBoxCollider2DSize
{
    protected override Vector3? SizeOf(SceneObject target)
    {
        if (target.GetComponent<PolygonCollider2D>() is not { } polygon) return base.SizeOf(target);
        var extent = new Bounds(center: default, size: default);
        foreach (var point in polygon.Points) extent.Encapsulate(point);
        return extent.Size;
    }
}
