using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Divides a sauce layer into two or three parts. The parts are the children of the layer, and each part has a highlight of the same shape.
/// If the number of colours is neither 2 nor 3, the action never finishes.
/// </summary>
[AlsoNamed("DivideSauce")]
public sealed class WJ_SetSousCount : MachineAction
{
    /// <summary>The four corners of the whole sauce, and four more points where the parts meet.</summary>
    private static readonly Vector2[] Uv =
        [new(0, 1), new(1, 1), new(1, 0), new(0, 0), new(0.85f, 1), new(0.85f, 0), new(0, 0.5f), new(0.5f, 0.5f)];

    /// <summary>The triangles of each part, as indexes in <see cref="Uv"/>.</summary>
    private static readonly int[][] Halves = [[0, 1, 2], [3, 0, 2]];
    private static readonly int[][] Thirds = [[0, 7, 6, 0, 4, 7], [3, 6, 7, 3, 7, 5], [5, 7, 4, 5, 4, 1, 5, 1, 2]];

    /// <summary>Without a number, each child of the layer is a part.</summary>
    public Var<int> ColorCount = new();
    public Var<SceneObject?> Parent = new();

    public override void Enter()
    {
        if (Parent.Value?.Transform is not { } layer) return;
        var count = ColorCount.Or(layer.ChildCount);
        if (count is not (2 or 3)) return;
        // The vertices of each part span the whole sauce, also after an earlier cut.
        Vector2 bounds = MeshOf(layer.GetChild(0)).Bounds.extents;
        var parts = count == 2 ? Halves : Thirds;
        foreach (var (i, triangles) in parts.Index())
        {
            var part = layer.GetChild(i);
            CutSous(MeshOf(part), MeshOf(part.GetChild(0)), bounds, triangles, [.. triangles.Distinct()], part.SceneObject);
        }
        Finish();
    }

    /// <summary>
    /// Rebuilds the meshes of a part and of its highlight. The middle of the vertices in <paramref name="index"/> becomes the origin of
    /// both meshes, and the part moves to this middle.
    /// </summary>
    public static void CutSous(Mesh go, Mesh blick, Vector2 bounds, int[] tr, int[] index, SceneObject piece)
    {
        var corners = Array.ConvertAll(Uv, uv => (uv * 2 - Vector2.One).Mul(bounds));
        var middle = index.Aggregate(Vector2.Zero, (sum, i) => sum + corners[i]) / index.Length;
        Rebuild(go, piece.Transform);
        // The highlight also moves away from the middle of its part, for old scenes.
        Rebuild(blick, piece.Transform.GetChild(0));

        void Rebuild(Mesh mesh, Transform thing)
        {
            var middleOfSauce = (Vector2)mesh.Bounds.center;
            // The way is measured inside the layer, because a layer that has still to grow may have the scale 0 in the world.
            thing.LocalPosition += thing.LocalRotation * Vector3.Scale(thing.LocalScale, middleOfSauce + middle);
            mesh.Vertices = Array.ConvertAll(corners, corner => (Vector3)(corner - middle));
            mesh.Uv = Uv;
            mesh.Triangles = tr;
        }
    }

    private static Mesh MeshOf(Transform part) => part.GetComponent<MeshFilter>()!.Mesh!;
}
