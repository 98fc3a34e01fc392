using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores a random child and its index.</summary>
[AlsoNamed("GetRandomChildAndIndex")]
public sealed class WJ_GetRandomChildAndIndex : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> storeResult = new();
    public Var<int> storeResultIndex = new();

    protected override void Work()
    {
        var count = Children.Count(sceneObject.Value);
        if (count == 0) return;
        var index = Rng.Range(0, count);
        storeResultIndex.Value = index;
        storeResult.Value = Children.At(sceneObject.Value, index);
    }
}

/// <summary>
/// Stores a random child. Among three children or more, no child comes twice in a row, and no two children come in the order A, B, A, B.
/// </summary>
public sealed class RandomWithLastRandom : InstantAction
{
    private const int FirstDraw = 5;

    public OwnerVar sceneObject = new();
    public Var<SceneObject?> storeResult = new();

    /// <summary>The four newest indices. The four fields are written in turn, so the newest index can be in any of them.</summary>
    public Var<int> storeResultIndex1 = 0, storeResultIndex2 = 0, storeResultIndex3 = 0, storeResultIndex4 = 0;

    /// <summary>The number of the index field to write next, from 1 to 4, or 5 before the first draw.</summary>
    public Var<int> g = FirstDraw;

    protected override void Work()
    {
        var count = Children.Count(sceneObject.Value);
        if (count == 0 || g.Value is < 1 or > FirstDraw) return;
        Var<int>[] slots = [storeResultIndex1, storeResultIndex2, storeResultIndex3, storeResultIndex4];
        var isFirstDraw = g.Value == FirstDraw;
        var slot = isFirstDraw ? 0 : g.Value - 1;
        // When no child fits AvoidsPattern, the draw follows IsFresh instead. This happens with two children, which can only take turns.
        var index = isFirstDraw ? Rng.Range(0, count) : Draws.Number(0, count, AvoidsPattern, IsFresh);
        slots[slot].Value = index;
        storeResult.Value = Children.At(sceneObject.Value, index);
        var nextSlot = (slot + 1) % slots.Length;
        g.Value = nextSlot + 1;

        int IndexBefore(int draws) => slots[(slot + slots.Length - draws) % slots.Length].Value;
        bool IsFresh(int candidate) => candidate != IndexBefore(1);

        bool AvoidsPattern(int candidate)
        {
            var endsPattern = IndexBefore(3) == IndexBefore(1) && IndexBefore(2) == candidate;
            return IsFresh(candidate) && !endsPattern;
        }
    }
}

/// <summary>
/// Now and then replaces the stored object by the right number, the child "n_NUM", and draws a time to wait. For a greater n, the
/// replacement is rarer and the time is shorter.
/// </summary>
public sealed class ChangerToCorrectNum : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> storeResult = new();
    public Var<int> CorrectNumber = 0;
    public Var<float> TimeForWait = new();

    /// <summary>The first round always brings the right number.</summary>
    public Var<bool> IsThisFirstRound = true;

    protected override void Work()
    {
        var number = CorrectNumber.Value;
        TimeForWait.Value = (2 - 0.1f * number) * Rng.Range(0.8f, 1.2f);
        if (sceneObject.Value is not { Transform.ChildCount: > 0 } numbers) return;
        var chance = 0.6f - 0.02f * number;
        if (!IsThisFirstRound.Value && Rng.Value >= chance) return;
        IsThisFirstRound.Value = false;
        if (numbers.FindChild($"{number}_NUM") is { } right) storeResult.Value = right;
    }
}

/// <summary>
/// Scatters a container's children over an area's box collider and makes them children of the area. The action never finishes, so only an
/// event leads out of its state.
/// </summary>
public sealed class WJ_CleverRandPosition : MachineAction
{
    private const float Margin = 100, Depth = 100, TurnStep = 72;

    /// <summary>The area, and the container.</summary>
    public Var<SceneObject?> go = new(), eda = new();

    public override void Enter()
    {
        if (go.Value?.GetComponent<BoxCollider>() is not { } area) return;
        var center = area.Transform.Position;
        var reach = area.Size / 2 - Vector3.One * Margin;
        foreach (var (index, item) in Children.Of(eda.Value).Index())
        {
            item.Transform.Position = new(center.x + Rng.Range(-reach.x, reach.x), center.y + Rng.Range(-reach.y, reach.y), Depth);
            item.Transform.EulerAngles = new(0, 0, TurnStep * (index + 1));
            item.Transform.SetParent(area.Transform);
        }
    }
}
