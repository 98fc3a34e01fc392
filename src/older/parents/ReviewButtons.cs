using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The rate button of all views except the review view. Opens the store and closes the view.</summary>
public sealed class RateAppOpenButton() : RateInStoreButton("rateAppButton")
{
    public const string StandardDesign = MenuDesigns.Gate;

    public SceneObject? uiView;
    public bool tryOpenNativeReview;

    protected override void AskGate(IParentalGateService gate) =>
        gate.Show(StandardDesign, success: _ => RateApp(), closed: _ => Messenger.Dispatch(AMEvents.pgClose));

    protected override void OpenStoreAndCloseView()
    {
        if (tryOpenNativeReview) ReviewRequestProxy.OpenReview();
        else ReviewRequestProxy.OpenStore();
        Destroy(uiView);
    }
}

/// <summary>Makes a forced review request, which opens the store.</summary>
public sealed class ReviewButton : BaseOpenUrlButton
{
    protected override void DoTouch() => this.LeaveThroughGate(() => ReviewRequestController.instance.RequestReview(force: true));
}
