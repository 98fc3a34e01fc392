/*
 * Checks the geometry helpers: building quads, converting between texture and object rectangles,
 * skinning vertices on the CPU and editing bone weights. Most expectations are worked out by hand
 * from the 2 by 1 rectangle wide or from bones at simple positions. Two tests pass their result on
 * to ObjectUtils.UpdateBounds, which returns the number of points it measured and widens the box
 * it is given.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class MeshUtilsTests : GameTest
{
    private static readonly Rect wide = new(0, 0, 2, 1);

    [Fact]
    public void A_quad_stands_or_lies()
    {
        var standing = MeshUtils.SpriteMesh(wide);
        // Corners run clockwise from the lower left; the UVs and both triangles rely on that
        // order.
        Assert.Equal([new(0, 0, 0), new(0, 1, 0), new(2, 1, 0), new(2, 0, 0)], standing.Vertices);
        Assert.Equal([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], standing.Uv);
        Assert.Equal([0, 1, 2, 0, 2, 3], standing.Triangles);
        Assert.Equal(wide, standing.Bounds.ToRect());

        var lying = MeshUtils.SpriteMesh(wide, horizontal: true);
        // Lying down, the rectangle's y becomes z, so the corner (2, 1) lands at (2, 0, 1).
        Assert.Equal([new(0, 0, 0), new(0, 0, 1), new(2, 0, 1), new(2, 0, 0)], lying.Vertices);
        Assert.Equal(new Vector3(0, 0, -1), lying.Normals[3]);
    }

    [Fact]
    public void Corners_can_start_anywhere()
    {
        Mesh shifted = new(), back = new();
        var stretched = Matrix4.Translate(new(5, 5, 5)) * Matrix4.Scale(new(2, 1, 1));
        // Start 3 puts the lower left corner in slot 3 and moves the others down by one, the same
        // as start -1 because the start wraps around at 4. The matrix widens 2 to 4, but its
        // translation by 5 does not show in the corners. The second UV set has its own start, 1,
        // so its (0, 0) is in slot 1.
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
        // The region starts at 16/64 and 32/64 of the texture, so at 2.5 and 5 of the 10 units,
        // and spans 16/64 of them, 2.5.
        Assert.Equal(new Rect(2.5f, 5, 2.5f, 2.5f),
            MeshUtils.SpriteSubregion(new Rect(0, 0, 10, 10), new Rect(16, 32, 16, 16), new(64, 64)));
        Assert.Equal(new Rect(0, 2, 2, 2), MeshUtils.SpriteRect(new Bounds(new(1, 2, 3), new(2, 2, 2)), horizontal: true));

        var mesh = MeshUtils.SpriteMesh(wide);
        MeshUtils.SetSpriteMesh(mesh, null, wide, 0, new Rect(0.25f, 0.25f, 0.5f, 0.5f));
        // The quad shows half of the texture each way, so the whole would measure 4 by 2; a
        // quarter of that lies before the quad, which gives the origin (-1, -0.5).
        Assert.Equal(new Rect(-1, -0.5f, 4, 2), MeshUtils.FullUVRect(mesh));
        // A UV height of zero cannot be scaled up to a whole texture, so the result is an empty
        // rectangle.
        MeshUtils.SetSpriteMesh(mesh, null, wide, 0, new Rect(0, 0.5f, 1, 0));
        Assert.Equal(default, MeshUtils.FullUVRect(mesh));
        Assert.Equal(new Rect(0.3f, 0.7f, 0, 0), MeshUtils.CalculateUVBounds([new(0.3f, 0.7f)]));
    }

    [Fact]
    public void Bones_move_the_vertices_by_their_shares()
    {
        var skin = new SceneObject("skin").AddComponent<SkinnedMeshRenderer>();
        skin.Transform.Position = new(0, 0, 5);
        Transform left = new SceneObject("left").Transform, right = new SceneObject("right").Transform;
        right.Position = new(8, 0, 0);
        skin.Bones = [left, right, null];
        skin.SharedMesh = new Mesh
        {
            Vertices = [Vector3.Zero, Vector3.Zero, Vector3.Zero, new(1, 1, 1)],
            BindPoses = [Matrix4.Identity, Matrix4.Identity, Matrix4.Identity],
            BoneWeights = [new(0, 0.5f, 1, 0.3f, 2, 0.2f), new(1, 1), new(2, 1), default],
        };
        // With two bones the first vertex drops the share 0.2 and divides by the rest: 0.3 * 8 /
        // 0.8 = 3. The third bone is null and the skin's own transform stands in for it, hence z =
        // 5. A vertex without weights keeps its stored position.
        Vector3[] expected = [new(3, 0, 0), new(8, 0, 0), new(0, 0, 5), new(1, 1, 1)];
        Assert.Equal(expected, MeshUtils.SkinnedVertices(skin, toWorld: true, max_bones: 2)!, (Vector3 a, Vector3 b) => a == b);
        // With all three shares, x is 0.3 * 8 = 2.4 and z is 0.2 * 5 = 1.
        Assert.Equal(new Vector3(2.4f, 0, 1), MeshUtils.SkinnedVertices(skin, toWorld: true)![0], (a, b) => a == b);
        Assert.Null(MeshUtils.SkinnedVertices(null, toWorld: true));

        var copy = new SceneObject("copy");
        ObjectUtils.CloneMeshAndRenderer(skin.SceneObject, copy);
        var bounds = default(Bounds);
        Assert.Equal(4, ObjectUtils.UpdateBounds(copy.Transform, ref bounds));
        // The mesh as stored reaches only to x = 1, so 8 shows that the copy is measured where the
        // bones put it.
        Assert.Equal(8, bounds.Max.x);
    }

    [Fact]
    public void A_sprite_is_measured_even_if_its_pixels_are_not_in_memory()
    {
        var sprite = new SceneObject("photo").AddComponent<SpriteRenderer>();
        sprite.Sprite = new RenderTexture(40, 20);
        var bounds = default(Bounds);
        Assert.Equal(4, ObjectUtils.UpdateBounds(sprite.Transform, ref bounds));
        Assert.Equal(new Rect(-20, -10, 40, 20), bounds.ToRect());

        // Once its texture is destroyed the sprite contributes no points.
        EngineObject.DestroyNow(sprite.Sprite);
        Assert.Equal(0, ObjectUtils.UpdateBounds(sprite.Transform, ref bounds));
    }

    [Fact]
    public void Weights_can_be_set_slot_by_slot()
    {
        // Slots run from 0 to 3: writing to slot 4 changes nothing, and reading its index gives
        // -1. The sum is therefore 3 + 1 = 4, and normalizing yields 0.75 and 0.25.
        var weights = MeshUtils.Set(MeshUtils.Set(default, 1, 7, 3), 4, 9, 9);
        weights = MeshUtils.SetWeight(weights, 3, 1);
        Assert.Equal((7, -1, 4f), (MeshUtils.GetIndex(weights, 1), MeshUtils.GetIndex(weights, 4), MeshUtils.SumWeight(weights)));
        Assert.Equal((0.75f, 0.25f), (MeshUtils.Normalized(weights).weight1, MeshUtils.Normalized(weights).weight3));
        // Weights that sum to zero stay zero instead of being divided by it.
        Assert.Equal(0, MeshUtils.SumWeight(MeshUtils.Normalized(default)));
    }
}
