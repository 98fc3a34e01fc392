using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>An arrow that turns one page.</summary>
public sealed class PaginationSwiperButton : ClickableSwiperButton
{
    public enum ButtonAction { MoveRight = 0, MoveLeft = 1 }

    /// <summary>The arrow that will turn the page after a delay.</summary>
    private static PaginationSwiperButton? requester;

    public ParentQuizSwiper Scroller = null!;
    public ButtonAction Action;

    /// <summary>Only one arrow at a time can wait to turn the page.</summary>
    public static bool CanBeRequested => !requester;

    public override void DoTouch()
    {
        // From now on, a new delayed turn can be requested. Kept for old scenes: if an arrow is touched during the delay, the delayed turn
        // still takes place.
        requester = null;
        VnAudioHelper.Click();
        if (Action == ButtonAction.MoveLeft) Scroller.MoveLeft();
        else Scroller.MoveRight();
    }

    public void RequestDelayedExecution(float delay)
    {
        if (!CanBeRequested) return;
        requester = this;
        StartRoutine(VnRoutineHelper.WaitThenCallback(delay, DoTouch));
    }

    protected override void OnDisable()
    {
        if (requester == this) requester = null;
    }
}
