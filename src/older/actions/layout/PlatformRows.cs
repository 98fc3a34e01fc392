using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Finds a place for each slot of a group, in one or two centred rows, and adds the places to <see cref="vectorArray"/>. The slots stay
/// where they are. The group's box collider is fitted around the rows. Each slot holds a food as its first child. The group's parent is the
/// platform, and the platform's box collider gives the width.
/// </summary>
public class XJ_Cosmoport_Food_Compose : InstantAction
{
    public OwnerVar FoodGroup = new();
    public ArrayVar<Vector3> vectorArray = new();

    /// <summary>The first food's picture.</summary>
    public MeshFilter? _mf;

    /// <summary>The platform's collider.</summary>
    public BoxCollider? _bcP;

    /// <summary>The first food's collider.</summary>
    public BoxCollider? _childBC;

    protected sealed override void Work() => DoConstruct();

    /// <summary>The scale that the foods get if they stand in two rows.</summary>
    protected virtual float ScaleFor(float scale, int inRow, float platformWidth) => scale;

    /// <summary>What is added to the width of the group's collider.</summary>
    protected virtual float ExtraWidth(float firstRowWidth) => 0;
    protected virtual void Enlarge(Transform slot, float scale) { }

    /// <summary>How far an item is moved up and backwards.</summary>
    protected virtual Vector3 Offset(int item, bool inSecondRow, float enlargedHeight, float oldScale) =>
        new(0, inSecondRow ? enlargedHeight : 0, 0);

    private void DoConstruct()
    {
        if (FoodGroup.Value?.Transform is not { } group || group.FirstBelow(levels: 2) is not { } food) return;
        _bcP = group.Parent?.GetComponent<BoxCollider>();
        _childBC = food.GetComponent<BoxCollider>();
        _mf = food.FirstBelow(levels: 2)?.GetComponent<MeshFilter>();
        if (!_bcP || !_childBC) return;

        // A bounce has to end first. Otherwise its passing size would count as the food's own.
        foreach (var slot in group.Children) slot.FirstBelow()?.StopWiggling();

        var count = group.ChildCount;
        var twoRows = count > 5;

        // A mirrored food has a negative scale, but is as large as before.
        var scale = MathF.Abs(food.LocalScale.x);

        // An earlier layout may have enlarged the food.
        if (twoRows) scale = food.Remembered<Scale>().Before(scale);

        // The four steps of a row of five span the platform.
        var step = _bcP.Size.x / 4;

        // If the foods of two rows are an odd number, the first row has one food more.
        var inFirstRow = twoRows ? count - count / 2 : count;
        var enlarged = ScaleFor(scale, inFirstRow, _bcP.Size.x);

        // A single row is measured with enlarged foods too, although its foods keep their scale.
        var size = _mf.MeshSize() * enlarged;
        foreach (var (i, slot) in group.Children.Index())
        {
            var inSecondRow = i >= inFirstRow;
            var column = inSecondRow ? i - inFirstRow : i;
            var inRow = inSecondRow ? count - inFirstRow : inFirstRow;
            var place = new Vector3((column - (inRow - 1) / 2f) * step, 0);
            vectorArray.Items.Add(place + Offset(i, inSecondRow, size.y, scale));
            if (twoRows) Enlarge(slot, enlarged);
        }

        if (group.GetComponent<BoxCollider>() is not { } box) return;
        var height = twoRows ? size.y + enlarged * _childBC.Size.y : scale * _childBC.Size.y;
        var firstRowWidth = inFirstRow * size.x;
        box.Size = new(inFirstRow * step + ExtraWidth(firstRowWidth), height, z: 300);

        // The second row stands above the first row. The box is raised by half a row, which is a quarter of its height.
        box.Center = new(0, twoRows ? height / 4 : 0, 0);
    }

    protected sealed class Scale : OwnNumber;
}

/// <summary>Tucks the second row behind the first, and enlarges foods in two rows until they nearly fill the platform.</summary>
public sealed class XJ_Cosmoport_Food_Compose_2 : XJ_Cosmoport_Food_Compose
{
    protected override float ScaleFor(float scale, int inRow, float platformWidth)
    {
        var width = _mf.MeshSize().x;
        if (scale <= 0 || width <= 0) return scale;

        // The foods grow until the row and two more foods would fill the platform if all of them stood side by side.
        do scale *= 1.05f;
        while ((inRow + 2) * scale * width < platformWidth);
        return scale;
    }

    /// <summary>The collider is wider than the row on purpose.</summary>
    protected override float ExtraWidth(float firstRowWidth) => firstRowWidth;

    protected override void Enlarge(Transform slot, float scale)
    {
        if (slot.FirstBelow() is not { } food) return;
        food.Remembered<Scale>().Replace(MathF.Abs(food.LocalScale.x), scale);
        food.ScaleFlat(scale);
    }

    protected override Vector3 Offset(int item, bool inSecondRow, float enlargedHeight, float oldScale)
    {
        // The picture may stand above the food's pivot. A food in the first row is lowered by this height, as it was before the
        // enlargement.
        var pictureY = _mf?.Transform.LocalPosition.y ?? 0;
        var y = inSecondRow ? enlargedHeight / 2 : -oldScale * pictureY;

        // Each food stands 10 units behind the previous food.
        var depth = 10 * item;
        return new(0, y, depth);
    }
}
