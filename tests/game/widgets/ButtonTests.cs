/*
 * Checks the touch life of buttons: press, release, wobble, action and return to the size at rest.
 * Press and Release send the mouse messages straight to a button, and the host then steps frames
 * until the action has written the button's name to the log. ButtonWidget counts touches in
 * process in a static field, which is how one button can block the others, and ButtonWidgetStd
 * keeps a count of its own. The Bouncer tests do the same for BounceTouch, whose lock also spans
 * all instances. Many tests end by comparing the scale with its start, because overlapping effects
 * could otherwise leave a button too large or too small.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class ButtonTests : GameTest
{
    /// <summary>
    /// Seconds from release to action with the default settings. The host runs 60 frames a second,
    /// so this is the 18 frames expected in the timing test; waits add a little to get past it.
    /// </summary>
    private const float Wobble = 0.3f;

    /// <summary>
    /// Names in the order in which the actions ran. A name that appears twice means two actions, so
    /// comparing the whole list also catches extra ones.
    /// </summary>
    private readonly List<string> log = [];

    [Fact]
    public void A_tap_grows_wobbles_acts_once_and_comes_back_to_rest()
    {
        var button = Button("a");
        Press(button);
        Assert.Equal(new Vector3(1.01f, 1.01f, 1), button.Transform.LocalScale);
        Release(button);
        Assert.Equal(1, ButtonWidget.countTouchInProcess);
        Host.Step();
        Assert.True(button.Transform.LocalScale is { x: > 1.03f, y: < 0.97f });
        Assert.Empty(log);
        // The action and the drop of the counter come at the end of the wobble, but the scale is
        // only back at rest one frame later.
        Host.StepSeconds(Wobble);
        Assert.Equal(["a"], log);
        Assert.Equal(0, ButtonWidget.countTouchInProcess);
        Host.Step();
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_finger_that_leaves_does_not_touch()
    {
        var button = Button("a");
        Press(button);
        // The exit comes between press and release, so the size goes back at once and the later
        // release finds no press to complete.
        button.SceneObject.SendMessage("OnMouseExitMT");
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
        Release(button);
        Host.StepSeconds(1);
        Assert.Empty(log);
    }

    [Fact]
    public void A_press_that_becomes_a_drag_does_not_touch()
    {
        var button = Button("a");
        Press(button);
        // Switched on between press and release, this makes the release end the press without a
        // touch, though the size must still go back.
        button.widgetSettings.useMouseDown = true;
        Release(button);
        Host.StepSeconds(1);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
        Assert.Empty(log);
    }

    [Fact]
    public void Of_two_buttons_the_first_acts_unless_the_other_ignores_it_or_is_of_another_kind()
    {
        var first = Button("first");
        var second = Button("second");
        var free = Button("free");
        free.widgetSettings.ignoreMultiTouch = false;
        var std = new SceneObject("std").AddComponent<StdButton>();
        Tap(first);
        Tap(first);
        Tap(second);
        Tap(free);
        Tap(std);
        // The count is 2 for first and free. The second tap on first and the tap on second add
        // nothing, and std is counted by its own class.
        Assert.Equal((2, 1), (ButtonWidget.countTouchInProcess, ButtonWidgetStd.countTouchInProcess));
        Host.StepSeconds(Wobble + 0.1f);
        Assert.Equal(["first", "free"], log.Order());
        Assert.Equal(1, std.Touches);
        Tap(second);
        Host.StepSeconds(Wobble + 0.1f);
        Assert.Contains("second", log);
    }

    /// <summary>
    /// Without a wobble, or with asyncTouch, the action runs within the tap, after 0 frames. A
    /// delay of 2 moves it by 2 frames, and a wobble without asyncTouch holds it back for 0.3 s,
    /// which is 18 frames.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0, 0)]
    [InlineData(true, true, 0, 0)]
    [InlineData(true, true, 2, 2)]
    [InlineData(true, false, 0, 18)]
    public void The_action_comes_with_the_touch_some_frames_later_or_after_the_wobble(bool wobbles, bool async, int delay, int frames)
    {
        var button = Button("a");
        button.widgetSettings.isTouchEffect = wobbles;
        button.widgetSettings.asyncTouch = async;
        button.widgetSettings.asyncFrameRunTouch = delay;
        Tap(button);
        var waited = 0;
        // Counts the frames until the action has run. The limit of 60 ends the loop if it never
        // does, and the comparison below then fails.
        for (; log.Count == 0 && waited < 60; waited++) Host.Step();
        Assert.Equal(frames, waited);
        Host.StepSeconds(1);
        Assert.Equal(["a"], log);
        Assert.Equal(0, ButtonWidget.countTouchInProcess);
    }

    [Fact]
    public void A_button_that_is_hidden_or_fails_in_its_touch_blocks_nobody()
    {
        var hidden = Button("hidden");
        var failing = Button("failing");
        var other = Button("other");
        // Added after the handler that writes the log, so the name is logged before the exception
        // is thrown.
        failing.Touched += _ => throw new InvalidOperationException("as planned");
        Tap(hidden);
        Host.Step(3);
        // Hidden after 3 of 18 frames, the button must drop its effect, never act and give up its
        // place in the count, or the taps below would be blocked.
        hidden.SceneObject.SetActive(false);
        Assert.Equal(Vector3.One, hidden.Transform.LocalScale);
        Tap(failing);
        Host.StepSeconds(Wobble + 0.1f);
        Tap(other);
        Host.StepSeconds(Wobble + 0.1f);
        Assert.Equal(["failing", "other"], log);
    }

    [Fact]
    public void Touches_on_the_way_back_to_rest_do_not_let_the_button_grow()
    {
        var button = Button("a");
        button.widgetSettings.useMouseDown = true;
        button.widgetSettings.afterTouchSkipFrames = 10;
        button.widgetSettings.touchEffect.extraScale = new(2, 2, 1);
        // With useMouseDown a press alone is a touch. Presses come every 0.35 s, or 21 frames,
        // while a touch takes 18 frames and 10 skipped ones, so each press meets a button still on
        // its way back. An extra scale of 2 would make any growth plain.
        for (var i = 0; i < 5; i++)
        {
            Press(button);
            Host.StepSeconds(Wobble + 0.05f);
        }
        Host.StepSeconds(1);
        Assert.Equal(5, log.Count);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_button_that_is_off_hears_nothing()
    {
        var button = Button("a");
        var collider = button.GetComponent<Collider>()!;
        button.widgetSettings.canExecute = false;
        Assert.False(collider.Enabled);
        // The messages go straight to the object and need no collider, so the empty log shows that
        // the button itself also refuses the tap.
        Tap(button);
        Host.StepSeconds(1);
        Assert.Empty(log);
        button.widgetSettings.canExecute = true;
        Assert.True(collider.Enabled);
    }

    [Fact]
    public void The_authors_scale_counts_before_the_widgets_own()
    {
        var button = Button("a");
        // The second scale wins when it is given, so the button rests at 2. The default below is a
        // zero vector, which counts as not given and lets the first scale, 3, apply.
        button.UpdateWidgetScale(new(3, 3, 1), new(2, 2, 1));
        Tap(button);
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 1), button.Transform.LocalScale);
        button.UpdateWidgetScale(new(3, 3, 1), default);
        Tap(button);
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(3, 3, 1), button.Transform.LocalScale);
    }

    [Fact]
    public void One_bounce_locks_all_others_until_it_ends_or_is_cut_short()
    {
        var a = Bouncer("a");
        var b = Bouncer("b");
        a.Click();
        Host.Step(6);
        // Both clicks fall into the bounce of a, 6 frames after its start, and are dropped, not
        // queued: the log still has one entry after the bounce is over.
        b.Click();
        a.Click();
        Host.StepSeconds(0.4f);
        Assert.Equal(["a"], log);
        b.Click();
        Host.Step(6);
        // Hiding b cuts its bounce short. Its size is restored, its action never runs and the lock
        // is opened, or the next click on a would do nothing.
        b.SceneObject.SetActive(false);
        Assert.Equal(Vector3.One, b.Transform.LocalScale);
        // With nothing to bounce, the action is due within a frame instead of after the bounce.
        a.Bounce.ObjectToBounce = null;
        a.Click();
        Host.Step();
        Assert.Equal(["a", "a"], log);
        Host.StepSeconds(0.5f);
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void What_grows_while_it_bounces_has_its_own_size_again_afterwards()
    {
        var bouncer = Bouncer("a");
        bouncer.Bounce.touchBounce.extraScale = new(1.5f, 1.5f, 1);
        bouncer.Click();
        Host.Step(6);
        Assert.InRange(bouncer.Transform.LocalScale.x, 1.4f, 1.6f);
        Host.StepSeconds(0.4f);
        Assert.Equal(Vector3.One, bouncer.Transform.LocalScale);
    }

    [Fact]
    public void A_tapped_thing_stretches_along_its_curves_and_comes_back()
    {
        var thing = new SceneObject("Thing");
        thing.Transform.LocalScale = new(2, 2, 1);
        TapReactionService.Bounce(thing, 0.5f);
        // After 7 frames the width is near 2 * 1.5 = 3 and the height near 2 * 0.8 = 1.6, so the
        // curves multiply the thing's own scale.
        Host.Step(7);
        Assert.InRange(thing.Transform.LocalScale.x, 2.95f, 3.05f);
        Assert.InRange(thing.Transform.LocalScale.y, 1.55f, 1.65f);
        Host.StepSeconds(0.5f);
        Assert.Equal(new Vector3(2, 2, 1), thing.Transform.LocalScale);

        TapReactionService.Bounce(thing, 0.5f);
        // Destroyed in the middle of its bounce; the rest of the effect must not touch it and log
        // an error.
        EngineObject.Destroy(thing);
        Host.StepSeconds(1);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_touch_plays_the_click_unless_it_is_switched_off()
    {
        var quiet = Button("quiet");
        var loud = Button("loud");
        var click = Assets.Load<AudioClip>(AppSettings.instance.ui.uriClick)!.Name;
        quiet.widgetSettings.isAudioEffect = false;
        // Without a wobble the quiet button has finished within its tap, so it does not block the
        // loud one that is tapped in the same frame.
        quiet.widgetSettings.isTouchEffect = false;
        Tap(quiet);
        Assert.False(Host.Hears(click));
        Tap(loud);
        Assert.True(Host.Hears(click));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hidden_or_disabled_button_takes_no_touch_and_blocks_nobody(bool hidden)
    {
        var off = Button("off");
        var other = Button("other");
        if (hidden) off.SceneObject.SetActive(false);
        else off.Enabled = false;
        Press(off);
        // Calls the touch directly, past the mouse messages, and must be refused as well. A touch
        // that was counted here would block the other button.
        off.Touch();
        Tap(other);
        Host.StepSeconds(1);
        Assert.Equal(["other"], log);
        Assert.Equal(Vector3.One, off.Transform.LocalScale);
    }

    [Fact]
    public void A_button_that_acts_on_the_press_keeps_the_size_that_it_got_since()
    {
        var button = Button("a");
        button.widgetSettings.useMouseDown = true;
        Tap(button);
        Host.StepSeconds(1);
        // The size changes between two touches, so the second one must return to 2 and not to the
        // size remembered from the first.
        button.Transform.LocalScale = new(2, 2, 1);
        Tap(button);
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 1), button.Transform.LocalScale);
    }

    /// <summary>
    /// At 0.1 s the touch falls into the growth, which takes 0.3 s; at 1 s the growth is over.
    /// Either way the button must end at 2 and not at the size it happened to have when touched.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1)]
    public void A_button_that_grows_in_has_its_full_size_after_a_touch(float touchedAfter)
    {
        var button = Button("a");
        button.Transform.LocalScale = Vector3.Zero;
        button.Transform.ScaleTo(new Vector3(2, 2, 1), 0.3f);
        Host.StepSeconds(touchedAfter);
        Tap(button);
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 1), button.Transform.LocalScale);
    }

    [Fact]
    public void Touches_leave_the_size_alone_when_they_refresh_the_button_or_meet_its_bounce()
    {
        var button = Button("a");
        // The periodical bounce keeps changing the scale, and each touch refreshes the resting
        // scale in the midst of it. A scale read during a bounce must not be taken for the size at
        // rest.
        button.SceneObject.AddComponent<PeriodicalBounce>(b => b.Period = 0.2f);
        button.widgetSettings.asyncTouch = true;
        button.Touched += b => b.RefreshWidgetScale();
        for (var i = 0; i < 10; i++)
        {
            Tap(button);
            Host.StepSeconds(0.45f);
        }
        // Hiding the button ends whatever effect is still running, so the size at rest can be
        // compared at any moment of the bounce.
        button.SceneObject.SetActive(false);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_second_press_does_not_let_the_button_grow(bool isAllowed)
    {
        var button = Button("a");
        Press(button);
        button.widgetSettings.useMouseDown = true;
        // The other button takes the touch first, so the second press is refused and only "other"
        // is logged. The size must come back in that case too.
        if (!isAllowed) Tap(Button("other"));
        Press(button);
        Release(button);
        Host.StepSeconds(1);
        Assert.Equal([isAllowed ? "a" : "other"], log);
        Assert.Equal(Vector3.One, button.Transform.LocalScale);
    }

    [Fact]
    public void A_button_that_mirrors_itself_at_each_touch_keeps_its_size()
    {
        var button = Button("a");
        button.widgetSettings.asyncTouch = true;
        // With asyncTouch the handler runs before the wobble is over, so the effect must carry the
        // new sign along. Three touches turn x from 1 to -1, to 1 and to -1.
        button.Touched += b => b.Transform.LocalScale = Vector3.Scale(b.Transform.LocalScale, new(-1, 1, 1));
        for (var i = 0; i < 3; i++)
        {
            Tap(button);
            Host.StepSeconds(1);
        }
        Assert.Equal(new Vector3(-1, 1, 1), button.Transform.LocalScale);
    }

    [Fact]
    public void A_picture_keeps_its_size_when_two_buttons_stretch_it_at_once()
    {
        var picture = new SceneObject("Picture");
        var first = Button("first");
        var second = Button("second");
        first.widgetSettings.widget = picture;
        second.widgetSettings.widget = picture;
        Tap(first);
        Host.Step(5);
        // Press and release of the second button come 5 and 10 frames into the first one's wobble
        // of 18. It may not act, and it must not take the stretched size of the shared picture for
        // the real one.
        Press(second);
        Host.Step(5);
        Release(second);
        Host.StepSeconds(1);
        Assert.Equal(["first"], log);
        Assert.Equal(Vector3.One, picture.Transform.LocalScale);
    }

    [Fact]
    public void A_picture_beside_its_button_keeps_its_size_when_it_bounces_during_a_touch()
    {
        var picture = new SceneObject("Picture");
        var button = Button("a");
        button.widgetSettings.widget = picture;
        Tap(button);
        Host.Step(4);
        // Starts a bounce of the picture itself while the button's wobble is stretching it, so two
        // effects write the same scale.
        picture.Transform.Bounce();
        Host.StepSeconds(1);
        Assert.Equal(Vector3.One, picture.Transform.LocalScale);
    }

    private ButtonWidget Button(string name)
    {
        // The collider is made together with the object, so the button already finds it when it is
        // added. The handler that logs is the first on Touched, ahead of those that tests add.
        var button = new SceneObject(name, typeof(BoxCollider)).AddComponent<ButtonWidget>();
        button.Touched += b => log.Add(b.Name);
        return button;
    }

    private Bouncer Bouncer(string name)
    {
        var bouncer = new SceneObject(name).AddComponent<Bouncer>();
        // The inner braces set initialScale on the touchBounce that BounceTouch already has,
        // leaving its other values as they are.
        bouncer.Bounce = new() { ObjectToBounce = bouncer.Transform, touchBounce = { initialScale = Vector3.One } };
        bouncer.Clicked = () => log.Add(name);
        return bouncer;
    }

    /// <summary>
    /// Press and release follow each other without a frame between them; time only passes when a
    /// test steps the host.
    /// </summary>
    private static void Tap(TouchButton button)
    {
        Press(button);
        Release(button);
    }

    private static void Press(TouchButton button) => button.SceneObject.SendMessage("OnMouseDownMT");
    private static void Release(TouchButton button) => button.SceneObject.SendMessage("OnMouseUpAsButtonMT");
}

/// <summary>
/// Counts touches instead of logging them, to show that this kind of button is not blocked by a
/// ButtonWidget.
/// </summary>
internal sealed class StdButton : ButtonWidgetStd
{
    public int Touches;
    protected override void DoTouch() => Touches++;
}

internal sealed class Bouncer : Script
{
    public BounceTouch Bounce = new();
    public Action? Clicked;
    /// <summary>
    /// Each call starts another routine, so it is left to ClickEffect to drop a click during a
    /// running bounce.
    /// </summary>
    public void Click() => StartRoutine(Bounce.ClickEffect(Clicked));
}
