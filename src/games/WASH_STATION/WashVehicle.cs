/*
 * Holds the fixed layout data for the wash station's vehicles: where a vehicle starts and stops,
 * how large it is, and where its mud sticks. The actions that place a vehicle, stick mud on it or
 * name its clip get their record through Of, which goes by the scene object's name. They only read
 * the record and apply it to the scene themselves.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Where a patch of mud sticks on a part of a vehicle. Without a <paramref name="Turn"/> the patch keeps its rotation.</summary>
public sealed record MudSpot(string Patch, string Part, Vector3 At, float Scale, float? Turn = null);

/// <summary>A vehicle of the wash station. The names of its clips contain its <paramref name="Number"/>.</summary>
public sealed record WashVehicle(int Number, Vector2 Start, float StopX, float Scale, params MudSpot[] Mud)
{
    /// <summary>
    /// The keys must equal the names of the scene objects. The order of the mud spots matters,
    /// because a spot's index becomes its slot in the graph's array: for BLUE_CAR, patch "2" goes
    /// to slot 0, "0" to slot 1 and "1" to slot 2. That array has three slots, so a vehicle needs
    /// three spots, with a different patch in each, since a patch can hang on only one part. A Turn
    /// of 0 sets the rotation to zero, while leaving Turn out keeps it.
    /// </summary>
    private static readonly Dictionary<string, WashVehicle> All = new()
    {
        ["BLUE_CAR"] = new(Number: 5, Start: new(2145, -118), StopX: 497, Scale: 1,
            new(Patch: "2", Part: "BODY5", At: new(86, -18, -1), Scale: 0.87f, Turn: -77),
            new(Patch: "0", Part: "WHEEL5", At: new(0, 0, -1), Scale: 1.2f),
            new(Patch: "1", Part: "WHEEL52", At: new(0, 0, -1), Scale: 1.2f)),
        ["VIOLET_CAR"] = new(Number: 1, Start: new(2224, -99), StopX: 515, Scale: 1,
            new(Patch: "0", Part: "DOME", At: new(-40, 2, -3), Scale: 1.2f, Turn: 0),
            new(Patch: "1", Part: "BODY1", At: new(263, -58, -3), Scale: 0.87f),
            new(Patch: "2", Part: "BODY1", At: new(-360, -53, -3), Scale: 0.87f, Turn: -76)),
        ["RED_CAR"] = new(Number: 2, Start: new(2200, -265), StopX: 460, Scale: 1,
            new(Patch: "2", Part: "BODY2", At: new(179, 6, -1), Scale: 0.87f, Turn: -73),
            new(Patch: "0", Part: "WHEEL2", At: new(0, 0, -1), Scale: 0.65f),
            new(Patch: "1", Part: "WHEEL22", At: new(0, 0, -1), Scale: 0.65f)),
        ["BULDOSER"] = new(Number: 7, Start: new(2422, 19), StopX: 596, Scale: 0.9f,
            // The body of this vehicle is really called BODY6.
            new(Patch: "2", Part: "BODY6", At: new(-278, 109, -1), Scale: 1.2f, Turn: -93.56f),
            new(Patch: "0", Part: "WHEEL71", At: new(0, 0, -1), Scale: 1.2f),
            new(Patch: "1", Part: "WHEEL72", At: new(0, 0, -1), Scale: 1.2f)),
        ["PINK_CAR"] = new(Number: 6, Start: new(2199, -271), StopX: 459, Scale: 1,
            new(Patch: "2", Part: "BODY", At: new(82, 184, -0.5f), Scale: 0.87f, Turn: -60),
            new(Patch: "0", Part: "WHEEL6", At: new(0, 0, -0.2f), Scale: 0.65f),
            new(Patch: "1", Part: "WHEEL62", At: new(0, 0, -0.2f), Scale: 0.65f)),
        ["YELLOW_BIKE"] = new(Number: 3, Start: new(2317, -203), StopX: 490, Scale: 1.15f,
            new(Patch: "2", Part: "BODY3", At: new(-56, -18, -2), Scale: 1, Turn: 64),
            new(Patch: "4", Part: "WHEEL3", At: new(5, 5, -0.7f), Scale: 1, Turn: 0),
            new(Patch: "5", Part: "WHEEL32", At: new(-1, -1.02f, -0.7f), Scale: 0.65f, Turn: 0)),
        ["YELLOW_CAR"] = new(Number: 4, Start: new(2273, -105), StopX: 502, Scale: 1,
            new(Patch: "0", Part: "BODY4", At: new(-224, -184, -0.5f), Scale: 0.87f),
            new(Patch: "1", Part: "BODY4", At: new(100, -172, -0.5f), Scale: 0.87f),
            new(Patch: "2", Part: "BODY4", At: new(290, -99, -0.5f), Scale: 0.87f, Turn: 7)),
    };

    /// <summary>
    /// Gives null both for no object and for a name that is not in the table, so callers must
    /// handle null: placing falls back to a default record, while the mud and clip actions stop.
    /// </summary>
    public static WashVehicle? Of(SceneObject? car) => car == null ? null : All.GetValueOrDefault(car.Name);
}
