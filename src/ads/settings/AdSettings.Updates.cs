using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AdvertisementService;

/// <summary>Stores the remote rules. When a remote record is missing, the values stored earlier stay in force.</summary>
public static partial class AdSettings
{
    /// <summary>
    /// Counts the launch. Calls <see cref="UpdateRemoteValues"/> if remote values have arrived already, and each time a provider answers
    /// later.
    /// </summary>
    public static void Initialize()
    {
        RemoteConfig.ClientInitialized -= OnProviderAnswered;
        RemoteConfig.ClientInitialized += OnProviderAnswered;
        if (RemoteConfig.IsInitialized) UpdateRemoteValues();
        if (!launchCounted) UpdateStartsCounter();
        launchCounted = true;
    }

    public static void UpdateStartsCounter() => LocalPrefs.SetInt(AdKeys.Launches, Launches + 1);

    /// <summary>
    /// Stores the remote rules and checks the player's country. If the device still has all rules of an older build, this only stores the
    /// main record, unless that record asks for a reset.
    /// </summary>
    public static void UpdateRemoteValues()
    {
        var main = AdRemoteSettings.MainSettings;
        if (main != null) Store(main);

        // Only older builds have stored a value under each of the PreferencesKeys.
        var hasRulesOfOlderBuild = AdKeys.PreferencesKeys.All(LocalPrefs.HasKey);
        // Old devices expect that the ids, restrictions and options of an older build stay until the main record asks for a reset.
        if (hasRulesOfOlderBuild && !Reset) return;
        if (AdRemoteSettings.AdIds is { } ids) Store(ids);
        if (AdRemoteSettings.AdRestriction is { } restrictions) Store(restrictions);
        if (AdRemoteSettings.AdOptionalSettings is { } options) Store(options);
        CheckInAppMode(main);
    }

    private static void OnProviderAnswered(Source provider) => UpdateRemoteValues();

    /// <summary>Switches the in-app mode on if the main record lists the player's country.</summary>
    private static void CheckInAppMode(MainSettings? main)
    {
        if (!AdsEnable || main == null) return;
        var country = AdvertisementServiceLocator.ServiceFor<ICountryAnalyzer>()?.UserCountry;
        if (main.ListOfCountriesToInApp.Contains(country)) InAppMode = true;
    }

    private static void Store(MainSettings main)
    {
        SetFlag(AdKeys.AdsEnable, main.Ads);
        SetFlag(AdKeys.RewardEnable, main.Reward);
        SetFlag(AdKeys.BannerEnable, main.Banner);
        SetFlag(AdKeys.InterstitialEnable, main.Interstitial);
        Reset = main.Reset;
    }

    private static void Store(AdIds ids)
    {
        LocalPrefs.SetBy(AdKeys.AppId, ids.App);
        SetPrefsArray(AdKeys.RewardIds, ids.Reward);
        SetPrefsArray(AdKeys.InterstitialIds, ids.Interstitial);
        SetPrefsArray(AdKeys.BannerIds, ids.Banner);
    }

    private static void Store(AdRestrictions restrictions)
    {
        SetFlag(AdKeys.ForUnderAge, restrictions.ForUnderAge);
        SetFlag(AdKeys.ForChild, restrictions.ForChild);
        LocalPrefs.SetBy(AdKeys.ContentRating, restrictions.ContentRating);
    }

    private static void Store(AdOptionalSettings options)
    {
        LocalPrefs.SetInt(AdKeys.CountStarts, options.CountStart);
        LocalPrefs.SetInt(AdKeys.LoadTimeout, options.AdLoadTimeout);
        LocalPrefs.SetInt(AdKeys.DelayAfterSuccessfulLoad, options.DelayAfterSuccessfulLoad);
        LocalPrefs.SetInt(AdKeys.DelayForRepeatLoad, options.DelayForRepeatLoad);
        SetFlag(AdKeys.ShowIfCountryUnknown, options.ShowAdIfCountryUnknown);
        SetFlag(AdKeys.InterstitialInApp, options.OnInterstitialAdWhenInAppMode);
        SetFlag(AdKeys.RewardInApp, options.OnRewardAdWhenInAppMode);
        SetPrefsArray(AdKeys.TestDeviceIds, options.TestIds);
    }

    private static void SetFlag(string key, bool value) => LocalPrefs.SetInt(key, value ? 1 : 0);

    private static void SetPrefsArray(string key, string[] items) => LocalPrefs.SetBy(key, string.Join(',', items));
}
