using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Shell;

/// <summary>The country as it was when the ad network started.</summary>
public sealed class CountryAnalyzer : ICountryAnalyzer
{
    public string UserCountry { get; } = ToolKit.CountryAnalyzer.UserCountry.ToString();
}

/// <summary>Asks the ad network for all kinds of ads, with a banner at the bottom that is as wide as the screen.</summary>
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

    /// <summary>The banner's size in dp. Ad networks measure in dp, because a dp is about equally large on every screen.</summary>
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
