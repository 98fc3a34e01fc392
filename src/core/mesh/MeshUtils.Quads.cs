using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

// Makes flat rectangles. Their corners run clockwise from the lower left one.
public static partial class MeshUtils
{
    private const int Corners = 4;

    // Lays a rectangle flat: its y runs along z. The normals are to stay along -z, so z is kept too.
    private static readonly Matrix4 Horizontal = Matrix4.Identity with { m11 = 0, m21 = 1 };

    /// <summary>
    /// Fills the mesh with one rectangle. The matrix turns and scales it, but does not move it. Coordinate sets that are not given stay as
    /// they are. The numbers ipos, iuv, iuv1 and iuv2 tell by how many places the corners of each rectangle are shifted in the mesh; they
    /// may be negative.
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
        SetSpriteMesh(mesh, horizontal ? Horizontal : null, rect, 0, new Rect(0, 0, 1, 1));
        return mesh;
    }

    public static Mesh SpriteMesh(Bounds bounds, bool horizontal = false) => SpriteMesh(SpriteRect(bounds, horizontal), horizontal);

    /// <summary>Gives the side of the box that its <see cref="SpriteMesh(Bounds, bool)"/> covers.</summary>
    public static Rect SpriteRect(Bounds bounds, bool horizontal = false) => horizontal
        ? new(bounds.Min.x, bounds.Min.z, bounds.Size.x, bounds.Size.z)
        : new(bounds.Min.x, bounds.Min.y, bounds.Size.x, bounds.Size.y);

    /// <summary>The part of the rectangle that shows a pixel region of its texture.</summary>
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

    /// <summary>Corners is added since the remainder of a negative shift is negative too.</summary>
    private static int Place(int corner, int shift) => (corner + shift % Corners + Corners) % Corners;
}
