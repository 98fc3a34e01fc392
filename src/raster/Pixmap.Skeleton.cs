using System.Numerics;

namespace Kelvo.Legacy.ToolKit;

public partial class Pixmap<T>
{
    // A pixel's neighbours, as bits in the order in which they stand around it. Row 0 is the northern one.
    private const int West = 128, South = 32, East = 8, North = 2;

    /// <summary>
    /// Thins the shape of the pixels that fit to lines one pixel wide: 1 on them, 0 elsewhere. Trimming removes the corners of staircases.
    /// Each iteration takes one layer off one side, and the first that finds nothing there is the last, whatever the other side has left.
    /// A negative limit means no limit.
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
        if (trim) mask.Apply((x, y, v) => v == 1 && IsRedundant(Neighbours(mask, x, y)) ? (byte)0 : v);
        return mask;
    }

    /// <summary>
    /// Tests against the mask as it was, but never clears the last pixel of a group. Going backwards makes this the group's first pixel.
    /// </summary>
    private static bool Thin(Pixmap<byte> mask, Pixmap<byte> next, List<int> candidates, bool even)
    {
        var thinner = false;
        for (var k = candidates.Count - 1; k >= 0; k--)
        {
            mask.ToPoint(candidates[k], out var x, out var y);
            if (!IsEdge(Neighbours(mask, x, y), even) || Neighbours(next, x, y) == 0) continue;
            next[x, y] = 0;
            thinner = true;
        }
        return thinner;
    }

    /// <summary>
    /// A pixel at the border of its group, without which the group still hangs together. Even passes take the lower right border, odd ones
    /// the upper left.
    /// </summary>
    private static bool IsEdge(byte around, bool even)
    {
        // Around the pixel, each run of neighbours has one end.
        var turned = around << 1 | around >> 7;
        var runs = BitOperations.PopCount((uint)(byte)(turned & ~around));
        if (BitOperations.PopCount(around) is < 2 or > 6 || runs != 1) return false;
        return even
            ? !Has(around, East | North | South) && !Has(around, East | South | West)
            : !Has(around, East | North | West) && !Has(around, North | South | West);
    }

    /// <summary>A corner between two arms that still touch diagonally without it.</summary>
    private static bool IsRedundant(byte around) => around is 10 or 11 or 26 or 40 or 44 or 104 or 130 or 134 or 160 or 161 or 176 or 194;

    private static bool Has(byte around, int all) => (around & all) == all;

    private static byte Neighbours(Pixmap<byte> mask, int x, int y) => (byte)(
        mask.Get(x - 1, y, 0) << 7 | mask.Get(x - 1, y + 1, 0) << 6 | mask.Get(x, y + 1, 0) << 5 | mask.Get(x + 1, y + 1, 0) << 4 |
        mask.Get(x + 1, y, 0) << 3 | mask.Get(x + 1, y - 1, 0) << 2 | mask.Get(x, y - 1, 0) << 1 | mask.Get(x - 1, y - 1, 0));
}
