using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.Core;
using AppCountryAnalyzer = Kelvo.ToolKit.CountryAnalyzer;

namespace Kelvo.ToolKit.Shell;

/// <summary>Keeps the country that the app's own CountryAnalyzer gave when the ad network started.</summary>
public sealed class CountryAnalyzer : ICountryAnalyzer
{
    public string UserCountry { get; } = AppCountryAnalyzer.UserCountry.ToString();
}

/// <summary>The default settings: all kinds of ads, with a banner at the bottom that is as wide as the screen.</summary>
public sealed class PlumkinsNetworkSettings : IAdNetworkSettings
{
    private const float LowestHeight = 50, GreatestHeight = 90, ShareOfScreen = 0.15f;

    /// <summary>On a screen with this many dots per inch, a dp is one pixel.</summary>
    private const float UsualDpi = 160;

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
            var pixelsPerDp = Screen.Dpi / UsualDpi;
            var width = Screen.Width / pixelsPerDp;
            var height = Math.Clamp(Screen.Height * ShareOfScreen / pixelsPerDp, LowestHeight, GreatestHeight);
            return new AdaptiveBannerSize((int)width, (int)height);
        }
    }
}
