/*
 * Lets listeners subscribe to the events of all kinds of ads on one object, and takes the reports
 * of these events through its Handle methods. Both sides pass the call on to the inner handler for
 * that kind of ad, so this class keeps no subscribers and no state beyond the three handlers. A
 * subscription therefore lands in the same inner handler that receives the Handle calls.
 * FakeAdService uses such an object as its Events.
 */
namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Combines the three handlers for interstitial, reward and banner events into one handler.</summary>
public sealed class AdEventsHandler(IInterstitialEventsHandler interstitialEvents, IRewardEventsHandler rewardEvents,
    IBannerEventsHandler bannerEvents) : IAdEventsHandler
{
    /// <summary>
    /// Gives the same network name to three new handlers, as FakeAdService does with "Fake". The
    /// other constructor serves callers that bring handlers of their own.
    /// </summary>
    public AdEventsHandler(string network)
        : this(new InterstitialEventsHandler(network), new RewardEventsHandler(network), new BannerEventsHandler(network)) { }

    /// <summary>
    /// The accessors are written out because the delegate has to reach the inner handler. An event
    /// with its own backing field would collect the subscribers here, where the Handle methods,
    /// which call only the inner handler, would not reach them.
    /// </summary>
    public event EventHandler? InterstitialAdClosed
    {
        add => interstitialEvents.InterstitialAdClosed += value;
        remove => interstitialEvents.InterstitialAdClosed -= value;
    }
    public event EventHandler? InterstitialAdOpening
    {
        add => interstitialEvents.InterstitialAdOpening += value;
        remove => interstitialEvents.InterstitialAdOpening -= value;
    }
    public event EventHandler? InterstitialAdLoaded
    {
        add => interstitialEvents.InterstitialAdLoaded += value;
        remove => interstitialEvents.InterstitialAdLoaded -= value;
    }
    /// <summary>
    /// AdvertisementAnalytics attaches one method to this event and to InterstitialAdLoaded,
    /// because both answer a request. A loaded ad followed by a failure thus takes the request
    /// numbers 1 and 2.
    /// </summary>
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad
    {
        add => interstitialEvents.InterstitialAdFailedToLoad += value;
        remove => interstitialEvents.InterstitialAdFailedToLoad -= value;
    }
    /// <summary>
    /// The analytics treat this event as a click. Unlike an impression, a click is reported even
    /// when the start of the load is unknown.
    /// </summary>
    public event EventHandler? InterstitialAdLeavingApplication
    {
        add => interstitialEvents.InterstitialAdLeavingApplication += value;
        remove => interstitialEvents.InterstitialAdLeavingApplication -= value;
    }
    public event EventHandler? InterstitialAdPaid
    {
        add => interstitialEvents.InterstitialAdPaid += value;
        remove => interstitialEvents.InterstitialAdPaid -= value;
    }

    /// <summary>
    /// The sender and the arguments go on unchanged. An AdEventArgs passed as plain EventArgs
    /// therefore keeps its UniqueId, by which the analytics find the start of the load.
    /// </summary>
    public void HandleInterstitialAdClosed(object? sender, EventArgs args) => interstitialEvents.HandleInterstitialAdClosed(sender, args);
    public void HandleInterstitialAdOpening(object? sender, EventArgs args) => interstitialEvents.HandleInterstitialAdOpening(sender, args);
    public void HandleInterstitialAdLoaded(object? sender, EventArgs args) => interstitialEvents.HandleInterstitialAdLoaded(sender, args);
    public void HandleInterstitialAdFailedToLoad(object? sender, AdEventArgs args) =>
        interstitialEvents.HandleInterstitialAdFailedToLoad(sender, args);
    public void HandleInterstitialAdLeavingApplication(object? sender, EventArgs args) =>
        interstitialEvents.HandleInterstitialAdLeavingApplication(sender, args);
    public void HandleInterstitialAdPaid(object? sender, EventArgs args) => interstitialEvents.HandleInterstitialAdPaid(sender, args);

    public event EventHandler? RewardAdClosed
    {
        add => rewardEvents.RewardAdClosed += value;
        remove => rewardEvents.RewardAdClosed -= value;
    }
    public event EventHandler? RewardAdOpening
    {
        add => rewardEvents.RewardAdOpening += value;
        remove => rewardEvents.RewardAdOpening -= value;
    }
    /// <summary>
    /// The analytics count an earned reward as a click, so it also moves the stored total towards
    /// the reports at 3 and 5 clicks.
    /// </summary>
    public event EventHandler? RewardAdUserEarnedReward
    {
        add => rewardEvents.RewardAdUserEarnedReward += value;
        remove => rewardEvents.RewardAdUserEarnedReward -= value;
    }
    public event EventHandler? RewardAdLoaded
    {
        add => rewardEvents.RewardAdLoaded += value;
        remove => rewardEvents.RewardAdLoaded -= value;
    }
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad
    {
        add => rewardEvents.RewardAdFailedToLoad += value;
        remove => rewardEvents.RewardAdFailedToLoad -= value;
    }
    /// <summary>
    /// On this event, the analytics forget when the unit with this UniqueId began to load. A later
    /// impression of the unit is neither counted nor reported until OnStartLoadAd is raised for it
    /// again.
    /// </summary>
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow
    {
        add => rewardEvents.RewardAdFailedToShow += value;
        remove => rewardEvents.RewardAdFailedToShow -= value;
    }
    public event EventHandler? RewardAdPaid { add => rewardEvents.RewardAdPaid += value; remove => rewardEvents.RewardAdPaid -= value; }

    /// <summary>
    /// These methods say RewardedAd or UserEarnedReward, while the events begin with RewardAd.
    /// IRewardEventsHandler has the same method names, so a rename must cover both types.
    /// </summary>
    public void HandleRewardedAdClosed(object? sender, EventArgs args) => rewardEvents.HandleRewardedAdClosed(sender, args);
    public void HandleRewardedAdOpening(object? sender, EventArgs args) => rewardEvents.HandleRewardedAdOpening(sender, args);
    public void HandleUserEarnedReward(object? sender, EventArgs args) => rewardEvents.HandleUserEarnedReward(sender, args);
    public void HandleRewardedAdLoaded(object? sender, EventArgs args) => rewardEvents.HandleRewardedAdLoaded(sender, args);
    public void HandleRewardedAdFailedToLoad(object? sender, AdEventArgs args) => rewardEvents.HandleRewardedAdFailedToLoad(sender, args);
    public void HandleRewardedAdFailedToShow(object? sender, AdEventArgs args) => rewardEvents.HandleRewardedAdFailedToShow(sender, args);
    public void HandleRewardedAdPaid(object? sender, EventArgs args) => rewardEvents.HandleRewardedAdPaid(sender, args);

    public event EventHandler? BannerAdLoaded
    {
        add => bannerEvents.BannerAdLoaded += value;
        remove => bannerEvents.BannerAdLoaded -= value;
    }
    public event EventHandler? BannerAdClosed
    {
        add => bannerEvents.BannerAdClosed += value;
        remove => bannerEvents.BannerAdClosed -= value;
    }
    public event EventHandler? BannerAdOpening
    {
        add => bannerEvents.BannerAdOpening += value;
        remove => bannerEvents.BannerAdOpening -= value;
    }
    /// <summary>
    /// The analytics count a banner impression on this event and do not listen to BannerAdOpening.
    /// For interstitial and rewarded ads, they use the Opening event.
    /// </summary>
    public event EventHandler? BannerAdShowing
    {
        add => bannerEvents.BannerAdShowing += value;
        remove => bannerEvents.BannerAdShowing -= value;
    }
    public event EventHandler? BannerAdHiding
    {
        add => bannerEvents.BannerAdHiding += value;
        remove => bannerEvents.BannerAdHiding -= value;
    }
    /// <summary>
    /// A method that takes plain EventArgs also fits this event, since AdEventArgs derives from
    /// EventArgs. This lets the analytics use the same method as for BannerAdLoaded.
    /// </summary>
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad
    {
        add => bannerEvents.BannerAdFailedToLoad += value;
        remove => bannerEvents.BannerAdFailedToLoad -= value;
    }
    public event EventHandler? BannerAdLeavingApplication
    {
        add => bannerEvents.BannerAdLeavingApplication += value;
        remove => bannerEvents.BannerAdLeavingApplication -= value;
    }
    public event EventHandler? BannerAdPaid { add => bannerEvents.BannerAdPaid += value; remove => bannerEvents.BannerAdPaid -= value; }

    public void HandleBannerAdLoaded(object? sender, EventArgs args) => bannerEvents.HandleBannerAdLoaded(sender, args);
    public void HandleBannerAdClosed(object? sender, EventArgs args) => bannerEvents.HandleBannerAdClosed(sender, args);
    public void HandleBannerAdOpening(object? sender, EventArgs args) => bannerEvents.HandleBannerAdOpening(sender, args);
    public void HandleBannerAdShowing(object? sender, EventArgs args) => bannerEvents.HandleBannerAdShowing(sender, args);
    public void HandleBannerAdHiding(object? sender, EventArgs args) => bannerEvents.HandleBannerAdHiding(sender, args);
    /// <summary>
    /// The parameter type makes the caller supply the AdEventArgs that listeners of
    /// BannerAdFailedToLoad are promised. The other banner methods accept any EventArgs.
    /// </summary>
    public void HandleBannerAdFailedToLoad(object? sender, AdEventArgs args) => bannerEvents.HandleBannerAdFailedToLoad(sender, args);
    public void HandleBannerAdLeavingApplication(object? sender, EventArgs args) =>
        bannerEvents.HandleBannerAdLeavingApplication(sender, args);
    public void HandleBannerAdPaid(object? sender, EventArgs args) => bannerEvents.HandleBannerAdPaid(sender, args);
}
