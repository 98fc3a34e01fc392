/*
 * Draws sprites, images, skinned meshes and lines and compares single points with the expected
 * colour. Disc supplies round pictures, whose empty corners tell whether a texture was really
 * used. Shown reads the first point after a change, At more points of the same picture. Skinning
 * is also checked without a picture, by reading the vertices that Prepare leaves in DrawnMesh.
 */
namespace Kelvo.Engine.Tests;

public sealed class RendererTests : DrawingTest
{
    private static Texture Disc(int size, Color color)
    {
        var texture = new Texture(size, size, "disc");
        // Measures from pixel centres: with size 20, pixel 19, 19 lies 9.5 off both ways, 13.4 in
        // all, which is beyond 10, so it is left unset.
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                if (new Vector2(x + 0.5f - size / 2f, y + 0.5f - size / 2f).Magnitude < size / 2f) texture.SetPixel(x, y, color);
        return texture;
    }

    [SkippableFact]
    public void A_sprite_is_seen_in_any_material_without_a_texture()
    {
        var sprite = new SceneObject("disc").AddComponent<SpriteRenderer>();
        sprite.Sprite = Disc(20, Color.White);
        sprite.SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha") { Color = Color.Red };
        // The corner is black only if the disc's own pixels are used; a plain red quad would cover
        // 9, 9.
        Assert.Equal([Color.Red, Color.Black], (Color[])[Shown(0, 0), At(9, 9)]);
    }

    [SkippableFact]
    public void A_texture_in_the_material_replaces_the_picture_of_an_image()
    {
        var image = new SceneObject("sign").AddComponent<Image>();
        image.Picture = Disc(20, Color.White);
        Near(Color.White, Shown(0, 0));
        image.Material!.MainTexture = Disc(20, Color.Red);
        Near(Color.Red, Shown(0, 0));
    }

    [SkippableFact]
    public void Sprites_show_only_outside_the_shapes_of_masks()
    {
        var sprite = new SceneObject("dark").AddComponent<SpriteRenderer>();
        sprite.Sprite = Disc(40, Color.White);
        sprite.Color = Color.Red;
        sprite.MaskUse = MaskUse.OutsideMasks;
        var mask = new SceneObject("hole").AddComponent<SpriteMask>();
        mask.Sprite = Disc(20, Color.White);
        // Squeezes the hole to half axes of 10 and 5, so 0, 7 is outside it and 8, 0 inside. The
        // depth scale of 0 gives a matrix without an inverse, which masking has to bear.
        mask.Transform.LocalScale = new(1, 0.5f, 0);
        Near(Color.Black, Shown(0, 0));
        Near(Color.Red, At(0, 7));
        Near(Color.Black, At(0, 22));
        sprite.MaskUse = MaskUse.InsideMasks;
        Near(Color.Red, Shown(8, 0));
        Near(Color.Black, At(0, 7));
    }

    [SkippableFact]
    public void A_copied_sprite_can_show_another_picture()
    {
        var sprite = new SceneObject("dark").AddComponent<SpriteRenderer>();
        sprite.Sprite = Disc(20, Color.Red);
        var copy = EngineObject.Clone(sprite);
        // With one material for both, the picture cannot be kept in it: the original has to stay
        // red after the copy turns green.
        Assert.Same(sprite.SharedMaterial, copy.SharedMaterial);
        copy.Sprite = Disc(20, Color.Green);
        Near(Color.Green, Shown(0, 0));
        copy.SceneObject.SetActive(false);
        Near(Color.Red, Shown(0, 0));
    }

    [SkippableFact]
    public void A_sprite_with_a_material_of_its_own_can_show_another_picture()
    {
        var sprite = new SceneObject("dark").AddComponent<SpriteRenderer>();
        sprite.Sprite = Disc(20, Color.Red);
        // The tint proves that this material stays in use with the new picture: green 1 * 0.5 =
        // 0.5.
        sprite.Material!.Color = new(1, 0.5f, 1);
        sprite.Sprite = Disc(20, Color.Green);
        Near(new(0, 0.5f, 0), Shown(0, 0));
    }

    [SkippableFact]
    public void Bones_bend_a_mesh()
    {
        var skin = new SceneObject("arm").AddComponent<SkinnedMeshRenderer>();
        var still = new SceneObject("shoulder");
        var moved = new SceneObject("hand");
        var mesh = Mesh.Quad(20, 10);
        mesh.BindPoses = [Matrix4.Identity, Matrix4.Identity];
        // Pairs of bone and weight: the two left corners hang on bone 0, the two right ones on
        // bone 1. Moving bone 1 by 15 takes the right edge from 10 to 25.
        mesh.BoneWeights = [new(0, 1), new(0, 1), new(1, 1), new(1, 1)];
        skin.SharedMesh = mesh;
        skin.Bones = [still.Transform, moved.Transform];
        skin.SharedMaterial = Flat(Color.Green);
        Near(Color.Black, Shown(20, 0));
        moved.Transform.Position = new(15, 0, 0);
        Near(Color.Green, Shown(20, 0));
        Near(Color.Green, At(-8, 0));
        // The bind pose of -15 cancels the bone's +15, so the edge is back at 10. The change has
        // to be noticed on a mesh that was already drawn.
        mesh.BindPoses = [Matrix4.Identity, Matrix4.Translate(new(-15, 0, 0))];
        Near(Color.Black, Shown(20, 0));
    }

    [Fact]
    public void Other_bones_or_another_quality_bend_the_mesh_anew()
    {
        var skin = new SceneObject("arm").AddComponent<SkinnedMeshRenderer>();
        var camera = new SceneObject("camera").AddComponent<Camera>();
        var still = new SceneObject("shoulder").Transform;
        var moved = new SceneObject("hand").Transform;
        moved.Position = new(100, 0, 0);
        skin.SharedMesh = Mesh.Quad(20, 10);
        skin.SharedMesh.BindPoses = [Matrix4.Identity, Matrix4.Identity];
        // The first vertex moves by 0.25 * 100 = 25, with swapped bones by 0.75 * 100 = 75.
        // OneBone gives its heaviest bone the full weight, hence 100.
        skin.SharedMesh.BoneWeights = [new(0, 0.75f, 1, 0.25f)];
        skin.Bones = [still, moved];
        Assert.Equal(-10 + 25, FirstX(), 0.01f);
        skin.Bones = [moved, still];
        Assert.Equal(-10 + 75, FirstX(), 0.01f);
        skin.Quality = SkinQuality.OneBone;
        Assert.Equal(-10 + 100, FirstX(), 0.01f);

        float FirstX()
        {
            skin.Prepare(camera);
            return skin.DrawnMesh!.Vertices[0].x;
        }
    }

    [SkippableFact]
    public void Vertices_without_weights_move_with_the_object()
    {
        var skin = new SceneObject("arm").AddComponent<SkinnedMeshRenderer>();
        var mesh = Mesh.Quad(20, 10);
        mesh.BindPoses = [Matrix4.Identity];
        // Two of the four corners have weights and stay with the unmoved bone at -10; the others
        // go with the object from 10 to 25.
        mesh.BoneWeights = [new(0, 1), new(0, 1)];
        skin.SharedMesh = mesh;
        skin.Bones = [new SceneObject("shoulder").Transform];
        skin.SharedMaterial = Flat(Color.Green);
        skin.Transform.Position = new(15, 0, 0);
        Near(Color.Green, Shown(20, 0));
        Near(Color.Green, At(-8, 0));
    }

    [SkippableFact]
    public void Lines_follow_their_points_and_width()
    {
        var line = new SceneObject("line").AddComponent<LineRenderer>();
        line.Points = [new(-30, 0, 0), new(0, 0, 0), new(0, 20, 0)];
        line.StartWidth = 4;
        line.EndWidth = 4;
        line.Color = Color.Yellow;
        Near(Color.Yellow, Shown(-15, 1));
        Near(Color.Yellow, At(1, 15));
        Near(Color.Black, At(-15, 3));
        // A width of 4 reaches 2 to either side but must not lengthen the line, which would give
        // 22 here.
        Assert.Equal(20, line.Bounds.Max.y, 0.5f);
    }
}
