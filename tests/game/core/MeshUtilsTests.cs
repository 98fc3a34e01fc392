using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public class MeshUtilsTests : CoreTest
{
    private static readonly Rect wide = new(0, 0, 2, 1);

    [Fact]
    public void A_quad_stands_or_lies()
    {
        var standing = MeshUtils.SpriteMesh(wide);
        Assert.Equal([new(0, 0, 0), new(0, 1, 0), new(2, 1, 0), new(2, 0, 0)], standing.Vertices);
        Assert.Equal([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], standing.Uv);
        Assert.Equal([0, 1, 2, 0, 2, 3], standing.Triangles);
        Assert.Equal(wide, standing.Bounds.ToRect());

        var lying = MeshUtils.SpriteMesh(wide, horizontal: true);
        Assert.Equal([new(0, 0, 0), new(0, 0, 1), new(2, 0, 1), new(2, 0, 0)], lying.Vertices);
        Assert.Equal(new Vector3(0, 0, -1), lying.Normals[3]);
    }

    [Fact]
    public void Corners_can_start_anywhere()
    {
        Mesh shifted = new(), back = new();
        var stretched = Matrix4.Translate(new(5, 5, 5)) * Matrix4.Scale(new(2, 1, 1));
        MeshUtils.SetSpriteMesh(shifted, stretched, wide, 3, uv1: wide, iuv1: 1);
        MeshUtils.SetSpriteMesh(back, stretched, wide, -1);
        Assert.Equal([new(0, 1, 0), new(4, 1, 0), new(4, 0, 0), new(0, 0, 0)], shifted.Vertices);
        Assert.Equal(back.Vertices, shifted.Vertices);
        Assert.Empty(shifted.Uv);
        Assert.Equal(new Vector2(0, 0), shifted.Uv2[1]);
    }

    [Fact]
    public void Texture_regions_and_whole_textures_are_placed()
    {
        Assert.Equal(new Rect(2.5f, 5, 2.5f, 2.5f), MeshUtils.SpriteSubregion(new Rect(0, 0, 10, 10), new Rect(16, 32, 16, 16), new(64, 64)));
        Assert.Equal(new Rect(0, 2, 2, 2), MeshUtils.SpriteRect(new Bounds(new(1, 2, 3), new(2, 2, 2)), horizontal: true));

        var mesh = MeshUtils.SpriteMesh(wide);
        MeshUtils.SetSpriteMesh(mesh, null, wide, 0, new Rect(0.25f, 0.25f, 0.5f, 0.5f));
        Assert.Equal(new Rect(-1, -0.5f, 4, 2), MeshUtils.FullUVRect(mesh));
        MeshUtils.SetSpriteMesh(mesh, null, wide, 0, new Rect(0, 0.5f, 1, 0));
        Assert.Equal(default, MeshUtils.FullUVRect(mesh));
        Assert.Equal(new Rect(0.3f, 0.7f, 0, 0), MeshUtils.CalculateUVBounds([new(0.3f, 0.7f)]));
    }
}
