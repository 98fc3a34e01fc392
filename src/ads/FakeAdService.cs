using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>The service for builds without ads. No ad ever loads or appears.</summary>
public sealed class FakeAdService : AdEventsRelay, IAdService
{
    /// <summary>
    /// Tells only whether the app has been started often enough for ads. This service requires no number of starts, so the answer is always
    /// true.
    /// </summary>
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

    public event EventHandler<AdEventArgs>? OnStartLoadAd { add { } remove { } }

    protected override IAdEventsHandler Events { get; } = new AdEventsHandler("Fake");
}
