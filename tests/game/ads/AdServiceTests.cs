/*
 * Runs the advertisement service from remote settings to shown cards against a scripted network. A
 * test first sets how the network behaves through AdScript, then calls Launch, which writes the
 * settings, configures the services and lets one second pass, so ads that load at once are ready
 * when it returns. From then on the test shows ads, taps them away and moves time on. Results are
 * read from the service, from the event log and from the times collected in the asked list.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.AdvertisementService.Network;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Ads;

public sealed class AdServiceTests : GameTest
{
    private const string AllKinds = """{ "Ads": true, "Interstitial": true, "Reward": true, "Banner": true }""";
    private const string OnlyInterstitials = """{ "Ads": true, "Interstitial": true }""";

    /// <summary>
    /// The game time, rounded to whole seconds, at which each load began. The handler in Launch
    /// ignores its arguments, so the kinds are mixed when more than one is switched on.
    /// </summary>
    private readonly List<double> asked = [];
    private IAdService ads = null!;

    /// <summary>
    /// Filters the log anew each time it is enumerated, so it also sees events that were logged
    /// after an earlier look.
    /// </summary>
    private static IEnumerable<LoggedEvent> Requests => EventLog.Events.Where(e => e.Service == "ads" && e.Name.StartsWith("request"));

    /// <summary>
    /// Takes the settings as raw JSON text that is pasted into the remote file, so each argument
    /// has to be a complete JSON object. Three interstitial units but one rewarded and one banner
    /// unit are on offer.
    /// </summary>
    private void Launch(string main, string options = "{}", string country = "GB", Reach reach = Reach.Local)
    {
        Network.Setting = reach;
        Game.DebugBuild = false;
        RemoteFile.Write($$"""
            { "vnk_ad_mainSettings": {{main}}, "vnk_ad_optionalSettings": {{options}}, "vnk_ad_restrictions": { "ContentRating": "X" },
              "vnk_ad_ids": { "Interstitial": ["a", "b", "c"], "Reward": ["r"], "Banner": ["n"] } }
            """);
        MainThreadQueue.Initialize();
        CloudBootstrap.Configure();
        var provider = CloudRemoteConfigBootstrap.Configure()!;
        RemoteConfigBootstrap.Configure();
        CloudAnalyticsBootstrap.Configure(logging: false);
        AnalyticsServiceBootstrap.Configure();
        NetworkAdvertisementServiceBootstrap.Configure(new DefaultCountryAnalyzer(country));
        AdvertisimentServiceAnalyticsBootstrap.Configure();
        ads = AdService.Instance;
        ads.Construct(provider);
        // Attached before the first step, so that the request made at second 0 is heard too.
        ads.OnStartLoadAd += (_, _) => asked.Add(Math.Round(Time.Now));
        Host.StepSeconds(1);
    }

    /// <summary>
    /// Launch switches the debug build off for the whole process, so it is switched on again for
    /// the tests that follow.
    /// </summary>
    public override void Dispose()
    {
        Game.DebugBuild = true;
        base.Dispose();
    }

    [Fact]
    public void Units_are_asked_in_turn_and_the_one_that_loads_is_shown_while_sounds_stand_still()
    {
        // Units a and b fail and c loads, with five seconds between tries, which gives requests at
        // 0, 5 and 10.
        AdScript.LoadFault = unit => unit == "c" ? null : "no fill";
        Launch(OnlyInterstitials);
        Host.StepSeconds(15);
        Assert.Equal([0, 5, 10], asked);

        var sound = Audio.PlaySound(Clip(1))!;
        ads.ShowInterstitialAd();
        Host.StepSeconds(2);
        // The clip still counts as playing after two seconds behind the ad, and it is over 1.1
        // seconds after the tap closes the card. Its time therefore stood still while the card was
        // open.
        Assert.Equal((true, true), (AdCard.IsAnyOpen, sound.isPlaying));
        Host.Tap(10, 10);
        Host.StepSeconds(1.1f);
        Assert.Equal((false, false), (AdCard.IsAnyOpen, sound.isPlaying));
        var shown = Assert.Single(EventLog.Events, e => e.Name == "vnk_goo_ad_impression").Parameters;
        Assert.Equal(("inter", "c"), (shown["format"], shown["unit_id"]));
        Assert.All(Requests, request => Assert.Equal([true, "G"], request.Parameters.Values));
    }

    [Fact]
    public void A_service_that_was_placed_in_a_scene_outlives_the_scene()
    {
        Launch(OnlyInterstitials);
        // The instance that Launch made has to go first, so that the placed one can become the
        // service's instance.
        EngineObject.DestroyNow(((AdService)ads).SceneObject);
        var placed = new SceneObject("Placed").AddComponent<AdService>();
        Assert.Same(placed, AdService.Instance);
        Host.Load("JollyDishStartScreen");
        Assert.True(placed.Alive);
    }

    [Fact]
    public void An_ad_can_be_shown_by_whoever_hears_that_it_has_loaded()
    {
        // Loading takes two seconds and Launch uses up one, so the handlers below are attached
        // before anything has loaded. They show the ad from inside the event, which works only if
        // the ad already counts as loaded when the event is raised.
        AdScript.LoadSeconds = 2;
        Launch(AllKinds);
        ads.RewardAdLoaded += (_, _) => ads.ShowRewardAd();
        ads.BannerAdLoaded += (_, _) => ads.ShowBannerAd(BannerPosition.Bottom);
        Host.StepSeconds(2);
        Assert.True(AdCard.IsAnyOpen);
        Assert.NotNull(Search.Find("Banner"));
    }

    [Fact]
    public void A_banner_placed_in_pixels_has_its_upper_left_corner_there()
    {
        Launch(AllKinds);
        ads.ShowBannerAd(100, 200);
        var panel = (Rectangle)Search.Find("Banner")!.Transform.GetChild(0);
        Host.Step();
        Vector2 pivot = panel.Position;
        // Corner 1 is the upper left one, relative to the pivot. The banner's position counts down
        // from the top while the panel's counts up from the bottom, hence the height less 200.
        var corner = pivot + panel.Rect.Corner(1);
        Assert.Equal((100, Screen.Height - 200), (MathF.Round(corner.x, 2), MathF.Round(corner.y, 2)));
    }

    [Fact]
    public void A_shown_unit_is_not_asked_again()
    {
        Launch(OnlyInterstitials);
        ads.ShowInterstitialAd();
        Host.Tap(10, 10);
        Host.StepSeconds(11);
        Assert.Equal(["request a", "request b"], Requests.Select(request => request.Name));
        Assert.True(ads.IsInterstitialAdLoaded);
    }

    /// <summary>
    /// The units are tried five seconds apart, then the round starts over after a growing wait: 35
    /// seconds from 10 to 45, and 65 from 55 to 120. Showing an ad that has not loaded opens
    /// nothing.
    /// </summary>
    [Fact]
    public void A_network_that_never_answers_is_asked_ever_later_and_holds_nobody_up()
    {
        AdScript.LoadSeconds = 9999;
        Launch(OnlyInterstitials);
        ads.ShowInterstitialAd();
        Assert.False(AdCard.IsAnyOpen);
        Host.StepSeconds(121);
        Assert.Equal([0, 5, 10, 45, 50, 55, 120], asked);
    }

    /// <summary>
    /// In the US the rewarded ad is off unless the options say otherwise, and the third row turns
    /// both choices round. A CountStart of 2 holds back all kinds on a first launch, and so does a
    /// main setting without Ads.
    /// </summary>
    [Theory]
    [InlineData(AllKinds, "{}", "GB", true, true, true)]
    [InlineData(AllKinds, "{}", "US", true, false, true)]
    [InlineData(AllKinds, """{ "OnInterstitialAdWhenInAppMode": false, "OnRewardAdWhenInAppMode": true }""", "US", false, true, true)]
    [InlineData(AllKinds, """{ "CountStart": 2 }""", "GB", false, false, false)]
    [InlineData("""{ "Interstitial": true, "Reward": true, "Banner": true }""", "{}", "GB", false, false, false)]
    public void The_rules_decide_which_kinds_load(string main, string options, string country, bool interstitial, bool reward, bool banner)
    {
        Launch(main, options, country);
        Assert.Equal((interstitial, reward, banner), (ads.IsInterstitialAdLoaded, ads.IsRewardAdLoaded, ads.IsBannerAdLoaded));
    }

    [Fact]
    public void Ads_begin_with_the_launch_that_the_rules_name()
    {
        Launch(AllKinds, """{ "CountStart": 2 }""");
        // Saved before the restart, so that the second Launch counts as launch 2 and reaches
        // CountStart.
        LocalPrefs.Save();
        Host.Restart();
        Launch(AllKinds, """{ "CountStart": 2 }""");
        Assert.True(ads.IsInterstitialAdLoaded);
    }

    [Fact]
    public void Offline_the_network_starts_once_the_connection_is_back()
    {
        Launch(AllKinds, reach: Reach.None);
        Host.StepSeconds(15);
        Assert.Empty(Requests);
        Network.Setting = Reach.Local;
        // The service has to notice the connection by itself, and the banner must be loaded within
        // these six seconds.
        Host.StepSeconds(6);
        ads.ShowBannerAd(BannerPosition.Bottom);
        Assert.True(ads.IsBannerAdShowing);
    }

    [Fact]
    public void After_an_interstitial_was_shown_offline_the_next_one_loads_once_the_connection_is_back()
    {
        // Units b and c never fill, so the next ad can load only when the turn has come round to a
        // again, which the 25 seconds leave time for.
        AdScript.LoadFault = unit => unit == "a" ? null : "no fill";
        Launch(OnlyInterstitials);
        Network.Setting = Reach.None;
        ads.ShowInterstitialAd();
        Host.Tap(10, 10);
        Network.Setting = Reach.Local;
        Host.StepSeconds(25);
        Assert.True(ads.IsInterstitialAdLoaded);
    }

    [Fact]
    public void The_third_earned_reward_is_a_milestone_before_its_click()
    {
        Launch(AllKinds);
        for (var i = 0; i < 3; i++)
        {
            ads.ShowRewardAd();
            Host.Tap(10, 10);
            // There is a single rewarded unit, so the next round needs time for it to load again.
            Host.StepSeconds(11);
        }
        var clicks = EventLog.Events.Select(e => e.Name).Where(name => name.Contains("click"));
        Assert.Equal(["vnk_goo_ad_click", "vnk_goo_ad_click", "vnk_goo_ad_3clicks", "vnk_goo_ad_click"], clicks);
    }

    [Fact]
    public void Events_of_another_thread_arrive_in_order_although_one_listener_fails()
    {
        // The bus has to exist before the thread adds to it. Join makes sure that all three
        // actions are queued, the empty list shows that queuing runs none of them, and one step
        // then runs them past the one that throws.
        new SceneObject().AddComponent<EventBus>();
        var heard = new List<string>();
        var producer = new Thread(() =>
        {
            EventBus.Enqueue(() => heard.Add("A"));
            EventBus.Enqueue(() => throw new InvalidOperationException());
            EventBus.Enqueue(() => heard.Add("B"));
        });
        producer.Start();
        producer.Join();
        Assert.Empty(heard);
        Host.Step();
        Assert.Equal(["A", "B"], heard);
    }
}
