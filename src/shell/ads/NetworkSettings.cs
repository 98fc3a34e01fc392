using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The country as it was when the ad network started.</summary>
public sealed class CountryAnalyzer : ICountryAnalyzer
{
    public string UserCountry { get; } = ToolKit.CountryAnalyzer.UserCountry.ToString();
}

/// <summary>All kinds of ads are loaded. The banner stands at the bottom, as wide as the screen.</summary>
public sealed class PlumkinsNetworkSettings : IAdNetworkSettings
{
    private const float LowestDp = 50, HighestDp = 90, ShareOfScreen = 0.15f, UsualDpi = 160;

    public PlumkinsNetworkSettings() =>
        LogFactory.CreateFor<PlumkinsNetworkSettings>().Warning("Remember that you are using default implementation of IAdNetworkSettings");

    public bool NeedLoadInterstitialAd => true;
    public bool NeedLoadRewardAd => true;
    public bool NeedLoadBannerAd => true;
    public BannerPosition FirstShowPosition => BannerPosition.Bottom;
    public Color BannerBackgroundColor => AdNetworkSettings.DefaultColor;

    /// <summary>The banner's height in the networks' own unit, which is about as large on every screen.</summary>
    public BannerSize AdSize
    {
        get
        {
            var unit = Screen.Dpi / UsualDpi;
            var width = Screen.Width / unit;
            var height = Math.Clamp(Screen.Height * ShareOfScreen / unit, LowestDp, HighestDp);
            return new AdaptiveBannerSize((int)width, (int)height);
        }
    }
}
