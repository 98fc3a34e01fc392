/*
 * Tests the actions behind the factory game: drawing numbers and rings, fitting clips to the beat,
 * floating in water, closing ranks, blinking and jumping into the pool. Many tests enter an action
 * by hand and call Update themselves, one call for one frame; those that need the running app let
 * Host step it. Random draws are repeated many times and checked for rules, not for exact values.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class FactoryTests : GameTest
{
    [Theory]
    [InlineData(10)]
    [InlineData(7)]
    [InlineData(5)]
    [InlineData(4)]
    public void The_belt_has_more_then_fewer_then_more(int most)
    {
        foreach (var (belt, box) in Games(most))
        {
            // Zip pairs belt and box stage by stage, and the sign tells which has more: belt [7,
            // 2, 9] with box [4, 5, 6] gives [1, -1, 1].
            Assert.Equal([1, -1, 1], belt.Zip(box, (a, b) => Math.Sign(a - b)));
            Assert.All(belt.Concat(box), number => Assert.InRange(number, 1, most));
            // Six different numbers do not fit into 1 to 5, so up to 5 only the belt must be free
            // of repeats.
            Assert.Distinct(most > 5 ? belt.Concat(box) : belt);
            if (most > 5) Assert.All(belt.Zip(box, (a, b) => Math.Abs(a - b)), gap => Assert.InRange(gap, 2, 5));
        }
    }

    [Theory]
    [InlineData(6)]
    [InlineData(2)]
    public void Too_few_numbers_still_give_three_stages(int most) =>
        Assert.All(Games(most), game => Assert.Equal([1, -1, 1], game.Belt.Zip(game.Box, (a, b) => Math.Sign(a - b))));

    [Theory]
    [InlineData(2, 3, 4)]
    [InlineData(4, 5, 5)]
    [InlineData(5, 5, 5)]
    public void The_pool_has_enough_marked_rings_and_the_last_is_not_one(int needed, int least, int most)
    {
        for (var game = 0; game < 50; game++)
        {
            var draw = new XJ_CON_GenerateNessesaryArray { nessesaryCount = needed, CountInCycle = 6, NessesaryArray = new([]) };
            draw.Enter();
            Assert.InRange(draw.NessesaryArray.Items.Sum(), least, most);
            // The last of the six rings stays unmarked, so five is the ceiling, whether 4 or 5 are
            // needed.
            Assert.Equal(0, draw.NessesaryArray.Items[5]);
        }
    }

    [Theory]
    [InlineData("", "A", "A A")]
    [InlineData("RED", "A", "A B")]
    [InlineData("", "", "")]
    public void A_tag_decides_before_a_name(string tag, string name, string found)
    {
        // The result starts with a null entry, which must be gone after Enter, since reading Name
        // from it would throw. RED picks the first A and the B although the name asks for A, so a
        // tag makes the name irrelevant.
        var count = new XJ_CON_ChildCountWithTag { Owner = new("Group"), tag = tag, ChildName = name, ArrayResult = new([null]) };
        foreach (var (child, colour) in new[] { ("A", "RED"), ("A", "GRE"), ("B", "RED") })
            new SceneObject(child) { Tag = colour }.Transform.SetParent(count.Owner.Transform);
        var logged = new List<string>();
        EngineConsole.Written += line => logged.Add(line.Text);
        count.Enter();
        Assert.Equal(found, string.Join(' ', count.ArrayResult.Items.Select(child => child!.Name)));
        // With a tag, one line is logged for each of the three children, matching or not; without
        // one, nothing is logged.
        Assert.Equal(tag == "" ? [] : ["RED A", "RED A", "RED A"], logged);
    }

    /// <summary>
    /// A clip of 2.5 s at a beat of 1 s is stretched to 3 beats: 2.5 / 3 = 0.833. A beat of 0
    /// leaves the speed at 1.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 1)]
    [InlineData(2.5f, 1, 0.833f)]
    [InlineData(3, 0, 1)]
    public void A_clip_is_fitted_to_whole_beats(float length, float beat, float speed) =>
        Assert.Equal(speed, SpeedForTakt.Fit(length, beat), 0.001f);

    [Fact]
    public void Without_a_name_the_default_clip_is_fitted()
    {
        var pump = new SceneObject("Pump");
        pump.AddComponent<Animation>().Clip = new() { Name = "PUMP", Length = 2.5f };
        var fit = new SpeedForTakt { owner = pump, taktLength = 1f, speedMult = 1f };
        fit.Enter();
        Assert.Equal(0.833f, fit.speedMult.Value, 0.001f);
    }

    [Theory]
    [InlineData(0.3f, 0.3f)]
    [InlineData(1.1f, 0.1f)]
    public void The_wait_for_the_beat_is_what_has_passed_of_its_half(float sinceStart, float seconds)
    {
        // Moving the start back pretends that the beat has been running: 1.1 s after the start is
        // 0.1 s into a beat of 1 s, so the wait lasts 0.1 s.
        var wait = new TaktChecker { Owner = new("Belt"), taktLength = 1, startTime = Time.SinceSceneLoad - sinceStart };
        wait.Enter();
        var frames = 0;
        while (!wait.Finished && frames < 100)
        {
            wait.Update();
            frames++;
        }
        Assert.Equal(seconds, frames * Time.Delta, 0.02f);
    }

    [Fact]
    public void What_falls_into_the_water_sinks_upright_and_then_rises_tilted()
    {
        var bob = new XJ_CON_WaterBehaviour { Owner = new("Food"), speed = 300, dropped = true };
        var body = bob.Owner.Transform;
        body.LocalPosition = new(0, 0, 1000);
        bob.Enter();
        // ToList runs the 70 updates once and keeps the path; a lazy query would move the body
        // again for the second search. DeltaAngle reads 350 degrees as -10, so Abs gives the tilt
        // to either side.
        var path = Enumerable.Range(0, 70).Select(_ =>
        {
            bob.Update();
            return (body.LocalPosition.y, tilt: MathF.Abs(Mathf.DeltaAngle(0, body.EulerAngles.z)));
        }).ToList();
        var low = path[..22].MinBy(at => at.y);
        var high = path.MaxBy(at => at.y);
        Assert.True(low is { y: >= -100.1f and <= -49.9f, tilt: < 0.5f }, $"{low}");
        Assert.True(high is { y: >= 49.9f and <= 100.1f, tilt: >= 7.5f and <= 15.1f }, $"{high}");
    }

    [Fact]
    public void What_floats_moves_on_after_the_game_time_has_stood_still()
    {
        var bob = new XJ_CON_WaterBehaviour { Owner = new("Food"), speed = 300 };
        var body = bob.Owner.Transform;
        body.LocalPosition = new(0, 0, 1000);
        bob.Enter();
        // With a scale of 0 this one update sees no game time pass. Movement must resume
        // afterwards, not stay stuck at 0.
        Time.Scale = 0;
        bob.Update();
        Time.Scale = 1;
        for (var frame = 0; frame < 5; frame++) bob.Update();
        Assert.NotEqual(0, body.LocalPosition.y);
    }

    [Fact]
    public void What_floats_keeps_its_place_however_often_the_child_interrupts_it()
    {
        var bob = new XJ_CON_WaterBehaviour { Owner = new("Duck") };
        var body = bob.Owner.Transform;
        body.LocalPosition = new(300, 0);
        // Each Enter starts from wherever the last visit left the body after 40 frames. If it took
        // that spot as its new middle, x could drift further with each of the 50 visits.
        for (var visit = 0; visit < 50; visit++)
        {
            bob.Enter();
            for (var frame = 0; frame < 40; frame++) bob.Update();
        }

        // At the highest point, 100 units up, the arc is this far from the middle of the pond.
        Assert.InRange(body.LocalPosition.x, 300, 317);
    }

    [Fact]
    public void A_row_that_closes_ranks_anew_goes_on_from_where_it_is()
    {
        var row = new SceneObject("Row");
        var slot = row.Transform.AddChild("Slot");
        new SlideToPlaces { target = row, places = new([new(100, 0)]), seconds = 0.3f }.Enter();
        Host.Step(3);
        // The second slide begins midway. It must start from this x without a jump and still
        // arrive at 100.
        var before = slot.LocalPosition.x;
        new SlideToPlaces { target = row, places = new([new(100, 0)]), seconds = 0.3f }.Enter();
        Assert.Equal(before, slot.LocalPosition.x);
        Host.StepSeconds(0.4f);
        Assert.Equal(100, slot.LocalPosition.x);
    }

    [Fact]
    public void A_blink_spares_the_eyes()
    {
        var food = Characters.Create("APPLE", null)!;
        var red = new Color(1, 0, 0, 1);
        var blink = new XJ_CON_BlinkGroup { Owner = food, isRecursive = true, FromColor = Color.White, ToColor = red, time = 0.1f };
        blink.Enter();
        for (var frame = 0; frame < 7; frame++) blink.Update();
        Assert.True(blink.Finished);
        // The blink reaches the parts of the food: GOLOVA has taken ToColor, while PUPIL_L keeps
        // its white.
        Assert.Equal([red, Color.White],
            ((string[])["GOLOVA", "PUPIL_L"]).Select(part => Looks.RendererOf(food.GetChildByName(part))!.MainColor()));
    }

    [Theory]
    [InlineData(true, "SPLASH")]
    [InlineData(false, "LAND")]
    public void A_food_only_splashes_if_the_pool_has_a_ring_for_it(bool hasRing, string sound)
    {
        var belt = new SceneObject("Belt");
        var pool = new SceneObject("Pool");
        var food = new SceneObject("Food");
        food.Transform.SetParent(belt.Transform.AddChild("Slot"));
        if (hasRing) pool.Transform.AddChild("Place").AddChild("Spot");
        var shift = new ShiftFood { Owner = new("Line"), group = belt, pool = pool, touched = food, to = ShiftFood.Goal.Pool };
        shift.packed = new SceneObject("Box");
        shift.cells = new SceneObject("Cells");
        shift.Enter();
        Host.StepUntil(() => PlayingSounds.All.Any());
        Assert.Equal(sound, PlayingSounds.All.Single().Clip!.Name);
    }

    [Fact]
    public void Of_a_food_that_jumps_to_and_fro_only_the_first_jump_is_a_right_move()
    {
        Rng.Seed(3);
        StartGame("FACTORY");
        // Six taps send the same food over and back, yet the stored counter must stop at 1.
        PlayToEnd("""
            wait Game in Ask
            expect Game$gap > 1
            let food = Game$right
            repeat 6
              tap $food
              wait 1
            end
            """);
        Assert.Equal(1, PlayerPrefs.GetInt("Omnix/FACTORY_HandMode"));
    }

    // One action draws all games, as in a scene that enters its state again.
    private static IEnumerable<(List<int> Belt, List<int> Box)> Games(int most)
    {
        var draw = new XJ_CON_GenerateConveyerValues { Owner = new("Game"), maxValue = most };
        for (var game = 0; game < 100; game++)
        {
            // New lists for each draw keep a pair that was already handed out from being changed
            // by the next Enter.
            draw.ConvValuesArray = new([]);
            draw.BoxBaluesArray = new([]);
            draw.Enter();
            yield return (draw.ConvValuesArray.Items, draw.BoxBaluesArray.Items);
        }
    }
}
