namespace Kelvo.Engine;

/// <summary>Finds the edge of what can be seen in a picture, for colliders and cuts.</summary>
internal static class PictureOutline
{
    private const int MostPoints = 48;

    /// <summary>The picture is divided into a grid with at most this many columns and rows. Colliders need no finer outline.</summary>
    private const int MostCells = 128;

    /// <summary>Traces the largest shape in the picture. Its points lie between 0 and 1 across the picture.</summary>
    public static Vector2[] Trace(ReadOnlySpan<Color32> pixels, int width, int height)
    {
        var columns = Math.Min(width, MostCells);
        var rows = Math.Min(height, MostCells);
        var solid = SolidCells(pixels, width, height, columns, rows);
        var edge = LargestEdge(solid);
        if (edge.Count == 0) return [];
        List<Vector2> points;
        // The tolerance is counted in cells. It grows from round to round, until the outline has few enough points.
        var tolerance = 0.7f;
        do
        {
            points = Simplify(edge, tolerance);
            tolerance *= 1.4f;
        }
        while (points.Count > MostPoints);
        return [.. points.Select(p => new Vector2(p.x / columns, p.y / rows))];
    }

    private static bool[,] SolidCells(ReadOnlySpan<Color32> pixels, int width, int height, int columns, int rows)
    {
        var solid = new bool[columns, rows];
        for (var y = 0; y < rows; y++)
            for (var x = 0; x < columns; x++)
            {
                var pixelY = (int)((y + 0.5f) * height / rows);
                var pixelX = (int)((x + 0.5f) * width / columns);
                solid[x, y] = pixels[pixelY * width + pixelX].a >= 128;
            }
        return solid;
    }

    /// <summary>
    /// Returns the edge of the largest shape. Once the edge of a shape is known, its cells are cleared, so that no shape is found twice.
    /// </summary>
    private static List<Vector2> LargestEdge(bool[,] solid)
    {
        List<Vector2> best = [];
        var largest = 0f;
        for (var y = 0; y < solid.GetLength(1); y++)
            for (var x = 0; x < solid.GetLength(0); x++)
            {
                if (!solid[x, y]) continue;
                var edge = Walk(solid, x, y);
                Clear(solid, x, y);
                var area = Area(edge);
                if (area <= largest) continue;
                best = edge;
                largest = area;
            }
        return best;
    }

    /// <summary>Walks along the borders between cells from the shape's lowest cell, with the shape on the left hand.</summary>
    private static List<Vector2> Walk(bool[,] solid, int startX, int startY)
    {
        List<Vector2> edge = [];
        int x = startX, y = startY, dx = 1, dy = 0;
        do
        {
            edge.Add(new(x, y));
            x += dx;
            y += dy;
            // A solid cell ahead on the right makes the walk turn right. When no solid cell lies ahead at all, the walk turns left.
            if (IsSolidAhead(right: true)) (dx, dy) = (dy, -dx);
            else if (!IsSolidAhead(right: false)) (dx, dy) = (-dy, dx);
        }
        while (x != startX || y != startY);
        return edge;

        bool IsSolidAhead(bool right)
        {
            var sideX = right ? dy : -dy;
            var sideY = right ? -dx : dx;
            // The middle of the cell lies half a step ahead and half a step to the side.
            var middleX = x + 0.5f * dx + 0.5f * sideX;
            var middleY = y + 0.5f * dy + 0.5f * sideY;
            var cellX = (int)MathF.Floor(middleX);
            var cellY = (int)MathF.Floor(middleY);
            return cellX >= 0 && cellY >= 0 && cellX < solid.GetLength(0) && cellY < solid.GetLength(1) && solid[cellX, cellY];
        }
    }

    private static void Clear(bool[,] solid, int startX, int startY)
    {
        var open = new Stack<(int x, int y)>([(startX, startY)]);
        while (open.TryPop(out var at))
        {
            if (at.x < 0 || at.y < 0 || at.x >= solid.GetLength(0) || at.y >= solid.GetLength(1) || !solid[at.x, at.y]) continue;
            solid[at.x, at.y] = false;
            for (var dy = -1; dy <= 1; dy++)
                for (var dx = -1; dx <= 1; dx++) open.Push((at.x + dx, at.y + dy));
        }
    }

    private static float Area(List<Vector2> edge)
    {
        float sum = 0;
        for (var i = 0; i < edge.Count; i++)
        {
            var a = edge[i];
            var b = edge[(i + 1) % edge.Count];
            sum += a.x * b.y - a.y * b.x;
        }
        return sum / 2;
    }

    /// <summary>Leaves out points that lie nearly on the line between others.</summary>
    private static List<Vector2> Simplify(List<Vector2> edge, float tolerance)
    {
        // The edge is a ring, which is cut into two lines: at its first point, and at the point farthest from the first.
        var far = 0;
        for (var i = 1; i < edge.Count; i++)
            if (Vector2.Distance(edge[i], edge[0]) > Vector2.Distance(edge[far], edge[0])) far = i;
        List<Vector2> kept = [edge[0]];
        KeepBetween(0, far);
        kept.Add(edge[far]);
        KeepBetween(far, edge.Count);
        return kept;

        // Keeps the point farthest from the straight line between both ends, then does the same in both halves. When all points lie within
        // the tolerance, none is kept.
        void KeepBetween(int from, int to)
        {
            var start = edge[from];
            var way = edge[to % edge.Count] - start;
            var largest = tolerance;
            var farthest = -1;
            for (var i = from + 1; i < to; i++)
            {
                var p = edge[i] - start;
                var distance = MathF.Abs(p.x * way.y - p.y * way.x) / MathF.Max(way.Magnitude, 1e-6f);
                if (distance > largest)
                {
                    largest = distance;
                    farthest = i;
                }
            }
            if (farthest < 0) return;
            KeepBetween(from, farthest);
            kept.Add(edge[farthest]);
            KeepBetween(farthest, to);
        }
    }
}
