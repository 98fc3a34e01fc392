/*
 * Gathers quads in parallel lists, four vertices to a quad, which the caller empties with Clear,
 * fills with Add and copies into a mesh with WriteTo.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Collects upright rectangles for one mesh.</summary>
internal sealed class QuadList
{
    /// <summary>Clockwise from the lower left corner.</summary>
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

    public void Add(Vector3 middle, Vector2 halfSize, Color32? color = null)
    {
        // Taken before the loop adds vertices, so the third quad gets indices 8 to 11.
        var first = vertices.Count;
        triangles.AddQuad(first, first + 1, first + 2, first + 3);
        foreach (var corner in Corners)
        {
            // Corner values 0 and 1 become -1 and 1: middle (10, 10) with half size (3, 2) puts
            // the lower left corner at (7, 8).
            vertices.Add(middle + (Vector3)Vector2.Scale(corner * 2 - Vector2.One, halfSize));
            uv.Add(corner);
            colors.Add(color ?? Color.White);
        }
    }

    public void WriteTo(Mesh mesh)
    {
        // Old triangles could point past the end of a shorter vertex list.
        mesh.Clear();
        mesh.SetVertices(vertices);
        mesh.SetUv(0, uv);
        mesh.SetColors(colors);
        mesh.SetTriangles(triangles);
        mesh.RecalculateBounds();
    }
}
