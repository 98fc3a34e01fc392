using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Lays out the filled slots of a group for <c>Count</c> items. The foods of a single row are larger and stand higher.</summary>
public sealed class JZ_SHOP3_FoodMaskCompose : WindowLayout
{
    /// <summary>Has no effect.</summary>
    public ArrayVar<Vector3> vectorArray = new();

    /// <summary>Has no effect.</summary>
    public Var<int> FoodCountNumb = 0;

    protected override bool IsCountGiven => true;

    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        if (Slots(group) is not [var first, ..] slots) return;
        var isOneRow = count <= FoodWindows.InRow;
        var food = first.GetChild(0);
        var scale = isOneRow
            ? windows.FitScale(food, cellsWide: 1.1f, cellsHigh: 1.5f)
            : windows.FitScale(food, cellsWide: 1, cellsHigh: 1);
        var lift = isOneRow ? 28 : 0;
        foreach (var (i, slot) in slots.Index())
        {
            Prepare(slot.GetChild(0), scale);
            slot.LocalPosition = windows.PlaceOf(i) + Vector3.Up * lift;
        }
    }
}

/// <summary>Scales the food in one slot to fit a window of the mask.</summary>
public sealed class XJ_COSMO_FoodScaleReset : InstantAction
{
    public OwnerVar FoodPers = new();
    public Var<SceneObject?> ComposeMask = new();

    protected override void Work()
    {
        if (FoodPers.Value?.Transform.FirstBelow() is { } food && FoodWindows.Of(ComposeMask.Value, 1) is { } windows)
            food.ScaleFlat(windows.FitScale(food));
    }
}
