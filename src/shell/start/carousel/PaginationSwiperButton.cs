using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public enum ButtonAction { MoveRight = 0, MoveLeft = 1 }

/// <summary>
/// An arrow that turns no pages: a tap only logs that there is no such button. Scenes connect the arrows that do turn pages directly to the
/// strip, without this component.
/// </summary>
public sealed class PaginationSwiperButton : ClickableSwiperButton
{
    private static readonly ILog log = LogFactory.CreateFor<PaginationSwiperButton>();

    public ButtonAction Action;

    public override void DoTouch() => log.Info(Action == ButtonAction.MoveLeft ? "no left button" : "no right button");
}
