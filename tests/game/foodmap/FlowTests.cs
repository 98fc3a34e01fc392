using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;
using HostedApps = Kelvo.ToolKit.Shell.App;

namespace JollyDish.Tests.FoodMap;

public sealed class FlowTests : FoodMapTest
{
    /// <summary>
    /// Reports joins an event's name and its "key=value" pairs with spaces, so these are the first
    /// words of such a line and a test appends the game's name and the remaining pairs.
    /// </summary>
    private const string Start = "app_goo_gp_gameStart minigame=", Finish = "app_goo_gp_gameFinish minigame=",
        Shell = "Platform_MainScreen";

    [Fact]
    public void From_play_through_two_games_home_and_back_again()
    {
        Begin(Shell);
        Assert.Null(HostedApps.CurrentApp);
        Host.Tap(640, 360);
        Arrive(Map);
        Assert.NotNull(HostedApps.CurrentApp);
        Assert.Equal(["HomeButton"], ButtonsInView());
        Assert.True(Host.Hears("MAP"));

        // On the map a game's button bears the name of the scene it opens, so the same constant
        // serves as the tap target and as the destination.
        Go(First, First);
        Assert.Equal(["BackButton", "ReloadButton", "NextButton"], ButtonsInView());
        Assert.True(Host.Hears("CAKE") && !Host.Hears("MAP"));
        Go("ReloadButton", First);
        GameFlow.Won();
        Host.StepUntil(() => MiniGameManager.GameState == MiniGameState.FanfaresFinished, limit: 1500);
        // StepUntil returns the frames it took. The range holds the 238 frames between the end of
        // the celebration and the next game opening by itself.
        Assert.InRange(Host.StepUntil(() => SceneManager.IsLoading), 235, 250);
        Arrive(Second);
        Assert.False(Host.Hears("CAKE"));
        Go("BackButton", Map);
        Assert.Equal(["HomeButton"], ButtonsInView());
        // Nothing has read the reports yet, so this covers the whole visit. The reload closes one
        // round of TEXT as a restart and starts number 2, while ROUNDRECTS starts at 1 again
        // because the numbers are kept per game.
        Assert.Equal(
            [
                Start + "TEXT minigameNumber=1 minigameNumberAll=1", Finish + "TEXT stage=started action=restart",
                Start + "TEXT minigameNumber=2 minigameNumberAll=2", Finish + "TEXT stage=finished action=next",
                Start + "ROUNDRECTS minigameNumber=1 minigameNumberAll=1", Finish + "ROUNDRECTS stage=started action=close",
            ],
            Reports());

        Go("HomeButton", Shell);
        Assert.Null(HostedApps.CurrentApp);
        Assert.Null(ApplicationManager.Instance);
        Host.Tap(640, 360);
        Arrive(Map);
        Go(First, First);
        // Going back to the start screen resets the count of the visit but not the lasting one:
        // TEXT was started twice before, so this start is number 1 of the visit and number 3 of
        // all.
        Assert.Equal([Start + "TEXT minigameNumber=1 minigameNumberAll=3"], Reports());
        string[] launchKeys = ["JollyDishOne/ApplicationLaunches", "BrimoJollyDish_Omnix/Analytics/GameLaunchCounter"];
        Assert.All(launchKeys, key => Assert.Equal(2, Settings.GetInt(key)));
        Assert.Equal((Map, "True"), (Settings.GetText("JollyDishOne/CurrentMap"), Settings.GetText("JollyDishOne/HelpHandEnable")));
        Assert.Equal((1, "en"), (Settings.GetInt("BrimoJollyDish_Omnix/Hand/Enable"), Settings.GetText("JD2/GameLang")));

        // The report on the map sums up both visits.
        Host.Focus(false);
        Assert.Equal("2", Assert.Single(EventLog.Events, e => e.Name == "app_goo_map").Parameters["game"]);
        AssertSilent();
    }

    /// <summary>As on a full disk.</summary>
    [Fact]
    public void Play_opens_the_map_although_no_folder_for_downloads_can_be_made()
    {
        // A file now occupies the path of the cache folder, so creating a folder there fails. It
        // has to be in place before the app starts.
        File.WriteAllText(Folders.Cache, "in the way");
        Begin(Shell);
        Host.Tap(640, 360);
        Arrive(Map);
        AssertSilent();
    }

    [Fact]
    public void Play_opens_the_map_again_after_a_tester_has_left_it_through_the_overlay()
    {
        Begin(Map);
        // Loading the scenes directly passes by the home button, so the app is not closed in its
        // usual way before the start screen opens it once more.
        Host.Load("Platform_MainScreen");
        Host.Load("JollyDishStartScreen");
        Arrive(Map);
        AssertSilent();
    }

    [Fact]
    public void The_first_visit_to_the_start_screen_is_reported_with_its_time_and_taps()
    {
        Begin(Shell);
        Host.Tap("Strawberry");
        Host.StepSeconds(7);
        Host.Tap(640, 360);
        Arrive(Map);
        // This report carries its facts inside the event's name and not as parameters, so they are
        // looked for as text. Of the 9 seconds, 8 are stepped on purpose: 1 by Arrive at the end
        // of Begin and 7 after the strawberry. Changing the settling time in Arrive would shift
        // the figure. Two taps are made, but only one counts as interactive.
        var report = EventLog.Events.Single(e => e.Name.Contains("app_goo_gp_start")).Name;
        (string, int)[] facts = [("time_start", 9), ("tap_interactive", 1), ("tap_info", 0)];
        foreach (var (key, value) in facts) Assert.Contains($"'{key}', value = '{value}'", report);
        Assert.EndsWith("'source', value = 'auto'", report);
    }

    [Fact]
    public void A_start_without_play_counts_and_so_do_its_settings()
    {
        Begin(Map);
        // The counters of the first launch are saved before the restart, because the "2_" expected
        // below depends on the second launch finding them.
        Settings.Save();
        Host.Restart();
        StartGame(Shell);
        Host.StepSeconds(1);
        // The view is opened through the context, so play is never tapped and the report has to
        // come from the start screen alone.
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.SettingsView);
        Host.StepSeconds(1);
        Host.Tap(Search.First<SettingsView>()!.Transform.Find("Panel/General/Music")!.SceneObject);
        Host.StepSeconds(1);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        var report = Assert.Single(EventLog.Events, e => e.Name == "app_goo_info").Parameters.ToDictionary();
        Assert.Equal("musicOff", report["musicChange"]);
        Assert.StartsWith("2_", $"{report["LauncherC_dateDownload"]}");
    }

    [Fact]
    public void The_trackers_count_the_chosen_game_and_neither_the_next_one_nor_the_start_screen()
    {
        Begin(Map);
        Go(First, First);
        Go("ReloadButton", First);
        GameFlow.Won();
        // One limit spans both the celebration and the wait after it, which the first test steps
        // through separately.
        Host.StepUntil(() => SceneManager.IsLoading, limit: 2000);
        Arrive(Second);
        Go("ReloadButton", Second);
        Go("BackButton", Map);
        Go("HomeButton", Shell);
        // The second game was opened by itself, reloaded and left, yet the chosen one stays on
        // record. Its entry counts two starts, the first and the reload, and one win.
        // Assert.Single also rules out an entry for ROUNDRECTS.
        Assert.Equal(First, ZX_AnalyticsController.instance.SharedData!.LastPlayedMiniGameName);
        Assert.Contains("minigame=TEXT category=COUNTING favorites=False played=2 finished=1 position=button size=1",
            Assert.Single(Reports("_gp_fav")));
        AssertSilent();
    }

    [Fact]
    public void A_game_with_a_model_of_its_own_reports_its_starts_when_it_is_left()
    {
        const string Game = "GAS_STATION";
        // The game is not among those the base class lists, so it is added before the map is
        // opened, and then loaded directly instead of through a button.
        GamesOrder.Instance.Add(new() { Scene = Game });
        Begin(Map);
        SceneManager.Instance!.LoadScene(Game, 0);
        Arrive(Game);
        Go("ReloadButton", Game);
        Go("BackButton", Map);
        var report = EventLog.Events.Last(e => e.Name.Contains("app_goo_gp_GSS")).Name;
        Assert.Contains("'escape_stage', value = 'in_and_out'", report);
        Assert.Contains("'game_number', value = '2_2'", report);
    }

    [Fact]
    public void A_game_that_is_opened_directly_has_the_app_around_it()
    {
        Begin(First);
        Assert.Equal(MiniGameState.GameStarted, MiniGameManager.GameState);
        Assert.Equal([Start + "TEXT minigameNumber=1 minigameNumberAll=1"], Reports());
        Assert.True(Host.Hears("CAKE"));
        Go("NextButton", Second);
        // The back key takes the same way as the back button, and the map opens although it was
        // never visited in this run.
        Host.Tap(Keys.Escape);
        Arrive(Map);
        AssertSilent();
    }

    /// <summary>
    /// Each row names the scene at the start, the only scene that may follow, and the buttons to
    /// press in turn. The first button is the one that leads to the expected scene, so the first
    /// press has to win.
    /// </summary>
    [Theory]
    [InlineData(Map, First, First, Second, "HomeButton")]
    [InlineData(Map, Shell, "HomeButton", "HomeButton", First)]
    [InlineData(First, Second, "NextButton", "ReloadButton", "BackButton")]
    public void Drumming_fingers_load_one_scene(string from, string to, params string[] targets)
    {
        Begin(from);
        // The places are taken before the first touch, since the buttons may move or vanish once a
        // scene is loading. Nine touches go round three places, so each is pressed three times,
        // every time by another finger.
        var places = targets.Select(name => Host.PixelOf(Host.Find(name))).ToArray();
        for (var i = 0; i < 9; i++)
        {
            Host.TouchDown(i, places[i % places.Length]);
            Host.Step();
            Host.TouchUp(i, places[i % places.Length]);
            Host.Step();
        }
        // This leaves time for a second load to show up in Opened, had a later press been
        // accepted.
        Host.StepSeconds(4);
        Assert.Equal([from, to], Opened);
        AssertSilent();
    }

    [Fact]
    public void While_requests_are_frozen_none_replaces_the_game_that_opens_by_itself()
    {
        Begin(First);
        var manager = SceneManager.Instance!;
        // The game that opens by itself is requested before the freeze. The request for the map
        // has no wait, so it would come first if the freeze let it through.
        manager.LeadOn(Second);
        manager.FreezeSceneManagement(1);
        manager.LoadScene(Map, waitBeforeLoadScene: 0);
        Arrive(Second);
        Assert.Equal([First, Second], Opened);
    }

    [Fact]
    public void A_game_that_cannot_be_loaded_leads_back_to_the_map()
    {
        Begin(Second);
        // GAME_3 follows ROUNDRECTS in the order of games but has no scene, so the load fails. One
        // error is expected, and the map opens in its place.
        Go("NextButton", Map);
        Assert.Contains("GAME_3", Assert.Single(Host.Errors));
        Assert.Equal(["HomeButton"], ButtonsInView());
    }

    [Fact]
    public void The_fader_waits_for_the_game_but_not_for_ever()
    {
        // The flag is read whenever a scene is loaded, so it is cleared before the start.
        // StartGame is used without Arrive because the screen must still be covered one second
        // before the patience runs out.
        GamesReportReady = false;
        StartGame(First);
        Host.StepSeconds(SceneManager.Patience - 1);
        Assert.True(Search.Find("FaderLogo"));
        Arrive(First);
        Assert.False(Search.Find("FaderLogo"));
        Assert.Contains("did not report ready", Assert.Single(Host.Errors));
    }

    [Fact]
    public void Leaving_while_the_buttons_fly_to_the_middle_leaves_none_behind()
    {
        Begin(First);
        NavigationButtonsManager.Instance!.PlayEndGameReloadAnimation();
        // Three frames put the tap into the middle of the flight. The five seconds after the
        // arrival give a late end of the animation the time to bring a button back.
        Host.Step(3);
        Go("BackButton", Map);
        Host.StepSeconds(5);
        Assert.Equal(["HomeButton"], ButtonsInView());
        Assert.Equal([First, Map], Opened);
    }

    [Fact]
    public void A_view_that_is_refused_at_the_gate_gives_the_buttons_back()
    {
        Begin(First);
        var info = new SceneObject("Info").AddComponent<OpenUIView>();
        info.Touch();
        Host.StepUntil(() => AppState.instance.isShowParentalGate);
        Host.StepSeconds(1);
        // Hidden buttons still exist, but lie outside the screen's height, where ButtonsInView
        // does not count them.
        Assert.Empty(ButtonsInView());
        Host.Tap(Keys.Escape);
        Host.StepSeconds(2);
        Assert.Equal(["BackButton", "ReloadButton", "NextButton"], ButtonsInView());
    }

    /// <summary>The page about the app leaves the buttons in view.</summary>
    [Fact]
    public void The_back_key_closes_an_open_page_and_leaves_the_game_only_when_it_is_pressed_again()
    {
        Begin(First);
        var info = new SceneObject("Info").AddComponent<InfoButton>();
        // Without the gate the touch opens the page at once, so the first press of the back key
        // meets the page and not the gate.
        info.widgetSettings.parentalGate = false;
        info.Touch();
        Host.StepSeconds(2);
        Assert.True(AppState.instance.isShowUIView);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(2);
        Assert.Equal((false, First), (AppState.instance.isShowUIView, Opened.Last()));
        Host.Tap(Keys.Escape);
        Arrive(Map);
    }

    /// <summary>
    /// At speed 0 a wait in scaled time would never end, and at 0.1 it would take ten times as
    /// long. The limit of 60 frames therefore holds only if leaving does not depend on the scale.
    /// </summary>
    [Theory]
    [InlineData(0, "BackButton", Map)]
    [InlineData(0.1f, "BackButton", Map)]
    [InlineData(0, "ReloadButton", First)]
    [InlineData(0, "NextButton", Second)]
    public void A_paused_or_slowed_game_is_left_as_quickly_as_any_other(float speed, string button, string to)
    {
        Begin(First);
        new SceneObject("Brake").AddComponent<Brake>(added => added.Speed = speed);
        Host.Tap(button);
        // The count of opened scenes is needed for the reload: its target has the name of the
        // scene that is already active, so the name could not tell when the new one is there.
        Assert.InRange(Host.StepUntil(() => Opened.Count > 1 && !SceneManager.IsLoading), 10, 60);
        Assert.Equal((to, 1f), (Scenes.Active?.Name, Time.Scale));
        AssertSilent();
    }

    /// <summary>As when a voice says the name of the next game.</summary>
    [Fact]
    public void A_paused_scene_does_not_lengthen_the_wait_before_a_game()
    {
        Begin(Map);
        new SceneObject("Brake").AddComponent<Brake>();
        SceneManager.Instance!.LoadScene(First, waitBeforeLoadScene: 1);
        // The range is longer than that for a plain button because it includes the requested
        // second, which has to run although the time scale is 0.
        Assert.InRange(Host.StepUntil(() => Opened.Count > 1 && !SceneManager.IsLoading), 90, 120);
        Assert.Equal((First, 1f), (Scenes.Active?.Name, Time.Scale));
    }

    [Fact]
    public void A_paused_game_can_be_left_soon_after_its_settings_were_opened()
    {
        Begin(First);
        new SceneObject("Brake").AddComponent<Brake>();
        SceneManager.Instance!.FreezeSceneManagement(0.3f);
        // Half a second outlasts the freeze of 0.3, provided that the freeze runs out while the
        // scale is 0. Otherwise the tap on the back button would be refused.
        Host.StepSeconds(0.5f);
        Go("BackButton", Map);
    }

    [Fact]
    public void The_start_screen_is_not_paused_when_the_map_was()
    {
        Begin(Map);
        new SceneObject("Brake").AddComponent<Brake>();
        Go("HomeButton", Shell);
        Assert.Equal(1, Time.Scale);
    }

    /// <summary>The poll replaces the parents' zone, so two views have closed at its end.</summary>
    [Fact]
    public void After_the_poll_the_home_button_slides_in_once()
    {
        Begin(Map);
        Host.Tap("ParentsButton");
        Host.StepSeconds(1);
        Host.Tap("OpenPoll");
        Host.StepSeconds(1);
        var shown = 0;
        // The handler is attached when the poll is already open, so only what follows the back key
        // is counted. Two seconds are enough for a second entry to be noticed.
        Search.First<NavigationButtonHome>()!.Showed += () => shown++;
        Host.Tap(Keys.Escape);
        Host.StepSeconds(2);
        Assert.Equal(1, shown);
    }

    [Fact]
    public void The_rating_prompt_hides_the_buttons_whoever_opens_it_and_its_back_key_leaves_the_game_alone()
    {
        Begin(First);
        Search.First<RateUsController>()!.ForceCallRateUsWindow();
        Host.StepSeconds(1);
        Assert.Empty(ButtonsInView());
        Host.Tap(Keys.Escape);
        Host.StepSeconds(2);
        Assert.Equal([First], Opened);
        Assert.Equal(["BackButton", "ReloadButton", "NextButton"], ButtonsInView());
    }

    /// <summary>The next game opens by itself 238 frames after the celebration.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(230)]
    [InlineData(240)]
    public void After_a_win_the_way_back_wins_over_the_game_that_opens_by_itself(int frames)
    {
        Begin(First);
        // The buttons move after a win, so the place is remembered beforehand and tapped as a
        // point on the screen.
        var place = Host.PixelOf(Host.Find("BackButton"));
        GameFlow.Won();
        Host.StepUntil(() => MiniGameManager.GameState == MiniGameState.FanfaresFinished, limit: 1500);
        // With 238 frames as the turning point, 1 and 230 press before the next game begins to
        // open, and 240 just after. Even then its scene must not appear in Opened.
        Host.Step(frames);
        Host.Tap(place.x, place.y);
        Arrive(Map);
        Assert.Equal([First, Map], Opened);
        AssertSilent();
    }

    [Fact]
    public void With_ads_and_without_internet_a_press_leads_to_the_notice_and_from_there_to_the_map()
    {
        Begin(First);
        // The ads are switched on only after the game has opened, so that the notice answers the
        // press on the next button. The base class has already taken the network away.
        ShowAdsGate.HasAds = true;
        Go("NextButton", "NoInternetConnection");
        Assert.Empty(ButtonsInView());
        Go("Close", Map);
        AssertSilent();
    }

    [Fact]
    public void The_banner_is_asked_for_when_a_scene_is_uncovered_and_there_is_internet()
    {
        List<string> told = [];
        ShowAdsGate.AllowShowBannerAd += () => told.Add("show");
        ShowAdsGate.HideBannerAd += () => told.Add("hide");
        Begin(First);
        // The handlers were attached before the start, so this also covers the opening: without
        // internet the banner is neither shown nor hidden. Afterwards both the local and the
        // carrier network bring it back.
        Assert.Empty(told);
        foreach (var reach in (Reach[])[Reach.Local, Reach.None, Reach.Carrier])
        {
            Network.Setting = reach;
            Host.Step(2);
        }
        Assert.Equal(["show", "hide", "show"], told);
    }

    [Fact]
    public void The_game_in_progress_is_stored_when_the_focus_goes()
    {
        Begin(First);
        Host.Focus(false);
        Assert.Matches(
            """^{"Name":"TEXT","StartDate":"2026-06-01T12:00:00[.0-9]*Z","LaunchesInARow":1,"FanfaresStarted":false}$""",
            Settings.GetText("AnalyticsMiniGameData"));
        Assert.Equal("""{"miniGameLaunchesAllTime":{"TEXT":1}}""", Settings.GetText("AnalyticsAllTimeLaunchesData"));
    }

    [Fact]
    public void A_game_in_which_the_process_ended_is_reported_once_and_damaged_counters_start_afresh()
    {
        // The settings are planted before the start, which is when they are read. The fanfares had
        // started, so the old game counts as finished. It began two minutes before the clock of
        // the run, hence the 120 seconds. The unreadable counters make TEXT start at 1.
        Settings.SetText("AnalyticsMiniGameData", """{"Name":"CAKE","StartDate":"2026-06-01T11:58:00Z","FanfaresStarted":true}""");
        Settings.SetText("AnalyticsAllTimeLaunchesData", "{oops");
        Begin(First);
        Assert.Equal([Finish + "CAKE stage=finished action=gamePause", Start + "TEXT minigameNumber=1 minigameNumberAll=1"], Reports());
        Assert.Equal("120", EventLog.Events.First(e => e.Name.EndsWith("gameFinish")).Parameters["time"]!.ToString());
        // The stored game is cleared once it has been reported, so the next start finds nothing to
        // report again.
        Assert.Equal("null", Settings.GetText("AnalyticsMiniGameData"));
        AssertSilent();
    }

    /// <summary>Pauses or slows its scene in every frame.</summary>
    private sealed class Brake : Script
    {
        /// <summary>
        /// Left at its default of 0, it pauses the scene completely.
        /// </summary>
        public float Speed;

        protected override void OnUpdate() => Time.Scale = Speed;
    }
}
