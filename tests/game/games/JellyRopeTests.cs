/*
 * Checks the actions of the rope game: loading foods and their letters, steering and swinging the
 * rope, bouncing balls and building a rope from links. Loader prepares a loading action around the
 * two shared places, and SwipeTo leaves a swipe in progress for the caller to end or disturb. Many
 * tests run an action a second time on an object that the first run has already moved or scaled,
 * since each state of a graph brings a new action. Rope tests call FixedUpdate themselves and then
 * step the host, so that the body moves between two calls.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class JellyRopeTests : GameTest
{
    private readonly SceneObject[] places = [new("Left"), new("Right")];

    /// <summary>
    /// The question mark is a placeholder that shows whether a letter has been replaced. Tests that
    /// load several times put it back and empty the left place, so that the next Update finds a
    /// place to fill.
    /// </summary>
    private QJ_ROPE_LoadFoods Loader(SceneObject stack) => new()
    {
        Owner = new("Game"),
        stack = stack,
        places = [.. places.Select(place => new Var<SceneObject?>(place))],
        turns = [QJ_ROPE_LoadFoods.Turn.left, QJ_ROPE_LoadFoods.Turn.right],
        letter = new SceneObject("Letter").AddComponent<RichText>(text => text.Text = "?"),
        letterDublicate = new SceneObject("Duplicate").AddComponent<RichText>(),
        canShowDublicate = false,
    };

    /// <summary>A swipe from x 400. The finger still lies on the screen.</summary>
    private FollowSwipe SwipeTo(float x)
    {
        AddCamera();
        var swipe = new FollowSwipe { radius = 568f, store = 0f };
        // The finger goes down and a frame passes before Enter, so the action begins with a touch
        // that already exists. The move needs a frame of its own before Update can see it.
        Host.TouchDown(0, new(400, 100));
        Host.Step();
        swipe.Enter();
        Host.TouchMove(0, new(x, 100));
        Host.Step();
        swipe.Update();
        return swipe;
    }

    /// <summary>
    /// A tap on either side steers to a sine of 0.95. In the fourth row the swipe to the right wins
    /// over the food tapped on the left. An x of 0 stands for no tap at all.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, 0.95f)]
    [InlineData(-1, 0, -0.95f)]
    [InlineData(-1, 0.5f, 0.95f)]
    [InlineData(0, 1, 1)]
    public void The_end_settles_where_a_tap_or_a_swipe_steers_it(float tappedX, float shareOfView, float sine)
    {
        AddCamera();
        var end = new SceneObject("End");
        var food = new SceneObject("Food");
        end.AddComponent<Body>().IsKinematic = true;
        food.Transform.Position = new(tappedX, 0, 0);
        var steer = new QJ_ROPE_GravityRope
        {
            managedItem = end,
            hook = new SceneObject("Hook"),
            radius = 100f,
            clickCake = new(tappedX == 0 ? null : food),
            swipeX = shareOfView * 2048,
        };
        steer.Enter();
        // The end swings in gradually, so it gets 200 steps to settle before it is measured.
        for (var i = 0; i < 200; i++)
        {
            steer.FixedUpdate();
            Host.Step(1);
        }
        // The end lies on a circle of radius 100 below the hook. A sine of 0.95 puts it at x 95
        // and y -100 * sqrt(1 - 0.9025), about -31.2.
        Assert.Equal(100 * sine, end.Transform.Position.x, 0.5f);
        Assert.Equal(-100 * MathF.Sqrt(1 - sine * sine), end.Transform.Position.y, 0.5f);
    }

    [Fact]
    public void A_rope_that_hangs_still_is_not_pulled_aside_when_the_next_state_swings_it()
    {
        var end = new SceneObject("End");
        end.AddComponent<Body>().IsKinematic = true;
        var hook = new SceneObject("Hook");
        // The first round lets the rope come to rest. The second is short, so that a push given by
        // the new action's Enter would still show as a sideways shift.
        foreach (var steps in (int[])[200, 20])
        {
            var steer = new QJ_ROPE_GravityRope { managedItem = end, hook = hook, radius = 100f };
            steer.Enter();
            for (var i = 0; i < steps; i++)
            {
                steer.FixedUpdate();
                Host.Step();
            }
        }
        Assert.Equal(0, end.Transform.Position.x, 0.5f);
    }

    [Fact]
    public void A_rope_without_a_written_length_keeps_its_own_also_when_another_state_begins_while_it_swings()
    {
        var end = new SceneObject("End") { Transform = { Position = new(0, -300) } };
        end.AddComponent<Body>();
        var hook = new SceneObject("Hook");
        // The first action is dropped after 20 steps, in the middle of the swing. The second has
        // to read the same length of 300 from an end that no longer hangs straight down. The hook
        // is at the origin, so the distance from there is the length.
        foreach (var steps in (int[])[20, 300])
        {
            var steer = new QJ_ROPE_GravityRope { managedItem = end, hook = hook };
            steer.Enter();
            for (var step = 0; step < steps; step++)
            {
                steer.FixedUpdate();
                Host.Step();
            }
        }
        Assert.Equal(300, end.Transform.Position.Magnitude, 5f);
    }

    /// <summary>
    /// 60 frames of 10 units make 600. The tolerance of 15 leaves room for one frame more or less
    /// around the change of state. The position is taken after the event, so the way of the first
    /// state doesn't count.
    /// </summary>
    [Fact]
    public void An_item_moves_down_by_its_step_in_each_frame_and_is_not_pushed_aside_when_the_next_state_moves_it()
    {
        var item = new SceneObject("Item");
        item.AddComponent<Body>().IsKinematic = true;
        var machine = new SceneObject("Game").AddComponent<StateMachine>();
        machine.Graph = new Graph()
            .State("First", _ => new QJ_ROPE_GravityRope3D { managedItem = item, radius = 10f }).On("NEXT", "Second")
            .State("Second", _ => new QJ_ROPE_GravityRope3D { managedItem = item, radius = 10f });
        Host.Step(60);
        machine.RaiseEvent("NEXT");
        var before = item.Transform.Position;
        Host.Step(60);
        var way = item.Transform.Position - before;
        Assert.Equal(0, way.x, 0.5f);
        Assert.Equal(-600, way.y, 15f);
    }

    /// <summary>
    /// The first finger has moved 142 pixels, which steers by half. A second finger that lands
    /// elsewhere must neither change the stored swipe nor finish the action.
    /// </summary>
    [Fact]
    public void The_other_hand_does_not_take_over_a_rope_that_is_being_swung()
    {
        new SceneObject("Land").AddComponent<BoxCollider2D>().Size = new(2000, 1500);
        var swipe = SwipeTo(542);
        Host.TouchDown(1, new(100, 600));
        Host.Step();
        swipe.Update();
        Assert.Equal(0.5, Swing.BySwipe(swipe.store.Value), 0.01);
        Assert.False(swipe.Finished);
    }

    /// <summary>
    /// Lifting the finger keeps the swipe, and 300 pixels reach the steering of 0.95. Losing the
    /// focus also ends the touch, but not by the player's will, so it must leave no steering.
    /// </summary>
    [Theory]
    [InlineData(false, 0.95f)]
    [InlineData(true, 0)]
    public void A_long_swipe_swings_the_rope_to_its_side_unless_the_window_loses_the_focus(bool losesFocus, float steering)
    {
        var swipe = SwipeTo(700);
        if (losesFocus) Host.Focus(false);
        else Host.TouchUp(0, new(700, 100));
        Host.Step();
        swipe.Update();
        Assert.Equal(steering, Swing.BySwipe(swipe.store.Value), 0.01f);
    }

    [Theory]
    [InlineData("AAAB", "AB")]
    [InlineData("AAA", "A")]
    public void Two_places_never_show_the_same_letter_whatever_the_foods_are_named(string stacked, string placed)
    {
        var stack = SandwichTests.Stack(stacked);
        // Equal names leave the letter as the one thing that tells the foods apart.
        foreach (var food in stack.Transform.Children) food.SceneObject.Name = "FOOD";
        Loader(stack).Update();
        var labels = places.Select(place => place.GetComponentInChildren<FoodLangManager>()?.OriginalLetter);
        // With nothing but A in the stack the second place stays empty. Its label is null, which
        // Concat joins as an empty text.
        Assert.Equal(placed, string.Concat(labels));
        Assert.Equal(-1, places[0].Transform.GetChild(0).LocalScale.x);
    }

    /// <summary>
    /// The second place has no entry in turns. It must not fail on the short list, and its food is
    /// mirrored as for a left turn.
    /// </summary>
    [Fact]
    public void A_place_without_a_written_turn_gets_a_food_too()
    {
        var load = Loader(SandwichTests.Stack("AB"));
        load.turns = [QJ_ROPE_LoadFoods.Turn.right];
        load.Update();
        Assert.Equal([1, -1], places.Select(place => place.Transform.GetChild(0).LocalScale.x));
    }

    [Fact]
    public void The_picture_that_shows_how_to_tilt_rocks_on_when_its_state_begins_again()
    {
        var picture = new SceneObject("Picture");
        picture.SetActive(false);
        var machine = new SceneObject("Game").AddComponent<StateMachine>();
        machine.Graph = new Graph()
            .State("Show", _ => new QJ_ROPE_HELPROTATESCREEN { objRotate = picture, waiting = 1f }).On("AGAIN", "Show");
        Host.StepSeconds(0.9f);
        Assert.False(picture.ActiveSelf);
        Host.StepSeconds(0.3f);
        Assert.True(picture.ActiveSelf);

        machine.RaiseEvent("AGAIN");
        var before = picture.Transform.EulerAngles;
        // A tenth of a second is much shorter than the waiting time of 1, so the picture has to
        // rock at once and not wait again.
        Host.StepSeconds(0.1f);
        Assert.NotEqual(before, picture.Transform.EulerAngles);
    }

    [Fact]
    public void Every_listed_object_gives_its_position()
    {
        places[1].Transform.Position = new(4, 5, 6);
        // Both start at one, so that the zero position of the left place can be told from a vector
        // that was not written.
        Var<Vector3> left = Vector3.One, right = Vector3.One;
        new QJ_ROPE_SetPosForAnimOrMove { sceneObjects = [places[0], places[1]], vectors = [left, right] }.Enter();
        Assert.Equal((Vector3.Zero, new(4, 5, 6)), (left.Value, right.Value));
    }

    [Fact]
    public void The_balls_go_on_bouncing_when_one_of_them_is_destroyed()
    {
        var balls = SandwichTests.Stack("AB");
        new QJ_ROPE_BounceBalls { Owner = new("Game"), parentBalls = balls, addition = 1, duration = 0.1f }.Enter();
        EngineObject.Destroy(balls.Transform.GetChild(0).SceneObject);
        // The destroyed ball stays in the list of children until a later step, so the other is
        // still at index 1 here.
        var other = balls.Transform.GetChild(1);
        for (var bounce = 0; bounce < 10; bounce++)
        {
            var largest = 0f;
            for (var frame = 0; frame < 60; frame++)
            {
                Host.Step();
                largest = MathF.Max(largest, other.LocalScale.x);
            }
            // The peak is the size 1 plus the addition 1. Measuring it in ten separate seconds
            // shows that the bouncing neither stops nor grows.
            Assert.InRange(largest, 1.5f, 2.1f);
        }
    }

    [Fact]
    public void A_ball_keeps_its_size_when_its_bounces_begin_anew_and_when_they_are_stopped()
    {
        var balls = SandwichTests.Stack("A");
        var bouncing = new QJ_ROPE_BounceBalls { Owner = new("Game"), parentBalls = balls, addition = 1, duration = 0.1f };
        for (var visit = 0; visit < 5; visit++)
        {
            bouncing.Enter();
            // A bounce of 0.1 seconds lasts 6 frames, so after 4 the next Enter meets a ball that
            // is not at its own size. Taking that size as the base would make the ball drift
            // further with every visit.
            Host.Step(4);
        }
        bouncing.Owner.SetActive(false);
        Host.Step(20);
        Assert.Equal(1, balls.Transform.GetChild(0).LocalScale.x, 0.001f);
    }

    [Fact]
    public void Balls_that_also_bounce_when_they_are_tapped_keep_their_size()
    {
        var balls = SandwichTests.Stack("AB");
        var bouncing = new QJ_ROPE_BounceBalls { Owner = new("Game"), parentBalls = balls };
        bouncing.Enter();
        // The taps alternate between the two balls, 13 frames apart, so they fall on different
        // moments of the running bounces. A base size taken during a bounce would add up over 40
        // taps.
        for (var tap = 0; tap < 40; tap++)
        {
            balls.Transform.GetChild(tap % 2).Bounce();
            Host.Step(13);
        }
        bouncing.Owner.SetActive(false);
        Host.StepSeconds(1);
        Assert.All(balls.Transform.Children, ball => Assert.Equal(1, ball.LocalScale.x, 0.001f));
    }

    /// <summary>
    /// The size is compared without a tolerance: a bounce of zero duration must neither divide by
    /// its time nor leave the ball enlarged.
    /// </summary>
    [Fact]
    public void A_ball_whose_bounce_has_no_time_keeps_its_size()
    {
        var balls = SandwichTests.Stack("A");
        new QJ_ROPE_BounceBalls { Owner = new("Game"), parentBalls = balls, addition = 1, duration = 0 }.Enter();
        Host.Step(20);
        Assert.Equal(1, balls.Transform.GetChild(0).LocalScale.x);
    }

    /// <summary>
    /// The lower case j is shown as J, and the entry JK applies to it because it contains that
    /// letter. The listing in strLetters contributes 300 to x, and the entry's own offset of 5 and
    /// 7 is added on top.
    /// </summary>
    [Fact]
    public void A_letter_gets_the_exceptional_pose_and_then_its_own_offset()
    {
        var load = Loader(SandwichTests.Stack("j"));
        load.strLetters = "IJ";
        load.exceptionsLetters = [new() { letter = "JK", posAdd = new(5, 7, 0), rotation = new(0, 0, 20) }];
        load.Update();
        Host.Step(20);
        Assert.Equal(("J", "", true), (load.letterDublicate!.Text, load.letter!.Text, load.canShowDublicate.Value));
        Assert.Equal(new Vector3(305, 7, 0), load.letter.Transform.LocalPosition);
        Assert.Equal(20, load.letter.Transform.LocalEulerAngles.z, 0.01f);
        // Euler angles are read from 0 to 360, so a turn of -68.279 appears as 360 - 68.279.
        Assert.Equal(360 - 68.279f, load.letterDublicate.Transform.LocalEulerAngles.z, 0.01f);
    }

    /// <summary>
    /// The x of the offset is set anew for each letter, but the y adds up: 7, then 7 + 7 = 14. The
    /// A has no entry, so its x returns to 0 while the 14 remains.
    /// </summary>
    [Fact]
    public void The_height_of_a_letters_own_offset_stays_for_later_letters()
    {
        var load = Loader(new("Stack"));
        load.exceptionsLetters = [new() { letter = "J", posAdd = new(5, 7, 0) }];
        var hung = new List<Vector3>();
        foreach (var letter in new[] { "J", "J", "A" })
        {
            load.stack = SandwichTests.Stack(letter);
            places[0].Transform.DetachChildren();
            load.letter!.Text = "?";
            load.Update();
            Host.Step(20);
            hung.Add(load.letter.Transform.LocalPosition);
        }
        Assert.Equal([new(5, 7, 0), new(5, 14, 0), new(0, 14, 0)], hung);
    }

    /// <summary>
    /// The permission is taken back before each round, so a true in the list means that this very
    /// Update picked a letter. The loader counts its picks over its lifetime and stops after three.
    /// </summary>
    [Fact]
    public void No_fourth_letter_is_picked()
    {
        var load = Loader(SandwichTests.Stack("ABCDEF"));
        var picked = new List<bool>();
        for (var i = 0; i < 4; i++)
        {
            places[0].Transform.DetachChildren();
            load.letter!.Text = "?";
            load.canShowDublicate.Value = false;
            load.Update();
            Host.Step(20);
            picked.Add(load.canShowDublicate.Value);
        }
        Assert.Equal([true, true, true, false], picked);
    }

    [Fact]
    public void With_a_written_permission_each_letter_flies_to_the_rope_with_its_own_outline()
    {
        var end = new SceneObject("End");
        end.AddComponent<Body>();
        var onRope = new SceneObject("Letter").AddComponent<RichText>();
        var waiting = new SceneObject("Duplicate").AddComponent<RichText>();
        var swing = new QJ_ROPE_GravityRope
        {
            managedItem = end,
            hook = new SceneObject("Hook"),
            letter = onRope.SceneObject,
            letterDublicate = waiting.SceneObject,
            letterDublicatePosStart = new Vector3(30, 0, 0),
            takeLetter = true,
        };
        swing.Enter();
        // The outlined letter comes first, so the second round shows that the outline is also
        // switched off again on the rope. After the handover the waiting text is back at its
        // start, x 30.
        foreach (var (letter, isOutlined) in new[] { ("A", true), ("B", false) })
        {
            waiting.Text = letter;
            waiting.FontMaterial.SetKeyword("OUTLINE_ON", isOutlined);
            waiting.SceneObject.SetActive(true);
            swing.FixedUpdate();
            Assert.Equal((letter, isOutlined), (onRope.Text, onRope.FontMaterial.IsKeywordEnabled("OUTLINE_ON")));
            Assert.Equal(30, waiting.Transform.Position.x);
        }
    }

    [Fact]
    public void The_links_of_a_rope_without_an_offset_hang_one_below_the_other()
    {
        var hook = new SceneObject("Hook");
        hook.AddComponent<Body>().IsKinematic = true;
        var link = new SceneObject("Link");
        link.AddComponent<Body>().IsKinematic = true;
        // The anchor lies 64 above the link's centre, so each link hangs 64 below the one before
        // it.
        link.AddComponent<Hinge>().Anchor = new(0, 64);
        var rope = new SceneObject("Rope");
        new QJ_ROPE_CreateRope { Owner = rope, rope = rope, hook = hook, itemOfRope = link, countItemsOfRope = 3 }.Enter();
        Host.Step(6);
        Assert.Equal([-64, -128, -192], rope.Transform.Children.Select(each => each.Position.y));
    }

    /// <summary>
    /// A speed of 30 is half a degree per frame, and the angle is a whole number. Going up, 0.5 is
    /// cut back to 0 and the bend never starts. Going down, 49.5 becomes 49, so a full degree is
    /// lost per frame and ten frames lead from 50 to 40.
    /// </summary>
    [Theory]
    [InlineData(0, 50, 0)]
    [InlineData(50, 0, 40)]
    public void A_slow_bend_is_cut_to_whole_numbers(int from, int target, int afterTenFrames)
    {
        var curve = new SceneObject("Curve").AddComponent<XQ_RopeMathController>();
        curve.rotationDegrees = from;
        curve.rotationTarget = target;
        curve.speed = 30;
        Host.Step(10);
        Assert.Equal(afterTenFrames, curve.rotationDegrees);
    }
}
