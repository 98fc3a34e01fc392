using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

// The vertices of a band are those of the start cap, then a row from left to right for each point, then those of the end cap. Triangles are
// wound clockwise.
public static partial class MeshGenerator
{
    public const int halfRoundVerticesCount = 11;

    /// <summary>Counts the indices of a cap, three for each triangle.</summary>
    public const int halfRoundTrianglesCount = 27;

    /// <summary>The angle between two neighbouring vertices of a cap.</summary>
    private const float SliceDegrees = 18;

    public static Vector3[] GetRoundedCurveVertices(IReadOnlyList<Vector2> points, bool addStart, bool addEnd, float halfWidth,
        int accuracy = 2)
    {
        var vertices = new Vector3[accuracy * points.Count + Caps(addStart, addEnd) * halfRoundVerticesCount];
        var next = addStart ? halfRoundVerticesCount : 0;
        if (addStart) SetHalfRoundVertices(0, points, vertices, start: true, halfWidth);
        for (var i = 0; i < points.Count; i++) GetPointsOnSides(points, i, vertices, ref next, halfWidth, accuracy);
        if (addEnd) SetHalfRoundVertices(next, points, vertices, start: false, halfWidth);
        return vertices;
    }

    /// <summary>
    /// Gives the triangles of a band. The band's first vertex has the index <paramref name="currentVertCount"/>, because this many vertices
    /// come before it. A band with a texture has <paramref name="accuracy"/> vertices in each row. For a plain band, accuracy is null, and
    /// each row has two vertices.
    /// </summary>
    public static int[] GetRoundedCurveTriangles(
        IReadOnlyList<Vector2> points, int currentVertCount, bool addStart, bool addEnd, int? accuracy = null)
    {
        var triangles = new int[6 * ((accuracy ?? 2) - 1) * (points.Count - 1) + Caps(addStart, addEnd) * halfRoundTrianglesCount];
        var next = 0;
        if (addStart) SetHalfRoundTriangles(triangles, ref next, ref currentVertCount);
        SetTrianglesFromPoints(
            points, triangles, currentVerticleIndex: ref currentVertCount, currentTriangleIndex: ref next, accuracy);
        if (addEnd) SetHalfRoundTriangles(triangles, ref next, ref currentVertCount);
        return triangles;
    }

    /// <summary>u counts the tiles along the band, and v runs from 0 at the band's left side to 1 at its right side.</summary>
    public static Vector2[] GetRoundedCurveUVs(
        IReadOnlyList<Vector2> points, bool addStart, bool addEnd, float halfWidth, float tileLength, int accuracy, ref float currentUV)
    {
        var uvs = new Vector2[accuracy * points.Count + Caps(addStart, addEnd) * halfRoundVerticesCount];
        var next = addStart ? halfRoundVerticesCount : 0;
        if (addStart) SetHalfRoundUVs(0, uvs, start: true, 2 * halfWidth / tileLength, currentUV);
        for (var i = 0; i < points.Count; i++, next += accuracy)
        {
            if (i > 0) currentUV += GetLength(points, i) / tileLength;
            SetRowUVs(uvs.AsSpan(next, accuracy), currentUV);
        }
        if (addEnd) SetHalfRoundUVs(next, uvs, start: false, 2 * halfWidth / tileLength, currentUV);
        return uvs;
    }

    public static void SetHalfRoundVertices(int startIndex, IReadOnlyList<Vector2> points, Span<Vector3> vertices, bool start,
        float halfWidth)
    {
        var tip = start ? 0 : points.Count - 1;
        var onwards = GetDirection(points, tip);
        var outwards = start ? -onwards : onwards;
        SetCap(vertices[startIndex..], points[tip], outwards, halfWidth);
    }

    /// <summary><paramref name="xMult"/> is the full width of the band, counted in tiles.</summary>
    public static void SetHalfRoundUVs(int startIndex, Span<Vector2> uvs, bool start, float xMult, float currentUV)
    {
        // These are places in a band of the width 1: x leads along the band, and y to its left side.
        var left = new Vector2(0, 0.5f);
        var right = new Vector2(0, -0.5f);
        // The vertices of a cap go clockwise: around the start of the band from right to left, and around its end from left to right.
        var firstPlace = start ? right : left;
        for (var i = 0; i < halfRoundVerticesCount; i++)
        {
            var place = RotateV2Clock(firstPlace, SliceDegrees * i);
            uvs[startIndex + i] = new(currentUV + xMult * place.x, 0.5f - place.y);
        }
    }

    public static void SetHalfRoundTriangles(Span<int> triangles, ref int currentTrianglesIndex, ref int currentVerticesIndex)
    {
        var last = currentVerticesIndex + halfRoundVerticesCount - 1;
        for (var v = currentVerticesIndex; v < last - 1; v++) Put(triangles, ref currentTrianglesIndex, v, v + 1, last);
        currentVerticesIndex += halfRoundVerticesCount;
    }

    public static void SetTrianglesFromPoints(
        IReadOnlyList<Vector2> points, Span<int> triangles, ref int currentVerticleIndex, ref int currentTriangleIndex,
        int? accuracy = null)
    {
        for (var i = 0; i < points.Count - 1; i++)
        {
            var left = currentVerticleIndex + i * (accuracy ?? 2);
            // Old letters expect that a plain band is divided along other diagonals than a band with a texture. In sharp bends, this
            // changes the outline a little.
            if (accuracy is { } across) JoinRows(triangles, ref currentTriangleIndex, left, across);
            else Put(triangles, ref currentTriangleIndex, left, left + 2, left + 3, left, left + 3, left + 1);
        }
        currentVerticleIndex += points.Count * (accuracy ?? 2);
    }

    public static void GetPointsOnSides(IReadOnlyList<Vector2> points, int index, out Vector2 left, out Vector2 right, float halfWidth)
    {
        var side = LeftOf(GetDirection(points, index)) * halfWidth;
        left = points[index] + side;
        right = points[index] - side;
    }

    public static void GetPointsOnSides(
        IReadOnlyList<Vector2> points, int index, Span<Vector3> verts, ref int vertIndex, float halfWidth, int accuracy)
    {
        GetPointsOnSides(points, index, out var left, out var right, halfWidth);
        for (var j = 0; j < accuracy; j++) verts[vertIndex + j] = ClampV2(left, right, (float)j / (accuracy - 1));
        vertIndex += accuracy;
    }

    public static Vector2 GetDirection(IReadOnlyList<Vector2> points, int n) =>
        (points[Math.Min(n + 1, points.Count - 1)] - points[Math.Max(n - 1, 0)]).Normalized;

    /// <summary>
    /// Gives the distance from the previous point. The first point has none, so it gets the distance to the second point.
    /// </summary>
    public static float GetLength(IReadOnlyList<Vector2> points, int n)
    {
        var end = Math.Max(n, 1);
        return Range(points[end - 1], points[end]);
    }

    public static float Range(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    public static Vector2 RotateV2Clock(Vector2 p, float angle) => RotateV2(p, -angle);

    public static Vector2 RotateV2(Vector2 p, float angle) => p.Turned(angle);

    /// <summary>Interpolates; despite the name, the factor is not clamped.</summary>
    public static Vector2 ClampV2(Vector2 from, Vector2 to, float value) => Vector2.LerpUnclamped(from, to, value);

    internal static void SetCap(Span<Vector3> vertices, Vector2 centre, Vector2 outwards, float halfWidth)
    {
        for (var i = 0; i < halfRoundVerticesCount; i++)
            vertices[i] = centre + RotateV2Clock(LeftOf(outwards) * halfWidth, SliceDegrees * i);
    }

    internal static void SetRowUVs(Span<Vector2> row, float u)
    {
        for (var j = 0; j < row.Length; j++) row[j] = new(u, (float)j / (row.Length - 1));
    }

    internal static void JoinRows(Span<int> triangles, ref int next, int row, int across)
    {
        for (var v = row; v < row + across - 1; v++) Put(triangles, ref next, v, v + across, v + 1, v + 1, v + across, v + across + 1);
    }

    private static Vector2 LeftOf(Vector2 direction) => new(-direction.y, direction.x);

    private static int Caps(bool addStart, bool addEnd) => (addStart ? 1 : 0) + (addEnd ? 1 : 0);

    private static void Put(Span<int> triangles, ref int next, params ReadOnlySpan<int> indices)
    {
        indices.CopyTo(triangles[next..]);
        next += indices.Length;
    }
}
