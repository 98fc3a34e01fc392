/*
 * Tests the barn game at two levels: single actions are filled by hand and run with `Enter`, and a
 * few tests play the real scene by a script. `Choose` sets the level and runs the level chooser,
 * whose globals the later actions read, so it has to come before `Deal`. `Deal` empties the
 * buckets, restocks the pantry and hands out right foods, wrong foods and samples. The four
 * objects held in fields are the buckets these actions share within one test.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class BarnTests : GameTest
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each starts with empty buckets.
    /// </summary>
    private readonly SceneObject right = new("Right"), wrong = new("Wrong"), trash = new("Trash"), samples = new("Samples");

    [Theory]
    [InlineData(0, 0, 3, 0, 1.7f, "")]
    [InlineData(16, 1, 1, 0, 1, "")]
    [InlineData(-3, -3, 1, 0, 1, "")]
    [InlineData(4, 4, 2, 2, 1, "bonus")]
    [InlineData(8, 8, 2, 0, 1.7f, "bonus light")]
    [InlineData(13, 13, 3, 2, 1.5f, "fog bonus")]
    public void A_level_sets_its_globals_and_its_extras(int asked, int stored, int rightKinds, int wrongKinds, float wait, string shown)
    {
        SceneObject[] extras = [new("fog"), new("bonus"), new("light")];
        // Asking for 16 stores level 1, while 0 and -3 stay as they are; -3 still gets the values
        // of level 1. The extras are active when made, so an empty list shows that the level
        // switched them off.
        Choose(asked, extras[0], extras[1], extras[2]);
        // The level is read by its literal name, which pins that name as well as the value.
        Assert.Equal((stored, rightKinds, wrongKinds), (Int("QZ/AMB/LevelNum"), Int(BarnGlobals.RightKinds), Int(BarnGlobals.WrongKinds)));
        Assert.Equal(wait, Globals.Get<float>(BarnGlobals.WaitTo));
        Assert.Equal(shown, string.Join(' ', extras.Where(extra => extra.ActiveSelf).Select(extra => extra.Name)));
    }

    [Fact]
    public void A_level_that_lacks_its_light_changes_nothing()
    {
        var fog = new SceneObject("fog");
        Choose(1, fog);
        // Level 15 is stored, but the chooser sets nothing further when the light is missing: the
        // kinds are still 1, from level 1.
        Choose(15, fog);
        Assert.Equal((15, 1, false), (Int(BarnGlobals.Level), Int(BarnGlobals.RightKinds), fog.ActiveSelf));
    }

    [Fact]
    public void Who_catches_foods_before_the_cart_has_stopped_hears_the_question_once()
    {
        // Makes the random draw the same on each run.
        Rng.Seed(1);
        StartGame("AMBAR_SC");
        PlayToEnd("wait Game in Arrive");
        // Asks while the cart is still arriving; the question the cart puts when it stops must not
        // come on top of this one.
        Search.First<Cart>()!.AskForMissing();
        var times = 0;
        var isHeard = false;
        Host.StepUntil(() =>
        {
            var wasHeard = isHeard;
            isHeard = Host.Hears("WHO");
            // Counts beginnings, not frames: heard in frames 2 to 90 without a pause is one. The
            // wait ends when the question has been heard and the narrator is silent.
            if (isHeard && !wasHeard) times++;
            return times > 0 && !Narrator.IsSpeaking;
        }, limit: 1200);
        Assert.Equal(1, times);
    }

    [Theory]
    [InlineData(1, 1, 1, 0, 3, 3)]
    [InlineData(4, 2, 2, 2, 6, 9)]
    [InlineData(5, 2, 1, 2, 6, 9)]
    [InlineData(7, 3, 3, 2, 8, 12)]
    [InlineData(14, 3, 1, 2, 10, 13)]
    public void Every_deal_has_the_kinds_colours_and_number_of_foods_of_its_level(
        int level, int rightKinds, int rightColours, int wrongKinds, int fewest, int most)
    {
        var pantry = RealPantry();
        Choose(level);
        // Each deal is drawn at random, so a rule is checked on twelve of them, all from the same
        // restocked pantry.
        for (var deal = 0; deal < 12; deal++)
        {
            var total = Deal(pantry);
            var wanted = Children.Of(right);
            var others = Children.Of(wrong);
            Assert.Equal(wanted.Select(food => food.Name).Distinct(), Children.Of(samples).Select(sample => sample.Name));
            // Counts the different numbers of copies, so kinds must not share a number: 2, 3 and 4
            // copies give 3, but 2, 2 and 4 would give 2.
            Assert.Equal(rightKinds, wanted.CountBy(food => food.Name).Select(kind => kind.Value).Distinct().Count());
            Assert.Equal(rightColours, wanted.DistinctBy(food => food.Tag).Count());
            Assert.InRange(wanted.Length, fewest, most);
            // The number that was drawn must match the foods really lying in the wrong bucket,
            // lookalikes included.
            Assert.Equal((wrongKinds, total), (others.DistinctBy(food => food.Name).Count(), others.Length));
            Assert.DoesNotContain(others, other => wanted.Any(food => food.Name == other.Name));
            // Below level 7 no wrong food has the tag of a wanted one; from level 7 on each of
            // them has, which makes them lookalikes. Without wrong foods, as on level 1, this
            // passes at once.
            Assert.All(others, other => Assert.Equal(level >= 7, wanted.Any(food => food.Tag == other.Tag)));
        }
    }

    [Fact]
    public void Too_few_wrong_copies_for_their_kinds_give_one_each()
    {
        // Three kinds share a draw fixed at 2 copies, so two kinds get one copy each and the third
        // gets none.
        new QZ_AMBAR_SettingLevels { secondaryFoodTypesCount = 3, wrongFoodCopiesFrom = 2, wrongFoodCopiesTo = 2 }.Enter();
        Deal(RealPantry());
        Assert.Equal([1, 1], Children.Of(wrong).CountBy(food => food.Name).Select(kind => kind.Value));
    }

    [Fact]
    public void The_train_stands_in_the_middle()
    {
        // Needed because the tractor's position is its middle: half the length, 170, leads to its
        // front.
        const float tractorLength = 340;
        foreach (var kind in (string[])["PEAR", "PLUM", "CORN"])
        {
            Child(samples, kind);
            Child(right, kind);
        }
        SceneObject wagons = new("Wagons"), tractor = new("Tractor");
        var cart = new SceneObject("Cart").AddComponent<Cart>(made =>
        {
            made.samples = samples;
            made.right = right;
            made.wagons = wagons;
            made.tractor = tractor;
            made.wagon = Assets.Load<SceneObject>("Games/AMBAR_SC/WAGON")!;
            made.seat = Assets.Load<SceneObject>("Games/AMBAR_SC/SEAT")!;
        });
        cart.Couple();
        var rear = wagons.Transform.GetChild(0).LocalPosition.x;
        var front = tractor.Transform.LocalPosition.x + tractorLength / 2;
        // The two ends must be mirror images around zero: a tractor at 130 has its front at 300,
        // so the rear must be at -300.
        Assert.Equal(0, rear + front, 0.01f);
    }

    [Fact]
    public void Nobody_asks_for_foods_that_were_found_while_the_cart_drove_in()
    {
        StartGame("AMBAR_SC");
        PlayToEnd("wait Game in Arrive");
        var cart = Host.Find("Cart").GetComponent<Cart>()!;
        // Books the wanted foods before the cart has stopped, so nothing is left to ask for when
        // it does.
        foreach (var food in Children.Of(cart.right)) cart.Book(food);
        PlayToEnd("wait Game in Leave\nexpect no heard WHO");
    }

    [Fact]
    public void The_second_tap_of_a_double_tap_meets_no_other_food_in_the_same_hideout()
    {
        var hideouts = new SceneObject("Hideouts").AddComponent<Hideouts>(made =>
        {
            made.right = right;
            made.wrong = wrong;
        });
        // A single spot, so both foods have to compete for it.
        Child(hideouts.SceneObject, "Spot").AddComponent<Hideout>();
        var first = Peeping(right, "PEAR");
        var second = Peeping(wrong, "PLUM");
        hideouts.HideAll();
        first.Enter();
        second.Enter();
        first.Update();
        first.Exit();
        hideouts.Leave(first.Owner);
        // The spot stays closed for a while after it is left: 0.4 seconds later the second food is
        // still refused, and at 0.4 + 0.3 = 0.7 seconds it gets in.
        Host.StepSeconds(0.4f);
        second.Update();
        Assert.Equal((true, false), (first.Finished, second.Finished));
        Host.StepSeconds(0.3f);
        second.Update();
        Assert.True(second.Finished);

        TakeHideout Peeping(SceneObject group, string name) =>
            new() { Owner = Child(group, name), hideouts = hideouts.SceneObject, storePosition = Vector3.Zero, storeSide = "" };
    }

    [Theory]
    [InlineData(0, -11, 0.15f, false, false)]
    [InlineData(0.5f, 0, -20.5f, true, false)]
    [InlineData(0.625f, 0.4f, -20.5f, true, true)]
    [InlineData(0.9f, 11, -0.04f, false, true)]
    public void A_start_lies_outside_one_of_three_edges(float share, float x, float y, bool bottom, bool onRight)
    {
        // With lx 10 and ly 20, the points at x -11 and 11 lie beyond the sides and y -20.5 lies
        // below the bottom. On the bottom edge the side flag follows x: 0 is not right, 0.4 is.
        var start = new StartPosForPryatki { x = 2, y = 1, lx = 10, ly = 20, z = 3 }.At(share);
        Assert.InRange(Vector3.Distance(new(x, y, 3), start.point), 0, 0.001f);
        Assert.Equal((bottom, onRight), (start.bottom, start.right));
    }

    [Theory]
    [InlineData("LS", -9, 2)]
    [InlineData("TR", 11, 22)]
    [InlineData("BS", 1, -18)]
    [InlineData("rs", 0, 0)]
    public void A_side_code_moves_the_point(string side, float x, float y)
    {
        var move = new QZ_AMBAR_SetDeltaPosToMove
        {
            finishPos = new Vector3(1, 2, 0),
            dX = 10,
            dY = 20,
            sideToLook = side,
            storeNewFinishPos = Vector3.Zero
        };
        // The first letter picks the direction: L gives 1 - 10 = -9, T with R gives 1 + 10 and 2 +
        // 20, B gives 2 - 20 = -18. The codes depend on case, so "rs" leaves the result at zero
        // and not at the finish position.
        move.Enter();
        Assert.Equal(new(x, y, 0), move.storeNewFinishPos.Value);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_bell_works_once_and_gives_the_waits_back(bool cutShort)
    {
        Globals.Set(BarnGlobals.WaitTo, 3f);
        var bell = new SceneObject("Bell");
        // With 1000 seconds the bell cannot end in time, so in that case the wait of 3 can come
        // back only through its destruction.
        bell.AddComponent<QZ_AMBAR_SwitchOftenLookOut>().continuance = cutShort ? 1000 : 0.2f;
        bell.SendMessage("OnMouseDownMT");
        bell.SendMessage("OnMouseDownMT");
        // The second press must not shorten the waits again.
        Assert.Equal(2, Globals.Get<float>(BarnGlobals.WaitTo));
        if (cutShort) EngineObject.Destroy(bell);
        WaitUntil(() => Globals.Get<float>(BarnGlobals.WaitTo) == 3);
    }

    [Fact]
    public void A_bell_that_ends_in_the_next_level_leaves_the_waits_of_that_level_alone()
    {
        Choose(2);
        var bell = new SceneObject("Bell");
        bell.AddComponent<QZ_AMBAR_SwitchOftenLookOut>().continuance = 0.2f;
        bell.SendMessage("OnMouseDownMT");
        // Level 3 sets its own wait of 1 while the bell is still running. When the bell ends it
        // must not write back what it remembered from level 2.
        Choose(3);
        Host.StepSeconds(0.5f);
        Assert.Equal((false, 1), ((bool)bell, Globals.Get<float>(BarnGlobals.WaitTo)));
    }

    [Fact]
    public void The_balls_fly_until_the_last_of_two_bonuses_ends()
    {
        foreach (var seconds in (float[])[0.5f, 1])
        {
            var ball = new SceneObject("Ball");
            ball.AddComponent<QZ_AMBAR_SwitchShootMode>().continuance = seconds;
            ball.SendMessage("OnMouseDownMT");
        }
        // Both bonuses start together. At 0.8 seconds the shorter one is over but the longer one
        // still counts; at 1.2 seconds both are.
        Host.StepSeconds(0.8f);
        Assert.True(Globals.Get<bool>(BarnGlobals.Throwing));
        Host.StepSeconds(0.4f);
        Assert.False(Globals.Get<bool>(BarnGlobals.Throwing));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_bubble_swells_and_vanishes_without_turning_upside_down(float mirrored)
    {
        var bubble = new SceneObject("Bubble").Transform;
        bubble.LocalScale = new(mirrored, 1, 1);
        bubble.SceneObject.AddComponent<QZ_AMBAR_SplashEffect>();
        // Three steps catch the bubble while it is still swelling. A mirrored bubble must keep its
        // sign, so x is compared with y times the sign.
        Host.Step(3);
        Assert.Equal((mirrored * bubble.LocalScale.y, true), (bubble.LocalScale.x, bubble.LocalScale.y > 1.05f));
        Host.StepSeconds(0.5f);
        // Exactly zero, since a scale that passed below zero would turn the picture over. The
        // depth stays 1.
        Assert.Equal(new(0, 0, 1), bubble.LocalScale);
    }

    [Theory]
    [InlineData("PEAR", "Right")]
    [InlineData("PLUM", "Wrong")]
    [InlineData("", null)]
    public void A_hiding_point_is_filed_by_the_name_of_its_food(string rightName, string? expected)
    {
        var point = new SceneObject("Point");
        var choice = new QZ_AMBAR_ChooseParentForHidePoint
        {
            Owner = At(point, "PEAR", 0),
            rightName = rightName,
            rightParent = right,
            wrongParent = wrong,
        };
        choice.Enter();
        Assert.Equal(expected, point.Transform.Parent?.Name);
    }

    [Theory]
    [InlineData(false, true, "right:True")]
    [InlineData(false, false, "left:False")]
    [InlineData(true, false, "low left:False,low right:True")]
    public void A_side_has_its_clip_and_the_bottom_draws_one(bool bottom, bool onRight, string expected)
    {
        var seen = new SortedSet<string>();
        // At the bottom the clip is drawn at random, so fifty draws collect both results. The side
        // flag goes in as false and has to be rewritten to match the clip drawn.
        for (var i = 0; i < 50; i++)
        {
            var pick = new Pryatki_SetAnim
            { anims = new(["low right", "low left", "right", "left"]), boolBottom = bottom, boolRight = onRight, storeAnimName = "" };
            pick.Enter();
            seen.Add($"{pick.storeAnimName.Value}:{pick.boolRight.Value}");
        }
        Assert.Equal(expected, string.Join(',', seen));
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    [InlineData(95, false)]
    public void A_spot_is_free_when_no_child_of_either_parent_is_nearer_than_the_distance(float x, bool free)
    {
        At(right, "PEAR", 0);
        At(wrong, "PLUM", 100);
        var check = new CheckPosForPikabooGO
        { posToTest = new Vector3(x, 0, 500), Parent1 = right, Parent2 = wrong, distance = 10, storeValue = !free };
        check.Enter();
        Assert.Equal(free, check.storeValue.Value);
    }

    [Theory]
    [InlineData(105, true)]
    [InlineData(110, false)]
    [InlineData(0, false)]
    [InlineData(0, true, false)]
    public void Only_a_near_shadow_of_the_same_name_is_picked(float x, bool found, bool hasDistance = true)
    {
        At(right, "PLUM", 0);
        var shadow = At(right, "PEAR", 100);
        var food = At(wrong, "PEAR", x);
        var pick = new PickShadowEventScript { Owner = food, ParentShadow = right, ParentGO = food, store = trash };
        // Without a distance there is no limit, so the shadow is found from 100 away. With 10, a
        // gap of 5 is near enough but a gap of exactly 10 is not, and the store keeps its old
        // value.
        if (hasDistance) pick.Distance = 10;
        pick.Enter();
        Assert.Same(found ? shadow : trash, pick.store.Value);
    }

    private static SceneObject At(SceneObject parent, string name, float x)
    {
        var child = Child(parent, name);
        child.Transform.Position = new(x, 0, 0);
        return child;
    }

    private static int Int(string global) => Globals.Get<int>(global);

    private static void Choose(int level, SceneObject? fog = null, SceneObject? bonus = null, SceneObject? light = null)
    {
        // The chooser reads the level from this global, so it has to be set before `Enter`.
        Globals.Set(BarnGlobals.Level, level);
        new QZ_AMBAR_LevelChooser { Owner = new("Level"), fogger = fog, bonusGenerator = bonus, light = light }.Enter();
    }

    /// <summary>
    /// A copy, so that dealing does not alter the loaded asset.
    /// </summary>
    private static SceneObject RealPantry() => EngineObject.Clone(Assets.Load<SceneObject>("Games/AMBAR_SC/PANTRY")!);

    /// <summary>Gives the number of wrong copies that was drawn.</summary>
    private int Deal(SceneObject pantry)
    {
        foreach (var bucket in (SceneObject[])[right, wrong, samples]) bucket.Transform.DetachChildren();
        // Restocking comes before the foods are made, because the deal before has taken from the
        // pantry.
        new RestockPantry { Owner = pantry, trash = trash }.Enter();
        var make = new QZ_AMBAR_CreateFoodForGame
        { Owner = pantry, rightBucket = right, wrongBucket = wrong, trash = trash, telegaNeedsFood = samples, storeWrongFoodCount = 0 };
        make.Enter();
        // Runs after the foods are made, because it needs the number drawn there as its total.
        new AddLookalikes { trash = trash, wrongBucket = wrong, total = make.storeWrongFoodCount.Value }.Enter();
        return make.storeWrongFoodCount.Value;
    }
}
