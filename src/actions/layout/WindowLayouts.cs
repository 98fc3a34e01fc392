using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Lays a group of alike foods out in the windows of a mask. Items beyond the tenth stay as they are.</summary>
public abstract class WindowLayout : InstantAction
{
    public OwnerVar FoodGroup = new();
    public Var<SceneObject?> ComposeMask = new();
    public Var<int> Count = new();

    /// <summary>The size of the mask's cells in the newest layout.</summary>
    public Vector2 maxScale;

    /// <summary>
    /// True lays the foods out for the number in <see cref="Count"/>, or for the filled slots when the graph leaves the number out. False
    /// counts the group's children and stores their number in <see cref="Count"/>.
    /// </summary>
    protected virtual bool IsCountGiven => false;
    protected virtual SceneObject? ParityMask => null;

    protected sealed override void Work()
    {
        if (FoodGroup.Value?.Transform is not { } group) return;
        var count = IsCountGiven ? Count.Or(Slots(group).Length) : group.ChildCount;
        if (!IsCountGiven) Count.Value = count;
        if (FoodWindows.Of(ComposeMask.Value, count, ParityMask) is not { } windows) return;
        maxScale = windows.Cell;
        Lay(group, windows, count);
    }

    protected abstract void Lay(Transform group, FoodWindows windows, int count);

    /// <summary>The group's children that hold a food as their first child.</summary>
    protected static Transform[] Slots(Transform group) => [.. group.Children.Where(slot => slot.ChildCount > 0).Take(FoodWindows.Most)];

    /// <summary>Scales the food and gives a copied food its plain name back, because the voices find a food by its name.</summary>
    protected static void Prepare(Transform food, float? scale)
    {
        food.SceneObject.Name = food.SceneObject.Name.Replace("(Clone)", "");
        if (scale is { } fitting) food.ScaleFlat(fitting);
    }

    /// <summary>Adds the place to the array. If the graph has given no array, the item appears at the place instead.</summary>
    protected static void PlaceOrSave(Transform item, Vector3 place, ArrayVar<Vector3> saved)
    {
        if (saved.Bound) saved.Items.Add(place);
        else
        {
            item.LocalPosition = place;
            item.SceneObject.ActiveSelf = true;
        }
    }
}

/// <summary>
/// A layout that can use a second mask for an even number of foods. With <see cref="SaveVectorArray"/> it stores the places instead of
/// moving the foods.
/// </summary>
public abstract class ParityWindowLayout : WindowLayout
{
    public Var<SceneObject?> ParityComposeMask = new();
    public ArrayVar<Vector3> SaveVectorArray = new();
    public Var<bool> resetScale = false, makeBoxCollider = false, scaleBoxCollider = false, useParityMask = false;
    public Var<float> BoxColliderAverage = 0f;

    protected override SceneObject? ParityMask => useParityMask.Value ? ParityComposeMask.Value : null;
}

/// <summary>Lays out slots that hold a food each, and can fit the group's box collider around them.</summary>
[AlsoNamed("LayOutSlotsAndFitBox")]
public sealed class XJ_LIFT_COMPOSE_MASK : ParityWindowLayout
{
    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        if (Slots(group) is not [var first, ..] slots) return;
        var scale = windows.FitScale(first.GetChild(0));
        foreach (var (i, slot) in slots.Index())
        {
            Prepare(slot.GetChild(0), resetScale.Value ? scale : null);
            PlaceOrSave(slot, windows.PlaceOf(i), SaveVectorArray);
        }

        if (!makeBoxCollider.Value || group.GetComponent<BoxCollider>() is not { } box) return;

        // The foods of a group are alike, so any of them could be measured.
        var foodSize = slots[^1].GetChild(0).GetComponent<MeshFilter>().MeshSize();
        var margin = scaleBoxCollider.Value ? BoxColliderAverage.Value : 0;
        var rows = count <= FoodWindows.InRow ? 1 : 2;
        var columns = rows == 1 ? count : (count + 1) / 2;
        box.Size = new(foodSize.x * columns + margin, foodSize.y * rows + margin, 1);

        // Around two rows the box keeps the centre that the scene has given it.
        if (rows == 1) box.Center = new(0, windows[0].LocalPosition.y, 0);
    }
}

/// <summary>Lays out slots that hold a food each. With <see cref="SaveVectorArray"/> it only stores the places of the slots.</summary>
[AlsoNamed("LayOutSlots")]
public sealed class XJ_CON_FoodCompose : WindowLayout
{
    public ArrayVar<Vector3> SaveVectorArray = new();

    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        if (Slots(group) is not [var first, ..] slots) return;
        var scale = windows.FitScale(first.GetChild(0));
        foreach (var (i, slot) in slots.Index())
        {
            Prepare(slot.GetChild(0), SaveVectorArray.Bound ? null : scale);
            PlaceOrSave(slot, windows.PlaceOf(i), SaveVectorArray);
        }
    }
}

/// <summary>
/// Scales the foods in a group's slots and fits the group's box collider. The slots do not move, but <see cref="vectorArray"/> receives the
/// places that they would have in a layout of <c>Count</c> items.
/// </summary>
[AlsoNamed("ScaleFoodsInSlots")]
public sealed class XJ_COSMO_FoodMaskCompose : WindowLayout
{
    private const float BoxDepth = 10, InFrontOfFoods = -150;

    public ArrayVar<Vector3> vectorArray = new();

    protected override bool IsCountGiven => true;

    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        var box = group.GetComponent<BoxCollider>();
        if (Slots(group) is not [var first, ..] slots)
        {
            box?.Size = Vector3.Zero;
            return;
        }
        var scale = windows.FitScale(first.GetChild(0));
        foreach (var (i, slot) in slots.Index())
        {
            Prepare(slot.GetChild(0), scale);
            vectorArray.Items.Add(windows.PlaceOf(i));
        }

        var isOneRow = count <= FoodWindows.InRow;

        // When both rows are equally long, the box is one column too wide, for old scenes.
        var mostColumns = isOneRow ? count : count / 2 + 1;
        var columns = Math.Min(slots.Length, mostColumns);
        var pitch = MathF.Abs(windows[1].Position.x - windows[0].Position.x);

        // The width is that of the first food, and the height that of the last, for old scenes.
        var width = SizeIn(first).x * scale + Math.Max(0, columns - 1) * pitch;
        var secondRow = isOneRow ? 0 : MathF.Abs(windows.RowOffset);
        box?.Size = new(width, SizeIn(slots[^1]).y * scale + secondRow, BoxDepth);

        // All windows of a row stand at the same height, so the place of any food in a single row gives the middle of the box.
        var middle = isOneRow ? windows.PlaceOf(slots.Length - 1).y : 0;
        box?.Center = new(0, middle, InFrontOfFoods);

        static Vector3 SizeIn(Transform slot) => slot.GetChild(0).GetComponent<BoxCollider>()?.Size ?? Vector3.Zero;
    }
}
