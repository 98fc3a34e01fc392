/*
 * Describes handlers with two sides: Handle methods take events in from ad units, and the
 * inherited events give them out to listeners. AdExtensions connects the first side to the units,
 * and AdEventsRelay offers the second to the app.
 */
namespace Kelvo.ToolKit.AdvertisementService;

public interface IInterstitialEventsHandler : IInterstitialAdEvents
{
    void HandleInterstitialAdClosed(object? sender, EventArgs args);
    void HandleInterstitialAdOpening(object? sender, EventArgs args);
    void HandleInterstitialAdLoaded(object? sender, EventArgs args);
    /// <summary>
    /// Failures carry AdEventArgs, whose Message holds the reason.
    /// </summary>
    void HandleInterstitialAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleInterstitialAdLeavingApplication(object? sender, EventArgs args);
    /// <summary>
    /// WithEventsHandledBy does not connect this method, nor the payment methods of the other
    /// kinds.
    /// </summary>
    void HandleInterstitialAdPaid(object? sender, EventArgs args);
}

/// <summary>
/// The methods say "Rewarded" where the events say "Reward": HandleRewardedAdClosed belongs to
/// RewardAdClosed, and HandleUserEarnedReward to RewardAdUserEarnedReward.
/// </summary>
public interface IRewardEventsHandler : IRewardAdEvents
{
    void HandleRewardedAdClosed(object? sender, EventArgs args);
    void HandleRewardedAdOpening(object? sender, EventArgs args);
    void HandleUserEarnedReward(object? sender, EventArgs args);
    void HandleRewardedAdLoaded(object? sender, EventArgs args);
    void HandleRewardedAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleRewardedAdFailedToShow(object? sender, AdEventArgs args);
    void HandleRewardedAdPaid(object? sender, EventArgs args);
}

public interface IBannerEventsHandler : IBannerAdEvents
{
    void HandleBannerAdLoaded(object? sender, EventArgs args);
    void HandleBannerAdClosed(object? sender, EventArgs args);
    void HandleBannerAdOpening(object? sender, EventArgs args);
    void HandleBannerAdShowing(object? sender, EventArgs args);
    void HandleBannerAdHiding(object? sender, EventArgs args);
    void HandleBannerAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleBannerAdLeavingApplication(object? sender, EventArgs args);
    void HandleBannerAdPaid(object? sender, EventArgs args);
}

/// <summary>
/// Joins the three kinds, so that one registered object can serve all units and the relay.
/// </summary>
public interface IAdEventsHandler : IInterstitialEventsHandler, IRewardEventsHandler, IBannerEventsHandler;
