using System.Runtime.InteropServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Upright rectangles on their way into one mesh, each clockwise from its lower left corner.</summary>
internal sealed class QuadList
{
    private static readonly Vector2[] Corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    private readonly List<Vector3> vertices = [];
    private readonly List<Vector2> uv = [];
    private readonly List<Color32> colors = [];
    private readonly List<int> triangles = [];

    public int Count => vertices.Count / 4;

    public void Clear()
    {
        vertices.Clear();
        uv.Clear();
        colors.Clear();
        triangles.Clear();
    }

    public void Add(Vector3 middle, Vector2 half, Color32? color = null)
    {
        var k = vertices.Count;
        triangles.AddRange([k, k + 1, k + 2, k, k + 2, k + 3]);
        foreach (var corner in Corners)
        {
            vertices.Add(middle + (Vector3)Vector2.Scale(corner * 2 - Vector2.One, half));
            uv.Add(corner);
            colors.Add(color ?? Color.White);
        }
    }

    public void WriteTo(Mesh mesh)
    {
        mesh.Clear();
        mesh.SetVertices(vertices);
        mesh.SetUv(0, uv);
        mesh.SetColors(CollectionsMarshal.AsSpan(colors));
        mesh.SetTriangles(triangles);
        mesh.RecalculateBounds();
    }
}
