using static Kelvo.ToolKit.AdvertisementService.AdvertisementServiceLocator;

namespace Kelvo.ToolKit.AdvertisementService.Network;

/// <summary>Starts the ad service with the simulated network.</summary>
public static class NetworkAdvertisementServiceBootstrap
{
    public static void Configure(ICountryAnalyzer? countryAnalyzer = null, IAdNetworkSettings? networkSettings = null)
    {
        networkSettings ??= new DefaultAdNetworkSettings();
        Register(networkSettings);
        Register(countryAnalyzer ?? new DefaultCountryAnalyzer("Unknown"));
        var units = new AdvertisementFactory();
        var ids = new IdFactory();
        var events = new AdEventsHandler(AdUnit.Source);
        Register<IAdvertisementFactory>(units);
        Register<IIdFactory>(ids);
        Register<IAdEventsHandler>(events);
        var rules = new AdNetworkSettings(networkSettings);
        Register<IAdNetwork>(new AdNetwork(ids, units, events, rules));
        // The service reads the registered objects when it starts, so they must all be registered before.
        AdService.Run();
    }
}

/// <summary>Chooses the ad network of the app. So far, the simulated network is the only one.</summary>
public static class AdNetworkAdapterBootstrap
{
    public static void Configure(ICountryAnalyzer countryAnalyzer, IAdNetworkSettings networkSettings) =>
        NetworkAdvertisementServiceBootstrap.Configure(countryAnalyzer, networkSettings);
}

public sealed class AdvertisementFactory : IAdvertisementFactory
{
    public IInterstitialAd CreateInterstitial(string id) => new InterstitialAd(id);
    public IBannerAd CreateBanner(string id, AdNetworkSettings adNetworkSettings) => new BannerAd(id, adNetworkSettings);
    public IRewardAd CreateReward(string id) => new RewardAd(id);
    public ISdkInitializer CreateSdkInitializer() => new SdkInitializer();
}

public sealed class IdFactory : CommonIdFactory
{
    public override string GetAppId() => AdSettings.NetworkAppId;
}
