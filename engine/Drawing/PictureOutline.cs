/*
 * Turns a picture's alpha into a closed outline. Of samples the picture into a grid of opaque
 * cells, Largest numbers the connected parts, Walk follows the outer edge of the biggest, and
 * Simplify drops points that hardly change the shape. Holes and smaller parts leave no trace in
 * the result.
 */
namespace Kelvo.Engine;

/// <summary>Walks around the largest opaque part of a picture and keeps the points that matter.</summary>
internal static class PictureOutline
{
    private const int LargestSide = 256;
    private const int MostPoints = 48;

    /// <summary>Counter-clockwise, 0 to 1 across the texture.</summary>
    public static Vector2[] Of(Texture texture)
    {
        // The longer side shrinks to 256 cells, so 1024 by 512 becomes 256 by 128. Smaller
        // pictures keep their size.
        var scale = MathF.Min(1, (float)LargestSide / Math.Max(texture.Width, texture.Height));
        int width = Math.Max(1, (int)(texture.Width * scale)), height = Math.Max(1, (int)(texture.Height * scale));
        // A cell is 0 when clear, -1 when opaque but not yet numbered, and afterwards the number
        // of its part.
        var parts = new int[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (texture.Pixels[(int)((y + 0.5f) / height * texture.Height) * texture.Width + (int)((x + 0.5f) / width * texture.Width)].a > 127)
                    parts[y * width + x] = -1;
        if (Largest(parts, width, out var part) is not (>= 0 and var start)) return [];
        var path = Walk(parts, width, height, part, start);
        // The corners of a one-pixel staircase at 45 degrees lie about 0.71 from its line, so 0.75
        // already straightens it. Each further round simplifies the full path again.
        var tolerance = 0.75f;
        List<Vector2> kept;
        do kept = Simplify(path, tolerance);
        while (kept.Count > MostPoints && (tolerance *= 1.5f) < LargestSide);
        return [.. kept.Select(p => new Vector2(p.x / width, p.y / height))];
    }

    /// <summary>Numbers the connected parts; answers the first pixel of the largest, or −1.</summary>
    private static int Largest(int[] parts, int width, out int part)
    {
        int number = 0, most = 0, first = -1;
        part = 0;
        Stack<int> open = [];
        for (var i = 0; i < parts.Length; i++)
        {
            if (parts[i] != -1) continue;
            var size = 0;
            number++;
            Take(i);
            while (open.TryPop(out var at))
            {
                size++;
                if (at % width > 0) Take(at - 1);
                if (at % width < width - 1) Take(at + 1);
                if (at >= width) Take(at - width);
                if (at + width < parts.Length) Take(at + width);
            }
            // The scan runs row by row, so i is the lowest index in its part, which Walk needs. Of
            // equally large parts the first wins.
            if (size > most) (most, first, part) = (size, i, number);
        }
        return first;

        void Take(int at)
        {
            if (parts[at] != -1) return;
            parts[at] = number;
            open.Push(at);
        }
    }

    /// <summary>Along the edges between pixels with the part on the left, from the lower left corner of its first pixel.</summary>
    private static List<Vector2> Walk(int[] parts, int width, int height, int part, int start)
    {
        int x = start % width, y = start / width, startX = x, startY = y;
        int dx = 1, dy = 0;
        List<Vector2> path = [];
        // Nothing of the part lies below or directly left of the first cell, so the way returns to
        // the starting corner only when the outline is closed.
        do
        {
            path.Add(new(x, y));
            (x, y) = (x + dx, y + dy);
            // The two pixels ahead, left and right of the way.
            var left = Inside(x + (dx - dy - 1) / 2, y + (dy + dx - 1) / 2);
            var right = Inside(x + (dx + dy - 1) / 2, y + (dy - dx - 1) / 2);
            // The left cell decides first, so cells that touch only at a corner stay apart, as in
            // Largest. A lone cell yields its four corners.
            if (!left) (dx, dy) = (-dy, dx);
            else if (right) (dx, dy) = (dy, -dx);
        }
        while ((x, y) != (startX, startY));
        return path;

        bool Inside(int px, int py) => (uint)px < (uint)width && (uint)py < (uint)height && parts[py * width + px] == part;
    }

    private static List<Vector2> Simplify(List<Vector2> path, float tolerance)
    {
        // The path is closed, so the point farthest from the first splits it into two open
        // stretches.
        var far = 0;
        for (var i = 1; i < path.Count; i++)
            if ((path[i] - path[0]).SqrMagnitude > (path[far] - path[0]).SqrMagnitude) far = i;
        List<Vector2> kept = [path[0]];
        Keep(0, far);
        kept.Add(path[far]);
        Keep(far, path.Count);
        return kept;

        void Keep(int from, int to)
        {
            // An end of path.Count wraps to point 0, which closes the second stretch.
            Vector2 a = path[from], b = path[to % path.Count];
            var (most, at) = (tolerance, -1);
            for (var i = from + 1; i < to; i++)
                if (Distance(path[i], a, b) is var d && d > most) (most, at) = (d, i);
            if (at < 0) return;
            Keep(from, at);
            kept.Add(path[at]);
            Keep(at, to);
        }
    }

    private static float Distance(Vector2 p, Vector2 a, Vector2 b)
    {
        var way = b - a;
        // The clamp measures to the stretch itself, not to its endless line. Equal ends would
        // divide by zero, so the share is then 0.
        var share = way.SqrMagnitude == 0 ? 0 : Mathf.Clamp01(Vector2.Dot(p - a, way) / way.SqrMagnitude);
        return (p - a - way * share).Magnitude;
    }
}
