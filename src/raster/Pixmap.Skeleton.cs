using System.Numerics;

namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    // The eight neighbours of a pixel are the bits of a byte, in their order around the pixel. Row 0 is the northern edge of the map.
    private const int West = 128, SouthWest = 64, South = 32, SouthEast = 16, East = 8, NorthEast = 4, North = 2, NorthWest = 1;

    /// <summary>
    /// Thins the shape of the pixels that satisfy the predicate to lines one pixel wide. The result is 1 on the lines and 0 elsewhere.
    /// With trim, the corners of staircases are removed too.
    /// The iterations take turns at removing a layer from the south-east and from the north-west of the shape. An iteration that finds
    /// nothing to remove is the last, even if there are pixels left to remove on the opposite side.
    /// A negative max_iterations means no limit.
    /// </summary>
    public Pixmap<byte> Skeleton(Predicate<T> predicate, bool trim = true, int max_iterations = -1)
    {
        var mask = Convert(v => predicate(v) ? (byte)1 : (byte)0);
        var next = mask.Copy();
        var candidates = Enumerable.Range(0, mask.count).Where(i => mask.pixels[i] == 1).ToList();

        var thinner = true;
        for (var i = 0; thinner && (max_iterations < 0 || i < max_iterations); i++)
        {
            thinner = Thin(mask, next, candidates, i % 2 == 0);
            next.pixels.CopyTo(mask.pixels, 0);
            candidates.RemoveAll(c => mask.pixels[c] == 0);
        }
        // Trimming reads the same map that it changes. So when one corner is gone, a corner beside it may be needed and stays.
        if (trim) mask.Apply((x, y, v) => v == 1 && IsRedundant(Neighbours(mask, x, y)) ? (byte)0 : v);
        return mask;
    }

    /// <summary>
    /// Clears pixels in next, while mask stays as it was before this pass. Of a small group that would disappear, one pixel is kept.
    /// </summary>
    private static bool Thin(Pixmap<byte> mask, Pixmap<byte> next, List<int> candidates, bool even)
    {
        var thinner = false;
        // The loop runs backwards, so of a group that would disappear, the first pixel is kept, for old scenes.
        for (var k = candidates.Count - 1; k >= 0; k--)
        {
            mask.ToPoint(candidates[k], out var x, out var y);
            if (!IsEdge(Neighbours(mask, x, y), even)) continue;
            var isOnlyOneLeft = Neighbours(next, x, y) == 0;
            if (isOnlyOneLeft) continue;
            next[x, y] = 0;
            thinner = true;
        }
        return thinner;
    }

    /// <summary>
    /// Tells whether a pixel lies at the border of its group, and the group stays connected without the pixel. Even passes look at the
    /// south-eastern border, and odd passes at the north-western border.
    /// </summary>
    private static bool IsEdge(byte around, bool even)
    {
        // Counts the runs of neighbours around the pixel. Each run has one end, where a set bit is followed by a clear bit.
        var turned = around << 1 | around >> 7;
        var runs = BitOperations.PopCount((uint)(byte)(turned & ~around));
        // A pixel with one neighbour is the end of a line, and a pixel with more than six neighbours lies inside the shape. Both are kept.
        if (BitOperations.PopCount(around) is < 2 or > 6 || runs != 1) return false;
        var border = even ? South | East : North | West;
        var opposite = even ? North | West : South | East;
        // The south-eastern pass removes pixels without a southern or without an eastern neighbour. It also removes north-western corners,
        // which have neither a northern nor a western neighbour.
        var isAtBorder = !Has(around, border);
        var isOppositeCorner = (around & opposite) == 0;
        return isAtBorder || isOppositeCorner;
    }

    /// <summary>
    /// Tells whether a pixel is the corner of a staircase. Such a pixel has a neighbour above or below it and a neighbour beside it, and
    /// these two touch diagonally without the pixel. A third neighbour may touch one of the two.
    /// </summary>
    private static bool IsRedundant(byte around) => around is
        (North | East) or (North | East | NorthWest) or (North | East | SouthEast) or
        (South | East) or (South | East | NorthEast) or (South | East | SouthWest) or
        (South | West) or (South | West | NorthWest) or (South | West | SouthEast) or
        (North | West) or (North | West | NorthEast) or (North | West | SouthWest);

    private static bool Has(byte around, int directions) => (around & directions) == directions;

    private static byte Neighbours(Pixmap<byte> mask, int x, int y) => (byte)(
        mask.Get(x - 1, y, 0) << 7 | mask.Get(x - 1, y + 1, 0) << 6 | mask.Get(x, y + 1, 0) << 5 | mask.Get(x + 1, y + 1, 0) << 4 |
        mask.Get(x + 1, y, 0) << 3 | mask.Get(x + 1, y - 1, 0) << 2 | mask.Get(x, y - 1, 0) << 1 | mask.Get(x - 1, y - 1, 0));
}
