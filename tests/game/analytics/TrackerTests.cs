/*
 * Checks the controller that counts sessions, games, settings and the questionnaire, and reports
 * them as events. The constructor calls Begin, which sets up two scenes, a small app of three
 * games and the analytics component. Nothing counts until app.Fill announces the remote settings;
 * after that the tests send Notify calls, load scenes and move the clock or the focus. Loading
 * ICONS and then B starts a game, and returning to ICONS ends it. Figures are read from SharedData
 * or, through Sent, from the logged events.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Shell;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController.ActionTypes;

namespace JollyDish.Tests.Analytics;

public sealed class TrackerTests : GameTest
{
    /// <summary>
    /// Parameters shared by the reports; the number before the date is the launch count, which is 2
    /// after a restart.
    /// </summary>
    private const string Common = "appVersion_lang: 2.1_en, LauncherC_dateDownload: 1_20260601";

    private readonly ThreeGames app = new();

    public TrackerTests() => Begin();

    private static ZX_AnalyticsController Controller => ZX_AnalyticsController.instance;
    /// <summary>
    /// Takes the text between the braces of each event with this name. It splits at the opening
    /// brace, so a value that held a brace and a space would be cut short.
    /// </summary>
    private static string[] Sent(string name) =>
        [.. EventLog.Events.Where(e => e.Name == name).Select(e => e.ToString().Split("{ ")[1][..^2])];

    [Fact]
    public void Nothing_counts_before_the_first_fill_and_a_later_fill_keeps_only_what_is_stored()
    {
        Controller.Notify(CrossPromoTapped);
        Host.Focus(false);
        Host.Focus(true);
        Assert.Empty(EventLog.Events);

        app.Fill();
        Controller.Notify(CrossPromoTapped);
        Host.StepSeconds(3.5f);
        // The second fill starts the figures of the map report anew, hence no time and no cross
        // promotion in it, while the stored total keeps the 3 whole seconds of the 3.5 played.
        app.Fill();
        Controller.Notify(CategoryTapped, "MATH");
        Controller.Notify(CategoryChangedByScrolling);
        Controller.Notify(SettingsButtonTapped);
        Host.Focus(false);
        Assert.Equal([$"totalTime: 0, categories: 1_0, scroll: 0, game: 0, cross_promo: 0, setting_info: 1_0, {Common}"],
            Sent("app_goo_map"));
        Assert.Equal(3, Controller.SharedData!.TotalTime.TotalSeconds);
    }

    [Fact]
    public void Play_time_goes_on_when_remote_settings_arrive_during_a_game()
    {
        app.Fill();
        Host.Load("ICONS");
        Host.Load("B");
        // Arrives in the middle of game B, whose time must not start over. B is the favourite, so
        // both totals grow.
        app.Fill();
        Host.StepSeconds(2.5f);
        var shared = Controller.SharedData!;
        Assert.Equal((2, 2), (shared.TotalPlayTime.Seconds, shared.TotalPlayTimeFavouritesOnly.Seconds));
    }

    [Fact]
    public void A_game_goes_on_when_a_scene_is_added_to_it()
    {
        app.Fill();
        Author("scenes/POPUP.yaml", "- name: Popup");
        Host.Load("ICONS");
        Host.Load("B");
        // An added scene does not replace the game, so its time runs on.
        Host.Load("POPUP", LoadMode.Additive);
        Host.StepSeconds(2.5f);
        Assert.Equal(2, Controller.SharedData!.TotalPlayTime.Seconds);
    }

    /// <summary>
    /// After 29 minutes away, plus the five seconds in the background, the session goes on with its
    /// 2 seconds; from 30 minutes a new one starts at 0. The total keeps 2 in both cases.
    /// </summary>
    [Theory]
    [InlineData(29, 2)]
    [InlineData(30, 0)]
    public void A_session_ends_after_half_an_hour_away(int minutes, int sessionSeconds)
    {
        app.Fill();
        Host.StepSeconds(2.5f);
        Host.Focus(false);
        // The game goes on behind the other window, but nobody plays it.
        Host.StepSeconds(5);
        Host.Clock.Advance(minutes * 60);
        Host.Focus(true);
        Assert.Equal((sessionSeconds, 2), (Controller.SharedData!.CurrentSessionTime.Seconds, Controller.SharedData.TotalTime.Seconds));
    }

    [Fact]
    public void Leaving_a_game_reports_counts_that_survive_a_restart()
    {
        // One round: the tap on the icon, the opening of B, one completion and one restart, then
        // back to the map, which sends the report. Opening and restarting each count as played, so
        // a round adds 2 played and 1 finished.
        void Play(string icon, string row)
        {
            Host.Load("ICONS");
            Controller.Notify(MinigameTapped, new ZXAnalyticsMiniGameTapArgs(icon, 4, row));
            Host.Load("B");
            Controller.Notify(MiniGameCompleted, "");
            Controller.Notify(MiniGameRestarted, "");
            Host.StepSeconds(1.1f);
            Host.Load("ICONS");
        }

        app.Fill();
        Play("1H", "MATH");
        Assert.Equal([$"minigame: B, category: MATH, favorites: True, played: 2, finished: 1, position: 4, size: 2, {Common}"],
            Sent("app_goo_gp_fav"));
        Assert.Equal(1, Controller.SharedData!.TotalPlayTimeFavouritesOnly.Seconds);
        // Losing the focus writes the counts to the preferences, from which the restarted program
        // goes on to 4 and 2.
        Host.Focus(false);
        Assert.Equal("""{"TotalDicMinigamesPlayed":{"B":2},"TotalDicMiniGamesFinished":{"B":1}}""", PlayerPrefs.GetString("zx_an/gpfav"));

        Host.Restart();
        // The restart needs the set-up again but no new fill, because the app object is the same
        // and still says that its settings are available.
        Begin();
        Play("1S", "FAVOURITES");
        Assert.EndsWith("played: 4, finished: 2, position: fav, size: 1, " + Common.Replace("1_2026", "2_2026"),
            Sent("app_goo_gp_fav")[^1]);
    }

    /// <summary>
    /// Each figure is read by itself: 6.9 is cut to 6 and this launch makes it 7, the text and the
    /// impossible date fall back to zero and to now, and the valid 40 is kept. Text that is no
    /// record at all gives a first launch.
    /// </summary>
    [Theory]
    [InlineData("""{ "LaunchCounter": 6.9, "TotalTime": "long", "FirstLaunchDate": 9223372036854775807, "TotalPlayTime": 40 }""", 7, 40)]
    [InlineData("not a record", 1, 0)]
    public void Stored_figures_fall_back_one_by_one(string stored, ulong launches, int playSeconds)
    {
        PlayerPrefs.SetString("zx_an/shared", stored);
        PlayerPrefs.SetString("zx_an/gpfav", stored);
        app.Fill();
        var shared = Controller.SharedData!;
        Assert.Equal((launches, playSeconds, TimeSpan.Zero), (shared.LaunchCounter, shared.TotalPlayTime.Seconds, shared.TotalTime));
        Assert.Equal(Time.UtcNow, shared.FirstLaunchDate);
    }

    [Fact]
    public void Settings_report_changes_and_a_link_at_the_gate_and_on_return()
    {
        app.Fill();
        // The window is not open yet, so this change is not counted. The language then goes to ru
        // and back to en, which leaves nothing to report on closing.
        Controller.Notify(MusicChanged);
        Controller.Notify(SettingsButtonTapped);
        Controller.Notify(LanguageChanged, "ru");
        Controller.Notify(LanguageChanged, "en");
        Controller.Notify(SettingsWindowClosed);
        Assert.Empty(Sent("app_goo_info"));

        Controller.Notify(SettingsButtonTapped);
        Controller.Notify(MusicChanged);
        Controller.Notify(SupportButtonTapped);
        // The support report goes out only once the gate is passed, and it carries the changes
        // made so far. The report on closing lists only what changed after it. The 150 seconds
        // away are reported as 2 whole minutes.
        Controller.Notify(ParentalGateSuccess);
        Host.Focus(false);
        Host.Clock.Advance(150);
        Host.Focus(true);
        Controller.Notify(LanguageChanged, "ru");
        Controller.Notify(SettingsWindowClosed);
        Assert.Equal(
        [
            $"action: support, {Common}, musicChange: musicOn", $"action: supportBack, {Common}, timeToBack: 2",
            $"action: back, {Common}, languageChange: from_en_to_ru",
        ], Sent("app_goo_info"));
    }

    /// <summary>
    /// A questionnaire opened at a game start is reported even without answers. From the parent
    /// zone it is reported only after a change: an age going from 1 to 1 is none, so three openings
    /// give two reports.
    /// </summary>
    [Fact]
    public void The_questionnaire_is_reported_at_a_game_start_or_when_an_answer_changed()
    {
        app.Fill();
        Controller.Notify(PollOpenedFromGameStart);
        Controller.Notify(PollQuitByRemindLater);
        Controller.Notify(PollOpenedFromParentZone);
        Controller.Notify(PollAgeSelectionChanged, 1, 1);
        Controller.Notify(PollQuitBySkip);
        Controller.Notify(PollOpenedFromParentZone);
        Controller.Notify(PollAgeSelectionChanged, 2, 1);
        Controller.Notify(PollGenderSelectionChanged, 1, -1);
        Controller.Notify(PollQuitByCompletion);
        Assert.Equal(
        [
            $"open: start_session, gender: null, age: null, interests: null, {Common}, action: remindMeLater",
            $"open: parent_zone, gender: girl, age: 5-6, interests: null, {Common}",
        ], Sent("app_goo_pu_survey"));
        AssertSilent();
    }

    [Fact]
    public void Categories_and_favourites_come_from_the_stored_texts()
    {
        // The games count from 0, so 2H and 1L put C and B into the second category, while 3C is
        // not accepted and leaves D without one. Of the favourites 3H and 0L give D and A in
        // stored order; x, the number 9 beyond the four games, and 1S add nothing.
        Author("resources/GamesOrder.data.yaml", "{ type: GamesOrder, vs: [A, B, C, D], category: [MATH, ANIMAL_FARM] }");
        PlayerPrefs.SetString("categoryGamesNew_AnimalFarm", "2H_3C_1L");
        PlayerPrefs.SetString("Omnix/Favourites", "3H=1_x=2_0L=0_9S=1_1S=1");
        TrackedApp.Current = new TrackedGame();
        var helper = new ZX_AnHelperData();
        Assert.Equal([null, "ANIMAL_FARM", "ANIMAL_FARM", null], "ABCD".Select(game => helper.GetMiniGameCategory($"{game}")));
        Assert.Equal([1, -1, -1, -1], new[] { "2", "3", "9", "x" }.Select(helper.GetMiniGameCategoryIndex));
        Assert.Equal("D/A", helper.GetFavouriteMinigameNamesString());
    }

    /// <summary>
    /// Also called after Host.Restart. The app and the back end are in place before the component
    /// that uses them is added.
    /// </summary>
    private void Begin()
    {
        Author("scenes/ICONS.yaml", "- name: Map");
        Author("scenes/B.yaml", "- name: Game");
        Device.App = new("org.test", "Test", "2.1");
        TrackedApp.Current = app;
        AnalyticsServiceLocator.Register(new EngineAnalyticsClient(false), new CompositeAndAnalyticsFilter());
        AnalyticsServiceBootstrap.Configure();
        new SceneObject("Analytics").AddComponent<AnalyticsBootstrap>();
    }

    /// <summary>
    /// Game B, at index 1, is the only favourite; A and B belong to MATH and C to no category.
    /// </summary>
    private sealed class ThreeGames : TrackedApp
    {
        private bool filled;

        public override event Action? RemoteSettingsFilled;

        public override bool RemoteSettingsAreAvailable => filled;
        public override IReadOnlyList<string> Games => ["A", "B", "C"];
        public override IReadOnlyList<string> Categories => ["MATH"];
        public override IEnumerable<int> FavouriteGames => [1];
        public override IEnumerable<int> GamesOf(string category) => [0, 1];

        public void Fill()
        {
            // Set before the event is raised, so that listeners already find the settings
            // available.
            filled = true;
            RemoteSettingsFilled.Raise();
        }
    }
}
