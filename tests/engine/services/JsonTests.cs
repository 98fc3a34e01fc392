/*
 * Checks two JSON writers with different habits: PlainJson works on fields, writes enums as
 * numbers and tolerates what does not fit, while JsonMapper writes enum names. Food mixes the
 * kinds of member that PlainJson must take or leave out, and counts the calls of its storing and
 * loading hooks.
 */
using Kelvo.Engine;

namespace Kelvo.Engine.Tests;

public class JsonTests
{
    private enum Fruit { Apple, Pear = 5 }

    private class Base
    {
        public int first = 1;
    }

    private sealed class Food : Base, IStoreHooks
    {
        public string? name;
        public Fruit fruit = Fruit.Pear;
        [Authored] private float weight = 1.5f;
        public List<Food> parts = [];
        public Vector2 at = new(1, 2);
        public int[] numbers = [1, 2];
        public Dictionary<string, int> map = [];
        public int? maybe = 3;
        private int hidden = 9;
        public string Property { get; set; } = "no";
        [NonSerialized] public int Stored, Loaded;
        /// <summary>
        /// The hidden field is 9 and cancels out, so the result is the weight alone unless reading
        /// has touched that private field.
        /// </summary>
        public float Weight => weight + hidden - 9;
        public void BeforeStoring() => Stored++;
        public void AfterLoading() => Loaded++;
    }

    [Fact]
    public void Plain_records_write_fields_in_order()
    {
        var food = new Food();
        // Base fields come first, a null string is written as empty, and a private field is
        // included when marked Authored. The dictionary, the nullable, the property and the
        // unmarked private field are left out.
        Assert.Equal("""{"first":1,"name":"","fruit":5,"weight":1.5,"parts":[],"at":{"x":1,"y":2},"numbers":[1,2]}""", PlainJson.Write(food));
        Assert.Equal(1, food.Stored);
    }

    [Fact]
    public void Plain_records_read_what_fits_and_keep_the_rest()
    {
        var food = PlainJson.Read<Food>("""{"name":"Käse","fruit":0,"weight":2.25,"parts":[{"name":"hole"}],"numbers":"odd","unknown":{}}""");
        // A string cannot fill the numbers, so the two initial ones stay, and the unknown member
        // is skipped.
        Assert.Equal(("Käse", Fruit.Apple, 2.25f, "hole", 2, 1), (food.name, food.fruit, food.Weight, food.parts[0].name, food.numbers.Length, food.Loaded));
        PlainJson.ReadInto("""{"first":7}""", food);
        Assert.Equal((7, "Käse"), (food.first, food.name));
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => PlainJson.Read<Food>("{"));
        // Valid JSON that is not an object is refused as well as broken JSON.
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => PlainJson.Read<Food>("[]"));
    }

    private sealed record Places(Dictionary<Fruit, int> Count, DateTime When);

    [Fact]
    public void The_mapper_writes_names_and_iso_dates()
    {
        var places = new Places(new() { [Fruit.Pear] = 2 }, new(2026, 1, 2, 3, 4, 5, DateTimeKind.Utc));
        var text = JsonMapper.Write(places);
        Assert.Equal("""{"Count":{"Pear":2},"When":"2026-01-02T03:04:05Z"}""", text);
        Assert.Equal(2, JsonMapper.Read<Places>(text)!.Count[Fruit.Pear]);
        Assert.Null(JsonMapper.Read<Places>("null"));
    }
}
