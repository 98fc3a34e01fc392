using System.Collections;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Fills and visits regions of pixels that touch along their sides.</summary>
public partial class Pixmap<T>
{
    /// <summary>Fills the region around (sx, sy) whose pixels equal the pixel at (sx, sy).</summary>
    public void FloodFill(int sx, int sy, T replacement, Func<T, T, bool> equal)
    {
        if (!Holds(sx, sy)) return;
        var target = this[sx, sy];
        // Old callers expect that nothing is filled if the values are equal in either order. The fill would never end if a replaced pixel
        // were equal to the target.
        if (equal(target, replacement) || equal(replacement, target)) return;

        var open = new Stack<Vector2i>();
        open.Push(new(sx, sy));
        while (open.TryPop(out var p))
        {
            var row = p.y * w;
            var first = p.x;
            while (first > 0 && equal(pixels[first - 1 + row], target)) first--;
            var inRunBefore = false;
            var inRunAfter = false;
            for (var x = first; x < w && equal(pixels[x + row], target); x++)
            {
                pixels[x + row] = replacement;
                if (p.y > 0) Meet(x, p.y - 1, ref inRunBefore);
                if (p.y < h - 1) Meet(x, p.y + 1, ref inRunAfter);
            }
        }

        // Pushes only the first pixel of each run in a neighbouring row, because the loop above will fill the whole run from there.
        void Meet(int x, int y, ref bool inRun)
        {
            var matches = equal(pixels[x + y * w], target);
            if (matches && !inRun) open.Push(new(x, y));
            inRun = matches;
        }
    }

    /// <summary>Visits the region of pixels that <paramref name="evaluate"/> accepts. It must accept each pixel only once.</summary>
    public void FloodScan(int sx, int sy, Func<int, int, bool> evaluate) =>
        FloodScanner.FloodScan(sx, sy, 0, 0, w - 1, h - 1, evaluate);

    /// <summary>Visits the region of pixels that satisfy the predicate.</summary>
    public void FloodScan(int sx, int sy, Predicate<T> predicate)
    {
        if (!Holds(sx, sy)) return;
        var accepted = new BitArray(count);
        FloodScan(sx, sy, (x, y) =>
        {
            var i = x + y * w;
            if (accepted[i] || !predicate(pixels[i])) return false;
            accepted[i] = true;
            return true;
        });
    }
}
