/*
 * Checks that moves, hops, bounces and appearances are soft to the eye only: scripts read the
 * final place or size at once, while the drawn frame shows a value on its way there. AsDrawn takes
 * that drawn value from a callback that runs just before drawing, so a test has to step the host
 * before the value can change. Actions that take time run in a state machine, whose state
 * "Finished" tells that they are over. The others are simply entered.
 */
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
        var drawnAt = AsDrawn(() => food.Position.x);
        Host.Step();
        // The move comes only after this Enter, because the action softens changes of place that
        // follow it.
        new SoftenMoves { target = row, children = true }.Enter();
        food.Position = new(300, 0);
        Host.Step();
        Assert.Equal(300, food.Position.x);
        // One frame after a jump of 300 the food must have set out, but may not have gone further
        // than a third of the way.
        Assert.InRange(drawnAt(), 1, 100);
        Host.StepSeconds(0.3f);
        Assert.Equal(300, drawnAt());
    }

    [Fact]
    public void What_is_put_behind_the_scenes_does_not_fly_across_the_view()
    {
        var bus = new SceneObject("Bus").Transform;
        var drawnAt = AsDrawn(() => bus.Position.x);
        new SoftenMoves { target = bus.SceneObject }.Enter();
        // A place 5000 to the left is far outside the view, so the first frame must already draw
        // the bus there.
        bus.Position = new(-5000, 0);
        Host.Step();
        Assert.Equal(-5000, drawnAt());
    }

    [Fact]
    public void A_change_is_also_soft_where_the_camera_has_gone()
    {
        // Camera and friend both stand at 5000. Whether a move is softened must depend on the
        // distance from the camera and not from the origin, or this one would count as out of
        // view.
        Camera.Transform.Position += new Vector3(5000, 0);
        var friend = new SceneObject("Friend") { Transform = { Position = new(5000, 0) } }.Transform;
        var drawnAt = AsDrawn(() => friend.Position.x);
        new SoftenMoves { target = friend.SceneObject }.Enter();
        friend.Position = new(5300, 0);
        Host.Step();
        Assert.InRange(drawnAt(), 5001, 5100);
    }

    [Fact]
    public void What_hops_to_a_cart_that_still_drives_lands_on_it()
    {
        var seat = new SceneObject("Seat").Transform;
        var food = seat.AddChild("Food");
        food.Position = new(-300, 0);
        var machine = Run(new Hop { target = food.SceneObject, toObject = seat.SceneObject, seconds = 0.5f });
        while (machine.ActiveState != "Finished")
        {
            // The seat moves on by 20 before each frame, so a hop towards the place where it stood
            // at the start would miss it. The food has landed when its place relative to the seat
            // is zero.
            seat.Position += new Vector3(20, 0);
            Host.Step();
        }
        Assert.InRange(food.LocalPosition.Magnitude, 0, 0.01f);
    }

    [Fact]
    public void What_hops_to_itself_lands_in_its_place()
    {
        var snowman = new SceneObject("Snowman").Transform;
        // Here the goal moves along with the one that hops, so reading it anew on the way could
        // carry the snowman off.
        var machine = Run(new Hop { target = snowman.SceneObject, toObject = snowman.SceneObject, seconds = 0.5f });
        Host.StepUntil(() => machine.ActiveState == "Finished");
        Assert.Equal(Vector3.Zero, snowman.Position);
    }

    [Fact]
    public void What_is_hidden_on_its_way_is_in_its_place_when_it_is_shown_again()
    {
        var food = new SceneObject("Food");
        // The food is hidden just before drawing, when it has its drawn place and not yet its real
        // one again. The real place must return although the food is no longer active.
        Camera.SceneObject.AddComponent<BeforeDrawing>().Call = () => food.SetActive(false);
        new SoftenMoves { target = food }.Enter();
        food.Transform.Position = new(300, 0);
        Host.Step();
        Assert.Equal(300, food.Transform.Position.x);
    }

    [Fact]
    public void What_appears_has_its_full_size_at_once_but_is_drawn_growing()
    {
        var row = new SceneObject("Row");
        var foods = new[] { Child(row, "First").Transform, Child(row, "Second").Transform };
        var drawn = AsDrawn(() => foods.Select(food => food.LocalScale.x).ToList());
        var machine = Run(new Appear { target = row, children = true });
        Host.StepSeconds(0.1f);
        Assert.All(foods, food => Assert.Equal(Vector3.One, food.LocalScale));
        // The children start one after the other, so the first is ahead of the second by at least
        // 0.1. The upper end of 1.1 leaves room for growing slightly beyond the full size.
        Assert.InRange(drawn()[0], drawn()[1] + 0.1f, 1.1f);
        // The action holds its state as long as something grows, so a graph can wait for it.
        Assert.NotEqual("Finished", machine.ActiveState);
        Host.StepSeconds(0.3f);
        Assert.Equal([1, 1], drawn());
        Assert.Equal("Finished", machine.ActiveState);
    }

    [Fact]
    public void What_appears_after_the_updates_of_a_frame_is_never_drawn_in_full_size_first()
    {
        var food = new SceneObject("Food");
        food.SetActive(false);
        List<float> drawn = [];
        Camera.SceneObject.AddComponent<BeforeDrawing>().Call = () =>
        {
            if (food.ActiveSelf) drawn.Add(food.Transform.LocalScale.x);
        };
        // The food is shown only after the ordinary updates of the frame. Its first drawn size
        // must already be small, or it would flash up in full size for one frame. One step draws
        // one frame, hence the single entry.
        new SceneObject("Late").AddComponent<LateUpdater>().Call = () => new Appear { target = food }.Enter();
        Host.Step();
        Assert.InRange(Assert.Single(drawn), 0, 0.5f);
    }

    [Fact]
    public void What_is_touched_in_a_group_that_still_grows_does_not_swell()
    {
        var row = new SceneObject("Row");
        var food = Child(row, "Food");
        var drawnSize = AsDrawn(() => food.Transform.LocalScale.x);
        // Only the row as a whole grows here. The food is small in the world but has its own scale
        // of 1, and softening it must not take the row's growth for a change of the food.
        new Appear { target = row }.Enter();
        Host.Step();
        new SoftenMoves { target = food }.Enter();
        Host.Step();
        Assert.Equal(1, drawnSize(), 0.001f);
    }

    [Fact]
    public void What_appears_again_while_it_still_grows_keeps_its_size()
    {
        var food = new SceneObject("Food");
        // The second call meets the food while it is still drawn small. If it took that size for
        // the full one, the food would stay small.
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
        // The seat belongs to the new character at once, so a search among its children does not
        // find the former one, which is still shrinking.
        Assert.Equal(["LEMON"], ChildNames(seat));
        Host.StepSeconds(0.2f);
        Assert.InRange(former.Transform.LocalScale.x, 0.1f, 0.9f);
        Host.StepSeconds(0.1f);
        // An object that has been destroyed counts as false.
        Assert.False(former);
    }

    [Fact]
    public void What_is_tapped_again_while_it_bounces_does_not_jump_in_size()
    {
        var bell = new SceneObject("Bell").Transform;
        var drawnSize = AsDrawn(() => bell.LocalScale.x);
        bell.Bounce();
        // The second bounce begins when the bell is drawn clearly smaller than 1. It must go on
        // from that size, so the next frame may differ by 0.1 at most. Afterwards the size is
        // exactly 1 again, without a remainder from either bounce.
        Host.StepUntil(() => drawnSize() < 0.9f);
        var smallest = drawnSize();
        bell.Bounce();
        Host.Step();
        Assert.InRange(drawnSize(), smallest, smallest + 0.1f);
        Host.StepSeconds(0.5f);
        Assert.Equal(1, drawnSize());
    }

    [Fact]
    public void A_hop_that_is_cut_short_is_drawn_on_its_way_to_the_end()
    {
        var food = Characters.Create("CARROT", null)!;
        var drawnAt = AsDrawn(() => food.Transform.Position.x);
        var machine = Run(new Hop { target = food, to = new Vector3(300, 0), seconds = 0.5f });
        Host.StepSeconds(0.1f);
        // The event ends the hop after a fifth of its time. The food then really is at its goal of
        // 300, so the next state can rely on it, but it is still drawn on its way.
        StateMachine.Send(machine.SceneObject, "STOP");
        Host.Step();
        Assert.Equal(300, food.Transform.Position.x);
        Assert.InRange(drawnAt(), 30, 150);
    }

    [Theory]
    [InlineData("SANDWICH", "find food in Plates/*/Seat/* where $food != Game$wanted", "Game$wanted")]
    // The first food jumps from the belt into the pool, and only from there it can be lost.
    [InlineData("FACTORY", "let food = Game$right\n tap $food\n wait 1\n wait Game in Ask", "Button")]
    public void What_flies_home_does_not_jump_there_when_another_thing_is_taken(string game, string choose, string other)
    {
        StartGame(game);
        // The food is lifted by 250 and let go where it does not belong. The script stops as soon
        // as the game enters Back, so the next touch comes while the food still flies.
        PlayToEnd($"""
            wait Game in Ask
            {choose}
            press $food
            move $food@0,250
            release
            wait Game in Back
            """);
        var machine = Host.Find("Game").GetComponent<StateMachine>()!;
        // The two graphs keep the food that was last taken under different names.
        var food = machine.Get<SceneObject>(game == "FACTORY" ? "touched" : "picked").Transform;
        var drawnAt = AsDrawn(() => food.Position);
        PlayToEnd($"press {other}");
        Assert.InRange(food.LocalPosition.Magnitude, 0, 1);
        // The food is home for the game, within 1 of its place, but must be drawn more than 50
        // away from it.
        Assert.True((drawnAt() - food.Position).Magnitude > 50);
    }

    [Fact]
    public void A_character_whose_seat_was_just_hidden_does_not_show_up_again()
    {
        var seat = new SceneObject("Seat");
        new Cast { place = seat, ids = [new Var<string>("CARROT")] }.Enter();
        Host.Step();
        var former = seat.FirstChild()!;
        // With the seat hidden nobody can see the carrot shrink. It has to be gone after one
        // frame, or it could turn up beside the lemon when the seat is shown.
        seat.SetActive(false);
        new Cast { place = seat, ids = [new Var<string>("LEMON")] }.Enter();
        Host.Step();
        Assert.False(former);
    }

    /// <summary>Returns what the last drawn frame showed.</summary>
    private static Func<T> AsDrawn<T>(Func<T> read)
    {
        // Reading once at the start gives an answer even before the first frame is drawn. After
        // that, the callback on the main camera replaces it with each frame. The camera must
        // therefore exist when this is called.
        var drawn = read();
        Camera.Main!.SceneObject.AddComponent<BeforeDrawing>().Call = () => drawn = read();
        return () => drawn;
    }

    /// <summary>
    /// Runs a call in the late update, after the ordinary updates of the frame, which a state
    /// machine or a test cannot do by itself.
    /// </summary>
    private sealed class LateUpdater : Script
    {
        public Action? Call { get; set; }

        protected override void OnLateUpdate() => Call?.Invoke();
    }
}
