using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// The icon of a game that is paid for by ads. A press shows an ad, if ads are shown before games. Without internet, a press opens the page
/// that asks for internet.
/// </summary>
public sealed class AdIcon : Button
{
    [Inject] private ShowAdsGate? showAdsGate;

    private bool enableInterstitialOnStart;

    protected override void DoStart() => enableInterstitialOnStart = RemotesData.AdRemotes.InterstitialOnStartMiniGameEnabled.Value;

    protected override void OnMouseDownUI()
    {
        // Without internet, TryAllowShowInterstitialAd also opens the page that asks for internet.
        if (enableInterstitialOnStart) showAdsGate?.TryAllowShowInterstitialAd();
        else if (ShowAdsGate.LacksInternet) SceneManager.Instance?.LoadScene(SceneTypes.NoInternet, waitBeforeLoadScene: 0);
        base.OnMouseDownUI();
    }
}

/// <summary>
/// A mark on the icon of a game that is paid for by ads. The mark appears when the internet is missing, and then warns that a press on the
/// icon only opens the page that asks for internet. If the remote switch RewardIconEnabled is on, the mark is always visible. In a build
/// without ads, the mark is never visible.
/// </summary>
public sealed class RewardIcon : Script
{
    private static readonly Wait checkInternetConnectionDelay = Wait.Seconds(1);
    private bool always;

    public bool ShouldEnable => ShowAdsGate.HasAds && (always || ShowAdsGate.LacksInternet);

    protected override void OnStart() => always = RemotesData.AdRemotes.RewardIconEnabled.Value;

    /// <summary>Hiding the icon has ended its routine.</summary>
    protected override void OnEnable()
    {
        if (GetComponent<MeshRenderer>() is { } meshRenderer) StartRoutine(Watch(meshRenderer));
    }

    private IEnumerator Watch(MeshRenderer meshRenderer)
    {
        while (true)
        {
            yield return checkInternetConnectionDelay;
            meshRenderer.Enabled = ShouldEnable;
        }
    }
}
