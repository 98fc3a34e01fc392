/*
 * Reports how the grown-up leaves the share menu: Share raises Shared and Close raises Closed,
 * both inside the action given to Finish.
 */
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

public sealed class ShareMenuStandardUIView() : GrownUpMenu(VornAppUIViewMode.ShareMenuView, AMEvents.shareClose), IShareMenuUI
{
    public ButtonWidget? shareButton;

    public event EventHandler<ShareMenuEventArgs>? Closed, Shared;

    public void Share() => Finish(() =>
    {
        // Listeners run before the shareSuccess message goes out, so ShareMenuState has already
        // handled the choice by then.
        Shared?.Invoke(this, new() { Action = "touch", MenuType = menuType });
        Messenger.Dispatch(AMEvents.shareSuccess);
    });

    public override void Close() => Finish(() => Closed?.Invoke(this, new() { Action = "close", MenuType = menuType }));

    protected override void DoStart() => Connect(shareButton, Share);
}
