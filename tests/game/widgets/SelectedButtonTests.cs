using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class SelectedButtonTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    private sealed class Button : BaseSelectedButtonWidget
    {
        public int Actions;
        public override void DoAction() => Actions++;
    }

    [Fact]
    public void It_darkens_while_pressed_and_acts_only_when_released_over_itself()
    {
        new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>().Transform.Position = new(0, 0, -1000);
        _ = InputMT.Instance;
        var o = new SceneObject("Button");
        o.AddComponent<Picture>().Show("Pictures/Panels/TILE_RED");
        o.AddComponent<BoxCollider>();
        var button = o.AddComponent<Button>();
        var material = o.GetComponent<Renderer>()!.Material!;
        host.Step();

        host.Pointer.Press(host.PixelOf(o));
        host.Step(2);
        Assert.Equal(button.selectingColor, material.Color);
        host.Pointer.Move(new(5, 5));
        host.Step(2);
        host.Pointer.Release();
        host.Step(2);
        Assert.Equal((0, Color.White), (button.Actions, material.Color));

        host.Tap(o);
        host.Step(2);
        Assert.Equal((1, Color.White), (button.Actions, material.Color));
    }
}
