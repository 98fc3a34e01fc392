using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Games ask here whether an ad may appear; the code that shows ads listens to its events.</summary>
public sealed class ShowAdsGate : Script
{
    static ShowAdsGate() => Statics.OnReset(() =>
    {
        AllowShowInterstitialAd = null;
        AllowShowBannerAd = null;
        HideBannerAd = null;
        RefusedOffline = null;
        SceneIsRunningNow = false;
        HasAds = false;
    });

    public static event Action? AllowShowInterstitialAd;
    public static event Action? AllowShowBannerAd;
    public static event Action? HideBannerAd;

    /// <summary>An interstitial was due and there is no internet to fetch it.</summary>
    public static event Action? RefusedOffline;

    /// <summary>False in a build without ad ids, where every game plays offline too.</summary>
    public static bool HasAds { get; set; }
    public static bool LacksInternet => HasAds && !Network.Online;

    /// <summary>A scene is open for which the banner was allowed.</summary>
    public static bool SceneIsRunningNow { get; set; }

    public void TryAllowShowInterstitialAd()
    {
        if (Network.Online) AllowShowInterstitialAd.Raise();
        else if (HasAds) RefusedOffline.Raise();
    }

    public void TryAllowShowBannerAd()
    {
        if (Network.Online) AllowShowBannerAd.Raise();
        else InvokeHideBannerAd();
    }

    public void InvokeHideBannerAd() => HideBannerAd.Raise();
}
