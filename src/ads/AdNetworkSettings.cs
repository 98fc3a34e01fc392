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

public static class AdNetworkSettings
{
    public static readonly Color DefaultColor = default;
}

/// <summary>The user's country for the rules that switch ads by country.</summary>
public interface ICountryAnalyzer
{
    string UserCountry { get; }
}
