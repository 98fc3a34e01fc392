using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>For builds without ads: nothing ever loads, shows or happens.</summary>
public sealed class FakeAdService : Script, IAdService
{
    public bool ReadyToShowAd => true;
    public IBannerAdDescription? BannerAdDescription => null;
    public bool IsBannerAdLoaded => false;
    public bool IsBannerAdShowing => false;
    public bool IsInterstitialAdLoaded => false;
    public bool IsRewardAdLoaded => false;

    public void ShowRewardAd() { }
    public void ShowInterstitialAd() { }
    public void ShowBannerAd(BannerPosition position) { }
    public void ShowBannerAd(int x, int y) { }
    public void HideBannerAd() { }
    public void LoadRewardAd() { }
    public void LoadInterstitialAd() { }
    public void LoadBannerAd() { }
    public void Construct(CloudRemoteConfig provider) { }

    // These events are never raised, so listeners are not stored.
    public event EventHandler<AdEventArgs>? OnStartLoadAd { add { } remove { } }

    public event EventHandler? InterstitialAdClosed { add { } remove { } }
    public event EventHandler? InterstitialAdOpening { add { } remove { } }
    public event EventHandler? InterstitialAdLoaded { add { } remove { } }
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad { add { } remove { } }
    public event EventHandler? InterstitialAdLeavingApplication { add { } remove { } }
    public event EventHandler? InterstitialAdPaid { add { } remove { } }

    public event EventHandler? RewardAdClosed { add { } remove { } }
    public event EventHandler? RewardAdOpening { add { } remove { } }
    public event EventHandler? RewardAdUserEarnedReward { add { } remove { } }
    public event EventHandler? RewardAdLoaded { add { } remove { } }
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad { add { } remove { } }
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow { add { } remove { } }
    public event EventHandler? RewardAdPaid { add { } remove { } }

    public event EventHandler? BannerAdLoaded { add { } remove { } }
    public event EventHandler? BannerAdClosed { add { } remove { } }
    public event EventHandler? BannerAdOpening { add { } remove { } }
    public event EventHandler? BannerAdShowing { add { } remove { } }
    public event EventHandler? BannerAdHiding { add { } remove { } }
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad { add { } remove { } }
    public event EventHandler? BannerAdLeavingApplication { add { } remove { } }
    public event EventHandler? BannerAdPaid { add { } remove { } }
}
