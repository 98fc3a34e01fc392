/*
 * Tests the slingshot game on three levels. The first tests call the formulas and single actions
 * directly; others play the whole game through Host, PlayToEnd or PlayScript; the rest run the
 * control action in a small scene where no graph drives it. Aim starts the real game and hands
 * back the right board, while AimAtBoard builds the small scene, enters the action and leaves a
 * finger down on the hero. Gravity, the random seed and the global values are shared by everything
 * that runs, so tests set what they depend on and several check that gravity is given back.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class SuperheroTests : GameTest
{
    /// <summary>
    /// A third of 30 is 10, which is raised to the lower bound of 40; a third of 240 is 80 and
    /// stays. A third of 900 is 300, cut to 110 at 30 degrees but to 71.85 at 73 degrees.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 40)]
    [InlineData(240, 0, 80)]
    [InlineData(900, 30, 110)]
    [InlineData(900, 73, 71.85)]
    public void A_pull_is_a_third_of_the_way_within_bounds_that_shrink_for_steep_shots(float way, float angle, float pull) =>
        Assert.Equal(pull, Slingshot.Pull(way, angle), 0.01);

    /// <summary>
    /// Straight up would be 90 degrees, yet a pull of 40 allows only 62 and one of 60 allows 73.
    /// Downwards, the 45 degrees of the second case are cut to 10 below the horizontal.
    /// </summary>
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
        // After one second the hero must be near point 10 of the dotted path, which ties the drawn
        // curve to the real flight. If the gravity of the two differed, they would drift apart.
        Assert.InRange(Vector2.Distance(hero.Position, Slingshot.PointAt(default, shot, 10)), 0, 30);
        // The shot of 300 is cut to 220 before it is turned into speed, so 2211 comes out and not
        // 3015.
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

    /// <summary>The food is 100 units wide.</summary>
    [Theory, InlineData(1), InlineData(0.5f), InlineData(-2)]
    public void A_food_and_its_letter_touch_each_other_whatever_the_letters_scale(float scale)
    {
        var food = new SceneObject("Food");
        Child(food, "Body").AddComponent<PolygonCollider2D>().Points = [new(-50, -50), new(50, -50), new(0, 50)];
        var letter = new SceneObject("Letter") { Transform = { LocalScale = new(scale, scale, 1) } };
        var text = letter.AddComponent<RichText>();
        text.Text = "W";
        var beside = new QY_SUPERHERO_POSITIONX_LATTER { Owner = letter, food = food, needPositionX = 0f };
        beside.Enter();
        // The distance between the centres is half of the food, 50, plus half of the letter as it
        // is seen. A mirrored scale of -2 has to count as 2, or the letter would land inside the
        // food.
        Assert.Equal(50 + text.RenderedWidth * MathF.Abs(scale) / 2, beside.needPositionX.Value, 0.1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_hero_whose_entrance_is_cut_short_is_at_its_place_at_once(bool isPlaceWritten)
    {
        var place = new Vector3(-600, -30, 0);
        var hero = new SceneObject("Hero") { Transform = { Position = place } };
        var trail = Child(hero, "Trail", active: false);
        Child(hero, "Food").AddComponent<PolygonCollider2D>().Points = [new(-100, -150), new(100, -150), new(0, 150)];
        var stars = Child(hero, "Stars");
        // Half of the hero's height above the ground, which lies 300 below the position.
        var standing = place with { y = -30 - 300 + 150 };
        // The hero is not put back between visits. From the second one on it starts at a height of
        // -180 instead of -30, and must still end at -180, so an offset that adds up is found.
        for (var visit = 0; visit < 20; visit++)
        {
            // Each state of a graph has an action of its own.
            var entrance = new QY_SUPERHERO_ANIM_START
            { Owner = hero, positionPlayer = isPlaceWritten ? new(place) : new(), starsInHead = stars, flashTrail = trail };
            entrance.Enter();
            Host.Step();
            entrance.Exit();
            Assert.Equal((false, Vector3.One, standing), (trail.ActiveSelf, hero.Transform.LocalScale, hero.Transform.Position));
        }
    }

    /// <summary>With these seeds the asked letter hangs near and high, which takes the steepest shot.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(12)]
    public void The_hero_shows_a_shot_at_the_asked_letter_after_three_seconds_of_a_first_play_and_gives_the_physics_back(int seed)
    {
        Rng.Seed(seed);
        StartGame("SUPERHERO");
        Host.StepSeconds(0.2f);
        var hero = Search.All<StateMachine>().First(machine => machine.SceneObject.Name == "Hero");
        var tutor = Search.All<StateMachine>().Single(machine => machine.SceneObject.Name == "Tutor");
        Host.StepUntil(() => hero.ActiveState == "Aim", 300);
        // Just before three seconds the tutor has not begun. After 2.4 seconds more the hero is
        // turned upwards in the middle of its demonstration.
        Host.StepSeconds(2.9f);
        Assert.Equal("Board", tutor.ActiveState);
        Host.StepSeconds(2.4f);
        Assert.InRange(hero.Transform.EulerAngles.z, 13, 36);
        // An outline width of 0.7 marks a lit letter. Comparing the whole list also proves that no
        // second letter is lit.
        var lit = Search.All<RichText>().Where(text => text.FontMaterial.GetFloat("_OutlineWidth") == 0.7f);
        var asked = Globals.Find<string>("SUPERHERO/letter")!.Value;
        Assert.Equal([asked], lit.Select(letter => letter.Text));
        // Switching the machine off in the middle of the demonstration must restore the gravity
        // and time step of this scene. Loading another scene then brings gravity from -981 back to
        // -9.81.
        hero.Enabled = false;
        Assert.Equal((-981, 0.02f), (Physics.BallisticGravity.y, Time.PhysicsStep));
        Scenes.Load("STROKES");
        Host.StepSeconds(0.2f);
        Assert.Equal(-9.81f, Physics.BallisticGravity.y);
    }

    [Fact]
    public void A_demonstration_that_is_broken_off_leaves_no_path_and_no_stretched_cloak_and_all_boards_can_be_tapped()
    {
        Rng.Seed(1);
        StartGame("SUPERHERO");
        PlayToEnd("wait Hero in Aim\nwait 4.9");
        var dots = Host.Find("Dots").Transform;
        // Makes sure that the path is really showing before the demonstration is broken off;
        // otherwise its absence afterwards would mean nothing.
        Assert.Contains(dots.Children, dot => dot.SceneObject.ActiveSelf);
        HelpHandState.Set(false);
        Host.Step(2);
        Assert.DoesNotContain(dots.Children, dot => dot.SceneObject.ActiveSelf);
        Assert.Equal(Vector3.One, Host.Find("Cloak").Transform.LocalScale);
        Assert.All(Host.Find("Targets").GetComponentsInChildren<Collider>(), target => Assert.True(target.Enabled));
    }

    [Fact]
    public void A_tap_on_a_board_in_the_middle_of_a_demonstration_gives_the_cloak_its_size_back()
    {
        Rng.Seed(1);
        StartGame("SUPERHERO");
        PlayToEnd("wait Hero in Aim\nwait 4.9");
        var cloak = Host.Find("Cloak").Transform;
        // The tap has to come while the cloak is stretched, or the last check would pass without
        // anything having been reset.
        Assert.NotEqual(1, cloak.LocalScale.y);
        Host.Tap(Globals.Get<SceneObject>("SUPERHERO/right")!);
        Host.Step(2);
        Assert.Equal((true, 1), (Globals.Get<bool>("SUPERHERO/flying"), cloak.LocalScale.y));
    }

    [Fact]
    public void A_wrong_board_lowers_the_asked_letter_for_the_next_run()
    {
        var right = Aim();
        var letter = right.GetComponentInChildren<RichText>()!.Text;
        // Any sibling of the right board is a wrong answer. No seed is set, so the asked letter is
        // read from the board beforehand.
        Host.Tap(right.Transform.Parent!.Children.First(board => board != right.Transform).SceneObject);
        Host.StepSeconds(3);
        Host.Focus(false);
        Host.Restart();
        Aim();
        // The rating is read after a restart, so it must have been stored. Exactly one letter may
        // differ from 1, and one mistake takes it to 0.9.
        var weaker = Assert.Single(LSController.lsSettings.CurrentRatings, rated => rated.rating != 1);
        Assert.Equal((letter, 0.9f), (weaker.chr, weaker.rating));
    }

    /// <summary>The first finger comes down on the hero, and moves so many pixels. Then another finger taps the right letter.</summary>
    [Theory]
    [InlineData(0, "Hit")]
    [InlineData(100, "Aim")]
    public void The_other_hand_can_tap_a_letter_while_a_finger_rests_on_the_hero_but_not_while_it_pulls(int way, string state)
    {
        Rng.Seed(1);
        var letter = Host.PixelOf(Aim());
        var hero = Host.PixelOf(Host.Find("Pull"));
        Host.TouchDown(0, hero);
        Host.Step();
        // The first finger stays down to the end. Without movement it does not block the second
        // finger, so the tap starts a flight; after 100 pixels it counts as a pull, and the hero
        // goes on aiming.
        Host.TouchMove(0, hero + new Vector2(0, way));
        Host.StepSeconds(0.5f);
        Host.TouchDown(1, letter);
        Host.Step(3);
        Host.TouchUp(1, letter);
        Host.StepSeconds(1.5f);
        Assert.Equal(state, Host.Find("Hero").GetComponent<StateMachine>()!.ActiveState);
        Assert.Equal(state == "Hit", Globals.Get<bool>("SUPERHERO/flying"));
    }

    [Fact]
    public void The_camera_never_rests_in_the_close_up_which_would_redraw_all_pictures()
    {
        Host.Tap(Aim());
        var sizes = new List<float>();
        for (var frame = 0; frame < 300; frame++)
        {
            sizes.Add(Camera.Main!.Size);
            Host.Step();
        }
        // Counts how many frames share exactly the same size below 700; a camera in motion changes
        // it nearly every frame. If it never came that close, Max would throw on the empty
        // sequence, so a missing close-up fails too.
        Assert.InRange(sizes.Where(size => size < 700).CountBy(size => size).Max(same => same.Value), 1, 5);
        Assert.Equal(768, sizes[^1], 0.01);
    }

    /// <summary>Half of the view is at most 590 units high in a window of 21:9, and 768 in one of 16:10.</summary>
    [Fact]
    public void The_view_fits_a_window_that_changes_before_a_shot_or_while_the_camera_draws_back()
    {
        var board = Aim();
        Host.Resize(1680, 720);
        Host.Tap(board);
        float before, size = Camera.Main!.Size;
        do
        {
            Assert.InRange(size, 0, 590);
            Host.Step();
            before = size;
            // The loop goes on while the view shrinks or stands still and ends in the first frame
            // in which it grows. The next change of the window therefore falls into the camera's
            // way back.
            size = Camera.Main.Size;
        }
        while (size <= before);
        Host.Resize(1280, 800);
        Host.StepSeconds(3);
        Assert.Equal(768, Camera.Main.Size, 0.01);
    }

    /// <summary>The third board hangs two thirds of the way from the middle to the right edge.</summary>
    [Fact]
    public void The_boards_follow_the_edge_of_a_window_that_changes_in_the_middle_of_a_round()
    {
        Aim();
        var third = Host.Find("Board3").Transform;
        Host.Resize(1680, 720);
        // At 21:9 half of the view is about 590 high and 1376 wide, and two thirds of that are
        // 917. At 4:3 it is 768 high and 1024 wide, which gives 683.
        Assert.Equal((917, 0.8f), (MathF.Round(third.Position.x), third.LocalScale.x));
        Host.Resize(1024, 768);
        Assert.Equal((683, 0.6f), (MathF.Round(third.Position.x), third.LocalScale.x));
    }

    [Fact]
    public void The_dotted_path_never_flickers_while_the_aim_moves_from_board_to_board()
    {
        Rng.Seed(1);
        Aim();
        var dots = Host.Find("Dots").Transform;
        var lengths = new List<int>();
        using var pull = new PlayScript("press @-960,-150\nmove @-960,-480 for 4", "SUPERHERO.play");
        while (!pull.Done)
        {
            pull.NextFrame();
            Host.Step();
            lengths.Add(dots.Children.Count(dot => dot.SceneObject.ActiveSelf));
        }
        // A script that failed early would leave too few frames to judge.
        Assert.Null(pull.Failure);
        // A flash is a single frame with over 20 dots more than both neighbours. The counts 12,
        // 40, 14 are one, while 12, 40, 40 are just a longer path. The first and last frames are
        // left out because they have only one neighbour.
        var flashes = Enumerable.Range(1, lengths.Count - 2)
            .Where(i => lengths[i] > lengths[i - 1] + 20 && lengths[i] > lengths[i + 1] + 20);
        Assert.Empty(flashes);
    }

    [Fact]
    public void Without_other_scales_the_cloak_and_the_path_have_their_full_size()
    {
        Aim();
        PlayToEnd("press @-960,-250\nwait 0.5");
        // Only the width is compared, since a pull changes the cloak's height.
        Assert.Equal(1, Host.Find("Cloak").Transform.LocalScale.x);
        Assert.InRange(Host.Find("Dots").Transform.GetChild(1).LocalScale.x, 0.9f, 1);
    }

    [Fact]
    public void A_letter_lights_up_even_if_the_graph_chooses_no_flight_area_and_no_look_for_its_outline()
    {
        var board = AimAtBoard(out var sling);
        var letter = board.GetComponentInChildren<RichText>()!;
        Assert.Equal((0.7f, Color.White), (letter.FontMaterial.GetFloat("_OutlineWidth"), letter.FontMaterial.GetColor("_OutlineColor")));
        sling.Exit();
    }

    [Fact]
    public void All_eyes_of_the_hero_look_at_the_board_that_was_hit_also_those_of_a_face_that_is_shown_later()
    {
        var board = AimAtBoard(out var sling);
        // The looker sits on a face that is switched off, so a search without inactive objects
        // would not find it.
        var eye = sling.Owner.GetComponentInChildren<Looker>(includeInactive: true)!;
        // Lifts the finger where AimAtBoard put it down, which lets the shot go. Each frame then
        // needs a step for the flight and an Update for the action.
        Host.TouchUp(0, Host.PixelOf(sling.Owner) + new Vector2(-160, -55));
        for (var frame = 0; frame < 120; frame++)
        {
            Host.Step();
            sling.Update();
        }
        Assert.Equal(board.Transform, eye.lookObject);
        sling.Exit();
    }

    [Fact]
    public void The_cloak_and_the_dots_keep_their_own_size_if_the_graph_chooses_none()
    {
        AimAtBoard(out var sling);
        // The cloak was built with a scale of 0.5 and the dot with 0.4. The range lets the second
        // dot be a little smaller than its template.
        Assert.Equal(0.5f, sling.cloak.Value!.Transform.LocalScale.x);
        Assert.InRange(sling.parentDots.Value!.Transform.GetChild(1).LocalScale.x, 0.3f, 0.4f);
        sling.Exit();
    }

    [Fact]
    public void When_the_lit_board_is_destroyed_the_others_can_be_touched_again()
    {
        var board = AimAtBoard(out var sling);
        var other = Host.Find("Other").GetComponent<Collider>()!;
        // While one board is lit, the others take no touches. This has to hold first, or their
        // return would prove nothing.
        Assert.False(other.Enabled);
        EngineObject.Destroy(board);
        // The step lets the destruction take effect before the action looks at its board again.
        Host.Step();
        sling.Update();
        Assert.True(other.Enabled);
        sling.Exit();
    }

    [Fact]
    public void The_slingshot_without_a_graph_flies_once_hides_after_five_seconds_and_gives_the_gravity_back()
    {
        AddCamera();
        new SceneObject("Ground").AddComponent<BoxCollider>(box =>
        {
            box.Size = new(2000, 1500, 10);
            box.Center = new(0, 0, 100);
        });
        // The hero stands in the middle of the view, but far from the middle of its parent.
        var stage = new SceneObject("Stage").Transform;
        stage.Position = new(1000, 0, 0);
        var hero = new SceneObject("Hero");
        hero.Transform.SetParent(stage);
        var dot = new SceneObject("Dot");
        var dots = new SceneObject("Dots").Transform;
        var activator = new SceneObject("Activator");
        dot.Transform.SetParent(dots);
        dot.AddComponent<SpriteRenderer>();
        activator.SetActive(false);
        Physics.BallisticGravity = new(0, -5, 0);
        hero.AddComponent<QY_SUPERHERO_HEROCONTROL>(sling =>
        {
            sling.dotPref = dot;
            sling.activator = activator;
        });
        Host.Step();
        Assert.Equal(-500, Physics.BallisticGravity.y);

        // 300 units to the left of the hero: the longest pull, straight ahead.
        Host.Drag(new Vector2(400, 384), new Vector2(300, 384));
        // Child 0 is the template that was hung there above, so the drawn path begins at child 1.
        var firstDot = dots.GetChild(1);
        Assert.Equal(200, firstDot.Position.x, 1.0);
        Host.Step();
        Assert.Equal(100 * 20.3f, hero.GetComponent<BallisticBody>()!.Velocity.x, 1.0);
        // A touch during the flight draws no new path.
        Host.Drag(new Vector2(400, 384), new Vector2(300, 384));
        // Skips the renderer of the template, which is not part of a path.
        Assert.DoesNotContain(dots.GetComponentsInChildren<SpriteRenderer>().Skip(1), shown => shown.Enabled);
        // The two waits lie on both sides of five seconds after the shot: at about 4.5 the hero is
        // still visible, at about 5.1 it is hidden and the activator is on.
        Host.StepSeconds(4.5f);
        Assert.True(hero.ActiveSelf);
        Host.StepSeconds(0.6f);
        Assert.Equal((false, true), (hero.ActiveSelf, activator.ActiveSelf));
        EngineObject.Destroy(hero);
        Host.Step();
        Assert.Equal(-5, Physics.BallisticGravity.y);
    }

    [Fact]
    public void The_dressing_tool_adds_one_cloak_and_records_the_mask_between_the_eyes_in_a_file()
    {
        var shelf = new SceneObject("Foods").Transform;
        var records = new QY_MASK_DATA();
        var body = Characters.Create("TOMATO", shelf)!.Transform.GetChild(0);
        // The expected place is the middle between the eyes, measured from the body, because the
        // position of the character on its shelf must not enter the record.
        var between = (body.FindDescendant(Rig.EyeL)!.Position + body.FindDescendant(Rig.EyeR)!.Position) / 2 - body.Position;
        var tool = new SceneObject("Tool").AddComponent<QY_CreateScriptObject>();
        tool.par = shelf;
        tool.cloak = new SceneObject("Cape").Transform;
        tool.maskaPef = new SceneObject("Mask");
        tool.maska = records;
        tool.AddMaska();
        tool.AddCloAK();
        // The second call is deliberate: a body that already has a cloak must not get another.
        tool.AddCloAK();
        Host.Step();
        Assert.Single(body.Children, child => child.Name == "CLOAK");

        var folder = Directory.CreateTempSubdirectory();
        // Loading into a fresh object makes sure that the values come from the file and not from
        // memory. The mask is expected 40 units further along z than the eyes.
        var read = new QY_MASK_DATA();
        records.Save(folder.FullName);
        read.Load(folder.FullName);
        folder.Delete(recursive: true);
        Assert.InRange(Vector3.Distance(between + new Vector3(0, 0, 40), read.dictionaryTransformMask["TOMATO"].positionMask), 0, 0.1f);
    }

    [Theory]
    [InlineData(QY_RemovePlayerPref.SceneEvent.Load)]
    [InlineData(QY_RemovePlayerPref.SceneEvent.Leave)]
    public void Listed_settings_are_deleted_when_the_scene_changes(QY_RemovePlayerPref.SceneEvent when)
    {
        var remover = new SceneObject("Remover").AddComponent<QY_RemovePlayerPref>(it =>
        {
            it.namePlayerPref = ["a"];
            it.type = when;
        });
        // The remover has to outlive its scene, or it could not act once the next one is loaded.
        Scenes.Keep(remover.SceneObject);
        // The settings are written after the remover exists, so its creation cannot be what
        // deletes them. Setting b is not listed and has to stay.
        PlayerPrefs.SetInt("a", 1);
        PlayerPrefs.SetInt("b", 1);
        Scenes.Load("STROKES");
        Host.StepSeconds(0.2f);
        Assert.Equal((false, true), (PlayerPrefs.HasKey("a"), PlayerPrefs.HasKey("b")));
    }

    [Fact]
    public void The_bus_message_reaches_the_machine_beside_the_relay()
    {
        Aim();
        var tutor = Host.Find("Tutor");
        tutor.AddComponent<QY_waitbroadcast1>().nameEvent = "Hero/Landed";
        Host.Step();
        // The relay listens for Finish1 and passes it to the machine on the same object as
        // Hero/Landed, which takes the tutor to Rest.
        Messenger.Broadcast("Finish1");
        Assert.Equal("Rest", tutor.GetComponent<StateMachine>()!.ActiveState);
    }

    /// <summary>Starts the game, and gives the right board once the hero is ready.</summary>
    private SceneObject Aim()
    {
        // No seed is set here; a test that needs the same boards in each run seeds Rng before
        // calling.
        StartGame("SUPERHERO");
        Host.StepSeconds(2.5f);
        return Globals.Find<SceneObject?>("SUPERHERO/right")!.Value!;
    }

    /// <summary>A small scene in which the hero aims at a board with a letter. Its graph has left out whatever it can.</summary>
    private SceneObject AimAtBoard(out QY_SUPERHERO_CONTROL sling)
    {
        AddCamera().Size = 768;
        var hero = new SceneObject("Hero") { Tag = "Player" };
        // The collider is large enough for the finger, which comes down 160 pixels beside the
        // middle, to touch the hero still.
        hero.AddComponent<BoxCollider>().Size = new(800, 800, 10);
        Child(hero, "OtherFace", active: false).AddComponent<Looker>();
        var seat = Child(hero, "Seat");
        Child(seat, "Food").AddComponent<PolygonCollider2D>().Points = [new(-50, -50), new(50, -50), new(0, 50)];
        var cloak = Child(hero, "Cloak");
        cloak.Transform.LocalScale = new(0.5f, 0.5f, 1);
        Child(cloak, "Cloth");
        var targets = new SceneObject("Targets");
        Child(targets, "Other").AddComponent<BoxCollider>();
        var board = Child(targets, "Board");
        board.Tag = "QY/SUP/Letter";
        board.Transform.Position = new(900, 200, 0);
        // The board reaches 150 units to each side in depth, so a flight in the plane z = 0 is
        // sure to cross it.
        board.AddComponent<BoxCollider>().Size = new(100, 100, 300);
        Child(board, "A").AddComponent<RichText>();
        sling = new()
        {
            Owner = hero,
            heroParent = seat,
            cloak = cloak,
            trueLetter = "A",
            parentOtherGO = targets,
            dotPref = new SceneObject("Dot") { Transform = { LocalScale = new(0.4f, 0.4f, 1) } },
            parentDots = new SceneObject("Dots"),
            lineRender = new SceneObject("Band").AddComponent<LineRenderer>().SceneObject,
        };
        // Gives the new objects one frame before the action enters and looks for them.
        Host.Step();
        sling.Enter();
        // Pulling to the lower left aims to the upper right, where the board hangs at (900, 200).
        // The finger is still down on return, and the caller has to end the action with Exit.
        Host.TouchDown(0, Host.PixelOf(hero) + new Vector2(-160, -55));
        for (var frame = 0; frame < 60; frame++)
        {
            Host.Step();
            sling.Update();
        }
        return board;
    }
}
