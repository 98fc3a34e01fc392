using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

public static class AdvertisimentServiceAnalyticsBootstrap
{
    static AdvertisimentServiceAnalyticsBootstrap() => Statics.OnReset(() => Initialized = false);

    public static bool Initialized { get; private set; }

    public static void Configure()
    {
        // The reports go on until the game ends, so nobody has to dispose of this object.
        if (!Initialized) new AdvertisementAnalytics().Configure(AdService.Instance);
        Initialized = true;
    }
}

/// <summary>
/// Reports the events of the ad service. The requests and impressions of each ad format are numbered from the start of the run.
/// </summary>
public sealed class AdvertisementAnalytics : IDisposable
{
    private readonly GlobalAdvertisementAnalytics reports = new();
    private readonly Format banner, interstitial, reward;
    private IAdService? adService;

    public AdvertisementAnalytics()
    {
        banner = new(reports, AdFormatType.Banner);
        interstitial = new(reports, AdFormatType.Interstitial);
        reward = new(reports, AdFormatType.Reward);
    }

    public void Configure(IAdService advertisementService)
    {
        adService = advertisementService;
        adService.OnStartLoadAd += reports.OnStartLoadAd;
        adService.BannerAdLoaded += banner.Answered;
        adService.BannerAdFailedToLoad += banner.Answered;
        adService.BannerAdShowing += banner.Shown;
        adService.BannerAdLeavingApplication += banner.Clicked;
        adService.InterstitialAdLoaded += interstitial.Answered;
        adService.InterstitialAdFailedToLoad += interstitial.Answered;
        adService.InterstitialAdOpening += interstitial.Shown;
        adService.InterstitialAdLeavingApplication += interstitial.Clicked;
        adService.RewardAdLoaded += reward.Answered;
        adService.RewardAdFailedToLoad += reward.Answered;
        adService.RewardAdOpening += reward.Shown;

        // Rewarded ads have no event for a click, so an earned reward counts as a click.
        adService.RewardAdUserEarnedReward += reward.Clicked;
        adService.RewardAdFailedToShow += reports.OnRewardAdFailedToShow;
    }

    public void Dispose()
    {
        if (adService == null) return;
        adService.OnStartLoadAd -= reports.OnStartLoadAd;
        adService.BannerAdLoaded -= banner.Answered;
        adService.BannerAdFailedToLoad -= banner.Answered;
        adService.BannerAdShowing -= banner.Shown;
        adService.BannerAdLeavingApplication -= banner.Clicked;
        adService.InterstitialAdLoaded -= interstitial.Answered;
        adService.InterstitialAdFailedToLoad -= interstitial.Answered;
        adService.InterstitialAdOpening -= interstitial.Shown;
        adService.InterstitialAdLeavingApplication -= interstitial.Clicked;
        adService.RewardAdLoaded -= reward.Answered;
        adService.RewardAdFailedToLoad -= reward.Answered;
        adService.RewardAdOpening -= reward.Shown;
        adService.RewardAdUserEarnedReward -= reward.Clicked;
        adService.RewardAdFailedToShow -= reports.OnRewardAdFailedToShow;
        adService = null;
    }

    private sealed class Format(GlobalAdvertisementAnalytics reports, string type)
    {
        private int requests, impressions;

        /// <summary>Handles the network's answer to a request, which is either a loaded ad or a failure.</summary>
        public void Answered(object? sender, EventArgs e)
        {
            requests++;
            reports.SendMatchedRequestEvent(e, type, requests);
        }

        public void Shown(object? sender, EventArgs e)
        {
            impressions++;
            reports.SendAdImpressionEvent(e, type, impressions);
        }

        public void Clicked(object? sender, EventArgs e) => reports.SendAdClickEvent(e, type);
    }
}
