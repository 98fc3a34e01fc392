/*
 * Tests the actions and components behind the kitchen, washing and dressing games. Most tests
 * build a small scene by hand, set the fields of one action, call Enter, and then call Update
 * after each Host.Step, because the host does not update an action that stands alone. Components
 * on scene objects need no such call: they react to Host.Step and to messages. Two tests play
 * FUN_KITCHEN itself with a fixed seed. Shelves and Drawn at the end build the objects that
 * several tests share.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class KitchenTests : GameTest
{
    [Theory]
    [InlineData("STRAWBERRY", 4, -35, 90)]
    [InlineData("KIWI", 4, -20, 90)]
    [InlineData("ONION_PUMPKIN", 6, 60, 45)]
    [InlineData("WATERMELON", 6, 70, 45)]
    [InlineData("KIWI", 6, 40, 45)]
    [InlineData("KIWI", 3, 90, 0)]
    [InlineData("KIWI", 5, 60, 7)]
    public void The_angles_of_cuts_suit_the_food(string food, int pieces, float first, float step)
    {
        // The step starts at 7, so the row with five pieces shows that it is left untouched there.
        // Four pieces are expected to give fourPieces, six to give sixPieces and three to give 0.
        // The first angle depends on the food as well: with four pieces it is -35 for STRAWBERRY
        // and -20 for KIWI.
        var angles = new JW_COO_AngleController
        {
            Owner = new(food),
            slicePieces = pieces,
            fourPieces = 90f,
            sixPieces = 45f,
            nextAngle = 7f,
            startAngle = 0f
        };
        angles.Enter();
        Assert.Equal((first, step), (angles.startAngle.Value, angles.nextAngle.Value));
    }

    [Theory]
    [InlineData(2, 0, 0, new[] { 2 })]
    [InlineData(3, 1, 0, new[] { 2 })]
    [InlineData(6, 1, 2, new[] { 3, 4 })]
    [InlineData(6, 1, 3, new[] { 2, 3 })]
    public void A_container_that_leads_gets_fewer_pieces(int pieces, int spread, int lead, int[] possible)
    {
        // The shares are random and this test sets no seed, so sixty draws make it very likely
        // that each possible share turns up. The set is sorted, so the expected arrays must be
        // written in ascending order.
        var seen = new SortedSet<int>();
        for (var i = 0; i < 60; i++)
        {
            var share = new JW_COO_PiecesManager
            {
                numberOfPieces = pieces,
                dispersionInRound = spread,
                prevPiecesCountFirst = lead,
                dispersionAll = 2,
                piecesInFirstCase = 0,
                piecesInSecondCase = 0,
            };
            share.Enter();
            seen.Add(share.piecesInFirstCase.Value);
            // Nothing may be lost in the split: six pieces with a lead of 3 give 3 + 3 or 2 + 4.
            // Two pieces are the exception and are shared out as four, 2 + 2.
            Assert.Equal(pieces == 2 ? 4 : pieces, share.piecesInFirstCase.Value + share.piecesInSecondCase.Value);
        }
        Assert.Equal(possible, seen);
    }

    [Fact]
    public void Each_count_of_pieces_is_drawn_once_and_then_it_is_four()
    {
        // One action serves all four draws, since it has to remember which counts are used up. The
        // order of the first three is random, hence the sorting before the comparison; the fourth
        // finds nothing left and gives 4.
        var draw = new JW_COO_randomValue { Owner = new("KIWI"), value = [2, 3, 6] };
        int[] drawn = [Next(), Next(), Next()];
        Assert.Equal([2, 3, 6], drawn.Order());
        Assert.Equal(4, Next());

        int Next()
        {
            // Clears the last result, so that an Enter that writes nothing shows up as 0 and not
            // as a repeated count.
            draw.result.Value = 0;
            draw.Enter();
            return draw.result.Value;
        }
    }

    [Theory]
    [InlineData("X.RED.VIO", "VIO")]
    [InlineData("VIO.BRO.YEL", "YEL")]
    [InlineData("RED", "RED")]
    public void The_strongest_colour_after_the_first_wins(string codes, string chosen)
    {
        // In VIO.BRO.YEL the leading VIO is passed over and YEL wins, although VIO wins over RED
        // in the first row. A single code is taken even though it is the first.
        var chooser = new JW_COO_ColorChooser { colorsCur = codes, color = "" };
        chooser.Enter();
        Assert.Equal(chosen, chooser.color.Value);
    }

    /// <summary>The finger comes down so many frames after the fruit of the next round, or before it.</summary>
    [Theory]
    [InlineData(8, 1)]
    [InlineData(-8, 0)]
    public void A_stroke_across_a_fruit_that_has_just_come_is_never_wrong(int frames, int cuts)
    {
        Rng.Seed(1);
        StartGame("FUN_KITCHEN");
        PlayToEnd("wait Fruit in Ask\nwait 2");
        EngineObject.Destroy(Host.Find("MEAL(Clone)"));
        // With negative frames the finger is already down on the board before the fruit exists,
        // and the stroke below only drags it on.
        if (frames < 0) Host.Pointer.Press(Host.PixelOf(Host.Find("Board")));
        // At least one step runs on either side of the fruit's arrival. For 8 that is 1 step
        // before and 8 after; for -8 it is 8 steps before, with the finger down, and 1 after.
        Host.Step(Math.Max(1, -frames));
        StateMachine.Broadcast("Game/Round");
        Host.StepUntil(() => Search.Find("Fruit"));
        Host.Step(Math.Max(1, frames));
        var knife = Host.Find("Knife").GetComponent<PizzaCutter>()!;
        // The knife holds the ends of its cut in world units, while the pointer works in pixels,
        // so both ends go through the camera.
        Vector2 from = Camera.Main!.WorldToScreen(knife.from);
        Vector2 to = Camera.Main.WorldToScreen(knife.to);
        if (frames > 0) Host.Pointer.Press(from);
        var isWrong = false;
        // The stroke reaches its end at i = 12 and the finger lifts at i = 14. The remaining
        // frames keep listening, so that a late WRONG is caught too.
        for (var i = 0; i < 40; i++)
        {
            Host.Pointer.Move(Vector2.Lerp(from, to, i / 12f));
            if (i == 14) Host.Pointer.Release();
            Host.Step();
            isWrong |= Host.Hears("WRONG");
        }
        Assert.False(isWrong);
        Assert.Equal(cuts, Host.Find("Fruit").GetComponent<StateMachine>()!.Get<int>("cut"));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 60)]
    public void A_glass_fills_in_its_time(float seconds, int frames)
    {
        var glass = Drawn(new("Glass"), "glass");
        var fill = new JW_COO_GlassControl { Owner = glass, nextValue = 0.8f, time = seconds };
        fill.Enter();
        var taken = 0;
        // The limit of 200 keeps a fill that never finishes from hanging the run; the range check
        // then fails instead. One second is 60 frames, and one frame more is allowed.
        while (!fill.Finished && taken < 200)
        {
            Host.Step();
            fill.Update();
            taken++;
        }
        Assert.InRange(taken, frames, frames + 1);
        Assert.Equal(0.8f, glass.GetComponent<Renderer>()!.Material!.GetFloat("_OffsetY"), 3);
    }

    /// <summary>
    /// The index puts the dirt before or after the face among the children of the head, so that
    /// picking a part by its position would fail in one of the two rows.
    /// </summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Dirt_goes_in_the_81st_frame_of_washing_and_the_face_stays(int dirtIndex)
    {
        var food = new SceneObject("Food");
        var head = Child(Child(food, "BODY"), "GOLOVA");
        var face = Drawn(Child(head, "FACE"));
        Drawn(Child(head, "MUD_GRYAZ")).Transform.SiblingIndex = dirtIndex;
        var drops = new SceneObject("Tap").AddComponent<JD2_AddKaplya>();
        // The frames add up over the calls: after 80 both parts are there, the 81st removes one,
        // and 20 more must neither remove nor fade the face.
        Wash(80);
        Assert.Equal(2, head.Transform.ChildCount);
        Wash(1);
        Assert.Equal(1, head.Transform.ChildCount);
        Wash(20);
        Assert.Equal(1, face.GetComponent<Renderer>()!.Material!.Color.a);

        void Wash(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // The touched object is set anew before each step, so that every frame counts as
                // one of washing.
                drops.coll = food;
                Host.Step();
            }
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_slots_and_signs_of_a_recipe_lie_in_a_row_without_a_written_scale_and_place(bool isStillGrowing)
    {
        var recipe = new SceneObject("Recipe");
        Drawn(Child(recipe, "Area"));
        var row = Child(recipe, "Row").Transform;
        // Entering Appear without a step leaves the recipe at the very start of its growth while
        // the row is laid out. The places and scales must come out the same as without it.
        if (isStillGrowing) new Appear { target = recipe }.Enter();
        new JW_COO_piecePositioning
        {
            Owner = recipe,
            foodNumber = 1,
            countOfPieces = 2,
            pieces = new SceneObject("Slot"),
            plusGO = new SceneObject("Sign"),
        }.Enter();
        // The row starts empty; after Enter its first child holds the slots and its second the
        // signs.
        var slots = row.GetChild(0).Children.ToArray();
        Assert.Equal(1, slots[0].LocalScale.x);
        // The Area quad is 100 units wide, so neighbouring slots lie about 18.18 units apart. The
        // sign belongs halfway between them.
        Assert.Equal(100 / 5.5f, slots[1].Position.x - slots[0].Position.x, 0.01f);
        var between = (slots[0].Position + slots[1].Position) / 2;
        Assert.Equal(0, Vector3.Distance(between, row.GetChild(1).GetChild(0).Position), 0.01f);
    }

    [Fact]
    public void A_food_takes_the_first_slot_that_is_shown_and_empty()
    {
        var towel = new SceneObject("Towel");
        var food = new SceneObject("Food");
        // The order of the children matters. Taken has a child and Hidden is inactive, so both are
        // passed over; Later would do as well, but Free comes first.
        Child(Child(towel, "Taken"), "Other");
        Child(towel, "Hidden", active: false);
        Child(towel, "Free");
        Child(towel, "Later");
        new JW_WSH_getRandomChild { Owner = towel, newParent = new((Var<SceneObject?>)towel), changeParentGO = food }.Enter();
        Assert.Equal("Free", food.Transform.Parent?.Name);
    }

    [Theory]
    [InlineData("SHL_1", "SHLYAPI")]
    [InlineData("USI_BRO", "BROVI")]
    [InlineData("OCH_2", "OCHKI")]
    [InlineData("SANDAL", "OBUV")]
    public void An_item_is_worn_in_the_slot_of_its_kind(string item, string slot) =>
        Assert.Equal(slot, JW_CRE_getTrueChildPos.SlotOf(item));

    [Fact]
    public void A_boot_is_joined_by_its_mirrored_twin()
    {
        var food = new SceneObject("Food");
        var shoes = Child(Child(Child(Child(food, "BODY"), "GOLOVA"), "Costume"), "OBUV");
        Child(shoes, "Left");
        // The right boot starts inactive. The action has to find it among the shoes by the name
        // that matches BOOT_1L, and switch it on.
        var right = Child(Child(shoes, "Right"), "BOOT_1R", active: false);
        var left = new SceneObject("BOOT_1L");
        var tilted = new SceneObject("Hand");
        tilted.Transform.EulerAngles = new(0, 0, 30);
        var join = new JW_CRE_setExcePos { sceneObject = left, parent = tilted, Food = food, boots = new SceneObject("Pair") };
        join.Enter();
        // The field sceneObject is both input and output: the left boot goes in, and the pair
        // comes out under a name made with that of the right boot.
        Assert.Equal("bootsBOOT_1R", join.sceneObject.Value?.Name);
        // The boots stand 65 to either side of the middle, and the scale of -1 mirrors the right
        // one. The left boot also takes over the 30 degrees of the hand.
        Assert.Equal((65f, -1f, -65f), (right.Transform.LocalPosition.x, right.Transform.LocalScale.x, left.Transform.LocalPosition.x));
        Assert.Equal(30, left.Transform.EulerAngles.z, 0.01f);
        Assert.True(right.ActiveInHierarchy);
    }

    [Theory]
    [InlineData(2, 0, 2, true, false)]
    [InlineData(2, 0, 3, false, false)]
    [InlineData(2, 0, 6, true, true)]
    [InlineData(3, 0, 4, true, true)]
    [InlineData(4, 0, 2, false, false)]
    [InlineData(2, 2, 4, false, true)]
    public void An_even_count_of_cuts_hides_a_food_in_two_or_three(int pieces, int before, int cuts, bool hidden, bool finished)
    {
        var food = Drawn(new("Food"));
        var look = food.GetComponent<Renderer>()!;
        var watch = new JW_COO_checkSliced { Owner = food, pieceCount = pieces, checkSlice = true };
        // The same action is entered twice with the food shown again and the count set back, so
        // anything left over from the first visit would change the second result.
        for (var visit = 0; visit < 2; visit++)
        {
            look.Enabled = true;
            watch.curSlicedCount.Value = before;
            watch.Enter();
            watch.curSlicedCount.Value = cuts;
            watch.Update();
            Assert.Equal((hidden, finished), (!look.Enabled, watch.Finished));
            watch.Exit();
        }
    }

    /// <summary>
    /// A shelf changes ends when the scroll reaches 125, and again every 200 units: 525 passes 125,
    /// 325 and 525, so three shelves go round and "3" is on top. Downwards the column holds until
    /// -75 and turns at -76. Moves add up, so 125 and then -1 bring shelf "0" back.
    /// </summary>
    [Theory]
    [InlineData(new[] { 124f }, "0")]
    [InlineData(new[] { 125f }, "1")]
    [InlineData(new[] { -75f }, "0")]
    [InlineData(new[] { -76f }, "3")]
    [InlineData(new[] { 125f, 200 }, "2")]
    [InlineData(new[] { 125f, -1 }, "0")]
    [InlineData(new[] { 525f }, "3")]
    public void A_shelf_that_leaves_comes_back_at_the_other_end(float[] moves, string top)
    {
        var column = Shelves();
        var shelves = column.AddComponent<ShelfColumn>();
        foreach (var move in moves) shelves.Scroll(move);
        Assert.Equal(top, shelves.Top.Name);
        // Distances are taken from the top shelf, so they must be 0, 200, 400 and 600 whichever
        // shelf leads; a gap or an overlap would show here.
        var drops = column.Transform.Children.Select(shelf => shelves.Top.LocalPosition.y - shelf.LocalPosition.y);
        Assert.Equal([0, 200, 400, 600], drops.Order());
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(1, 0.5f)]
    public void Scaled_shelves_follow_the_finger_and_never_end(float groupScale, float columnScale)
    {
        AddCamera();
        var group = new SceneObject("Group");
        var column = Child(group, "Column");
        foreach (var shelf in Shelves().Transform.Children) shelf.SetParent(column.Transform, keepWorld: false);
        group.Transform.LocalScale *= groupScale;
        column.Transform.LocalScale *= columnScale;
        var area = column.AddComponent<BoxCollider>();
        var scroller = new JW_CRE_scroller { owner = column };
        scroller.Enter();
        // The touch moves one pixel per frame from 300 to 400, with one Update after each step, as
        // a slow finger would.
        for (var y = 300; y <= 400; y++)
        {
            if (y == 300) Host.TouchDown(1, new(500, y));
            else Host.TouchMove(1, new(500, y));
            Host.Step();
            scroller.Update();
        }
        // The finger has moved by 200 units. In the world, the shelves are 100 units apart.
        Assert.Equal(200, column.Transform.Position.y, 0.01f);
        // The column has moved, but the area that takes the touch must stay centred, or the
        // shelves would slide out of reach.
        Assert.Equal(0, area.Bounds.center.y, 0.01f);
        // 200 units in the world are 400 in the column's own scale. That passes the turning points
        // 125 and 325, so two shelves have gone round.
        Assert.Equal("2", column.GetComponent<ShelfColumn>()!.Top.Name);
    }

    /// <summary>
    /// The shelves hang at 0, -200, -400 and -600 below the column. At height 200 they lie at 200,
    /// 0, -200 and -400, so three are above -250; at -300 none is.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 0f, 200, 100 }, new[] { 2, 3, 2 })]
    [InlineData(-300, new[] { -300f, -200, 0 }, new[] { 0, 1, 2 })]
    public void Shelves_are_drawn_only_above_the_limit(float start, float[] heights, int[] drawn)
    {
        var column = Shelves();
        column.Transform.Position = new(0, start, 0);
        var cull = new JW_CRE_switchRenderer { objs = [new((Var<SceneObject?>)column)], minYPos = -250f };
        cull.Enter();
        Assert.Equal(drawn, Array.ConvertAll(heights, DrawnAt));

        int DrawnAt(float y)
        {
            column.Transform.Position = new(0, y, 0);
            cull.Update();
            return column.Transform.Children.Count(shelf => shelf.GetComponent<Renderer>()!.Enabled);
        }
    }

    /// <summary>
    /// The answer has three values: true scrolls, false takes the item, null is still undecided. A
    /// move of (10, 50) leans about 11 degrees from upright and scrolls, while (50, 50) leans 45,
    /// beyond the 35 allowed. Before the reaction time of 0.1 seconds nothing is decided, and a
    /// finger that rests for 0.36 seconds takes the item.
    /// </summary>
    [Theory]
    [InlineData(0, 50, 0.05f, null)]
    [InlineData(10, 50, 0.2f, true)]
    [InlineData(10, -50, 0.2f, true)]
    [InlineData(50, 50, 0.2f, false)]
    [InlineData(30, 0, 0.2f, false)]
    [InlineData(29, 20, 0.2f, null)]
    [InlineData(0, 0, 0.36f, false)]
    public void An_upright_move_scrolls_and_any_other_takes_the_item(float x, float y, float seconds, bool? scrolls)
    {
        var press = new JW_CRE_foodScrollControl { scrollerReactionTime = 0.1f, minAngleTake = 35f };
        press.minDistanceToScrollX.Value = 30;
        press.minDistanceToScrollY.Value = 20;
        Assert.Equal(scrolls, press.Scrolls(new(x, y), seconds));
    }

    [Fact]
    public void A_steep_move_scrolls_without_a_written_angle() => Assert.True(new JW_CRE_foodScrollControl().Scrolls(new(10, 50), 0.1f));

    [Theory]
    [InlineData("MUD_GRYAZ", 0.5f)]
    [InlineData("FACE", 1)]
    public void Only_dirt_fades_over_130_drops_and_none_counts_on_the_plane(string part, float alpha)
    {
        var food = new SceneObject("Food");
        var head = Child(Child(food, "BODY"), "GOLOVA");
        Child(head, "EYES");
        var washed = Drawn(Child(head, part));
        var count = new SceneObject("-1") { Tag = "counter" };
        var tap = new SceneObject("Tap");
        // The counter starts at 99 and must not carry over: 65 drops on the food have to read as
        // 65. The drop on the plane would make it 66 if it counted.
        tap.AddComponent<JD1_AddKaplya>().Counter = 99;
        for (var i = 0; i < 65; i++) tap.SendMessage("OnParticleHit", food);
        tap.SendMessage("OnParticleHit", new SceneObject("Plane"));
        Host.Step();
        // The tagged object shows the count as its name. 65 of 130 drops leave the dirt at half
        // its alpha.
        Assert.Equal(("65", alpha), (count.Name, washed.GetComponent<Renderer>()!.Material!.Color.a));
    }

    [Fact]
    public void The_sound_of_washing_goes_on_between_the_drops_of_a_thin_stream()
    {
        var water = new SceneObject("Water").AddComponent<AudioSource>();
        var washing = new SceneObject("Washing").AddComponent<AudioSource>();
        var tap = new SceneObject("Tap");
        tap.AddComponent<JD1_AddKaplya>(drops =>
        {
            drops.ventil = water.SceneObject;
            drops.MoetGO = washing.SceneObject;
        });
        Host.Step();
        Assert.Equal((true, false), (water.Enabled, washing.Enabled));
        for (var drop = 0; drop < 5; drop++)
        {
            tap.SendMessage("OnParticleHit", new SceneObject("Food"));
            // Six frames are a tenth of a second, a gap that must not switch back to the sound of
            // plain water. Half a second without a drop does.
            Host.Step(6);
            Assert.Equal((false, true), (water.Enabled, washing.Enabled));
        }
        Host.StepSeconds(0.5f);
        Assert.Equal((true, false), (water.Enabled, washing.Enabled));
        tap.SendMessage("OnParticleHit", new SceneObject("Food"));
        // No step follows, so the sound has to stop at the moment the tap is switched off.
        tap.SetActive(false);
        Assert.False(washing.Enabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fade_without_a_direction_never_ends_and_one_with_both_takes_half_its_time(bool both)
    {
        var fade = new JW_HOL_Appeare_Dissapeare_Wait { objs = [Drawn(new("Food"))], timeToFinish = 1f, appare = both, dissappare = both };
        fade.Enter();
        Assert.False(fade.Finished);
        // Without a direction, 90 frames are half a second past timeToFinish and the fade still
        // runs. With both, 35 frames are enough, a little over the 30 that make half a second.
        for (var i = 0; i < (both ? 35 : 90); i++)
        {
            Host.Step();
            fade.Update();
        }
        Assert.Equal(both, fade.Finished);
    }

    [Fact]
    public void Only_the_first_fade_of_a_group_begins_one_frame_late()
    {
        var food = Drawn(new("Food"));
        var fade = new JW_COO_AplhaSetter { objs = [food], timeToFinish = 1f, appare = true, alphaOptional = true };
        float AlphaAfterOneFrame()
        {
            fade.Enter();
            Host.Step();
            fade.Update();
            return food.GetComponent<Renderer>()!.Material!.Color.a;
        }
        // The order of these two calls is the test: the action remembers that it has been entered
        // before. The first time its alpha is still 0 after one frame, the second time it is
        // already 1/60.
        Assert.Equal(0, AlphaAfterOneFrame());
        Assert.Equal(1 / 60f, AlphaAfterOneFrame(), 3);
    }

    [Fact]
    public void A_piece_lands_in_its_place_while_the_bowl_bounces()
    {
        Rng.Seed(1);
        StartGame("FUN_KITCHEN");
        // The second tap on the bowl comes a quarter of a second after the piece starts to land,
        // so the bowl moves under it. The piece must still end up at its fixed place, within half
        // a unit.
        PlayToEnd("""
            repeat until Game$meal in Share and $$FUN_KITCHEN/next
              include shared/fruit.play
            end
            let piece = $$FUN_KITCHEN/next
            tap $piece
            wait $piece in Chosen
            tap Bowl
            wait $piece in Land
            wait 0.25
            tap Bowl
            wait 1
            """);
        var landed = Host.Find("MISK").Transform.GetChild(0).Position;
        Assert.Equal(615, landed.x, 0.5f);
        Assert.Equal(85, landed.y, 0.5f);
    }

    /// <summary>
    /// Four shelves, named "0" to "3" from top to bottom and 200 units apart. The names keep the
    /// first order, so tests can tell which shelf has moved.
    /// </summary>
    private static SceneObject Shelves()
    {
        var column = new SceneObject("Column");
        for (var i = 0; i < 4; i++) Drawn(Child(column, $"{i}")).Transform.LocalPosition = new(0, -200 * i, 0);
        return column;
    }

    /// <summary>
    /// Gives an object a 100 by 100 quad and a material, for the tests that read its renderer, and
    /// returns the same object so that calls can be nested.
    /// </summary>
    private static SceneObject Drawn(SceneObject target, string shader = "KelvoUber/RGBA/TC/Blend: Alpha")
    {
        target.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(100, 100);
        target.AddComponent<MeshRenderer>().SharedMaterial = new(shader);
        return target;
    }
}
