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
        var language = Globals.Get<string>("JD2/GameLang");
        var days = Globals.Get<int>("JD2/soonDays");
        if (language is not ("ru" or "uk" or "en" or "fr" or "it" or "pt")) return;
        // The rules of FormFor end at 20 days, because 21 days have the same form as one day in Russian.
        if (days is < 1 or > 20) return;
        Owner.GetChildByName(FormFor(days, language))?.SetActive(true);
    }

    private static string FormFor(int days, string language)
    {
        if (days == 1) return "day";
        // Russian and Ukrainian have a form of their own for two to four days.
        var hasFormForFew = language is "ru" or "uk";
        return hasFormForFew && days <= 4 ? "dayZ" : "dayS";
    }
}
