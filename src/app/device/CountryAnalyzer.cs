using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit;

/// <summary>
/// Finds the user's country. A stored country comes first, then a country from the remote settings, and then a guess from the currency, the
/// language and the time zone.
/// </summary>
public static class CountryAnalyzer
{
    private const string ResourceConfigName = "ad/country_config", UserCountryKey = "userCountry", UserCountryConfig = "userCountryJson";
    private static readonly AnalyticsKey UserCountryConfigVersion = new VnkAnalyticsKey("ad", "configCountryVersion");
    private static readonly AnalyticsKey UserCountryRemoteKey = new VnkAnalyticsKey("ad", "userCountry");

    // The event is called "vnk_goo_ad_userCountry". SetStore adds the store "goo" to the key on which it is called, so it is called on a
    // copy of the remote key.
    private static readonly string ConclusionEvent = AnalyticsKey.Create(new AnalyticsKey(UserCountryRemoteKey).SetStore());

    private static readonly (Source source, string parameter)[] Sources =
    [
        (Source.CloudRemoteConfig, "rsCloudResult"),
        (Source.EngineConfig, "rsEngineConfigResult"),
        (Source.EngineRemoteSettings, "rsEngineSettingsResult"),
    ];

    private static readonly Dictionary<string, object?> ParamsForAnalytics = [];
    private static VornAppCountryCode country;
    private static bool isReady, countryWasChecked, remoteWasUpdated, appStateWasInitialized;

    static CountryAnalyzer() => Statics.OnReset(() =>
    {
        ParamsForAnalytics.Clear();
        country = VornAppCountryCode.UN;
        StoreCurrency = null;
        isReady = false;
        countryWasChecked = false;
        remoteWasUpdated = false;
        appStateWasInitialized = false;
    });

    /// <summary>This event is never raised.</summary>
    public static event Action<VornAppCountryCode>? CountryChanged { add { } remove { } }

    /// <summary>The currency of the store's prices, or null when the currency is not known.</summary>
    public static string? StoreCurrency { get; set; }

    /// <summary>The first read finds the country, and later reads return the same country.</summary>
    public static VornAppCountryCode UserCountry
    {
        get
        {
            Initialize();
            if (!countryWasChecked) countryWasChecked = TakeStored();
            if (countryWasChecked) return country;
            Detect();
            countryWasChecked = true;
            TellConclusion();
            return country;
        }
    }

    public static void Init() => Initialize();

    /// <summary>
    /// Stores the country table that is shipped with the app, and downloads a newer table when the remote settings name one.
    /// </summary>
    public static void Initialize()
    {
        if (isReady) return;
        isReady = true;
        // The table is only needed to guess a country, and a stored country is not guessed again.
        if (LocalPrefs.HasKey(UserCountryKey)) return;
        if (!LocalPrefs.HasKey(UserCountryConfig) && Assets.Load<TextAsset>(ResourceConfigName) is { } shipped)
            LocalPrefs.SetBy(UserCountryConfig, shipped.Text);
        // The remote values may have arrived before this method runs.
        remoteWasUpdated = RemoteConfig.IsInitialized;
        RemoteConfig.Initialized += () => MainThreadQueue.Run(OnRemoteUpdated);
        AppState.OnInited += OnAppStateInited;
    }

    private static void OnRemoteUpdated()
    {
        remoteWasUpdated = true;
        if (appStateWasInitialized) CheckTable();
    }

    private static void OnAppStateInited()
    {
        AppState.OnInited -= OnAppStateInited;
        appStateWasInitialized = true;
        if (remoteWasUpdated) CheckTable();
    }

    private static void CheckTable()
    {
        var version = RemoteConfig.GetInteger(UserCountryConfigVersion, -1);
        if (version == -1) return;
        var table = CountryChecker.Read(LocalPrefs.GetBy(UserCountryConfig), out _);

        // As in older builds, a stored table that cannot be read is not replaced.
        if (table == null) return;
        if (table.version >= version) return;
        FileLoader.GetTextBlob(FileLoader.LoadSet.Default, TakeTable,
            $"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/country_config.json");
    }

    private static void TakeTable(RestResponse answer)
    {
        if (answer.IsError || answer.Json is not { } text || CountryChecker.Read(text, out _) == null) return;
        LocalPrefs.SetBy(UserCountryConfig, text);
        LocalPrefs.Save();
    }

    private static bool TakeStored() => LocalPrefs.GetBy(UserCountryKey) is { } stored && SetCountry(stored);

    private static void Detect()
    {
        var answer = AskRemote();
        var isOneCountry = answer is not ("" or "RestOfWorld" or "AllCurrentUsers");
        if (isOneCountry && SetCountry(answer))
        {
            // Only an answer is stored. A country that is guessed below is guessed again at every start, until a provider answers.
            LocalPrefs.SetBy(UserCountryKey, country.ToString());
            return;
        }
        var table = CountryChecker.Read(LocalPrefs.GetBy(UserCountryConfig), out var error);
        if (error != null)
        {
            EngineConsole.Error(error);
            ParamsForAnalytics["badParseJson"] = error;
        }
        country = VornAppCountryCode.UN;
        if (table != null) SearchTable(table);
    }

    /// <summary>
    /// Asks the providers in order until a provider answers. Analytics gets an empty text for each provider without an answer.
    /// </summary>
    private static string AskRemote()
    {
        var answer = "";
        foreach (var (source, parameter) in Sources)
        {
            ParamsForAnalytics[parameter] = "";
            if (answer.Length > 0) continue;
            answer = RemoteConfig.GetString(UserCountryRemoteKey, "", cache: true, source);
            ParamsForAnalytics[parameter] = answer;
        }
        return answer;
    }

    private static void SearchTable(CountryChecker table)
    {
        var currency = StoreCurrency ?? "";
        ParamsForAnalytics["userCurrency"] = currency;
        // When the table has several rows for one country, the currencies of all rows count, but only the last row's languages and offsets.
        var rows = table.countries.GroupBy(c => c.code).ToDictionary(g => g.Key, g => g.Last());
        string[] candidates = [.. table.countries.Where(c => c.currencyName.Contains(currency)).Select(c => c.code).Distinct()];

        // A currency that is not known, or is in no row, rules out no country.
        if (candidates.Length == 0) candidates = [.. rows.Keys];
        // For some countries, the language and the time zone must match too.
        var currencyDecides = candidates.Length == 1 && !table.countriesForForceCheck.Contains(candidates[0]);
        if (currencyDecides && SetCountry(candidates[0])) return;

        var zone = Time.Zone;
        var standardOffset = CountryChecker.OffsetText(zone.BaseUtcOffset);
        var presentOffset = CountryChecker.OffsetText(zone.GetUtcOffset(Time.UtcNow));
        ParamsForAnalytics["userUtcOffset"] = presentOffset;
        ParamsForAnalytics["userLanguage"] = Device.Language;
        // Some rows list the standard offset of a time zone and some list the offset in summer, so both offsets are tried.
        var match = Array.Find(candidates, code => rows[code].systemLanguage.Contains(Device.Language) && IsInZone(rows[code]));
        if (match != null) SetCountry(match);

        bool IsInZone(CountryChecker.Country c) => c.utcOffset.Contains(standardOffset) || c.utcOffset.Contains(presentOffset);
    }

    /// <summary>Returns false when the name is unknown. The country is then <see cref="VornAppCountryCode.UN"/>.</summary>
    private static bool SetCountry(string name)
    {
        var known = name.TryParseMember(out VornAppCountryCode found);
        country = known ? found : VornAppCountryCode.UN;
        return known;
    }

    private static void TellConclusion()
    {
        // Other code may ask for the country before the app's start-up has started VnkSomeAnalytics.
        VnkSomeAnalytics.Run();
        ParamsForAnalytics["gameLaunchNumber"] = VnkSomeAnalytics.GameLaunchCount;
        ParamsForAnalytics["minutesAfterFirstLaunch"] = VnkSomeAnalytics.TimeSinceFirstLaunch;
        ParamsForAnalytics["conclusion"] = country.ToString();
        AnalyticsService.TrackEvent(ConclusionEvent, ParamsForAnalytics);
    }
}
