using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Arranges the foods on a plate. The owner's parent has the plate as its first child, and the parent of the foods as its second child.
/// </summary>
public sealed class JW_HOL_OnTarelka : InstantAction
{
    private const int MostInOneLine = 3;
    private const float TallFood = 560;

    public OwnerVar owner = new();

    protected override void Work()
    {
        if (owner.Value?.Transform.Parent is not { ChildCount: >= 2 } holder) return;
        var plate = holder.GetChild(0).GetComponent<MeshFilter>();
        var foods = holder.GetChild(1);
        // Of equally wide foods the last one counts.
        var widest = foods.GetComponentsInChildren<MeshFilter>().Reverse().MaxBy(filter => filter.MeshSize().x);
        var count = foods.ChildCount;
        if (!widest || count == 0) return;

        // The plate is always shown at its full size. So only the width of the food is multiplied by its scale.
        var foodWidth = widest.MeshSize().x * widest.Transform.WorldScale.x;
        var share = plate.MeshSize().x * 0.9f / count;
        var fitSideBySide = foodWidth <= share;
        // Foods that don't fit side by side overlap. Their steps are shortened by a quarter, because the outer halves of the first and the
        // last food would stick out over the plate.
        var step = fitSideBySide ? foodWidth : share * 0.75f;
        var hasTwoLines = count > MostInOneLine;
        var isTall = widest.MeshSize().y > TallFood;
        var height = hasTwoLines && isTall ? 60 : 50;
        var zigzag = hasTwoLines ? 30 : 0;
        // Every second food is in front of the others. If there are two lines, the foods in front are the lower line.
        for (var i = 0; i < count; i++)
        {
            var x = step * (i + 0.5f - count * 0.5f);
            var isInFront = i % 2 == 1;
            foods.GetChild(i).LocalPosition = isInFront ? new(x, height - zigzag, -58) : new(x, height + zigzag, -42);
        }
    }
}

/// <summary>
/// Chooses a random entry of arr and stores it in storeIndex. Then copies arr to storeArr, with -1 in place of the chosen entry. If
/// storeArr is longer than arr, its further entries do not change.
/// </summary>
public sealed class JW_HOL_randomINdex : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();
    public ArrayVar<int> arr = new(), storeArr = new();
    public Var<int> storeIndex = new();

    protected override void Work()
    {
        List<int> entries = [.. arr.Items];
        if (entries.Count == 0) return;
        var arrIndex = Rng.Range(0, entries.Count);
        storeIndex.Value = entries[arrIndex];
        entries[arrIndex] = -1;
        storeArr.Set(entries.Concat(storeArr.Items.Skip(entries.Count)));
    }
}

/// <summary>Stops the voice if it is saying a number from 1 to 5.</summary>
public sealed class JW_HOL_checkSound : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();

    protected override void Work() => NumberVoices.Silence(1, 5);
}

/// <summary>Adds a 3D box collider around everything that is drawn on and below an object.</summary>
public sealed class JW_HOL_AddCollider : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        if (owner.Value is not { } target) return;
        var drawn = target.GetComponentsInChildren<Renderer>().Select(renderer => renderer.Bounds);
        var nothing = new Bounds(target.Transform.Position, Vector3.Zero);
        var bounds = drawn.DefaultIfEmpty(nothing).Aggregate(BoundsTool.Add);
        // The box gets its measures in the world, so it does not fit a scaled or turned object. Old scenes expect that.
        var box = target.AddComponent<BoxCollider>();
        box.Center = bounds.center - target.Transform.Position;
        box.Size = bounds.Size;
    }
}

/// <summary>
/// Enlarges the 2D outline of an object. If the object is wider than 100 units, its parent is also made smaller by a tenth. Old scenes may
/// depend on that.
/// </summary>
public sealed class JW_HOL_BiggerPolyCol : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> sizeMult = 0f;

    protected override void Work()
    {
        if (owner.Get<PolygonCollider2D>() is { } outline) outline.Points = [.. outline.Points.Select(point => point * sizeMult.Value)];
        if (owner.Get<MeshRenderer>() is { Bounds.Size.x: > 100, Transform.Parent: { } parent }) parent.LocalScale *= 0.9f;
    }
}

/// <summary>
/// In spite of its name, this action makes nothing bigger. While the state lasts, a small object keeps the scale that it has at the start.
/// </summary>
public sealed class JW_HOL_BIGGER : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>An object is small if its x scale is less than this number.</summary>
    public Var<float> size = 0f;

    private Vector3 startScale;

    public override void Enter() => startScale = owner.Value?.Transform.LocalScale ?? default;

    public override void Update()
    {
        var isSmall = startScale.x < size.Value;
        if (isSmall && owner.Value is { } target) target.Transform.LocalScale = startScale;
        else Finish();
    }
}

/// <summary>Waits for some frames, and then sends an event and finishes.</summary>
public sealed class JW_HOL_waitFramesDebug : MachineAction
{
    public Var<int> frames = 1;
    public string? finishEvent;

    private int counter;

    public override void Enter()
    {
        counter = 0;
        Update();
    }

    public override void Update()
    {
        counter++;
        if (counter <= frames.Value) return;
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Does nothing and never finishes. It is kept because old scenes may contain it.</summary>
public sealed class JW_HOL_checkEqualGO : MachineAction
{
    public OwnerVar owner = new();
    public ArrayVar curr = new(), glob = new();
    public string? hasEqual, notEqual;
}
