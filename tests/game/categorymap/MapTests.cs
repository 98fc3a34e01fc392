/*
 * Plays the whole category map as a child would, from opening it to entering games and coming
 * back. A test first sets stored preferences or game categories, then calls Begin, goes to a page
 * with Choose or Swipe, acts, lets time pass and checks the shown page, the opened scene or what
 * was stored. That order matters, because the map reads categories and preferences as it opens.
 * The last tests cover the waiting of the bootstrap scene and the layout functions, which need no
 * map. Unless a test changes it, the pages run LETTERS, PUZZLES, COUNTING and round again.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;

namespace JollyDish.Tests.CategoryMap;

public class CategoryMapTests : CategoryMapTest
{
    /// <summary>
    /// Heights in pixels for a finger: a swipe at StripY moves the strip of categories, one at
    /// PagesY moves the pages below it.
    /// </summary>
    private const float StripY = 540, PagesY = 230;

    /// <summary>
    /// The finger is released exactly where it went down, so comparing the two places would see a
    /// tap. The way in between, up to 200 pixels, has to rule the tap out.
    /// </summary>
    [Fact]
    public void A_child_who_drags_the_page_away_and_back_opens_no_game()
    {
        Begin(Icons);
        Choose("COUNTING");
        var icon = Icon("1H");
        Vector2 place = Camera.Main!.WorldToScreen(icon.Transform.Position);
        Host.Pointer.Press(place);
        Host.Step();
        foreach (var shift in new[] { 40, 80, 120, 160, 200, 160, 120, 80, 40, 0 })
        {
            Host.Pointer.Move(place + new Vector2(shift, 0));
            Host.Step(3);
        }
        Host.Pointer.Release();
        Host.StepSeconds(2);
        Assert.Equal(Icons, Scenes.Active!.Name);
    }

    [Fact]
    public void A_swipe_on_a_page_that_does_not_move_opens_no_game()
    {
        Begin(Icons);
        Choose("COUNTING");
        // While this component exists nothing scrolls, so the movement of the page cannot show
        // that the finger swiped. The finger's own path has to count, both when it ends 60 pixels
        // away and when it comes back to its start.
        var hold = new SceneObject().AddComponent<ScrollEnableControl>();
        Host.Step(3);
        var place = Host.PixelOf(Icon("1H"));
        Host.Drag(place, place + new Vector2(60, 0));
        Assert.False(SceneManager.IsLoading);
        Host.Pointer.Press(place);
        foreach (var shift in new[] { 0, 60, 0 })
        {
            Host.Pointer.Move(place + new Vector2(shift, 0));
            Host.Step();
        }
        Host.Pointer.Release();
        Host.Step();
        Assert.False(SceneManager.IsLoading);
        // Once the hold is gone a plain tap on the same icon opens the game, which proves that the
        // icon worked and that only the swipes were refused.
        EngineObject.Destroy(hold);
        Host.Tap(Icon("1H"));
        Assert.True(SceneManager.IsLoading);
    }

    [Fact]
    public void Arrow_keys_choose_only_games_and_categories_that_can_be_seen()
    {
        // There are more categories than the window has room for.
        string[] categories = ["LETTERS", "NUMBERS", "COUNTING", "MATH", "COLORS", "PUZZLES", "CREATION", "JOLLY_GAMES"];
        // Replaces the categories set by the constructor and must run before Begin. Twelve games
        // over eight names give the first four categories two games each and the others one, so
        // none is empty.
        foreach (var (index, game) in GamesOrder.Instance.games.Index()) game.Category = categories[index % categories.Length];
        Begin(Icons);
        var menu = Search.First<MapKeys>()!.GetComponent<InputMTMenu>()!;
        foreach (var key in (Keys[])[Keys.Right, Keys.Up, Keys.Right, Keys.Right, Keys.Right, Keys.Right, Keys.Left, Keys.Left, Keys.Left])
        {
            Host.Tap(key);
            Host.StepSeconds(0.5f);
            // After each key the selection has to lie within the width of the screen and must not
            // be scaled to zero, since either would leave the child with a choice that cannot be
            // seen.
            Assert.InRange(Host.PixelOf(menu.Selected!).x, 0, Screen.Width);
            Assert.NotEqual(0, menu.Selected!.Transform.LocalScale.x);
        }
    }

    [Fact]
    public void A_menu_leads_to_every_category_by_finger_and_by_keys()
    {
        Begin(Icons);
        var menu = new SceneObject("Menu");
        menu.Transform.Position = new(0, 0, -500);
        var strip = Search.First<PaginationControl>()!.SceneObject;
        new CategoryMenuCreater { Owner = menu, categoryContainer = strip, UIContainer = menu }.Enter();
        var entries = menu.GetComponentsInChildren<CategoryInputController>();
        // The menu lists the categories in an order that differs from that of the strip, so
        // entries[1] is COUNTING here. Selectable is what lets the keys reach an entry, while the
        // tap below covers the finger.
        Assert.Equal(["LETTERS", "COUNTING", "PUZZLES"], entries.Select(entry => entry.Name));
        Assert.All(entries, entry => Assert.True(entry.GetComponent<InputMTButton>()!.Selectable));
        Host.Tap(entries[1].SceneObject);
        Host.StepSeconds(1.5f);
        Assert.Equal("COUNTING", Page);
    }

    [Fact]
    public void A_tap_on_a_category_changes_nothing_while_a_game_opens()
    {
        Begin(Icons);
        Choose("COUNTING");
        // The first tap starts the loading of Second, and the tap on LETTERS falls into that time.
        // If it counted, the game would open with the wrong current category, and its way on and
        // back would lead to another page.
        Host.Tap(Icon("1H"));
        Host.Tap(Search.First<PaginationControl>()!.Transform.Find("LETTERS")!.SceneObject);
        Arrive(Second);
        Assert.Equal("COUNTING", CategoryOrder.Current);
    }

    [Fact]
    public void The_name_of_a_game_is_not_cut_off_by_the_name_of_its_category()
    {
        Begin(Icons);
        Host.Drag(new Vector2(200, PagesY), new Vector2(900, PagesY));
        // The new page is almost at rest now, but its category has not been named yet.
        Host.Step(10);
        // The scroller is asked for its page because Icon takes the first page it finds, which
        // need not be the new one while pages are still moving.
        Host.Tap(Search.First<ScrollMenuControll>()!.Page!.Transform.Find("1H")!.SceneObject);
        Assert.True(SceneManager.IsLoading);
        // The check comes before the step, so it starts in the very frame of the tap and covers 30
        // frames in which a late category name could interrupt the name of the game.
        for (var frame = 0; frame < 30; frame++, Host.Step()) Assert.False(Host.Hears("COUNTING"));
    }

    [Fact]
    public void After_the_poll_the_child_hears_the_chosen_category_and_then_the_question_what_to_play()
    {
        StartGame(Icons);
        Host.StepUntil(() => Scenes.Active?.Name == Icons && !SceneManager.IsLoading);
        // HelpView stands in for the open poll. The interest is stored while it is open and the
        // mode is then reset, which is the moment when the map has to read the answer.
        AppState.instance.uiViewMode = VornAppUIViewMode.HelpView;
        Host.StepSeconds(1);
        PlayerPrefs.SetString("poll/CategoriesOrderBasedOnInterests", "8");
        AppState.instance.uiViewMode = 0;
        // The wait ends at whichever sound comes first, and the next line then shows that it was
        // the category. Later the question must start only when the category is no longer heard,
        // so the two do not overlap.
        Host.StepUntil(() => Host.Hears("PUZZLES") || Host.Hears("CHOOSE_GAME"));
        Assert.False(Host.Hears("CHOOSE_GAME"));
        Host.StepUntil(() => Host.Hears("CHOOSE_GAME"));
        Assert.False(Host.Hears("PUZZLES"));
    }

    [Fact]
    public void After_the_poll_the_map_shows_the_first_interest_even_if_the_order_stays_the_same()
    {
        Begin(Icons);
        var first = Page;
        Choose("PUZZLES");
        AppState.instance.uiViewMode = VornAppUIViewMode.HelpView;
        Host.StepSeconds(1);
        // Only the current category is stored and no new order, so a map that reacts just to a
        // changed order would stay on PUZZLES.
        PlayerPrefs.SetString("Omnix/curCategory", first);
        AppState.instance.uiViewMode = 0;
        Host.StepSeconds(2);
        Assert.Equal(first, Page);
    }

    /// <summary>
    /// The swipe covers 80 pixels in 4 or 12 frames, so the finger is still moving when it lifts.
    /// That motion has to carry the strip on to PUZZLES, whereas a slow pull of 20 pixels lets it
    /// fall back.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(12)]
    public void A_short_swipe_that_is_let_go_in_motion_moves_the_strip_to_the_next_category(int frames)
    {
        Begin(Icons);
        Swipe(700, 620, StripY, frames);
        Assert.Equal("PUZZLES", Page);
    }

    [Fact]
    public void A_category_is_enlarged_only_while_it_is_touched()
    {
        Begin(Icons);
        Swipe(700, 560, StripY);
        AssertNoneIsEnlarged();

        // The strip still moves to the first of these categories, so it ignores the second one.
        Choose("LETTERS", seconds: 0.2f);
        // This tap comes 0.2 seconds after the one on LETTERS. A tile whose tap is ignored must
        // not stay enlarged either.
        Choose("COUNTING", seconds: 2);
        AssertNoneIsEnlarged();

        var counting = Search.First<PaginationControl>()!.Transform.Find("COUNTING")!;
        Host.Pointer.Press(Host.PixelOf(counting.SceneObject));
        Host.StepSeconds(0.5f);
        // The pointer is still down here. Half a second is enough for the sign to reach its full
        // 1.25.
        Assert.Equal(1.25f, counting.Find("Sign")!.LocalScale.x);

        static void AssertNoneIsEnlarged()
        {
            var signs = Search.First<PaginationControl>()!.Transform.Children.Select(tile => tile.Find("Sign")!);
            Assert.All(signs, sign => Assert.Equal(Vector3.One, sign.LocalScale));
        }
    }

    [Fact]
    public void An_icon_that_is_pressed_while_it_hops_keeps_its_size()
    {
        Begin(Icons);
        var icons = Search.First<SetIconsPositions>()!.GetComponentsInChildren<CategoryIcon>();
        CategoryIcon? hopping = null;
        // The press has to land in the middle of a hop, when the scale is already above 1.02. If
        // the icon took that scale for its resting size, it would stay too large.
        Host.StepUntil(() => (hopping = icons.FirstOrDefault(icon => icon.Transform.LocalScale.x > 1.02f)) != null);
        var place = Host.PixelOf(hopping!.SceneObject);
        Swipe(place.x, place.x + 60, place.y);
        // By now the next icon may hop.
        Host.StepUntil(() => hopping.Transform.LocalScale == Vector3.One);
    }

    [Fact]
    public void One_setting_makes_play_open_this_map_with_every_game_and_no_empty_category()
    {
        // The setting is changed on the loaded template, before StartGame makes use of it.
        Assets.Load<SceneObject>(ApplicationManager.Template)!.GetComponent<ApplicationManager>()!.firstMap = "Bootstrap";
        StartGame("JollyDishStartScreen");
        Arrive(Icons);
        Assert.Equal(["LETTERS", "PUZZLES", "COUNTING"], Tiles);
        Assert.Equal("LETTERS", Page);
        // Each pair is a category number and a game index. The pairs follow the strip: games 3 to
        // 11 under 11 for LETTERS, game 2 under 8 for PUZZLES, then games 0 and 1 under 2 for
        // COUNTING, so all twelve are there.
        Assert.Equal("11>3_11>4_11>5_11>6_11>7_11>8_11>9_11>10_11>11_8>2_2>0_2>1", IconsPool.FreeGamesOrder);
        Assert.Equal(["HomeButton"], ButtonsInView());
        AssertSilent();
    }

    [Fact]
    public void The_poll_already_covers_the_map_when_the_fader_lifts()
    {
        // Undoes the constructor, which keeps the poll away from the other tests. The variable
        // stays null if no scene loads or no PollOpener is found, and the check at the end fails
        // on null as well as on false.
        JollyDishes.PlayerPrefs.SetInt("poll/DontShowAgain", 0);
        bool? covers = null;
        SceneManager.SceneLoaded += () => covers = Search.First<PollOpener>()?.HasPage;
        Begin(Icons);
        Assert.True(covers);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_map_that_shows_its_icons_after_an_intro_still_leads_from_game_to_game(bool poolNamesParts)
    {
        SceneObject[] parts = [];
        Scenes.Loaded += (scene, _) =>
        {
            if (scene.Name != Icons) return;
            var pool = Search.First<Map_GeneratePoolIcons>()!;
            // The pool either gets its two containers by reference or has to find the icons
            // without that help. Both ways must work although the parts are inactive when the
            // scene loads.
            if (poolNamesParts)
            {
                pool.CategoriesContainer = Host.Find("/ICONS_PLACES/CONTAINER");
                pool.CategoriesButtons = Host.Find("/CATEGORY/SCROLL_BAR/SCROLL_CONTROL");
            }
            parts = [Host.Find("/CATEGORY"), Host.Find("/ICONS_PLACES")];
            foreach (var part in parts) part.SetActive(false);
        };
        Begin(Icons);
        foreach (var part in parts) part.SetActive(true);
        Host.StepSeconds(1);
        Choose("COUNTING");
        Host.Tap(Icon("1H"));
        Arrive(Second);
        // COUNTING holds the games 0 and 1, so the one after Second is First again. This works
        // only if the pool knows the icons that appeared late.
        Go("NextButton", First);
    }

    [Fact]
    public void A_game_leads_to_the_next_of_its_page_and_back_where_both_are_favourites_and_no_longer_new()
    {
        Begin(Icons);
        Choose("COUNTING");
        Assert.True(Icon("1H").Transform.Find("NEW")!.SceneObject.ActiveSelf);
        Host.Tap(Icon("1H"));
        Arrive(Second);
        // The current game is stored as a category number and a game index, here category 2 and
        // game 1.
        Assert.Equal(("2", "2>1"), (IconsPool.CurrentCategory, IconsPool.CurrentGame));
        Go("NextButton", First);
        Go("NextButton", Second);
        Go("BackButton", Icons);
        Assert.Equal("COUNTING", Page);
        // Second was opened twice on this trip, once from its icon and once through NextButton,
        // yet just one favourite event may be sent.
        var report = Assert.Single(EventLog.Events, e => e.Name == "app_goo_gp_fav").Parameters;
        Assert.Equal($"{Second} COUNTING 2", $"{report["minigame"]} {report["category"]} {report["size"]}");
        Assert.False(Icon("0H").Transform.Find("NEW")!.SceneObject.ActiveSelf);
        Assert.Equal(["LETTERS", "PUZZLES"],
            Search.All<CategoryNewIconControll>().Where(tile => tile.attention!.ActiveSelf).Select(tile => tile.Name));
        // Each entry is a game index with its size letter and the number of times it was opened,
        // the highest count first: Second twice, First once. COUNTING has lost its marker because
        // both of its games have been opened.
        Assert.Equal("1S=2_0S=1", PlayerPrefs.GetString(FavouritesVariables.Key));
        Choose("FAVOURITES");
        Host.Tap(Icon("1S"));
        Arrive(Second);
        // On the favourites page, too, NextButton stays among the games of that page.
        Go("NextButton", First);
        AssertSilent();
    }

    /// <summary>The next game opens by itself 238 frames after the celebration, and a quick press can still lead back instead.</summary>
    [Theory]
    [InlineData(240, Icons, "PUZZLES", "0S=1")]
    [InlineData(400, Second, "COUNTING", "0S=1_1S=1")]
    public void A_game_that_is_alone_on_its_page_leads_to_the_next_page_unless_the_child_goes_back(
        int frames, string opened, string category, string favourites)
    {
        // PUZZLES now holds only game 0 and COUNTING only game 1, so the way on from First must
        // leave its page and lead to Second.
        GamesOrder.Instance.games[0].Category = "PUZZLES";
        GamesOrder.Instance.games[2].Category = "LETTERS";
        Begin(Icons);
        Choose("PUZZLES");
        Host.Tap(Icon("0H"));
        Arrive(First);
        // The place is looked up while the game is surely open, because the tap in the first case
        // comes 2 frames after the next game has begun to open.
        var back = Host.PixelOf(Host.Find("BackButton"));
        GameFlow.Won();
        Host.StepUntil(() => MiniGameManager.GameState == MiniGameState.FanfaresFinished, limit: 1500);
        Host.Step(frames);
        if (opened == Icons) Host.Tap(back);
        Arrive(opened);
        // Going back leaves only First among the favourites. In the other case Second was opened
        // as well and is counted behind it.
        Assert.Equal((category, favourites), (CategoryOrder.Current, PlayerPrefs.GetString(FavouritesVariables.Key)));
    }

    [Fact]
    public void A_game_that_was_won_on_an_earlier_day_has_its_star()
    {
        // The stored record names the category and the scene of the game. It holds Second alone,
        // so icon 0H must stay without a star.
        PlayerPrefs.SetString(PlayRecord.Key, $"COUNTING.{Second} 1 ");
        Begin(Icons);
        Choose("COUNTING");
        Assert.Equal((false, true), (HasStar("0H"), HasStar("1H")));

        static bool HasStar(string icon) => Icon(icon).Transform.Find("Won")!.SceneObject.ActiveSelf;
    }

    [Fact]
    public void A_press_on_next_skips_no_game_when_the_next_one_is_about_to_open_by_itself()
    {
        GamesOrder.Instance.games[1].Category = "PUZZLES";
        GamesOrder.Instance.games[2].Category = "LETTERS";
        Begin(Icons);
        Choose("PUZZLES");
        Host.Tap(Icon("1H"));
        Arrive(Second);
        // Starts the sequence that opens the next game by itself, and the press then comes shortly
        // before its end. PUZZLES holds only Second and the page after it only First. If both the
        // press and the sequence counted, the map would go one page too far, to LETTERS.
        NavigationButtonsManager.Instance!.PlayEndGameReloadAnimation();
        Host.StepSeconds(3.7f);
        Go("NextButton", First);
    }

    [Fact]
    public void Pages_and_strip_follow_each_other_round_and_round()
    {
        Begin(Icons);
        // A slow pull of 60 pixels is not enough and the page falls back. The long swipes to the
        // right each go one page backwards, from LETTERS round to COUNTING, then PUZZLES and
        // LETTERS again.
        Swipe(200, 260, PagesY, frames: 60);
        Assert.Equal("LETTERS", Page);
        foreach (var next in (string[])["COUNTING", "PUZZLES", "LETTERS"])
        {
            Swipe(200, 900, PagesY);
            Assert.Equal(next, Page);
        }
        Swipe(640, 620, StripY, frames: 60);
        Assert.Equal("LETTERS", Page);
        Swipe(700, 560, StripY, frames: 60);
        Assert.Equal("PUZZLES", Page);
        // The map is the only scene opened, so none of the swipes that crossed icons was taken for
        // a tap.
        Assert.Equal([Icons], Opened);
        AssertSilent();
    }

    /// <summary>
    /// The same flick of 32 pixels in 4 frames means two things. On free ground it turns from
    /// COUNTING to the page after it, LETTERS. On an icon it still counts as a tap, because the
    /// finger of a small child slips.
    /// </summary>
    [Theory]
    [InlineData(false, "LETTERS")]
    [InlineData(true, "COUNTING")]
    public void A_short_quick_flick_turns_the_page_but_on_an_icon_it_opens_the_game(bool onIcon, string category)
    {
        Begin(Icons);
        Choose("COUNTING");
        var place = onIcon ? Host.PixelOf(Icon("1H")) : new(640, 40);
        Host.Drag(place, place + new Vector2(-32, 0), 4);
        Assert.Equal(onIcon, SceneManager.IsLoading);
        Host.StepSeconds(0.5f);
        Assert.Equal(category, CategoryOrder.Current);
    }

    [Fact]
    public void A_page_that_is_pulled_to_the_other_side_within_a_frame_gives_way_to_the_neighbour_of_that_side()
    {
        Begin(Icons);
        Choose("COUNTING");
        Host.Pointer.Press(new Vector2(700, PagesY));
        // The finger first pulls 80 pixels to the right, which brings in PUZZLES, and then jumps
        // in one frame from 780 to 200, past its start at 700. The neighbour must change sides in
        // that frame, so that the release ends on LETTERS.
        foreach (var x in (float[])[700, 750, 780, 200, 100])
        {
            Host.Pointer.Move(new Vector2(x, PagesY));
            Host.Step();
        }
        Host.Pointer.Release();
        Host.StepSeconds(3);
        Assert.Equal("LETTERS", Page);
    }

    [Fact]
    public void Icons_hop_from_their_first_turn_on()
    {
        Begin(Icons);
        // The marker of a new game twinkles all the time.
        var icons = Search.First<SetIconsPositions>()!.GetComponentsInChildren<Animation>().Where(part => part.Name != "NEW").ToArray();
        var moving = 0;
        for (var frame = 0; frame < 240; frame++, Host.Step())
            if (icons.Any(icon => icon.IsPlaying)) moving++;
        // Counting starts as soon as the map is open, so a first hop that does not play is missed
        // here. More than 30 of the 240 frames must show movement.
        Assert.True(moving > 30, $"{moving} frames");
    }

    [Fact]
    public void An_icon_that_hopped_when_its_page_was_left_rests_when_the_page_returns()
    {
        Begin(Icons);
        var icons = Search.First<SetIconsPositions>()!.GetComponentsInChildren<Animation>();
        Animation? hopping = null;
        Host.StepUntil(() => (hopping = icons.FirstOrDefault(icon => icon.Name != "NEW" && icon.IsPlaying)) != null);
        Choose("PUZZLES");
        // Makes sure that the case really arises: the animation still counts as playing although
        // its page is switched off.
        Assert.True(hopping is { IsPlaying: true, SceneObject.ActiveInHierarchy: false });
        Host.Tap(Search.First<PaginationControl>()!.Transform.Find("LETTERS")!.SceneObject);
        // Only a tenth of a second passes, so that the state is read before the icon could get a
        // new turn.
        Host.StepSeconds(0.1f);
        Assert.Equal((true, false), (hopping.SceneObject.ActiveInHierarchy, hopping.IsPlaying));
    }

    [Fact]
    public void Nothing_scrolls_while_it_is_held()
    {
        Begin(Icons);
        var hold = new SceneObject().AddComponent<ScrollEnableControl>();
        // The hold gets a second to take effect. It must stop the pages and the strip alike, and
        // after it is destroyed the same swipe turns the page, which shows that the swipe was long
        // enough.
        Host.StepSeconds(1);
        Swipe(200, 900, PagesY);
        Swipe(700, 560, StripY);
        Assert.Equal("LETTERS", Page);
        EngineObject.Destroy(hold);
        Host.Step(3);
        Swipe(200, 900, PagesY);
        Assert.Equal("COUNTING", Page);
    }

    [Fact]
    public void Interests_order_the_strip_and_lose_no_category()
    {
        // 2 is COUNTING and 8 is PUZZLES. The x is no number, and 99 and 4 yield no tile, so all
        // three are skipped. LETTERS is not named and has to be added at the end.
        PlayerPrefs.SetString("poll/CategoriesOrderBasedOnInterests", "2_x_99_4_8");
        Begin(Icons);
        Assert.Equal(["COUNTING", "PUZZLES", "LETTERS"], Tiles);
        Assert.Equal("COUNTING", Page);
    }

    [Fact]
    public void A_finisher_that_never_reports_delays_the_map_only_for_a_while()
    {
        Scenes.Loaded += (_, _) => BootstrapController.Instance?.RegisterFinisher(new Silent());
        Host.Load("Bootstrap");
        // One second before the patience runs out the scene must still wait. The next 2 seconds
        // pass the limit by one, and the map opens with a single warning that names the finisher.
        Host.StepSeconds(BootstrapController.Patience - 1);
        Assert.Equal("Bootstrap", Scenes.Active!.Name);
        Host.StepSeconds(2);
        Assert.Equal(Icons, Scenes.Active.Name);
        Assert.Contains(nameof(Silent), Assert.Single(Host.Warnings));
    }

    [Fact]
    public void The_map_opens_at_once_when_a_finisher_of_an_earlier_visit_reports()
    {
        var slow = new Slow();
        var visits = 0;
        Scenes.Loaded += (_, _) =>
        {
            visits++;
            // Only the first visit registers the finisher. The second visit must still wait for
            // it, and its report has to open the map at once rather than after the patience has
            // run out.
            if (visits == 1) BootstrapController.Instance!.RegisterFinisher(slow);
        };
        Host.Load("Bootstrap");
        Host.Load("Bootstrap");
        Host.StepSeconds(1);
        Assert.Equal("Bootstrap", Scenes.Active!.Name);
        slow.Report();
        Host.StepSeconds(1);
        Assert.Equal(Icons, Scenes.Active.Name);
    }

    /// <summary>
    /// C marks a promo slot and the number gives how many promo icons there are. With 2 icons, 3C
    /// is dropped. The promo slots that stay are numbered afresh, so 5C becomes 2C. Without icons,
    /// a large last slot becomes small. Parts that cannot be read, such as ../7S and 4X, and a
    /// second 1C are left out.
    /// </summary>
    [Theory]
    [InlineData("1S_1C_2S_2C_3S_3C_4S", 2, "1S_1C_2S_2C_3S_4S")]
    [InlineData("1S_1C_2L", 0, "1S_2S")]
    [InlineData("11L_12L_1C_2C_3C_4C", 0, "11L_12S")]
    [InlineData("1C_7S_5C", 3, "1C_7S_2C")]
    [InlineData("1C_../7S_1C_3H_4X", 3, "1C_3H")]
    public void A_layout_keeps_as_many_slots_as_there_are_promo_icons(string layout, int icons, string fitted) =>
        Assert.Equal(fitted, string.Join('_', PageLayouts.Fit(layout, icons)));

    /// <summary>
    /// Cells are numbered two to a column. In the first case 1S takes cell 0, and 2L starts at 1
    /// and also covers 3 in the next column. So 3S gets 2 and 4S gets 4, which makes three columns.
    /// A high icon fills both cells of its column, so 5H at 0 puts the next icon at 2.
    /// </summary>
    [Theory]
    [InlineData("1S_2L_3S_4S", "0 1 2 4", 3)]
    [InlineData("5H_6S_7S", "0 2 3", 2)]
    [InlineData("5H_6H_7S", "0 2 4", 3)]
    [InlineData("1S_2L", "0 1", 2)]
    public void Large_and_high_icons_take_two_cells(string layout, string cells, int width)
    {
        Assert.Equal(cells, string.Join(' ', PageLayouts.Cells(layout.Split('_'), out var columns)));
        Assert.Equal(width, columns);
    }

    [Fact]
    public void Favourites_have_their_slots_and_a_remote_layout_counts_while_it_names_the_right_games()
    {
        PlayerPrefs.SetInt("map_isFavourites", 1);
        // There is no game 77, so that entry gets no slot. The others keep their order, with promo
        // slots between them.
        PlayerPrefs.SetString(FavouritesVariables.Key, "11S=4_77S=3_3S=2_7S=1");
        Assert.Equal("11S_1C_3S_3C_7S", PageLayouts.OfFavourites());
        Assert.Equal("0H_1H_1C", PageLayouts.Of("COUNTING"));
        // The layout is written for every group of countries, so the result does not depend on
        // which one is chosen. It names both COUNTING games and so replaces the built-in layout,
        // although the key is spelt Counting.
        foreach (var pages in JollyDishes.Remote.RemoteData.GetFreeLevels.Game.Values.SelectMany(countries => countries.Values))
            pages.Category["Counting"] = "1L,2C,0S";
        Assert.Equal("1L_2C_0S", PageLayouts.Of("COUNTING"));
    }

    /// <summary>
    /// A finisher that reports when the test says so. Without a listener, Report does nothing.
    /// </summary>
    private sealed class Slow : IFinisher
    {
        public event Action? Finished;

        public void Report() => Finished?.Invoke();
    }

    /// <summary>
    /// Drops every handler that is added, so the bootstrap scene waits for a report that cannot
    /// come.
    /// </summary>
    private sealed class Silent : IFinisher
    {
        public event Action? Finished { add { } remove { } }
    }
}
