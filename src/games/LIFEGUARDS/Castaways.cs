using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Draws the three different numbers that the game asks for, and the sizes of twenty groups. Five groups have the first number as their
/// size, five have the second, and five have the third. The other five groups have random sizes.
/// </summary>
[AlsoNamed("PlanRescueGroups")]
public sealed class XJ_HELI_GenerateValues : InstantAction
{
    /// <summary>The size of the largest possible group. The three numbers that the game asks for are smaller.</summary>
    public Var<int> MaxValue = FoodWindows.Most;

    /// <summary>The three numbers that the game asks for are added to this array, and then the twenty sizes.</summary>
    public ArrayVar<int> SaveNumsArray = new();
    public ArrayVar<int> TrueNumsArray = new();

    private readonly int[] asked = new int[3], sizes = new int[20];

    protected override void Work()
    {
        // With a MaxValue of 4, there are only the numbers 1, 2 and 3. The array still has them from the last run, so it is emptied first.
        if (MaxValue.Value <= 4) Array.Clear(asked);
        for (var slot = 0; slot < asked.Length; slot++)
        {
            // Each slot gets a number that the array does not have at this moment. For example, 1, 2, 3 from the last run may become 5, 2,
            // 3, then 5, 1, 3, and in the end 5, 1, 2.
            asked[slot] = Draws.Number(1, MaxValue.Value, number => !asked.Contains(number));
            SaveNumsArray.Items.Add(asked[slot]);
            TrueNumsArray.Items.Add(asked[slot]);
        }

        // The arrays have the numbers in the order in which they were drawn. The groups get them in a random order.
        Rng.Shuffle(asked);
        for (var i = 0; i < sizes.Length; i++)
        {
            // Every fourth group gets a random size in the first run and keeps it in later runs, for old scenes.
            var turn = i % 4;
            if (turn < asked.Length) sizes[i] = asked[turn];
            else if (sizes[i] == 0) sizes[i] = Rng.Range(1, MaxValue.Value + 1);
        }
        SaveNumsArray.Items.AddRange(sizes);
    }
}

/// <summary>Sorts numbers, so that a game begins with the smallest number, which is its easiest task.</summary>
public sealed class SortNumbers : InstantAction
{
    public ArrayVar<int> array = new();

    protected override void Work() => array.Items.Sort();
}

/// <summary>
/// Searches for the nearest group with the asked number of foods. Each run looks at one group and ends with an event.
/// </summary>
[AlsoNamed("SearchNearestGroup")]
public sealed class XJ_HELI_FindNearest : MachineAction
{
    private const float PointerLength = 1000;

    public Var<SceneObject?> sceneObject = new(), target = new();
    public Var<int> trueNum = 0;

    /// <summary>If a group with the asked number is within this distance, <see cref="Found"/> is sent.</summary>
    public Var<float> maxDistance = 0f;

    /// <summary>The index of the group in this search. The first group has the index 0.</summary>
    public Var<int> index = 0;

    /// <summary>The distance of the nearest group with the asked number that the search has met so far.</summary>
    public Var<float> MinDistance = 0f;

    /// <summary>A point in the direction of the nearest group with the asked number that the search has met so far.</summary>
    public Var<Vector3> currentTarget = new();
    public string? Next, Found;

    public override void Enter()
    {
        // The distance from the last search must not count in a new one.
        if (index.Value == 0) MinDistance.Value = float.MaxValue;
        if (sceneObject.Value is { } seeker && target.Value is { } group && group.Transform.ChildCount == trueNum.Value)
            Consider(seeker.Transform.Position, group);
        // If Found has been sent, the graph follows Found, and Next has no effect.
        Send(Next);
    }

    private void Consider(Vector3 from, SceneObject group)
    {
        Vector2 way = group.Transform.Position - from;
        var distance = way.Magnitude;
        if (distance <= maxDistance.Value) Send(Found);
        if (distance > MinDistance.Value) return;
        MinDistance.Value = distance;
        currentTarget.Value = from + (Vector3)way.Normalized * PointerLength;
        // As in older builds, the first group is not logged.
        if (index.Value != 0) EngineConsole.Log($"{group.Name} {way.Normalized} {distance}");
    }
}

/// <summary>Stores the distance between two objects in x and y.</summary>
[AlsoNamed("MeasureDistance")]
public sealed class XJ_HELI_GetDistance : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> target = new();
    public Var<float> storeResult = new();

    public XJ_HELI_GetDistance() => everyFrame = true;

    protected override void Work()
    {
        if (sceneObject.Value is { } from && target.Value is { } to)
            storeResult.Value = Vector2.Distance(from.Transform.Position, to.Transform.Position);
    }
}

/// <summary>
/// Branches on whether a food is easy to see where its group lies. For example, a green food is hard to see on a bush. The name of the
/// group tells where it lies.
/// </summary>
[AlsoNamed("CheckFoodStandsOut")]
public sealed class XJ_HELI_CheckForFoodColor : InstantAction
{
    private static readonly string[]
        Brown = ["MAFIN", "COCONUT", "CHOCOLATE", "MUSHROOM_BROWN", "POTATO"],
        Orange = ["PUMPKIN", "BELLPEPPER", "ONION", "CARROT", "ORANGE"],
        Yellow = ["BANANA", "APPLE_YELLOW", "MELON", "CORN_YELLOW", "LEMON", "PEAR"],
        Pink = ["GRAPES_PINK", "ICECREAM_PINK", "JELLY_PINK", "RASPBERRY", "RADISH_PINK"],
        Blue = ["PLUM_BLUE", "JELLY_BLUE", "BLUEBERRY", "LOLLIPOP", "GRAPES_BLUE"],
        Green = ["WATERMELON", "CUCUMBER", "CABBAGE_GREEN", "BROKKOLI"],
        Black = ["BLACKBERRY_BLACK", "CORN_BLACK", "MULBERRY", "RADISH_BLACK"];

    public Var<SceneObject?> foodGO = new(), foodGroup = new();
    public string? OK, NotOK;

    protected override void Work()
    {
        if (foodGO.Value is { } food && foodGroup.Value is { } group) Send(HardToSeeOn(group.Name).Contains(food.Name) ? NotOK : OK);
    }

    private static string[] HardToSeeOn(string group) => group switch
    {
        "BrevnoFoodGroup" or "HillFoodGroup" or "PlotFoodGroup" or "BridgeFoodGroup" or "CaveTreeFoodGroup" => Brown,
        "SharFoodGroup" => [.. Orange, .. Yellow],
        "UFOFoodGroup" => Pink,
        "WhaleFoodGroup" or "BlueSharkFoodGroup" => Blue,
        "SubmarineFoodGroup" => Yellow,
        "BushFoodGroup" => [.. Green, .. Orange],
        "HillBoatFoodGroup" => [.. Brown, .. Yellow],
        "HillTreeFoodGroup" or "Palm3FoodGroup" or "Palm2FoodGroup" => Green,
        "NestFoodGroup" => [.. Green, .. Brown],
        "CaveFoodGroup" => [.. Orange, .. Black],
        _ => [],
    };
}
