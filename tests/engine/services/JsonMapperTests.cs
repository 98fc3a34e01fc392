/*
 * Checks that JsonMapper writes enum members by name and dates in ISO form, and that it rejects
 * values that fit no member. RecordJson is the lenient counterpart: it keeps the field's initial
 * value where the mapper throws.
 */
namespace Kelvo.Engine.Tests;

public sealed class JsonMapperTests
{
    private enum Fruit { Apple, Pear = 5 }

    private sealed record Places(Dictionary<Fruit, int> Count, DateTime When);

    [Fact]
    public void The_mapper_writes_names_and_iso_dates()
    {
        var places = new Places(new() { [Fruit.Pear] = 2 }, new(2026, 1, 2, 3, 4, 5, DateTimeKind.Utc));
        var text = JsonMapper.Write(places);
        Assert.Equal("""{"Count":{"Pear":2},"When":"2026-01-02T03:04:05Z"}""", text);
        Assert.Equal(2, JsonMapper.Read<Places>(text)!.Count[Fruit.Pear]);
        Assert.Null(JsonMapper.Read<Places>("null"));
        Assert.Throws<System.Text.Json.JsonException>(() => JsonMapper.Read<Places>("""{ "Count": null }"""));
    }

    private sealed class Basket
    {
        /// <summary>
        /// Starts as Pear so that a 0 read as Apple differs from a value left alone.
        /// </summary>
        public Fruit Best = Fruit.Pear;
    }

    [Fact]
    public void A_number_that_names_no_member_is_not_taken()
    {
        Assert.Equal(Fruit.Apple, JsonMapper.Read<Basket>("""{ "Best": 0 }""")!.Best);
        Assert.Throws<System.Text.Json.JsonException>(() => JsonMapper.Read<Basket>("""{ "Best": 99 }"""));
        // Dictionary keys are held to the same rule as values.
        Assert.Throws<System.Text.Json.JsonException>(() => JsonMapper.Read<Dictionary<Fruit, int>>("""{ "99": 1 }"""));
        Assert.Equal(Fruit.Pear, RecordJson.Read<Basket>("""{ "Best": 99 }""")!.Best);
    }
}
