using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Arranges the foods on a plate. The owner's parent has the plate as its first child, and the parent of the foods as its second child.
/// </summary>
[AlsoNamed("ArrangeFoodsOnPlate")]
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
        foreach (var food in foods.Children) food.SettleSize();
        // Of equally wide foods the last one counts.
        var widest = foods.SceneObject.ShownParts<MeshFilter>().Reverse().MaxBy(filter => filter.MeshSize().x);
        var count = foods.ChildCount;
        if (!widest || count == 0) return;

        var scale = MathF.Abs(widest.Transform.WorldScale.x);
        // On a plate that has yet to grow, the foods have no width in the world.
        var foodWidth = widest.MeshSize().x * (scale > 0 ? scale : 1);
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
[AlsoNamed("PickAndCrossOut")]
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
