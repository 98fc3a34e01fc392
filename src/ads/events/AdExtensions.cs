/*
 * Subscribes a handler's methods to a unit's events, each wrapped in a delegate that only queues
 * the real call. EventBus runs the queue during its update, so a handler method never runs inside
 * the unit's own raise, and nothing arrives until an EventBus script updates. All kinds share that
 * one queue, so events keep the order in which they were queued, even across units.
 */
namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>
/// Connects the events of an ad unit to a handler. The unit may raise events on any thread, but the handler always runs on the main thread.
/// The ad network never raises events about payments, so they are not connected.
/// </summary>
public static class AdExtensions
{
    /// <summary>
    /// Call this once per unit. The wrappers are new delegates that nobody keeps, so they cannot be
    /// removed again, and a second call with the same handler would make it handle each event
    /// twice. The unit also keeps the handler alive through them. It is best called before Load, so
    /// that no event of the load is missed.
    /// </summary>
    public static IInterstitialAd WithEventsHandledBy(this IInterstitialAd unit, IInterstitialEventsHandler handler)
    {
        unit.InterstitialAdClosed += Later(handler.HandleInterstitialAdClosed);
        unit.InterstitialAdOpening += Later(handler.HandleInterstitialAdOpening);
        unit.InterstitialAdLoaded += Later(handler.HandleInterstitialAdLoaded);
        unit.InterstitialAdFailedToLoad += LaterFailure(handler.HandleInterstitialAdFailedToLoad);
        unit.InterstitialAdLeavingApplication += Later(handler.HandleInterstitialAdLeavingApplication);
        return unit;
    }

    public static IRewardAd WithEventsHandledBy(this IRewardAd unit, IRewardEventsHandler handler)
    {
        unit.RewardAdClosed += Later(handler.HandleRewardedAdClosed);
        unit.RewardAdOpening += Later(handler.HandleRewardedAdOpening);
        unit.RewardAdUserEarnedReward += Later(handler.HandleUserEarnedReward);
        unit.RewardAdLoaded += Later(handler.HandleRewardedAdLoaded);
        unit.RewardAdFailedToLoad += LaterFailure(handler.HandleRewardedAdFailedToLoad);
        unit.RewardAdFailedToShow += LaterFailure(handler.HandleRewardedAdFailedToShow);
        return unit;
    }

    public static IBannerAd WithEventsHandledBy(this IBannerAd unit, IBannerEventsHandler handler)
    {
        unit.BannerAdLoaded += Later(handler.HandleBannerAdLoaded);
        unit.BannerAdClosed += Later(handler.HandleBannerAdClosed);
        unit.BannerAdOpening += Later(handler.HandleBannerAdOpening);
        unit.BannerAdShowing += Later(handler.HandleBannerAdShowing);
        unit.BannerAdHiding += Later(handler.HandleBannerAdHiding);
        unit.BannerAdFailedToLoad += LaterFailure(handler.HandleBannerAdFailedToLoad);
        unit.BannerAdLeavingApplication += Later(handler.HandleBannerAdLeavingApplication);
        return unit;
    }

    /// <summary>
    /// The sender and args are captured when the unit raises the event, but its state is not. By
    /// the time the handler runs, the unit may have moved on, and a closed interstitial may already
    /// be destroyed.
    /// </summary>
    private static EventHandler Later(EventHandler handle) => (sender, args) => EventBus.Enqueue(() => handle(sender, args));

    /// <summary>
    /// Needed beside Later because an EventHandler&lt;AdEventArgs&gt; does not convert to an
    /// EventHandler, and the handler needs the failure message in the args.
    /// </summary>
    private static EventHandler<AdEventArgs> LaterFailure(EventHandler<AdEventArgs> handle) =>
        (sender, args) => EventBus.Enqueue(() => handle(sender, args));
}
