/*
 * Drives an arc move in two ways: as a bare action that the test enters and updates by hand, and
 * inside a state machine that runs a written graph. By hand, Enter comes once and Host.Step goes
 * before each Update, so that time has passed for the move to use. The graph test rides twice on
 * one machine, so that what the first ride leaves in the variables acts on the second.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class RollerCoasterTests : GameTest
{
    [Theory]
    [InlineData(0, 120, 400, 0)]
    [InlineData(1, 60, 200, 100)]
    public void A_move_follows_its_arc_until_the_earlier_time_is_up(float limit, int frames, float x, float y)
    {
        // With a limit of 1 the two-second move stops halfway, after 60 frames. The middle of the
        // curve is a quarter of the start, half of the curve point and a quarter of the end: x =
        // 100 + 100 = 200, y = 100. A limit of 0 cuts nothing off.
        var wagon = new SceneObject();
        var move = new QY_ROLLER_Move_Curve { sceneObject = wagon, timeMove = 2f, countTime = limit };
        move.finishMove = new Vector3(400, 0, 0);
        move.curvePoint = new Vector3(200, 200, 0);
        move.Enter();
        var taken = 0;
        // The cap of 200 ends the loop if the move never finishes, and the range check then fails.
        while (!move.Finished && taken < 200)
        {
            Host.Step();
            move.Update();
            taken++;
        }
        Assert.InRange(taken, frames, frames + 1);
        Assert.InRange(Vector2.Distance(wagon.Transform.Position, new(x, y)), 0, 5);
    }

    [Fact]
    public void A_move_without_a_time_arrives_at_once()
    {
        var wagon = new SceneObject();
        var move = new QY_ROLLER_Move_Curve { sceneObject = wagon, finishMove = new Vector3(400, 0, 0) };
        move.Enter();
        move.Update();
        Assert.Equal((400, true), (wagon.Transform.Position.x, move.Finished));
    }

    /// <summary>The first move takes a second. A variable then limits the next move to two seconds, which is half of its way.</summary>
    [Theory]
    [InlineData("0", 400)]
    [InlineData("$limit", 200)]
    public void A_longer_second_move_is_only_cut_off_by_a_variable(string limit, float x)
    {
        Author("resources/Ride.graph.yaml", $$"""
            variables: { seconds: 1.0, limit: 0.0 }
            states:
              Ride:
                do:
                  - Place: { to: [0, 0] }
                  - MoveAlongArc: { finishMove: [400, 0], curvePoint: [200, 200], timeMove: $seconds, countTime: {{limit}} }
                on: { FINISHED: Rest }
              Rest: { on: { AGAIN: Ride } }
            """);
        var machine = new SceneObject("Wagon").AddComponent<StateMachine>(m => m.Graph = Assets.Load<Graph>("Ride"));
        Host.StepUntil(() => machine.ActiveState == "Rest");
        // Only the seconds are set here. The second ride takes four, so 200 means that it stopped
        // after two.
        machine.Set("seconds", 4);
        machine.RaiseEvent("AGAIN");
        Host.StepUntil(() => machine.ActiveState == "Rest");
        Assert.Equal(x, machine.Transform.Position.x, 5f);
    }
}
