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

    /// <summary>Turns the page, on a touch or at the end of a delay. Afterwards, any arrow can request a delayed turn.</summary>
    public override void DoTouch()
    {
        VnAudioHelper.Click();
        if (Action == ButtonAction.MoveLeft) Scroller.MoveLeft();
        else Scroller.MoveRight();
        requester = null;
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
