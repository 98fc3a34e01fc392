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

/// <summary>The one place where the app asks for advertising: ask whether an ad is loaded, then show it.</summary>
public interface IAdService : IRewardAdEvents, IBannerAdEvents, IInterstitialAdEvents
{
    /// <summary>It is true once the app was started often enough.</summary>
    bool ReadyToShowAd { get; }

    /// <summary>It is null without a banner.</summary>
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

    /// <summary>It is raised before each ad unit starts loading.</summary>
    event EventHandler<AdEventArgs>? OnStartLoadAd;

    /// <summary>Follows the provider: its updates carry the rules for ads.</summary>
    void Construct(CloudRemoteConfig provider);
}
