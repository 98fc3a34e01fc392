/*
 * Checks how views are stacked, opened and closed, and how the buttons and the sound of the game
 * follow them. The constructor wires a view state and an instantiater to fake views and a fake
 * audio controller, which write what happens into one shared list. Tests open views through the
 * instantiater, close them through the state, and compare that list, whose order is part of the
 * expectation. The last test uses the real audio controller and reads the mixer instead.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

public sealed class ViewStackTests : GameTest
{
    /// <summary>
    /// Filled by the audio fake, by the two events of the state and by the close callback of each
    /// view, so it shows the order across all of them.
    /// </summary>
    private readonly List<string> told = [];
    private readonly PlatformUIViewState state;
    private readonly PlatformUIViewInstantiater views;

    public ViewStackTests()
    {
        state = new(new Ears(told));
        state.OnViewOpened += (_, _) => told.Add("opened");
        state.OnViewClosed += (_, _) => told.Add("closed");
        // ParentsQuiz has no factory here, which lets a test ask for a view that cannot be made.
        views = new(new PlatformUIViewResolver(new Dictionary<SViewType, ViewFactory>
        {
            [SViewType.SettingsView] = () => Make(keepsPrevious: false),
            [SViewType.ManualView] = () => Make(keepsPrevious: true),
        }), state);
    }

    [Fact]
    public void Views_lie_on_each_other_unless_one_closes_the_one_before()
    {
        views.Open(SViewType.ManualView);
        views.Open(SViewType.ManualView);
        Assert.Equal(2, state.Views.Count);
        state.CloseCurrentView();
        // The view reports its closing before the state does. There is no "unmute", because one
        // view is still open below.
        Assert.Equal(["mute", "opened", "mute", "opened", "view closed", "closed"], told);

        told.Clear();
        var settings = views.Open(SViewType.SettingsView);
        // A settings view does not keep the one before it. The old view is closed first, which
        // empties the stack and gives the sound back, and only then does the new one mute it
        // again.
        Assert.Equal(["view closed", "closed", "unmute", "mute", "opened"], told);
        Assert.Same(settings, state.CurrentView);

        Assert.Null(views.InstantiateView(SViewType.ParentsQuiz));
        Assert.Same(settings, Assert.Single(state.Views));
        state.CloseAllViews();
        state.CloseCurrentView();
        Assert.Null(state.CurrentView);
        // One "unmute" came from the exchange of the views and one from closing all. Closing on an
        // empty stack does nothing, or there would be a third.
        Assert.Equal(2, told.Count(t => t == "unmute"));
    }

    [Fact]
    public void Views_that_went_with_their_scene_are_off_the_stack()
    {
        views.Open(SViewType.ManualView);
        EngineObject.DestroyNow(state.CurrentView!.Owner);
        // The view was destroyed without being closed through the state, yet it must neither stay
        // on the stack nor leave the game mute.
        Assert.Empty(state.Views);
        Assert.Equal("unmute", told[^1]);
    }

    [Fact]
    public void The_nearest_part_of_all_views_stands_just_before_the_camera()
    {
        AddCamera(5, 7);
        var near = new SceneObject("Near");
        var far = new SceneObject("Far");
        near.Transform.Position = new(90, 0, -5);
        far.Transform.Position = new(0, 90, 3);
        ViewParent.Instance.SetAsChild(near.Transform);
        ViewParent.Instance.SetAsChild(far.Transform);
        Host.Step(2);
        // Both parts take x and y from the camera. The nearer one lands at -990 and the other
        // keeps its distance of 3 - (-5) = 8 behind it, at -982.
        Assert.Equal(new(5, 7, -990), near.Transform.Position);
        Assert.Equal(new(5, 7, -982), far.Transform.Position);
    }

    [Fact]
    public void An_open_button_wobbles_first_and_keeps_still_below_a_menu()
    {
        var clicks = 0;
        var button = new SceneObject("Button").AddComponent<OpenViewButton>();
        button.Construct(views);
        button.ViewType = SViewType.ManualView;
        button.BounceTouch.ObjectToBounce = button.Transform;
        button.OnClick.Add(() => clicks++);

        // In this mode a touch has no effect, even after the time a wobble would need.
        AppState.instance.uiViewMode = VornAppUIViewMode.ReviewView;
        button.SceneObject.SendMessage("OnMouseDownMT");
        Host.StepSeconds(0.5f);
        Assert.Equal(0, clicks);

        AppState.instance.uiViewMode = 0;
        // The second touch falls into the wobble of the first. Nothing opens at once, and half a
        // second later there is one view and one click.
        button.SceneObject.SendMessage("OnMouseDownMT");
        button.SceneObject.SendMessage("OnMouseDownMT");
        Assert.Empty(state.Views);
        Host.StepSeconds(0.5f);
        Assert.Single(state.Views);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_double_tap_on_a_close_button_counts_once()
    {
        var clicks = 0;
        var button = new SceneObject("Button").AddComponent<CloseViewButton>();
        button.BounceTouch.ObjectToBounce = button.Transform;
        button.OnClick.Add(() => clicks++);
        button.SceneObject.SendMessage("OnMouseDownMT");
        // Unlike the open button, this one counts its click at once. The second touch is ignored
        // while the wobble runs, and after half a second a new one counts again.
        button.SceneObject.SendMessage("OnMouseDownMT");
        Assert.Equal(1, clicks);
        Host.StepSeconds(0.5f);
        button.SceneObject.SendMessage("OnMouseDownMT");
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void An_open_view_mutes_the_game_only_if_the_setting_is_on()
    {
        var audio = new UIViewAudioController();
        // With 0 the call to mute leaves both levels at 0; with 1 it lowers them to -80, and
        // enabling brings them back.
        Settings.SetInt("voice_back", 0);
        audio.DisableInGameSound(reduceToHalfVolume: false);
        Assert.Equal((0, 0), Levels());

        Settings.SetInt("voice_back", 1);
        audio.DisableInGameSound(reduceToHalfVolume: false);
        Assert.Equal((-80, -80), Levels());
        audio.EnableInGameSound();
        Assert.Equal((0, 0), Levels());

        static (float sfx, float voice) Levels()
        {
            VornAudioMixer.GetFloat("sfxVolume", out var sfx);
            VornAudioMixer.GetFloat("voiceBackVolume", out var voice);
            return (sfx, voice);
        }
    }

    private TestView Make(bool keepsPrevious)
    {
        // Keeps is set in the callback of AddComponent, so the view already has its answer when
        // the factory returns it to the instantiater.
        var view = new SceneObject("View").AddComponent<TestView>(v => v.Keeps = keepsPrevious);
        view.OnViewClosed.Add(() => told.Add("view closed"));
        return view;
    }

    private sealed class TestView : View
    {
        public bool Keeps;
        public override bool IsDontDestroyPreviousView => Keeps;
    }

    private sealed class Ears(List<string> told) : IViewAudioController
    {
        public void DisableInGameSound(bool reduceToHalfVolume) => told.Add("mute");
        public void EnableInGameSound() => told.Add("unmute");
    }
}
