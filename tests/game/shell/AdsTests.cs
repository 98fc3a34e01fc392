/*
 * Checks that a gate object shows banners and interstitials through the ad view when the service
 * has ads. The constructor builds the chain from gate to view to a proxy service, whose answers
 * each test switches with HasAds. What the proxy is asked to do lands in the shared list told.
 */
using System.Reflection;
using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

public sealed class AdsTests : GameTest
{
    private readonly List<string> told = [];
    private readonly Service service;
    private readonly ShowAdsGate gate;

    public AdsTests()
    {
        Network.Setting = Reach.Carrier;
        gate = new SceneObject("Gate").AddComponent<ShowAdsGate>();
        Scenes.Keep(gate.SceneObject);
        var ads = DispatchProxy.Create<IAdService, Service>();
        service = (Service)(object)ads;
        // Both names now refer to one list, so the tests can read the calls without going through
        // the proxy.
        service.Told = told;
        _ = new AdsView(ads, new Logger<AdsView>());
    }

    [Fact]
    public void A_banner_takes_the_lowest_part_of_the_screen_each_time_that_it_is_shown()
    {
        var camera = AddCamera();
        new SceneObject("Resize").AddComponent<BannerCameraResize>(r =>
            r.BannerCameraTemplate = new("Strip", typeof(Camera)) { ActiveSelf = false });

        gate.TryAllowShowBannerAd();
        Assert.Equal(new Rect(0, 0, 1, 1), camera.Viewport);

        service.HasAds = true;
        // The second round shows that hiding restored everything: the camera gives up 0.15 of the
        // height again, from 1 to 0.85, and a new strip is cloned.
        for (var i = 0; i < 2; i++)
        {
            gate.TryAllowShowBannerAd();
            Assert.Equal(new Rect(0, 0.15f, 1, 0.85f), camera.Viewport);
            Assert.Equal(new Rect(0, 0, 1, 0.15f), BannerCameraResize.Instance!.BannerCameraComponent!.Viewport);
            gate.InvokeHideBannerAd();
            Host.Step();
            Assert.Equal(new Rect(0, 0, 1, 1), camera.Viewport);
            Assert.Null(Search.Find("Strip(Clone)"));
        }
    }

    [Fact]
    public void Only_an_ad_that_is_there_is_shown()
    {
        gate.TryAllowShowInterstitialAd();
        Assert.Empty(told);
        service.HasAds = true;
        gate.TryAllowShowInterstitialAd();
        Assert.Equal(["ShowInterstitialAd"], told);
    }

    /// <summary>Has all ads or none, and tells what is asked of it.</summary>
    public class Service : DispatchProxy
    {
        public List<string> Told = [];
        public bool HasAds;

        /// <summary>
        /// Questions that return bool are answered from HasAds and not recorded, so told holds just
        /// the requests to act.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? arguments)
        {
            if (method!.ReturnType == typeof(bool)) return HasAds;
            Told.Add(method.Name);
            return null;
        }
    }
}
