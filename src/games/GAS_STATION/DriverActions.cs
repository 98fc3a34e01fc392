using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The drivers of the vehicles are foods. This action scales a food evenly so that it just fits the box of the driver's seat.
/// </summary>
[AlsoNamed("FitDriverToSeat")]
public sealed class XJ_GAS_FoodDriverScale : InstantAction
{
    public Var<SceneObject?> currentFood = new(), currentPlace = new();

    protected override void Work()
    {
        if (currentFood.Value is not { } food || currentPlace.Value?.GetComponent<BoxCollider2D>() is not { } seat) return;
        var size = SizeOf(food);
        var room = Vector2.Scale(seat.Size, (Vector2)seat.Transform.WorldScale);
        if (size.x != 0 && size.y != 0) food.Transform.LocalScale *= FoodMeasure.Fit(size, room);
    }

    /// <summary>The width and the height of a food. The scale of a food with an outline counts twice, for old scenes.</summary>
    private Vector2 SizeOf(SceneObject food)
    {
        var scale = (Vector2)food.Transform.WorldScale;
        if (food.FirstShownPart<BoxCollider>() is { } box)
        {
            // As in older builds, the log tells which kind of collider was measured.
            Log.Info("BoxCollider");
            return Vector2.Scale((Vector2)box.Size, scale);
        }
        if (food.FirstShownPart<PolygonCollider2D>() is not { } outline) return Vector2.Zero;
        Log.Info("Polygon");
        return Vector2.Scale(outline.Bounds.Size, scale);
    }
}

/// <summary>Mirrors the driver whenever the vehicle is mirrored, so that the driver goes on facing the same way.</summary>
public sealed class QY_GSS_FoodRotationController : Script
{
    /// <summary>The vehicle. Nothing reads this field, since the script lies on the vehicle.</summary>
    public Transform? plane;
    public Transform? food;

    /// <summary>True while the driver is mirrored.</summary>
    public bool rotate;

    /// <summary>The scale that the driver got when it was last mirrored. Only old scenes read it.</summary>
    public Vector3 vec3;

    // The vehicle is mirrored earlier in the frame, so the driver is never seen facing the wrong way.
    protected override void OnLateUpdate()
    {
        var x = Transform.LocalScale.x;
        var isFlipped = x < 0;
        // A vehicle with a width of 0 faces neither way, so the driver stays as it is.
        if (!food || x == 0 || isFlipped == rotate) return;
        vec3 = food.LocalScale with { x = -food.LocalScale.x };
        food.LocalScale = vec3;
        rotate = !rotate;
    }
}

/// <summary>
/// Adds a <see cref="QY_GSS_FoodRotationController"/> to a vehicle, unless it has one for this food. Two of them would turn the food back.
/// </summary>
[AlsoNamed("KeepDriverDirection")]
public sealed class QY_GSS_FoodRotationControllerPM : InstantAction
{
    public Var<SceneObject?> plane = new(), food = new();

    protected override void Work()
    {
        if (plane.Value is not { } vehicle) return;
        var driver = food.Value?.Transform;
        if (Array.Exists(vehicle.GetComponents<QY_GSS_FoodRotationController>(), each => each.food == driver)) return;
        var facing = vehicle.AddComponent<QY_GSS_FoodRotationController>();
        facing.plane = facing.Transform;
        facing.food = driver;
    }
}

/// <summary>Moves an object along with a target, but only sideways.</summary>
[AlsoNamed("FollowSideways")]
public sealed class QY_GAS_MoveCam : MachineAction
{
    public Var<SceneObject?> target = new(), go = new();

    private Vector3 offset;

    public override void Enter()
    {
        if (go.Value is { } follower && target.Value is { } leader) offset = follower.Transform.Position - Across(leader);
    }

    // The target moves earlier in the frame.
    public override void LateUpdate()
    {
        if (go.Value is { } follower && target.Value is { } leader) follower.Transform.Position = offset + Across(leader);
    }

    private static Vector3 Across(SceneObject thing) => new(thing.Transform.Position.x, 0, 0);
}
