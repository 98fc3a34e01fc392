using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Calculates bone weights for any point of a flat skinned mesh.</summary>
public sealed class FlatSkin(Mesh example)
{
    private static readonly (int bone, float weight)[] FourEmpty = new (int, float)[4];

    private readonly int[] exampleTria = example.Triangles;
    private readonly Vector3[] exampleVert = example.Vertices;
    private readonly BoneWeight[] exampleBW = example.BoneWeights;
    private int lastTriaIndex = -1;

    /// <summary>Gives the bone weights at a point. A point outside the mesh has none.</summary>
    public BoneWeight WeightAt(Vector2 point)
    {
        // Points that are asked for one after the other mostly lie in the same triangle, so the last triangle is tried first.
        if (lastTriaIndex < 0 || !Contains(lastTriaIndex, point)) lastTriaIndex = GetTriangleIndex(point);
        if (lastTriaIndex < 0) return default;
        var firstCorner = 3 * lastTriaIndex;
        var shares = BarInterpolateTriangle(firstCorner, point);
        return InterpolateBW(lastTriaIndex, shares);
    }

    /// <summary>The result is −1 when no triangle contains the point.</summary>
    public int GetTriangleIndex(Vector2 point) => Enumerable.Range(0, exampleTria.Length / 3).FirstOrDefault(i => Contains(i, point), -1);

    /// <summary>
    /// Gives the barycentric coordinates of a point in a triangle. The triangle's first corner is exampleTria[startIndex].
    /// </summary>
    public Vector3 BarInterpolateTriangle(int startIndex, Vector2 o)
    {
        var p1 = Corner(startIndex);
        var p2 = Corner(startIndex + 1);
        var p3 = Corner(startIndex + 2);
        var det = (p1.x - p3.x) * (p2.y - p3.y) + (p2.x - p3.x) * (p3.y - p1.y);
        var f1 = ((o.x - p3.x) * (p2.y - p3.y) + (p3.x - p2.x) * (o.y - p3.y)) / det;
        var f2 = ((o.x - p3.x) * (p3.y - p1.y) + (p1.x - p3.x) * (o.y - p3.y)) / det;
        return new(f1, f2, 1 - f1 - f2);
    }

    /// <summary>Blends the corners' weights and keeps the four strongest bones, which add up to 1.</summary>
    public BoneWeight InterpolateBW(int triangleNumber, Vector3 shares)
    {
        var pulls = Enumerable.Range(0, 3)
            .SelectMany(corner => BonesOf(exampleBW[exampleTria[3 * triangleNumber + corner]], shares[corner]));
        var bones = pulls.GroupBy(pull => pull.bone).Select(same => (bone: same.Key, weight: same.Sum(pull => pull.weight)));
        var strongest = bones.OrderByDescending(pull => pull.weight).Concat(FourEmpty).Take(4).ToArray();
        var sum = strongest.Sum(pull => pull.weight);
        // If no bone has any weight, there are no shares to calculate, and the first bone moves the point alone.
        if (sum <= 0) return new(strongest[0].bone, 1);
        float Share(int i) => strongest[i].weight / sum;
        return new(strongest[0].bone, Share(0), strongest[1].bone, Share(1), strongest[2].bone, Share(2), strongest[3].bone, Share(3));
    }

    /// <summary>
    /// Gives the bones of a vertex. The list always has bone0, so that each vertex has a bone. The bones after it are listed until one has
    /// no weight.
    /// </summary>
    private static IEnumerable<(int bone, float weight)> BonesOf(BoneWeight w, float share) =>
        new (int bone, float weight)[] { (w.bone0, w.weight0), (w.bone1, w.weight1), (w.bone2, w.weight2), (w.bone3, w.weight3) }
            .TakeWhile((pull, slot) => slot == 0 || pull.weight != 0).Select(pull => (pull.bone, pull.weight * share));

    private Vector2 Corner(int index) => exampleVert[exampleTria[index]];

    private bool Contains(int triangle, Vector2 point) =>
        MeshFromPointsTools.PointInTriangle2(point, Corner(3 * triangle), Corner(3 * triangle + 1), Corner(3 * triangle + 2));
}
