/*
 * Turns ad ids into ad units ready for AdService, which sees only IAdNetwork. AdNetwork takes each
 * id from the id factory, has the ad factory build a unit for it, and ties that unit to the one
 * shared events handler.
 */
namespace Kelvo.ToolKit.AdvertisementService;

public interface ISdkInitializer
{
    /// <summary>Raised on the main thread after every attempt, successful or not.</summary>
    event EventHandler? OnInitialized;

    /// <summary>
    /// AdService reads this inside its OnInitialized handler to tell success from failure, so it
    /// must be up to date before the event is raised.
    /// </summary>
    bool IsInitialized { get; }
    void Execute();
}

public interface IAdvertisementFactory
{
    IInterstitialAd CreateInterstitial(string id);
    IBannerAd CreateBanner(string id, AdNetworkSettings adNetworkSettings);
    IRewardAd CreateReward(string id);
    ISdkInitializer CreateSdkInitializer();
}

public interface IIdFactory
{
    IEnumerable<string> GetInterstitialIds();
    IEnumerable<string> GetBannerIds();
    IEnumerable<string> GetRewardIds();
    string GetAppId();
}

public abstract class CommonIdFactory : IIdFactory
{
    public IEnumerable<string> GetInterstitialIds() => AdSettings.InterstitialsIds;
    public IEnumerable<string> GetBannerIds() => AdSettings.BannerIds;
    public IEnumerable<string> GetRewardIds() => AdSettings.RewardIds;
    public abstract string GetAppId();
}

/// <summary>
/// A network of ads. Each read of <see cref="Banners"/>, <see cref="Interstitials"/> or <see cref="Rewards"/> creates new ad units, one for
/// each id.
/// </summary>
public interface IAdNetwork
{
    IEnumerable<IBannerAd> Banners { get; }
    IEnumerable<IInterstitialAd> Interstitials { get; }
    IEnumerable<IRewardAd> Rewards { get; }
    ISdkInitializer SdkInitializer { get; }
    string AppId { get; }
    bool NeedLoadRewardAd { get; }
    bool NeedLoadBannerAd { get; }
    bool NeedLoadInterstitialAd { get; }
}

public sealed class AdNetwork(IIdFactory idFactory, IAdvertisementFactory adFactory, IAdEventsHandler events, AdNetworkSettings settings)
    : IAdNetwork
{
    /// <summary>
    /// Select is lazy: units are created during enumeration, so going through one returned sequence
    /// twice creates two sets.
    /// </summary>
    public IEnumerable<IBannerAd> Banners =>
        idFactory.GetBannerIds().Select(id => adFactory.CreateBanner(id, settings).WithEventsHandledBy(events));

    public IEnumerable<IInterstitialAd> Interstitials =>
        idFactory.GetInterstitialIds().Select(id => adFactory.CreateInterstitial(id).WithEventsHandledBy(events));

    public IEnumerable<IRewardAd> Rewards => idFactory.GetRewardIds().Select(id => adFactory.CreateReward(id).WithEventsHandledBy(events));

    /// <summary>
    /// Created on first read and then kept, because AdService subscribes to OnInitialized through
    /// one read and calls Execute through another. A new object each time would lose the
    /// subscription.
    /// </summary>
    public ISdkInitializer SdkInitializer => field ??= adFactory.CreateSdkInitializer();
    public string AppId => idFactory.GetAppId();
    /// <summary>
    /// AdService combines this flag with the switches in AdSettings, so true alone loads nothing.
    /// </summary>
    public bool NeedLoadRewardAd => settings.NeedLoadRewardAd;
    public bool NeedLoadBannerAd => settings.NeedLoadBannerAd;
    public bool NeedLoadInterstitialAd => settings.NeedLoadInterstitialAd;
}
