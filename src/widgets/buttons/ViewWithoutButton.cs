using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A view whose button is gone. It counts as open until it is closed, hidden or destroyed.</summary>
internal sealed class ViewWithoutButton : Script
{
    public VornAppUIViewMode Mode;

    protected override void OnEnable() => Messenger.Subscribe<VornAppUIViewMode>(AMEvents.closeUIView, ViewClosed);

    protected override void OnDisable()
    {
        Messenger.Unsubscribe<VornAppUIViewMode>(AMEvents.closeUIView, ViewClosed);
        AppState.IfRunning?.uiViewMode &= ~Mode;
        Destroy(this);
    }

    private void ViewClosed(VornAppUIViewMode mode)
    {
        if (mode == Mode) Enabled = false;
    }
}
