/*
 * Checks the reports that the game's own analytics sends about mini games, the map and the start
 * scene. Facts are gathered by static setters or by graph actions started with Run, and are sent
 * when a game is left, when the app quits or, for what was still open, at the next start.
 * StartAgain plays that next start, and a second one shows that nothing is reported twice. Time
 * counts only while the window has the focus.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using static JollyDishes.QX_Analytics;

namespace JollyDish.Tests.Analytics;

public sealed class PerGameTests : FlowTest
{
    /// <summary>
    /// A range includes its lower bound, so 10 falls into 10&lt;&lt;20, and from 200 on it has no
    /// upper bound. The test sets 60 seconds first: negative or undefined times are ignored and
    /// leave its range, 50&lt;&lt;80, in place.
    /// </summary>
    [Theory]
    [InlineData(9.99, "0<<10")]
    [InlineData(10, "10<<20")]
    [InlineData(199, "150<<200")]
    [InlineData(200, "200<<")]
    [InlineData(-1, "50<<80")]
    [InlineData(double.NaN, "50<<80")]
    public void A_games_time_is_kept_as_a_range(double seconds, string range)
    {
        SetMiniGameTime(60);
        SetMiniGameTime(seconds);
        Assert.Equal(range, Facts.miniGameTime);
    }

    /// <summary>
    /// The stage started is accepted only directly after in_and_out. Alone it leaves the stage
    /// null, and after one_done it is ignored.
    /// </summary>
    [Theory]
    [InlineData("started", null)]
    [InlineData("in_and_out started", "started")]
    [InlineData("in_and_out one_done started", "one_done")]
    public void Started_only_follows_in_and_out(string stages, string? kept)
    {
        foreach (var stage in stages.Split(' ')) SetEscapeStage(stage);
        Assert.Equal(kept, Facts.escapeStage);
    }

    [Fact]
    public void An_entry_names_the_event_and_lists_its_parameters()
    {
        // An empty group sends nothing, so the log holds only the second entry, where a null value
        // is printed as empty text.
        SendAnalytics(new() { ["a"] = 1 }, "", "passing");
        SendAnalytics(new() { ["a"] = 1, ["b"] = null }, "gp", "passing");
        Assert.Equal(
            "Event = 'app_goo_gp_passing', 2 parameter(s): \n     * parameter = 'a', value = '1'\n     * parameter = 'b', value = ''",
            Assert.Single(EventLog.Events).Name);
    }

    /// <summary>
    /// Each row names a scene, the actions its graph runs, the start of the report and the facts
    /// that belong to this game alone. Place 0 is reported as gas_1, and the leading underscore of
    /// _a_b is dropped.
    /// </summary>
    [Theory]
    [InlineData("FACTORY_OF_COOKIES", "QX_AnalPassingFOC: {}, QX_AnalEscapeStageFOC: { action: baking }", "FOC, 6",
        "escape_stage=baking passing=1")]
    [InlineData("GAS_STATION", "QX_AnalFuelTypeGSS: { fuel: gas, place: 0 }, QX_AnalFuelOptionsGSS: { str: _a_b }", "GSS, 7",
        "fuel_type=gas_1 fuel_options=a_b escape_stage=")]
    [InlineData("SUPERHERO", "QX_AnalHintsSRH: { hints: true }, QX_AnalEscapeStageSRH: { action: pass_2 }", "SRH, 8",
        "hints=True cloak= letter=0 escape_stage=pass_2")]
    [InlineData("JELLY_ROPE", "QX_AnalResetValueJYR: {}, QX_AnalUsedTapJYR: {}, QX_AnalSwipeTakeLetterJYR: {}, QX_AnalAccTakeLetterJYR: {}",
        "JYR, 9",
        "skip=False accelerometer=0_1 tap=1_0 swipe=0_1 escape_stage=")]
    public void The_back_button_reports_what_the_games_graph_has_told(string scene, string actions, string head, string facts)
    {
        Open(scene);
        // With 11 games stored, this one is reported as number 12.
        LocalPrefs.SetInt(scene + "All", 11);
        Run($"QX_AnalyticsMiniGamesPIVO: {{ sceneName: {scene}, sendAllGameNumber: true }}", "QX_AnalBaseForAllGame: {}", actions,
            "QX_AnalBaseForAllGame: {}", "QX_AnalEscapeButtonMiniGame: { buttonEscape: back }");
        Assert.StartsWith("app_goo_gp_" + head, Assert.Single(Reports));
        Assert.EndsWith($"_Lang:_en_Country:_UN game_launch_number=0 {facts} escape_button=back game_number=12_2", Reports[0]);
        // The default of -1 tells a stored 0 from a missing entry: the session count must have
        // been written.
        Assert.Equal(0, LocalPrefs.GetInt(head[..3] + "SessionMiniGames", -1));
        AssertSilent();
    }

    [Fact]
    public void A_game_that_was_left_paused_is_reported_once_at_the_next_start()
    {
        Open("SUPERHERO");
        Run("QX_AnalyticsStartGame: {}", "QX_AnalyticsMiniGamesPIVO: { sceneName: SUPERHERO, sendGameNumberSession: true }");
        Host.Step();
        // Only the focused stretches count: 10.1 + 20.1 seconds give 30, which falls into 30<<50.
        // The 500 seconds after each are spent away. The last round leaves the focus lost, so the
        // game is still open when the program starts again.
        foreach (var seconds in new[] { 10.1, 20.1 })
        {
            Host.Focus(true);
            Host.Clock.Advance(seconds);
            Host.Focus(false);
            Host.Clock.Advance(500);
        }
        Assert.Empty(Reports);

        StartAgain();
        Assert.Equal(["app_goo_gp_passing", "app_goo_gp_map", "app_goo_gp_minigame"], Reports.Select(report => report.Split(',')[0]));
        Assert.EndsWith("name=SRH start=0 game_number=0 escape_source= escape_stage= minigame_time=30<<50 in_game_time=30", Reports[0]);
        Assert.Contains("GSS=0_0 SRH=1_0 TEF", Reports[1]);
        Assert.EndsWith("SRH=exit", Reports[2]);
        Assert.Equal(0, LocalPrefs.GetInt("SUPERHEROSession"));
        AssertSilent();

        StartAgain();
        Assert.Empty(Reports);
    }

    [Fact]
    public void A_damaged_file_counts_as_missing()
    {
        // The flag asks for a map report at the next start, but the stored figures cannot be read.
        // The report then goes out without parameters, and the flag is used up, so the start after
        // that stays silent.
        SaveBoolValues("sendAnalAfterQuitInMap", true);
        File.WriteAllText(Path.Combine(Folders.Persistent, "QX_AnalyticsMapAllModel.QX"), "rubbish");
        StartAgain();
        Assert.Equal(["app_goo_gp_map, 0 parameter(s): "], Reports);
        StartAgain();
        Assert.Empty(Reports);
    }

    [Fact]
    public void Quitting_in_the_start_scene_reports_the_map_and_the_visit()
    {
        StartAgain();
        // A second component must not double the reports, which the count of two below checks.
        new SceneObject("Second").AddComponent<QX_Analytics>();
        Open("START");
        Host.StepSeconds(2);
        // The parents look something up in another window and come back.
        Host.Focus(false);
        Host.Clock.Advance(500);
        Host.Focus(true);
        Host.StepSeconds(1.5f);
        Run("QX_AnalyticStartSceneTap: { tap: TAP_INFO }");
        // The window is closed while another one is in front.
        Host.Focus(false);
        Host.Clock.Advance(500);
        Game.Quit();
        Host.Step();
        Assert.Equal(2, Reports.Length);
        // 2 + 1.5 seconds in front are cut to 3; both absences of 500 seconds are left out.
        Assert.EndsWith("time_start=3 tap_interactive=0 tap_info=1 tap_exit=0 source_exit=exit source=auto", Reports[1]);

        StartAgain();
        Assert.Empty(Reports);
    }

    [Fact]
    public void Quitting_in_a_game_reports_each_event_once()
    {
        StartAgain();
        Open("SUPERHERO");
        Run("QX_AnalyticsStartGame: {}");
        Run("QY_ApplicationQuit: {}");
        // Taken before the restart, which empties the log. Some events go out on quitting and
        // others at the next start, so the two lists are joined and sorted: each name has to
        // appear once in all.
        var atTheEnd = Reports;
        StartAgain();
        Assert.Equal(["app_goo_gp_map", "app_goo_gp_minigame", "app_goo_gp_passing"],
            atTheEnd.Concat(Reports).Select(report => report.Split(',')[0]).Order());
    }

    [Fact]
    public void Closing_the_app_in_a_restarted_game_is_no_restart()
    {
        Open("SUPERHERO");
        StartReport.Send("SUPERHERO");
        // Ends the first round as a restart. The second round is then cut off by closing the app,
        // and its report must say nothing as its source and not repeat restart.
        EscapeReport.SendAll("SUPERHERO", QX_AnalyticsActions.MiniGame.ButtonEscape.restart);
        Open("SUPERHERO");
        StartReport.Send("SUPERHERO");
        Host.Focus(false);
        StartAgain();
        Assert.Contains("start=2 game_number=2 escape_source=nothing escape_stage=in_and_out", Reports[0]);
    }

    [Fact]
    public void A_game_that_ends_in_the_background_reports_the_time_before()
    {
        Open("SUPERHERO");
        Run("QX_AnalyticsStartGame: {}");
        foreach (var seconds in new[] { 10.1, 20.1 })
        {
            Host.Focus(true);
            Host.Clock.Advance(seconds);
            Host.Focus(false);
            Host.Clock.Advance(500);
        }
        // The game ends while the window is in the background, after another 500 seconds, and
        // still reports the 30 seconds played.
        Run("QX_AnalyticsEscapeSource: { escapeSource: autorestart }");
        Assert.EndsWith("minigame_time=30<<50 in_game_time=30", Assert.Single(Reports));
    }

    /// <summary>As when a parent turns to another window while the map opens.</summary>
    [Fact]
    public void A_game_that_is_left_in_the_background_is_reported_once()
    {
        StartAgain();
        Open("SUPERHERO");
        StartReport.Send("SUPERHERO");
        Host.Step();
        EscapeReport.SendAll("SUPERHERO", QX_AnalyticsActions.MiniGame.ButtonEscape.back);
        Host.Focus(false);
        // The next scene opens while the focus is away, so the game already reported must not be
        // picked up again when the focus returns, on quitting or at the next start.
        Open("TEXT");
        Host.Focus(true);
        Game.Quit();
        Host.Step();
        Assert.Single(Reports, report => report.StartsWith("app_goo_gp_passing"));
        StartAgain();
        Assert.Empty(Reports);
    }

    [Fact]
    public void A_game_without_a_timer_counts_no_time()
    {
        // No start action has run, so there is no timer to read. The first action, with nothing as
        // its source, sends no report; the second sends the only one.
        Run("QX_AnalyticsEscapeSource: { escapeSource: nothing }", "QX_AnalyticsEscapeSource: { escapeSource: back_button }");
        Assert.EndsWith("escape_source=back_button escape_stage= minigame_time=0<<10 in_game_time=0", Assert.Single(Reports));
    }

    /// <summary>
    /// Restarts the program and steps once, so that the new component can send what the last run
    /// left behind.
    /// </summary>
    private void StartAgain()
    {
        Restart();
        new SceneObject("Analytics").AddComponent<QX_Analytics>();
        Host.Step();
    }
}
