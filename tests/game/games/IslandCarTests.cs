/*
 * Checks the car's engine, the scrolling road, the letters and scenery beside it, and the camera
 * of the island drive. Engine tests share the car built in the constructor, feed it through
 * AddFuel and let the host's frames move it. Most other tests build a single action and call Enter
 * and Update themselves, with a host step before Update where time or input has to advance. The
 * tests that call StartGame check the finished scene instead. Several tests create a second action
 * on the same object, because what the first one left behind must not be mistaken for the object's
 * natural state.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class IslandCarTests : GameTest
{
    private readonly XQ_AZB_GameManager car;

    /// <summary>
    /// The speed delta is the target that a fuel of -1 falls back to, and the burst duration is
    /// added to the running time of a burst. The first theory counts on both numbers.
    /// </summary>
    public IslandCarTests() =>
        car = new SceneObject("Engine").AddComponent<XQ_AZB_GameManager>(car =>
        {
            car.SpeedDelta = 3;
            car.maxBurstDuration = 0.5f;
        });

    /// <summary>
    /// The time is speeding up at 10 per second, plus a burst of 0.5 if there is one, plus
    /// coasting. Fuel -1 gives 3 / 10 + 3 / 0.5 = 6.3. Fuel 12 is capped at 10 and bursts: 1 + 0.5
    /// + 20 = 21.5. Without deceleration the coasting is left out instead of being divided by zero,
    /// so 5 / 10 = 0.5 remains.
    /// </summary>
    [Theory]
    [InlineData(-1, 0.5, 3, 6.3)]
    [InlineData(12, 0.5, 10, 21.5)]
    [InlineData(5, 0, 5, 0.5)]
    public void Fuel_sets_the_target_and_the_time_to_a_standstill(float fuel, float deceleration, float target, float seconds)
    {
        car.Decceleration = deceleration;
        car.AddFuel(fuel, -1);
        Assert.Equal((target, target == 10), (car.TargetSpeed, car.Burst));
        Assert.Equal(seconds, car.CurrentEngineTime, 0.001);
    }

    [Fact]
    public void The_car_reaches_its_target_and_coasts_to_a_standstill()
    {
        car.AddFuel(2, -1);
        // The car needs 0.2 seconds to reach 2 and then loses 0.5 per second, so after 2.2 seconds
        // it is down to 1. The next 2.1 seconds are slightly more than the 2 it still needs.
        Host.StepSeconds(2.2f);
        Assert.Equal(1, car.CurrentSpeed, 0.05);
        Host.StepSeconds(2.1f);
        Assert.Equal((0, 0), (car.CurrentSpeed, car.CurrentEngineTime));
    }

    /// <summary>
    /// The player's height tells the flat road at -300 from the slope at -200. Outside a cave a
    /// fuel of 2 is used up after 4.2 seconds, so a speed left after 5 seconds shows that the slope
    /// keeps the car going.
    /// </summary>
    [Fact]
    public void In_a_cave_the_car_stops_on_the_flat_road_but_not_on_a_slope()
    {
        Globals.Append("XQ/AZB/isInCave", true);
        car.player = new("Player") { Transform = { Position = new(0, -300) } };
        car.AddFuel(2, -1);
        Host.StepSeconds(5);
        Assert.Equal(0, car.CurrentSpeed);

        car.player.Transform.Position = new(0, -200);
        car.AddFuel(2, -1);
        Host.StepSeconds(5);
        Assert.InRange(car.CurrentSpeed, 2, 4);
    }

    [Fact]
    public void The_first_drive_rocks_the_car_and_is_heard()
    {
        StartGame("ISLAND_CAR");
        Host.StepSeconds(1);
        Assert.True(Host.Find("CAR1").GetComponent<Animation>()!.IsPlaying);
        Assert.True(Host.Hears("Car1_Go"));
    }

    /// <summary>
    /// The state machine sits on the parent of CAR1, so leaving Wait also shows that the stop event
    /// reaches the parent. With a fuel of 5 the car is still driving after the second, and no stop
    /// may be sent.
    /// </summary>
    [Theory]
    [InlineData(0, "Stands")]
    [InlineData(5, "Wait")]
    public void A_car_that_never_drove_is_told_to_stand_unless_it_has_just_got_fuel(float fuel, string state)
    {
        Globals.Append("XQ/AZB/isGameLoaded", true);
        var holder = new SceneObject("Car");
        var machine = holder.AddComponent<StateMachine>();
        machine.Graph = new Graph().State("Wait").On("XQ/AZB/LOCAL/CarPlayStop", "Stands").State("Stands");
        Child(holder, "CAR1").AddComponent<XQ_AZB_AnimationSpeedController>();
        car.AddFuel(fuel);
        Host.StepSeconds(1);
        Assert.Equal(state, machine.ActiveState);
    }

    [Theory]
    [InlineData("Car1_Idle")]
    [InlineData("Car1_Go")]
    public void A_car_that_is_hidden_makes_no_more_noise(string sound)
    {
        StartGame("ISLAND_CAR");
        Host.StepUntil(() => Host.Hears(sound));
        Host.Find("CAR1").SetActive(false);
        Host.Step();
        Assert.False(Host.Hears(sound));
    }

    /// <summary>
    /// At 600 units per second a frame moves the tile by 10. The first ride goes 300 + 500 to -800.
    /// The second adds no head start: it reaches -1100 and jumps back by the length of 1000 to
    /// -100. Once the tile has been put elsewhere, the head start counts again, and Enter alone
    /// takes it from 5000 to 4700.
    /// </summary>
    [Fact]
    public void A_tile_of_the_road_slides_on_from_where_it_was_left()
    {
        var tile = new SceneObject("Tile");
        // Each state of a graph has an action of its own.
        float SlideFor(int frames)
        {
            var ride = new XQ_AZB_BGScroller { sceneObject = tile, scrollSpeed = 600f, tileSizeZ = 1000f, headStart = 300f };
            ride.Enter();
            for (var frame = 0; frame < frames; frame++)
            {
                Host.Step();
                ride.Update();
            }
            ride.Exit();
            return tile.Transform.Position.x;
        }

        Assert.Equal(-800, SlideFor(50), 0.1f);
        Assert.Equal(-100, SlideFor(30), 0.1f);
        tile.Transform.Position = new(5000, 0, 0);
        Assert.Equal(4700, SlideFor(0), 0.1f);
    }

    /// <summary>
    /// The length has to come from the card's own width of 1000, even if the card is still growing
    /// or is inactive when the ride begins. 110 frames slide it by 1100, and one jump back leaves
    /// -100.
    /// </summary>
    [Theory]
    [InlineData("shown")]
    [InlineData("growing")]
    [InlineData("hidden")]
    public void A_tile_without_a_written_length_jumps_back_when_it_has_slid_by_its_own(string at)
    {
        var tile = Card("Tile", 0, 0, 1000, 100);
        if (at == "growing") new Appear { target = tile }.Enter();
        if (at == "hidden") tile.SetActive(false);
        var ride = new XQ_AZB_BGScroller { sceneObject = tile, scrollSpeed = 600f };
        ride.Enter();
        for (var frame = 0; frame < 110; frame++)
        {
            Host.Step();
            ride.Update();
        }
        Assert.Equal(-100, tile.Transform.Position.x, 0.1f);
    }

    [Fact]
    public void A_tile_keeps_its_place_on_a_road_that_grows_and_moves_while_it_scrolls()
    {
        var road = new SceneObject("Road");
        var tile = Card("Tile", 2000, 50, 1000, 100, road);
        var ride = new XQ_AZB_BGScroller { sceneObject = tile, scrollSpeed = 600f, tileSizeZ = 1000f };
        // At scale zero the tile's world position collapses onto the road's. A start remembered in
        // world space would lose the 2000 and the 50, so the place has to be kept relative to the
        // road.
        road.Transform.LocalScale = Vector3.Zero;
        ride.Enter();
        road.Transform.LocalScale = Vector3.One;
        road.Transform.Position = new(0, 300, 0);
        Host.Step();
        ride.Update();
        // One frame takes 10 from x, and the road's rise of 300 is added to the tile's own 50.
        Assert.Equal(new(1990, 350, 0), tile.Transform.Position);
    }

    /// <summary>The background is 2752 wide and 1536 high. A fast car adds up to 36 to half the height.</summary>
    [Fact]
    public void The_view_follows_the_window_while_the_car_drives()
    {
        StartGame("ISLAND_CAR");
        Host.StepSeconds(1);
        Host.Resize(1680, 720);
        Host.StepSeconds(1);
        // In a window of 21:9 the width is the limit: 2752 / (1680 / 720) / 2 is about 589.7, and
        // 36 more is about 625.7. At 1280 by 800 the width would allow 860, so half the height,
        // 768, is the limit.
        Assert.InRange(Camera.Main!.Size, 589, 626);
        Host.Resize(1280, 800);
        Host.StepSeconds(1);
        Assert.InRange(Camera.Main.Size, 768, 804);
    }

    /// <summary>
    /// The slider's 1 switches to the last stretch with its own target, acceleration and
    /// deceleration. A later slider value of 0.5 doesn't switch back, and a fuel of 20, which would
    /// burst on the normal road, no longer does.
    /// </summary>
    [Fact]
    public void A_full_slider_begins_the_last_stretch_on_which_nothing_bursts()
    {
        car.AddFuel(1, 1);
        Assert.Equal((true, 5, 50, 1), (car.EndGame, car.TargetSpeed, car.Acceleration, car.Decceleration));
        car.AddFuel(20, 0.5f);
        Assert.Equal((true, false), (car.EndGame, car.Burst));
    }

    [Fact]
    public void A_point_in_view_deals_the_right_letter_without_written_limits()
    {
        AddCamera();
        var letter = new SceneObject("Letter");
        letter.SetActive(false);
        var point = new XQ_AZB_BukvaSpawnPointController { Owner = new("Point"), bukva = letter, trueChar = "A", currentBukva = "" };
        point.Enter();
        point.Update();
        Assert.Equal("A", point.currentBukva.Value);
    }

    /// <summary>Letters begin 100 units inside the right edge of the view: at 1692 in a window of 21:9, and at 924 in one of 4:3.</summary>
    [Fact]
    public void No_letter_begins_outside_of_a_window_that_has_become_narrower()
    {
        AddCamera();
        Host.Resize(1680, 720);
        var letter = new SceneObject("Letter") { ActiveSelf = false };
        var place = new SceneObject("Point") { Transform = { Position = new(1750, 0, 0) } };
        var point = new XQ_AZB_BukvaSpawnPointController { Owner = place, bukva = letter, trueChar = "A", currentBukva = "" };
        point.Enter();
        Host.Resize(1024, 768);
        // 1100 lies inside the limit of the wide window but outside that of the narrow one, so a
        // limit kept from Enter would deal a letter here.
        place.Transform.Position = new(1100, 0, 0);
        point.Update();
        Assert.Equal("", point.currentBukva.Value);
        place.Transform.Position = new(900, 0, 0);
        point.Update();
        Assert.Equal("A", point.currentBukva.Value);
    }

    /// <summary>
    /// With a written width of 2000 letters begin at 1000 - 100 = 900, so 950 is too early and 850
    /// deals one. Leaving on the left at -950 gives both counts back, and hiding the letter at -960
    /// must not take them off a second time.
    /// </summary>
    [Fact]
    public void A_point_deals_the_right_letter_first_and_comes_round_again_when_its_letter_is_taken_on_the_way_out()
    {
        var place = new SceneObject("Point");
        var letter = new SceneObject("Letter");
        letter.SetActive(false);
        var point = new XQ_AZB_BukvaSpawnPointController
        {
            Owner = place,
            bukva = letter,
            screenWidth = 2000f,
            trueChar = "A",
            falseChars = new(["B"]),
            currentBukva = "",
            enableBukvaSpawn = true,
            currentAliveBukvaGoal = 3,
            currentTrueBukvaGoal = 1,
            currentAliveBukvaCount = 0,
            currentTrueBukvaCount = 0,
        };
        (string, int, int) At(float x, bool shown)
        {
            // The letter is shown or hidden before Update, whatever the last Update did to it.
            // Hiding it in view stands for a letter that has been taken.
            place.Transform.Position = new(x, 0, 0);
            letter.SetActive(shown);
            point.Update();
            return (point.currentBukva.Value, point.currentAliveBukvaCount.Value, point.currentTrueBukvaCount.Value);
        }

        point.Enter();
        Assert.Equal(("", 0, 0), At(950, shown: false));
        Assert.Equal(("A", 1, 1), At(850, shown: false));
        Assert.Equal(("A", 0, 0), At(-950, shown: true));
        Assert.Equal(("A", 0, 0), At(-960, shown: false));
        // The goal for right letters now counts as met, so the next pass has to deal a wrong one.
        // Going to 1500 first brings the point back beyond the right edge, from where it can deal
        // again. Taking the B lowers the alive count and leaves the count of right letters alone.
        point.currentTrueBukvaCount.Value = 1;
        At(1500, shown: false);
        Assert.Equal(("B", 1, 1), At(850, shown: false));
        Assert.Equal(("B", 0, 1), At(800, shown: false));
    }

    /// <summary>
    /// With a count of 2 the last star shown is the one at index 1. A full row leaves lastStar
    /// empty.
    /// </summary>
    [Theory]
    [InlineData(2, 2, "1")]
    [InlineData(5, 5, null)]
    public void Stars_beyond_the_count_are_hidden(int count, int shown, string? last)
    {
        SceneObject?[] stars = [.. Enumerable.Range(0, 5).Select(i => new SceneObject($"{i}"))];
        var row = new XQ_AZB_StarController { stars = stars, activeStars = count, lastStar = new(null) };
        row.Enter();
        Assert.Equal((shown, last), (stars.Count(star => star!.ActiveSelf), row.lastStar.Value?.Name));
    }

    [Fact]
    public void Every_flag_can_be_drawn_without_written_weights()
    {
        var choice = new XQ_AZB_SmartRandomBool { bools = [false, false, true], storeBool = false };
        // Draws are random, so the loop goes on until the one true flag turns up. With equal
        // chances, 100 misses in a row are practically impossible.
        for (var draws = 0; draws < 100 && !choice.storeBool.Value; draws++) choice.Enter();
        Assert.True(choice.storeBool.Value);
    }

    /// <summary>
    /// Child 0 is the story itself and child 1 its running copy. A new action must find the copy
    /// that is already there instead of adding another. Once the copy is inactive, the story has
    /// ended: the anthill and the lake begin again, the green holm doesn't.
    /// </summary>
    [Theory]
    [InlineData("ANTHILL", "Sc_Anthill")]
    [InlineData("LAKE_CONTROL", "Sc_Ozero")]
    [InlineData("HOLM_GREEN_CONTROL", "Sc_LambPalate")]
    public void A_story_by_the_road_runs_as_one_copy_and_only_an_endless_one_begins_again(string name, string story)
    {
        var thing = new SceneObject(name);
        new SceneObject(story).Transform.SetParent(thing.Transform);
        // Each state of a graph has an action of its own.
        int Running()
        {
            var scenery = new XQ_AZB_AnimationController { Owner = thing, sceneObject = thing };
            scenery.Enter();
            for (var frame = 0; frame < 4; frame++)
            {
                scenery.Update();
                Host.Step();
            }
            return thing.Transform.Children.Count(child => child.SceneObject.ActiveSelf);
        }

        Assert.Equal(1, Running());
        Assert.Equal(1, Running());
        thing.Transform.GetChild(1).SceneObject.SetActive(false);
        Assert.Equal(name == "HOLM_GREEN_CONTROL" ? 0 : 1, Running());
    }

    [Fact]
    public void A_thing_by_the_road_answers_a_tap_on_another_object_of_its_name()
    {
        AddCamera();
        var tree = new SceneObject("TREE_SMALL_CONTROL");
        Child(tree, "Sc_TreeYellowFlow");
        // The tree has no collider of its own. The one that is hit belongs to a second object,
        // which shares nothing with the tree but the name.
        new SceneObject("TREE_SMALL_CONTROL").AddComponent<BoxCollider>().Size = new(100, 100, 100);
        var scenery = new XQ_AZB_AnimationController { Owner = tree, sceneObject = tree };
        scenery.Enter();
        Host.Pointer.Press(Camera.Main!.WorldToScreen(Vector3.Zero));
        Host.Step();
        scenery.Update();
        Assert.Contains(tree.Transform.Children, child => child.SceneObject.ActiveSelf);
    }

    /// <summary>A child taps the bird on the tree, and not the tree's trunk.</summary>
    [Theory]
    [InlineData("TREE_BIG_CONTROL_WITHBIRD", "BIRD_BLUE")]
    [InlineData("PALM_CONTROL", "PALM")]
    [InlineData("PALM_CONTROL", "CROC_PERS")]
    [InlineData("LAKE_ALL_CONTROL", "Pond")]
    public void A_thing_by_the_road_can_be_tapped_wherever_it_is_seen(string name, string part)
    {
        StartGame("ISLAND_CAR");
        Host.Step();
        var thing = Host.Find(name);
        var touched = thing.GetComponent<BoxCollider>()!.Bounds;
        var seen = thing.Transform.FindDeepChild(part)!.GetComponent<MeshRenderer>()!.Bounds;
        // The corners of a picture are empty.
        foreach (var share in (float[])[0.1f, 0.9f])
            Assert.True(touched.Contains(Vector3.Lerp(seen.Min, seen.Max, share) with { z = touched.center.z }));
    }

    [Fact]
    public void A_shadow_shrinks_while_its_caster_rises_and_holds_while_it_falls()
    {
        var shadow = new SceneObject("Shadow");
        var caster = new SceneObject("Caster");
        XQ_AZB_ShadowScaler Scaler() => new()
        { sceneObject = shadow, parentSceneObject = caster, minHeight = -500f, maxHeight = -100f, everyFrame = true };
        var scaler = Scaler();
        float At(float y)
        {
            caster.Transform.Position = new(0, y, 0);
            scaler.Update();
            return shadow.Transform.LocalScale.x;
        }

        caster.Transform.Position = new(0, -500, 0);
        // The shadow has just appeared, and has no size yet.
        new Appear { target = shadow }.Enter();
        scaler.Enter();
        // The size falls from 1 at -500 to 0 at -100, so -400 gives 0.75 and -200 gives 0.25.
        // Going back down to -400 leaves 0.25.
        Assert.Equal([0.75f, 0.25f, 0.25f], [At(-400), At(-200), At(-400)]);
        // The next state has an action of its own. The shadow keeps its full size.
        scaler = Scaler();
        scaler.Enter();
        // Halfway up gives half of the full size. Had the new action taken the present 0.25 for
        // the full size, the result would be much smaller.
        Assert.Equal(0.5f, At(-300));
    }
}
