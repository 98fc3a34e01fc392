/*
 * Tests the parents' questionnaire: which pages a remote list selects, how swipes, wheel, keys and
 * arrows turn them, and what is reported when a page is left. Open starts the game with an
 * optional survey text and reaches the questionnaire through the settings view, as a player would.
 * Tests then act on the running view and read the swiper's page index, the picked buttons or the
 * logged events whose names hold "_pu_". Gestures are timed in frames, and many tests hang on that
 * timing.
 */
using Kelvo.Engine;
using Kelvo.Platform.ParentalQuiz;
using Kelvo.Platform.Ui;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using PaginationSwiperButton = Kelvo.Platform.ParentalQuiz.PaginationSwiperButton;

namespace JollyDish.Tests.Parents;

public sealed class QuestionnaireTests : ParentsTest
{
    /// <summary>
    /// Looked up anew at each use, so it turns false as soon as the view has closed.
    /// </summary>
    private static ParentQuizSwiper Swiper => Search.First<ParentQuizSwiper>()!;

    /// <summary>
    /// Names come in the order of the buttons in the view, not in the order of the taps.
    /// </summary>
    private static IEnumerable<string> Chosen =>
        Swiper.GetComponentsInChildren<ButtonWithToggleableUiElements>().Where(button => button.IsActive).Select(button => button.Name);

    /// <summary>
    /// The count is 7, so 0 is the opening and 6 the end; both are added whatever the list says.
    /// From "0,6,9,x,,2,2" those two, the number out of range, the word, the gap and the repeat
    /// drop out, which leaves 2 between them. A missing list or broken JSON gives all the pages.
    /// </summary>
    [Theory]
    [InlineData("""{ "Pages": "3, 1" }""", new[] { 0, 3, 1, 6 })]
    [InlineData("""{ "Pages": "0,6,9,x,,2,2" }""", new[] { 0, 2, 6 })]
    [InlineData("""{ "Pages": null }""", new[] { 0, 1, 2, 3, 4, 5, 6 })]
    [InlineData("{ broken", new[] { 0, 1, 2, 3, 4, 5, 6 })]
    public void The_remote_list_chooses_and_orders_the_questions(string json, int[] pages) =>
        Assert.Equal(pages, QuizData.FromJson(json).ChoosePages(7));

    [Fact]
    public void Each_page_reports_its_answer_when_it_is_left_and_the_bar_ends_the_view()
    {
        Open();
        Tap<ParentQuizView>("Strip/Opening/Begin", "Strip/Gender/Girl", "Strip/Gender/Boy");
        Assert.Equal(["Boy"], Search.All<GenderButton>().Where(button => button.IsActive).Select(button => button.Name));
        // Puzzles is tapped twice and so is not picked in the end. The page after the topics is
        // left without an answer, to see how that is reported.
        Tap<ParentQuizView>("Right", "Strip/Age/Five", "Right", "Strip/Topics/Puzzles", "Strip/Topics/NumbersMath",
            "Strip/Topics/AbcReading",
            "Strip/Topics/Puzzles", "Right", "Right", "Strip/Likings/Sea", "Right");
        var phrase = Search.First<LoadingPhrasesPresenter>()!.Display.GetComponent<LocalizedText>()!;
        Assert.Equal("QUIZ/PHRASE_AGE", phrase.Term);
        Host.StepSeconds(4);
        Assert.Equal("QUIZ/PHRASE_PREFERENCES", phrase.Term);
        Host.StepUntil(() => !Swiper, limit: 90);

        // The topics are told in the view's order although NumbersMath was tapped first. The
        // unanswered fourth page is told as "null" and is the one that does not count as answered
        // below.
        Assert.Equal(["Boy", "Five", "AbcReading, NumbersMath", "null", "Sea", "arrow"], Told("_pu_"));
        Assert.Equal(["1", "2", "3", "4", "5", "6"], Told("_pu_", "number"));
        Assert.Equal([true, true, true, false, true], Enumerable.Range(1, 5).Select(ParentQuizState.PageAnswered));
        // The child's answers belong in the events and must not show up in the console.
        Assert.DoesNotContain(Host.Console, line => line.Text.Contains("Boy"));
        AssertSilent();
    }

    [Fact]
    public void Swipe_wheel_and_keys_turn_the_pages_and_without_answers_the_view_just_closes()
    {
        Open("""{ "Pages": "3,1", "Skip": false }""");
        // The pages 3 and 1 between opening and end make four circles, and "Skip": false removes
        // that button.
        Assert.Equal((4, null), (Swiper.pagination.circles.Count, Search.Find("Skip")));
        Host.Pointer.Turn(-1);
        Host.StepSeconds(1);
        var onAnswer = Host.PixelOf(Host.Find("NumbersMath"));
        // Too short and slow to turn the page: 80 pixels in 60 frames. The next drag covers 400
        // pixels in 15 frames and does turn it. Both start on an answer, which must not be taken
        // for a tap.
        Host.Drag(onAnswer, onAnswer - new Vector2(80, 0), frames: 60);
        Host.StepSeconds(1);
        Assert.Equal(1, Swiper.CurrentPageIndex);
        Host.Drag(onAnswer, onAnswer - new Vector2(400, 0), frames: 15);
        Host.StepSeconds(1);
        Assert.Equal((2, false), (Swiper.CurrentPageIndex, Search.First<ChildProfile>()!.SomethingPicked));
        // The keys come 10 frames apart, faster than the waits used for single turns elsewhere,
        // and go on past the last question.
        for (var step = 0; step < 3; step++, Host.Step(10)) Host.Tap(Keys.Right);
        Host.Tap(Keys.Enter);
        Host.StepUntil(() => !Swiper, limit: 100);
        AssertSilent();
    }

    [Fact]
    public void A_double_tap_on_a_closing_button_is_reported_once()
    {
        Open();
        Host.StepSeconds(0.5f);
        // Two taps five frames apart and then Escape all ask to close the same view, so a second
        // report would show up in the log.
        Host.Tap(Host.Find("Skip"));
        Host.Step(5);
        Host.Tap(Host.Find("Skip"));
        Host.Tap(Keys.Escape);
        Host.StepUntil(() => !Swiper);
        Assert.Equal(["skip"], Told("_pu_closeSurvey"));
    }

    [Fact]
    public void A_last_page_that_was_hidden_still_closes_the_view()
    {
        Open("""{ "Pages": "1" }""");
        Tap<ParentQuizView>("Strip/Opening/Begin", "Strip/Gender/Girl", "Right");
        var view = Search.First<ParentQuizView>()!.SceneObject;
        // The page that closes the view by itself is switched off for one step, and its closing
        // has to survive that.
        view.SetActive(false);
        Host.Step();
        view.SetActive(true);
        Host.StepUntil(() => !view);
    }

    [Fact]
    public void The_first_page_never_shows_an_arrow_back()
    {
        Open();
        Tap<ParentQuizView>("Close");
        Host.Tap(Search.First<SettingsView>()!.Transform.Find("Panel/Parents/Quiz")!.SceneObject);
        Host.StepUntil(() => Search.First<ParentQuizView>());
        // Checked in the same frame in which the reopened view is found, without a step in
        // between, so even an arrow that shows for a moment would be caught.
        Assert.Null(Search.Find("Left"));
    }

    [Fact]
    public void Only_the_second_swipe_after_an_arrow_slides_on()
    {
        Open();
        Swiper.MoveRight();
        // The value is the index expected after each swipe: the first one after the arrow stays on
        // page 1, the second reaches page 2.
        foreach (var page in (int[])[1, 2])
        {
            Host.StepSeconds(1.5f);
            Host.Drag(new(700, 300), new(500, 300), frames: 4);
            Host.StepSeconds(1.5f);
            Assert.Equal(page, Swiper.CurrentPageIndex);
        }
    }

    [Fact]
    public void A_hidden_arrow_still_turns_one_page_after_a_delay()
    {
        Open();
        var arrow = Swiper.Transform.Find("Right")!.GetComponent<PaginationSwiperButton>()!;
        arrow.SceneObject.SetActive(false);
        // Two requests on a switched-off arrow must add up to one page. CanBeRequested is static,
        // so it has to return to true or the arrows of a later view would stay blocked.
        arrow.RequestDelayedExecution(0.5f);
        arrow.RequestDelayedExecution(0.1f);
        Host.StepSeconds(0.4f);
        Assert.False(PaginationSwiperButton.CanBeRequested);
        Host.StepSeconds(1.5f);
        Assert.Equal((1, true), (Swiper.CurrentPageIndex, PaginationSwiperButton.CanBeRequested));
        AssertSilent();
    }

    [Fact]
    public void A_short_swipe_turns_the_page_right_after_the_wheel()
    {
        Open();
        Host.Pointer.Turn(-1);
        Host.StepSeconds(1.5f);
        // The swipe covers 200 pixels in 4 frames. It has to take the view from page 1, reached by
        // the wheel, to page 2.
        Host.Drag(new(700, 300), new(500, 300), frames: 4);
        Host.StepSeconds(1.5f);
        Assert.Equal(2, Swiper.CurrentPageIndex);
    }

    [Fact]
    public void The_wheel_adds_no_page_to_a_swipe()
    {
        Open();
        Host.Pointer.Press(new(700, 300));
        Host.Step();
        foreach (var x in (float[])[650, 600, 550, 500])
        {
            Host.Pointer.Move(new(x, 300));
            // The wheel turns while the finger is down and halfway through the swipe; together
            // they may move the view by one page.
            if (x == 550) Host.Pointer.Turn(-1);
            Host.Step();
        }
        Host.Pointer.Release();
        Host.StepSeconds(1.5f);
        Assert.Equal(1, Swiper.CurrentPageIndex);
    }

    [Fact]
    public void A_brisk_swipe_across_a_wide_window_skips_no_question()
    {
        Open();
        Host.Resize(1680, 720);
        Host.StepSeconds(0.5f);
        // The drag runs from 70 to 30 percent of the 1680 pixels, which is 672 pixels in 12
        // frames, and still may turn a single page.
        Host.Drag(new(1176, 200), new(504, 200), frames: 12);
        Host.StepSeconds(1);
        Assert.Equal(1, Swiper.CurrentPageIndex);
    }

    [Fact]
    public void Answers_that_are_touched_in_quick_succession_all_count()
    {
        Open("""{ "Pages": "3" }""");
        Tap<ParentQuizView>("Strip/Opening/Begin");
        Host.StepSeconds(1);
        foreach (var topic in (string[])["AbcReading", "NumbersMath", "Puzzles"])
        {
            Host.Tap(Host.Find(topic));
            // A tenth of a second between the taps, so that each answer is touched while the one
            // before may still be reacting.
            Host.StepSeconds(0.1f);
        }
        Assert.Equal(["AbcReading", "NumbersMath", "Puzzles"], Chosen);
    }

    private void Open(string? survey = null)
    {
        // Without a survey no remote file is written, and the questionnaire opens with its own set
        // of pages.
        Begin(remoteValues: survey == null ? null : Remote(RemotesData.QuizRemotes.Survey.EventName, survey));
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.SettingsView);
        Tap<SettingsView>("Panel/ParentsTab", "Panel/Parents/Quiz");
    }
}
