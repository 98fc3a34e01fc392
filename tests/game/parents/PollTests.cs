/*
 * Plays through the poll that orders the game's categories by a child's interests: its pages,
 * skipping, the reminder, and what is stored at the end. The constructor starts the map scene,
 * Open clones the poll prefab into it, and Tap presses buttons by their path below "Pages". The
 * controller's page changes are gathered in pages, so a test can compare the whole route and
 * notice a page that was skipped or told twice. Several tests hide the poll in the middle of a
 * change, to make sure that it goes on once it is shown again.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.Parents;

public sealed class PollTests : GameTest
{
    /// <summary>
    /// Page numbers in the order in which they were told. Opening the poll several times in one
    /// test goes on filling the same list.
    /// </summary>
    private readonly List<int> pages = [];
    /// <summary>
    /// Set by Open. A destroyed poll converts to false, which is how the tests see that it has
    /// closed.
    /// </summary>
    private SceneObject poll = null!;

    public PollTests()
    {
        StartGame("DefaultMap");
        Host.StepSeconds(4);
    }

    /// <summary>
    /// The first pick goes to the front, the second to the back, and so on, growing inwards from
    /// both ends. For 5, 2, 4, 1 the front becomes 5, 4 and the back 1, 2, with the unpicked 3 and
    /// 6 between them in their old order.
    /// </summary>
    [Theory]
    [InlineData(new int[0], "1_2_3_4_5_6")]
    [InlineData(new[] { 3 }, "3_1_2_4_5_6")]
    [InlineData(new[] { 5, 2, 4 }, "5_4_1_3_6_2")]
    [InlineData(new[] { 5, 2, 4, 1 }, "5_4_3_6_1_2")]
    public void Picks_go_in_turn_to_the_front_and_the_back(int[] picks, string order) =>
        Assert.Equal(order, string.Join('_', ZX_PollInterestsPage.Order([1, 2, 3, 4, 5, 6], picks)));

    [Fact]
    public void Answers_survive_going_back_and_order_the_categories()
    {
        Open();
        // The second tap on COLORS takes it back. PUZZLES was picked third and so moves up to
        // number 2, which is checked after the way back and forth.
        Tap("Start/Continue", "Gender/Girl", "Age/Age2", "Interests/COLORS", "Interests/MATH", "Interests/PUZZLES", "Interests/COLORS");
        Tap("Controls/Previous");
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        Tap("Gender/Girl");
        Assert.False(PlayerPrefs.HasKey("poll/Completed"));
        Tap("Age/Age2");
        Assert.Equal(2, Part("Interests/PUZZLES").GetComponent<ZX_ToolkitToggleNumButton>()!.Number);
        Tap("Controls/Next");
        Host.StepUntil(() => !poll, limit: 1200);

        // The 2 and 1 in the middle are the two steps back, one by the button and one by the
        // Escape key. Page 5 follows page 4 without a tap.
        Assert.Equal([0, 1, 2, 3, 2, 1, 2, 3, 4, 5], pages);
        Assert.Equal((1, 2, 1), (Number("poll/SelectedGender"), Number("poll/SelectedAge"), Number("poll/Completed")));
        Assert.Equal("MATH,PUZZLES", PlayerPrefs.GetString("poll/SelectedInterestsByName"));
        Assert.Equal("3_11_9_7_6_12_10_4_5_1_2_8", PlayerPrefs.GetString("poll/CategoriesOrderBasedOnInterests"));
        Assert.Equal("MATH", PlayerPrefs.GetString("Omnix/curCategory"));
        Assert.Equal((false, "DefaultMap"), (AppState.instance.isShowUIView, Scenes.Active!.Name));
        AssertSilent();
    }

    /// <summary>
    /// The three delays hide the poll at different moments after the tap on Next. Whichever it is,
    /// each page must be told exactly once and the poll must close by itself.
    /// </summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.5f)]
    [InlineData(1.5f)]
    public void A_poll_that_was_hidden_between_pages_or_while_the_bar_loads_still_ends(float seconds)
    {
        Open();
        Tap("Start/Continue", "Gender/Girl", "Age/Age2", "Interests/COLORS");
        // Tapped through the host and not through Tap, whose wait of 1.3 seconds would run past
        // the moment to be tested.
        Host.Tap(Part("Controls/Next"));
        Host.StepSeconds(seconds);
        poll.SetActive(false);
        Host.Step();
        poll.SetActive(true);
        Host.StepUntil(() => !poll, limit: 1200);
        Assert.Equal([0, 1, 2, 3, 4, 5], pages);
    }

    [Fact]
    public void A_page_change_that_falls_due_while_the_poll_is_hidden_begins_when_it_is_shown()
    {
        Open();
        Host.Tap(Part("Start/Continue"));
        // Hidden right after the tap, so that the page change falls due within the second in which
        // the poll is inactive.
        poll.SetActive(false);
        Host.StepSeconds(1);
        poll.SetActive(true);
        Host.StepSeconds(2);
        Assert.Equal(1, pages[^1]);
        AssertSilent();
    }

    /// <summary>
    /// The button is hidden when it gets permission to pulse, and is hidden once more after it has
    /// been shown. The pulse must start anew with the last showing, so the scale is read when its
    /// first growth ends.
    /// </summary>
    [Fact]
    public void A_button_that_was_hidden_pulses_again()
    {
        var bouncer = new SceneObject("button").AddComponent<ZX_ToolkitButtonBouncer>();
        bouncer.SceneObject.SetActive(false);
        bouncer.CanExecute = true;
        bouncer.SceneObject.SetActive(true);
        bouncer.SceneObject.SetActive(false);
        bouncer.SceneObject.SetActive(true);
        Host.StepSeconds(bouncer.StartDelay + bouncer.TweenInDuration);
        Assert.InRange(bouncer.Transform.LocalScale.x, 1.01f, 1.1f);
        AssertSilent();
    }

    /// <summary>In a poll of only two pages, no page has a dot of its own.</summary>
    [Theory]
    [InlineData(3, 1, new[] { false, true, false })]
    [InlineData(0, -1, new[] { false })]
    public void Only_the_dot_of_the_current_page_is_lit(int pages, int current, bool[] lit)
    {
        var template = Assets.Load<SceneObject>("Prefabs/Parents/Poll")!;
        // Clones the dots alone, so the bar is driven by Init and CurrentPage without a poll
        // around it.
        var dots = EngineObject.Clone(template.Transform.Find("Pages/Controls/Dots")!.SceneObject);
        var bar = dots.GetComponent<ZX_PageIndicatorsBar>()!;
        bar.Init(pages);
        bar.CurrentPage = current;
        Host.StepSeconds(0.5f);
        // A dot counts as lit when its "On" child has a width above zero. With 0 pages the bar
        // still has one child, which has to stay dark at the current page -1.
        Assert.Equal(lit, dots.Transform.Children.Select(dot => dot.Find("On")!.LocalScale.x > 0));
    }

    [Fact]
    public void The_corner_buttons_follow_a_window_that_gets_narrower()
    {
        // Size times aspect is half the visible width. From 1680 by 720 to 1024 by 768 the aspect
        // falls from about 2.33 to 1.33, so a button that kept its old place near the edge would
        // lie outside.
        bool InWindow(string path) => MathF.Abs(Part(path).Transform.Position.x) < Camera.Main!.Size * Camera.Main.Aspect;
        Host.Resize(1680, 720);
        Open();
        Host.Resize(1024, 768);
        Assert.True(InWindow("Start/Skip"));
        Host.Resize(1680, 720);
        Tap("Start/Continue", "Gender/Girl", "Age/Age2", "Interests/COLORS");
        Host.Resize(1024, 768);
        Assert.True(InWindow("Controls/Previous") && InWindow("Controls/Next"));
        // Being inside the window is not enough; the moved button must also still react to a tap.
        Tap("Controls/Next");
        Assert.Equal(4, pages[^1]);
    }

    [Fact]
    public void A_hasty_second_answer_counts_and_skips_no_question()
    {
        Open();
        Tap("Start/Continue");
        Host.Tap(Part("Gender/Boy"));
        // Short enough for the second tap to land while the change to the next page is still under
        // way. The later answer is the one stored, and the route gets page 2 once.
        Host.StepSeconds(0.15f);
        Host.Tap(Part("Gender/Girl"));
        Host.StepSeconds(2);
        Assert.Equal([0, 1, 2], pages);
        Assert.Equal(1, Number("poll/SelectedGender"));
    }

    [Fact]
    public void After_the_way_back_the_same_key_leads_on_again()
    {
        Open();
        Tap("Start/Continue");
        // The selection is put on the back button by hand. The first Enter then leads to page 0
        // and the second to page 1 again, while the third adds no page.
        poll.GetComponent<InputMTMenu>()!.Selected = Part("Controls/Previous");
        for (var press = 0; press < 3; press++)
        {
            Host.Tap(Keys.Enter);
            Host.StepSeconds(1.3f);
        }
        Assert.Equal([0, 1, 0, 1], pages);
    }

    /// <summary>
    /// With the limit set to 3, the first two skips close the poll and the counter reads 1 and 2.
    /// The third leaves it open with the reminder and sets the counter back to 0. Either answer
    /// stores its own key and closes the poll, and the last page told is then -1.
    /// </summary>
    [Theory]
    [InlineData("Close", "poll/RemindLaterMode")]
    [InlineData("Never", "poll/DontShowAgain")]
    public void The_third_skip_in_a_row_asks_whether_to_come_again(string button, string key)
    {
        PlayerPrefs.SetInt("poll_skipsToShowReminderWindow", 3);
        for (var skips = 1; skips <= 3; skips++)
        {
            Open();
            Tap("Start/Skip");
            Assert.Equal((skips == 3, skips % 3), ((bool)poll, Number("poll/SkippedTimesInARow")));
        }
        Tap("Reminder/Body/" + button);
        Assert.Equal((false, 1, -1), ((bool)poll, Number(key), pages[^1]));
    }

    [Fact]
    public void The_reminder_that_falls_due_while_the_poll_is_hidden_can_be_answered()
    {
        // A limit of 1 makes the very first skip ask, and the poll is hidden before the reminder
        // can appear.
        PlayerPrefs.SetInt("poll_skipsToShowReminderWindow", 1);
        Open();
        Host.Tap(Part("Start/Skip"));
        poll.SetActive(false);
        Host.StepSeconds(1);
        poll.SetActive(true);
        Host.StepSeconds(1);
        Tap("Reminder/Body/Close");
        Assert.False(poll);
        AssertSilent();
    }

    private static int Number(string key) => PlayerPrefs.GetInt(key);
    private SceneObject Part(string path) => poll.Transform.Find("Pages/" + path)!.SceneObject;

    private void Open()
    {
        poll = EngineObject.Clone(Assets.Load<SceneObject>("Prefabs/Parents/Poll")!);
        // The listener is added after the clone is made, yet the tests expect page 0 as the first
        // entry. The first page therefore has to be told later than the cloning, within the half
        // second below.
        poll.GetComponentInChildren<ZX_PollController>()!.OnPageChanged += pages.Add;
        Host.StepSeconds(0.5f);
    }

    private void Tap(params string[] paths)
    {
        foreach (var path in paths)
        {
            Host.Tap(Part(path));
            // Long enough for a page change to finish, so that the next path is looked up and
            // tapped on a page at rest.
            Host.StepSeconds(1.3f);
        }
    }
}
