using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A button that leads through the gate to the store. The outcome is reported when the button is destroyed with its view.
/// </summary>
public abstract class RateInStoreButton(string analyticsAction) : BaseOpenUrlButton
{
    private bool isRated;
    private int parentalGateAttempts;

    /// <summary>Raised once, when the button is destroyed. Tells whether the store was opened.</summary>
    public event Action<bool>? Callback;

    protected abstract void AskGate(IParentalGateService gate);
    protected abstract void OpenStoreAndCloseView();

    protected void RateApp()
    {
        // The view may have been destroyed while the gate was open.
        if (!this) return;
        isRated = true;
        Messenger.Dispatch(AMEvents.raSuccess);
        OpenStoreAndCloseView();
    }

    protected override void DoAwake() => widgetSettings.parentalGate = ReviewSettingManager.IsParentalGateEnabled;

    protected override void DoTouch()
    {
        if (!widgetSettings.parentalGate) RateApp();
        else if (AppState.instance.parentalGateSvc is { } gate)
        {
            parentalGateAttempts++;
            AskGate(gate);
        }
    }

    protected override void DoDestroy()
    {
        AnalyticsService.TrackEvent(ReviewSettingManager.CreateStringAnalyticsKey(analyticsAction),
            new Dictionary<string, object?>
            {
                ["result"] = isRated,
                ["attempts"] = parentalGateAttempts,
                ["pg"] = widgetSettings.parentalGate
            });
        Callback.Raise(isRated);
    }
}

/// <summary>The button of the review view.</summary>
public sealed class RateUsOpenUrlButton() : RateInStoreButton("btn")
{
    public SceneObject? UIView;

    protected override void AskGate(IParentalGateService gate) =>
        gate.CreateUIView(
            success: _ => RateApp(),
            reject: _ => Messenger.Dispatch(AMEvents.pgReject),
            close: _ => Messenger.Dispatch(AMEvents.pgClose));

    protected override void OpenStoreAndCloseView()
    {
        ReviewRequestProxy.OpenReview();
        Destroy(UIView);
    }
}
