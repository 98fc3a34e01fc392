using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>The names of the remote rules for ads and of their stored copies.</summary>
public static class AdKeys
{
    public const string AnalyticsTopic = "ad";

    public const string AdsEnable = "ad_AdsEnable", InterstitialEnable = "ad_InstEnable", RewardEnable = "ad_RewardEnable";
    public const string BannerEnable = "ad_BannerEnable", AppId = "ad_NetworkAppId";
    public const string InterstitialIds = "ad_InstId", BannerIds = "ad_bannerIds", RewardIds = "ad_RewardId";
    public const string ForChild = "ad_ForChild", ForUnderAge = "ad_ForUnderAge", ContentRating = "ad_ContentRating";

    /// <summary>Launches is the number of launches so far. CountStarts is the number of the first launch with ads.</summary>
    public const string Launches = "ad_CountOfStartGame", CountStarts = "ad_CountOfStartToShowAd";
    public const string LoadTimeout = "ad_LoadManyInterstitialAdTimeout", DelayForRepeatLoad = "ad_DelayForRepeatLoad";
    public const string DelayAfterSuccessfulLoad = "ad_DelayAfterSuccessfulLoad", TestDeviceIds = "ad_TestDeviceIds";
    public const string ShowIfCountryUnknown = "ad_ShowAdIfCountryUnknown";
    public const string InterstitialInApp = "ad_OnInterstitialAdWhenInAppMode", RewardInApp = "ad_OnRewardAdWhenInAppMode";

    /// <summary>Only older builds have stored rules with these names.</summary>
    private const string NetworkForUse = "ad_NetworkForUse", ListOfCountriesToInApp = "ad_ListOfCountriesToInApp";

    public static readonly AnalyticsKey RemoteAdIds = CreateAnalyticsKey("ids");
    public static readonly AnalyticsKey RemoteAdMainSettings = CreateAnalyticsKey("mainSettings");
    public static readonly AnalyticsKey RemoteAdRestrictions = CreateAnalyticsKey("restrictions");
    public static readonly AnalyticsKey RemoteAdOptionalSettings = CreateAnalyticsKey("optionalSettings");

    /// <summary>The names of all stored rules, of this build and of older builds.</summary>
    public static string[] PreferencesKeys =>
    [
        InterstitialIds, RewardIds, ForChild, BannerIds, AdsEnable, InterstitialEnable, AppId, ForUnderAge, RewardEnable, BannerEnable,
        LoadTimeout, ContentRating, NetworkForUse, Launches, DelayForRepeatLoad, CountStarts, ShowIfCountryUnknown,
        ListOfCountriesToInApp, RewardInApp, DelayAfterSuccessfulLoad, InterstitialInApp, TestDeviceIds,
    ];

    public static AnalyticsKey CreateAnalyticsKey(string action) => new VnkAnalyticsKey(AnalyticsTopic, action);
}
