using System.Globalization;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Copies remote values into the preferences and into the global variables of the state machines, under the same names.</summary>
public sealed class Omnix_RemoteSettings : Script
{
    /// <summary>Preferences: whether this is the first launch of all, and when that was.</summary>
    internal const string FirstLaunch = "Omnix/FirstLaunch", FirstLaunchTime = "Omnix/FirstLaunchTime";

    /// <summary>
    /// The name of a global variable that is true once <see cref="MarkFirstLaunch"/> was called in this run. The preference
    /// <see cref="FirstLaunch"/> has the same name, but another meaning.
    /// </summary>
    internal const string LaunchIsMarked = "Omnix/FirstLaunch";

    private const string GamesOrder = "Omnix/GamesOrder";

    /// <summary>The short names of the games, joined by "_".</summary>
    private const string DefaultGamesOrder = "WHS_PNE_SRH_JYR_CKE_UWC_IDC_IDP_TEF";

    /// <summary>Shows the remote order of games, from the second start of the game on.</summary>
    public RichTextBase? txtDebug;

    protected override void OnStart()
    {
        var isFirstLaunch = MarkFirstLaunch();
        // As in older builds, the log shows whether this is the first launch.
        EngineConsole.Log(isFirstLaunch.ToString());

        // Remote values are named after a platform. All builds read the values for Android.
        CopyText("ANDROID_CROSS_WIN_NUMBERS", "1_2_3_4_5_6", "Omnix/CrossWinNumbers");
        CopyGamesOrder();
        CopyInt("ANDROID_RATE_US_FIRST_SHOW", 2, "Omnix/RateUsFirstShow");
        CopyInt("ANDROID_RATE_US_AFTER_FIRST_SHOW", 4, "Omnix/RateUsAfterFirstShow");
        CopyText("ANDROID_RATE_US_MODE", "Pears", "Omnix/RateUsMode");
        CopyInt("ANDROID_RATE_US_ONLY_SYSTEM_WINDOW", 0, "Omnix/onlySystemRW");
        CopyInt("ANDROID_RATE_US_PG", 1, "Omnix/RateUsPG");
        PlayerPrefs.Save();
    }

    /// <summary>Stores whether this is the first launch, and returns it.</summary>
    internal static bool MarkFirstLaunch()
    {
        var isFirstLaunch = !PlayerPrefs.HasKey(FirstLaunch);
        PlayerPrefs.SetString(FirstLaunch, isFirstLaunch.ToString());
        if (isFirstLaunch) PlayerPrefs.SetString(FirstLaunchTime, Time.LocalNow.ToString(CultureInfo.InvariantCulture));
        Globals.Set(LaunchIsMarked, true);
        return isFirstLaunch;
    }

    private void CopyGamesOrder()
    {
        var remote = RemoteValues.Text("ANDROID_GAMES_ORDER") ?? DefaultGamesOrder;
        var isFirstStart = !PlayerPrefs.HasKey(GamesOrder);
        if (isFirstStart)
        {
            Store(GamesOrder, remote);
            return;
        }
        if (txtDebug) txtDebug.Text = remote;
        Store(GamesOrder, MergedOrder(PlayerPrefs.GetString(GamesOrder), remote));
    }

    /// <summary>Keeps the stored order, and adds games at the end that are only in the remote order.</summary>
    private static string MergedOrder(string stored, string remote)
    {
        var order = stored;
        foreach (var game in remote.Split('_'))
            if (!order.Contains(game)) order += $"_{game}";
        return order;
    }

    private static void CopyText(string remoteKey, string defaultValue, string name) =>
        Store(name, RemoteValues.Text(remoteKey) ?? defaultValue);

    private static void Store(string name, string value)
    {
        PlayerPrefs.SetString(name, value);
        Globals.Set(name, value);
    }

    private static void CopyInt(string remoteKey, int defaultValue, string name)
    {
        var value = RemoteValues.Int(remoteKey, defaultValue);
        PlayerPrefs.SetInt(name, value);
        Globals.Set(name, value);
    }
}
