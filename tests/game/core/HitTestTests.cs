/*
 * Tests which screen points ObjectUtils.DetectSpriteCollision counts as touching an object. The
 * constructor places a camera and a half clear picture, and Hit turns a world point into a screen
 * point and asks about that sprite. Further tests build sprites, images and captions of their own
 * and ask the same way. The last test is separate and casts a ray at single flat colliders.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class HitTestTests : GameTest
{
    private readonly SceneObject sprite;
    private readonly MeshRenderer renderer;

    /// <summary>A picture whose left half is clear, whose right half is half visible, at (100, 0).</summary>
    public HitTestTests()
    {
        AddCamera();
        // The sprite covers x from 100 to 300 and y from 0 to 100, so the clear half ends at x =
        // 200.
        sprite = MeshUtils.Sprite(new Rect(0, 0, 200, 100));
        sprite.Transform.Position = new(100, 0, 0);
        // Point filtering keeps the two pixels from blending into each other at the middle.
        var texture = new Texture(2, 1) { Filter = TextureFilter.Point };
        texture.SetPixel(0, 0, Color.Clear);
        // An alpha of 128 / 255 is about 0.502, which lies between the limits 0.5 and 0.6 used
        // below.
        texture.SetPixel(1, 0, new Color32(255, 255, 255, 128));
        renderer = sprite.GetComponent<MeshRenderer>()!;
        renderer.SharedMaterial = new Material("KelvoUber/RGBA/TC/Blend: Alpha") { MainTexture = texture };
    }

    private bool Hit(float x, float y, float alpha) =>
        ObjectUtils.DetectSpriteCollision(sprite.Transform, alpha, Camera.Main!.WorldToScreen(new(x, y, 0)));

    /// <summary>
    /// A pixel of alpha 0 is not touched at limit 0, so clear parts are missed. A negative limit
    /// ignores the pixels, and then only the box decides.
    /// </summary>
    [Theory]
    [InlineData(250, 50, 0, true)]
    [InlineData(250, 50, 0.5, true)]
    [InlineData(250, 50, 0.6, false)]
    [InlineData(150, 50, 0, false)]
    [InlineData(150, 50, -1, true)]
    [InlineData(50, 50, -1, false)]
    [InlineData(250, 101, -1, false)]
    public void Only_visible_pixels_are_touched(float x, float y, float alpha, bool expected) => Assert.Equal(expected, Hit(x, y, alpha));

    /// <summary>
    /// The visible half has its middle at x = 50. Mirroring moves that to -50, a quarter turn to
    /// (0, 50), and turning by 60 degrees about y narrows it to 50 * 0.5 = 25. The opposite point
    /// falls on the clear half and must miss.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 50, 0)]
    [InlineData(-1, 0, 0, -50, 0)]
    [InlineData(1, 0, 90, 0, 50)]
    [InlineData(1, 60, 0, 25, 0)]
    public void A_sprite_is_touched_where_it_is_visible_in_every_pose(float scaleX, float turnOver, float turn, float x, float y)
    {
        var texture = new Texture(200, 100);
        var pixels = Enumerable.Range(0, 200 * 100).Select(i => i % 200 < 100 ? default : new Color32(255, 0, 0)).ToArray();
        texture.SetPixels(pixels);
        var shown = new SceneObject("Sprite").AddComponent<SpriteRenderer>(s => s.Sprite = texture).Transform;
        shown.LocalScale = new(scaleX, 1, 1);
        shown.EulerAngles = new(0, turnOver, turn);
        bool Hits(float x, float y) => ObjectUtils.DetectSpriteCollision(shown, alpha: 0, Camera.Main!.WorldToScreen(new(x, y, 0)));
        Assert.Equal((true, false), (Hits(x, y), Hits(-x, -y)));
    }

    [Fact]
    public void Pictures_with_a_common_material_are_touched_where_they_are_visible()
    {
        var picture = renderer.SharedMaterial!.MainTexture;
        var image = new SceneObject("Image").AddComponent<Image>(i => i.Picture = picture);
        var shown = new SceneObject("Sprite").AddComponent<SpriteRenderer>(s => s.Sprite = picture);
        // This material is given no texture, so the pixels have to come from the picture of the
        // component.
        shown.SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
        foreach (var transform in new[] { image.Transform, shown.Transform })
        {
            transform.LocalScale = new(100, 100, 1);
            bool Hits(float x) => ObjectUtils.DetectSpriteCollision(transform, alpha: 0, Camera.Main!.WorldToScreen(new(x, 0, 0)));
            Assert.Equal((false, true), (Hits(-50), Hits(50)));
        }
    }

    [Fact]
    public void What_cannot_be_seen_or_read_is_decided_by_the_box()
    {
        renderer.Enabled = false;
        // A disabled renderer shows no pixels, yet its box still answers to a negative limit.
        Assert.True(!Hit(250, 50, 0) && Hit(250, 50, -1));
        renderer.Enabled = true;
        renderer.SharedMaterial!.MainTexture!.GiveUpMemoryCopy();
        renderer.SharedMaterial.MainTexture.Name = "secret";
        // The point is on the clear half and normally misses. Without a copy in memory the alpha
        // can't be read, so the box decides and one console line names the texture.
        Assert.True(Hit(150, 50, 0));
        Assert.Contains("unreadable texture secret", Assert.Single(Host.Console).Text);
        sprite.SetActive(false);
        // An inactive object is never touched, not even by its box.
        Assert.False(Hit(250, 50, -1));
    }

    [Fact]
    public void A_picture_that_has_shrunk_to_nothing_is_not_touched()
    {
        // At zero scale the box has no area and the scale can't be inverted, so even a negative
        // limit must give no hit.
        sprite.Transform.LocalScale = new(0, 0, 1);
        Assert.False(Hit(250, 50, -1));
    }

    [Fact]
    public void A_caption_is_touched_anywhere_in_its_box_even_when_it_is_tilted()
    {
        var caption = new SceneObject("Caption").AddComponent<RichText>();
        caption.Text = "HELLO";
        Host.Step();
        bool Hits(Vector3 at) => ObjectUtils.DetectSpriteCollision(caption.Transform, alpha: 0.1f, Camera.Main!.WorldToScreen(at));
        Assert.True(Hits(Vector3.Zero));

        // A tilted caption leaves two corners of the box around it free.
        caption.Transform.EulerAngles = new(0, 0, 45);
        // A third of the width on both axes is about 0.47 of the width from the centre, under half
        // of it. So the first point lies along the tilted text and its mirror image across it,
        // outside the letters.
        var reach = caption.TextBounds.Size.x / 3;
        Assert.True(Hits(new(reach, reach)) && !Hits(new(reach, -reach)));
    }

    [Fact]
    public void A_mesh_collider_is_met_where_the_object_stands()
    {
        sprite.AddComponent<MeshCollider>();
        // Were the mesh tested at the origin, it would end at x = 200 and the first point would
        // miss.
        Assert.True(Hit(250, 50, 0) && !Hit(150, 50, 0));
    }

    [Fact]
    public void One_flat_collider_is_tested_alone()
    {
        var near = new SceneObject("near").AddComponent<BoxCollider2D>();
        var far = new SceneObject("far").AddComponent<BoxCollider2D>();
        far.Transform.Position = new(10, 0, 0);
        var ray = new Ray2D(new(-5, 0), new(1, 0));
        // The near box stands in the way but is not asked, so the ray reaches the far one.
        Assert.True(far.Raycast(ray, out var hit, 100));
        Assert.Same(far, hit.Collider);
        // From x = -5 a length of 10 ends at x = 5, before the far box.
        Assert.False(far.Raycast(ray, out _, 10));
        Assert.True(near.Raycast(ray, out _, 10));
    }
}
