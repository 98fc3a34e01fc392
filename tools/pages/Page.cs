using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Colouring;

namespace Kelvo.Pages;

/// <summary>What the colouring needs of a tracing: its distance fields, and the map on which paint is counted.</summary>
public sealed class Page(Texture tracing)
{
    private const float LevelsPerTexel = 12, BrushRadius = 0.055f;
    private const int CellSide = 24, PathRowsApart = 5, PointRowsApart = 3, Paths = 3;

    private readonly Pixmap<Color32> pixels = (Pixmap<Color32>)tracing;

    /// <summary>A texel for each unit. Red and green are the shape, blue the lines; opaque, so that nothing is lost on the GPU.</summary>
    public Texture Fields()
    {
        Pixmap<float> Field(Predicate<Color32> inside) =>
            pixels.Convert(p => inside(p) ? 1f : 0).SignedDistanceField(v => v > 0.5f, 1f / Tracing.Scale, Tracing.Scale);
        static byte Level(float distance) => (byte)Math.Clamp(128 - distance / Tracing.Scale * LevelsPerTexel, 0, 255);
        var shape = Field(p => p.a > 127);
        var lines = Field(p => p.a > 127 && p.r > 127);

        // The paint ends under the outline, and the lines grow by as much as their soft edge takes from them.
        return shape.Convert((i, d) => new Color32(Level(d + 4), Level(d + 4), Level(lines.pixels[i] - 1))).ToTexture(mipmap: false);
    }

    public ContourMetadata Metadata()
    {
        var inside = new Pixmap<bool>(pixels.w / CellSide, pixels.h / CellSide);
        inside.Fill((x, y) => pixels[x * CellSide + CellSide / 2, y * CellSide + CellSide / 2].a > 127);
        List<Vector2i> cells = [.. Enumerable.Range(0, inside.count).Where(i => inside.pixels[i]).Select(i => inside.ToPoint(i))];
        var way = Serpentine(cells, PathRowsApart).Select(MiddleOf).ToList();
        return new()
        {
            TotalCount = cells.Count,
            TotalWeight = cells.Count,
            AverageRadius = BrushRadius,
            RefMap = new(inside.Convert((x, y, _) => Reference(inside, Nearest(x, y)))),
            Points = [.. Serpentine(cells, PointRowsApart).Select(cell => new ContourPoint(cell.x, cell.y, 1))],
            PaintPaths = [.. way.Chunk(way.Count / Paths + 1).Select(part => new PaintPath([.. part], looped: false))],
        };

        Vector2 MiddleOf(Vector2i cell) => new((cell.x + 0.5f) / inside.w, (cell.y + 0.5f) / inside.h);
        Vector2i Nearest(int x, int y) => cells.MinBy(cell => (cell - new Vector2i(x, y)).sqrMagnitude);
    }

    /// <summary>Paint on a cell counts for its neighbours too, so that thin gaps between strokes are forgiven.</summary>
    private static int Reference(Pixmap<bool> inside, Vector2i cell)
    {
        var reference = inside.ToIndex(cell);
        for (var n = 0; n < ContourRefMap.Neighbours.Length; n++)
        {
            var way = ContourRefMap.Neighbours[n];
            if (inside.Get(cell.x + way.x, cell.y + way.y, false)) reference |= (int)(ContourRefMap.BIT_NB0 >> n);
        }
        return reference;
    }

    /// <summary>To and fro from the top down, without gaps at the turns.</summary>
    private static IEnumerable<Vector2i> Serpentine(List<Vector2i> cells, int rowsApart)
    {
        var rows = cells.GroupBy(cell => cell.y).Reverse().Where((_, i) => i % rowsApart == rowsApart / 2);
        Vector2i? last = null;
        foreach (var cell in rows.SelectMany((row, i) => i % 2 == 0 ? row : row.Reverse()))
        {
            var from = last ?? cell;
            var steps = (cell - from).abs.max;
            for (var i = 1; i < steps; i++) yield return Vector2.Lerp(from, cell, (float)i / steps);
            yield return cell;
            last = cell;
        }
    }
}
