using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The countries in which one app may be promoted. For example, "DE, FR" means only Germany and France, and "UN, DE, FR" means everywhere
/// except Germany and France. An empty list means everywhere, and "UN" alone means nowhere.
/// </summary>
public sealed class AppCountriesInfo
{
    [Authored] private string? _tag = "";
    [Authored] private string?[]? _google = [];

    // The lists for other stores are in the file, but the game does not use them.
    public string[]? _amazon = [], _apple = [];

    private readonly HashSet<VornAppCountryCode> countries = [];
    private CountryListUsageMode? mode;

    public enum CountryListUsageMode { None = 0, LimitToList = 1, ExcludeList = 2, All = 3 }

    public string tag => _tag ?? "";

    /// <summary>
    /// Here, UN means that the user's country is unknown, and not "everywhere except" as in the list. Such a user sees every app, except
    /// apps that are promoted nowhere.
    /// </summary>
    public bool IsAvailableInCountry(VornAppCountryCode country)
    {
        mode ??= Init();
        if (country == VornAppCountryCode.UN) return mode != CountryListUsageMode.None;
        return mode switch
        {
            CountryListUsageMode.LimitToList => countries.Contains(country),
            CountryListUsageMode.ExcludeList => !countries.Contains(country),
            CountryListUsageMode.All => true,
            _ => false,
        };
    }

    /// <summary>Reads the list of countries, and returns what the list means.</summary>
    private CountryListUsageMode Init()
    {
        if (_google is not { Length: > 0 }) return CountryListUsageMode.All;
        foreach (var entry in _google)
            if (CPRemoteSettings.TryParseEnum(entry, out VornAppCountryCode country)) countries.Add(country);
        if (!countries.Remove(VornAppCountryCode.UN)) return CountryListUsageMode.LimitToList;
        return countries.Count > 0 ? CountryListUsageMode.ExcludeList : CountryListUsageMode.None;
    }
}
