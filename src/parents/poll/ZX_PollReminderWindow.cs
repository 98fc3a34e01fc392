/*
 * Slides a window body up from below the screen and back down, and turns touches on its three
 * buttons into events. PrepareToActivate must run before ActivateRoutine, which moves the body to
 * the height recorded there. A touch only raises its event, so the window stays until
 * DeactivateRoutine is called.
 */
using Kelvo.Engine;
using static JollyDishes.ZX_PollConstants;

namespace JollyDishes;

/// <summary>Asks, after the poll was skipped several times, whether the poll should appear again later or never.</summary>
[AlsoNamed("PollReminder")]
public sealed class ZX_PollReminderWindow : Script
{
    public ZX_ToolkitButton RemindLaterButton = null!, DontShowAgainButton = null!, CloseButton = null!;
    public Transform WindowBodyTransform = null!;

    private float reminderWindowBodyY;

    public event Action? OnRemindLater, OnDontShowAgain, OnClose;

    public void PrepareToActivate()
    {
        // The body must stand at its resting height here, because this value is read before the
        // body is moved away and becomes the target of the slide in.
        reminderWindowBodyY = WindowBodyTransform.LocalPosition.y;
        WindowBodyTransform.LocalPosition = WindowBodyTransform.LocalPosition with { y = -OutOfScreenY };
    }

    public void ActivateRoutine() => Move(usable: true, reminderWindowBodyY, TweenLongDuration, EaseOut);
    public void DeactivateRoutine() => Move(usable: false, -OutOfScreenY, TweenShortDuration, EaseIn);

    protected override void OnStart()
    {
        RemindLaterButton.OnTouched += _ => OnRemindLater.Raise();
        DontShowAgainButton.OnTouched += _ => OnDontShowAgain.Raise();
        CloseButton.OnTouched += _ => OnClose.Raise();
    }

    /// <summary>
    /// The buttons switch before the slide starts, so they already react while the window enters
    /// and no longer react while it leaves.
    /// </summary>
    private void Move(bool usable, float y, float seconds, Ease ease)
    {
        RemindLaterButton.CanExecute = usable;
        DontShowAgainButton.CanExecute = usable;
        CloseButton.CanExecute = usable;
        // Ends a slide still under way, so that two tweens don't pull the body to different
        // heights.
        Tweens.Stop(WindowBodyTransform);
        WindowBodyTransform.MoveLocalYTo(y, seconds).With(ease);
    }
}
