/*
 * Checks the actions of the helicopter game: drawing numbers, searching for food groups, steering,
 * leaning, zooming, and flying food or scenery about. Most tests place objects with At and hand an
 * action to Run, which enters it and updates it frame by frame. Others write a small graph as
 * text, load it as an asset and let a StateMachine run it, which also covers how actions are named
 * and filled in from text. Tests that touch the screen need a camera first, because it turns world
 * points into pointer positions.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;
using Orsen.HelicopterGame.Core.Movement;
using Orsen.HelicopterGame.Utils;

namespace JollyDish.Tests.Games;

public sealed class HelicopterTests : GameTest
{
    // The pointer follows the mouse only from its first use on.
    public HelicopterTests() => InputMT.GetMouseButton();

    /// <summary>
    /// The name matters only where a graph finds the object by its path, such as /Food, so the
    /// other tests leave it out.
    /// </summary>
    private static SceneObject At(float x, float y, string name = "Thing") => new(name) { Transform = { Position = new(x, y) } };

    /// <summary>
    /// Turns an angle counted from 0 to 360 into a signed one, so a lean to the right reads as -18
    /// and not as 342.
    /// </summary>
    private static float Tilt(SceneObject thing) => Mathf.DeltaAngle(0, thing.Transform.EulerAngles.z);

    /// <summary>
    /// Steps the Host before each Update, so that the action sees the time and the input of the new
    /// frame. Returns the number of updates made: fewer than frames means that the action has
    /// finished, and 0 that it did so in Enter. Exit is not called, so a test can read the action
    /// afterwards or run it again.
    /// </summary>
    private int Run(MachineAction action, int frames)
    {
        action.Prepare();
        action.Enter();
        var frame = 0;
        while (frame < frames && !action.Finished)
        {
            Host.Step();
            action.Update();
            frame++;
        }
        return frame;
    }

    /// <summary>Which of the events A and B the action sends.</summary>
    private string Outcome(string action)
    {
        // Both events lead to a state of the same name, so the active state after one frame tells
        // which was sent. If neither was, the answer is Ask, which matches no expected outcome.
        Author("resources/Check.graph.yaml", $"states: {{ Ask: {{ do: [ {action} ], on: {{ A: A, B: B }} }}, A: {{}}, B: {{}} }}");
        var machine = new SceneObject("Machine").AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Check");
        Host.Step();
        return machine.ActiveState;
    }

    [Theory]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(10)]
    public void Three_different_numbers_come_five_times_each_on_every_visit(int most)
    {
        // Both lists are kept between visits and grow, so each visit is read from their ends. With
        // a MaxValue of 4 the asked numbers can only be 1, 2 and 3, as they must be different and
        // below it.
        var draw = new XJ_HELI_GenerateValues { MaxValue = most, SaveNumsArray = new([]), TrueNumsArray = new([]) };
        for (var visit = 0; visit < 20; visit++)
        {
            draw.Enter();
            // A visit appends the three asked numbers and then the sizes of twenty groups; every fourth of these may be any.
            var asked = draw.TrueNumsArray.Items[^3..];
            var sizes = draw.SaveNumsArray.Items[^20..];
            // Three numbers and twenty sizes make 23 entries for each visit, so 46 after the
            // second. A list that was cleared on Enter would fail here.
            Assert.Equal(23 * (visit + 1), draw.SaveNumsArray.Items.Count);
            Assert.Equal(3, asked.Distinct().Count(number => number >= 1 && number < most));
            // The twenty sizes fall into five fours, and the first three of each are the asked
            // numbers in any order. For 1, 2 and 3, a four could be 2, 1, 3 and then anything from
            // 1 to 4.
            Assert.All(sizes.Chunk(4), four => Assert.Equal(asked.Order(), four[..3].Order()));
            Assert.All(sizes, size => Assert.InRange(size, 1, most));
        }
    }

    /// <summary>
    /// Both objects lie at the same place in each row and nothing but the name of the group
    /// changes, so the answer has to come from the names.
    /// </summary>
    [Theory]
    [InlineData("BrevnoFoodGroup", "A")]
    [InlineData("GreySharkFoodGroup", "A")]
    [InlineData("SharFoodGroup", "B")]
    [InlineData("CaveFoodGroup", "B")]
    public void A_food_does_not_sit_on_its_own_colour(string group, string outcome)
    {
        At(0, 0, "ORANGE");
        At(0, 0, group);
        Assert.Equal(outcome, Outcome($"XJ_HELI_CheckForFoodColor: {{ foodGO: /ORANGE, foodGroup: /{group}, OK: A, NotOK: B }}"));
    }

    /// <summary>
    /// The group lies at (300, 400), which is 500 from the machine at the origin. A reach of
    /// exactly 500 still counts and 499 does not. Its size is the number of its children, here one,
    /// so asking for 2 fails at any distance.
    /// </summary>
    [Theory]
    [InlineData(1, 500, "A")]
    [InlineData(1, 499, "B")]
    [InlineData(2, 500, "B")]
    public void A_group_is_found_by_its_size_and_distance(int number, int reach, string outcome)
    {
        Child(At(300, 400, "Group"), "Food");
        Assert.Equal(outcome, Outcome(
            $"XJ_HELI_FindNearest: {{ sceneObject: self, target: /Group, trueNum: {number}, maxDistance: {reach}, Found: A, Next: B }}"));
    }

    /// <summary>
    /// Seen from x = 100 the groups are 800, 300 and 600 away. The nearest comes second, so a later
    /// group that is farther must not replace it. The target vector is three times the offset of
    /// -300, and the three steps together write one line to the console.
    /// </summary>
    [Fact]
    public void A_search_ends_pointing_at_the_nearest_group()
    {
        var logged = new List<string>();
        EngineConsole.Written += line => logged.Add(line.Text);
        var search = new XJ_HELI_FindNearest { sceneObject = At(100, 0), currentTarget = Vector3.Zero };
        foreach (var (i, x) in new[] { 900, -200, 700 }.Index())
        {
            search.index = i;
            search.target = At(x, 0);
            search.Enter();
        }
        Assert.Equal((300, new Vector3(-900, 0)), (search.MinDistance.Value, search.currentTarget.Value));
        Assert.EndsWith(" 300", Assert.Single(logged));
    }

    /// <summary>
    /// The first group has a child and so another number than the two empty ones; it is passed over
    /// although it is at distance 0. The index 0 must still reset the search. If it did not, the
    /// 200 of the first round would beat the true 1000 of the second.
    /// </summary>
    [Fact]
    public void Each_search_begins_anew_also_when_its_first_group_has_another_number()
    {
        SceneObject[] groups = [At(0, 0), At(200, 0), At(1500, 0)];
        Child(groups[0], "Food");
        var search = new XJ_HELI_FindNearest { sceneObject = At(0, 0), currentTarget = Vector3.Zero };
        foreach (var (x, nearest) in new[] { (0, 200), (2500, 1000) })
        {
            search.sceneObject.Value!.Transform.Position = new(x, 0);
            foreach (var (i, group) in groups.Index())
            {
                search.index = i;
                search.target = group;
                search.Enter();
            }
            Assert.Equal(nearest, search.MinDistance.Value);
        }
    }

    [Fact]
    public void A_tap_is_flown_to_within_the_band_and_the_top_speed_comes_back()
    {
        var camera = AddCamera();
        // The size has to be set before the point is converted, because the same world point falls
        // on another pixel when the view changes.
        camera.Size = 768;
        Host.Tap(camera.WorldToScreen(new(1000, -600)));
        var helicopter = At(0, 100);
        var flight = new YJ_HelicopterMovementAction
        {
            Owner = helicopter,
            movementSpeed = 900f,
            timeToMaxDelta = 0.05f,
            minY = 100f,
            maxY = 500f,
            goByTap = true,
        };
        // The tap lies at y = -600, far below the band, so the flight ends at minY = 100 while x
        // still goes to about 1000. The speed changes on the way and must be back at 900 when the
        // action finishes.
        Run(flight, 600);
        Assert.True(flight.Finished);
        Assert.InRange(helicopter.Transform.Position.x, 995, 1005);
        Assert.Equal((100, 900), (helicopter.Transform.Position.y, flight.movementSpeed.Value));

        // Without goByTap the old tap no longer counts, and as no finger is down, the helicopter
        // must stay exactly where it is.
        flight.goByTap = false;
        var before = helicopter.Transform.Position;
        flight.Enter();
        flight.Update();
        Assert.Equal(before, helicopter.Transform.Position);
    }

    /// <summary>
    /// The helicopter carries the machine itself, so both actions work on their owner.
    /// SteerHelicopter gets no values at all and has to reach the finger within a second with what
    /// it brings along.
    /// </summary>
    [Fact]
    public void The_helicopter_waits_for_a_finger_and_then_follows_it()
    {
        var finger = AddCamera().WorldToScreen(new(300, 200));
        var helicopter = At(0, 0);
        Author("resources/Steer.graph.yaml", """
            states:
              Wait: { do: [ WaitForFinger: { finishEvent: PRESSED } ], on: { PRESSED: Steer } }
              Steer: { do: [ SteerHelicopter: {} ] }
            """);
        helicopter.AddComponent<StateMachine>().Graph = Assets.Load<Graph>("Steer");
        Host.StepSeconds(0.5f);
        Assert.Equal(Vector3.Zero, helicopter.Transform.Position);
        Host.Pointer.Press(finger);
        Host.StepSeconds(1);
        Assert.InRange(Vector2.Distance(helicopter.Transform.Position, new(300, 200)), 0, 1);
    }

    /// <summary>
    /// The tap is to the right, which means a negative lean, so the limit of -28 applies and not
    /// 14. A level direction does not use it up: -18 is about 0.64 of it.
    /// </summary>
    [Fact]
    public void A_tap_level_to_the_right_leans_by_its_share_of_the_limit()
    {
        Host.Tap(AddCamera().WorldToScreen(Vector3.Zero));
        var helicopter = At(-1000, 0);
        Run(new YJ_HelicopterRotateAction
        {
            Owner = helicopter,
            minRotationValue = -28f,
            maxRotationValue = 14f,
            rotationSpeed = 60f,
            goByTap = true,
        }, 60);
        Assert.Equal(-18, Tilt(helicopter), 0.1f);
    }

    /// <summary>
    /// The finger is held down, which would start a zoom if movementCameraSize were given. Without
    /// it, the size must not change at all.
    /// </summary>
    [Fact]
    public void The_view_keeps_its_size_without_written_sizes()
    {
        var camera = AddCamera();
        var size = camera.Size;
        Host.Pointer.Press(new(500, 400));
        Run(new YJ_LerpCameraSizeAction(), 3);
        Assert.Equal(size, camera.Size);
    }

    /// <summary>
    /// The window changes between Enter and Update, so a size remembered on Enter would be out of
    /// date. The expected value is read from the GameCamera after the resize.
    /// </summary>
    [Fact]
    public void A_view_without_written_sizes_fits_a_window_that_becomes_wider()
    {
        var camera = AddCamera();
        var whole = camera.SceneObject.AddComponent<GameCamera>();
        var zoom = new YJ_LerpCameraSizeAction();
        zoom.Enter();
        Host.Resize(1792, 768);
        zoom.Update();
        Assert.Equal(whole.WholeSize, camera.Size);
    }

    /// <summary>
    /// The finger is first to the right and below, which gives a lean to the right. Then the
    /// helicopter is put straight above it, and the lean must go although the finger is still 300
    /// away, since only the sideways distance counts.
    /// </summary>
    [Fact]
    public void A_helicopter_that_hovers_over_the_finger_is_level()
    {
        Host.Pointer.Press(AddCamera().WorldToScreen(new(0, -300)));
        Host.Step();
        var helicopter = At(-500, 0);
        var lean = new YJ_HelicopterRotateAction { Owner = helicopter, goByTap = true };
        Run(lean, 60);
        Assert.InRange(Tilt(helicopter), -20, -15);
        helicopter.Transform.Position = Vector3.Zero;
        Run(lean, 60);
        Assert.Equal(0, Tilt(helicopter), 0.01f);
    }

    /// <summary>
    /// At 100 a second the view has grown by about 50 when the state is left. The action in Wait
    /// starts from this half-zoomed view and must still return to the size from before the zoom,
    /// not to the one it finds.
    /// </summary>
    [Fact]
    public void A_zoomed_view_returns_to_its_own_size_also_after_the_state_was_left_halfway()
    {
        var camera = AddCamera();
        var size = camera.Size;
        Author("resources/Zoom.graph.yaml", $$"""
            states:
              Fly: { do: [ ZoomWhileHeld: { movementCameraSize: {{size + 100}}, lerpSpeed: 100 } ], on: { STOPPED: Wait } }
              Wait: { do: [ ZoomWhileHeld: { movementCameraSize: {{size + 100}}, lerpSpeed: 100 } ] }
            """);
        var machine = new SceneObject("Machine").AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Zoom");
        Host.Pointer.Press(new(500, 400));
        Host.StepSeconds(0.5f);
        Assert.InRange(camera.Size, size + 40, size + 60);
        machine.RaiseEvent("STOPPED");
        Host.Pointer.Release();
        Host.StepSeconds(0.5f);
        Assert.Equal(size, camera.Size);
    }

    /// <summary>
    /// With byTime the full 100 is reached within two frames and without a finger. The second
    /// action is a new one that enters at the larger size, so the size to return to cannot come
    /// from its own Enter.
    /// </summary>
    [Fact]
    public void A_view_that_was_zoomed_by_time_returns_to_its_own_size()
    {
        var camera = AddCamera();
        var size = camera.Size;
        Run(new YJ_LerpCameraSizeAction { movementCameraSize = size + 100, byTime = true }, 2);
        Assert.Equal(size + 100, camera.Size);
        Run(new YJ_LerpCameraSizeAction { lerpSpeed = 100f }, 60);
        Assert.Equal(size, camera.Size);
    }

    /// <summary>
    /// The lean starts at -20, outside the limits of -14 and 14. They must not hold it there or
    /// stop it at -14 on its way back to 0.
    /// </summary>
    [Fact]
    public void A_helicopter_that_leans_beyond_the_limits_can_be_levelled()
    {
        var helicopter = At(0, 0);
        helicopter.Transform.Rotation = Quaternion.Euler(0, 0, -20);
        Run(new YJ_HelicopterRotateAction { Owner = helicopter, minRotationValue = -14f, maxRotationValue = 14f, DoRotate = true }, 60);
        Assert.Equal(0, Tilt(helicopter), 0.01f);
    }

    /// <summary>
    /// Neither limits nor a speed are given, so the action has to use values of its own. The range
    /// is wide because only a clear lean to the right matters.
    /// </summary>
    [Fact]
    public void The_helicopter_leans_without_limits_of_its_own()
    {
        Host.Tap(AddCamera().WorldToScreen(Vector3.Zero));
        var helicopter = At(-1000, 0);
        Run(new YJ_HelicopterRotateAction { Owner = helicopter, goByTap = true }, 60);
        Assert.InRange(Tilt(helicopter), -20, -5);
    }

    /// <summary>
    /// The lean is checked first, while the helicopter is still at the origin, and must stop at the
    /// lower limit of -25. The flight then ends 320 to the right of the group's middle and 500
    /// above it: 1000 + 320 and -300 + 500.
    /// </summary>
    [Fact]
    public void The_automatic_flight_ends_above_and_right_of_the_group_and_its_lean_is_clamped()
    {
        var helicopter = At(0, 0);
        var group = At(1000, -300);
        group.AddComponent<BoxCollider>().Size = new(400, 100, 1);
        Run(new XJ_HELI_AutoRotation { Owner = helicopter, currentFoodGroup = group, minRotationValue = -25f, rotationSpeed = 100f }, 30);
        Assert.Equal(-25, Tilt(helicopter), 0.01f);
        Run(new XJ_HELI_AutoMovement { Owner = helicopter, currentFoodGroup = group, movementSpeed = 900f, maxY = 500f }, 600);
        Assert.InRange(Vector2.Distance(helicopter.Transform.Position, new(1320, 200)), 0, 10);
    }

    /// <summary>
    /// The group is so far away that the flight is still under way after 60 frames. The speed
    /// variable is read in the middle of it, so the action must not use it to keep its current
    /// speed.
    /// </summary>
    [Fact]
    public void A_written_speed_is_the_same_for_each_flight()
    {
        var flight = new XJ_HELI_AutoMovement { Owner = At(0, 0), currentFoodGroup = At(5000, 0), movementSpeed = 900f };
        Run(flight, 60);
        Assert.Equal(900, flight.movementSpeed.Value);
    }

    /// <summary>
    /// The group is changed through the shared variable without a new Enter. The first group has no
    /// box, so the width of the second has to be measured when it takes over, or the end point
    /// would not be at 1320.
    /// </summary>
    [Fact]
    public void The_automatic_flight_turns_to_another_group_and_its_width()
    {
        var helicopter = At(0, 0);
        var wide = At(1000, -300);
        wide.AddComponent<BoxCollider>().Size = new(400, 100, 1);
        Var<SceneObject?> group = new(At(-1000, -300));
        var flight = new XJ_HELI_AutoMovement { Owner = helicopter, currentFoodGroup = group, movementSpeed = 900f };
        Run(flight, 30);
        group.Value = wide;
        // The action is not in a machine, so the condition updates it once a frame and then asks
        // whether it has finished.
        Host.StepUntil(() =>
        {
            flight.Update();
            return flight.Finished;
        });
        Assert.InRange(Vector2.Distance(helicopter.Transform.Position, new(1320, 200)), 0, 10);
    }

    /// <summary>
    /// The state is left after 5 frames, far from the end, so the food must fly on without the
    /// action being updated. It ends at (722, 798), the point at 0.95 of the curve, and not on the
    /// ring itself.
    /// </summary>
    [Fact]
    public void A_food_that_has_taken_off_arrives_even_when_the_state_is_left()
    {
        var food = At(0, 0, "Food");
        At(800, 800, "Ring");
        Author("resources/Lift.graph.yaml", """
            states:
              Lift:
                do: [ XJ_HELI_BezierMove: { currentFood: /Food, targetPoint: /Ring, speed: 2000 } ]
                on: { LEAVE: Rest }
              Rest: {}
            """);
        var machine = new SceneObject("Machine").AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Lift");
        Host.Step(5);
        machine.RaiseEvent("LEAVE");
        Host.Step(100);
        Assert.InRange(Vector2.Distance(food.Transform.Position, new(722, 798)), 0, 0.1f);
    }

    /// <summary>
    /// The food follows a quadratic curve from (0, 0) to (800, 800), bent towards (0, 800). With 4
    /// points the last is at 0.75 of the way: x = 0.5625 * 800 = 450 and y = 450 + 0.375 * 800 =
    /// 750. With 1 point it stays at the start. The count from Run shows at least one frame for
    /// each point and an end before the limit.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(4, 450, 750)]
    public void A_food_flies_to_the_last_point_before_its_target(int points, float x, float y)
    {
        var food = At(0, 0);
        var flight =
            new XJ_HELI_BezierMove { Owner = food, currentFood = food, targetPoint = At(800, 800), curveSize = points, speed = 2000f };
        Assert.InRange(Run(flight, 100), points, 99);
        Assert.InRange(Vector2.Distance(food.Transform.Position, new(x, y)), 0, 0.1f);
    }

    /// <summary>
    /// When the eye goes to 1000, the left item falls behind and jumps from -3000 to 4000. That is
    /// 7000, twice the width of the box, while the right item stays. Flying the other way does the
    /// same in mirror image.
    /// </summary>
    [Theory]
    [InlineData(1000, 4000, 3000)]
    [InlineData(-1000, -3000, -4000)]
    public void Scenery_left_behind_comes_again_ahead(float flown, float left, float right)
    {
        var holder = At(0, 0);
        var eye = At(0, 0);
        Transform[] items = [Child(holder, "Left").Transform, Child(holder, "Right").Transform];
        items[0].Position = new(-3000, 0);
        items[1].Position = new(3000, 0);
        eye.AddComponent<BoxCollider>().Size = new(3500, 1, 1);
        eye.AddComponent<XJ_HELI_CHECKTRIGGER>(trigger =>
        {
            trigger.GoHolder = holder;
            trigger.GoCamera = eye;
        });
        // The trigger runs for two frames with the eye at rest, so both items are seen to stay in
        // place until the eye moves.
        Host.Step(2);
        eye.Transform.Position = new(flown, 0);
        Host.Step(2);
        Assert.Equal([left, right], items.Select(item => item.Position.x));
    }
}
