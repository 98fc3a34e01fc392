/*
 * Draws small scenes into a picture of 200 by 200 and checks single pixels, so the tests are
 * skipped where OpenGL is missing. Where the camera size is 100, one unit is one pixel and the
 * world's origin lies at pixel (100, 100). The shadow scenes come from the helpers of EffectTests,
 * and Host.Step must run before Graphics.Capture reads the picture.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Effects;

public sealed class DrawnShadowTests() : GameTest(200, 200, HeadlessHost.CanDraw)
{
    [SkippableTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_shadow_falls_on_a_card_at_the_depth_of_its_plane(bool asFilter)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        AddCamera().Size = 100;
        var card = EffectTests.Square(100, 100, new(0, 0, 50));
        EffectTests.Plane(100, card, 1);
        var onCard = EffectTests.Plane(50, EffectTests.Square(20, 20), 30);
        onCard.Fullscreen = true;
        onCard.ShadowColor = Color.Black;
        Shadow2DManager.Instance!.AsFilter = asFilter;
        Host.Step(2);
        var picture = Graphics.Capture();
        Assert.Equal(Color.White, picture.GetPixel(60, 60));
        // The shadow of the 20 wide square is moved by 30 both ways and covers 120 to 140; (60,
        // 60) is bare card, which the fullscreen plane at the same depth must not cover.
        Assert.Equal(Color.Black, picture.GetPixel(130, 130));
    }

    [SkippableFact]
    public void A_card_that_turns_over_has_a_narrower_shadow()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var camera = AddCamera();
        camera.Size = 100;
        camera.Background = Color.Blue;
        var card = EffectTests.Square(40, 20);
        EffectTests.Plane(50, card, 50).ShadowColor = Color.Black;
        card.Transform.EulerAngles = new(0, 60, 0);
        Host.Step(2);
        var picture = Graphics.Capture();
        // Turned by 60 degrees the card is 20 wide instead of 40, so its shadow, moved by 50, ends
        // at 160.
        Assert.Equal((Color.Black, Color.Blue), (picture.GetPixel(158, 150), picture.GetPixel(162, 150)));
        Assert.Equal(new Vector3(0, 60, 0), card.Transform.EulerAngles);
    }

    [SkippableFact]
    public void A_transparent_panel_of_the_interface_shows_nothing_in_its_first_picture()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        AddCamera().Background = Color.Blue;
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        var shadow = Child(canvas, "Shadow").AddComponent<RoundRectGraphic>();
        Child(canvas, "Panel").AddComponent<RoundRectGraphic>(panel =>
        {
            panel.Alpha = 0;
            panel.shadowObject = shadow;
        });
        // One step only: a shadow that took over the panel's alpha a frame late would show here.
        Host.Step();
        Assert.Equal(Color.Blue, Graphics.Capture().GetPixel(100, 100));
    }

    [SkippableTheory]
    [InlineData(20, 70)]
    [InlineData(-20, 30)]
    public void A_displaced_outline_moves_equally_far_on_both_sides(float factor, int halfWidth)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var camera = AddCamera();
        camera.Size = 100;
        camera.Background = Color.Blue;
        var white = new Texture(1, 1);
        white.SetPixel(0, 0, Color.White);
        new SceneObject("Rectangle").AddComponent<RoundRectMesh>(made =>
        {
            made.roundRect.displaceTexture = white;
            made.roundRect.displaceFactor = factor;
        });
        Host.Step();
        var picture = Graphics.Capture();
        // White displaces by the full factor, so for 20 the half width grows from 50 to 70, with
        // edges at 30 and 170; each is tested 3 pixels to either side.
        int[] places = [97 - halfWidth, 103 - halfWidth, 97 + halfWidth, 103 + halfWidth];
        Assert.Equal([Color.Blue, Color.White, Color.White, Color.Blue], places.Select(x => picture.GetPixel(x, 100)));
    }
}
