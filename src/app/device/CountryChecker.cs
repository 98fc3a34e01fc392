using System.Text.Json;
using Kelvo.Engine;

namespace Kelvo.ToolKit;

/// <summary>Which currencies, languages and time zones belong to which country.</summary>
public sealed class CountryChecker
{
    public int version;

    /// <summary>
    /// The codes of countries for which a matching currency is not enough. The language and the time zone must match too.
    /// </summary>
    public string[] countriesForForceCheck = [];
    public Country[] countries = [];

    public sealed class Country
    {
        public string code = "";
        public string[] systemLanguage = [], utcOffset = [], currencyName = [];
    }

    /// <summary>Returns null when the table is missing or malformed. Only a malformed table sets <paramref name="error"/>.</summary>
    public static CountryChecker? Read(string? json, out string? error)
    {
        error = null;
        if (string.IsNullOrWhiteSpace(json)) return null;
        try { return RecordJson.Read<CountryChecker>(json)?.WithoutGaps(); }
        catch (JsonException e)
        {
            error = e.Message;
            return null;
        }
    }

    /// <summary>
    /// A downloaded table may contain null values. Countries with null values are removed, so that they cause no exceptions.
    /// </summary>
    private CountryChecker WithoutGaps()
    {
        countriesForForceCheck ??= [];
        countries = [.. (countries ?? []).Where(c =>
            c is { code: not null, systemLanguage: not null, utcOffset: not null, currencyName: not null })];
        return this;
    }

    /// <summary>Returns a text such as "-05:00:00".</summary>
    public static string OffsetText(TimeSpan offset) => (offset < TimeSpan.Zero ? "-" : "") + offset.ToString(@"hh\:mm\:ss");
}
