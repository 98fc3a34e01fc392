using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>An endless column of shelves: one that leaves at one end comes back at the other. Child 2 of a shelf holds its items.</summary>
public sealed class ShelfColumn(Transform column)
{
    private const float Lead = 75, DepthStep = 25, DeepestLayer = -320, ShelfShift = 160, LayerShift = 159.9f;

    private readonly List<Transform> listOfPolkas = [.. column.Children];
    private int countOfTeleport = 1;

    public Transform Top => listOfPolkas[0];

    /// <summary>Moves the column but not its touch area. True when a shelf has changed ends.</summary>
    public bool Scroll(float dy)
    {
        if (listOfPolkas.Count < 2) return false;
        var spacing = Top.LocalPosition.y - listOfPolkas[1].LocalPosition.y;
        // Only one shelf changes ends in a frame, so a longer jump would leave a gap.
        dy = Math.Clamp(dy, -MathF.Abs(spacing), MathF.Abs(spacing));
        column.GetComponent<BoxCollider>()?.Center -= new Vector3(0, dy, 0);
        column.LocalPosition += new Vector3(0, dy, 0);
        var y = column.LocalPosition.y + Lead;
        var way = y >= spacing * countOfTeleport ? 1 : y < spacing * (countOfTeleport - 1) ? -1 : 0;
        if (way != 0) Recycle(way, spacing);
        return way != 0;
    }

    private void Recycle(int way, float spacing)
    {
        countOfTeleport += way;
        var (moved, neighbour) = way > 0 ? (Top, listOfPolkas[^1]) : (listOfPolkas[^1], Top);
        listOfPolkas.Remove(moved);
        listOfPolkas.Insert(way > 0 ? listOfPolkas.Count : 0, moved);
        moved.LocalPosition = neighbour.LocalPosition with { x = moved.LocalPosition.x } + new Vector3(0, -spacing, DepthStep) * way;
        if (moved.Descend(2) is not { } layer || neighbour.Descend(2) is not { } beside) return;
        layer.LocalPosition = layer.LocalPosition with { z = beside.LocalPosition.z - DepthStep * way };
        if (layer.LocalPosition.z is > 0 or < DeepestLayer) ShiftDepths(MathF.Sign(layer.LocalPosition.z));
    }

    private void ShiftDepths(int way)
    {
        foreach (var shelf in listOfPolkas)
        {
            if (shelf.Descend(2) is not { } layer) continue;
            layer.LocalPosition -= new Vector3(0, 0, LayerShift * way);
            shelf.LocalPosition += new Vector3(0, 0, ShelfShift * way);
        }
    }
}
