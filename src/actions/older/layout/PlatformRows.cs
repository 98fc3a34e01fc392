using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Appends the places of a group's slots in one or two centred rows, and fits the group's box collider around them. The group's parent is
/// the platform: its box collider gives the width.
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

    protected virtual float ScaleFor(float scale, int inRow, float platformWidth) => scale;
    protected virtual float ExtraWidth(float row) => 0;
    protected virtual void Enlarge(Transform slot, float scale) { }

    /// <summary>The height and depth of an item. The <paramref name="foodHeight"/> is the height of an enlarged food.</summary>
    protected virtual Vector3 Offset(int item, bool inSecondRow, float foodHeight, float scale) => new(0, inSecondRow ? foodHeight : 0, 0);

    private void DoConstruct()
    {
        if (FoodGroup.Value?.Transform is not { } group || group.FirstBelow(2) is not { } food) return;
        _bcP = group.Parent?.GetComponent<BoxCollider>();
        _childBC = food.GetComponent<BoxCollider>();
        _mf = food.FirstBelow(2)?.GetComponent<MeshFilter>();
        if (!_bcP || !_childBC) return;

        var count = group.ChildCount;
        var scale = food.LocalScale.x;
        // The four steps of a row of five span the platform.
        var step = _bcP.Size.x / 4;
        var twoRows = count > 5;
        var inFirstRow = twoRows ? count - count / 2 : count;
        var enlarged = ScaleFor(scale, inFirstRow, _bcP.Size.x);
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
        box.Size = new(ExtraWidth(inFirstRow * size.x) + inFirstRow * step, height, 300);
        box.Center = new(0, twoRows ? height / 4 : 0, 0);
    }
}

/// <summary>Tucks the second row behind the first, and enlarges foods in two rows until they fill the platform.</summary>
public sealed class XJ_Cosmoport_Food_Compose_2 : XJ_Cosmoport_Food_Compose
{
    protected override float ScaleFor(float scale, int inRow, float platformWidth)
    {
        var width = _mf.MeshSize().x;
        if (scale <= 0 || width <= 0) return scale;

        // The foods grow until there is no room left for two more foods in the row.
        do scale *= 1.05f;
        while ((inRow + 2) * scale * width < platformWidth);
        return scale;
    }

    protected override float ExtraWidth(float row) => row;
    protected override void Enlarge(Transform slot, float scale) => slot.FirstBelow()?.ScaleFlat(scale);

    protected override Vector3 Offset(int item, bool inSecondRow, float foodHeight, float scale)
    {
        var pictureHeight = _mf?.Transform.LocalPosition.y ?? 0;
        var y = inSecondRow ? foodHeight / 2 : -scale * pictureHeight;
        return new(0, y, 10 * item);
    }
}
