using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>
/// Starts the ad network when the remote rules have arrived, loads an ad of each wanted kind in advance, and shows the ads.
/// </summary>
public sealed class AdService : AdSingleton<AdService>, IAdService
{
    private const int DelayToCheckInternetConnection = 10;

    private static readonly ILog log = LogFactory.CreateFor<AdService>();

    private readonly IAdNetwork adNetwork = AdvertisementServiceLocator.ServiceFor<IAdNetwork>()!;

    // The loader reads these three lists too, so it loads every unit that is added here.
    private readonly List<IInterstitialAd> interstitials = [];
    private readonly List<IBannerAd> banners = [];
    private readonly List<IRewardAd> rewards = [];
    private IAdLoader adLoader = null!;
    private IBannerAd? banner;
    private Routine? repetition;
    private bool sdkInitialized;

    public event EventHandler<AdEventArgs>? OnStartLoadAd { add => adLoader.OnStartLoad += value; remove => adLoader.OnStartLoad -= value; }

    public bool ReadyToShowAd => AdSettings.Launches >= AdSettings.CountStarts;
    public IBannerAdDescription? BannerAdDescription => Banner;

    /// <summary>True from the moment in which the loader has a new banner until this service takes the banner from the loader.</summary>
    public bool IsBannerAdLoaded => adLoader.HasBannerAd;
    public bool IsBannerAdShowing { get; private set; }
    public bool IsInterstitialAdLoaded => adLoader.HasInterstitialAd;
    public bool IsRewardAdLoaded => adLoader.HasRewardAd;

    protected override IAdEventsHandler Events { get; } = AdvertisementServiceLocator.ServiceFor<IAdEventsHandler>()!;

    private bool AdsWanted => AdSettings.AdsEnable && ReadyToShowAd;
    private bool NeedInterstitialAd => AdsWanted && AdSettings.InterstitialEnable && adNetwork.NeedLoadInterstitialAd;
    private bool NeedRewardAd => AdsWanted && AdSettings.RewardEnable && adNetwork.NeedLoadRewardAd;
    private bool NeedBannerAd => AdsWanted && AdSettings.BannerEnable && adNetwork.NeedLoadBannerAd;
    private bool CanLoadAd => sdkInitialized && Online;

    // Without "Engine.", the word "Network" would mean the namespace AdvertisementService.Network.
    private static bool Online => Engine.Network.Online;

    /// <summary>The loader returns each banner only once, so the service keeps the banner for the next time.</summary>
    private IBannerAd? Banner => banner ??= adLoader.BannerAd();

    public void Construct(CloudRemoteConfig provider) => provider.Updated += CloudRemoteConfigOnUpdated;

    public void ShowInterstitialAd()
    {
        if (!NeedInterstitialAd || adLoader.InterstitialAd() is not { } ad) return;
        ad.Show();

        // An interstitial unit shows only once, so the ad network makes new units. The loader skips the old units in the list.
        InitializeInterstitialAds();
        CallLater(LoadInterstitialAd, AdSettings.DelayAfterSuccessfulLoad);
    }

    public void ShowRewardAd()
    {
        if (!NeedRewardAd || adLoader.RewardAd() is not { } ad) return;
        ad.Show();
        CallLater(LoadRewardAd, AdSettings.DelayAfterSuccessfulLoad);
    }

    public void ShowBannerAd(BannerPosition position) => ShowBanner(ad => ad.SetPosition(position));

    public void ShowBannerAd(int x, int y) => ShowBanner(ad => ad.SetPosition(x, y));

    public void HideBannerAd()
    {
        banner?.Hide();
        IsBannerAdShowing = false;
    }

    public void LoadInterstitialAd() => Load(NeedInterstitialAd, adLoader.LoadInterstitialAd, LoadInterstitialAd);

    public void LoadRewardAd() => Load(NeedRewardAd, adLoader.LoadRewardAd, LoadRewardAd);

    public void LoadBannerAd() => Load(NeedBannerAd, ReplaceBanner, LoadBannerAd);

    protected override void OnWake()
    {
        adLoader = MultiAdUnitLoader.Initialize(SceneObject, interstitials, banners, rewards);
        adNetwork.SdkInitializer.OnInitialized += (_, _) => OnSdkAnswered();
    }

    private void CloudRemoteConfigOnUpdated(IRemoteConfig provider)
    {
        AdSettings.Initialize();
        if (!sdkInitialized) adNetwork.SdkInitializer.Execute();
    }

    private void OnSdkAnswered()
    {
        if (sdkInitialized) return;
        StopRoutine(repetition);
        sdkInitialized = adNetwork.SdkInitializer.IsInitialized;
        if (!sdkInitialized)
        {
            repetition = StartRoutine(RepeatInitialization());
            return;
        }
        InitializeAds();
        LoadInterstitialAd();
        LoadRewardAd();
        LoadBannerAd();
    }

    private IEnumerator RepeatInitialization()
    {
        // Another attempt may succeed before the next frame. Then no warning is needed.
        yield return null;
        while (!sdkInitialized)
        {
            log.Warning(
                "I/Ads-ToolKit Something wrong with Internet connection... Waiting for {0}s to try again...",
                DelayToCheckInternetConnection);
            yield return Wait.RealSeconds(DelayToCheckInternetConnection);
            if (!Online) continue;

            // If this attempt fails too, OnSdkAnswered starts a new repetition.
            adNetwork.SdkInitializer.Execute();
            yield break;
        }
    }

    /// <summary>The ads are added even without a connection, because they can load later.</summary>
    private void InitializeAds()
    {
        InitializeInterstitialAds();
        if (NeedBannerAd) banners.AddRange(adNetwork.Banners);
        if (NeedRewardAd) rewards.AddRange(adNetwork.Rewards);
    }

    private void InitializeInterstitialAds()
    {
        if (NeedInterstitialAd) interstitials.AddRange(adNetwork.Interstitials);
    }

    /// <summary>Loads an ad if it is needed now. An offline device asks again later, because the ad may be needed by then.</summary>
    private void Load(bool needed, Action load, Action askAgain)
    {
        if (needed && CanLoadAd) load();
        else if (!Online) CallLater(askAgain, DelayToCheckInternetConnection);
    }

    private void ReplaceBanner()
    {
        HideBannerAd();
        banner = null;
        adLoader.LoadBannerAd();
    }

    private void ShowBanner(Action<IBannerAd> place)
    {
        if (Banner is not { } ad) return;
        place(ad);
        ad.Show();
        IsBannerAdShowing = true;
    }
}
