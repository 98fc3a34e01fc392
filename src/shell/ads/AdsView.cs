using Kelvo.ToolKit.AdvertisementService;

namespace Kelvo.ToolKit.Shell;

/// <summary>Shows the ads that <see cref="ShowAdsGate"/> allows.</summary>
public sealed class AdsView
{
    private readonly IAdService adService;
    private readonly ILogger<AdsView> log;

    public AdsView(IAdService adService, ILogger<AdsView> log)
    {
        this.adService = adService;
        this.log = log;
        ShowAdsGate.HasAds = adService is not FakeAdService;
        ShowAdsGate.AllowShowInterstitialAd += ShowInterstitialAd;
        ShowAdsGate.AllowShowBannerAd += ShowBannerAd;
        ShowAdsGate.HideBannerAd += HideBannerAd;
    }

    public void ShowInterstitialAd()
    {
        if (adService.IsInterstitialAdLoaded) adService.ShowInterstitialAd();
        else log.Info(AdsLogHistory.Tag + " Interstitial Ad is not loaded yet!");
    }

    public void ShowBannerAd() => BannerAd.ShowAd(adService);
    public void HideBannerAd() => BannerAd.HideAd(adService);
}

/// <summary>The banner below the game. While the banner shows, the cameras leave room for it.</summary>
public static class BannerAd
{
    /// <summary>Every build has the banner, so this is always true. <see cref="ShowAdsGate"/> decides when the banner shows.</summary>
    public const bool Enabled = true;

    public static void ShowAd(IAdService adService)
    {
        adService.ShowBannerAd(BannerPosition.Bottom);
        // When the network has no banner to show, the game keeps the whole screen.
        if (adService.IsBannerAdShowing) BannerCameraResize.Instance?.BannerStartShowing();
    }

    public static void HideAd(IAdService adService)
    {
        adService.HideBannerAd();
        BannerCameraResize.Instance?.BannerStopShowing();
    }
}
