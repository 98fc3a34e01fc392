/*
 * Checks where lorries and their foods are placed, with the camera and the lorry set off the
 * origin so that a forgotten offset shows. Two tests call the placing code directly and compare
 * exact points. The last one plays the real game and compares depths over three rounds.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class LorryTests : GameTest
{
    /// <summary>
    /// The value across is a share of the camera's half width, counted from its middle, and side is
    /// the edge that the lorry starts from. With side -1 the start lies at x = 10 - (halfWidth +
    /// 5), which is 5 units out of view.
    /// </summary>
    [Theory]
    [InlineData(3, false, -0.2f, -1)]
    [InlineData(3, true, 0.25f, 1)]
    [InlineData(1, false, 0.6f, 1)]
    [InlineData(2, true, 0.6f, 1)]
    public void A_lorry_parks_on_the_grid_and_starts_outside_the_view(int level, bool fromRight, float across, int side)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.Size = 5;
        camera.Transform.Position = new(10, 20, 0);
        var halfWidth = 5 * camera.Aspect;

        var (place, start) = LorryGrid.Find(level, column: 1, row: 2, fromRight);

        Assert.InRange(Vector3.Distance(new(10 + across * halfWidth, 20, -500), place), 0, 0.001f);
        Assert.InRange(Vector3.Distance(new(10 + side * (halfWidth + 5), 20, -500), start), 0, 0.001f);
    }

    /// <summary>
    /// The expected points are offsets from the lorry at (10, 20, 30): x is 10 + 100 for level 2
    /// and 10 - 100 for level 3, and the upper point has y 20 + 600.
    /// </summary>
    [Theory]
    [InlineData(2, 110)]
    [InlineData(3, -90)]
    public void A_food_drops_into_the_body_on_the_side_of_its_level(int level, float x)
    {
        var lorry = new SceneObject("Lorry");
        lorry.Transform.Position = new(10, 20, 30);
        var aim = new FoodMovingToKuzov
        { Lorry = lorry, Level = level, FoodPosUp = Vector3.Zero, FoodPosDown = Vector3.Zero, DownPosZ = 0, ResPosZ = 0 };
        aim.Enter();
        Assert.Equal((new Vector3(x, 620, -770), new Vector3(x, 320, 130)), (aim.FoodPosUp.Value, aim.FoodPosDown.Value));
        Assert.Equal((130, 330), (aim.DownPosZ.Value, aim.ResPosZ.Value));
    }

    /// <summary>Otherwise foods and lorries that are not meant would shine beside the one that the hint hand lights up.</summary>
    [Fact]
    public void Foods_and_lorries_lie_behind_the_dark_of_a_hint()
    {
        StartGame("PICKUPS");
        PlayToEnd("wait Game in Sort");
        var dark = Host.Find("Spotlight").Transform.Position.z;
        for (var round = 1; round <= 3; round++)
        {
            Host.StepSeconds(3);
            var things = new[] { "Fleets", "Rows" }.SelectMany(name => Host.Find(name).GetComponentsInChildren<Renderer>());
            // Min throws when there is no renderer at all, so an empty scene cannot pass.
            Assert.True(things.Min(thing => thing.Bounds.center.z) > dark);
            new RoundWon().Enter();
        }
    }
}
