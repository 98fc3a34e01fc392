using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Makes meshes that consist of one rectangle.
public static partial class MeshUtils
{
    private const int Corners = 4;

    // Lays a rectangle flat by turning y into z. The normals still point along -z, as in an upright rectangle. No shader reads them.
    private static readonly Matrix4 Horizontal = Matrix4.Identity with { m11 = 0, m21 = 1 };

    /// <summary>
    /// Fills the mesh with the rectangle pos. The matrix turns and scales the rectangle, but does not move it. Texture coordinates that are
    /// not given stay as they are. Clockwise from the lower left, the corners of pos are the vertices 0, 1, 2, 3 if ipos is 0, and the
    /// vertices 1, 2, 3, 0 if ipos is 1. iuv, iuv1 and iuv2 are the same for uv, uv1 and uv2.
    /// </summary>
    public static void SetSpriteMesh(Mesh mesh, Matrix4? matrix, Rect pos, int ipos,
        Rect? uv = null, int iuv = 0, Rect? uv1 = null, int iuv1 = 0, Rect? uv2 = null, int iuv2 = 0)
    {
        Span<Vector3> vertices = stackalloc Vector3[Corners];
        Span<Vector3> normals = stackalloc Vector3[Corners];
        for (var k = 0; k < Corners; k++) vertices[Place(k, ipos)] = Turned(pos.Corner(k));
        normals.Fill(Turned(new(0, 0, -1)));
        mesh.SetVertices(vertices);
        mesh.SetNormals(normals);
        SetUv(mesh, 0, uv, iuv);
        SetUv(mesh, 1, uv1, iuv1);
        SetUv(mesh, 2, uv2, iuv2);
        mesh.SubMeshCount = 1;
        mesh.SetTriangles((ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]);

        Vector3 Turned(Vector3 v) => matrix?.MultiplyVector(v) ?? v;
    }

    /// <summary>A new mesh of the rectangle, in the xy plane or laid flat in the xz plane.</summary>
    public static Mesh SpriteMesh(Rect rect, bool horizontal = false)
    {
        var mesh = new Mesh();
        SetSpriteMesh(mesh, horizontal ? Horizontal : null, rect, ipos: 0, uv: new Rect(0, 0, 1, 1));
        return mesh;
    }

    public static Mesh SpriteMesh(Bounds bounds, bool horizontal = false) => SpriteMesh(SpriteRect(bounds, horizontal), horizontal);

    /// <summary>The outline of the box as seen along z, or along y when horizontal.</summary>
    public static Rect SpriteRect(Bounds bounds, bool horizontal = false) => horizontal
        ? new(bounds.Min.x, bounds.Min.z, bounds.Size.x, bounds.Size.z)
        : new(bounds.Min.x, bounds.Min.y, bounds.Size.x, bounds.Size.y);

    /// <summary>When a texture fills the rectangle bounds, its pixels in tex_region fill the part that this method returns.</summary>
    public static Rect SpriteSubregion(Rect bounds, Rect tex_region, Vector2 tex_size) => new(
        bounds.x + bounds.width * tex_region.x / tex_size.x,
        bounds.y + bounds.height * tex_region.y / tex_size.y,
        bounds.width * tex_region.width / tex_size.x,
        bounds.height * tex_region.height / tex_size.y);

    public static Rect SpriteSubregion(Bounds bounds, Rect tex_region, Vector2 tex_size, bool horizontal = false) =>
        SpriteSubregion(SpriteRect(bounds, horizontal), tex_region, tex_size);

    /// <summary>A new object that shows the rectangle as soon as it gets a material.</summary>
    public static SceneObject Sprite(Rect rect, bool horizontal = false)
    {
        var sprite = new SceneObject("sprite", typeof(MeshRenderer));
        sprite.AddComponent<MeshFilter>().SharedMesh = SpriteMesh(rect, horizontal);
        return sprite;
    }

    public static SceneObject Sprite(Bounds bounds, bool horizontal = false) => Sprite(SpriteRect(bounds, horizontal), horizontal);

    public static void CopyMesh(Mesh src, Mesh mesh) => mesh.CopyFrom(src);

    public static Mesh CopyMesh(Mesh src) => new(src);

    private static void SetUv(Mesh mesh, int channel, Rect? area, int shift)
    {
        if (area is not { } rect) return;
        Span<Vector2> uv = stackalloc Vector2[Corners];
        for (var k = 0; k < Corners; k++) uv[Place(k, shift)] = rect.Corner(k);
        mesh.SetUv(channel, uv);
    }

    /// <summary>Returns the vertex for a corner. With a shift of 1, corner 0 becomes vertex 1, and corner 3 becomes vertex 0.</summary>
    private static int Place(int corner, int shift)
    {
        var vertex = (corner + shift) % Corners;
        // The remainder is negative if the shift is.
        return vertex < 0 ? vertex + Corners : vertex;
    }
}
