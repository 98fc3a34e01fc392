using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// The places of one to ten foods in a mask whose children mark two rows of five windows. The second row stands above the first. Each row
/// of foods is centred.
/// </summary>
public sealed class FoodWindows
{
    public const int Most = 10, InRow = 5;

    private readonly int[] order;
    private readonly int count;
    private Transform[] windows;

    /// <summary>Half a step along a row, in the units of the windows' local positions.</summary>
    private readonly float halfPitch;

    /// <summary>The result is null when a mask has fewer than ten windows.</summary>
    /// <param name="equalRowsMask">A scene can have this second mask for 6, 8 or 10 foods, which stand in two equal rows.</param>
    public static FoodWindows? Of(SceneObject? mask, int count, SceneObject? equalRowsMask = null)
    {
        if (!mask || mask.Transform.ChildCount < Most) return null;
        var result = new FoodWindows(mask.Transform, count);
        var hasEqualRows = count > InRow && count % 2 == 0;
        if (!hasEqualRows || !equalRowsMask) return result;

        if (equalRowsMask.Transform.ChildCount < Most) return null;
        result.windows = result.InOrder(equalRowsMask.Transform);
        return result;
    }

    private FoodWindows(Transform mask, int foods)
    {
        var first = mask.GetChild(0);
        var next = mask.GetChild(1);
        var diagonalNeighbour = mask.GetChild(InRow + 1);

        // The scale of the first window counts instead of the mask's, for old scenes.
        halfPitch = first.LocalScale.x == 0 ? 0 : MathF.Abs((next.Position.x - first.Position.x) / first.LocalScale.x / 2);
        Cell = diagonalNeighbour.Position - first.Position;
        count = Math.Min(foods, Most);

        // The order in which the foods take the windows. Six foods take 0, 1, 2 in the first row and 5, 6, 7 in the second row. The windows
        // that are left come last.
        order = count switch
        {
            6 => [0, 1, 2, 5, 6, 7, 3, 4, 8, 9],
            7 => [0, 1, 2, 3, 5, 6, 7, 4, 8, 9],
            8 => [0, 1, 2, 3, 5, 6, 7, 8, 4, 9],
            _ => [.. Enumerable.Range(0, Most)],
        };
        windows = InOrder(mask);
    }

    /// <summary>The distances in the world between neighbouring windows of the first mask: x along a row, y from row to row.</summary>
    public Vector2 Cell { get; }

    /// <summary>The height in the world from the first row of windows to the second row, in the mask that the foods use.</summary>
    public float RowOffset => windows[Most - 1].Position.y - windows[0].Position.y;

    /// <summary>The window of the item with this index.</summary>
    public Transform this[int item] => windows[item];

    /// <summary>Which of a row's five windows an item takes.</summary>
    public int ColumnOf(int item) => order[item] % InRow;

    public Vector3 PlaceOf(int item)
    {
        // Each free window moves the row by half a step, so that the row is centred.
        var freeWindows = InRow - FoodsInRowOf(item);
        return windows[item].LocalPosition + Vector3.Right * (halfPitch * freeWindows);
    }

    private Transform[] InOrder(Transform mask) => [.. order.Select(mask.GetChild)];

    private int FoodsInRowOf(int item)
    {
        if (count <= InRow) return count;
        var firstRow = (count + 1) / 2;
        return item < firstRow ? firstRow : count - firstRow;
    }

    /// <summary>
    /// The scale at which a food just fits into so many cells, provided that it has the scale 1 now or the scale from an earlier layout. By
    /// default a food may be larger than its cell and overlap its neighbours. A food without a size keeps its scale.
    /// </summary>
    public float FitScale(Transform food, float cellsWide = 1.5f, float cellsHigh = 1.8f)
    {
        // A food that faces left has a negative scale, which would turn it upside down.
        var present = MathF.Abs(food.LocalScale.x);
        var size = FoodShapes.getBounds<Renderer>(food).Size;
        if (size.x <= 0 || size.y <= 0) return present;

        // In a mirrored mask, a distance is negative, and a negative scale would turn the foods upside down.
        var growth = MathF.Min(MathF.Abs(Cell.x) * cellsWide / size.x, MathF.Abs(Cell.y) * cellsHigh / size.y);
        return food.IsFlat() ? present * growth : growth;
    }
}
