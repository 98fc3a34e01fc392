using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Games ask this gate for an ad. If the ad is allowed, the gate raises an event, and the code that shows ads listens to it.
/// </summary>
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

    /// <summary>Raised when an interstitial ad should appear but cannot be loaded without internet.</summary>
    public static event Action? RefusedOffline;

    /// <summary>True if the build has ad ids.</summary>
    public static bool HasAds { get; set; }

    /// <summary>True while only the missing internet prevents ads. Games that are paid for by ads cannot be opened then.</summary>
    public static bool LacksInternet => HasAds && !Network.Online;

    /// <summary>True after a scene has been allowed to show the banner, until the player leaves the scene.</summary>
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
