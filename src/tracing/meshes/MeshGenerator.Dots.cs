using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

public static partial class MeshGenerator
{
    /// <summary>A group with a textured quad for each dot of the stroke.</summary>
    public static SceneObject GetSquareTexturedDotSceneObject(
        Curve curve, float halfWidth, float dotLength, float spaceLength, Vector3i[]? indents, int curveNumber)
    {
        var group = new SceneObject($"Curve {curveNumber}");
        var material = new Material("Calligraphy/TexturedDot");
        var number = 0;
        for (var i = 0; i < curve.parts.Length; i++)
            SetCurvePartTexturedDotPart(
                halfWidth, GetIndent(indents, curveNumber, i), ref number, i == 0, curve.parts[i], group.Transform, material, dotLength,
                spaceLength);
        return group;
    }

    /// <summary>A group with a short round band for each dot. <paramref name="width"/> is half the width of a band.</summary>
    public static SceneObject GetRoundUntexturedDotSceneObject(
        Curve curve, float width, float length, float spaceLength, Vector3i[]? indents, int curveNumber)
    {
        var group = new SceneObject($"Curve {curveNumber}");
        var material = new Material("Calligraphy/UntexturedDot");
        var number = 0;
        for (var i = 0; i < curve.parts.Length; i++)
            SetCurvePartUntexturedDots(width, length, spaceLength, GetIndent(indents, curveNumber, i), halfRoundVerticesCount, ref number,
                i == 0, curve.parts[i], group, material);
        return group;
    }

    public static void SetCurvePartTexturedDotPart(float halfWidth, float indent, ref int partIndex, bool firstPartInCurve, CurvePart part,
        Transform parent, Material material, float dotLength, float spaceLength)
    {
        foreach (var piece in DotPieces(part, firstPartInCurve, round: false, indent, halfWidth, dotLength, spaceLength))
        {
            var dot = CreateDotPart(parent, PlaceholderFor(piece, halfWidth), [new(0, 1), new(1, 1), new(1, 0), new(0, 0)],
                GetUv2ForMesh(partIndex, count: 4), [0, 1, 2, 0, 2, 3], material);
            dot.Name = $"Dot {partIndex}";
            // BackgroundGenerator later replaces the mesh by an upright rectangle. This rotation lays that rectangle along the stroke.
            dot.Transform.LocalRotation = UpAlong(piece[^1] - piece[0]);
            partIndex++;
        }
    }

    public static void SetCurvePartUntexturedDots(float halfWidth, float dotLength, float spaceLength, float indent,
        int halfRoundVerticesCount, ref int partIndex, bool firstPart, CurvePart part, SceneObject parent, Material material)
    {
        foreach (var piece in DotPieces(part, firstPart, round: true, indent, halfWidth, dotLength, spaceLength))
        {
            var vertices = GetRoundedCurveVertices(piece, addStart: true, addEnd: true, halfWidth);
            // A dot has a half circle at each end, and two vertices for each point.
            var uv2 = GetUv2ForMesh(partIndex, 2 * (halfRoundVerticesCount + piece.Count));
            var triangles = GetRoundedCurveTriangles(piece, currentVertCount: 0, addStart: true, addEnd: true);
            var dot = CreateDotPart(parent.Transform, vertices, uv: null, uv2, triangles, material);
            dot.Name = $"Dot {partIndex}";
            partIndex++;
        }
    }

    public static SceneObject CreateDotPart(Transform parent, Vector3[] vertices, Vector2[]? uv, Vector2[]? uv2, int[] triangles,
        Material material)
    {
        var dot = DrawingOrder.NewLayer("Dot", parent, depth: 0);
        // VerticesCenter moves the vertices to the origin, and the object's position moves them back.
        dot.Transform.LocalPosition = VerticesCenter(vertices);
        Show(dot, GetMeshByParameters(vertices, triangles, uv, uv2), material);
        return dot;
    }

    /// <summary>Moves the vertices so that the centre of their box lies at the origin, and returns where that centre was.</summary>
    public static Vector2 VerticesCenter(Vector3[] vertices)
    {
        var low = (Vector2)vertices.Aggregate(Vector3.Min);
        var high = (Vector2)vertices.Aggregate(Vector3.Max);
        var centre = (low + high) / 2;
        for (var i = 0; i < vertices.Length; i++) vertices[i] -= (Vector3)centre;
        return centre;
    }

    /// <summary>Gives every vertex of a dot the number of the dot.</summary>
    public static Vector2[] GetUv2ForMesh(int index, int count) => [.. Enumerable.Repeat(new Vector2(index, 0), count)];

    public static Vector2[] GetUvForDotMesh(IReadOnlyList<Vector2> points)
    {
        var lengths = BezierMath.CountStepLengths(points);
        var shares = lengths.Select(length => Mathf.InverseLerp(0, lengths[^1], length));
        return [.. shares.SelectMany(u => (Vector2[])[new(u, 1), new(u, 0)])];
    }

    /// <summary>The turn that lays an object's y axis along a direction.</summary>
    internal static Quaternion UpAlong(Vector2 way) => Quaternion.Euler(new(0, 0, MathF.Atan2(-way.x, way.y) * Mathf.Rad2Deg));

    /// <summary>
    /// The corners of a dot's first mesh. BackgroundGenerator replaces that mesh before the dot is drawn, and only the centre of the
    /// corners is kept, as the dot's place.
    /// </summary>
    private static Vector3[] PlaceholderFor(List<Vector2> piece, float halfWidth)
    {
        var a = piece[0];
        var b = piece[^1];
        var side = LeftOf((b - a).Normalized) * halfWidth;
        return [a + side, b + side, b - side, a - side];
    }

    private static IEnumerable<List<Vector2>> DotPieces(
        CurvePart part, bool first, bool round, float indent, float halfWidth, float dotLength, float spaceLength)
    {
        var points = BezierMath.GetPathByStep(part, step);
        var lengths = BezierMath.CountStepLengths(points);
        InitDotParameters(first, lengths, out var starts, out var ends, round, indent, halfWidth, dotLength, spaceLength);
        return starts.Zip(ends, (from, to) => GetPartPoints(points, lengths, from, to));
    }
}
