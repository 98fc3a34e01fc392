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
        // There is a cell to the upper right of every vertex, except of a column's top vertex and of the last column.
        var cells = Enumerable.Range(0, vertices.Length - 3).Where(i => i % 3 != 2);
        Mesh = new("Waves")
        {
            Vertices = vertices,
            Triangles = [.. cells.SelectMany(i => (int[])[i, i + 1, i + 3, i + 3, i + 1, i + 4])],
            Colors = [.. vertices.Select((_, i) => Color.White.WithAlpha(i % 3 == 2 ? 0 : 1))],
        };
    }

    public Mesh Mesh { get; }

    /// <summary>The wave heights and the fringe are in world units, but the area is in local units of the object.</summary>
    public void Shape(Rect area, ReadOnlySpan<WaterPoint> points, float fringe, float worldScale)
    {
        if (area.height == 0) return;
        // Water that has not begun to grow lies still, and already has its full size in local units.
        var localUnit = worldScale == 0 ? 0 : 1 / worldScale;
        for (var i = 0; i < vertices.Length; i++)
        {
            var (column, row) = Math.DivRem(i, 3);
            var across = column / (points.Length - 1f);
            var above = row == 2 ? fringe : 0;
            var height = row == 0 ? 0 : area.height + (points[column].pos + above) * localUnit;
            vertices[i] = new(area.x + across * area.width, area.y + height);
            uv[i] = new(across, height / area.height);
        }
        Mesh.SetVertices(vertices);
        Mesh.SetUv(0, uv);
    }
}
