using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>How a banner looks on the screen.</summary>
public interface IBannerAdDescription
{
    BannerAdSize Size { get; }
    BannerPosition Position { get; }
    Color BackgroundColor { get; }
    float HeightInPixels { get; }
    float WidthInPixels { get; }
}

/// <summary>Loads and shows ads for the app.</summary>
public interface IAdService : IRewardAdEvents, IBannerAdEvents, IInterstitialAdEvents
{
    /// <summary>True when the app has been started often enough to show ads.</summary>
    bool ReadyToShowAd { get; }

    /// <summary>Describes the present banner. Without a banner, the description is null.</summary>
    IBannerAdDescription? BannerAdDescription { get; }
    bool IsBannerAdLoaded { get; }
    bool IsBannerAdShowing { get; }
    bool IsInterstitialAdLoaded { get; }
    bool IsRewardAdLoaded { get; }

    void ShowRewardAd();
    void ShowInterstitialAd();
    void ShowBannerAd(BannerPosition position);
    void ShowBannerAd(int x, int y);
    void HideBannerAd();
    void LoadRewardAd();
    void LoadInterstitialAd();
    void LoadBannerAd();

    /// <summary>Raised each time an ad unit is about to load.</summary>
    event EventHandler<AdEventArgs>? OnStartLoadAd;

    /// <summary>Subscribes the service to the provider's updates, which contain the rules for ads.</summary>
    void Construct(CloudRemoteConfig provider);
}
