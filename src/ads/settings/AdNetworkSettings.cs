using Kelvo.Engine;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Which ads an app wants, and how its banner looks.</summary>
public interface IAdNetworkSettings
{
    bool NeedLoadInterstitialAd { get; }
    bool NeedLoadRewardAd { get; }
    bool NeedLoadBannerAd { get; }
    BannerSize AdSize { get; }
    BannerPosition FirstShowPosition { get; }
    Color BannerBackgroundColor { get; }
}

/// <summary>The app's settings as the network's adapter reads them.</summary>
public sealed class AdNetworkSettings(IAdNetworkSettings adNetworkSettings)
{
    public static readonly Color DefaultColor = default;

    public bool NeedLoadRewardAd => adNetworkSettings.NeedLoadRewardAd;
    public bool NeedLoadBannerAd => adNetworkSettings.NeedLoadBannerAd;
    public bool NeedLoadInterstitialAd => adNetworkSettings.NeedLoadInterstitialAd;
    public BannerSize BannerAdSize => adNetworkSettings.AdSize;
    public BannerPosition BannerPosition => adNetworkSettings.FirstShowPosition;
    public Color BannerBackgroundColor => adNetworkSettings.BannerBackgroundColor;
}

/// <summary>The user's country for the rules that switch ads by country.</summary>
public interface ICountryAnalyzer
{
    string UserCountry { get; }
}
