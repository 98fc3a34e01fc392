/*
 * Checks the windows of the spaceships, the foods on the planets, the stages and the steering and
 * flight of the space games. Layout and counting actions do their work in Enter, while steering,
 * turning and the passing planets also need Update after each step of the host. Several tests keep
 * one action over two flights or put two actions into successive states, since the time counted so
 * far lives in their variables. Below, Windows and At build the objects, and whole games are
 * played where the view or the graph matters.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SpaceTests : GameTest
{
    /// <summary>
    /// Adds a child and returns it, so that calls can be nested: Below(Below(planet)) is the place
    /// two levels down where a planet carries its foods.
    /// </summary>
    private static SceneObject Below(SceneObject parent, string name = "Part", string tag = "Untagged")
    {
        var child = new SceneObject(name) { Tag = tag };
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    private static SceneObject At(float x, float y) => new("Thing") { Transform = { Position = new(x, y) } };

    /// <summary>Windows of 100 by 100, at height 50.</summary>
    private static SceneObject Windows(string saucer, int count)
    {
        // The saucer's name belongs to the parent, and the holder below it is what the action
        // owns. All windows start at x = 0, so their spread comes from the action alone. The mesh
        // lies one level deeper, in the pane.
        var holder = Below(new(saucer));
        for (var i = 0; i < count; i++)
        {
            var window = Below(holder);
            Below(window).AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(100, 100);
            window.Transform.LocalPosition = new(0, 50);
        }
        return holder;
    }

    /// <summary>
    /// Compares places in the order of the children, rounded to one decimal. The number of windows
    /// is checked along with them, as the two lists must be equally long.
    /// </summary>
    private static void AssertPlaces(SceneObject holder, float[] x, float[] y) => Assert.Equal(x.Zip(y),
        holder.Transform.Children.Select(window => (MathF.Round(window.LocalPosition.x, 1), MathF.Round(window.LocalPosition.y, 1))));

    [Theory]
    [InlineData("Tarelka", new[] { -180f, -60, 60, 180 }, new[] { 16.8f, 0, 0, 16.8f })]
    [InlineData("Tarelka", new[] { -95f, 0, 95, -142.5f, -47.5f, 47.5f, 142.5f }, new[] { 64f, 50, 64, -25, -45, -45, -25 })]
    [InlineData("Bus", new[] { -190f, -95, 0, 95, 190 }, new[] { 0f, 0, 0, 0, 0 })]
    public void The_windows_of_a_saucer_follow_its_curve(string saucer, float[] x, float[] y)
    {
        var holder = Windows(saucer, x.Length);
        var logged = new List<string>();
        // The listener must be there before Enter, because the name of the saucer is the first
        // line the action logs.
        EngineConsole.Written += line => logged.Add(line.Text);
        new XJ_Cosmoport_winconstruct { Owner = holder }.Enter();
        // Four windows form one row with gaps of 120, and the outer ones are raised by 16.8. Seven
        // are split into three above and four below, with gaps of 95; the lower row starts at
        // -142.5, which is one and a half gaps from the middle. On the bus they lie flat.
        AssertPlaces(holder, x, y);
        Assert.Equal(saucer, logged[0]);
        if (x.Length > 5) Assert.Equal(["PULL TOP = 3", "PULL DOWN = 4"], logged[^2..]);
    }

    [Fact]
    public void Windows_that_are_lined_up_again_stay_at_their_height()
    {
        var holder = Windows("Tarelka", 7);
        // The windows of the upper row start at 50 and the outer ones end at 64. A run that added
        // its curve to the height it found would lift them further each time.
        for (var time = 0; time < 3; time++) new XJ_Cosmoport_winconstruct { Owner = holder }.Enter();
        AssertPlaces(holder, [-95, 0, 95, -142.5f, -47.5f, 47.5f, 142.5f], [64, 50, 64, -25, -45, -45, -25]);
    }

    [Fact]
    public void All_windows_of_a_saucer_are_alike_also_after_a_round_with_fewer()
    {
        var holder = Windows("Tarelka", 4);
        new XJ_Cosmoport_winconstruct { Owner = holder }.Enter();
        // The bounce is still under way when the windows are lined up again, so the first one is
        // not drawn at its full size. Three windows from another saucer then bring the row to
        // seven. None of this may stay behind in a scale.
        holder.Transform.GetChild(0).Bounce();
        Host.Step(5);
        new XJ_Cosmoport_winconstruct { Owner = holder }.Enter();
        foreach (var window in Windows("Stock", 3).Transform.Children) window.SetParent(holder.Transform);
        new XJ_Cosmoport_winconstruct { Owner = holder }.Enter();
        Assert.All(holder.Transform.Children, window => Assert.Equal(Vector3.One, window.LocalScale));
    }

    [Theory, InlineData(1, 1), InlineData(-1, 1), InlineData(1, -1)]
    public void A_squashed_thing_springs_back_also_when_its_state_is_left_early(float width, float height)
    {
        var thing = At(0, 0);
        var size = new Vector3(width, height, 1);
        thing.Transform.LocalScale = size;
        var squash = new XJ_COSMOPORT_BUBBLE { Owner = thing };
        squash.Enter();
        Squash(frames: 4);
        // After four frames the thing is a fifth wider and a fifth lower. A mirrored thing with a
        // width of -1 becomes -1.2, so it keeps facing the same way.
        Assert.Equal(0, Vector3.Distance(new(1.2f * width, 0.8f * height, 1), thing.Transform.LocalScale), 0.001f);
        // Leaving the state in the middle must bring back the exact size, or the next squash would
        // start from a squashed thing.
        squash.Exit();
        Assert.Equal(size, thing.Transform.LocalScale);

        squash.Enter();
        Squash(frames: 10);
        Assert.Equal((size, true), (thing.Transform.LocalScale, squash.Finished));

        // The host steps first, because the update counts the time of the frame that has just
        // begun.
        void Squash(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Host.Step();
                squash.Update();
            }
        }
    }

    /// <summary>A planet reaches 380 to each side of its middle.</summary>
    [Fact]
    public void The_planets_beside_the_ship_come_into_a_window_that_has_become_narrower()
    {
        Host.Resize(1680, 720);
        StartGame("SPACE_TRIP");
        Host.StepSeconds(4);
        Host.Resize(1024, 768);
        Host.StepSeconds(1);
        var flying = (ArrayVar<SceneObject?>)Globals.Find("SPACE_TRIP/flying")!;
        // Planets that wait for their turn are parked far away, so the distance of 1500 leaves
        // those in flight. Empty and destroyed entries count as false and are skipped.
        var beside = flying.Items.Where(planet => planet && MathF.Abs(planet.Transform.Position.x) < 1500).ToList();
        Assert.Equal(2, beside.Count);
        // The outer edge may lie at 1030 at most, so the middle of a planet has to come within 650
        // of the ship.
        Assert.All(beside, planet => Assert.InRange(MathF.Abs(planet!.Transform.Position.x) + 380, 0, 1030));
    }

    [Theory]
    [InlineData("SPACEPORT", "Stands")]
    [InlineData("JOLLY_ELEVATOR", "Shelves")]
    public void The_right_choice_comes_in_like_the_others(string game, string choices)
    {
        StartGame(game);
        Host.Step();
        var looks = Host.Find(choices).Transform.Children.Select(place => place.FindDeepChild("Look")!).ToList();
        List<float> sizes = [];
        // Notes the sizes of the visible choices anew for each drawn frame.
        Camera.Main!.SceneObject.AddComponent<BeforeDrawing>().Call = () =>
            sizes = [.. looks.Where(look => look.SceneObject.ActiveInHierarchy).Select(look => look.LocalScale.x)];
        // Stops at the first frame that shows a choice small. In that same frame all of them must
        // be visible and small; a right choice that was already there at full size, or came later,
        // would give itself away.
        Host.StepUntil(() => sizes.Exists(size => size < 0.4f));
        Assert.Equal(looks.Count, sizes.Count);
        Assert.All(sizes, size => Assert.InRange(size, 0, 0.4f));
    }

    [Theory]
    [InlineData("Big", new[] { -76.2f, 3.8f, 83.8f }, new[] { 10.5f, 0, 10.5f })]
    [InlineData("Little", new[] { -60f, 0, 60, -90, -30, 30, 90 }, new[] { 88f, 78, 88, 12.5f, -7.5f, -7.5f, 12.5f })]
    public void The_ship_gets_its_windows_from_one(string tag, float[] x, float[] y)
    {
        var holder = Windows("Tarelka", 1);
        // The holder has a single window, and the action makes the others from it. Three windows
        // get the tag Big and a single row with gaps of 80, seven get Little and two rows with
        // gaps of 60. Just one window is active afterwards.
        new JW_SPA_WindowPositioning { Owner = holder, winCount = x.Length }.Enter();
        AssertPlaces(holder, x, y);
        Assert.All(holder.Transform.Children, window => Assert.Equal(tag, window.SceneObject.Tag));
        Assert.Single(holder.Transform.Children, window => window.SceneObject.ActiveSelf);
    }

    [Fact]
    public void Each_round_gets_the_number_of_windows_that_it_needs()
    {
        var holder = Windows("Tarelka", 1);
        // The pane of the first window is kept over the rounds, so that window must survive them
        // all.
        var pane = holder.Transform.Descend(0, 0)!;
        // The order covers more windows, fewer, the same number again and more after one. The pane
        // has an extra child only in rounds with a single window: the second round of one must not
        // add another, and the round of two must take it away.
        foreach (var count in new[] { 3, 5, 1, 1, 2 })
        {
            new JW_SPA_WindowPositioning { Owner = holder, winCount = count }.Enter();
            Assert.Equal(count, holder.Transform.ChildCount);
            Assert.Equal(count == 1 ? 1 : 0, pane.ChildCount);
        }
    }

    [Theory]
    [InlineData(1, "YEL", "ORA")]
    [InlineData(5, "PUR", "VIO")]
    [InlineData(10, "PUR", "PINK")]
    public void Only_the_chosen_planets_carry_the_wanted_number_and_no_food_looks_like_its_planet(int wanted, string planetTag, string near)
    {
        // Forty planets give a wrong draw a good chance to show. The foods lie two levels below
        // each planet, and five of the fifty kinds have the tag that is too close to the planet's
        // own.
        SceneObject?[] planets = [.. Enumerable.Range(0, 40).Select(i => new SceneObject($"Planet_{i}") { Tag = planetTag })];
        var holders = planets.Select(planet => Below(Below(planet!)).Transform).ToList();
        var kinds = new SceneObject("Kinds");
        for (var i = 0; i < 50; i++) Below(kinds, "Food", i < 5 ? near : "RED");
        new JW_SPA_PlanerFoodCreator
        {
            posibleObj = planets,
            activePlanetsGO = new([planets[4]]),
            foodBuf = kinds,
            foodCount = wanted,
            truePlanetWithFood = 2,
        }.Enter();
        // Planet 4 is in flight already and gets no food. The two right planets are the next ones,
        // 5 and 6, with exactly the wanted number. The others carry between 1 and 10, but never
        // that number, or there would be more right answers than the game counts.
        Assert.Equal([5, 6], holders.Index().Where(each => each.Item.ChildCount == wanted).Select(each => each.Index));
        Assert.Equal([4], holders.Index().Where(each => each.Item.ChildCount is < 1 or > 10).Select(each => each.Index));
        Assert.DoesNotContain(holders.SelectMany(holder => holder.Children), food => food.SceneObject.Tag == near);
    }

    [Fact]
    public void Stages_rise_and_have_foods_ready_for_each_right_planet()
    {
        var buffer = new SceneObject("Stages");
        var kinds = new SceneObject("Kinds");
        var stages = Enumerable.Range(0, 3).Select(_ => Below(buffer)).ToList();
        Below(kinds);
        new JW_SPA_LevelController
        {
            trueFoodBuffer = buffer,
            FoodContainter = kinds,
            gameMode = true,
            firstLevel = 1,
            secondLevel = 2,
            thirdLevel = 3,
            truePlanatCount = 2,
        }.Enter();
        // Each stage is named after its level and holds foods for both right planets: level 3
        // needs 3 times 2, which is 6.
        Assert.Equal([("1", 2), ("2", 4), ("3", 6)], stages.Select(stage => (stage.Name, stage.Transform.ChildCount)));
    }

    [Fact]
    public void Stages_rise_even_if_the_graph_gives_them_no_limits()
    {
        var buffer = new SceneObject("Stages");
        var stages = Enumerable.Range(0, 3).Select(_ => Below(buffer)).ToList();
        new JW_SPA_LevelController { trueFoodBuffer = buffer, FoodContainter = new SceneObject("Kinds"), gameMode = true }.Enter();
        // The level is read back from the name of the stage. Without limits it is drawn, so only
        // the order and the range of the last stage are certain.
        var numbers = stages.ConvertAll(stage => int.Parse(stage.Name));
        Assert.Equal(numbers.Order(), numbers);
        Assert.InRange(numbers[2], 7, 9);
    }

    [Theory]
    [InlineData(0, 240, false)]
    [InlineData(0, 260, true)]
    [InlineData(0, 500, false)]
    [InlineData(500, 0, true)]
    public void A_planet_is_reached_within_a_ring_that_is_as_wide_as_the_view(float x, float y, bool reached)
    {
        AddCamera();
        // The first entry is empty and must be skipped without shifting the others: the planet
        // reached is reported as 1. If none is reached, the index keeps its 0. The ring is wider
        // than it is high, so 500 is reached to the side but not above, and 240 above is still too
        // near.
        var check = new JW_SPA_ArrayDistanceCheck
        {
            Owner = At(0, 0),
            GOto = new([null, At(x, y)]),
            targetDistance = 400f,
            nearestObjectIndex = 0,
            Once = true,
        };
        check.Enter();
        check.Update();
        Assert.Equal((reached ? 1 : 0, true), (check.nearestObjectIndex.Value, check.Finished));
    }

    [Fact]
    public void The_ship_comes_to_rest_on_its_circle_reports_the_flight_glides_back_and_sets_out_again()
    {
        const string Reported = "Omnix/Analytics/SPACE_TRIP/Fly_eventSended";
        PlayerPrefs.SetInt("Omnix/Analytics/SPACE_TRIP/GameStageCounter", 1);
        // The report is made once and remembered in the preferences, so an earlier flight has to
        // be forgotten first.
        PlayerPrefs.SetString(Reported, "False");
        AddCamera();
        var ship = At(0, 0);
        var steering = new JW_SPA_MoveControl { Owner = ship, CameraX = 600f, everyFrame = true, timeToMaxDelta = 0.5f, radius = 105f };
        steering.Enter();
        // 75 frames are 1.25 seconds, just too few for the report; the six that follow bring it to
        // 1.35. The test thus pins the moment down to a tenth of a second.
        Fly(75);
        Assert.Equal("False", PlayerPrefs.GetString(Reported));
        Fly(6);
        Assert.Equal("True", PlayerPrefs.GetString(Reported));
        Assert.Contains(EngineConsole.Recent, line => line.Text == "1_game 10");
        Assert.Equal(105, ship.Transform.Position.x, 4f);

        // The way back takes the 0.5 seconds of the ramp, which is 30 frames, and three more let
        // the action finish.
        steering.moveBack = true;
        Fly(33);
        Assert.True(steering.Finished);
        Assert.Equal(0, ship.Transform.Position.x, 0.1f);

        // The next flight may go the other way, and also begins slowly.
        steering.moveBack = false;
        steering.CameraX = -600f;
        Fly(4);
        // After four frames the ship has covered a tenth of its radius of 105. A ramp left over
        // from the flight before would have thrown it out much further.
        Assert.Equal(-10.5f, ship.Transform.Position.x, 0.1f);

        void Fly(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                Host.Step();
                steering.Update();
            }
        }
    }

    [Fact]
    public void A_flight_that_goes_on_in_another_state_is_reported_too()
    {
        PlayerPrefs.SetInt("Omnix/Analytics/SPACE_TRIP/GameStageCounter", 1);
        PlayerPrefs.SetString("Omnix/Analytics/SPACE_TRIP/Fly_eventSended", "False");
        AddCamera();
        Globals.Set("ramp", 0f);
        // Both states use this one variable as their start time. The second action can therefore
        // go on counting where the first one stopped. One second in Fly and 0.4 in Coast are
        // enough for the report together, but neither would be alone.
        var ramp = Globals.Find<float>("ramp")!;
        var ship = At(0, 0);
        ship.AddComponent<StateMachine>().Graph = new Graph().State("Fly", _ => Steer()).On("COAST", "Coast").State("Coast", _ => Steer());
        Host.StepSeconds(1);
        StateMachine.Send(ship, "COAST");
        Host.StepSeconds(0.4f);
        Assert.Contains(EngineConsole.Recent, line => line.Text == "1_game 10");

        JW_SPA_MoveControl Steer() => new() { CameraX = 600f, everyFrame = true, timeToMaxDelta = 0.5f, startTime = ramp };
    }

    [Fact]
    public void The_ship_follows_the_finger_at_its_own_depth_without_written_places()
    {
        var camera = AddCamera();
        InputMT.GetMouseButton();
        // The pointer works in screen places, so the point above the ship is converted first.
        Host.Pointer.Press(camera.WorldToScreen(new(0, 300, 0)));
        var ship = At(0, 0);
        ship.Transform.Position = new(0, 0, 30);
        var steering = new JW_SPA_MoveControl { Owner = ship, everyFrame = true };
        steering.Enter();
        for (var frame = 0; frame < 10; frame++)
        {
            Host.Step();
            steering.Update();
        }
        // The finger is 300 away, but the ship stops at 100, the radius it uses when none is
        // given. It moves towards the finger in x and y only and keeps its depth of 30.
        Assert.Equal(0, Vector3.Distance(ship.Transform.Position, new(0, 100, 30)), 1f);
    }

    [Theory]
    [InlineData(typeof(JW_SPA_MoveControl))]
    [InlineData(typeof(JW_SPA_CometMove))]
    public void A_flight_whose_seconds_are_written_in_the_action_glides_back_each_time(Type kind)
    {
        AddCamera();
        var ship = At(0, 0);
        var steering = (SteeringAction)Activator.CreateInstance(kind)!;
        steering.Owner = ship;
        steering.everyFrame = true;
        steering.timeToMaxDelta = 0.5f;
        // The start time equals the whole ramp, as if the ship had steered fully before. Gliding
        // back uses this time up, so Enter must restore the written value, or the second flight
        // would have nothing left to glide with.
        steering.startTime = 0.5f;
        steering.moveBack = true;
        for (var flight = 0; flight < 2; flight++)
        {
            ship.Transform.Position = new(100, 0);
            steering.Enter();
            Host.Step();
            steering.Update();
            // The first update may move the ship only a little. Staying at 100 or being at 0 at
            // once would both be wrong.
            Assert.InRange(ship.Transform.Position.x, 90, 99);
            for (var i = 0; i < 40; i++) steering.Update();
            Assert.Equal(0, ship.Transform.Position.x, 0.1f);
            steering.Exit();
        }
    }

    [Fact]
    public void The_child_steers_at_once_even_if_an_earlier_state_still_levels_the_ship()
    {
        var ship = At(0, 0);
        // The steering action starts with a full second on its clock, like the levelling one
        // before it.
        var steer = new JW_SPA_AngleControl { startTime = 1f, move = true, speed = 0.5f, maxAngle = 90f, direction = Vector3.Right };
        ship.AddComponent<StateMachine>().Graph = new Graph()
            .State("Level", _ => new JW_SPA_AngleControl { startTime = 1f }).On("STEER", "Steer")
            .State("Steer", _ => steer);
        Host.StepSeconds(0.1f);
        StateMachine.Send(ship, "STEER");
        // Levelling would go on for another 0.9 seconds. The ship must nevertheless reach its
        // greatest angle of 90 within 0.3, so the new state may not wait for the old one.
        Host.StepSeconds(0.3f);
        Assert.Equal(90, ship.Transform.EulerAngles.z, 0.5f);
    }

    [Fact]
    public void The_ship_is_level_again_after_the_child_has_steered_even_if_the_graph_counts_no_seconds()
    {
        var ship = At(0, 0);
        var lean = new JW_SPA_AngleControl { Owner = ship, direction = Vector3.Right, move = true };
        lean.Enter();
        Fly(0.3f);
        Assert.NotEqual(0, ship.Transform.EulerAngles.z);
        // The same action goes on without a new Enter. No start time is given, so it has to count
        // the second of levelling by itself.
        lean.move = false;
        Fly(1.1f);
        Assert.Equal(0, ship.Transform.EulerAngles.z, 0.1f);

        void Fly(float seconds)
        {
            // The frame time is added after the body, when the host has stepped, so it is that of
            // the frame just updated.
            for (var time = 0f; time < seconds; time += Time.Delta)
            {
                Host.Step();
                lean.Update();
            }
        }
    }

    [Theory, InlineData(false, 0), InlineData(true, 348)]
    public void The_ship_leans_fully_only_once_and_is_levelled_at_each_visit_of_a_state(bool leansFully, float firstAngle)
    {
        var ship = At(0, 0);
        var turn = new JW_SPA_AngleControl { Owner = ship, direction = Vector3.Right, defaultRotationenable = leansFully };
        // The same action is entered twice. A full lean ends at 348, which is 12 degrees to the
        // right, but only on the first visit. On the second, the ship is levelled from its 5
        // degrees as if the lean had never been asked for.
        foreach (var angle in new[] { firstAngle, 0 })
        {
            ship.Transform.Rotation = Quaternion.Euler(0, 0, 5);
            turn.Enter();
            // 70 frames are a little more than a second, enough for the turn to end.
            for (var frame = 0; frame < 70; frame++)
            {
                Host.Step();
                turn.Update();
            }
            Assert.Equal(angle, ship.Transform.EulerAngles.z, 0.1f);
        }
    }

    [Fact]
    public void A_planet_that_falls_behind_gives_way_to_one_ahead_even_with_a_small_pool()
    {
        AddCamera().Size = 600;
        // The first two planets fill the two places in flight, and the third waits far outside.
        // With a pool this small, it is the only one that can take over.
        SceneObject behind = At(-1300, 0), near = At(0, 300), waiting = At(9000, 0);
        var space = new JW_SPA_Paralax
        {
            posibleObj = new([At(0, 0), At(0, 0), At(9000, 0)]),
            minViewerObj = 2,
            maxViewerObj = 2,
            creationDistance = 1.5f,
            posibleEffects = new([behind, near, waiting]),
            planetCount = 2,
            activePlanetsGO = new([]),
            distance = 1.5f,
            angleToPlanetCreation = 0f,
            startTime = 0.5f,
            minPlanetSpeed = 10f,
            maxPlanetSpeed = 10f,
        };
        space.Enter();

        // Before the child has steered there is no "ahead", and no planet may land on the ship.
        space.Update();
        Assert.Equal(9000, waiting.Transform.Position.x);

        space.direction = Vector3.Right;
        // With a size of 600 this window shows 1400 to each side, so the planet at -1300 is still
        // in view.
        Host.Resize(1680, 720);
        space.Update();
        // In the wider window, the planet has not fallen behind yet.
        Assert.Equal(9000, waiting.Transform.Position.x);

        // Now only 800 are shown to each side. One and a half times that is 1200, and the planet
        // at -1300 has fallen behind.
        Host.Resize(1024, 768);
        space.Update();
        // The new planet takes the entry of the old one, so the order of the others does not
        // change. It arrives beyond the edge at 800 and does not pop up in view.
        Assert.Equal([waiting, near], space.activePlanetsGO.Items);
        Assert.InRange(waiting.Transform.Position.x, 1075, 1255);
        Assert.Equal(-10, near.Transform.Position.x);
    }

    [Fact]
    public void Another_planet_comes_for_one_that_the_graph_destroys()
    {
        AddCamera().Size = 600;
        SceneObject emptied = At(0, 0), next = At(9000, 0);
        var space = FlightPast(emptied, next);
        EngineObject.Destroy(emptied);
        // The planet is gone after this frame, and its entry in flight has to be filled although
        // there is nothing left to measure.
        Host.Step();
        space.Update();
        Assert.InRange(next.Transform.Position.x, 1200, 1600);
    }

    [Fact]
    public void The_foods_on_a_planet_in_flight_look_at_the_finger_also_if_they_are_shown_later()
    {
        AddCamera().Size = 600;
        SceneObject behind = At(-3000, 0), next = At(9000, 0);
        Looker left = Below(behind).AddComponent<Looker>(), come = Below(next).AddComponent<Looker>();
        // The next planet is hidden and its foods do not look yet. Taking it into flight must
        // switch them on all the same, while those on the planet left behind are switched off.
        come.Enabled = false;
        next.SetActive(false);
        var space = FlightPast(behind, next);
        space.Update();
        Assert.Equal((false, true), (left.Enabled, come.Enabled));
    }

    [Fact]
    public void The_planets_in_flight_stay_when_the_child_sets_out_again()
    {
        AddCamera().Size = 600;
        SceneObject behind = At(-3000, 0), next = At(9000, 0);
        var space = FlightPast(behind, next);
        space.Update();
        var place = next.Transform.Position;
        Assert.InRange(place.x, 1200, 1600);

        // A second Enter must keep the planets in flight. The planet may only drift on by the 18
        // of one update; a fresh start would have placed it anew.
        space.Enter();
        space.Update();
        Assert.Equal(place.x - 18, next.Transform.Position.x, 0.1f);
    }

    /// <summary>One of the two planets is in flight, and the other one comes after it.</summary>
    private JW_SPA_Paralax FlightPast(SceneObject planet, SceneObject next)
    {
        // Only one planet flies at a time, so the first effect is in flight and the second waits.
        // Enter is called here, and the caller then updates. As the ship flies to the right, what
        // comes next appears at a greater x.
        var space = new JW_SPA_Paralax
        {
            posibleObj = new([At(1300, 0)]),
            posibleEffects = new([planet, next]),
            planetCount = 1,
            direction = Vector3.Right,
            minParalaxSpeed = 200f,
            maxParalaxSpeed = 200f,
        };
        space.Enter();
        return space;
    }
}
