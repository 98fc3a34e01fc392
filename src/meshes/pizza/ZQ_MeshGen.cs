using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>
/// Builds the cut lines and slices of a pizza. The picture is centred on its object, points on it run from 0 to 1, and angles are
/// degrees clockwise from up. The caller has to free every mesh.
/// </summary>
public sealed partial class ZQ_MeshGen : DataAsset
{
    /// <summary>The lengths of the steps in the search for the border, as shares of the distance at which the search begins.</summary>
    public static readonly float[] PowsOf2 = [.. Enumerable.Range(1, 10).Select(step => MathF.Pow(0.5f, step))];

    private static readonly Vector2 Middle = new(0.5f, 0.5f);
    private static ZQ_MeshGen? shared;

    public Vector3[] verticles = [];
    public Vector2[] uv = [];
    public int[] triangles = [];

    /// <summary>The corners of a picture. Only old scenes read them.</summary>
    public Vector2 zero = Vector2.Zero, up = Vector2.Up, one = Vector2.One, right = Vector2.Right;

    /// <summary>Two opposite corners of the whole picture from which the most recent slice was cut, in units of the mesh.</summary>
    public Vector2 min, max;

    /// <summary>The outline where the most recent dotted line ends.</summary>
    public PolygonCollider2D? pc;

    public static ZQ_MeshGen instance
    {
        get
        {
            if (!shared) shared = new();
            return shared;
        }
    }

    /// <summary>Turns clockwise.</summary>
    public static Vector2 RotateV2(Vector2 p, float angle) => p.Turned(-angle);

    public static Vector2 uvFromVert(Vector2 size, Vector3 vert) => new Vector2(vert.x, vert.y).Div(size) + Middle;
    public static Vector3 VertFromUV(Vector2 size, Vector2 uv, float z = 0) => (uv - Middle).Mul(size).To3D(z);

    public static Vector3[] BasicVert(Vector2 size) => Array.ConvertAll(BasicUV(), corner => VertFromUV(size, corner));
    public static Vector2[] BasicUV() => [Vector2.Zero, Vector2.Up, Vector2.One, Vector2.Right];
    public static int[] BasicTria() => [0, 1, 2, 0, 2, 3];

    public Mesh BasicMesh(Vector2 size) => Build(BasicVert(size), BasicUV(), BasicTria());

    public Mesh MeshFromCurrentArrays() => new() { Vertices = verticles, Uv = uv, Triangles = triangles };

    public bool RayCast(Vector2 pos) => pc && pc.Contains(pos);

    /// <summary>Builds a strip along +x. Its length is the distance from the centre to the object's outline at the given angle.</summary>
    public Mesh GenerateDottedLine(SceneObject go, Vector2 size, Vector2 center, float angle, float dotWidth, float dotHeight,
        float percentHeight)
    {
        pc = go.GetComponent<PolygonCollider2D>();
        var start = (center - Middle).Mul(size) + go.Transform.Position.To2D();
        var length = DistanceToBorder(start, RotateV2(Vector2.Up, angle), size.Magnitude / 2);
        var shownHeight = dotHeight * percentHeight;
        // The dots are squeezed to half their height, for old scenes.
        var height = shownHeight / 2;
        var low = 0.5f - percentHeight / 2;
        var high = 0.5f + percentHeight / 2;
        var dots = dotWidth > 0 ? (int)(length / dotWidth) + 1 : 1;
        return Build([new(0, -height / 2), new(0, height / 2), new(length, height / 2), new(length, -height / 2)],
            [new(0, low), new(0, high), new(dots, high), new(dots, low)], BasicTria());
    }

    private float DistanceToBorder(Vector2 start, Vector2 direction, float reach)
    {
        // The search covers the distances from 0 to twice the reach. It begins in the middle, and each step is half as long as the step
        // before.
        var distance = reach;
        foreach (var share in PowsOf2)
        {
            var isInside = RayCast(start + direction * distance);
            distance += isInside ? reach * share : -reach * share;
        }
        return distance;
    }

    private Mesh Build(Vector3[] vertices, Vector2[] coordinates, int[] indices)
    {
        verticles = vertices;
        uv = coordinates;
        triangles = indices;
        return MeshFromCurrentArrays();
    }
}
