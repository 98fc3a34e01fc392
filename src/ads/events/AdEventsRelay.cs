/*
 * Passes subscriptions on to the object behind Events: an add or remove accessor reads that
 * property and attaches or detaches the listener there. The class keeps no delegates of its own,
 * so it has nothing to raise. An ad event travels from a unit through the wrappers of AdExtensions
 * and the EventBus queue to a Handle method of the handler, and the handler's own event then
 * reaches the listeners that subscribed here. A subclass must therefore have its handler ready
 * before anyone subscribes.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>A service that offers the events of its <see cref="Events"/> handler as its own events.</summary>
public abstract class AdEventsRelay : Script, IInterstitialAdEvents, IRewardAdEvents, IBannerAdEvents
{
    /// <summary>
    /// Read anew at each subscription and each removal, so a subclass should return the same object
    /// throughout. If it returned handler A for += and handler B for -=, the removal would search
    /// B, find nothing and leave the listener attached to A.
    /// </summary>
    protected abstract IAdEventsHandler Events { get; }

    public event EventHandler? InterstitialAdClosed
    {
        add => Events.InterstitialAdClosed += value;
        // Removal needs an equal delegate, with the same method and target. A listener given as a
        // lambda must be kept in a variable to be removed later.
        remove => Events.InterstitialAdClosed -= value;
    }
    public event EventHandler? InterstitialAdOpening
    {
        add => Events.InterstitialAdOpening += value;
        remove => Events.InterstitialAdOpening -= value;
    }
    public event EventHandler? InterstitialAdLoaded
    {
        add => Events.InterstitialAdLoaded += value;
        remove => Events.InterstitialAdLoaded -= value;
    }
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad
    {
        add => Events.InterstitialAdFailedToLoad += value;
        remove => Events.InterstitialAdFailedToLoad -= value;
    }
    public event EventHandler? InterstitialAdLeavingApplication
    {
        add => Events.InterstitialAdLeavingApplication += value;
        remove => Events.InterstitialAdLeavingApplication -= value;
    }
    /// <summary>
    /// Units connected through WithEventsHandledBy do not pass payments on, so a listener here
    /// hears nothing from them.
    /// </summary>
    public event EventHandler? InterstitialAdPaid
    {
        add => Events.InterstitialAdPaid += value;
        remove => Events.InterstitialAdPaid -= value;
    }

    public event EventHandler? RewardAdClosed { add => Events.RewardAdClosed += value; remove => Events.RewardAdClosed -= value; }
    public event EventHandler? RewardAdOpening { add => Events.RewardAdOpening += value; remove => Events.RewardAdOpening -= value; }
    public event EventHandler? RewardAdUserEarnedReward
    {
        add => Events.RewardAdUserEarnedReward += value;
        remove => Events.RewardAdUserEarnedReward -= value;
    }
    public event EventHandler? RewardAdLoaded { add => Events.RewardAdLoaded += value; remove => Events.RewardAdLoaded -= value; }
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad
    {
        add => Events.RewardAdFailedToLoad += value;
        remove => Events.RewardAdFailedToLoad -= value;
    }
    /// <summary>
    /// Only reward ads report a failed show. Interstitial and banner ads have a failure event for
    /// loading alone.
    /// </summary>
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow
    {
        add => Events.RewardAdFailedToShow += value;
        remove => Events.RewardAdFailedToShow -= value;
    }
    public event EventHandler? RewardAdPaid { add => Events.RewardAdPaid += value; remove => Events.RewardAdPaid -= value; }

    public event EventHandler? BannerAdLoaded { add => Events.BannerAdLoaded += value; remove => Events.BannerAdLoaded -= value; }
    /// <summary>
    /// The simulated BannerAd ignores subscriptions to its closing and opening events, so with that
    /// unit this event and BannerAdOpening stay silent. Showing and hiding do arrive, from its Show
    /// and Hide methods.
    /// </summary>
    public event EventHandler? BannerAdClosed { add => Events.BannerAdClosed += value; remove => Events.BannerAdClosed -= value; }
    public event EventHandler? BannerAdOpening { add => Events.BannerAdOpening += value; remove => Events.BannerAdOpening -= value; }
    public event EventHandler? BannerAdShowing { add => Events.BannerAdShowing += value; remove => Events.BannerAdShowing -= value; }
    public event EventHandler? BannerAdHiding { add => Events.BannerAdHiding += value; remove => Events.BannerAdHiding -= value; }
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad
    {
        add => Events.BannerAdFailedToLoad += value;
        remove => Events.BannerAdFailedToLoad -= value;
    }
    public event EventHandler? BannerAdLeavingApplication
    {
        add => Events.BannerAdLeavingApplication += value;
        remove => Events.BannerAdLeavingApplication -= value;
    }
    public event EventHandler? BannerAdPaid { add => Events.BannerAdPaid += value; remove => Events.BannerAdPaid -= value; }
}
