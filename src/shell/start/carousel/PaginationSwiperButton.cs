using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public enum ButtonAction { MoveRight = 0, MoveLeft = 1 }

/// <summary>Only logs a line when it is tapped. Scenes connect the arrows that turn pages directly to the strip.</summary>
public sealed class PaginationSwiperButton : ClickableSwiperButton
{
    private static readonly ILog log = LogFactory.CreateFor<PaginationSwiperButton>();

    public ButtonAction Action;

    public override void DoTouch() => log.Info(Action == ButtonAction.MoveLeft ? "no left button" : "no right button");
}
