/*
 * Renders a glowing card and reads captured pixels to find out when the glow's trail, built up
 * over frames by accumulation, is kept and when it is dropped. The tests step the host, change the
 * glow or the card, step again and compare brightness. Both are skipped when the host can't draw,
 * since they need real pixels.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests.Effects;

public sealed class GlowTrailTests() : GameTest(400, 300, HeadlessHost.CanDraw)
{
    [SkippableFact]
    public void A_glow_that_is_switched_on_again_has_no_old_trail()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        AddCamera().Background = Color.Black;
        var glow = EffectTests.Glow();
        glow.sizeMode = Glow2DObject.SizeMode.Screen;
        glow.accumulation = 0.9f;
        var card = Card("Card", -500, 0, 200, 200, glow.SceneObject);
        Host.Step(2);
        Assert.True(Shines(102));

        glow.Enabled = false;
        Host.Step();
        // The card moves while the glow is off, so light left at 102 could only come from the old
        // trail; 298 is the mirror point about the middle, 200.
        card.Transform.Position = new(500, 0);
        glow.Enabled = true;
        Host.Step();
        Assert.Equal((false, true), (Shines(102), Shines(298)));

        static bool Shines(int x) => Graphics.Capture().GetPixel(x, 150).r > 0;
    }

    [SkippableTheory]
    [InlineData(1.05f, true)]
    [InlineData(2, false)]
    public void A_glow_keeps_its_trail_while_it_wobbles_but_not_when_it_jumps(float growth, bool keeps)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var camera = AddCamera();
        camera.Background = Color.Black;
        camera.Size = 150;
        var glow = EffectTests.Glow();
        glow.accumulation = 0.9f;
        var card = Card("Card", 0, 0, 100, 100, glow.SceneObject);
        Host.Step();
        // Brightness after one frame has no trail in it yet, so it serves as the baseline: more
        // than 0.1 above it means that frames have piled up.
        var fresh = Halo();
        Host.Step(10);
        Assert.True(Halo() > fresh + 0.1f);

        card.Transform.LocalScale = new(growth, 1, 1);
        Host.Step();
        Assert.Equal(keeps, Halo() > fresh + 0.1f);

        // This pixel lies just above the middle of the card.
        static float Halo() => Graphics.Capture().GetPixel(200, 202).r;
    }
}
