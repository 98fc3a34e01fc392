using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Where a patch of mud sticks on a part of a vehicle. Without a <paramref name="Turn"/> the patch keeps its rotation.</summary>
public sealed record MudSpot(string Patch, string Part, Vector3 At, float Scale, float? Turn = null);

/// <summary>A vehicle of the wash station. The names of its clips contain its <paramref name="Number"/>.</summary>
public sealed record WashVehicle(int Number, Vector2 Start, float StopX, float Scale, params MudSpot[] Mud)
{
    private static readonly Dictionary<string, WashVehicle> All = new()
    {
        ["BLUE_CAR"] = new(5, new(2145, -118), 497, 1,
            new("2", "BODY5", new(86, -18, -1), 0.87f, -77),
            new("0", "WHEEL5", new(0, 0, -1), 1.2f),
            new("1", "WHEEL52", new(0, 0, -1), 1.2f)),
        ["VIOLET_CAR"] = new(1, new(2224, -99), 515, 1,
            new("0", "DOME", new(-40, 2, -3), 1.2f, 0),
            new("1", "BODY1", new(263, -58, -3), 0.87f),
            new("2", "BODY1", new(-360, -53, -3), 0.87f, -76)),
        ["RED_CAR"] = new(2, new(2200, -265), 460, 1,
            new("2", "BODY2", new(179, 6, -1), 0.87f, -73),
            new("0", "WHEEL2", new(0, 0, -1), 0.65f),
            new("1", "WHEEL22", new(0, 0, -1), 0.65f)),
        ["BULDOSER"] = new(7, new(2422, 19), 596, 0.9f,
            // The bodies of the vehicles 7 and 6 are really called BODY6 and BODY.
            new("2", "BODY6", new(-278, 109, -1), 1.2f, -93.56f),
            new("0", "WHEEL71", new(0, 0, -1), 1.2f),
            new("1", "WHEEL72", new(0, 0, -1), 1.2f)),
        ["PINK_CAR"] = new(6, new(2199, -271), 459, 1,
            new("2", "BODY", new(82, 184, -0.5f), 0.87f, -60),
            new("0", "WHEEL6", new(0, 0, -0.2f), 0.65f),
            new("1", "WHEEL62", new(0, 0, -0.2f), 0.65f)),
        ["YELLOW_BIKE"] = new(3, new(2317, -203), 490, 1.15f,
            new("2", "BODY3", new(-56, -18, -2), 1, 64),
            new("4", "WHEEL3", new(5, 5, -0.7f), 1, 0),
            new("5", "WHEEL32", new(-1, -1.02f, -0.7f), 0.65f, 0)),
        ["YELLOW_CAR"] = new(4, new(2273, -105), 502, 1,
            new("0", "BODY4", new(-224, -184, -0.5f), 0.87f),
            new("1", "BODY4", new(100, -172, -0.5f), 0.87f),
            new("2", "BODY4", new(290, -99, -0.5f), 0.87f, 7)),
    };

    public static WashVehicle? Of(SceneObject? car) => car == null ? null : All.GetValueOrDefault(car.Name);
}
