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
        var changedInScene = connectionChanged && ShowAdsGate.SceneIsRunningNow;
        if (online && (sceneLoaded || changedInScene))
        {
            gate!.TryAllowShowBannerAd();
            log.Info("TRY ALLOW SHOW BANNER!!!");
            // From now on, until the child leaves the scene, the banner comes and goes with the internet.
            ShowAdsGate.SceneIsRunningNow = true;
            sceneLoaded = false;
        }
        else if (!online && changedInScene) gate!.InvokeHideBannerAd();
    }

    protected override void OnDestroy() => SceneManager.SceneLoaded -= Remember;

    private void Remember() => sceneLoaded = true;
}
