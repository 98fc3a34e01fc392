/*
 * Draws 20 by 20 shapes about the origin with outline materials and reads single points. Shown
 * takes the first point after a change and At the further ones, so their order inside the
 * collection expressions matters. The shapes end at 10 and an outline of 5 ends at 15, hence red
 * at 11 and black at 16.
 */
namespace Kelvo.Engine.Tests;

public sealed class OutlineRoomTests : DrawingTest
{
    [SkippableFact]
    public void An_outline_reaches_beyond_the_quad_of_a_picture_that_fills_it()
    {
        var picture = new Texture(20, 20);
        Array.Fill(picture.Pixels, Color.White);
        picture.Changed();
        var material = new Material("KelvoUber/RGBA/TC/Compose: Outline") { MainTexture = picture };
        material.SetColor("_OutlineColor", Color.Red);
        material.SetFloat("_OutlineSize", 5);
        AddQuad(new(-10, -10, 20, 20), material);
        Assert.Equal([Color.White, Color.Red, Color.Red, Color.Black], (Color[])[Shown(9, 0), At(11, 0), At(0, -14), At(16, 0)]);
    }

    [SkippableFact]
    public void A_plain_image_keeps_its_colour_inside_an_outline_as_wide_as_that_of_a_picture()
    {
        var image = new SceneObject("Card").AddComponent<Image>();
        image.Color = Color.Blue;
        ((Rectangle)image.Transform).SizeDelta = new(20, 20);
        image.Material = new("KelvoUber/RGB+A/TC/Compose: Outline");
        image.Material.SetColor("_OutlineColor", Color.Red);
        image.Material.SetFloat("_OutlineSize", 5);
        Assert.Equal([Color.Blue, Color.Red, Color.Black], (Color[])[Shown(9, 0), At(11, 0), At(16, 0)]);
    }

    /// <summary>
    /// White at alpha 0.5 over white stays white, while an outline beneath it would darken the
    /// middle. At 11 the shader's default outline shows: black at 0.5 over white gives 0.5.
    /// </summary>
    [SkippableFact]
    public void An_outline_does_not_shine_through_a_pale_picture()
    {
        Camera.Background = Color.White;
        var material = new Material("KelvoUber/RGB+A/TC/Compose: Outline") { Color = Color.White.WithAlpha(0.5f) };
        AddQuad(new(-10, -10, 20, 20), material);
        Near(Color.White, Shown(0, 0));
        Near(new(0.5f, 0.5f, 0.5f), At(11, 0));
    }
}
