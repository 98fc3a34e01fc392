using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>A mesh of thick round lines in flat colours. Later lines lie on top of earlier lines.</summary>
/// <param name="allPoints">Roughly how many points all lines have together. The mesh reserves room for them at once, because letting its
/// lists grow is slow.</param>
internal sealed class GlassMesh(int allPoints)
{
    private const int DiscCorners = 28;

    /// <summary>A rough average. A disc has 140 vertices, but most points of a line are slight bends and need only 19.</summary>
    private const int VerticesPerPoint = 32;

    /// <summary>A rough average too. Both averages only decide how much room the lists reserve.</summary>
    private const int IndicesPerVertex = 2;

    /// <summary>
    /// The angle at each corner of a disc. Bends up to this angle look as round with a single wedge as with a whole disc.
    /// </summary>
    private const float SlightBend = 360f / DiscCorners;

    /// <summary>Edges fade out over this width, so that they are smooth without antialiasing.</summary>
    private const float Fringe = 2.5f;

    private static readonly Vector2[] Spokes =
    [
        .. from i in Enumerable.Range(0, DiscCorners)
           let angle = i * MathF.Tau / DiscCorners
           select new Vector2(MathF.Sin(angle), MathF.Cos(angle))
    ];

    private readonly List<Vector2> dotsOfAllLines = [];
    private readonly List<Vector3> vertices = new(allPoints * VerticesPerPoint);
    private readonly List<Color> colors = new(allPoints * VerticesPerPoint);
    private readonly List<int> triangles = new(allPoints * VerticesPerPoint * IndicesPerVertex);

    public void Line(Vector2[] points, float radius, Color color, Vector2 shift = default)
    {
        for (var i = 0; i < points.Length; i++)
        {
            var at = points[i] + shift;
            var isLast = i == points.Length - 1;
            var fromPrevious = i == 0 ? default : points[i] - points[i - 1];
            var toNext = isLast ? default : points[i + 1] - points[i];
            var isSlightBend = i > 0 && !isLast && Vector2.Angle(fromPrevious, toNext) <= SlightBend;
            if (isSlightBend) Wedge(at, Across(fromPrevious), Across(toNext), radius, color);
            else Disc(at, radius, color);
            if (isLast) break;
            var next = at + toNext;
            var side = Across(toNext) * radius;
            Fan([at - side, at + side, next + side, next - side], color);
            Soften(at + side, next + side, side.Normalized, side.Normalized, color);
            Soften(at - side, next - side, -side.Normalized, -side.Normalized, color);
        }
    }

    public void Dots(Vector2[] points, float spacing, float radius, Color color)
    {
        var toNextDot = 0f;
        for (var i = 1; i < points.Length; i++)
        {
            var length = Vector2.Distance(points[i - 1], points[i]);
            for (; toNextDot < length; toNextDot += spacing)
            {
                var at = Vector2.Lerp(points[i - 1], points[i], toNextDot / length);
                // An earlier line that meets this line may already have a dot here.
                if (dotsOfAllLines.Exists(dot => Vector2.Distance(dot, at) < spacing * 0.7f)) continue;
                dotsOfAllLines.Add(at);
                Disc(at, radius, color);
            }
            toNextDot -= length;
        }
    }

    public Mesh ToMesh() => new("glass") { Vertices = [.. vertices], Colors = [.. colors], Triangles = [.. triangles] };

    private static Vector2 Across(Vector2 way) => new Vector2(-way.y, way.x).Normalized;

    /// <summary>Fills the gap on the outer side of a bend.</summary>
    private void Wedge(Vector2 at, Vector2 before, Vector2 after, float radius, Color color)
    {
        var turnsLeft = before.x * after.y > before.y * after.x;
        if (turnsLeft)
        {
            // Both vectors point to the left of the line, but a left turn opens its gap on the right.
            before = -before;
            after = -after;
        }
        Fan([at, at + before * radius, at + after * radius], color);
        Soften(at + before * radius, at + after * radius, before, after, color);
    }

    private void Disc(Vector2 centre, float radius, Color color)
    {
        Fan([.. Spokes.Select(spoke => centre + spoke * radius)], color);
        foreach (var (a, b) in Spokes.Zip(Spokes.Skip(1).Append(Spokes[0]))) Soften(centre + a * radius, centre + b * radius, a, b, color);
    }

    /// <summary>Adds a strip outside an edge, in which the colour fades out.</summary>
    private void Soften(Vector2 from, Vector2 to, Vector2 outAtFrom, Vector2 outAtTo, Color color)
    {
        Fan([from, to, to + outAtTo * Fringe, from + outAtFrom * Fringe], color);
        // The last two corners of the strip are its outer corners.
        colors[^1] = color with { a = 0 };
        colors[^2] = colors[^1];
    }

    private void Fan(ReadOnlySpan<Vector2> corners, Color color)
    {
        var first = vertices.Count;
        foreach (var corner in corners)
        {
            vertices.Add(corner);
            colors.Add(color);
        }
        for (var i = 2; i < corners.Length; i++) triangles.AddRange([first, first + i - 1, first + i]);
    }
}
