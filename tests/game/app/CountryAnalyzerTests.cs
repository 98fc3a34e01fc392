using Kelvo.Engine;
using Kelvo.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.App;

public sealed class CountryAnalyzerTests : IDisposable
{
    private const string Table = """
        { "version": 1, "countriesForForceCheck": ["US"], "countries": [
          { "code": "DE", "systemLanguage": ["German"], "utcOffset": ["01:00:00"], "currencyName": ["EUR"] },
          { "code": "FR", "systemLanguage": ["French"], "utcOffset": ["01:00:00"], "currencyName": ["EUR"] },
          { "code": "JP", "systemLanguage": ["Japanese"], "utcOffset": ["09:00:00"], "currencyName": ["JPY"] },
          { "code": "US", "systemLanguage": ["English"], "utcOffset": ["-05:00:00"], "currencyName": ["USD"] } ] }
        """;

    private readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData("JPY", "en-US", "Europe/Berlin", "JP")]
    [InlineData("EUR", "fr-FR", "Europe/Berlin", "FR")]
    [InlineData("EUR", "de-DE", "Asia/Tokyo", "UN")]
    [InlineData("USD", "ru-RU", "Europe/Berlin", "UN")]
    [InlineData(null, "en-US", "America/New_York", "US")]
    public void Currency_decides_alone_where_it_may_else_language_and_time(string? currency, string language, string zone, string expected)
    {
        host.Language = language;
        host.Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        LocalPrefs.SetBy("userCountryJson", Table);
        CountryAnalyzer.StoreCurrency = currency;
        Assert.Equal(expected, CountryAnalyzer.UserCountry.ToString());
        Assert.False(LocalPrefs.HasKey("userCountry"));
    }

    [Fact]
    public void A_stored_country_is_final_and_a_damaged_one_is_not()
    {
        LocalPrefs.SetBy("userCountry", "IT");
        Assert.Equal(VornAppCountryCode.IT, CountryAnalyzer.UserCountry);
    }

    [Fact]
    public void A_damaged_table_gives_no_country_and_is_told()
    {
        LocalPrefs.SetBy("userCountry", "1,2");
        LocalPrefs.SetBy("userCountryJson", "{ broken");
        Assert.Equal(VornAppCountryCode.UN, CountryAnalyzer.UserCountry);
        Assert.NotEmpty(host.Errors);
    }
}
