/*
 * Checks the actions and components of the petrol station game one at a time, on small scenes that
 * each test builds by hand. Some tests call Enter, Update and Exit on an action themselves, while
 * others let a StateMachine with a tiny graph run it as the Host steps its frames. An action
 * driven by hand needs Enter first and then its own Update after each frame, unless the work goes
 * on by itself once entered. Results are read from the transforms, line points, width curves and
 * variables that the action has changed.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Pipes;

namespace JollyDish.Tests.Games;

public sealed class GasStationTests : GameTest
{
    /// <summary>
    /// The seat is 2 times as wide as the food (200 / 100) and 3 times as high (150 / 50). The
    /// smaller factor, 2, goes to all three axes, since 3 would make the food 300 wide and push it
    /// out at the sides.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_driver_fits_the_tighter_side_of_the_seat(bool areAppearing)
    {
        var food = new SceneObject("Food");
        var seat = new SceneObject("Seat");
        food.AddComponent<BoxCollider>().Size = new(100, 50, 1);
        seat.AddComponent<BoxCollider2D>().Size = new(200, 150);
        // Appear is entered on both things before the fit is worked out, so the sizes have to be
        // right even while the things are still appearing. The second that follows gives the
        // appearing time to end, and it must not overwrite the fitted scale.
        if (areAppearing)
            foreach (var thing in new[] { food, seat }) new Appear { target = thing }.Enter();
        new XJ_GAS_FoodDriverScale { currentFood = food, currentPlace = seat }.Enter();
        Host.StepSeconds(1);
        Assert.Equal(new Vector3(2, 2, 2), food.Transform.LocalScale);
    }

    /// <summary>
    /// With the vehicle mirrored to x = -1, a world scale of 1 means that the driver's local x has
    /// to end at -1. Both actions write to the same transform, so the test enters them in either
    /// order and expects the same result.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_driver_who_is_still_appearing_keeps_his_direction_when_the_vehicle_is_mirrored(bool appearsFirst)
    {
        var vehicle = new SceneObject("Vehicle");
        var driver = Child(vehicle, "Driver");
        MachineAction[] actions = [new QY_GSS_FoodRotationControllerPM { plane = vehicle, food = driver }, new Appear { target = driver }];
        if (appearsFirst) Array.Reverse(actions);
        foreach (var action in actions) action.Enter();
        vehicle.Transform.LocalScale = new(-1, 1, 1);
        Host.StepSeconds(1);
        Assert.Equal(1, driver.Transform.WorldScale.x);
    }

    /// <summary>
    /// The followers have to take the vehicle's place from the current frame, not from the one
    /// before. A follower one frame late would be 100 behind in x, and a late driver would show a
    /// scale of -1.
    /// </summary>
    [Fact]
    public void The_shadow_the_hose_and_the_driver_keep_up_with_the_vehicle_in_every_frame()
    {
        var vehicle = new SceneObject("Vehicle");
        var driver = Child(vehicle, "Driver");
        var shadow = new SceneObject("Shadow");
        var hose = new SceneObject("Hose").AddComponent<LineRenderer>();
        new QY_GSS_FoodRotationControllerPM { plane = vehicle, food = driver }.Enter();
        Start(shadow, new QY_GAS_MoveCam { target = vehicle, go = shadow });
        Start(hose.SceneObject, new XJ_GAS_BezierHose { HoseBase = new SceneObject("Base"), HoseEnd = vehicle });
        // These frames let both graphs enter their state while the vehicle still stands, so that
        // the followers are already running when Driving is added.
        Host.Step(2);

        // What was added last moves last in each frame.
        vehicle.AddComponent<Driving>();
        Host.Step(2);
        // The expected x is read from the vehicle itself, so the check does not depend on how many
        // updates Driving has had.
        var x = vehicle.Transform.Position.x;
        Assert.Equal((x, x, 1), (shadow.Transform.Position.x, hose.Points[^1].x, driver.Transform.WorldScale.x));
    }

    /// <summary>
    /// At half scale the outline measures 50 by 25, which goes 4 times into the seat's width and 6
    /// times into its height. The smaller number becomes the local scale itself and is not
    /// multiplied by the 0.5 that was there. A hidden food must be measured just the same, and the
    /// result is ready right after Enter.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_small_driver_with_an_outline_fits_too(bool isShown)
    {
        var food = new SceneObject("Food");
        var seat = new SceneObject("Seat");
        food.AddComponent<PolygonCollider2D>().Points = [new(0, 0), new(100, 0), new(100, 50), new(0, 50)];
        food.Transform.LocalScale = new(0.5f, 0.5f, 1);
        food.SetActive(isShown);
        seat.AddComponent<BoxCollider2D>().Size = new(200, 150);
        new XJ_GAS_FoodDriverScale { currentFood = food, currentPlace = seat }.Enter();
        // The food's own scale counts twice.
        Assert.Equal(4, food.Transform.LocalScale.x);
    }

    /// <summary>
    /// The value 4 stands at the first two places of compareTo, whose times are 1 and 2. The later
    /// match wins, so the result is 2.
    /// </summary>
    [Fact]
    public void The_last_matching_number_gives_the_time()
    {
        var lookup = new QY_GAS_CheckName { stringVariable = 4, compareTo = new([4, 4, 5]), time = new([1f, 2f, 3f]), result = 0f };
        lookup.Enter();
        Assert.Equal(2, lookup.result.Value);
    }

    /// <summary>
    /// With waitEnd set, the action stays unfinished after Enter and so holds its state open. The
    /// sound comes back through Exit, so whoever enters the action must also leave it.
    /// </summary>
    [Fact]
    public void A_sound_is_muted_only_while_the_state_lasts()
    {
        var source = new SceneObject("Music").AddComponent<AudioSource>();
        var action = new QY_GSS_MuteMainSound { soundGO = source.SceneObject, mute = true, waitEnd = true };
        action.Enter();
        Assert.True(source.Mute && !action.Finished);
        action.Exit();
        Assert.False(source.Mute);
    }

    [Fact]
    public void Every_letter_fits_its_room()
    {
        // Strokes may reach 300 to each side and 250 up and down, half of the room. The 65 added
        // in the check below is half the pipe width, 40, and 25 more for the rim.
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>(made =>
        {
            made.height = 500;
            made.room = new(600, 500);
            made.width = 80;
        });
        foreach (var letter in LetterStrokes.Known)
        {
            figure.Show(letter);
            var glass = figure.GetComponent<MeshRenderer>()!.Bounds;
            // Takes the farther of two opposite sides on each axis, so that one comparison covers
            // both. With a glass from -310 to 290 in x, reach.x is 310.
            var reach = Vector2.Max((Vector2)glass.Max, -(Vector2)glass.Min);
            // The room is for the middle of the strokes; beyond it lie half a pipe and its rim.
            Assert.True(reach.x < 300 + 65 && reach.y < 250 + 65, $"{letter} reaches {reach}");
        }
    }

    /// <summary>
    /// The expected share is the filled length of all strokes over their whole length, not the
    /// number of strokes that are full. The bar starts with an x scale of 0, so whatever it shows
    /// comes from the action.
    /// </summary>
    [Fact]
    public void The_bar_shows_how_full_the_letter_is()
    {
        var figure = new SceneObject("Letter").AddComponent<PipeFigure>(made =>
        {
            made.manual = false;
            made.flowSpeed = 600;
        });
        figure.Show("I");
        figure.Pour();
        var bar = new SceneObject("Bar").Transform;
        bar.LocalScale = new(0, 1, 1);
        var action = new XJ_GAS_GetProgress { sceneObject = figure.SceneObject, greenProgressBar = bar.SceneObject, TotalLenght = 0f };
        action.Enter();
        // Nothing else runs this action, so its Update is called by hand once the frame has moved
        // the fuel on.
        for (var frame = 0; frame < 31; frame++)
        {
            Host.Step();
            action.Update();
        }
        var filled = figure.Chains.Sum(chain => chain.PipeProgress);
        Assert.Equal(filled / figure.Chains.Sum(chain => chain.TotalLength), bar.LocalScale.x, 0.01f);

        // Once the figure has no current stroke left, one more Update is needed for the action to
        // notice it, set the bar to exactly 1 and finish.
        Host.StepUntil(() => figure.Current == null);
        action.Update();
        Assert.Equal((true, 1f), (action.Finished, bar.LocalScale.x));
    }

    /// <summary>
    /// The only stroke is switched off, so its Front does not move during the second. The sparks
    /// have to be put there nevertheless, and not wait for the first fuel.
    /// </summary>
    [Fact]
    public void The_sparks_wait_at_the_beginning_of_a_letter_whose_fuel_does_not_flow_yet()
    {
        var letter = new SceneObject("Letter").AddComponent<PipeFigure>(made => made.strokes = [[new(-300, 100), new(-300, 400)]]);
        letter.Chains[0].activated = false;
        var sparks = new SceneObject("Sparks").AddComponent<Particles>();
        Start(new SceneObject("Bar"), new XJ_GAS_GetProgress { sceneObject = letter.SceneObject, partical = sparks.SceneObject });
        Host.StepSeconds(1);
        Assert.Equal(letter.Chains[0].Front, (Vector2)sparks.Transform.Position);
    }

    /// <summary>
    /// The first stroke is 100 long and the hidden one 300. If hidden strokes were left out of the
    /// sum, the wait would end as soon as the first was full, and the second would not be full yet.
    /// </summary>
    [Fact]
    public void A_letter_is_not_full_while_a_stroke_is_still_hidden()
    {
        var letter = new SceneObject("Letter").AddComponent<PipeFigure>(made =>
        {
            made.strokes = [[new(-300, 0), new(-300, 100)], [new(300, 0), new(300, 300)]];
            made.manual = false;
        });
        var second = letter.Chains[1];
        second.SceneObject.SetActive(false);
        WaitUntilFull(letter);
        Assert.True(second.IsFull);
    }

    /// <summary>
    /// A stroke without pipes has nothing that could be filled. If the action waited for it as for
    /// the others, the graph would not get to its Full state.
    /// </summary>
    [Fact]
    public void A_letter_gets_full_although_one_of_its_strokes_has_no_pipes()
    {
        var letter = new SceneObject("Letter").AddComponent<PipeFigure>(made =>
        {
            made.strokes = [[new(-300, 0), new(-300, 100)]];
            made.manual = false;
        });
        letter.Transform.AddChild("Empty").SceneObject.AddComponent<JD4_PipeSystem>();
        WaitUntilFull(letter);
        Assert.True(letter.Chains[0].IsFull);
    }

    /// <summary>
    /// The ends lie at y = 0 and y = -100. The lowest point must hang between 1 and 30 below the
    /// lower end, so a straight line fails as well as a hose that sags too far.
    /// </summary>
    [Fact]
    public void A_hose_hangs_lower_than_both_of_its_ends()
    {
        var line = new SceneObject("Hose").AddComponent<LineRenderer>();
        var nozzle = new SceneObject("Nozzle");
        nozzle.Transform.Position = new(200, -100);
        new XJ_GAS_BezierHose { Owner = line.SceneObject, HoseBase = line.SceneObject, HoseEnd = nozzle }.Enter();
        Assert.InRange(line.Points.Min(point => point.y), -130, -101);
    }

    /// <summary>
    /// The two inner keys of the shape are the bulges, told apart by their heights 0.8 and 1, while
    /// the outer keys keep both ends at 0.5. Comparing the heights along the hose shows which bulge
    /// is ahead.
    /// </summary>
    [Fact]
    public void Bulges_go_round_the_hose_in_their_order()
    {
        var line = new SceneObject("Hose").AddComponent<LineRenderer>();
        var shape = new Curve(new Key(0, 0.5f), new Key(0.05f, 0.8f), new Key(0.97f, 1), new Key(1, 0.5f));
        new QY_Hose_animation { Owner = line.SceneObject, curveLNFsm = shape, timeOneAnim = 0f }.Enter();
        // Each frame is a twentieth of the way. The first bulge comes round just after the other has set out, and falls in behind it.
        Host.Step(24);
        Assert.Equal([0.5f, 1, 0.8f, 0.5f], line.Width!.Keys.Select(key => key.Value));
        // The tolerance of 0.06 leaves room for a little more than one frame's step of 0.05.
        Assert.Equal(0.3, line.Width[1].Time, 0.06);
    }

    /// <summary>
    /// After one round, the inner keys have to be removed and not just flattened. That is why the
    /// times are compared: the two end keys alone may remain.
    /// </summary>
    [Fact]
    public void The_hose_is_empty_in_the_end()
    {
        var line = new SceneObject("Hose").AddComponent<LineRenderer>();
        var shape = new Curve(new Key(0, 0.5f), new Key(0.2f, 1), new Key(0.6f, 1), new Key(1, 0.5f));
        new QY_Hose_animation { Owner = line.SceneObject, curveLNFsm = shape, timeOneAnim = 0f, countAnim = 1 }.Enter();
        Host.Step(40);
        Assert.Equal([0, 1], line.Width!.Keys.Select(key => key.Time));
    }

    /// <summary>
    /// Without curveLNFsm the action has to bring a shape of its own, whose highest point, 1, is on
    /// the hose after 12 frames.
    /// </summary>
    [Fact]
    public void A_hose_bulges_also_without_a_curve()
    {
        var line = new SceneObject("Hose").AddComponent<LineRenderer>();
        new QY_Hose_animation { Owner = line.SceneObject, timeOneAnim = 0f }.Enter();
        Host.Step(12);
        Assert.Equal(1, line.Width!.Keys.Max(key => key.Value));
    }

    /// <summary>
    /// The start is not written, so the action takes it from the panel on Enter. Exit must put the
    /// 500 back, or the second visit would begin at about -500, where the first one ended.
    /// </summary>
    [Fact]
    public void A_glint_without_a_start_sweeps_from_where_it_lies_each_time()
    {
        var panel = new SceneObject("Panel").AddComponent<RoundRectMesh>(made => made.roundRect.gradientPosition = new(0, 500));
        var sweep = new QY_GAS_BlickControl { go = panel.SceneObject, timeBlick = 0.5f };
        for (var visit = 0; visit < 2; visit++)
        {
            sweep.Enter();
            for (var frame = 0; frame < 40; frame++) sweep.Update();
            Assert.Equal(-500, panel.roundRect.gradientPosition.y, 30f);
            sweep.Exit();
            Assert.Equal(500, panel.roundRect.gradientPosition.y);
        }
    }

    /// <summary>
    /// The points are local to a group that is moved and doubled: x = 100 + 2 * 0 = 100 for the
    /// first and 100 + 2 * 100 = 300 for the last, both at y = 50. The thing is at the first point
    /// right after Enter, and its z is -1 throughout.
    /// </summary>
    [Fact]
    public void A_thing_moves_along_the_line_that_is_seen()
    {
        var group = new SceneObject("Group").Transform;
        group.Position = new(100, 50);
        group.LocalScale = new(2, 2, 2);
        var line = Child(group.SceneObject, "Line").AddComponent<LineRenderer>(made => made.UseWorldSpace = false);
        line.Points = [new(0, 0), new(100, 0)];
        var thing = new SceneObject("Thing");
        new QY_GAS_MoveGoForLiner { Owner = thing, liner = line.SceneObject, moveObject = thing, timeMove = 0.1f }.Enter();
        Assert.Equal(new(100, 50, -1), thing.Transform.Position);
        Host.Step(10);
        Assert.Equal(new(300, 50, -1), thing.Transform.Position);
    }

    /// <summary>
    /// Eleven points make ten pieces, and without timeMove the ride takes one step of the physics
    /// for each. Six frames hold five steps, which gives x = 5, and after thirteen frames the ride
    /// is over.
    /// </summary>
    [Fact]
    public void A_ride_without_a_time_still_shows_each_piece_of_its_line()
    {
        var line = new SceneObject("Line").AddComponent<LineRenderer>();
        line.Points = [.. Enumerable.Range(0, 11).Select(i => new Vector3(i, 0))];
        var thing = new SceneObject("Thing");
        new QY_GAS_MoveGoForLiner { Owner = thing, liner = line.SceneObject, moveObject = thing }.Enter();
        // Ten steps of the physics take twelve frames.
        Host.Step(6);
        Assert.Equal(5, thing.Transform.Position.x, 0.5f);
        Host.Step(7);
        Assert.Equal(10, thing.Transform.Position.x);
    }

    /// <summary>
    /// The ride takes 1 second, which leaves 0.1 second to fall. From rest that is a fall of 0.005
    /// times the gravity; speed gathered during the ride would add 0.1 times the gravity, twenty
    /// times as much, and miss the range.
    /// </summary>
    [Fact]
    public void A_heavy_thing_falls_from_rest_at_the_end_of_its_line()
    {
        var line = new SceneObject("Line").AddComponent<LineRenderer>();
        line.Points = [new(0, 0), new(0, 300)];
        var thing = new SceneObject("Thing");
        thing.AddComponent<Body>().GravityScale = 100;
        new QY_GAS_MoveGoForLiner { Owner = thing, liner = line.SceneObject, moveObject = thing, timeMove = 1f }.Enter();
        Host.StepSeconds(1.1f);
        Assert.InRange(thing.Transform.Position.y, 290, 299);
    }

    /// <summary>
    /// PipeActive passes the start on to the next chain if ActivateCollider was called before it.
    /// In both cases the target is no longer active afterwards.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_tap_target_starts_its_chain_only_when_armed(bool armed, bool started)
    {
        var chain = new SceneObject("Next").AddComponent<JD4_PipeSystem>();
        var target = new SceneObject("Target").AddComponent<QY_GAS_Collider>(made => made.activatePS = chain.SceneObject);
        if (armed) target.ActivateCollider();
        target.PipeActive();
        Assert.Equal((started, false), (chain.activated, target.active));
    }

    /// <summary>
    /// The first stroke leads to a target through NextPS, so the fuel stops there and waits for a
    /// tap. The whole list is compared, so the place must be entered once and not again in each of
    /// the 120 updates.
    /// </summary>
    [Fact]
    public void The_hand_shows_where_to_tap_for_the_next_stroke()
    {
        AddCamera();
        var letter = new SceneObject("Letter").AddComponent<PipeFigure>(made =>
        {
            made.strokes = [[new(-300, 0), new(-300, 300)], [new(300, 0), new(300, 300)]];
            made.manual = false;
        });
        letter.Chains[0].NextPS = new SceneObject("Target").AddComponent<QY_GAS_Collider>().SceneObject;
        var hint = new QY_GAS_LetterHelpHand { sceneObject = letter.SceneObject, ArrayTargetPos = new([]) };
        hint.Enter();
        for (var frame = 0; frame < 120; frame++)
        {
            Host.Step();
            hint.Update();
        }
        Assert.Equal([letter.Chains[1].Front], hint.ArrayTargetPos.Items);
    }

    /// <summary>The last stroke gets full while the finger is still down.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_hand_is_on_again_after_a_letter_was_filled(bool hasLimits)
    {
        // The order matters here: the state is left while the finger is down, and the finger is
        // lifted when the action is no longer updated. The switch must not stay off because of
        // that.
        AddCamera();
        var on = new Var<bool>(true);
        var hint = new QY_GAS_LetterHelpHand { ActiveSwitch = on };
        if (hasLimits)
        {
            hint.min = new Vector2(-100, -100);
            hint.max = new Vector2(100, 100);
        }
        var machine = new SceneObject("Game").AddComponent<StateMachine>(made =>
            made.Graph = new Graph().State("Fill", _ => hint).On("PIPES_FULL", "Full").State("Full"));
        Host.Step();
        Host.Pointer.Press(new Vector2(512, 384));
        Host.Step();
        // Both cases must first see the switch go off, since otherwise the last check would pass
        // without the action having done anything.
        Assert.False(on.Value);
        StateMachine.Send(machine.SceneObject, "PIPES_FULL");
        Host.Step();
        Host.Pointer.Release();
        Host.Step();
        Assert.True(on.Value);
    }

    /// <summary>
    /// Gives the thing a graph of one state with no way out, so the action is entered and updated
    /// by the machine for the rest of the test.
    /// </summary>
    private static void Start(SceneObject thing, MachineAction action) =>
        thing.AddComponent<StateMachine>(made => made.Graph = new Graph().State("Follow", _ => action));

    /// <summary>Waits until a graph that measures the letter goes on.</summary>
    private void WaitUntilFull(PipeFigure letter)
    {
        // The action gets no bar and no sparks here and serves just to measure. Its end raises
        // FINISHED, which takes the machine to Full.
        var machine = new SceneObject("Bar").AddComponent<StateMachine>(made => made.Graph = new Graph()
            .State("Fill", _ => new XJ_GAS_GetProgress { sceneObject = letter.SceneObject }).On("FINISHED", "Full")
            .State("Full"));
        Host.StepUntil(() => machine.ActiveState == "Full");
    }

    /// <summary>Moves on and turns round in each frame.</summary>
    private sealed class Driving : Script
    {
        /// <summary>
        /// Turning round in each frame makes lateness visible: a follower that is one frame behind
        /// has the wrong sign, whatever the distance.
        /// </summary>
        protected override void OnUpdate()
        {
            Transform.Position += new Vector3(100, 0, 0);
            Transform.LocalScale = new(-Transform.LocalScale.x, 1, 1);
        }
    }
}
