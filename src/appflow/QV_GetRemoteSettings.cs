using System.Globalization;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Once a run: copies remote values into the preferences and globals, and records the first launch.</summary>
public sealed class QV_GetRemoteSettings : InstantAction
{
    /// <summary>Preferences: whether this is the app's very first launch, and when that was.</summary>
    internal const string FirstLaunch = "Omnix/FirstLaunch", FirstLaunchTime = "Omnix/FirstLaunchTime";

    /// <summary>
    /// The name of a global that is true once this run has copied the values. The preference <see cref="FirstLaunch"/> has the same name,
    /// but another meaning.
    /// </summary>
    private const string DoneInThisRun = "Omnix/FirstLaunch";
    private const string GamesOrder = "Omnix/GamesOrder";

    protected override void Work()
    {
        if (Globals.Get<bool>(DoneInThisRun)) return;
        // A stored order stays, so that the child always finds the games in the same order.
        if (PlayerPrefs.HasKey(GamesOrder)) Globals.Set(GamesOrder, PlayerPrefs.GetString(GamesOrder));
        else Copy(GamesOrder, "GAMES_ORDER", "NUM_FUN_ROL_MAG_TEL_CAF_MAK_SHO_SPA_KIT_LIF_ELE_PIZ_FAC_TRI");
        Copy("Omnix/GameIconsCount", "GAME_ICONS_COUNT", 9);
        Copy("Omnix/RateUsFirstShow", "RATE_US_FIRST_SHOW", 2);
        Copy("Omnix/RateUsAfterFirstShow", "RATE_US_AFTER_FIRST_SHOW", 4);
        Copy("Omnix/RateUsMode", "RATE_US_MODE", "Pears");

        var isFirstLaunch = !PlayerPrefs.HasKey(FirstLaunch);
        PlayerPrefs.SetString(FirstLaunch, isFirstLaunch.ToString());
        if (isFirstLaunch) PlayerPrefs.SetString(FirstLaunchTime, Time.LocalNow.ToString(CultureInfo.InvariantCulture));
        Globals.Set(DoneInThisRun, true);
        // The log gets only the stored value of FirstLaunch, as in older builds.
        Log.Info(isFirstLaunch.ToString());
    }

    /// <summary>Without a remote value, the stored value stays. If none is stored either, the usual value is stored.</summary>
    private static void Copy(string key, string remoteKey, string usual)
    {
        var value = RemoteValues.Text(remoteKey) ?? PlayerPrefs.GetString(key, usual);
        PlayerPrefs.SetString(key, value);
        Globals.Set(key, value);
    }

    private static void Copy(string key, string remoteKey, int usual)
    {
        var value = RemoteValues.Int(remoteKey, PlayerPrefs.GetInt(key, usual));
        PlayerPrefs.SetInt(key, value);
        Globals.Set(key, value);
    }
}
