using System.Globalization;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Hands the collection's remote values to the preferences and to the state machines, under one name each.</summary>
public sealed class Omnix_RemoteSettings : Script
{
    private const string FirstLaunch = "Omnix/FirstLaunch", FirstLaunchTime = "Omnix/FirstLaunchTime", GamesOrder = "Omnix/GamesOrder";

    /// <summary>When it is set, it shows the remote order of games, from the second start on.</summary>
    public RichTextBase? txtDebug;

    protected override void OnStart()
    {
        MarkFirstLaunch();
        CopyText("ANDROID_CROSS_WIN_NUMBERS", "1_2_3_4_5_6", "Omnix/CrossWinNumbers");
        Store(GamesOrder, MergedOrder(RemoteValues.Text("ANDROID_GAMES_ORDER") ?? "WHS_PNE_SRH_JYR_CKE_UWC_IDC_IDP_TEF"));
        CopyInt("ANDROID_RATE_US_FIRST_SHOW", 2, "Omnix/RateUsFirstShow");
        CopyInt("ANDROID_RATE_US_AFTER_FIRST_SHOW", 4, "Omnix/RateUsAfterFirstShow");
        CopyText("ANDROID_RATE_US_MODE", "Pears", "Omnix/RateUsMode");
        CopyInt("ANDROID_RATE_US_ONLY_SYSTEM_WINDOW", 0, "Omnix/onlySystemRW");
        CopyInt("ANDROID_RATE_US_PG", 1, "Omnix/RateUsPG");
        PlayerPrefs.Save();
    }

    /// <summary>The shared variable is true after every start; the preference tells the first one.</summary>
    private static void MarkFirstLaunch()
    {
        var again = PlayerPrefs.HasKey(FirstLaunch);
        PlayerPrefs.SetString(FirstLaunch, again ? "False" : "True");
        if (!again) PlayerPrefs.SetString(FirstLaunchTime, Time.LocalNow.ToString(CultureInfo.InvariantCulture));
        Globals.Set(FirstLaunch, true);
    }

    /// <summary>The player's order stays; games that are new in the remote one follow at its end.</summary>
    private string MergedOrder(string remote)
    {
        if (!PlayerPrefs.HasKey(GamesOrder)) return remote;
        if (txtDebug) txtDebug.Text = remote;
        var order = PlayerPrefs.GetString(GamesOrder);
        foreach (var game in remote.Split('_'))
            if (!order.Contains(game)) order += $"_{game}";
        return order;
    }

    private static void CopyText(string remoteKey, string missing, string name) => Store(name, RemoteValues.Text(remoteKey) ?? missing);

    private static void Store(string name, string value)
    {
        PlayerPrefs.SetString(name, value);
        Globals.Set(name, value);
    }

    private static void CopyInt(string remoteKey, int missing, string name)
    {
        var value = RemoteValues.Int(remoteKey, missing);
        PlayerPrefs.SetInt(name, value);
        Globals.Set(name, value);
    }
}
