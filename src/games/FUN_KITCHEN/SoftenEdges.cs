using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Gives a cut piece a rim that fades out. On computers that don't smooth edges, a straight cut without such a rim looks like stairs.
/// </summary>
public sealed class SoftenEdges : InstantAction
{
    /// <summary>The width of the rim.</summary>
    private const float Width = 3;

    public OwnerVar target = new();

    protected override void Work()
    {
        if (target.Get<MeshFilter>()?.SharedMesh is not { } mesh || target.Get<Renderer>()?.Material is not { } look) return;
        // The vertices of a cut piece are the corners of its outline, in their order.
        var outline = mesh.Vertices;
        var outlineUv = mesh.Uv;
        var colors = Enumerable.Repeat(Color.White, outline.Length).ToList();
        var vertices = outline.ToList();
        var uv = outlineUv.ToList();
        var triangles = mesh.Triangles.ToList();
        var middle = outline.Aggregate((sum, point) => sum + point) / outline.Length;
        // Each edge gets a strip of two triangles. The outer corners of the strip are transparent.
        for (var i = 0; i < outline.Length; i++)
        {
            var next = (i + 1) % outline.Length;
            var outer = vertices.Count;
            var outward = Outward(outline[i], outline[next], middle) * Width;
            vertices.AddRange(outline[i] + outward, outline[next] + outward);
            uv.AddRange(outlineUv[i], outlineUv[next]);
            colors.AddRange(Color.White.WithAlpha(0), Color.White.WithAlpha(0));
            triangles.AddRange(i, next, outer);
            triangles.AddRange(next, outer + 1, outer);
        }

        mesh.SetVertices(vertices);
        mesh.SetUv(0, uv);
        mesh.SetColors(colors);
        mesh.SetTriangles(triangles);
        // This shader uses the colours of the vertices, so the rim fades out.
        look.Shader = Shader.Find("KelvoUber/RGBA/TVC/Blend: Alpha")!;
    }

    private static Vector3 Outward(Vector3 from, Vector3 to, Vector3 middle)
    {
        var along = (to - from).Normalized;
        var aside = new Vector3(along.y, -along.x);
        return Vector3.Dot(aside, from - middle) < 0 ? -aside : aside;
    }
}
