/*
 * Declares the events that ad units and the ad service share, with one interface for each kind of
 * ad. Events typed as plain EventHandler must still carry AdEventArgs to be reported:
 * GlobalAdvertisementAnalytics logs a warning and skips the report when the arguments have another
 * type.
 */
namespace Kelvo.ToolKit.AdvertisementService;

public interface IInterstitialAdEvents
{
    event EventHandler? InterstitialAdClosed;
    event EventHandler? InterstitialAdOpening;
    event EventHandler? InterstitialAdLoaded;
    event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;
    event EventHandler? InterstitialAdLeavingApplication;
    event EventHandler? InterstitialAdPaid;
}

public interface IRewardAdEvents
{
    event EventHandler? RewardAdClosed;
    event EventHandler? RewardAdOpening;
    event EventHandler? RewardAdUserEarnedReward;
    event EventHandler? RewardAdLoaded;
    event EventHandler<AdEventArgs>? RewardAdFailedToLoad;
    event EventHandler<AdEventArgs>? RewardAdFailedToShow;
    event EventHandler? RewardAdPaid;
}

public interface IBannerAdEvents
{
    /// <summary>
    /// MultiAdUnitLoader subscribes twice to a banner unit, so that the first banner is hidden
    /// before the unit is marked as loaded.
    /// </summary>
    event EventHandler? BannerAdLoaded;
    event EventHandler? BannerAdClosed;
    event EventHandler? BannerAdOpening;
    event EventHandler? BannerAdShowing;
    event EventHandler? BannerAdHiding;
    event EventHandler<AdEventArgs>? BannerAdFailedToLoad;
    event EventHandler? BannerAdLeavingApplication;
    event EventHandler? BannerAdPaid;
}
