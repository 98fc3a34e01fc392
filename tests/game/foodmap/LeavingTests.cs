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
}
