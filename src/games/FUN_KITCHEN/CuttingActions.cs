using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the angle of a food's first cut, and the angle between two cuts. The food is recognised by the object's name.</summary>
[AlsoNamed("GetCutAngles")]
public sealed class JW_COO_AngleController : InstantAction
{
    /// <summary>
    /// The angle of the first cut when a food is cut into six pieces. Every name contains the empty text, so the last entry stands for all
    /// foods that are not listed.
    /// </summary>
    private static readonly (string food, float angle)[] FirstOfSix =
        [("WATERMELON", 70), ("PUMPKIN", 60), ("STRAWBERRY", 50), ("ONION", 35), ("PEPPER", 85), ("", 40)];

    public OwnerVar owner = new();
    public Var<int> slicePieces = 0;
    public Var<float> startAngle = new();

    /// <summary>
    /// The angles between two cuts of a food in four pieces and in six pieces. For five pieces there is no angle, so
    /// <see cref="nextAngle"/> does not change.
    /// </summary>
    public Var<float> fourPieces = 90f, sixPieces = 60f;
    public Var<float> nextAngle = new();

    protected override void Work()
    {
        startAngle.Value = StartAngle(owner.Value?.Name ?? "");
        nextAngle.Value = slicePieces.Value switch
        {
            <= 3 => 0,
            4 => fourPieces.Value,
            6 => sixPieces.Value,
            _ => nextAngle.Value,
        };
    }

    private float StartAngle(string food) => slicePieces.Value switch
    {
        <= 3 => 90,
        4 => food.Contains("STRAWBERRY") ? -35 : -20,
        6 => Array.Find(FirstOfSix, entry => food.Contains(entry.food)).angle,
        _ => 60,
    };
}

/// <summary>
/// Draws a food's number of pieces from a list. The drawn entry becomes 0, so it is not drawn again. When all entries are 0, the number is
/// 4. Some foods always have the same number.
/// </summary>
[AlsoNamed("PickPieceCount")]
public sealed class JW_COO_randomValue : InstantAction
{
    public OwnerVar owner = new();
    public Var<int>[] value = [];

    /// <summary>
    /// If a number is stored here already, nothing is drawn: the number stays, and the first entry of the list becomes 0, for old scenes.
    /// </summary>
    public Var<int> result = 0;

    protected override void Work()
    {
        var left = Array.FindAll(value, number => number.Value != 0);
        if (result.Value == 0 && left.Length > 0)
        {
            var drawn = Rng.Pick(left);
            result.Value = drawn.Value;
            drawn.Value = 0;
        }
        else
        {
            if (result.Value == 0) result.Value = 4;
            value.FirstOrDefault()?.Value = 0;
        }
        result.Value = owner.Value?.Name switch
        {
            "CABBAGE_PERS_CONTROL_FOOD" or "ORANGE_PERS_CONTROL_FOOD" => 6,
            "ONION_PERS_CONTROL_FOOD" => 4,
            _ => result.Value,
        };
    }
}
