/*
 * Checks two screen covers: STFader, which puts a coloured object before the camera, and
 * VnScreenFaderController, which draws a ScreenImage over the window. The tests start a fade, step
 * the host for part or all of its time, and read the alpha, the callbacks and the fading flag in
 * AppState. For the controller, a fade counts as an open view only while it runs, even if the
 * cover stays afterwards.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class FaderTests : GameTest
{
    private int calls;

    [Fact]
    public void A_cover_stands_before_the_camera_and_calls_back_when_it_is_full()
    {
        AddCamera(5, 2);
        STFader.FadeOut(1, Color.White, () => calls++);
        // Half of the one-second fade, so the alpha is near 0.5 and the callback must still wait.
        Host.Step(30);
        Assert.Equal(new Vector3(5, 2, -999), STFader.FadeObject.Transform.Position);
        Assert.InRange(STFader.Material.Color.a, 0.45f, 0.55f);
        Assert.Equal(0, calls);
        Host.StepSeconds(0.6f);
        Assert.Equal((1, 1f), (calls, STFader.Material.Color.a));
    }

    [Fact]
    public void A_fade_goes_on_in_the_next_scene()
    {
        STFader.FadeIn(0.5f, new(0, 0, 0, 0.6f), () => calls++);
        // A fade in starts from the alpha of the given colour, here 0.6, and not from 1.
        Assert.Equal(0.6f, STFader.Material.Color.a, 4);
        Scenes.Load("TEXT");
        Host.StepSeconds(1);
        Assert.Equal((1, 0f), (calls, STFader.Material.Color.a));
        // A duration of 0 covers at once, while the callback may take up to two frames.
        STFader.FadeOut(0, Color.Black, () => calls++);
        Assert.Equal(1, STFader.Material.Color.a);
        Host.Step(2);
        Assert.Equal(2, calls);
    }

    /// <summary>
    /// In modes run from alpha 1 to 0 and Out modes from 0 to 1. The plain ones switch the image
    /// off at the end, even Out, which has just covered the screen; the Continued ones leave it on.
    /// </summary>
    [Theory]
    [InlineData(VornAppFadingMode.In, 1f, 0f, false)]
    [InlineData(VornAppFadingMode.InContinued, 1f, 0f, true)]
    [InlineData(VornAppFadingMode.Out, 0f, 1f, false)]
    [InlineData(VornAppFadingMode.OutContinued, 0f, 1f, true)]
    public void The_modes_cover_or_uncover_and_hide_or_stay(VornAppFadingMode mode, float from, float to, bool stays)
    {
        VnScreenFaderController.Run(new FadingParams { mode = mode, duration = 0.2f });
        Assert.Equal((from, true), (Cover.Color.a, Cover.Enabled));
        Assert.True(AppState.instance.isShowFadingView);
        Host.StepSeconds(0.3f);
        Assert.Equal((to, stays), (Cover.Color.a, Cover.Enabled));
        Assert.False(AppState.instance.isShowFadingView);
    }

    [Fact]
    public void A_duration_holds_until_another_and_the_event_bus_uncovers()
    {
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, 0.2f);
        Host.StepSeconds(0.25f);
        Assert.True(VnScreenFaderController.IsCovered);
        Host.Resize(1600, 700);
        Assert.Equal(new Rect(0, 0, 1600, 700), Cover.PixelInset);
        // The message carries no duration, so the 0.2 s of the run before still hold and 0.25 s
        // are enough.
        Messenger.Dispatch(AMEvents.uiRunScreenFading, VornAppFadingMode.In);
        Host.StepSeconds(0.25f);
        Assert.False(Cover.Enabled);
        VnScreenFaderController.Stop();
        Host.Step();
        // After Stop a duration of 0 does not mean at once: the alpha is near a half after 0.25 s,
        // as in a fade of about 0.5 s.
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, 0);
        Host.StepSeconds(0.25f);
        Assert.InRange(Search.All<ScreenImage>(includeInactive: true)[^1].Color.a, 0.4f, 0.6f);
    }

    [Fact]
    public void A_fade_counts_as_an_open_view_even_if_the_app_was_reset_during_the_fade_before()
    {
        VnScreenFaderController.Run(VornAppFadingMode.In, 0.2f);
        // The reset clears the fading flag under a running fade, and the next run must set it
        // again.
        AppState.instance.ResetState();
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, 0.2f);
        Assert.True(AppState.instance.isShowFadingView);
        Host.StepSeconds(0.3f);
        Assert.False(AppState.instance.isShowFadingView);
    }

    [Fact]
    public void A_listener_can_uncover_the_screen_softly_as_soon_as_it_is_covered()
    {
        VnScreenFaderController.Run(VornAppFadingMode.OutContinued, 0.2f);
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.uiViewMode, UncoverOnce);
        // The cover is full at 0.2 s and the listener starts to uncover it, so at 0.3 s about half
        // of that second fade is done.
        Host.StepSeconds(0.3f);
        Assert.True(Cover.Enabled);
        Assert.InRange(Cover.Color.a, 0.4f, 0.7f);
        Host.StepSeconds(0.2f);
        Assert.Equal((false, false), (Cover.Enabled, AppState.instance.isShowFadingView));

        void UncoverOnce(VornAppUIViewMode views)
        {
            // Unsubscribes before it starts the fade, so that a further message about views cannot
            // start another one.
            Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.uiViewMode, UncoverOnce);
            VnScreenFaderController.Run(VornAppFadingMode.In, 0.2f);
        }
    }

    /// <summary>
    /// Searches anew at each use and includes inactive objects, so the cover can still be read
    /// after a fade has hidden it.
    /// </summary>
    private static ScreenImage Cover => Search.First<ScreenImage>(includeInactive: true)!;
}
