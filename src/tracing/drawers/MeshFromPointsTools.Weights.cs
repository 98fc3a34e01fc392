using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

public static partial class MeshFromPointsTools
{
    /// <summary>Makes a flat mesh follow the bones of a skinned mesh in the same plane, and shows the flat mesh on a new object.</summary>
    public static void CopyWeights(Mesh m, SkinnedMeshRenderer exampleSMR)
    {
        var example = exampleSMR.SharedMesh!;
        var skin = new FlatSkin(example);
        m.BindPoses = example.BindPoses;
        m.BoneWeights = Array.ConvertAll(m.Vertices, vertex => skin.WeightAt(vertex));
        // The object has had this name since older builds.
        var shown = new SceneObject("test skmr").AddComponent<SkinnedMeshRenderer>();
        shown.Bones = [.. exampleSMR.Bones];
        shown.SharedMesh = m;
        shown.SharedMaterial = exampleSMR.SharedMaterial;
    }

    /// <summary>Whether a point lies strictly inside a triangle that is wound clockwise.</summary>
    public static bool PointInTriangle2(Vector2 p, Vector2 a, Vector2 b, Vector2 c) =>
        MySide(p, a, b) && MySide(p, b, c) && MySide(p, c, a);

    /// <summary>Whether a point lies strictly to the right of the way from a to b.</summary>
    public static bool MySide(Vector2 p, Vector2 a, Vector2 b) => (p.y - a.y) * (b.x - a.x) < (p.x - a.x) * (b.y - a.y);

    public static float Range(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <summary>The area, from the lengths of the sides.</summary>
    public static float TriangleSquare(float l1, float l2, float l3)
    {
        var s = (l1 + l2 + l3) / 2;
        return MathF.Sqrt(MathF.Max(0, s * (s - l1) * (s - l2) * (s - l3)));
    }

    public static float TriangleSquare(Vector2 p1, Vector2 p2, Vector2 p3) => TriangleSquare(Range(p1, p2), Range(p2, p3), Range(p3, p1));

    /// <summary>The weight of each corner at a point within the triangle, calculated from areas.</summary>
    public static Vector3 InterpolateTriangle(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 o) =>
        new Vector3(TriangleSquare(p2, p3, o), TriangleSquare(p1, p3, o), TriangleSquare(p1, p2, o)) / TriangleSquare(p1, p2, p3);
}
