/*
 * These tests drive the buttons that open, close, show and hide views or open links, and check how
 * they deal with fades, delays, the Escape key and the parental gate. A typical test builds a
 * button, calls `Touch`, which presses it and lets simulated time pass, then looks at the children
 * of `container`, at `AppState` and at `log`. The log collects the view events in the order they
 * are sent, so comparing it checks both their number and their sequence. `AppState.instance`
 * carries the open view's mode, the widget lock and the gate service between the buttons.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class ViewButtonTests : GameTest
{
    private const VornAppUIViewMode Mode = VornAppUIViewMode.SettingsView;
    /// <summary>
    /// Seconds to step after a touch so that a button without fade or delay has finished its work.
    /// Longer waits are written as this value plus the extra time.
    /// </summary>
    private const float Wobble = 0.35f;

    private readonly List<string> log = [];
    private readonly SceneObject container;

    public ViewButtonTests()
    {
        RemoteFile.StartServices();
        AddCamera();
        container = new SceneObject("UIContainer");
        _ = AppState.instance;
        // Lets the scene settle before the subscriptions below, so that the log holds nothing from
        // the setup.
        Host.Step(10);
        // Only the part after the first dot of an event's name is logged. The expected strings
        // therefore keep the spelling of the event itself, as in "breakCloseUIView" beside
        // "CloseUIView".
        foreach (var name in (string[])[AMEvents.beforeCreateUIView, AMEvents.cancelCreateUIView, AMEvents.closeUIView,
            AMEvents.afterCloseUIView, AMEvents.breakCloseUIView])
            Messenger.Subscribe<VornAppUIViewMode>(name, _ => log.Add(name.Split('.')[1]));
        Messenger.Subscribe<VornAppUIViewMode, bool>(AMEvents.showUIView, (_, made) => log.Add($"ShowUIView {made}"));
    }

    [Fact]
    public void A_view_opens_once_and_again_after_it_was_closed()
    {
        var open = Opener();
        Touch(open, Wobble);
        // A touch while the view is open must leave no trace: one child in the container, and no
        // second "BeforeCreateUIView" in the log before the close.
        Touch(open, Wobble);
        var view = Assert.Single(container.Transform.Children).SceneObject;
        Assert.Equal(Mode, AppState.instance.uiViewMode);

        var close = Child(view, "Close test").AddComponent<CloseUIView>(c => c.UIViewMode = Mode);
        Touch(close, Wobble);
        // A destroyed engine object converts to false, so this checks that the view is really gone
        // and not merely hidden.
        Assert.False(view);
        Assert.False(AppState.instance.isShowUIView);
        Touch(open, Wobble);
        Assert.Single(container.Transform.Children);
        Assert.Equal(["BeforeCreateUIView", "ShowUIView True", "CloseUIView", "AfterCloseUIView", "BeforeCreateUIView", "ShowUIView True"],
            log);
    }

    [Fact]
    public void A_view_whose_close_button_names_another_kind_keeps_none_of_the_others_shut()
    {
        Touch(Opener(), Wobble);
        // Uses the close button that came with the opened view, with whatever mode it carries.
        // Closing through it must still clear the open state, or the next opener would be blocked.
        Touch(Search.First<CloseUIView>()!, 2);
        Assert.Empty(container.Transform.Children);
        Touch(Opener(), Wobble);
        Assert.Single(container.Transform.Children);
    }

    [Theory]
    [InlineData("close")]
    [InlineData("hide")]
    [InlineData("destroy")]
    public void A_view_whose_button_is_gone_counts_as_open_until_it_goes_too(string end)
    {
        var open = Opener();
        Touch(open, Wobble);
        // The opener goes first, so the open state has to follow the view and not the button that
        // made it. Each way of ending the view, by event, hiding or destruction, must then clear
        // it.
        EngineObject.Destroy(open.SceneObject);
        Host.Step(2);
        Assert.True(AppState.instance.isShowUIView);

        var view = container.Transform.GetChild(0).SceneObject;
        if (end == "close") Messenger.Dispatch(AMEvents.closeUIView, Mode);
        if (end == "hide") view.SetActive(false);
        if (end == "destroy") EngineObject.Destroy(view);
        Host.Step();
        Assert.False(AppState.instance.isShowUIView);
    }

    [Fact]
    public void A_missing_view_keeps_none_of_the_others_shut()
    {
        // No view can be made from this address, so the attempt ends with "ShowUIView False". The
        // next opener has to work in spite of that, even with `DummyView` set as the current mode.
        Touch(Opener(o => o.uriUIView = "UI/nowhere"), Wobble);
        Assert.Equal(["BeforeCreateUIView", "ShowUIView False"], log);
        AppState.instance.uiViewMode = VornAppUIViewMode.DummyView;
        Touch(Opener(), Wobble);
        Assert.Single(container.Transform.Children);
    }

    [Theory]
    [InlineData("pass", true)]
    [InlineData("refuse", false)]
    [InlineData("close", false)]
    [InlineData("broken", false)]
    [InlineData("off", true)]
    public void The_gate_decides_whether_the_view_comes(string answer, bool opens)
    {
        // A gate that is off or broken settles the matter during the touch, with no answer from
        // the test: off lets the view come, broken cancels it. The other three answers are given
        // after the touch, while the button is waiting.
        var gate = new Gate { Off = answer == "off", Broken = answer == "broken" };
        AppState.instance.parentalGateSvc = gate;
        Touch(Opener(o => o.widgetSettings.parentalGate = true), Wobble);
        if (answer == "pass") gate.Pass();
        if (answer == "refuse") gate.Refuse();
        if (answer == "close") gate.Close();
        Assert.Equal(["BeforeCreateUIView", opens ? "ShowUIView True" : "CancelCreateUIView"], log);
        Assert.Equal(opens, AppState.instance.isShowUIView);
    }

    [Fact]
    public void Behind_a_fade_the_view_comes_when_the_screen_is_covered()
    {
        var open = Opener(o => o.fading = true);
        // The view must be absent at 0.95 seconds after the touch and present at 1.15, so the
        // screen is covered in between. The button stays blocked until the fade has cleared as
        // well, which is checked at 1.75.
        Touch(open, Wobble + 0.6f);
        Assert.Empty(container.Transform.Children);
        Host.StepSeconds(0.2f);
        Assert.Single(container.Transform.Children);
        Assert.False(open.widgetSettings.canExecute);
        Host.StepSeconds(0.6f);
        Assert.True(open.widgetSettings.canExecute);
        Assert.Equal(Mode, AppState.instance.uiViewMode);

        var close = Child(container.Transform.GetChild(0).SceneObject, "Close test")
            .AddComponent<CloseUIView>(c =>
            {
                c.UIViewMode = Mode;
                c.fading = true;
            });
        // At 0.65 seconds the fade is under way and the widgets are locked. After 1.2 more the
        // view is gone, the lock is released and the covering image is disabled but still exists.
        Touch(close, Wobble + 0.3f);
        Assert.True(AppState.instance.lockWidgets);
        Host.StepSeconds(1.2f);
        Assert.Empty(container.Transform.Children);
        Assert.False(AppState.instance.lockWidgets);
        Assert.False(Search.First<ScreenImage>(includeInactive: true)!.Enabled);
    }

    [Fact]
    public void A_scene_that_goes_in_the_middle_of_a_fade_leaves_no_lock_and_no_cover()
    {
        Touch(Opener(o => o.fading = true), Wobble + 0.1f);
        Assert.True(AppState.instance.isShowFadingView);
        // Loading another scene at 0.45 seconds removes the objects that were running the fade.
        // The mode and the lock live in `AppState`, outside that scene, and so must be reset all
        // the same.
        Scenes.Load("TEXT");
        Host.StepSeconds(2);
        Assert.Equal((0, false), ((int)AppState.instance.uiViewMode, AppState.instance.lockWidgets));
        Assert.Null(Search.First<ScreenImage>(includeInactive: true));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_close_button_that_cannot_act_says_so()
    {
        var close = Child(container, "Close").AddComponent<CloseUIView>();
        // A close button that may not act has to report it with its own event and leave the view
        // alone.
        close.widgetSettings.canExecute = false;
        Touch(close, Wobble);
        Assert.Equal(["breakCloseUIView"], log);
        Assert.True(container);
    }

    [Fact]
    public void Escape_closes_but_not_behind_the_gate()
    {
        Child(container, "Close").AddComponent<CloseUIView>(c => c.isHookEsc = true);
        // While the gate is the current view, Escape must not reach the button beneath it. Setting
        // the mode back to 0 shows that the same button does react otherwise.
        AppState.instance.uiViewMode = VornAppUIViewMode.ParentalGateView;
        Escape();
        Assert.True(container);
        AppState.instance.uiViewMode = 0;
        Escape();
        Assert.False(container);
    }

    [Fact]
    public void The_press_of_Escape_that_opened_a_view_does_not_close_it()
    {
        // The key is already down when the close button appears. Only a press that begins
        // afterwards may count, or one keystroke would open a view and close it again.
        Host.Hold(Keys.Escape);
        Host.Step();
        Child(container, "Close").AddComponent<CloseUIView>(c => c.isHookEsc = true);
        Host.Step();
        Host.Release(Keys.Escape);
        Host.StepSeconds(Wobble);
        Assert.True(container);
    }

    [Fact]
    public void Escape_closes_the_view_on_top_first()
    {
        var upper = new SceneObject("Upper");
        // `upper` gets its button last and counts as the top view. One press must close one view
        // only, so the container survives the first Escape.
        foreach (var view in (SceneObject[])[container, upper])
            Child(view, "Close").AddComponent<CloseUIView>(c => c.isHookEsc = true);
        Escape();
        Assert.Equal((true, false), ((bool)container, (bool)upper));
        Escape();
        Assert.False(container);
    }

    [Fact]
    public void A_delayed_close_waits_in_real_time_and_tells_once()
    {
        var close = Child(container, "Close").AddComponent<CloseUIViewWithDelay>();
        close.widgetSettings.isTouchEffect = false;
        // Stops scaled time, so a delay measured in it would never end. The view is still there
        // after 0.4 seconds and gone after 0.6.
        Time.Scale = 0;
        Touch(close, 0.4f);
        // A second touch during the delay adds "breakCloseUIView" but no further pair of close
        // events.
        Touch(close, 0);
        Assert.True(container);
        Assert.Equal(["CloseUIView", "AfterCloseUIView", "breakCloseUIView"], log);
        Host.StepSeconds(0.2f);
        Assert.False(container);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_view_that_was_hidden_while_it_closed_can_be_closed_later(bool fading)
    {
        var close = Child(container, "Close").AddComponent<CloseUIViewWithDelay>(c => c.fading = fading);
        Touch(close, Wobble);
        // Hiding the view interrupts the close that is already running. The button must not stay
        // blocked by it: once shown again, a fresh touch closes the view, with 1.4 extra seconds
        // to cover the fading case.
        container.SetActive(false);
        Host.StepSeconds(1);
        container.SetActive(true);
        Touch(close, Wobble + 1.4f);
        Assert.False(container);
    }

    [Fact]
    public void Hiding_behind_a_refused_gate_leaves_the_view_open()
    {
        var gate = new Gate();
        AppState.instance.parentalGateSvc = gate;
        Touch(Switch(show: true), Wobble);
        Assert.True(container.ActiveSelf);
        var hide = Switch(show: false);
        hide.widgetSettings.parentalGate = true;
        Touch(hide, Wobble);
        // A refusal has to leave both halves of the state as they were, the active container and
        // the mode in `AppState`. Only after the gate is passed do both change together.
        gate.Refuse();
        Assert.Equal((true, Mode), (container.ActiveSelf, AppState.instance.uiViewMode));
        Touch(hide, Wobble);
        gate.Pass();
        Assert.Equal((false, (VornAppUIViewMode)0), (container.ActiveSelf, AppState.instance.uiViewMode));
    }

    [Fact]
    public void A_view_that_is_called_back_while_it_fades_away_keeps_no_other_shut()
    {
        var hide = Switch(show: false);
        var show = Switch(show: true);
        hide.fading = true;
        Touch(hide, Wobble);
        // This touch comes 0.35 seconds into the fade. The hide is expected to win: the container
        // ends up inactive and the mode is 0, so other views can open.
        Touch(show, 2);
        Assert.Equal((false, (VornAppUIViewMode)0), (container.ActiveSelf, AppState.instance.uiViewMode));
    }

    /// <summary>
    /// Both settings of `customInfoUIView` must give the same result. The second touch adds no
    /// second page, and after the page's own close button was used the third touch brings one
    /// again.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_info_page_comes_once_and_can_come_again(bool isOwnTask)
    {
        var info = new SceneObject("Info").AddComponent<InfoButton>();
        info.infoSettings.customInfoUIView = isOwnTask;
        info.widgetSettings.parentalGate = false;
        info.infoSettings.parentUIView = container;
        Host.Step();
        Touch(info, Wobble);
        Touch(info, 2);
        var page = Assert.Single(container.Transform.Children);
        Assert.Equal("InfoUIViewControl", page.Name);
        Assert.True(AppState.instance.isShowUIView);
        Touch(page.SceneObject.GetComponentInChildren<CloseUIView>()!, 2);
        Assert.False(AppState.instance.isShowUIView);
        Touch(info, 2);
        Assert.Single(container.Transform.Children);
    }

    [Fact]
    public void Links_open_behind_the_gate_and_are_counted()
    {
        var gate = new Gate();
        AppState.instance.parentalGateSvc = gate;
        var button = new SceneObject("Link").AddComponent<UriOpenButton>(b => b.defaultUri = "https://example.org/page");
        Touch(button, Wobble);
        gate.Refuse();
        Assert.Empty(Host.OpenedLinks);
        // With the widgets locked the button must not even ask the gate, so the count stays at 1
        // from the refused touch. `ignoreLockWidget` then lifts the lock for this button alone.
        AppState.instance.lockWidgets = true;
        Touch(button, Wobble);
        Assert.Equal(1, gate.Asked);
        button.ignoreLockWidget = true;
        Touch(button, Wobble);
        gate.Pass();
        Assert.Equal(["https://example.org/page"], Host.OpenedLinks);
        // Three touches, but one opened link: neither the refused nor the locked one may be
        // counted.
        Assert.Equal(1, Settings.GetInt("vnk_UriOpenButton"));
    }

    [Fact]
    public void A_link_opens_although_its_button_has_disappeared_while_the_gate_was_open()
    {
        var gate = new Gate();
        AppState.instance.parentalGateSvc = gate;
        var button = new SceneObject("Link").AddComponent<UriOpenButton>(b => b.defaultUri = "https://example.org/page");
        Touch(button, Wobble);
        // The button is destroyed while the gate waits for its answer, so opening the link must
        // not depend on the button still existing.
        EngineObject.Destroy(button.SceneObject);
        Host.Step();
        gate.Pass();
        Assert.Equal(["https://example.org/page"], Host.OpenedLinks);
    }

    [Fact]
    public void A_table_of_addresses_is_completed_with_the_default()
    {
        var label = new UriLabel { uriSettings = { defaultUri = "https://example.org" } };
        // The table names iOS only. `GetUri` is expected to return the default, and afterwards the
        // table holds two entries.
        label.uriSettings.uri = new() { [VornAppPlatform.ios] = "https://example.com" };
        Assert.Equal("https://example.org", label.GetUri());
        Assert.Equal(2, label.uriSettings.uri.Count);
    }

    /// <summary>
    /// `change` runs last and can override the defaults. The gate is off unless a test turns it on,
    /// since a touch would otherwise wait for an answer.
    /// </summary>
    private static OpenUIView Opener(Action<OpenUIView>? change = null) => new SceneObject("Open").AddComponent<OpenUIView>(o =>
    {
        o.modeUIView = Mode;
        o.widgetSettings.parentalGate = false;
        change?.Invoke(o);
    });

    /// <summary>
    /// Unlike `Opener`, this creates no view but switches the existing `container` on or off.
    /// </summary>
    private ActiveUIView Switch(bool show) => new SceneObject("Switch").AddComponent<ActiveUIView>(a =>
    {
        a.modeUIView = Mode;
        a.UIView = container;
        a.makeActive = show;
        a.widgetSettings.parentalGate = false;
    });

    /// <summary>
    /// Calls the button directly, without a pointer, so no test here depends on where a button lies
    /// on the screen.
    /// </summary>
    private void Touch(ButtonWidget button, float seconds)
    {
        button.Touch();
        Host.StepSeconds(seconds);
    }

    private void Escape()
    {
        Host.Tap(Keys.Escape);
        Host.StepSeconds(Wobble);
    }
}
