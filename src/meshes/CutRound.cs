using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Keeps one round hole under the finger in a rectangular mesh. The mesh is centred, and its object stands at the origin, unscaled.
/// </summary>
public sealed class CutRound : Script
{
    // The vertices are stored in four quarters. Each quarter has 91 points of the hole, one degree apart, and then a corner of the
    // rectangle.
    private const int Corner = 91, Quarter = 92;

    private static readonly Vector2[] CornerSigns = [new(1, 1), new(-1, 1), new(-1, -1), new(1, -1)];
    private static readonly int[] Triangles =
    [
        .. from quarter in Enumerable.Range(0, 4)
           from k in Enumerable.Range(0, 90)
           from index in (int[])[k, k + 1, Corner]
           select Vertex(quarter, index),
        // One triangle for each side of the rectangle: right, upper, lower and left. It joins two corners to the nearest point of the hole.
        Vertex(0, 0), Vertex(0, Corner), Vertex(3, Corner),
        Vertex(0, Corner), Vertex(0, 90), Vertex(1, Corner),
        Vertex(3, 0), Vertex(3, Corner), Vertex(2, Corner),
        Vertex(2, Corner), Vertex(1, Corner), Vertex(1, 90),
    ];

    public float R = 200;

    private readonly Vector3[] vertices = new Vector3[4 * Quarter];
    private readonly Vector2[] uv = new Vector2[4 * Quarter];
    private Mesh? mesh;
    private Vector2 half;

    // OnMouseDownMT and OnMouseDragMT are called only while InputMT runs.
    protected override void OnStart() => InputMT.Run();

    private void OnMouseDownMT() => RoundCut(Finger.Point);
    private void OnMouseDragMT() => RoundCut(Finger.Point);

    private static int Vertex(int quarter, int index) => quarter * Quarter + index;

    private void RoundCut(Vector2 center)
    {
        if (GetComponent<MeshFilter>()?.Mesh is not { } shown) return;
        // The object may show another mesh than at the cut before.
        if (shown != mesh)
        {
            mesh = OwnedAssets.Keep(SceneObject, "cut mesh", shown);
            half = shown.Bounds.extents;
        }
        for (var i = 0; i < vertices.Length; i++)
        {
            var (quarter, step) = Math.DivRem(i, Quarter);
            var (sin, cos) = MathF.SinCos((90 * quarter + step) * Mathf.Deg2Rad);
            var point = step == Corner ? half.Mul(CornerSigns[quarter]) : center + new Vector2(cos, sin) * R;
            // When the hole reaches over the edge of the rectangle, its points are moved back to the edge.
            point = Vector2.Min(Vector2.Max(point, -half), half);
            vertices[i] = point;
            uv[i] = (point + half).Div(half * 2);
        }
        mesh.SetVertices(vertices);
        mesh.SetTriangles(Triangles);
        mesh.SetUv(0, uv);
    }
}
