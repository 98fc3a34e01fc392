using System.Globalization;
using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores the number of days until the next game comes out. When the date is missing or unreadable, the action removes the game's card,
/// which is two levels above the action's own object.
/// </summary>
[AlsoNamed("JD2_WJ_DateConvertor", "JD3_WJ_DateConvertor")]
public sealed class WJ_DateConvertor : InstantAction
{
    private const string DateKey = "JD2soonDate", DaysKey = "JD2/soonDays";

    private const int DaysWithoutDate = 10;

    protected override void Work()
    {
        var days = DaysUntilRelease();
        Globals.Set(DaysKey, days ?? DaysWithoutDate);
        if (days != null) PlayerPrefs.SetInt(DaysKey, days.Value);
        else EngineObject.Destroy(Owner.Transform.Parent?.Parent?.SceneObject);
    }

    private int? DaysUntilRelease()
    {
        if (!PlayerPrefs.HasKey(DateKey))
        {
            Log.Warning("There is no release date");
            return null;
        }
        var text = PlayerPrefs.GetString(DateKey);
        // These texts mean that there is no date yet.
        if (text is "no" or "") return null;
        // This text can stand in place of a date, and counts as today.
        if (text == "update") return 0;
        if (DateTime.TryParseExact(text, "yyyy_M_d", CultureInfo.InvariantCulture, DateTimeStyles.AllowWhiteSpaces, out var date))
            return Math.Max(0, (date - Time.LocalNow.Date).Days);
        Log.Warning("The release date cannot be read: " + text);
        return null;
    }
}
