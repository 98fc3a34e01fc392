/*
 * Checks the parent zone that opens over a map, together with the progress, medals and interests
 * it shows. Tests write stored preferences first, then Begin a scene and usually call Open,
 * because the zone is filled from those values. Some change the template held by
 * QJ_ParentZoneButton before opening, and the opened zone takes the change over. Others skip the
 * zone and call the progress code directly, reading the result from the preferences or from
 * Prioritize.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Parents;
using Progress = Kelvo.ToolKit.Parents.QJ_ParentZoneCategoryProgress;

namespace JollyDish.Tests.CategoryMap;

public class ZoneTests : CategoryMapTest
{
    /// <summary>
    /// Record holds entries of the form CATEGORY.SCENE count, and Medals entries of the form
    /// CATEGORY:get, which become CATEGORY:got once announced. Each entry ends with a space, the
    /// last one too.
    /// </summary>
    private const string Record = "parentZone/CountCompleteGamesPlayed", Medals = "parentZone/AchievementsInCategories";

    /// <summary>
    /// Searches anew on each call, so it follows the zone as it comes and goes; a missing
    /// controller converts to false.
    /// </summary>
    private static bool IsOpen => Search.First<QJ_ParentZoneController>();

    [Theory]
    [InlineData(Map)]
    [InlineData(Icons)]
    public void From_either_map_the_zone_opens_at_once_and_tells_what_was_finished(string map)
    {
        // COUNTING has 5 + 7 = 12 finished games, past the goal, and is shown as 100% with a gold
        // medal. PUZZLES has 4 of 10, hence 40%. The fraction counts different games played, not
        // how often they were finished.
        PlayerPrefs.SetString(Record, "PUZZLES.GAME_3 4 COUNTING.TEXT 5 COUNTING.ROUNDRECTS 7 ");
        Begin(map);
        Open();
        Assert.Empty(ButtonsInView());
        Host.Hold(Keys.Down);
        Host.StepSeconds(5);
        Assert.Equal(["COUNTING 100% 2/2 GOLD", "PUZZLES 40% 1/1 GREY", "LETTERS 0% 0/9 GREY"],
            Progress.ProgressCategories.Select(row => $"{row.Name} {row.TextPercent.Text} {row.textFraction.Text} {row.Medal.Name}"));
        Assert.Equal([Second, First, "GAME_3"], Search.All<QJ_ParentZoneFavouriteGameButton>().Select(place => place.scene));
        Assert.Equal("Texts/PARENT_ZONE/STATUS_1", Search.First<QJ_ParentZoneStatus>()!.StatusText.Term);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(2);
        Assert.False(IsOpen);
        // Only the map itself was ever opened as a scene: the zone lies on top of it, and closing
        // it does not load the map again.
        Assert.Equal([map], Opened);
        Assert.Equal(["HomeButton"], ButtonsInView());
        AssertSilent();
    }

    [Fact]
    public void The_card_shows_the_child_and_only_a_long_pull_closes_the_zone()
    {
        PlayerPrefs.SetInt("poll/SelectedGender", 1);
        PlayerPrefs.SetInt("poll/SelectedAge", 2);
        Begin(Map);
        Open();
        var card = Search.First<QJ_ParentZoneGender>()!;
        Assert.Equal((true, false, "Texts/POLL/AGE_2"),
            (card.SceneObjectGirl.ActiveSelf, card.SceneObjectBoy.ActiveSelf, card.Caption.Term));
        // No finished games are recorded here, so the zone leaves out the group of favourites
        // altogether.
        Assert.Null(Search.First<QJ_ParentZoneFavouriteGames>());
        // Pixel y grows upwards, so both drags pull down. The pull of 30 pixels springs back to
        // full size; the one of 500 closes the zone.
        Host.Drag(new Vector2(900, 600), new Vector2(900, 570));
        Host.StepSeconds(2);
        Assert.Equal(1, Search.First<QJ_ParentZoneController>()!.Transform.LocalScale.x, 0.001f);
        Host.Drag(new Vector2(900, 600), new Vector2(900, 100));
        Host.StepSeconds(2);
        Assert.False(IsOpen);
    }

    [Fact]
    public void On_the_narrowest_screen_the_longest_title_is_not_cut_off()
    {
        Host.Language = "ru-RU";
        Host.Resize(1280, 1024);
        Begin(Map);
        Open();
        var title = Search.First<QJ_ParentZoneController>()!.GenderTitle.GetComponent<RichText>()!;
        // The left edge of the text must lie to the right of the left edge of the view.
        Assert.True(title.Bounds.Min.x > -Camera.Main!.HalfWidth);
    }

    [Fact]
    public void A_template_can_have_room_below_the_categories()
    {
        PlayerPrefs.SetString(Record, "COUNTING.TEXT 5 ");
        Begin(Map);
        var template = Search.First<QJ_ParentZoneButton>()!.ParentZone.GetComponent<QJ_ParentZoneController>()!;
        // The height is set on the template, so it has to happen before Open. The content then
        // shrinks by the unused rows: 9000 - 2700 - 450 = 5850.
        template.Content.SetSize(axis: 1, 9000);
        Open();
        // Three of the twelve categories have games, which leaves nine rows and one row of medals unused.
        Assert.Equal(9000 - 9 * 300 - 450, Search.First<QJ_ParentZoneController>()!.Content.Size.y);
    }

    [Fact]
    public void The_rank_grows_only_when_its_card_has_come_into_sight()
    {
        Begin(Map);
        var template = Search.First<QJ_ParentZoneButton>()!.ParentZone.GetComponent<QJ_ParentZoneController>()!;
        // A slow slide keeps the card outside the screen for long enough that a rank growing too
        // early would be caught there.
        template.StatusGroupMoveDuration = 4;
        Host.Tap("ParentsButton");
        Host.StepUntil(() => IsOpen);
        var rank = Search.First<QJ_ParentZoneController>()!.StatusText;
        // Stops at the first frame in which the rank has any size; at that moment its centre must
        // already be within the width of the screen.
        Host.StepUntil(() => rank.LocalScale.x > 0);
        Assert.InRange(Host.PixelOf(rank.SceneObject).x, 0, Screen.Width);
    }

    [Fact]
    public void A_pull_past_the_end_shrinks_the_zone_steadily()
    {
        Begin(Map);
        Host.Tap("ParentsButton");
        Host.StepSeconds(4);
        var zone = Search.First<QJ_ParentZoneController>()!.Transform;
        Host.Pointer.Press(new(900, 700));
        Host.Step();
        // The finger goes down 2 pixels a frame for 29 frames and is never lifted, so the zone
        // cannot spring back or close. Comparing with the frame before catches any flicker in
        // size, and the last assertion rules out a zone that never shrank.
        for (var y = 698; y > 640; y -= 2)
        {
            var before = zone.LocalScale.x;
            Host.Pointer.Move(new(900, y));
            Host.Step();
            Assert.InRange(zone.LocalScale.x, 0.5f, before);
        }
        Assert.NotEqual(1, zone.LocalScale.x);
    }

    [Fact]
    public void A_drag_that_begins_on_a_favourite_game_only_scrolls()
    {
        PlayerPrefs.SetString(Record, "COUNTING.TEXT 5 ");
        Begin(Map);
        Open();
        var game = Search.First<QJ_ParentZoneFavouriteGameButton>()!;
        Host.Hold(Keys.Down);
        Host.StepUntil(() => Host.PixelOf(game.SceneObject).y > 300);
        Host.Release(Keys.Down);
        // The scrolling has to come to rest before the position is taken, or the drag would start
        // beside the game.
        Host.StepSeconds(1);
        var middle = Host.PixelOf(game.SceneObject);
        Host.Drag(middle, middle + new Vector2(0, 60));
        Assert.False(game.isWidgetTouch);
        Host.StepSeconds(1);
        // The position is looked up again, because the drag has scrolled the content.
        Host.Tap(game.SceneObject);
        Assert.True(game.isWidgetTouch);
    }

    [Theory]
    [InlineData(".")]
    [InlineData("Hop")]
    public void The_mask_of_a_favourite_game_grows_with_its_icon(string masked)
    {
        PlayerPrefs.SetString(Record, "COUNTING.TEXT 5 ");
        // The mask is added to the loaded icon asset itself, before the zone makes its favourites
        // from it. The two cases put it on the icon or on its child "Hop"; both must be found and
        // enlarged.
        var icon = Assets.Load<SceneObject>(IconsPool.IconsContainerPath + "S/Game")!;
        var holder = masked == "." ? icon : icon.Transform.Find(masked)!.SceneObject;
        holder.AddComponent<Omnix_MaskSettingsTool>().PositionSize = new(0, 0, 277, 277);
        Begin(Map);
        Open();
        var mask = Search.First<QJ_ParentZoneFavouriteGameButton>()!.GetComponentInChildren<Omnix_MaskSettingsTool>()!;
        Assert.Equal(369.515f * 16 / 9, mask.PositionSize.z, tolerance: 0.01f);
    }

    [Fact]
    public void Before_a_camera_that_sees_less_a_favourite_game_still_feels_a_touch_near_its_edge()
    {
        PlayerPrefs.SetString(Record, "COUNTING.TEXT 5 ");
        Begin(Map);
        // Halving the camera size before opening changes the scale at which the zone is shown. The
        // touch area has to follow, so its width is compared with that of the picture.
        Camera.Main!.Size /= 2;
        Host.Step();
        Open();
        var game = Search.First<QJ_ParentZoneFavouriteGameButton>()!;
        var picture = game.GetComponentInChildren<MeshRenderer>()!.Bounds;
        Assert.Equal(picture.Size.x, game.GetComponent<BoxCollider>()!.Bounds.Size.x, tolerance: 0.1f);
    }

    [Fact]
    public void A_slow_double_tap_on_the_corner_opens_the_zone_and_does_not_close_it()
    {
        Begin(Map);
        // One pixel position serves all three taps: the corner that opens the zone also closes it.
        // The tap after half a second must be ignored, while one three seconds later counts.
        var corner = Host.PixelOf(Host.Find("ParentsButton"));
        Host.Tap(corner);
        Host.StepSeconds(0.5f);
        Host.Tap(corner);
        Host.StepSeconds(3);
        Assert.True(IsOpen);
        Host.Tap(corner);
        Host.StepSeconds(3);
        Assert.False(IsOpen);
    }

    [Fact]
    public void A_finger_that_trembles_during_a_tap_still_opens_the_poll()
    {
        Begin(Map);
        Open();
        var poll = Host.PixelOf(Host.Find("OpenPoll"));
        // The finger wanders about 12 pixels, which must still pass for a tap; a drag of 60 on a
        // favourite game does not.
        Host.Drag(poll, poll + new Vector2(9, 8), frames: 4);
        Host.StepSeconds(2);
        Assert.NotNull(Search.First<PollOpener>());
    }

    [Fact]
    public void Escape_right_after_the_touch_leaves_the_zone_and_not_the_map()
    {
        Begin(Map);
        Host.Tap("ParentsButton");
        // Three frames are far fewer than Open allows, so the key arrives while the zone has only
        // just been asked for. It must still be the zone that answers, not the map's own way back.
        Host.Step(3);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(3);
        Assert.Equal((false, Map), (IsOpen, Scenes.Active!.Name));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_touch_just_before_or_after_the_zone_begins_to_leave_opens_no_poll(bool before)
    {
        Begin(Map);
        Open();
        // Either order puts the touch next to the start of the closing. The zone must win both
        // times, or a poll would be left open over the map.
        if (before) Host.Tap("OpenPoll");
        Host.Tap(Keys.Escape);
        if (!before) Host.Tap("OpenPoll");
        Host.StepSeconds(2);
        Assert.Equal((false, null), (IsOpen, Search.First<PollOpener>()));
    }

    [Fact]
    public void The_card_names_no_age_that_was_never_given()
    {
        // Only the gender is stored; the age key is left missing. The caption then invites to the
        // survey instead of naming an age.
        PlayerPrefs.SetInt("poll/SelectedGender", 0);
        Begin(Map);
        Open();
        Assert.Equal("Texts/PARENT_ZONE/TAKE_SURVEY", Search.First<QJ_ParentZoneGender>()!.Caption.Term);
    }

    /// <summary>
    /// A category without a goal must not count as having reached it. COUNTING is missing from the
    /// first goals and earns nothing; with a goal of 1 the first finished game is enough.
    /// </summary>
    [Theory]
    [InlineData("v1 LETTERS=5", "")]
    [InlineData("v1 LETTERS=5 COUNTING=1", "COUNTING:get ")]
    public void A_category_that_the_goals_forget_earns_no_medal_with_its_first_game(string goals, string earned)
    {
        PlayerPrefs.SetString("Omnix/curCategory", "COUNTING");
        Begin(First);
        PlayerPrefs.SetString("parentZone_categories", goals);
        QJ_ParentZoneController.ListenerFinishGame();
        Assert.Equal(earned, PlayerPrefs.GetString(Medals));
    }

    [Fact]
    public void The_first_interest_weighs_as_much_as_one_finished_game()
    {
        PlayerPrefs.SetString(Record, "MATH.A 2 COLORS.B 1 PUZZLES.C 1 ");
        PlayerPrefs.SetString("parentZone_categories", "v1 PUZZLES=10 MATH=10 COLORS=10");
        // A place in this list of twelve is worth (12 - index) / 12 of a game. COLORS comes first
        // and gets 1 + 1 = 2; MATH comes last and gets 2 + 1/12, just enough to stay ahead.
        PlayerPrefs.SetString("poll/CategoriesOrderBasedOnInterests", "4_1_2_5_6_7_9_10_11_12_8_3");
        // The record was written straight to the preferences, so it must be read in before
        // Prioritize can add the finished games.
        QJ_ParentZoneInfoGames.ReadCountCompleteGamesPlayed();
        Assert.Equal([("MATH", 2 + 1 / 12f), ("COLORS", 2), ("PUZZLES", 1 + 2 / 12f), ("LETTERS", 4 / 12f)],
            Progress.Prioritize(["LETTERS", "COLORS", "MATH", "PUZZLES"]).Select(row => (row.Name, row.Priority)));
    }

    [Fact]
    public void The_interests_come_in_the_order_of_the_answers()
    {
        PlayerPrefs.SetString("parentZone_categories", "v1 COLORS=10 MATH=10 LETTERS=10 MEMORY_AND_ATTENTION=10");
        // The names decide here. In the numbers COLORS follows directly after LETTERS, yet MEMORY
        // AND ATTENTION must come between them. Its spaces have to match the underscores of the
        // category, and MATH, which was not chosen, comes last.
        PlayerPrefs.SetString("poll/SelectedInterestsByName", "LETTERS,MEMORY AND ATTENTION,COLORS");
        PlayerPrefs.SetString("poll/CategoriesOrderBasedOnInterests", "11_4_1_2_3_5_6_7_8_10_12_9");
        Assert.Equal(["LETTERS", "MEMORY_AND_ATTENTION", "COLORS", "MATH"],
            Progress.Prioritize(["COLORS", "MATH", "LETTERS", "MEMORY_AND_ATTENTION"]).Select(row => row.Name));
    }

    [Fact]
    public void The_tenth_finished_game_earns_a_medal_and_each_visit_of_a_map_announces_one()
    {
        PlayerPrefs.SetString(Record, "COUNTING.TEXT 8 ");
        PlayerPrefs.SetString(Medals, "MATH:get ");
        PlayerPrefs.SetString("Omnix/curCategory", "COUNTING");
        Begin(First);
        // Each call counts one more game for curCategory, from 8 to 9, 10 and 11. The medal
        // appears at 10, and the eleventh game must not add a second entry.
        foreach (var earned in (string[])["MATH:get ", "MATH:get COUNTING:get ", "MATH:get COUNTING:get "])
        {
            QJ_ParentZoneController.ListenerFinishGame();
            Assert.Equal(earned, PlayerPrefs.GetString(Medals));
        }
        Go("BackButton", Map);
        // A visit announces the first waiting medal only and marks it as got; COUNTING waits for
        // the next visit.
        Assert.Equal("MATH:got COUNTING:get ", PlayerPrefs.GetString(Medals));
        Assert.NotNull(Search.Find("MATH_GOLD"));
        Host.Tap("Collect");
        Host.StepSeconds(3);
        Assert.Null(Search.Find("NewMedal"));
        Go(First, First);
        Go("BackButton", Map);
        Assert.NotNull(Search.Find("COUNTING_GOLD"));
        Assert.Equal("Texts/PARENT_ZONE/STATUS_2", Search.First<QJ_ParentZoneMedalSetStatus>()!.StatusText.Term);
        AssertSilent();
    }

    [Theory, InlineData(Keys.Enter), InlineData(Keys.Space), InlineData(Keys.Escape)]
    public void A_child_who_plays_by_keys_can_collect_a_medal(Keys key)
    {
        PlayerPrefs.SetString(Medals, "MATH:get ");
        Begin(Map);
        Host.StepUntil(() => Search.Find("NewMedal"));
        Host.Tap(key);
        Host.StepSeconds(2);
        // Escape belongs to the medal while it is shown, so the map must remain the active scene
        // for all three keys.
        Assert.Equal((null, Map), (Search.Find("NewMedal"), Scenes.Active!.Name));
    }

    /// <summary>
    /// Waits until the zone has settled. Tests about its arrival or a quick second touch tap the
    /// button themselves instead.
    /// </summary>
    private void Open()
    {
        Host.Tap("ParentsButton");
        Host.StepSeconds(3);
        Assert.True(IsOpen);
    }
}
