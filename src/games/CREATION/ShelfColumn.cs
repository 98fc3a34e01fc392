using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// An endless column of shelves. A shelf that leaves the view at one end of the column is moved to the other end.
/// </summary>
public sealed class ShelfColumn : Script
{
    /// <summary>The first shelf moves to the bottom when the column has risen by one shelf, less this distance.</summary>
    private const float Lead = 75;

    /// <summary>
    /// In the scene, each shelf lies this much farther back than the shelf above it. Shelves that move keep to this order.
    /// </summary>
    private const float DepthStep = 25;

    /// <summary>Items may be at most this far in front of their shelf.</summary>
    private const float FarthestItems = 320;

    /// <summary>
    /// How far <see cref="MoveShelves"/> moves the shelves and their items. The two numbers come from older builds. Their difference is too
    /// small to be seen.
    /// </summary>
    private const float ShelfShift = 160, ItemShift = 159.9f;

    private List<Transform> shelves = [];
    private float startY, spacing;

    /// <summary>How many shelves have moved from the top to the bottom. A shelf that moves to the top lowers this number by 1.</summary>
    private int movedDown;

    public Transform Top => shelves[0];

    /// <summary>The distance between two shelves in the units of the column's position, which the column's scale does not change.</summary>
    private float Step => spacing * Transform.LocalScale.y;

    protected override void OnWake()
    {
        shelves = [.. Transform.Children];
        startY = Transform.LocalPosition.y;
        if (shelves.Count > 1) spacing = Top.LocalPosition.y - shelves[1].LocalPosition.y;
    }

    /// <summary>
    /// Returns how far the column must move so that the view goes down by this many shelves and then shows only whole shelves.
    /// </summary>
    public float DistanceTo(int shelf)
    {
        if (Step == 0) return 0;
        var moved = Transform.LocalPosition.y - startY;
        return (MathF.Round(moved / Step) + shelf) * Step - moved;
    }

    /// <summary>Moves the column, but not its touch area. Returns true if a shelf was moved from one end to the other.</summary>
    public bool Scroll(float dy)
    {
        if (Step == 0) return false;
        // Each part of the way moves at most one shelf to the other end. A part that is longer than a shelf would leave a gap.
        var parts = Math.Max((int)MathF.Ceiling(MathF.Abs(dy / Step)), 1);
        var hasMoved = false;
        for (var i = 0; i < parts; i++) hasMoved |= ScrollPart(dy / parts);
        return hasMoved;
    }

    private bool ScrollPart(float dy)
    {
        GetComponent<BoxCollider>()?.Center -= new Vector3(0, dy / Transform.LocalScale.y, 0);
        Transform.LocalPosition += new Vector3(0, dy, 0);
        // Here the column is measured from the height 0 and not from startY, for old scenes.
        var y = Transform.LocalPosition.y;
        if (y >= HeightOfMove(movedDown + 1)) TopToBottom();
        else if (y < HeightOfMove(movedDown)) BottomToTop();
        else return false;
        return true;
    }

    /// <summary>
    /// The height of the column at which a shelf moves to the bottom on the way up, and back to the top on the way down. With the scale 1
    /// and shelves that are 230 apart, shelf 1 moves at the height 155, shelf 2 at 385 and shelf 3 at 615.
    /// </summary>
    private float HeightOfMove(int shelf) => (spacing * shelf - Lead) * Transform.LocalScale.y;

    private void TopToBottom()
    {
        var moved = Top;
        var neighbour = shelves[^1];
        shelves.Remove(moved);
        shelves.Add(moved);
        movedDown++;
        PutBeside(moved, neighbour, down: 1);
    }

    private void BottomToTop()
    {
        var moved = shelves[^1];
        var neighbour = Top;
        shelves.Remove(moved);
        shelves.Insert(0, moved);
        movedDown--;
        PutBeside(moved, neighbour, down: -1);
    }

    /// <summary>Puts a shelf below its neighbour if down is 1, and above its neighbour if down is -1.</summary>
    private void PutBeside(Transform moved, Transform neighbour, int down)
    {
        var beside = neighbour.LocalPosition;
        // The same step is added to the depth of the shelf and subtracted from the depth of its items. So the items of all shelves have the
        // same depth in the world.
        var step = DepthStep * down;
        moved.LocalPosition = new(moved.LocalPosition.x, beside.y - spacing * down, beside.z + step);
        if (ItemsOf(moved) is not { } items || ItemsOf(neighbour) is not { } itemsBeside) return;
        items.LocalPosition = items.LocalPosition with { z = itemsBeside.LocalPosition.z - step };
        // After many moves, the items are behind their shelves or too far in front of them.
        var areBehindShelf = items.LocalPosition.z > 0;
        var areTooFarInFront = items.LocalPosition.z < -FarthestItems;
        if (areBehindShelf) MoveShelves(back: 1);
        if (areTooFarInFront) MoveShelves(back: -1);
    }

    /// <summary>
    /// Moves all shelves away from the camera if back is 1, and towards the camera if back is -1. Their items are moved the opposite way,
    /// so that they stay where they are.
    /// </summary>
    private void MoveShelves(int back)
    {
        foreach (var shelf in shelves)
        {
            if (ItemsOf(shelf) is not { } items) continue;
            items.LocalPosition -= new Vector3(0, 0, ItemShift * back);
            shelf.LocalPosition += new Vector3(0, 0, ShelfShift * back);
        }
    }

    /// <summary>Returns the third child of a shelf, which is the parent of the shelf's items.</summary>
    private static Transform? ItemsOf(Transform shelf) => shelf.Descend(2);
}
