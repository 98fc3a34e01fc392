using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Columns of three vertices: the bottom, the surface, and the transparent top of a fringe that softens the edge.</summary>
internal sealed class WaveMesh
{
    private readonly Vector3[] vertices;
    private readonly Vector2[] uv;

    public WaveMesh(int columns)
    {
        vertices = new Vector3[3 * columns];
        uv = new Vector2[3 * columns];
        // Each cell between two columns is named by its lower left vertex, so a column's top vertex names none.
        var cells = Enumerable.Range(0, vertices.Length - 3).Where(i => i % 3 != 2);
        Mesh = new("Waves")
        {
            Vertices = vertices,
            Triangles = [.. cells.SelectMany(i => (int[])[i, i + 1, i + 3, i + 3, i + 1, i + 4])],
            Colors = [.. vertices.Select((_, i) => Color.White.WithAlpha(i % 3 == 2 ? 0 : 1))],
        };
    }

    public Mesh Mesh { get; }

    /// <summary>Wave heights and the fringe are in world units, the area in the object's own.</summary>
    public void Shape(Rect area, ReadOnlySpan<WaterPoint> points, float fringe, float worldScale)
    {
        if (worldScale == 0 || area.height == 0) return;
        for (var i = 0; i < vertices.Length; i++)
        {
            var (column, row) = Math.DivRem(i, 3);
            var across = column / (points.Length - 1f);
            var above = row == 2 ? fringe : 0;
            var height = row == 0 ? 0 : area.height + (points[column].pos + above) / worldScale;
            vertices[i] = new(area.x + across * area.width, area.y + height);
            uv[i] = new(across, height / area.height);
        }
        Mesh.SetVertices(vertices);
        Mesh.SetUv(0, uv);
    }
}
