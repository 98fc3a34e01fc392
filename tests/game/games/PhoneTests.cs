using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class PhoneTests : GameTest
{
    [Theory]
    [InlineData(1.25f, 768)]
    [InlineData(4 / 3f, 766.9)]
    [InlineData(1.5f, 713.8)]
    [InlineData(16 / 9f, 650)]
    public void The_camera_comes_nearer_in_wide_windows(float aspect, float size) =>
        Assert.Equal(size, QY_PHONE_CAMERAPOSITION.SizeFor(aspect, 1.7f), 0.1);

    [Fact]
    public void Keys_keep_their_letters_get_the_wanted_one_and_stay_empty_when_the_alphabet_runs_out()
    {
        var deal = new QY_PHONE_LATTERRANDOM { nameFood = "B", countRandomLatter = 4, langueLatterArray = new(["B", "C", "Z"]) };
        deal.arrayRandomLatter = new(["Z"]);
        deal.numTrueLatter = -1;
        deal.Enter();
        var keys = deal.arrayRandomLatter.Items;
        Assert.Equal(("Z", "B", 4), (keys[0], keys[deal.numTrueLatter.Value], keys.Count));
        Assert.Equal("BCZ", string.Concat(keys.Order()));
    }
}
