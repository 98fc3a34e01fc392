using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Shows the form of the word "day" that fits the days before a game opens. It does not finish.</summary>
public sealed class WJ_MapDayForm : MachineAction
{
    public override void Enter()
    {
        var form = (Globals.Get<string>("JD2/GameLang"), Globals.Get<int>("JD2/soonDays")) switch
        {
            (not ("ru" or "uk" or "en" or "fr" or "it" or "pt"), _) or (_, < 1 or > 20) => null,
            (_, 1) => "day",
            ("ru" or "uk", <= 4) => "dayZ",
            _ => "dayS",
        };
        if (form != null) Owner.GetChildByName(form)?.SetActive(true);
    }
}
