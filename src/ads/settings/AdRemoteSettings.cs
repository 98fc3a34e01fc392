/*
 * Reads four groups of ad rules from the remote configuration, each a JSON text under its own key,
 * into plain records. Nothing is cached: each use of a property fetches and parses the text again,
 * so take one record into a local variable when several of its fields must agree.
 */
using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

public sealed class AdIds
{
    public string App = "";
    public string[] Interstitial = [], Banner = [], Reward = [];
}

/// <summary>
/// The switches start as false, so a record that sets none of them has all ads off. That differs
/// from a null record, which leaves the stored values in force.
/// </summary>
public sealed class MainSettings
{
    public bool Ads, Interstitial, Reward, Banner, Reset;

    /// <summary>As in older builds, "UK" matches nobody, because the country code of Britain is "GB".</summary>
    public string[] ListOfCountriesToInApp = ["RU", "DE", "US", "FR", "IT", "SK", "UK", "UA"];
}

/// <summary>
/// Starts with the restrictions on, so only an explicit value loosens them.
/// </summary>
public sealed class AdRestrictions
{
    public bool ForChild = true, ForUnderAge = true;
    public string ContentRating = "G";
}

public sealed class AdOptionalSettings
{
    public int CountStart, AdLoadTimeout = 5, DelayForRepeatLoad = 30, DelayAfterSuccessfulLoad = 10;
    /// <summary>
    /// The two in-app switches start differently: true for interstitial ads, false for reward ads.
    /// </summary>
    public bool ShowAdIfCountryUnknown = true, OnInterstitialAdWhenInAppMode = true, OnRewardAdWhenInAppMode;
    public string[] TestIds = [];
}

/// <summary>The present remote rules for ads. A missing or malformed record is null.</summary>
public static class AdRemoteSettings
{
    /// <summary>
    /// A static class cannot be a type argument, so CreateFor is no option here.
    /// </summary>
    private static readonly ILog logger = LogFactory.Create(typeof(AdRemoteSettings));

    public static MainSettings? MainSettings => GetRemoteData<MainSettings>(AdKeys.RemoteAdMainSettings);
    public static AdIds? AdIds => GetRemoteData<AdIds>(AdKeys.RemoteAdIds, "AdIds ");
    public static AdRestrictions? AdRestriction => GetRemoteData<AdRestrictions>(AdKeys.RemoteAdRestrictions, "AdRestriction ");

    public static AdOptionalSettings? AdOptionalSettings =>
        GetRemoteData<AdOptionalSettings>(AdKeys.RemoteAdOptionalSettings, "AdOptionalSettings ");

    /// <summary>
    /// The title ends with a blank because it stands directly before "default settings" in the
    /// warning. An empty title, as for MainSettings, leaves the record unnamed.
    /// </summary>
    private static T? GetRemoteData<T>(AnalyticsKey key, string title = "") where T : class
    {
        try
        {
            if (RecordJson.Read<T>(RemoteConfig.GetString(key)) is { } record) return record;
        }
        catch (JsonException e)
        {
            // Malformed JSON gives this error and then the warning below, while a missing record
            // gives only the warning. Other exceptions reach the caller.
            logger.Error($"{e.Message}\n{e.Source}\n{e.StackTrace}");
        }
        logger.Warning($"I/Ads-ToolKit Component initialized with {title}default settings");

        // Without a record, AdSettings keeps the stored values, or its own defaults.
        return null;
    }
}
