/*
 * Turns each call from an ad unit into a log line and a new event. A Handle method hands its own
 * event's delegate, the args and a fixed text to Tell, or to Fail for a failure, and these log
 * first and raise second. One handler serves many units, so its listeners hear from all of them
 * together. The three sealed classes share no state and differ only in their events and log texts.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Logs the events of all ad units of one kind, and raises each event again for its own listeners.</summary>
/// <param name="adType">The name of the ad network.</param>
public abstract class KindEventsHandler(string adType)
{
    /// <summary>
    /// GetType returns the sealed subclass, so each kind logs under its own type and not under this
    /// base class.
    /// </summary>
    private ILog Logger => LogFactory.Create(GetType());

    /// <param name="gap">The text before the network's name in the log. Two log lines have always lacked the usual blank there.</param>
    protected void Tell(EventHandler? listeners, EventArgs args, string text, string gap = " ")
    {
        // With adType "Network", a closed interstitial gives "I/Ads-ToolKit [Network]
        // InterstitialAd : AdClosed". With an empty gap, a paid banner gives
        // "I/Ads-ToolKit[Network] BannerAd : AdPaid". The line is written before the raise, so it
        // is there even if a listener fails.
        Logger.Info($"I/Ads-ToolKit{gap}[{adType}] {text}");
        // The handler replaces the unit as the sender. A listener can tell units apart only by the
        // args, and the simulated units send no description when they close or hide.
        listeners.Raise(this, args);
    }

    /// <summary>
    /// The subclass passes its delegate in, because C# lets only the declaring class read or raise
    /// an event. The delegate is null while nobody listens.
    /// </summary>
    protected void Fail(EventHandler<AdEventArgs>? listeners, AdEventArgs args, string text)
    {
        // With adType "Network" and the message "offline", a reward ad that fails to show gives
        // "I/Ads-ToolKit [Network] RewardAd : AdFailedToShow, because offline".
        Logger.Info($"I/Ads-ToolKit [{adType}] {text}, because {args.Message}");
        listeners.Raise(this, args);
    }
}

/// <summary>
/// The log texts do not always repeat the event names, so search the log for the text and not for
/// the name.
/// </summary>
public sealed class InterstitialEventsHandler(string adType) : KindEventsHandler(adType), IInterstitialEventsHandler
{
    public event EventHandler? InterstitialAdClosed;
    public event EventHandler? InterstitialAdOpening;
    public event EventHandler? InterstitialAdLoaded;
    public event EventHandler? InterstitialAdLeavingApplication;
    public event EventHandler? InterstitialAdPaid;
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;

    public void HandleInterstitialAdClosed(object? sender, EventArgs args) => Tell(InterstitialAdClosed, args, "InterstitialAd : AdClosed");
    /// <summary>
    /// Logged as "AdOpened", while the same step is "AdStarted" for a reward ad and "AdOpening" for
    /// a banner.
    /// </summary>
    public void HandleInterstitialAdOpening(object? sender, EventArgs args) =>
        Tell(InterstitialAdOpening, args, "InterstitialAd : AdOpened");
    public void HandleInterstitialAdLoaded(object? sender, EventArgs args) => Tell(InterstitialAdLoaded, args, "InterstitialAd : AdLoaded");
    public void HandleInterstitialAdFailedToLoad(object? sender, AdEventArgs args) =>
        Fail(InterstitialAdFailedToLoad, args, "InterstitialAd : AdFailedToLoad");
    /// <summary>
    /// The simulated InterstitialAd ignores subscriptions to this event, so it never leads here.
    /// </summary>
    public void HandleInterstitialAdLeavingApplication(object? sender, EventArgs args) =>
        Tell(InterstitialAdLeavingApplication, args, "InterstitialAd : AdLeavingApplication");
    public void HandleInterstitialAdPaid(object? sender, EventArgs args) => Tell(InterstitialAdPaid, args, "InterstitialAd : AdPaid");
}

public sealed class RewardEventsHandler(string adType) : KindEventsHandler(adType), IRewardEventsHandler
{
    public event EventHandler? RewardAdClosed;
    public event EventHandler? RewardAdOpening;
    public event EventHandler? RewardAdUserEarnedReward;
    public event EventHandler? RewardAdLoaded;
    public event EventHandler? RewardAdPaid;
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad;
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow;

    public void HandleRewardedAdClosed(object? sender, EventArgs args) => Tell(RewardAdClosed, args, "RewardAd : AdClosed");
    public void HandleRewardedAdOpening(object? sender, EventArgs args) => Tell(RewardAdOpening, args, "RewardAd : AdStarted");
    /// <summary>
    /// Separate from closing: a reward should be granted on this event, since RewardAdClosed says
    /// nothing about whether one was earned.
    /// </summary>
    public void HandleUserEarnedReward(object? sender, EventArgs args) => Tell(RewardAdUserEarnedReward, args, "RewardAd : AdRewarded");
    public void HandleRewardedAdLoaded(object? sender, EventArgs args) => Tell(RewardAdLoaded, args, "RewardAd : AdLoaded");
    public void HandleRewardedAdFailedToLoad(object? sender, AdEventArgs args) =>
        // This log line has always lacked the blank before the colon.
        Fail(RewardAdFailedToLoad, args, "RewardAd: AdFailedToLoad");
    public void HandleRewardedAdFailedToShow(object? sender, AdEventArgs args) =>
        Fail(RewardAdFailedToShow, args, "RewardAd : AdFailedToShow");
    /// <summary>
    /// Runs only when called directly, because WithEventsHandledBy leaves payments out.
    /// </summary>
    public void HandleRewardedAdPaid(object? sender, EventArgs args) => Tell(RewardAdPaid, args, "RewardAd : AdPaid");
}

/// <summary>
/// Banners add showing and hiding, which follow calls to the unit's Show and Hide and not the
/// progress of a load.
/// </summary>
public sealed class BannerEventsHandler(string adType) : KindEventsHandler(adType), IBannerEventsHandler
{
    public event EventHandler? BannerAdLoaded;
    public event EventHandler? BannerAdClosed;
    public event EventHandler? BannerAdOpening;
    public event EventHandler? BannerAdShowing;
    public event EventHandler? BannerAdHiding;
    public event EventHandler? BannerAdLeavingApplication;
    public event EventHandler? BannerAdPaid;
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad;

    public void HandleBannerAdLoaded(object? sender, EventArgs args) => Tell(BannerAdLoaded, args, "BannerAd : AdLoaded");
    public void HandleBannerAdClosed(object? sender, EventArgs args) => Tell(BannerAdClosed, args, "BannerAd : AdClosed");
    public void HandleBannerAdOpening(object? sender, EventArgs args) => Tell(BannerAdOpening, args, "BannerAd : AdOpening");
    /// <summary>
    /// BannerAd raises this before it shows its strip, but the call comes through the queue, so the
    /// strip may already be visible here.
    /// </summary>
    public void HandleBannerAdShowing(object? sender, EventArgs args) => Tell(BannerAdShowing, args, "BannerAd : BannerAdShowing");
    public void HandleBannerAdHiding(object? sender, EventArgs args) => Tell(BannerAdHiding, args, "BannerAd : BannerAdHiding");
    public void HandleBannerAdFailedToLoad(object? sender, AdEventArgs args) =>
        Fail(BannerAdFailedToLoad, args, "BannerAd : AdFailedToLoad");
    public void HandleBannerAdLeavingApplication(object? sender, EventArgs args) =>
        Tell(BannerAdLeavingApplication, args, "BannerAd : AdLeavingApplication", gap: "");
    public void HandleBannerAdPaid(object? sender, EventArgs args) => Tell(BannerAdPaid, args, "BannerAd : AdPaid", gap: "");
}
