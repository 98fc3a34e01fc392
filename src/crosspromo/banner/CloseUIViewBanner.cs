/*
 * Sends the closing messages around the release of the banner's copy and the inherited close
 * action.
 */
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Closes an app's own banner at once, without a fade.</summary>
public sealed class CloseUIViewBanner : CloseUIView
{
    public void OverrideOnAction()
    {
        // Otherwise the original could hand out this closed copy again.
        GetComponentInParents<PromoBannerCopy>()?.ReleaseCopy();
        OnAction();
    }

    protected override void DoTouch()
    {
        beforeTemplateCloseEvent.Raise(this);
        Messenger.Dispatch(AMEvents.closeUIView, UIViewMode);
        OverrideOnAction();
        Messenger.Dispatch(AMEvents.afterCloseUIView, UIViewMode);
    }
}
