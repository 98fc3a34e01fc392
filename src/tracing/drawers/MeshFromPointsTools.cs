using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Builds a flat ribbon along points, with round ends and bends. The left and the right vertex at the end of the ribbon are called a
/// couple. After each step, the couple is the last two vertices of the list.
/// </summary>
public static partial class MeshFromPointsTools
{
    /// <summary>A half circle is divided into this many slices of 18 degrees.</summary>
    public const int pointsPerRound = 10;

    public const float oneDivPI = 0.31830987f;

    /// <summary>The cosine of 18 degrees, the angle of one slice.</summary>
    public const float oneTriangleCosValue = 0.95105654f;

    private const float OneTriangleSin = 0.309017f;

    /// <summary>The round end adds this many vertices between the two vertices of the last couple, and as many triangles.</summary>
    private const int EndCapVertices = pointsPerRound - 1;

    private static readonly List<Vector3> Vert = [];

    /// <summary>How far each vertex lies from the middle of the ribbon. The shader softens the edges with these values.</summary>
    private static readonly List<Vector2> Offsets = [];
    private static readonly List<int> Tria = [];

    /// <summary>The direction to the left of a step. A step without length gives (1, 0).</summary>
    public static Vector2 CountNormal(Vector2 p0, Vector2 p1)
    {
        var length = Vector2.Distance(p0, p1);
        return length > 0 ? new Vector2(p0.y - p1.y, p1.x - p0.x) / length : Vector2.Right;
    }

    /// <summary>
    /// Begins a ribbon in empty lists with a half circle of the vertices 0 to 10. <see cref="AddNextCouplePoints"/> must be called next.
    /// </summary>
    public static void AddFirstHalfRound(Vector2 p0, Vector2 p1, float halfWidth, List<Vector3> vertices, List<int> indices)
    {
        var left = CountNormal(p0, p1) * halfWidth;
        var side = -left;
        for (var k = 1; k < pointsPerRound; k++)
        {
            side = Clockwise(side, oneTriangleCosValue, OneTriangleSin);
            vertices.Add(p0 + side);
        }
        // The first couple ends the half circle.
        vertices.AddRange(p0 + left, p0 - left);
        // Nine triangles fill the half circle.
        for (var k = 1; k < pointsPerRound; k++) indices.AddRange(0, k, k + 1);
        AddHiddenTriangle(indices);
    }

    public static void AddNextCouplePoints(Vector2 p0, Vector2 p1, List<Vector3> vertices, List<int> indices)
    {
        var next = vertices.Count;
        var way = (Vector3)(p1 - p0);
        vertices.AddRange(vertices[^2] + way, vertices[^1] + way);
        indices.AddRange(next - 2, next, next + 1, next - 2, next + 1, next - 1);
    }

    public static void AddSegments(Vector2 p0, Vector2 p1, float width, List<Vector3> vertices, List<int> indices) =>
        AddSegments(p0, p1, width, width / 2, vertices, indices);

    /// <summary>
    /// Adds the bend at <paramref name="p0"/>, where the step to <paramref name="p1"/> begins. <paramref name="halfWidth"/> must be half of
    /// <paramref name="width"/>.
    /// </summary>
    public static void AddSegments(Vector2 p0, Vector2 p1, float width, float halfWidth, List<Vector3> vertices, List<int> indices)
    {
        var lastUp = vertices.Count - 2;
        var lastDown = vertices.Count - 1;
        var centre = vertices.Count;
        var oldNormal = (Vector2)(vertices[^2] - vertices[^1]) / width;
        var newNormal = CountNormal(p0, p1);
        var dot = Vector2.Dot(oldNormal, newNormal);
        var clockwise = oldNormal.x * newNormal.y < oldNormal.y * newNormal.x;
        var angle = Math.Acos(Math.Clamp(dot, -1, 1));
        // A half turn has pointsPerRound slices. A smaller bend gets as many of these slices as it takes to cover the bend.
        var slices = (int)(angle * pointsPerRound * oneDivPI + 1);
        var (sin, cos) = Math.SinCos((clockwise ? angle : -angle) / slices);

        // The middle of the bend lies on an edge of both steps, and rounding would leave single pixels open along that edge. So the slices
        // meet further inside the bend, where the steps overlap.
        var inwards = (oldNormal + newNormal).Normalized * (clockwise ? -halfWidth : halfWidth);
        vertices.Add(p0 + inwards / 2);
        var side = oldNormal * halfWidth;
        for (var i = 1; i <= slices; i++)
        {
            // The last couple is set exactly, so that rounding does not add up along the ribbon.
            side = i == slices ? newNormal * halfWidth : Clockwise(side, (float)cos, (float)sin);
            vertices.AddRange(p0 + side, p0 - side);
            AddCoupleTriangle(indices, ref lastUp, ref lastDown, centre, clockwise, vertices.Count);
        }
    }

    public static void AddCoupleTriangle(
        List<int> indices, ref int lastUpIndex, ref int lastDownIndex, int zeroIndex, bool rotateClock, int vertCount)
    {
        var up = vertCount - 2;
        var down = vertCount - 1;
        if (rotateClock) indices.AddRange(zeroIndex, lastUpIndex, up, zeroIndex, lastDownIndex, down);
        else indices.AddRange(zeroIndex, up, lastUpIndex, zeroIndex, down, lastDownIndex);
        lastUpIndex = up;
        lastDownIndex = down;
    }

    public static void AddLastHalfRound(Vector2 p0, List<Vector3> vertices, List<int> indices)
    {
        var first = vertices.Count;
        var side = (Vector2)vertices[^1] - p0;
        for (var k = 0; k < EndCapVertices; k++)
        {
            side = Clockwise(side, oneTriangleCosValue, -OneTriangleSin);
            vertices.Add(p0 + side);
            indices.AddRange(first - 2, first + k, first + k - 1);
        }
    }

    public static void RemoveLastHalfRound(List<Vector3> vertices, List<int> indices) =>
        RemoveLastPart(vertices, indices, vertices.Count - EndCapVertices, indices.Count - 3 * EndCapVertices);

    /// <summary>Cuts the lists back to these lengths.</summary>
    public static void RemoveLastPart(List<Vector3> vertices, List<int> indices, int vCount, int tCount)
    {
        CollectionsMarshal.SetCount(vertices, vCount);
        CollectionsMarshal.SetCount(indices, tCount);
    }

    /// <summary>Makes a whole ribbon through two or more points. The last argument only decides how much memory is reserved.</summary>
    public static Mesh GenerateMeshFromLine(ReadOnlySpan<Vector2> points, float width, float pointsPerRound)
    {
        // This is only an estimate. The list grows when it needs more room.
        Vert.EnsureCapacity((int)((pointsPerRound + 5) * points.Length + 25));
        var mesh = new Mesh();
        SetLine(mesh, points, width);
        return mesh;
    }

    /// <summary>Writes a whole ribbon into an existing mesh, without garbage.</summary>
    public static void SetLine(Mesh mesh, ReadOnlySpan<Vector2> points, float width)
    {
        Vert.Clear();
        Tria.Clear();
        Offsets.Clear();
        AddFirstHalfRound(points[0], points[1], width / 2, Vert, Tria);
        for (var i = 0; i < points.Length - 1; i++)
        {
            if (i > 0 && points[i] == points[i + 1]) AddStraightBend();
            else if (i > 0) AddSegments(points[i], points[i + 1], width, Vert, Tria);
            EdgeOffsets.AddMissing(Offsets, Vert, points[i], width / 2);
            AddNextCouplePoints(points[i], points[i + 1], Vert, Tria);
            EdgeOffsets.AddMissing(Offsets, Vert, points[i + 1], width / 2);
        }
        AddLastHalfRound(points[^1], Vert, Tria);
        EdgeOffsets.AddMissing(Offsets, Vert, points[^1], width / 2);
        Fill(mesh, Vert, Offsets, Tria);
    }

    internal static void Fill(Mesh mesh, List<Vector3> vertices, List<Vector2> offsets, List<int> indices)
    {
        // The old triangles are removed first, because they may use more vertices than there are now.
        mesh.SetTriangles(ReadOnlySpan<int>.Empty);
        mesh.SetVertices(vertices);
        mesh.SetUv(EdgeOffsets.Channel, offsets);
        mesh.SetTriangles(indices);
    }

    /// <summary>
    /// Every step but the first begins with a bend, for old code. A step without length has no direction, so its bend has 0 degrees: it
    /// repeats the last couple, and its triangles have no area.
    /// </summary>
    private static void AddStraightBend()
    {
        var next = Vert.Count;
        Vert.AddRange(Vert[^2], Vert[^1]);
        // The first triangle names a vertex twice, which also gives it no area.
        Tria.AddRange(next, next - 2, next, next, next - 1, next + 1);
    }

    /// <summary>
    /// This triangle follows the half circle, for old code. It lies inside the half circle and the first step, so it does not show. The
    /// first step brings the vertex 11.
    /// </summary>
    private static void AddHiddenTriangle(List<int> indices) => indices.AddRange(0, 10, 11);

    private static Vector2 Clockwise(Vector2 v, float cos, float sin) => new(v.x * cos + v.y * sin, v.y * cos - v.x * sin);
}
