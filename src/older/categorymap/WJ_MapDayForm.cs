using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Shows the form of the word "day" that fits the number of days until a game opens. The action never finishes, so that the graph stays in
/// the action's state until an event comes.
/// </summary>
public sealed class WJ_MapDayForm : MachineAction
{
    public override void Enter()
    {
        var days = Globals.Get<int>("JD2/soonDays");
        // The rules of FormFor end at 20 days, because 21 days have the same form as one day in Russian.
        if (days is < 1 or > 20) return;
        if (FormFor(days, Globals.Get<string>("JD2/GameLang")) is { } form) Owner.GetChildByName(form)?.SetActive(true);
    }

    /// <summary>Returns null for a language whose forms are not known.</summary>
    private static string? FormFor(int days, string? language) => language switch
    {
        "ru" or "uk" => SlavicFormFor(days),
        "en" or "fr" or "it" or "pt" => days == 1 ? "day" : "dayS",
        _ => null,
    };

    private static string SlavicFormFor(int days) => days switch
    {
        1 => "day",
        <= 4 => "dayZ",
        _ => "dayS",
    };
}
