using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Grows a tiled band point by point in the caller's lists. Each point adds a row of vertices across the band, and the argument "accuracy"
/// is the number of vertices in a row. The end cap must be removed before the next row is added.
/// </summary>
public static class TiledMeshRuntimeGenerator
{
    public const int HalfRoundVerticesCount = MeshGenerator.halfRoundVerticesCount;
    public const int HalfRoundTrianglesCount = MeshGenerator.halfRoundTrianglesCount;

    public static void AddStartRound(
        Vector2[] points, List<Vector3> vert, List<Vector2> uv, List<int> tria, float width, float tileLength, float currentUV)
    {
        SetHalfRoundTriangles(tria, vert.Count);
        SetHalfRoundVertices(points, vert, start: true, width / 2);
        SetHalfRoundUVs(uv, start: true, width / tileLength, currentUV);
    }

    /// <summary>
    /// Adds the first row of vertices. Triangles and tiles begin with the second row, so <paramref name="tria"/> and
    /// <paramref name="tileLength"/> are not used.
    /// </summary>
    public static void AddStartLine(
        Vector2[] points, List<Vector3> vert, List<Vector2> uv, List<int> tria, int accuracy, float width, float tileLength,
        float currentUV)
    {
        AddVertLine(points, 0, vert, width / 2, accuracy);
        MeshGenerator.SetRowUVs(Grow(uv, accuracy), currentUV);
    }

    public static void AddLine(Vector2[] points, int index, List<Vector3> vert, List<Vector2> uv, List<int> tria, int accuracy, float width,
        float tileLength, ref float currentUV)
    {
        SetTrianglesLine(tria, vert.Count - accuracy, accuracy);
        AddVertLine(points, index, vert, width / 2, accuracy);
        AddUVLine(points, index, uv, tileLength, accuracy, ref currentUV);
    }

    public static void AddEndRound(
        Vector2[] points, int index, List<Vector3> vert, List<Vector2> uv, List<int> tria, float width, float tileLength, float currentUV)
    {
        SetHalfRoundTriangles(tria, vert.Count);
        SetHalfRoundVertices(points, index, vert, width / 2);
        SetHalfRoundUVs(uv, start: false, width / tileLength, currentUV);
    }

    public static void RemoveLastHalfRound(List<Vector3> vert, List<Vector2> uv, List<int> tria) =>
        RemoveLastPart(vert, uv, tria, vert.Count - HalfRoundVerticesCount, tria.Count - HalfRoundTrianglesCount);

    /// <summary>Cuts the lists back to these lengths.</summary>
    public static void RemoveLastPart(List<Vector3> vert, List<Vector2> uv, List<int> tria, int vCount, int tCount)
    {
        MeshFromPointsTools.RemoveLastPart(vert, tria, vCount, tCount);
        CollectionsMarshal.SetCount(uv, vCount);
    }

    public static void AddVertLine(Vector2[] points, int index, List<Vector3> verts, float halfWidth, int accuracy)
    {
        var next = 0;
        MeshGenerator.GetPointsOnSides(points, index, Grow(verts, accuracy), ref next, halfWidth, accuracy);
    }

    public static void AddUVLine(Vector2[] points, int index, List<Vector2> uv, float tileLength, int accuracy, ref float currentUV)
    {
        currentUV += MeshGenerator.GetLength(points, index) / tileLength;
        MeshGenerator.SetRowUVs(Grow(uv, accuracy), currentUV);
    }

    public static void SetTrianglesLine(List<int> triangles, int currentVerticleIndex, int accuracy)
    {
        var next = 0;
        // A row has one gap less than vertices. Two triangles with three corners each join every gap to the next row.
        var cornerCount = 6 * (accuracy - 1);
        MeshGenerator.JoinRows(Grow(triangles, cornerCount), ref next, currentVerticleIndex, accuracy);
    }

    public static void SetHalfRoundVertices(Vector2[] curvePoints, List<Vector3> vertices, bool start, float halfWidth) =>
        MeshGenerator.SetHalfRoundVertices(0, curvePoints, Grow(vertices, HalfRoundVerticesCount), start, halfWidth);

    /// <summary>Adds an end cap around the point at <paramref name="index"/>.</summary>
    public static void SetHalfRoundVertices(Vector2[] curvePoints, int index, List<Vector3> vertices, float halfWidth) =>
        MeshGenerator.SetCap(Grow(vertices, HalfRoundVerticesCount), curvePoints[index], MeshGenerator.GetDirection(curvePoints, index),
            halfWidth);

    public static void SetHalfRoundUVs(List<Vector2> uv, bool start, float xMult, float currentUV) =>
        MeshGenerator.SetHalfRoundUVs(0, Grow(uv, HalfRoundVerticesCount), start, xMult, currentUV);

    public static void SetHalfRoundTriangles(List<int> triangles, int currentVerticesIndex)
    {
        var next = 0;
        MeshGenerator.SetHalfRoundTriangles(Grow(triangles, HalfRoundTrianglesCount), ref next, ref currentVerticesIndex);
    }

    /// <summary>Makes the mesh of a finished curve. <paramref name="step"/> is the distance between the sampled points.</summary>
    public static Mesh GetBackgroundMesh(Curve curve, float width, float step, float tileLength, int accuracy) =>
        MeshGenerator.GenerateTiledMeshFromPoints(width, tileLength, accuracy, MeshGenerator.Samples(curve.parts, step));

    /// <summary>Lengthens the list, and returns the new entries, which the caller must fill.</summary>
    private static Span<T> Grow<T>(List<T> list, int count)
    {
        CollectionsMarshal.SetCount(list, list.Count + count);
        return CollectionsMarshal.AsSpan(list)[^count..];
    }
}
