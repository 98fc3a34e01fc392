using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Games ask here whether an ad may appear; the code that shows ads listens to its events.</summary>
public sealed class ShowAdsGate : Script
{
    private const string NoInternetScene = "NoInternetConnection";

    static ShowAdsGate() => Statics.OnReset(() =>
        (AllowShowInterstitialAd, AllowShowBannerAd, HideBannerAd, SceneIsRunningNow) = (null, null, null, false));

    public static event Action? AllowShowInterstitialAd;
    public static event Action? AllowShowBannerAd;
    public static event Action? HideBannerAd;

    /// <summary>A scene is open for which the banner was allowed.</summary>
    public static bool SceneIsRunningNow { get; set; }

    public void TryAllowShowInterstitialAd()
    {
        if (Network.Online) AllowShowInterstitialAd.Raise();
        else if (Scenes.Exists(NoInternetScene)) Scenes.Load(NoInternetScene);
    }

    public void TryAllowShowBannerAd()
    {
        if (Network.Online) AllowShowBannerAd.Raise();
        else InvokeHideBannerAd();
    }

    public void InvokeHideBannerAd() => HideBannerAd.Raise();
}
