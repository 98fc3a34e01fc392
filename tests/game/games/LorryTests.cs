using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class LorryTests : GameTest
{
    [Theory]
    [InlineData(3, 8.5f, -2.5f, 11.875f, 22.5f)]
    [InlineData(1, 14.5f, 22.5f, 14.5f, 22.5f)]
    public void Lorries_park_on_a_grid_of_the_view_and_start_outside_it(int level, float x, float start, float rightX, float rightStart)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        (camera.Transform.Position, camera.Size, camera.Aspect) = (new(10, 20, -10), 5, 1.5f);
        var left = new LorrysPos { Level = level, IndexX = 1, IndexY = 2, LorryPos = Vector3.Zero, StartLorryPos = Vector3.Zero };
        var right =
            new LorrysPosRight { LevelR = level, IndexXR = 1, IndexYR = 2, LorryPosR = Vector3.Zero, StartLorryPosR = Vector3.Zero };
        left.Enter();
        right.Enter();

        Vector3[] found = [left.LorryPos.Value, left.StartLorryPos.Value, right.LorryPosR.Value, right.StartLorryPosR.Value];
        Assert.Equal([x, start, rightX, rightStart], found.Select(place => MathF.Round(place.x, 3)));
        Assert.All(found, place => Assert.Equal((20f, -500f), (MathF.Round(place.y, 3), place.z)));
        Assert.Equal((true, false), (left.Finished, right.Finished));
    }

    [Theory]
    [InlineData(2, 110)]
    [InlineData(3, -90)]
    public void A_food_is_lifted_above_the_body_and_dropped_behind_its_side(int level, float x)
    {
        var lorry = new SceneObject("Lorry");
        lorry.Transform.Position = new(10, 20, 30);
        var move = new FoodMovingToKuzov
        {
            Lorry = lorry,
            Level = level,
            FoodPosUp = Vector3.Zero,
            FoodPosDown = Vector3.Zero,
            DownPosZ = 0f,
            ResPosZ = 0f,
        };
        move.Enter();

        Assert.Equal((new Vector3(x, 620, -770), new Vector3(x, 320, 130)), (move.FoodPosUp.Value, move.FoodPosDown.Value));
        Assert.Equal((130f, 330f), (move.DownPosZ.Value, move.ResPosZ.Value));
    }
}
