using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Where one app may be promoted. "UN" in its list turns the other entries into exceptions; alone it means nowhere.</summary>
public sealed class AppCountriesInfo
{
    [Authored] private string? _tag = "";
    [Authored] private string?[]? _google = [];

    // These are carried along for other stores and never read here.
    public string[]? _amazon = [], _apple = [];

    private readonly List<VornAppCountryCode> countries = [];
    private CountryListUsageMode? mode;

    public enum CountryListUsageMode { None = 0, LimitToList = 1, ExcludeList = 2, All = 3 }

    public string tag => _tag ?? "";

    /// <summary>"UN" stands for a user whose country is unknown, who is shown every app but those that are promoted nowhere.</summary>
    public bool IsAvailableInCountry(VornAppCountryCode country)
    {
        mode ??= Init();
        return mode switch
        {
            CountryListUsageMode.LimitToList => country == VornAppCountryCode.UN || countries.Contains(country),
            CountryListUsageMode.ExcludeList => country == VornAppCountryCode.UN || !countries.Contains(country),
            CountryListUsageMode.All => true,
            _ => false,
        };
    }

    private CountryListUsageMode Init()
    {
        if (_google is not { Length: > 0 }) return CountryListUsageMode.All;
        foreach (var entry in _google.Distinct())
            if (CPRemoteSettings.TryParseEnum(entry, out VornAppCountryCode country)) countries.Add(country);
        if (!countries.Remove(VornAppCountryCode.UN)) return CountryListUsageMode.LimitToList;
        return countries.Count > 0 ? CountryListUsageMode.ExcludeList : CountryListUsageMode.None;
    }
}
