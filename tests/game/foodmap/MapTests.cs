/*
 * Drives the food map from outside, with pointer, wheel and keys, and checks where its strip
 * stands, which scene loads and which animations run. Most of the map tests call `Begin` first,
 * act through `Host`, step time forward and then read positions or the loading flag. Nothing moves
 * between steps, so the number of seconds stepped decides whether a check sees a scroll under way
 * or at rest. The later tests build small scenes of their own around the animation components and
 * use `Hopper` to count how often a manager gives an icon its turn.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Parents;

namespace JollyDish.Tests.FoodMap;

public sealed class MapTests : FoodMapTest
{
    /// <summary>
    /// Looked up on each read, so a test that loads the map again gets the strip of the new scene
    /// and not the old one.
    /// </summary>
    private Rectangle Strip => (Rectangle)Host.Find("/Strip/View/Content").Transform;

    private float X(string name) => Host.Find(name).Transform.Position.x;

    [Theory]
    [InlineData("drag")]
    [InlineData("wheel")]
    [InlineData("key")]
    public void The_map_scrolls_with_its_layers_and_opens_no_game(string by)
    {
        Begin(Map);
        var icon = X(Second);
        var hills = X("/Hills");
        var from = Host.PixelOf(Host.Find(Second));
        // The drag starts on an icon, so it also shows that a press which moves 200 pixels is not
        // taken for a tap on that game.
        if (by == "drag") Host.Drag(from, from - new Vector2(200, 0));
        else if (by == "wheel") Host.Pointer.Turn(-1);
        else Host.Hold(Keys.Right);
        Host.StepSeconds(0.5f);
        Assert.True(X(Second) < icon - 200);
        // The hills follow at 0.7 of the icons' distance: if the icon moves by -300, the hills
        // must move by -210, give or take 1.
        Assert.Equal((X(Second) - icon) * 0.7f, X("/Hills") - hills, 1f);
        Assert.False(SceneManager.IsLoading);
    }

    [Fact]
    public void Keys_choose_a_game_bring_it_into_view_and_open_it()
    {
        Begin(Map);
        for (var i = 0; i < 8; i++) Press(Keys.Right);
        Assert.True(X(Second) < -1000);
        // Twelve presses to the left outnumber the eight to the right, so the choice is back at
        // the left end, and the single press that follows lands on the second game.
        for (var i = 0; i < 12; i++) Press(Keys.Left);
        Press(Keys.Right);
        Assert.InRange(X(Second), -900, 900);
        Host.Tap(Keys.Enter);
        Arrive(Second);

        void Press(Keys key)
        {
            Host.Tap(key);
            Host.StepSeconds(0.4f);
        }
    }

    [Fact]
    public void Keys_open_the_parents_zone()
    {
        Begin(Map);
        foreach (var key in (Keys[])[Keys.Right, Keys.Right, Keys.Right, Keys.Up, Keys.Up, Keys.Enter])
        {
            // One key at a time with 0.4 seconds between, as the path leads along the games, then
            // up to the parents' button.
            Host.Tap(key);
            Host.StepSeconds(0.4f);
        }
        Assert.NotNull(Search.First<QJ_ParentZoneController>());
    }

    [Fact]
    public void A_game_opens_although_its_key_is_pressed_while_the_map_still_scrolls()
    {
        Host.Resize(1024, 768);
        Begin(Map);
        // No time is stepped between these taps beyond what they take themselves, so Enter goes
        // down while the strip still has several icons to travel. It is held through the scroll
        // and released before the check, so the press must not be lost.
        for (var i = 0; i < 4; i++) Host.Tap(Keys.Right);
        Host.Hold(Keys.Enter);
        Host.StepSeconds(0.5f);
        Host.Release(Keys.Enter);
        Host.Step(2);
        Assert.True(SceneManager.IsLoading);
    }

    [Fact]
    public void The_first_click_after_the_keys_counts()
    {
        Begin(Map);
        Host.Tap(Keys.Right);
        Host.StepSeconds(0.5f);
        // A single tap has to start the load; a click that merely ended the use of keys would fail
        // here.
        Host.Tap(First);
        Assert.True(SceneManager.IsLoading);
    }

    [Theory]
    [InlineData(First)]
    [InlineData("HomeButton")]
    public void The_parents_zone_stays_closed_once_the_map_is_being_left(string by)
    {
        Begin(Map);
        Host.Tap(by);
        // Follows the first tap directly, while the map is on its way out. The ten steps after it
        // give a wrongly opened view time to appear.
        Host.Tap("ParentsButton");
        Host.Step(10);
        Assert.Null(Search.First<QJ_ParentZoneController>());
    }

    [Fact]
    public void A_touch_opens_no_view_on_a_map_that_is_still_covered()
    {
        Begin(First);
        Host.Tap("BackButton");
        // Stops at the moment the map is the active scene but has not fully arrived, which is when
        // the early touch must be ignored. The same tap after `Arrive` has to work, which proves
        // that the button was hit both times.
        Host.StepUntil(() => Scenes.Active?.Name == Map);
        Host.Tap("ParentsButton");
        Arrive(Map);
        Assert.Null(Search.First<QJ_ParentZoneController>());
        Host.Tap("ParentsButton");
        Assert.NotNull(Search.First<QJ_ParentZoneController>());
    }

    [Fact]
    public void A_child_who_waits_hears_the_question_again_and_sees_the_hand()
    {
        StartGame(Map);
        Host.StepUntil(() => Host.Hears("CHOOSE_GAME"));
        // Waits for the first question to end; without this the next wait would be met at once by
        // the same question.
        Host.StepUntil(() => !Host.Hears("CHOOSE_GAME"));
        Host.StepUntil(() => Host.Hears("CHOOSE_GAME"), limit: 900);
        Host.StepUntil(() => Hints.IsShowing, limit: 900);
    }

    [Fact]
    public void Back_from_a_game_its_icon_is_in_the_middle_and_after_home_the_map_begins_anew()
    {
        // The swap happens before the map is built and moves the second game from index 1 to index
        // 6. With games on both sides its icon can be scrolled to the middle, where x is 0.
        var games = GamesOrder.Instance.vs;
        (games[1], games[6]) = (games[6], games[1]);
        Begin(Second);
        Go("BackButton", Map);
        Assert.Equal(0, X(Second), 1f);

        Host.Pointer.Turn(-1);
        // Four seconds let the strip come to rest, so the position that is noted is the one the
        // map has to restore after the detour.
        Host.StepSeconds(4);
        var left = X(Second);
        SceneManager.Instance!.LoadScene("NoInternetConnection", 0);
        Arrive("NoInternetConnection");
        Go("Close", Map);
        Assert.Equal(left, X(Second), 1f);

        Go("HomeButton", "Platform_MainScreen");
        Host.Tap(640, 360);
        Arrive(Map);
        // After home the map forgets the last game: the first icon is near the left edge again,
        // 100 to 300 pixels in.
        Assert.InRange(Host.PixelOf(Host.Find(First)).x, 100, 300);
    }

    [Fact]
    public void The_first_map_and_the_map_after_home_begin_where_the_scene_puts_the_strip()
    {
        // Runs on both loads of the map in this test and moves the strip to -900, a place the
        // map's own code would hardly choose. Finding -900 twice shows that the start is taken
        // from the scene and that the scrolled place, below -1000, was dropped.
        Scenes.Loaded += (scene, _) =>
        {
            if (scene.Name == Map) Strip.AnchoredPosition = new(-900, 0);
        };
        Begin(Map);
        Assert.Equal(-900, Strip.AnchoredPosition.x);
        Host.Pointer.Turn(-1);
        Host.StepSeconds(4);
        Assert.True(Strip.AnchoredPosition.x < -1000);
        Go("HomeButton", "Platform_MainScreen");
        Host.Tap(640, 360);
        Arrive(Map);
        Assert.Equal(-900, Strip.AnchoredPosition.x);
    }

    [Fact]
    public void Escape_leads_from_the_page_without_internet_back_to_the_map()
    {
        Begin(Map);
        SceneManager.Instance!.LoadScene("NoInternetConnection", 0);
        Arrive("NoInternetConnection");
        Host.Tap(Keys.Escape);
        Arrive(Map);
    }

    [Theory]
    [InlineData(VornAppUILang.ru, "ru")]
    [InlineData(VornAppUILang.de, "en")]
    public void A_tap_says_the_name_and_the_game_loads_when_fade_and_name_are_over(VornAppUILang language, string voice)
    {
        Begin(Map);
        // German has no voice of its own in this table, so the clip is expected from the English
        // folder, while Russian uses its own.
        AppState.instance.currentLang = language;
        Host.Find(First).GetComponent<LoadLevelButton>()!.soundName = "PICCA";
        var name = Assets.Load<AudioClip>($"Sounds/{voice}/_GAMES/ANGLES_PARTS_AND_WHOLES")!;
        Host.Tap(First);
        Assert.Contains(PlayingSounds.All, source => source.Clip == name);
        // `StepUntil` gives the steps it took, at 60 a second. The load waits for 0.5 seconds and
        // then the whole clip: a name of 1.5 seconds means about 120 steps.
        Assert.Equal(0.5f + name.Length, Host.StepUntil(() => !SceneManager.IsLoading) / 60f, 0.1f);
    }

    [Fact]
    public void The_last_game_leads_to_the_first()
    {
        Begin("JollyDishStartScreen");
        Arrive(Map);
        // Covers the start, the middle, the wrap from the last game to the first, and the map
        // itself, which is no game and so has no successor.
        string?[] next = [.. new[] { First, "GAME_6", "GAME_12", Map }.Select(GameRangeCollections.Instance!.NextAfter)];
        Assert.Equal(new[] { Second, "GAME_7", First, null }, next);
    }

    [Fact]
    public void A_map_at_rest_makes_garbage_only_when_a_clip_starts()
    {
        Begin(Map);
        // Ten seconds of warm-up, so that what is allocated once at the start is not counted.
        Host.Step(600);
        // Keeps the collector from running during the measurement, as long as less than the given
        // 50 MB is allocated.
        Assert.True(GC.TryStartNoGCRegion(50_000_000));
        var frames = Enumerable.Range(0, 600).Count(_ =>
        {
            // Compares the thread's total before and after one step. The result counts frames that
            // allocated at all, not bytes; at most 30 of the 600 may do so.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Host.Step();
            return GC.GetAllocatedBytesForCurrentThread() > before;
        });
        GC.EndNoGCRegion();
        Assert.InRange(frames, 0, 30);
    }

    [Fact]
    public void Toys_and_friends_answer_a_tap()
    {
        Begin(Map);
        foreach (var name in (string[])["APPLE_TREE", "SUN", "FLOWER", "CARROT"])
        {
            Host.Tap(name);
            // Checked without a further step, so the animation has to start within the tap. The
            // name is passed as the message to show which toy failed.
            Assert.True(Host.Find(name).GetComponent<FoodAnimation>()!.IsAnimate, name);
        }
        AssertSilent();
    }

    [Fact]
    public void A_flower_that_is_scrolled_out_of_view_while_it_jumps_stands_on_the_ground_again_later()
    {
        // Adds 24 games before the map is built, which makes the strip long enough to carry the
        // flower out of view.
        for (var i = 13; i <= 36; i++) GamesOrder.Instance.Add(new() { Scene = "GAME_" + i });
        Begin(Map);
        var flower = Host.Find("FLOWER");
        var ground = flower.Transform.LocalPosition.y;
        // This slow drag places the flower; the later one takes 8 frames, so the strip leaves fast
        // enough to switch the flower off in mid-jump. On its return the height must equal the
        // noted one exactly.
        Host.Drag(new Vector2(900, 600), new Vector2(300, 600), frames: 60);
        Host.StepSeconds(2);
        Host.Tap(flower);
        Host.Drag(new Vector2(1100, 600), new Vector2(400, 600), frames: 8);
        Host.StepUntil(() => !flower.ActiveInHierarchy);
        Host.Hold(Keys.Left);
        Host.StepUntil(() => flower.ActiveInHierarchy);
        Assert.Equal(ground, flower.Transform.LocalPosition.y);
    }

    [Fact]
    public void An_icon_that_is_hidden_in_mid_hop_does_not_keep_the_others_waiting()
    {
        var icon = new SceneObject("Icon");
        var hop = icon.AddComponent<Animation>(added => added.Clip = new Clip { Name = "HOP", Length = 1 });
        var turn = icon.AddComponent<GameIconAnimation>(added => added.animationComponent = hop);
        turn.Animate();
        Assert.True(turn.IsAnimate);
        // No step follows, so `IsAnimate` must turn false by the hiding itself; a manager that
        // waits for it would otherwise wait for a clip that no longer advances.
        icon.SetActive(false);
        Assert.False(turn.IsAnimate);
    }

    [Theory]
    [InlineData(WrapMode.Loop, "JUMP")]
    [InlineData(WrapMode.PingPong, "JUMP")]
    [InlineData(WrapMode.Loop, "MISSING")]
    public void A_food_breathes_again_after_it_was_pressed(WrapMode breath, string answer)
    {
        var food = new SceneObject("Food");
        var player = food.AddComponent<Animation>(added => added.Clip = new Clip { Name = "BREATHE", Length = 1, Wrap = breath });
        player.AddClip(new Clip { Name = "JUMP", Length = 1 });
        food.AddComponent<FoodAnimation>(added =>
        {
            added.AnimationComponent = player;
            added.AnimationNames = [answer];
        });
        Host.Step();
        food.SendMessage("OnMouseDownMT");
        // Holds for the missing clip too: the press stops the breathing in all three cases, and
        // 1.1 seconds later, just past the one-second jump, it has to run again.
        Assert.False(player.IsPlayingState("BREATHE"));
        Host.StepSeconds(1.1f);
        Assert.True(player.IsPlayingState("BREATHE"));
    }

    /// <summary>
    /// Is visible and never busy, so a manager can choose it whenever a turn is due, and `Hops`
    /// counts the turns it got.
    /// </summary>
    private sealed class Hopper : Script, IAnimation
    {
        public int Hops;
        public bool IsAnimate => false;
        public bool IsVisible => true;
        public void Animate() => Hops++;
    }

    [Theory]
    [InlineData(typeof(AnimationManagerMap))]
    [InlineData(typeof(AnimationManagerStart))]
    public void Icons_hop_again_after_their_parent_was_hidden(Type manager)
    {
        var parent = new SceneObject("Icons");
        var icon = Child(parent, "Icon").AddComponent<Hopper>();
        // Hidden while the manager is added, so that its container is set before it becomes active
        // and starts.
        parent.SetActive(false);
        var made = parent.AddComponent(manager);
        if (made is AnimationManagerMap map) map.GameIconsContainer = parent;
        if (made is AnimationManagerStart start) start.basketFood = parent;
        parent.SetActive(true);
        Host.StepSeconds(1);
        var before = icon.Hops;
        parent.SetActive(false);
        parent.SetActive(true);
        Host.StepSeconds(3);
        // Needs at least one hop before the hiding and at least one more after it: with 2 before,
        // the total must be 3 or higher.
        Assert.InRange(before, 1, icon.Hops - 1);
    }

    [Fact]
    public void A_hidden_food_does_not_keep_the_rest_of_its_basket_waiting()
    {
        var basket = new SceneObject("Basket");
        var hopper = Child(basket, "Seen").AddComponent<Hopper>();
        var hidden = Child(basket, "Hidden", active: false);
        var player = hidden.AddComponent<Animation>(added => added.Clip = new Clip { Name = "JUMP", Length = 1 });
        hidden.AddComponent<FoodAnimation>(added =>
        {
            added.AnimationComponent = player;
            added.AnimationNames = ["JUMP"];
        });
        new SceneObject("Turns").AddComponent<AnimationManagerStart>(added => added.basketFood = basket);
        Host.StepSeconds(5);
        // About one hop a second is expected in 5 seconds. Turns spent on the hidden food would
        // push the count below 4.
        Assert.InRange(hopper.Hops, 4, 5);
    }

    [Theory]
    [InlineData(WrapMode.Loop)]
    [InlineData(WrapMode.ClampForever)]
    public void A_clip_that_never_ends_does_not_keep_the_others_waiting(WrapMode wrap)
    {
        var basket = new SceneObject("Basket");
        var hopper = Child(basket, "Hopper").AddComponent<Hopper>();
        var icon = Child(basket, "Icon").AddComponent<Animation>(added => added.Clip = new Clip { Name = "SWAY", Length = 1, Wrap = wrap });
        icon.SceneObject.AddComponent<GameIconAnimation>(added => added.animationComponent = icon);
        var food = Child(basket, "Food").AddComponent<Animation>(added =>
            added.Clip = new Clip { Name = "BREATHE", Length = 1, Wrap = WrapMode.Loop });
        food.AddClip(new Clip { Name = "DANCE", Length = 1, Wrap = wrap });
        food.SceneObject.AddComponent<FoodAnimation>(added =>
        {
            added.AnimationComponent = food;
            added.AnimationNames = ["DANCE"];
        });
        new SceneObject("Turns").AddComponent<AnimationManagerStart>(added => added.basketFood = basket);
        Host.StepSeconds(9);
        // Three members share 9 seconds, so the hopper gets about a third of the turns. A manager
        // that waited for the endless clip to finish would stop at one or two.
        Assert.InRange(hopper.Hops, 2, 4);
        // The endless clip is not cut off to let the others go on; it still plays after its turn
        // has passed.
        Assert.True(food.IsPlayingState("DANCE"));
    }
}
