using System.Text.Json;
using Kelvo.Engine;

namespace Kelvo.ToolKit;

/// <summary>Which currencies, languages and time zones belong to which country.</summary>
public sealed class CountryChecker
{
    public int version;

    /// <summary>Codes that a currency alone does not decide.</summary>
    public string[] countriesForForceCheck = [];
    public Country[] countries = [];

    public sealed class Country
    {
        public string code = "";
        public string[] systemLanguage = [], utcOffset = [], currencyName = [];
    }

    /// <summary>The result is null for a missing or malformed table; only the latter is an error.</summary>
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

    /// <summary>A table comes from outside: a literal null in it must not stop a start.</summary>
    private CountryChecker WithoutGaps()
    {
        countriesForForceCheck ??= [];
        countries = [.. (countries ?? []).Where(c =>
            c is { code: not null, systemLanguage: not null, utcOffset: not null, currencyName: not null })];
        return this;
    }

    /// <summary>The text reads "-05:00:00".</summary>
    public static string OffsetText(TimeSpan offset) => (offset < TimeSpan.Zero ? "-" : "") + offset.ToString(@"hh\:mm\:ss");
}
