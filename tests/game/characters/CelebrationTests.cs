/*
 * Checks the flying celebrations, started through Celebration.Play or directly on an
 * Omnix_fanfares_controller: what appears, where it flies, when its end is told and what is left
 * behind. Both ways of starting count their end in the field told. The tests also watch
 * InputMT.trackingMode, static state that a running celebration switches to First and has to give
 * back.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using static Kelvo.ToolKit.Content.Omnix_fanfares_Data;

namespace JollyDish.Tests;

public sealed class CelebrationTests : CharacterTest
{
    private readonly Omnix_fanfares_controller controller;
    private int told;

    public CelebrationTests()
    {
        InputMT.GetMouseButton(0);
        // Sets the mode that a finished celebration must return to; it differs from the First used
        // while one runs, so a missing return shows.
        InputMT.trackingMode = TrackingMode.Last;
        controller = new SceneObject("Manager").AddComponent<Omnix_fanfares_controller>();
        controller.fanfaresOptions = Celebration.Options;
        controller.Finished += () => told++;
    }

    /// <summary>
    /// Searches anew on each use, so an index may mean another object after a frame has passed;
    /// tests keep the element when they follow one.
    /// </summary>
    private static Omnix_fanfares_move[] Flying => Search.All<Omnix_fanfares_move>();

    [Fact]
    public void The_variants_take_turns_and_each_crosses_the_view_and_ends_by_itself_leaving_nothing()
    {
        // Moves the camera far from the origin, so flights that ignore its position would never
        // come near it.
        Camera.Transform.Position += new Vector3(9000, -4000);
        List<string> firsts = [];
        for (var round = 1; round <= 6; round++)
        {
            var stage = Celebration.Play(() => told++);
            var first = Flying[0];
            firsts.Add(first.Name);
            Assert.Equal(TrackingMode.First, InputMT.trackingMode);
            Assert.True(Host.Hears(first.Name.Contains("BUBBLE") ? "WIN_BUBBLE" : "FANFARE"));
            var frames = Host.StepUntil(() => Vector2.Distance(first.Transform.Position, Camera.Transform.Position) < 1000);
            // Adds the frames until the approach to those until the end, so the whole flight must
            // take 6 to 10 seconds.
            Assert.InRange(frames + Host.StepUntil(() => told == round, 700), 6 * 60, 10 * 60);
            Host.Step();
            Assert.Equal((false, 0, TrackingMode.Last), (stage.Alive, Flying.Length, InputMT.trackingMode));
        }
        // Six rounds over five variants: the sixth must start the row again with the first one.
        Assert.Equal((5, firsts[0]), (firsts.Distinct().Count(), firsts[5]));
        AssertSilent();
    }

    [Fact]
    public void The_largest_balloon_has_left_the_view_with_its_whole_string_when_it_disappears()
    {
        Celebration.Play(variant: 0);
        Flying[0].Transform.LocalScale = new(2.2f, 2.2f, 1);
        var balloon = Part(Flying[0].SceneObject, "Picture").GetComponent<Renderer>();
        var lowest = 0f;
        // The bottom edge is read before each step, because the renderer cannot be asked once it
        // is destroyed; lowest thus keeps the last value from its lifetime.
        for (; balloon; Host.Step()) lowest = balloon.Bounds.Min.y;
        Assert.True(lowest > Camera.Size);
    }

    [Fact]
    public void When_the_window_has_grown_things_appear_and_disappear_outside_of_the_new_view()
    {
        controller.NextVariant = controller.fanfaresOptions!.fanfareList.FindIndex(v => v.directionMove == TypeMove.leftOrRight);
        controller.PlayFanfare();
        var first = Flying[0];
        Host.StepSeconds(0.1f);
        // The window grows while the first object is already under way, so its end has to be
        // judged by the new width and not by the one it started with.
        Host.Resize(1680, 720);
        Host.StepUntil(() => Flying.Length == 2);
        Assert.True(MathF.Abs(Flying[^1].Transform.Position.x) > Camera.HalfWidth);
        var last = first.Transform.Position;
        var frames = 0;
        for (; first; Host.Step(), frames++) last = first.Transform.Position;
        Assert.True(MathF.Abs(last.x) > Camera.HalfWidth);
        Assert.InRange(frames, 3.8f * 60, 5 * 60);
    }

    [Fact]
    public void A_celebration_that_begins_before_the_last_one_ends_gives_the_pointer_back_too()
    {
        var first = Celebration.Play();
        Host.StepSeconds(1);
        // The second celebration starts before a frame has passed since Destroy. It finds the mode
        // at First and must not take that as the one to restore, nor may the end of the first
        // switch it to Last too soon.
        EngineObject.Destroy(first);
        Celebration.Play(() => told++);
        Host.Step();
        Assert.Equal(TrackingMode.First, InputMT.trackingMode);
        Host.StepUntil(() => told == 1, 900);
        Assert.Equal(TrackingMode.Last, InputMT.trackingMode);
    }

    [Fact]
    public void A_variant_that_chance_picks_has_had_its_turn_even_when_a_new_round_begins()
    {
        controller.randomFanfares = true;
        // Starts behind the last index, so the first call has to open a new round. The loop stops
        // as soon as the counter reads 1, which chance has up to 200 tries to bring about.
        controller.NextVariant = Celebration.Options!.fanfareList.Count;
        for (var tries = 0; tries < 200 && controller.NextVariant != 1; tries++) controller.PlayFanfare();
        Assert.Equal(1, controller.NextVariant);
    }

    [Fact]
    public void A_click_bursts_what_the_mouse_already_hovers_over()
    {
        controller.PlayFanfare();
        var balloon = Flying[0];
        // The flight is stopped so that the balloon stays under the pointer.
        balloon.StopRoutine();
        balloon.Transform.Position = new(0, 300, -999);
        Host.Pointer.Move(Host.PixelOf(balloon.SceneObject));
        Host.Step(5);
        Assert.False(Host.Hears("POP_1"));
        Host.Tap(balloon.SceneObject);
        Assert.True(Host.Hears("POP_1"));
        Assert.InRange(Host.StepUntil(() => !balloon), 40, 55);
    }

    [Fact]
    public void A_second_start_tells_once_and_other_children_neither_delay_it_nor_go()
    {
        // The delay of 99 s keeps this machine in its state, so Told can only come from the
        // controller sending its eventName to the machine on its own object.
        var machine = Run(new Delay { seconds = 99f }, controller.SceneObject);
        var other = Child(controller.SceneObject, "Other");
        controller.eventName = "DONE";
        controller.PlayFanfare();
        Host.StepSeconds(1);
        controller.PlayFanfare();
        Host.StepSeconds(12);
        Assert.Equal((1, "Told", true), (told, machine.ActiveState, other.Alive));
    }

    [Theory]
    [InlineData(false, TrackingMode.First)]
    [InlineData(true, TrackingMode.Last)]
    public void A_stopped_one_tells_nobody_and_a_destroyed_one_gives_the_pointer_back(bool destroy, TrackingMode mode)
    {
        controller.PlayFanfare();
        Run(new ZX_FindAndDestroyFanfares { DestroyFanfares = destroy });
        // Twelve seconds outlast the longest flight of ten, so a late message would have been
        // counted.
        Host.StepSeconds(12);
        Assert.Equal((0, 0, mode, !destroy), (told, Flying.Length, InputMT.trackingMode, controller.Alive));
    }

    /// <summary>
    /// No frame is stepped, so each count comes from within the call itself. Missing options and an
    /// empty list both tell at once, but together they log a single error.
    /// </summary>
    [Fact]
    public void It_tells_at_once_when_it_need_not_wait_or_has_nothing_to_show()
    {
        controller.waitEnd = false;
        controller.PlayFanfare();
        Assert.Equal((1, 1), (told, Flying.Length));
        controller.waitEnd = true;
        controller.fanfaresOptions = null;
        controller.PlayFanfare();
        controller.fanfaresOptions = new();
        controller.PlayFanfare();
        Assert.Equal(3, told);
        Assert.StartsWith("Specify the correct Asset name with name or fill in the resources.", Assert.Single(Host.Errors));
    }

    [Fact]
    public void A_start_point_is_found_even_when_none_is_far_enough()
    {
        Camera.Transform.Position += new Vector3(9000, 0);
        // The start goes in 1024 to the right of the camera at 9000 and must come out 950 to 1024
        // to its left, at 7976 to 8050. The asked distance cannot be met, so the search has to
        // settle for a point instead of going on.
        Var<Vector3> start = new Vector3(10024, -1305.6f, -990), target = Vector3.Zero;
        Run(new JD2_Omnix_FanfaresControl { resultPosition = start, moveToPos = target, distsance = 99999f });
        Assert.InRange(start.Value.x, 7976, 8050);
        Assert.Equal(-1305.6f, start.Value.y, 0.1f);
        Assert.InRange(target.Value.x, 9000 - 1024 * 1.3f, 9000 - 950 * 0.7f);
        Assert.Equal(921.6f, target.Value.y, 0.1f);
    }
}
