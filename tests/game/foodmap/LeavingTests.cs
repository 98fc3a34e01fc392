/*
 * Runs games until a button ends them and checks what the event log was told. Each test starts a
 * game by name, lets it play, taps the button and steps two more seconds before it looks for the
 * report. A report is an event whose name carries the facts as text, so the checks search inside
 * that name, and `Assert.Single` also fails on a second report.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.FoodMap;

public sealed class LeavingTests : GameTest
{
    [Theory]
    [InlineData("BackButton", "back")]
    [InlineData("ReloadButton", "restart")]
    public void A_game_with_a_model_of_its_own_reports_the_button_that_ended_it(string button, string reported)
    {
        StartGame("SUPERHERO");
        Host.StepSeconds(3);
        Host.Tap(button);
        Host.StepSeconds(2);
        var report = Assert.Single(EventLog.Events, e => e.Name.Contains("app_goo_gp_SRH")).Name;
        Assert.Contains($"'escape_button', value = '{reported}'", report);
        Assert.Contains("'game_number', value = '1_1'", report);
        AssertSilent();
    }

    [Theory]
    [InlineData("TONGUE_FOOD", "TEF")]
    [InlineData("ISLAND_CAR", "IDC")]
    [InlineData("JELLY_ROPE", "JYR")]
    public void A_game_with_a_code_counts_its_start_once_and_reports_its_stage_and_time(string game, string code)
    {
        StartGame(game);
        // These 12 seconds of play must yield the time value '10<<20' below, so a different
        // playing time may need a different expected fact.
        Host.StepSeconds(12);
        Host.Tap("BackButton");
        Host.StepSeconds(2);
        var report = Assert.Single(EventLog.Events, e => e.Name.Contains("app_goo_gp_passing")).Name;
        (string, string)[] facts =
            [("name", code), ("start", "1"), ("game_number", "1"), ("escape_stage", "in_and_out"), ("minigame_time", "10<<20")];
        foreach (var (key, value) in facts) Assert.Contains($"'{key}', value = '{value}'", report);
        Assert.Single(EventLog.Events, e => e.Name.Contains($"'{code}', value = 'exit'"));
        AssertSilent();
    }
}
