/*
 * Supplies fallback banner and loading settings and a fixed country for the ad code. Both
 * constructors log a warning, so the log shows when an app runs on these defaults.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>The settings for an app without its own settings: all kinds of ads, and a plain banner at the bottom.</summary>
public sealed class DefaultAdNetworkSettings : IAdNetworkSettings
{
    public DefaultAdNetworkSettings() =>
        LogFactory.CreateFor<DefaultAdNetworkSettings>()
            .Warning("Remember that you are using default implementation of IAdNetworkSettings");

    public bool NeedLoadInterstitialAd => true;
    public bool NeedLoadRewardAd => true;
    public bool NeedLoadBannerAd => true;
    /// <summary>
    /// The implicit conversion in BannerSize builds a new object with AdSizeType.Standard on each
    /// read, so changes to a returned object are not kept.
    /// </summary>
    public BannerSize AdSize => BannerAdSize.Banner;
    public BannerPosition FirstShowPosition => BannerPosition.Bottom;
    public Color BannerBackgroundColor => AdNetworkSettings.DefaultColor;
}

public sealed class DefaultCountryAnalyzer : ICountryAnalyzer
{
    public DefaultCountryAnalyzer(string country)
    {
        UserCountry = country;
        LogFactory.CreateFor<DefaultCountryAnalyzer>().Warning("Remember that you are using default implementation of ICountryAnalyzer");
    }

    public string UserCountry { get; }
}
