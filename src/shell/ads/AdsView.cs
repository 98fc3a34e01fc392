using Kelvo.ToolKit.AdvertisementService;

namespace Kelvo.ToolKit.Shell;

/// <summary>Shows what the ads gate allows.</summary>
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

/// <summary>The strip below the game, with the room that it takes.</summary>
public static class BannerAd
{
    /// <summary>No build leaves the strip out; whether it shows is decided by <see cref="ShowAdsGate"/>.</summary>
    public const bool Enabled = true;

    public static void ShowAd(IAdService adService)
    {
        adService.ShowBannerAd(BannerPosition.Bottom);
        // The network may have no banner to show; the game then keeps the whole screen.
        if (adService.IsBannerAdShowing) BannerCameraResize.Instance?.BannerStartShowing();
    }

    public static void HideAd(IAdService adService)
    {
        adService.HideBannerAd();
        BannerCameraResize.Instance?.BannerStopShowing();
    }
}
