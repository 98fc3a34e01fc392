using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public enum ButtonAction { MoveRight = 0, MoveLeft = 1 }

/// <summary>An arrow that turns no pages, for old scenes. A tap on it is only written to the log.</summary>
public sealed class PaginationSwiperButton : ClickableSwiperButton
{
    private static readonly ILog log = LogFactory.CreateFor<PaginationSwiperButton>();

    public ButtonAction Action;

    public override void DoTouch() => log.Info(Action == ButtonAction.MoveLeft ? "no left button" : "no right button");
}
