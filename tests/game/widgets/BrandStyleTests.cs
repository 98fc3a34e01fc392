/*
 * Applies brands to a panel that has only a body and a close button, and checks the sizes and
 * colours that the style switcher leaves on them.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class BrandStyleTests : GameTest
{
    [Fact]
    public void Each_brand_dresses_the_panel_and_missing_parts_are_left_out()
    {
        var panel = new SceneObject("Panel");
        var body = Child(panel, "body").AddComponent<RoundRectMesh>();
        var close = Child(panel, "closeButton").AddComponent<RoundRectMesh>();
        body.size = new(400, 300);
        var style = panel.AddComponent<UniversalBrandStyleSwitcher>();

        // ORVANE must keep the 400 by 300 given above, so it is tried before KELVO, which sets 350
        // by 250.
        style.SetStyle(VornAppBrand.ORVANE);
        Assert.Equal(new Vector2(400, 300), body.size);
        style.SetStyle(VornAppBrand.KELVO);
        Assert.Equal((new Vector2(350, 250), 110f), (body.size, body.roundRect.borderRadius));
        Assert.Equal(0.99f, close.roundRect.gradientColor0.r);
        Assert.Throws<ArgumentOutOfRangeException>(() => style.SetStyle((VornAppBrand)77));
    }
}
