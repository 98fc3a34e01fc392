using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class RollerCoasterTests : GameTest
{
    [Theory]
    [InlineData(0, 3, 120, 400, 0)]
    [InlineData(1, 1, 60, 200, 100)]
    public void A_move_follows_its_arc_until_the_earlier_time_is_up(float limit, float storedLimit, int frames, float x, float y)
    {
        var wagon = new SceneObject();
        var move = new QY_ROLLER_Move_Curve { sceneObject = wagon, timeMove = 2f, countTime = limit };
        move.finishMove = new Vector3(400, 0, 0);
        move.curvePoint = new Vector3(200, 200, 0);
        move.Enter();
        var taken = 0;
        while (!move.Finished && taken < 200)
        {
            Host.Step();
            move.Update();
            taken++;
        }
        Assert.Equal(storedLimit, move.countTime.Value);
        Assert.InRange(taken, frames, frames + 1);
        Assert.InRange(Vector2.Distance(wagon.Transform.Position, new(x, y)), 0, 5);
    }
}
