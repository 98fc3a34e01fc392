using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>On the icon of a game that ads pay for: a press shows an ad, or without internet the page that says so.</summary>
public sealed class AdIcon : Button
{
    [Inject] private ShowAdsGate? showAdsGate;

    /// <summary>When off, no ad comes before the game.</summary>
    private bool enableInterstitialOnStart;

    protected override void DoStart() => enableInterstitialOnStart = RemotesData.AdRemotes.InterstitialOnStartMiniGameEnabled.Value;

    protected override void OnMouseDownUI()
    {
        if (enableInterstitialOnStart) showAdsGate?.TryAllowShowInterstitialAd();
        else if (ShowAdsGate.LacksInternet) SceneManager.Instance?.LoadScene(SceneTypes.NoInternet, 0);
        base.OnMouseDownUI();
    }
}

public sealed class NoInternetMenuCloseButton : Button
{
    protected override void OnMouseDownUI()
    {
        SceneManager.Instance?.LoadMap();
        base.OnMouseDownUI();
    }
}

/// <summary>Shows on an icon that ads pay for the game: only while offline, or always when the remote switch says so.</summary>
public sealed class RewardIcon : Script
{
    private static readonly Wait checkInternetConnectionDelay = Wait.Seconds(1);
    private bool always;

    public bool ShouldEnable => ShowAdsGate.LacksInternet || always && ShowAdsGate.HasAds;

    protected override void OnStart()
    {
        always = RemotesData.AdRemotes.RewardIconEnabled.Value;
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
