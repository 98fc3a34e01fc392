using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the angle of a food's first cut, and the angle between two cuts. The food is recognised by the object's name.</summary>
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
    public Var<float> fourPieces = 0f, sixPieces = 0f;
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
public sealed class JW_COO_randomValue : InstantAction
{
    public OwnerVar owner = new();
    public Var<int>[] value = [];

    /// <summary>
    /// If a number is stored here already, nothing is drawn: the number stays, and the first entry of the list becomes 0. Old graphs may
    /// depend on that.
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

/// <summary>
/// Watches the cuts of a food that is cut into two or three pieces. While <see cref="checkSlice"/> is on, an even count of cuts hides the
/// food, sends an event and switches <see cref="checkSlice"/> off. The graph switches it on again for the next cut.
/// </summary>
public sealed class JW_COO_checkSliced : MachineAction
{
    public OwnerVar owner = new();
    public EventTarget eventTarget = new();
    public Var<int> pieceCount = 0, curSlicedCount = 0;
    public Var<bool> checkSlice = false;
    public string? nextStep;

    private int startCount;

    public override void Enter() => startCount = curSlicedCount.Value;

    public override void Update()
    {
        var cuts = curSlicedCount.Value;
        if (cuts == startCount || cuts % 2 != 0) return;
        // If the food had cuts already when the state was entered, the action only waits for the next even count and finishes.
        if (startCount != 0)
        {
            Finish();
            return;
        }
        if (!checkSlice.Value || pieceCount.Value is not (2 or 3)) return;
        owner.Get<Renderer>()?.Enabled = false;
        checkSlice.Value = false;
        // Old graphs expect that a food in fewer pieces gets more cuts.
        var lastCut = pieceCount.Value == 2 ? 6 : 4;
        if (cuts == lastCut) Finish();
        Send(eventTarget, nextStep);
    }
}

/// <summary>Makes the three cut lines of a food in fewer than four pieces invisible.</summary>
public sealed class JW_COO_SetChaderSDliceAlpha : InstantAction
{
    public OwnerVar owner = new();
    public Var<int> sliceCount = 0;

    protected override void Work()
    {
        // The log of older builds has the same misspelt word.
        EngineConsole.Log($"{sliceCount.Value} slicecpoutn");
        if (sliceCount.Value >= 4 || owner.Get<Renderer>()?.Material is not { } look) return;
        string[] lines = ["_MaskedColor", "_MaskedColor2", "_MaskedColor3"];
        foreach (var line in lines) look.SetColor(line, Color.Clear);
    }
}

/// <summary>Stores where an object's next step leads: to the left when its local y is above 0, else to the right.</summary>
public sealed class JW_COO_SetDirectionMoveTo : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> delta = 0f, outDelta = new();

    /// <summary>The step is <see cref="delta"/> times this factor. For an object without children, the factor is set to 1.</summary>
    public Var<float> k = 0f;

    protected override void Work()
    {
        if (owner.Value?.Transform is not { } piece) return;
        if (piece.ChildCount == 0) k.Value = 1;
        var way = piece.LocalPosition.y > 0 ? -1 : 1;
        outDelta.Value = piece.LocalPosition.x + delta.Value * k.Value * way;
    }
}

/// <summary>Stores a random object with a tag.</summary>
public sealed class JW_COO_GetRandomChildWithTat : InstantAction
{
    public Var<string> tag = "";
    public Var<SceneObject?> randomGO = new();

    protected override void Work()
    {
        // Old scenes expect that of several objects, the last is never chosen.
        if (Search.AllByTag(tag.Value) is { Length: > 0 } found) randomGO.Value = found[Rng.Range(0, found.Length - 1)];
    }
}

/// <summary>
/// While <see cref="setFood"/> is on, each run adds two goals to <see cref="points"/>. When <see cref="setFood"/> is off, a run sends one
/// hidden particle, a child of the owner, to each goal, and empties the list.
/// </summary>
public sealed class JW_COO_ParticlesControl : InstantAction
{
    public OwnerVar owner = new();
    public Var<Vector3> nextPoint = new(), nextPoint2 = new(), startPos = new();

    /// <summary>Set to false by each run that adds goals. The action never reads this variable: only the graph uses it.</summary>
    public Var<bool> nextFood = false;
    public Var<int> zPos = 0;

    /// <summary>Has no effect.</summary>
    public Var<Vector3> GetNextPoint = new();
    public Var<bool> setFood = false;

    /// <summary>The number of collected goals. After the particles were sent, the graph sets it back to 0.</summary>
    public Var<int> count = 0;
    public ArrayVar<Vector3> points = Array.Empty<Vector3>();

    protected override void Work()
    {
        if (setFood.Value) Collect();
        else Launch();
    }

    private void Collect()
    {
        nextFood.Value = false;
        // The count is too large if the graph has not set it back after a launch.
        if (count.Value > points.Length) count.Value = points.Length;
        points.Length += 2;
        points[count.Value] = nextPoint.Value with { z = zPos.Value };
        points[count.Value + 1] = nextPoint2.Value with { z = zPos.Value };
        count.Value += 2;
    }

    private void Launch()
    {
        for (var n = 0; n < points.Length; n++)
        {
            if (owner.Value.Descend(n)?.SceneObject is not { } particle) break;
            if (particle.GetComponent<Renderer>()?.Material is { } look) look.Color = look.Color.WithAlpha(1);
            // Old scenes expect that the name of a particle gets the particle's number at its end.
            particle.Name += n;
            particle.Transform.Position = startPos.Value;
            StateMachine.On(particle, "FSM")?.Set("moveTo", points[n]);
            particle.SetActive(true);
        }
        points.Clear();
    }
}
