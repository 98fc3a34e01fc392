using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Once a run: copies remote values into the preferences and globals, and records the first launch.</summary>
[AlsoNamed("CopyRemoteSettings")]
public sealed class QV_GetRemoteSettings : InstantAction
{
    private const string GamesOrder = "Omnix/GamesOrder";

    protected override void Work()
    {
        if (Globals.Get<bool>(Omnix_RemoteSettings.LaunchIsMarked)) return;
        // A stored order stays, so that the child always finds the games in the same order.
        if (PlayerPrefs.HasKey(GamesOrder)) Globals.Set(GamesOrder, PlayerPrefs.GetString(GamesOrder));
        else Copy(GamesOrder, "GAMES_ORDER", "NUM_FUN_ROL_MAG_TEL_CAF_MAK_SHO_SPA_KIT_LIF_ELE_PIZ_FAC_TRI");
        Copy("Omnix/GameIconsCount", "GAME_ICONS_COUNT", 9);
        Copy("Omnix/RateUsFirstShow", "RATE_US_FIRST_SHOW", 2);
        Copy("Omnix/RateUsAfterFirstShow", "RATE_US_AFTER_FIRST_SHOW", 4);
        Copy("Omnix/RateUsMode", "RATE_US_MODE", "Pears");

        var isFirstLaunch = Omnix_RemoteSettings.MarkFirstLaunch();
        // As in older builds, the log shows whether this is the first launch.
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
