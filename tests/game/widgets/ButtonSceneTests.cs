using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

/// <summary>The gallery of buttons, played by a child with quick fingers and by somebody with keys.</summary>
public sealed class ButtonSceneTests : IDisposable
{
    private readonly HeadlessHost host = new();

    public ButtonSceneTests()
    {
        ProjectContext.Install();
        host.Load("BUTTONS");
        host.StepSeconds(1);
    }

    public void Dispose()
    {
        Assert.Empty(host.Errors);
        host.Dispose();
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1680, 720)]
    public void Ten_quick_taps_on_everything_leave_the_menu_whole(int width, int height)
    {
        host.Resize(width, height);
        host.StepSeconds(1);
        foreach (var button in Search.All<Collider>().Select(c => c.SceneObject).ToArray())
        {
            var at = host.PixelOf(button);
            for (var i = 0; i < 10; i++)
            {
                host.Tap(at);
                host.Step(2);
            }
        }
        ExpectWhole();
    }

    [Fact]
    public void A_swipe_moves_the_cards_and_a_tap_lets_the_middle_one_speak()
    {
        host.Tap("Middle");
        Assert.True(host.Hears("LETTERS"));
        host.StepSeconds(2);
        host.Drag(new(600, 420), new(400, 420), 12);
        host.StepSeconds(1);
        Assert.NotEqual("LETTERS", Middle());
        Assert.Equal(0, ButtonWidget.countTouchInProcess);
        var before = Middle();
        for (var i = 0; i < 8; i++)
        {
            host.Tap(new Vector2(980, 420));
            host.StepSeconds(0.6f);
        }
        Assert.Equal(before, Middle());
    }

    [Fact]
    public void A_finger_does_what_the_mouse_does()
    {
        Touch(host.PixelOf(host.Find("RU")), default);
        Assert.True(host.Find("Russian"));
        host.StepSeconds(1);
        Touch(new(600, 420), new(-15, 0));
        host.StepSeconds(1);
        Assert.NotEqual("LETTERS", Middle());

        void Touch(Vector2 at, Vector2 step)
        {
            host.TouchDown(7, at);
            for (var i = 0; i < 12; i++)
            {
                host.Step();
                host.TouchMove(7, at += step);
            }
            host.TouchUp(7, at);
            host.Step(2);
        }
    }

    [Fact]
    public void Keys_reach_every_button()
    {
        host.Tap(Keys.Down);
        host.Step(5);
        host.Tap(Keys.Right);
        host.StepSeconds(0.6f);
        Assert.Equal("NUMBERS", Middle());
        host.Tap(Keys.Enter);
        Assert.True(host.Hears("NUMBERS"));
        host.StepSeconds(1);
        List<string> reached = [];
        foreach (var key in (Keys[])[Keys.Up, Keys.Left, Keys.Right, Keys.Right, Keys.Down, Keys.Down, Keys.Right, Keys.Right, Keys.Up])
        {
            host.Tap(key);
            host.StepSeconds(0.2f);
            reached.Add(Search.First<InputMTMenu>()!.Selected!.Name);
        }
        Assert.Equal(["Sound", "Info", "Sound", "Music", "Middle", "EN", "RU", "FR", "Middle"], reached);
    }

    [Fact]
    public void A_view_takes_the_keys_until_Escape()
    {
        OpenAndClose(() => host.Tap("Info"), () => host.Tap(Keys.Escape));
    }

    private void ExpectWhole()
    {
        host.StepSeconds(2);
        // The page about the app may be open, with the gate before it.
        for (var i = 0; i < 2 && Search.First<CloseUIView>(); i++)
        {
            host.Tap(Keys.Escape);
            host.StepSeconds(2);
        }
        Assert.Equal((0, false, 0), ((int)AppState.instance.uiViewMode, AppState.instance.lockWidgets, ButtonWidget.countTouchInProcess));
        Assert.False(VnScreenFaderController.IsCovered);
        Assert.Null(Search.First<CloseUIView>());
        var strip = Search.First<HScrollProxyWidget>()!;
        Assert.Equal(strip.CurrentItem * strip.ItemPitch, strip.Transform.LocalPosition.x);
        OpenAndClose(() => host.Tap("Info"), () => host.Tap("Close"));
        host.Tap("RU");
        Assert.True(host.Find("Russian"));
    }

    private void OpenAndClose(Action open, Action close)
    {
        open();
        host.StepSeconds(1.5f);
        Assert.Equal(VornAppUIViewMode.InfoView, AppState.instance.uiViewMode);
        close();
        host.StepSeconds(1);
        Assert.False(AppState.instance.isShowUIView);
    }

    private static string Middle() => Search.First<HScrollProxyWidget>()!.Transform.Children.MinBy(card => MathF.Abs(card.Position.x))!.Name;
}
