using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts a vehicle at its start beyond the right edge, and a marker where it will stop.</summary>
[AlsoNamed("PlaceVehicle")]
public sealed class XJ_WASH_LOCATE_CAR : InstantAction
{
    /// <summary>A vehicle that is not listed stands in the middle at its normal size.</summary>
    private static readonly WashVehicle Unlisted = new(Number: 0, Start: new(0, 0), StopX: 0, Scale: 1);

    public Var<SceneObject?> Car = new(), CarEnd = new();

    protected override void Work()
    {
        if (Car.Value?.Transform is not { } car) return;
        var vehicle = WashVehicle.Of(Car.Value) ?? Unlisted;
        car.LocalScale = new(vehicle.Scale, vehicle.Scale, car.LocalScale.z);
        car.Position = new(vehicle.Start.x, vehicle.Start.y, car.Position.z);
        CarEnd.Value?.Transform.Position = new(vehicle.StopX, vehicle.Start.y, car.Position.z);
    }
}

/// <summary>Sticks three patches of mud on a vehicle's body and wheels.</summary>
[AlsoNamed("StickMudOnVehicle")]
public sealed class XJ_WASH_CreateMud : InstantAction
{
    private const int Patches = 3;

    public Var<SceneObject?> sceneObject = new(), mudHolder = new();
    public ArrayVar<SceneObject?> MudObjectsArray = new();

    protected override void Work()
    {
        MudObjectsArray.Length = Patches;
        if (sceneObject.Value is not { } car || WashVehicle.Of(car) is not { } vehicle || mudHolder.Value is not { } holder) return;
        foreach (var (slot, spot) in vehicle.Mud.Index())
        {
            if (FindPatch(holder, spot.Patch) is not { } patch || FindPart(car.Transform, spot.Part) is not { } part) continue;
            Stick(patch.Transform, part, spot);
            if (MudObjectsArray.Bound) MudObjectsArray[slot] = patch;
        }
    }

    /// <summary>A patch that was stuck on a vehicle before is no longer below its holder, but the holder remembers it.</summary>
    private static SceneObject? FindPatch(SceneObject holder, string name)
    {
        var stuck = holder.Remembered<StuckPatches>();
        if (holder.FindChild(name) is { } patch) stuck[name] = patch;
        return stuck.GetValueOrDefault(name) is { Alive: true } found ? found : null;
    }

    private static Transform? FindPart(Transform parent, string name)
    {
        foreach (var child in parent.Children)
        {
            // Mud sticks only to parts without a tag of their own.
            if (child.Name == name && child.SceneObject.Tag == "Untagged") return child;
            if (FindPart(child, name) is { } part) return part;
        }
        return null;
    }

    private static void Stick(Transform patch, Transform part, MudSpot spot)
    {
        patch.SetParent(part);
        patch.LocalScale = new(spot.Scale, spot.Scale, 1);
        if (spot.Turn is { } turn) patch.LocalRotation = Quaternion.Euler(0, 0, turn);
        patch.LocalPosition = spot.At;
    }

    /// <summary>The patches that a holder has given away, by their names.</summary>
    private sealed class StuckPatches : Dictionary<string, SceneObject>;
}

/// <summary>Names the clip that a vehicle plays for one kind of movement.</summary>
[AlsoNamed("GetVehicleClipName")]
public sealed class XJ_WASH_GetCarAnimationNameByType : InstantAction
{
    public enum AnimationType { Start, FastStart, Moving, FastMoving, Stop }

    public Var<SceneObject?> Car = new();
    public Var<string> OutputAnimationName = new();
    public AnimationType AnimType;

    protected override void Work()
    {
        if (WashVehicle.Of(Car.Value) is { Number: var number } && Ending(number) is { } ending)
            OutputAnimationName.Value = $"Car{number}_{ending}";
    }

    /// <summary>Vehicle 4 has clips with names of their own.</summary>
    private string? Ending(int number) => AnimType switch
    {
        AnimationType.Start or AnimationType.Stop when number == 4 => "Start_Stop",
        AnimationType.FastStart when number == 4 => "StartFire",
        AnimationType.Start => "Start",
        AnimationType.FastStart => "FastStart",
        AnimationType.Moving => "Go",
        AnimationType.FastMoving => "FastGo",
        AnimationType.Stop => "Stop",
        _ => null,
    };
}
