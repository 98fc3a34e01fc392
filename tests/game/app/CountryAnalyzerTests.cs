/*
 * Checks how the user's country is worked out from the store currency, the device language, the
 * time zone and a table of countries. The inputs go into the host, CountryAnalyzer.StoreCurrency
 * and LocalPrefs before UserCountry is read. A valid stored country settles the matter, and UN is
 * the answer when nothing fits.
 */
using Kelvo.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.App;

public sealed class CountryAnalyzerTests : GameTest
{
    /// <summary>
    /// EUR belongs to two countries and so cannot decide alone, while JPY belongs to one. USD also
    /// belongs to one, but US is listed for a forced check.
    /// </summary>
    private const string Table = """
        { "version": 1, "countriesForForceCheck": ["US"], "countries": [
          { "code": "DE", "systemLanguage": ["German"], "utcOffset": ["01:00:00"], "currencyName": ["EUR"] },
          { "code": "FR", "systemLanguage": ["French"], "utcOffset": ["01:00:00"], "currencyName": ["EUR"] },
          { "code": "JP", "systemLanguage": ["Japanese"], "utcOffset": ["09:00:00"], "currencyName": ["JPY"] },
          { "code": "JP", "systemLanguage": ["Japanese"], "utcOffset": ["09:00:00"], "currencyName": ["USDT"] },
          { "code": "US", "systemLanguage": ["English"], "utcOffset": ["-05:00:00"], "currencyName": ["USD"] } ] }
        """;

    /// <summary>
    /// JPY gives JP against both language and zone. EUR needs both: French in Berlin gives FR, but
    /// German in Tokyo fails on the offset, nine hours against one. USD with Russian in Berlin
    /// gives UN because US must be confirmed.
    /// </summary>
    [Theory]
    [InlineData("JPY", "en-US", "Europe/Berlin", "JP")]
    [InlineData("EUR", "fr-FR", "Europe/Berlin", "FR")]
    [InlineData("EUR", "de-DE", "Asia/Tokyo", "UN")]
    [InlineData("USD", "ru-RU", "Europe/Berlin", "UN")]
    [InlineData(null, "en-US", "America/New_York", "US")]
    public void Currency_decides_alone_where_it_may_else_language_and_time(string? currency, string language, string zone, string expected)
    {
        Host.Language = language;
        Host.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        LocalPrefs.SetBy("userCountryJson", Table);
        CountryAnalyzer.StoreCurrency = currency;
        Assert.Equal(expected, CountryAnalyzer.UserCountry.ToString());
        // A country that was worked out is not stored, since a stored one would be final.
        Assert.False(LocalPrefs.HasKey("userCountry"));
    }

    /// <summary>
    /// No table is stored here. An Austrian with EUR comes out as DE, and PLN outweighs an English
    /// device.
    /// </summary>
    [Theory]
    [InlineData(null, "de-DE", "Europe/Berlin", "DE")]
    [InlineData(null, "sv-SE", "Europe/Stockholm", "SE")]
    [InlineData(null, "nb-NO", "Europe/Oslo", "NO")]
    [InlineData(null, "es-AR", "America/Buenos_Aires", "AR")]
    [InlineData(null, "zh-TW", "Asia/Taipei", "TW")]
    [InlineData(null, "zh-CN", "Asia/Shanghai", "CN")]
    [InlineData(null, "ms-MY", "Asia/Kuala_Lumpur", "MY")]
    [InlineData("EUR", "de-AT", "Europe/Vienna", "DE")]
    [InlineData("PLN", "en-US", "Europe/Warsaw", "PL")]
    public void The_table_that_comes_with_the_game_knows_the_country(string? currency, string language, string zone, string expected)
    {
        Host.Language = language;
        Host.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        CountryAnalyzer.StoreCurrency = currency;
        Assert.Equal(expected, CountryAnalyzer.UserCountry.ToString());
    }

    [Fact]
    public void A_newer_table_is_fetched_though_the_remote_values_came_first()
    {
        var newer = Table.Replace("\"version\": 1", "\"version\": 99");
        Author("streaming/object-store/app-config/release/country_config.json", newer);
        LocalPrefs.SetBy("userCountryJson", Table);
        RemoteFile.Write("""{ "vnk_ad_configCountryVersion": 99 }""");
        RemoteFile.StartServices();
        // The remote values are complete before AppState exists, so the fetch cannot depend on
        // hearing them arrive. The announced version, 99, matches the table on offer and is above
        // the stored 1.
        Host.StepUntil(() => RemoteConfig.IsInitialized);
        _ = AppState.instance;
        WaitUntil(() => LocalPrefs.GetBy("userCountryJson") == newer);
    }

    /// <summary>
    /// Covers a null list, a null entry, a null currency and absent fields at once; none may throw.
    /// </summary>
    [Fact]
    public void A_table_with_gaps_stops_nothing()
    {
        LocalPrefs.SetBy("userCountryJson",
            """{ "version": 1, "countriesForForceCheck": null, "countries": [null, { "code": "DE", "currencyName": null }] }""");
        Assert.Equal(VornAppCountryCode.UN, CountryAnalyzer.UserCountry);
    }

    [Fact]
    public void A_stored_country_is_final()
    {
        LocalPrefs.SetBy("userCountry", "IT");
        Assert.Equal(VornAppCountryCode.IT, CountryAnalyzer.UserCountry);
    }

    [Fact]
    public void A_damaged_country_does_not_count_and_a_damaged_table_gives_none_and_is_told()
    {
        // "1,2" names no country, so the search goes on to the broken table, which yields UN and a
        // logged error.
        LocalPrefs.SetBy("userCountry", "1,2");
        LocalPrefs.SetBy("userCountryJson", "{ broken");
        Assert.Equal(VornAppCountryCode.UN, CountryAnalyzer.UserCountry);
        Assert.NotEmpty(Host.Errors);
    }
}
