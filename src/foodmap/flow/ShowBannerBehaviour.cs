using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Asks for the banner when a scene has opened and when the internet comes back. Hides the banner when the internet is lost.
/// </summary>
public sealed class ShowBannerBehaviour : Script
{
    private static readonly ILog log = LogFactory.CreateFor<ShowBannerBehaviour>();
    private ShowAdsGate? gate;
    private bool sceneLoaded, wasOnline;

    public void Construct(ShowAdsGate showAdsGate) => gate = showAdsGate;

    protected override void OnWake()
    {
        SceneManager.SceneLoaded += Remember;
        wasOnline = Network.Online;
    }

    protected override void OnUpdate()
    {
        var online = Network.Online;
        var connectionChanged = online != wasOnline;
        wasOnline = online;
        if (online && sceneLoaded)
        {
            AskForBanner();
            sceneLoaded = false;
            // The navigation buttons set SceneIsRunningNow to false when the player leaves the scene.
            ShowAdsGate.SceneIsRunningNow = true;
            return;
        }
        if (!connectionChanged || !ShowAdsGate.SceneIsRunningNow) return;
        if (online) AskForBanner();
        else gate!.InvokeHideBannerAd();
    }

    protected override void OnDestroy() => SceneManager.SceneLoaded -= Remember;

    private void AskForBanner()
    {
        gate!.TryAllowShowBannerAd();
        log.Info("TRY ALLOW SHOW BANNER!!!");
    }

    private void Remember() => sceneLoaded = true;
}
