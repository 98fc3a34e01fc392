using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SuperheroTests : GameTest
{
    [Theory]
    [InlineData(30, 0, 40)]
    [InlineData(240, 0, 80)]
    [InlineData(900, 30, 110)]
    [InlineData(900, 73, 71.85)]
    public void A_pull_is_a_third_of_the_way_within_bounds_that_shrink_for_steep_shots(float way, float angle, float pull) =>
        Assert.Equal(pull, Slingshot.Pull(way, angle), 0.01);

    [Theory]
    [InlineData(1, 1, 80, 45)]
    [InlineData(1, -1, 80, -10)]
    [InlineData(0, 1, 40, 62)]
    [InlineData(0, 1, 60, 73)]
    public void The_aim_stays_between_its_bounds(float x, float y, float pull, float angle) =>
        Assert.Equal(angle, Slingshot.Aim(new(x, y), pull), 0.01);

    [Fact]
    public void The_flight_follows_the_dots_and_a_strong_shot_is_cut()
    {
        Physics.BallisticGravity = new(0, -Slingshot.Gravity, 0);
        var shot = new Vector3(120, 90, 0);
        var hero = Slingshot.Launch(new SceneObject("Hero"), Slingshot.Push(shot)).Transform;
        Host.StepSeconds(1);
        Assert.InRange(Vector2.Distance(hero.Position, Slingshot.PointAt(default, shot, 10)), 0, 30);
        Assert.Equal(220 * 10.05f, Slingshot.Push(new(300, 0, 0)).x, 0.01);
    }

    [Fact]
    public void A_drop_straight_down_ends_below_and_to_the_right()
    {
        var drop = new QY_SUPERHERO_GET_positionforAnim
        {
            player = new SceneObject("Hero"),
            angle = 270f,
            coefX = 100f,
            coefY = 300f,
            finishMove = Vector3.One,
            curvePoint = Vector3.One,
        };
        drop.Enter();
        Assert.Equal((new Vector3(100, -300, 0), new Vector3(0, -300, 0)), (drop.finishMove.Value, drop.curvePoint.Value));
    }

    [Fact]
    public void The_hero_shows_a_shot_after_three_seconds_of_a_first_play_and_gives_the_physics_back_on_leaving()
    {
        StartGame("SUPERHERO");
        Host.StepSeconds(0.2f);
        var hero = Search.All<StateMachine>().First(machine => machine.SceneObject.Name == "Hero");
        var tutor = Search.All<StateMachine>().Single(machine => machine.SceneObject.Name == "Tutor");
        Host.StepUntil(() => hero.ActiveState == "Aim", 300);
        Host.StepSeconds(2.9f);
        Assert.Equal("Board", tutor.ActiveState);
        Host.StepSeconds(2.1f);
        Assert.Equal(30, hero.Transform.EulerAngles.z, 1.0);
        hero.Enabled = false;
        Assert.Equal((-9.81f, 0.02f), (Physics.BallisticGravity.y, Time.PhysicsStep));
    }
}
