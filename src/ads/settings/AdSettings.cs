using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>The rules for ads. All rules are read from the preferences, so they stay in force at the next start.</summary>
public static partial class AdSettings
{
    public const AdvertisementNetwork NetworkForUse = AdvertisementNetwork.Network;
    public const string TestInterstitialId = "test-interstitial", TestBannerId = "test-banner";

    private static readonly string[] Ratings = ["G", "PG", "T", "MA"];
    private static bool launchCounted;

    static AdSettings() => Statics.OnReset(() =>
    {
        Reset = false;
        InAppMode = false;
        launchCounted = false;
    });

    /// <summary>True when the remote rules must replace even the rules that an older build has stored.</summary>
    public static bool Reset { get; private set; }

    /// <summary>True when the app earns by purchases in the player's country. Some kinds of ads are then off.</summary>
    public static bool InAppMode { get; private set; }

    public static bool AdsEnable => Flag(AdKeys.AdsEnable);
    public static bool InterstitialEnable => (!InAppMode || OnInterstitialAdWhenInAppMode) && Flag(AdKeys.InterstitialEnable) && AdsEnable;
    public static bool RewardEnable => (!InAppMode || OnRewardAdWhenInAppMode) && Flag(AdKeys.RewardEnable) && AdsEnable;

    /// <summary>Does not depend on <see cref="InAppMode"/>. The ad service checks <see cref="AdsEnable"/> itself.</summary>
    public static bool BannerEnable => Flag(AdKeys.BannerEnable);

    public static string NetworkAppId
    {
        get
        {
            var id = LocalPrefs.GetBy(AdKeys.AppId);
            return string.IsNullOrWhiteSpace(id) ? "unknown" : id;
        }
    }

    public static string[] InterstitialsIds => WithTestId(GetPrefsArray(AdKeys.InterstitialIds), TestInterstitialId);
    public static string[] BannerIds => WithTestId(GetPrefsArray(AdKeys.BannerIds), TestBannerId);

    /// <summary>As in older builds, rewarded ads have no test id, not even in a debug build.</summary>
    public static string[] RewardIds => GetPrefsArray(AdKeys.RewardIds);
    public static string[] TestDeviceIds => GetPrefsArray(AdKeys.TestDeviceIds);

    public static bool ForChild => Flag(AdKeys.ForChild, otherwise: true);
    public static bool ForUnderAge => Flag(AdKeys.ForUnderAge, otherwise: true);

    /// <summary>An unknown rating counts as "G", the mildest rating.</summary>
    public static string ContentRating => Array.Find(Ratings, rating => rating == LocalPrefs.GetBy(AdKeys.ContentRating)) ?? "G";

    public static int Launches => LocalPrefs.GetInt(AdKeys.Launches);

    /// <summary>The app shows no ads before this launch. With 3, the first two launches are without ads.</summary>
    public static int CountStarts => LocalPrefs.GetInt(AdKeys.CountStarts);
    public static float AdLoadTimeout => LocalPrefs.GetInt(AdKeys.LoadTimeout, 5);
    public static int DelayAfterSuccessfulLoad => LocalPrefs.GetInt(AdKeys.DelayAfterSuccessfulLoad, 10);

    /// <summary>At least 1, because a delay of 0 would cause a retry in every frame.</summary>
    public static float DelayForRepeatLoad => Math.Max(1, LocalPrefs.GetInt(AdKeys.DelayForRepeatLoad, 30));

    public static bool ShowAdIfCountryUnknown => Flag(AdKeys.ShowIfCountryUnknown);
    public static bool OnInterstitialAdWhenInAppMode => Flag(AdKeys.InterstitialInApp, otherwise: true);
    public static bool OnRewardAdWhenInAppMode => Flag(AdKeys.RewardInApp);

    private static bool Flag(string key, bool otherwise = false) => LocalPrefs.GetInt(key, otherwise ? 1 : 0) != 0;

    private static string[] GetPrefsArray(string key)
    {
        var text = LocalPrefs.GetBy(key);
        return string.IsNullOrWhiteSpace(text) ? [] : text.Split(',');
    }

    private static string[] WithTestId(string[] ids, string testId) => Game.DebugBuild ? [.. ids, testId] : ids;
}
