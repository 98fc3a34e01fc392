using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// Makes meshes of whole strokes and letters. Each part of a stroke becomes a band with a round cap at both ends, so the joints between the
/// parts look round.
/// </summary>
public static partial class MeshGenerator
{
    /// <summary>The distance between the points that are sampled on a stroke.</summary>
    public const float step = 15;

    /// <summary><paramref name="width"/> is half the width of the band.</summary>
    public static Mesh GetCurveMesh(Curve curve, float width) => RoundedMesh(curve.parts, width);

    /// <summary><paramref name="width"/> is half the width of the band.</summary>
    public static Mesh GetCharacterMesh(Character character, float width) => RoundedMesh(PartsOf(character), width);

    /// <summary>Makes a single ribbon. <paramref name="width"/> is half the width of the ribbon.</summary>
    public static Mesh GetCurveMesh2(Curve curve, float width) => LineMesh(curve.parts, 2 * width);

    /// <summary>
    /// Makes a single ribbon, which also fills the way from the end of each stroke to the start of the next. <paramref name="width"/> is
    /// the full width of the ribbon, and not half of it as in <see cref="GetCurveMesh2"/>.
    /// </summary>
    public static Mesh GetCharacterMesh2(Character character, float width) => LineMesh(PartsOf(character), width);

    /// <summary><paramref name="width"/> is the full width of the band.</summary>
    public static Mesh GetTiledMesh(Curve curve, float width, float tileLength, int accuracy) =>
        GenerateTiledMeshFromPoints(width, tileLength, accuracy, Samples(curve.parts, step));

    /// <summary><paramref name="width"/> is the full width of the band.</summary>
    public static Mesh GetTiledMesh(Character character, float width, float tileLength, int accuracy) =>
        GenerateTiledMeshFromPoints(width, tileLength, accuracy, Samples(PartsOf(character), step));

    /// <summary>
    /// Makes a band for each list of points, with <paramref name="accuracy"/> vertices in each row. The texture of each band continues
    /// where the band before it ended.
    /// </summary>
    public static Mesh GenerateTiledMeshFromPoints(float width, float tileLength, int accuracy, Vector2[][] bands)
    {
        var vertices = new List<Vector3>();
        var triangles = new List<int>();
        var uvs = new List<Vector2>();
        var currentUV = 0f;
        foreach (var points in bands)
        {
            triangles.AddRange(GetRoundedCurveTriangles(points, vertices.Count, addStart: true, addEnd: true, accuracy));
            vertices.AddRange(GetRoundedCurveVertices(points, addStart: true, addEnd: true, width / 2, accuracy));
            uvs.AddRange(GetRoundedCurveUVs(points, addStart: true, addEnd: true, width / 2, tileLength, accuracy, ref currentUV));
        }
        return GetMeshByParameters([.. vertices], [.. triangles], [.. uvs]);
    }

    /// <summary>The material draws a soft edge on meshes that have <see cref="EdgeOffsets"/>.</summary>
    public static Material GetColorMaterial(Color color)
    {
        var material = new Material("Calligraphy/Color_Depth") { Color = color };
        material.EnableKeyword("SOFT_EDGE");
        return material;
    }

    public static Mesh GetMeshByParameters(Vector3[] vertices, int[] triangles, Vector2[]? uv = null, Vector2[]? uv2 = null)
    {
        var mesh = new Mesh { Vertices = vertices };
        if (uv != null) mesh.Uv = uv;
        if (uv2 != null) mesh.Uv2 = uv2;
        mesh.Triangles = triangles;
        return mesh;
    }

    /// <summary>The holder owns the mesh, so the mesh is freed when the holder is destroyed.</summary>
    internal static void Show(SceneObject holder, Mesh mesh, Material material)
    {
        holder.GetOrAddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(holder, "mesh", mesh);
        holder.GetOrAddComponent<MeshRenderer>().SharedMaterial = material;
    }

    internal static Vector2[][] Samples(IEnumerable<CurvePart> parts, float distance) =>
        [.. parts.Select(part => BezierMath.GetPathByStepArray(part, distance))];

    private static IEnumerable<CurvePart> PartsOf(Character character) => character.curves.SelectMany(curve => curve.parts);

    private static Mesh LineMesh(IEnumerable<CurvePart> parts, float width) => MeshFromPointsTools.GenerateMeshFromLine(
        [.. Samples(parts, step).SelectMany(points => points)], width, MeshFromPointsTools.pointsPerRound);

    private static Mesh RoundedMesh(IEnumerable<CurvePart> parts, float halfWidth)
    {
        var vertices = new List<Vector3>();
        var triangles = new List<int>();
        var offsets = new List<Vector2>();
        foreach (var points in Samples(parts, step))
        {
            triangles.AddRange(GetRoundedCurveTriangles(points, vertices.Count, addStart: true, addEnd: true));
            vertices.AddRange(GetRoundedCurveVertices(points, addStart: true, addEnd: true, halfWidth));
            EdgeOffsets.AddBand(offsets, vertices, points, halfWidth);
        }
        var mesh = GetMeshByParameters([.. vertices], [.. triangles]);
        mesh.SetUv(EdgeOffsets.Channel, offsets);
        return mesh;
    }
}
