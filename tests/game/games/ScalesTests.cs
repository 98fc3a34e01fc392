using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class ScalesTests : GameTest
{
    [Theory]
    [InlineData(new[] { -5f, 5, -15, 15 }, new[] { 0f, 0, 0, 0 })]
    [InlineData(new[] { 0f, 10, -10, 5, -5 }, new[] { 0f, 0, 0, 110, 110 })]
    [InlineData(new[] { 0f, 10, -10, 20, -20, 30, -30 }, new[] { 0f, 0, 0, 0, 0, 0, 0 })]
    public void Pieces_line_up_from_the_middle_of_the_bowl(float[] x, float[] y)
    {
        var places = x.Select((_, i) => ScalesRules.Place(i, x.Length, 10, 110)).ToList();
        Assert.Equal(x, places.Select(place => place.x + 0f));
        Assert.Equal(y, places.Select(place => place.y));
    }

    [Theory]
    [InlineData(4, false, "5", true)]
    [InlineData(1, false, "234", false)]
    [InlineData(5, false, "1234", false)]
    [InlineData(3, true, "12", true)]
    public void The_number_asked_is_more_or_fewer_than_there_are(int count, bool hadMore, string numbers, bool hasMore)
    {
        var drawn = new SortedSet<string>();
        for (var i = 0; i < 200; i++)
        {
            var draw = new JW_VES_getTrueCount { count = count, hasMore = hadMore };
            draw.Enter();
            drawn.Add(draw.trueNumber.Value);
            Assert.Equal(hasMore, draw.hasMore.Value);
        }
        Assert.Equal(numbers, string.Concat(drawn));
    }
}
