/*
 * These tests check how a widget reacts to presses, by stretching or by spinning. The constructor
 * builds the pointer emulation and a menu with one widget, then lets a second pass. Each test adds
 * one reaction, steps once and sends input in window coordinates, where (500, 300) hits the
 * widget's centre.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

/// <summary>One widget of 200 × 200 in the middle of a window of 1000 × 600.</summary>
public sealed class WidgetReactionTests : GameTest
{
    private readonly SpriteGUIWidget widget;

    public WidgetReactionTests() : base(1000, 600)
    {
        _ = InputMT.Instance;
        new SceneObject("Pointer").AddComponent<MouseEmulator>();
        var menus = new SceneObject("Menus") { Layer = 5 }.AddComponent<SpriteGUIController>();
        widget = Child(menus.root_widget!.SceneObject, "Widget").AddComponent<SpriteGUIWidget>(w =>
        {
            w.NonmeshBounds = new(default, new(200, 200));
            w.CollisionMode = SpriteGUIWidget.CollisionModes.Geometry;
        });
        Host.StepSeconds(1);
    }

    [Fact]
    public void A_press_stretches_the_widget_and_it_comes_back()
    {
        var wobble = widget.SceneObject.AddComponent<WidgetWobbleReaction>();
        Host.Step();
        Host.Pointer.Press(new(500, 300));
        Host.Step(3);
        Assert.True(wobble.IsReacting);
        Assert.True(widget.NormalizationScale.x > 1 && widget.NormalizationScale.y < 1);
        Host.Pointer.Release();
        Host.StepSeconds(0.6f);
        // Compared exactly: after the release the scale must be back at one, not just close to it.
        Assert.Equal((false, Vector2.One), (wobble.IsReacting, widget.NormalizationScale));
        wobble.Locked = true;
        Host.Tap(500, 300);
        Assert.False(wobble.IsReacting);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_held_pointer_that_slides_onto_it_counts_unless_only_clicks_do(bool clickOnly, bool reacts)
    {
        var wobble = widget.SceneObject.AddComponent<WidgetWobbleReaction>(w => w.ReactToClickOnly = clickOnly);
        Host.Step();
        // The drag starts at x = 100, left of the widget's edge at 400, and ends on its centre.
        // The press itself therefore misses the widget.
        Host.Drag(new(100, 300), new(500, 300));
        Assert.Equal(reacts, wobble.IsReacting);
    }

    [Fact]
    public void A_press_spins_the_widget_until_it_is_still()
    {
        var swirl = widget.SceneObject.AddComponent<WidgetSwirlReaction>(s => s.Speed = 200);
        Host.Step();
        Host.Tap(500, 300);
        Host.StepSeconds(0.6f);
        Assert.False(swirl.IsReacting);
        // The spin leaves the widget turned; unlike the stretch, it doesn't return to where it
        // began.
        Assert.InRange(widget.Transform.LocalEulerAngles.z, 40, 70);
    }
}
