using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SoftChangeTests : CharacterTest
{
    [Fact]
    public void What_gets_a_new_place_is_there_at_once_but_is_drawn_on_its_way()
    {
        var row = new SceneObject("Row");
        var food = Characters.Create("CARROT", row.Transform)!.Transform;
        var drawnAt = 0f;
        Camera.SceneObject.AddComponent<BeforeDrawing>().Call = () => drawnAt = food.Position.x;
        Host.Step();
        new SoftenMoves { target = row, children = true }.Enter();
        food.Position = new(300, 0);
        Host.Step();
        Assert.Equal(300, food.Position.x);
        Assert.InRange(drawnAt, 1, 100);
        Host.StepSeconds(0.3f);
        Assert.Equal(300, drawnAt);
    }

    [Fact]
    public void What_is_hidden_on_its_way_is_in_its_place_when_it_is_shown_again()
    {
        var food = new SceneObject("Food");
        Camera.SceneObject.AddComponent<BeforeDrawing>().Call = () => food.SetActive(false);
        new SoftenMoves { target = food }.Enter();
        food.Transform.Position = new(300, 0);
        Host.Step();
        Assert.Equal(300, food.Transform.Position.x);
    }

    [Fact]
    public void What_appears_again_while_it_still_grows_keeps_its_size()
    {
        var food = new SceneObject("Food");
        for (var time = 0; time < 2; time++)
        {
            new AppearSoftly { target = food }.Enter();
            Host.Step();
        }
        Assert.Equal(Vector3.One, food.Transform.LocalScale);
    }

    [Fact]
    public void A_character_that_makes_room_for_the_next_one_shrinks_away()
    {
        var seat = new SceneObject("Seat");
        new Cast { place = seat, ids = [new Var<string>("CARROT")] }.Enter();
        Host.Step();
        var former = seat.FirstChild()!;
        new Cast { place = seat, ids = [new Var<string>("LEMON")] }.Enter();
        Assert.Equal(["LEMON"], ChildNames(seat));
        Host.StepSeconds(0.2f);
        Assert.InRange(former.Transform.LocalScale.x, 0.1f, 0.9f);
        Host.StepSeconds(0.1f);
        Assert.False(former);
    }

    [Fact]
    public void A_character_whose_seat_was_just_hidden_does_not_show_up_again()
    {
        var seat = new SceneObject("Seat");
        new Cast { place = seat, ids = [new Var<string>("CARROT")] }.Enter();
        Host.Step();
        var former = seat.FirstChild()!;
        seat.SetActive(false);
        new Cast { place = seat, ids = [new Var<string>("LEMON")] }.Enter();
        Host.Step();
        Assert.False(former);
    }

    private sealed class BeforeDrawing : Script
    {
        public Action? Call { get; set; }

        protected override void OnBeforeRender(Camera camera) => Call?.Invoke();
    }
}
