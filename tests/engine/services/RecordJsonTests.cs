/*
 * Checks how RecordJson turns the fields of an object into JSON and back, with nested types that
 * hold an enum, a vector, a list and members to be left out. Read is tested on new objects and
 * ReadInto on a filled one, so the values set by the field initialisers show what the JSON left
 * alone.
 */
namespace Kelvo.Engine.Tests;

public sealed class RecordJsonTests
{
    private enum Size { Small = 1, Big = 7 }

    private class Base
    {
        public string? Title;
        [Authored] private int secret = 3;
        public int Secret => secret;
    }

    private sealed class Dish : Base, IStoreHooks
    {
        public Size Size = Size.Big;
        public Vector2 At = new(1.5f, 2);
        public List<Dish>? Sides;
        public float[] Weights = [float.PositiveInfinity];
        public Dictionary<string, int>? Skipped = null;
        public SceneObject? AlsoSkipped = null;
        private int hidden = 5;
        /// <summary>
        /// Collects the hook calls. Since it stays out of the JSON, the copy shows "load 5" and not
        /// "store load 5".
        /// </summary>
        [NotCopied] public string Calls = "";

        public void BeforeStoring() => Calls += "store ";
        public void AfterLoading() => Calls += "load " + hidden;
    }

    [Fact]
    public void Fields_are_written_in_order_and_read_back()
    {
        // The outer Title stays null and is expected as "" in the text, ahead of the fields of
        // Dish because those of Base come first.
        var dish = new Dish { Sides = [new() { Title = "Суп" }] };
        var json = RecordJson.Write(dish);
        Assert.StartsWith("""{"Title":"","secret":3,"Size":7,"At":{"x":1.5,"y":2},"Sides":[{"Title":"Суп",""", json);
        // Without its first letter the word matches both Skipped and AlsoSkipped.
        Assert.DoesNotContain("kipped", json);

        var copy = RecordJson.Read<Dish>(json)!;
        Assert.Equal(("Суп", "store ", "load 5"), (copy.Sides![0].Title, dish.Sides[0].Calls, copy.Sides[0].Calls));
        Assert.Equal(json, RecordJson.Write(copy));
    }

    [Fact]
    public void Only_named_members_change_an_existing_record()
    {
        var dish = new Dish { Title = "Pie", Sides = [] };
        // Only y is named, so x keeps its 1.5.
        RecordJson.ReadInto("""{"secret": 4, "At": {"y": 9}, "unknown": [1]}""", dish);
        Assert.Equal(("Pie", 4, new Vector2(1.5f, 9)), (dish.Title, dish.Secret, dish.At));
        // A null or a value of the wrong kind leaves a field as it was, but in a list it still
        // makes an entry: null and 5 become dishes without a title.
        RecordJson.ReadInto("""{"Title": null, "At": "far", "Sides": [null, 5, {"Title": "Salad"}], "Weights": null}""", dish);
        Assert.Equal(("Pie", 1.5f, 1), (dish.Title, dish.At.x, dish.Weights.Length));
        Assert.Equal([null, null, "Salad"], dish.Sides!.Select(side => side.Title));
        Assert.Null(RecordJson.Read<Dish>(""));
        Assert.Null(RecordJson.Read<Dish>("null"));
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => RecordJson.Read<Dish>("{"));
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => RecordJson.Read<Dish>("[]"));
    }

    /// <summary>
    /// The initial value is 3, so an expected 3 means that the written value was passed over.
    /// </summary>
    [Theory]
    [InlineData("4", 4)]
    [InlineData("\" 4 \"", 4)]
    [InlineData("1.5", 3)]
    [InlineData("1e99", 3)]
    [InlineData("99999999999", 3)]
    [InlineData("\"1,5\"", 3)]
    [InlineData("\"\\ud800\"", 3)]
    [InlineData("{ \"\\ud800\": 1 }", 3)]
    public void A_number_that_does_not_fit_is_absent_and_the_others_stay(string written, int read)
    {
        var dish = RecordJson.Read<Dish>($$"""{ "secret": {{written}}, "Title": "Pie", "\ud800": 1, "At": { "x": 2 } }""")!;
        Assert.Equal((read, "Pie", 2), (dish.Secret, dish.Title, dish.At.x));
    }

    [Fact]
    public void A_text_of_endless_values_is_refused()
    {
        // An entry of the wrong kind still makes a dish, so 900 KB of text would ask for 300,001
        // of them.
        var endless = $$"""{ "Sides": [{{string.Concat(Enumerable.Repeat("[],", 300_000))}}[]] }""";
        Assert.ThrowsAny<System.Text.Json.JsonException>(() => RecordJson.Read<Dish>(endless));
    }
}
