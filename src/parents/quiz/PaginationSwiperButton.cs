using Kelvo.ToolKit.Widgets;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>An arrow that turns one page.</summary>
public sealed class PaginationSwiperButton : ClickableSwiperButton
{
    public enum ButtonAction { MoveRight = 0, MoveLeft = 1 }

    /// <summary>The arrow whose request blocks all further requests.</summary>
    private static PaginationSwiperButton? blocker;

    public ParentQuizSwiper Scroller = null!;
    public ButtonAction Action;

    /// <summary>After a request, all arrows ignore further requests until one of them turns the page.</summary>
    public static bool CanBeRequested => !blocker;

    public override void DoTouch()
    {
        if (Action == ButtonAction.MoveLeft) Scroller.MoveLeft();
        else Scroller.MoveRight();
        blocker = null;
    }

    /// <summary>Turns the page after the delay, even while the arrow is hidden.</summary>
    public void RequestDelayedExecution(float delay)
    {
        if (!CanBeRequested) return;
        blocker = this;
        CallLater(DoTouch, delay);
    }
}
