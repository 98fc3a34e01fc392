/*
 * Plays the BUTTONS scene as a user would, with taps, drags, fingers and keys sent through the
 * host, and reads the result from the scene and from AppState. The constructor loads the scene for
 * each test, and Dispose fails the test if errors were logged on the way. ExpectWhole and
 * OpenAndClose check that the menu still works after rough treatment, and Middle tells which card
 * stands in the centre. The waits matter, since cards and views need time to settle before they
 * are read.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

/// <summary>The gallery of buttons, played by a child with quick fingers and by somebody with keys.</summary>
public sealed class ButtonSceneTests : GameTest
{
    public ButtonSceneTests()
    {
        ProjectContext.Install();
        Host.Load("BUTTONS");
        Host.StepSeconds(1);
    }

    public override void Dispose()
    {
        // Checked before the base class tears the host down, so that an error logged during any
        // test of this class makes it fail.
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1680, 720)]
    public void Ten_quick_taps_on_everything_leave_the_menu_whole(int width, int height)
    {
        Host.Resize(width, height);
        Host.StepSeconds(1);
        // The list is copied first because the taps may open or close views and so change which
        // colliders exist.
        foreach (var button in Search.All<Collider>().Select(c => c.SceneObject).ToArray())
        {
            var at = Host.PixelOf(button);
            for (var i = 0; i < 10; i++)
            {
                Host.Tap(at);
                Host.Step(2);
            }
        }
        ExpectWhole();
    }

    [Fact]
    public void A_swipe_moves_the_cards_and_a_tap_lets_the_middle_one_speak()
    {
        Host.Tap("Middle");
        Assert.True(Host.Hears("LETTERS"));
        Host.StepSeconds(2);
        Host.Drag(new(600, 420), new(400, 420), 12);
        Host.StepSeconds(1);
        Assert.NotEqual("LETTERS", Middle());
        Assert.Equal(0, ButtonWidget.countTouchInProcess);
        var before = Middle();
        // Eight moves to the side must end at the card they began with, which only works if the
        // strip goes round.
        for (var i = 0; i < 8; i++)
        {
            Host.Tap(new Vector2(980, 420));
            Host.StepSeconds(0.6f);
        }
        Assert.Equal(before, Middle());
    }

    [Fact]
    public void A_finger_does_what_the_mouse_does()
    {
        Touch(Host.PixelOf(Host.Find("RU")), default);
        Assert.True(Host.Find("Russian"));
        Host.StepSeconds(1);
        Touch(new(600, 420), new(-15, 0));
        Host.StepSeconds(1);
        Assert.NotEqual("LETTERS", Middle());

        // Holds one finger down for 12 frames. A zero step makes it a tap, and a step of -15 makes
        // it a swipe of 180 pixels, from x 600 to 420.
        void Touch(Vector2 at, Vector2 step)
        {
            Host.TouchDown(7, at);
            for (var i = 0; i < 12; i++)
            {
                Host.Step();
                Host.TouchMove(7, at += step);
            }
            Host.TouchUp(7, at);
            Host.Step(2);
        }
    }

    [Fact]
    public void Keys_reach_every_button()
    {
        Host.Tap(Keys.Down);
        Host.Step(5);
        Host.Tap(Keys.Right);
        Host.StepSeconds(0.6f);
        Assert.Equal("NUMBERS", Middle());
        Host.Tap(Keys.Enter);
        Assert.True(Host.Hears("NUMBERS"));
        Host.StepSeconds(1);
        List<string> reached = [];
        // Each key is followed by the name it selects, so the expected list is a walk from the
        // middle card up to the top row, back down to the languages and up again.
        foreach (var key in (Keys[])[Keys.Up, Keys.Left, Keys.Right, Keys.Right, Keys.Down, Keys.Down, Keys.Right, Keys.Right, Keys.Up])
        {
            Host.Tap(key);
            Host.StepSeconds(0.2f);
            reached.Add(Search.First<InputMTMenu>()!.Selected!.Name);
        }
        Assert.Equal(["Sound", "Info", "Sound", "Music", "Middle", "EN", "RU", "FR", "Middle"], reached);
    }

    [Fact]
    public void A_view_takes_the_keys_until_Escape()
    {
        OpenAndClose(() => Host.Tap("Info"), () => Host.Tap(Keys.Escape));
    }

    private void ExpectWhole()
    {
        Host.StepSeconds(2);
        // The page about the app may be open, with the gate before it.
        for (var i = 0; i < 2 && Search.First<CloseUIView>(); i++)
        {
            Host.Tap(Keys.Escape);
            Host.StepSeconds(2);
        }
        Assert.Equal((0, false, 0), ((int)AppState.instance.uiViewMode, AppState.instance.lockWidgets, ButtonWidget.countTouchInProcess));
        Assert.False(VnScreenFaderController.IsCovered);
        Assert.Null(Search.First<CloseUIView>());
        var strip = Search.First<HScrollProxyWidget>()!;
        // An exact multiple of the pitch shows that the strip has come to rest on a card and not
        // between two.
        Assert.Equal(strip.CurrentItem * strip.ItemPitch, strip.Transform.LocalPosition.x);
        OpenAndClose(() => Host.Tap("Info"), () => Host.Tap("Close"));
        Host.Tap("RU");
        Assert.True(Host.Find("Russian"));
    }

    private void OpenAndClose(Action open, Action close)
    {
        open();
        Host.StepSeconds(1.5f);
        Assert.Equal(VornAppUIViewMode.InfoView, AppState.instance.uiViewMode);
        close();
        Host.StepSeconds(1);
        Assert.False(AppState.instance.isShowUIView);
    }

    /// <summary>
    /// The centre of the view is at world x 0, so the card with the smallest distance from it is
    /// the middle one.
    /// </summary>
    private static string Middle() =>
        Search.First<HScrollProxyWidget>()!.Transform.Children.MinBy(card => MathF.Abs(card.Position.x))!.Name;
}
