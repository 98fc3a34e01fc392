using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Watches the cuts of a food that is cut into two or three pieces. While <see cref="checkSlice"/> is on, an even count of cuts hides the
/// food, sends an event and switches <see cref="checkSlice"/> off. The graph switches it on again for the next cut.
/// </summary>
public sealed class JW_COO_checkSliced : MachineAction
{
    public OwnerVar owner = new();
    public EventTarget eventTarget = new();
    public Var<int> pieceCount = 0, curSlicedCount = 0;
    public Var<bool> checkSlice = true;
    public string? nextStep;

    /// <summary>The food at the start of the state. The graph may store the next food in <see cref="owner"/> meanwhile.</summary>
    private SceneObject? food;
    private int startCount;

    public override void Enter()
    {
        food = owner.Value;
        startCount = curSlicedCount.Value;
    }

    public override void Exit() => checkSlice.PutBack();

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
        if (food) food.GetComponent<Renderer>()?.Enabled = false;
        checkSlice.Value = false;
        // A food in fewer pieces gets more cuts on purpose.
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
        // The word is misspelt on purpose.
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

    /// <summary>The step is <see cref="delta"/> times this factor. For an object without children, the factor is 1.</summary>
    public Var<float> k = 1f;

    protected override void Work()
    {
        if (owner.Value?.Transform is not { } piece) return;
        var factor = piece.ChildCount == 0 ? 1 : k.Value;
        k.SetIfNamed(factor);
        var way = piece.LocalPosition.y > 0 ? -1 : 1;
        outDelta.Value = piece.LocalPosition.x + delta.Value * factor * way;
    }
}

/// <summary>Stores a random object with a tag.</summary>
public sealed class JW_COO_GetRandomChildWithTat : InstantAction
{
    public Var<string> tag = "";
    public Var<SceneObject?> randomGO = new();

    protected override void Work()
    {
        // Of several objects, the last is never chosen.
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
            particle.Name += n;
            particle.Transform.Position = startPos.Or(owner.Value!.Transform.Position);
            StateMachine.On(particle, "FSM")?.Set("moveTo", points[n]);
            particle.SetActive(true);
        }
        points.Clear();
    }
}
