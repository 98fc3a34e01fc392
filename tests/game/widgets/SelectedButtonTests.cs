/*
 * Plays two gestures on a button that counts its actions: a press that leaves the button before
 * release, which may only darken it for a while, and a tap, which must act once.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class SelectedButtonTests : GameTest
{
    private sealed class Button : BaseSelectedButtonWidget
    {
        public int Actions;
        public override void DoAction() => Actions++;
    }

    [Fact]
    public void It_darkens_while_pressed_and_acts_only_when_released_over_itself()
    {
        AddCamera();
        // The value is thrown away; reading the property is what matters.
        _ = InputMT.Instance;
        var o = new SceneObject("Button");
        o.AddComponent<Picture>().Show("Pictures/Panels/TILE_RED");
        o.AddComponent<BoxCollider>();
        var button = o.AddComponent<Button>();
        var material = o.GetComponent<Renderer>()!.Material!;
        Host.Step();

        Host.Pointer.Press(Host.PixelOf(o));
        Host.Step(2);
        Assert.Equal(button.selectingColor, material.Color);
        // The release comes far from the button, so the colour must return without an action.
        Host.Pointer.Move(new(5, 5));
        Host.Step(2);
        Host.Pointer.Release();
        Host.Step(2);
        Assert.Equal((0, Color.White), (button.Actions, material.Color));

        Host.Tap(o);
        Host.Step(2);
        Assert.Equal((1, Color.White), (button.Actions, material.Color));
    }
}
