using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Builds one mesh out of thick strokes with round ends. Each point of an outline has a transparent twin a little further out, so the
/// colour fades softly at the edge.
/// </summary>
internal sealed class StrokeMesh
{
    /// <summary>The distance from a point of an outline to its transparent twin.</summary>
    private const float SoftEdge = 2.5f;

    /// <summary>A line has a sharp corner where its direction changes by more degrees than this.</summary>
    private const float SharpTurn = 20;

    /// <summary>The number of steps in which an outline goes round the end of a stroke.</summary>
    private const int CapSteps = 14;

    private readonly List<Vector3> vertices = [];
    private readonly List<Color> colors = [];
    private readonly List<int> triangles = [];

    /// <summary>
    /// Splits a line at its sharp corners into several strokes. Strokes have round ends, so the corners become round as well.
    /// </summary>
    public void Add(Vector2[] line, float width, Color color)
    {
        var start = 0;
        for (var i = 1; i < line.Length; i++)
        {
            var endsStroke = i == line.Length - 1 || Vector2.Angle(line[i] - line[i - 1], line[i + 1] - line[i]) > SharpTurn;
            if (!endsStroke) continue;
            AddSmooth(line.AsSpan(start..(i + 1)), width / 2, color);
            start = i;
        }
    }

    public Mesh ToMesh(string name) => new(name) { Vertices = [.. vertices], Colors = [.. colors], Triangles = [.. triangles] };

    /// <summary>The outline runs along the right side, round the end, back along the left side and round the start.</summary>
    private void AddSmooth(ReadOnlySpan<Vector2> line, float radius, Color color)
    {
        const float quarter = MathF.PI / 2, step = MathF.PI / CapSteps;
        var first = vertices.Count;
        var last = line.Length - 1;
        for (var i = 0; i <= last; i++) AddRim(line[i], Heading(line, i) - quarter, radius, color);
        for (var i = 1; i < CapSteps; i++) AddRim(line[last], Heading(line, last) - quarter + i * step, radius, color);
        for (var i = last; i >= 0; i--) AddRim(line[i], Heading(line, i) + quarter, radius, color);
        for (var i = 1; i < CapSteps; i++) AddRim(line[0], Heading(line, 0) + quarter + i * step, radius, color);

        var count = (vertices.Count - first) / 2;
        // The points 0 to last lie on the right side. The round end has CapSteps - 1 points. Then the outline goes back along the left
        // side, from the end of the line to its start.
        var leftOfEnd = last + CapSteps;
        var leftOfStart = leftOfEnd + last;
        for (var i = 0; i < last; i++) AddQuad(i, i + 1, leftOfStart - i - 1, leftOfStart - i);
        // Each round end is a fan of triangles.
        for (var i = last + 1; i < leftOfEnd; i++) AddTriangle(Inner(last), Inner(i), Inner(i + 1));
        for (var i = leftOfStart + 1; i < count; i++) AddTriangle(Inner(leftOfStart), Inner(i), Inner((i + 1) % count));
        for (var i = 0; i < count; i++) AddEdge(Inner(i), Inner((i + 1) % count));

        // Each point of the outline has two vertices. The transparent twin is the second.
        int Inner(int index) => first + 2 * index;

        void AddQuad(int a, int b, int c, int d)
        {
            AddTriangle(Inner(a), Inner(b), Inner(c));
            AddTriangle(Inner(a), Inner(c), Inner(d));
        }
    }

    private static float Heading(ReadOnlySpan<Vector2> line, int index)
    {
        var way = line[Math.Min(index + 1, line.Length - 1)] - line[Math.Max(index - 1, 0)];
        return MathF.Atan2(way.y, way.x);
    }

    private void AddRim(Vector2 centre, float angle, float radius, Color color)
    {
        var outward = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        vertices.Add(centre + outward * radius);
        vertices.Add(centre + outward * (radius + SoftEdge));
        colors.Add(color);
        colors.Add(color.WithAlpha(0));
    }

    /// <summary>Fills the soft edge between two points of the outline and their transparent twins.</summary>
    private void AddEdge(int from, int to)
    {
        AddTriangle(from, from + 1, to);
        AddTriangle(to, from + 1, to + 1);
    }

    /// <summary>Takes the corners counterclockwise. Meshes need them clockwise, so two corners change places.</summary>
    private void AddTriangle(int a, int b, int c) => triangles.AddRange(a, c, b);
}
