/*
 * Tests how the game asks for a rating, and where each answer leads: to the store, to sharing, to
 * a mail, or back to the game. Show forces the prompt open with optional remote settings, while
 * other tests earn it by finishing games or use the separate review request. Taps then follow one
 * road through the prompt, the parental gate and the next menu. AssertOver closes such a road by
 * comparing the reported steps and checking that the prompt has ended exactly once with no view
 * left open. Opened links, the clipboard and window focus are read from or set on the host, so
 * nothing leaves the test.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;
using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace JollyDish.Tests.Parents;

public sealed class RatingTests : ParentsTest
{
    private const string StorePage = "https://example.com/store/apps/details?id=org.jollydish.game";

    /// <summary>
    /// Counted by the handler that Show adds. In tests that start with Begin alone it stays 0.
    /// </summary>
    private int closed;

    [Fact]
    public void After_the_second_game_the_good_road_leads_to_the_store_to_sharing_and_on_to_the_next_game()
    {
        Begin("COUNT_TO_5");
        // Counts one game by hand, so that the win on the next line is the second and brings up
        // the prompt.
        RateAppEngine.IncrementGameFinished();
        GameFlow.Won();
        Host.StepUntil(() => Search.First<RateAppUIView>() != null, limit: 1500);
        Tap<RateAppUIView>("Panel/Yes");
        // The tap alone must not open a link; that waits for the gate to be solved.
        Assert.Empty(Host.OpenedLinks);
        AnswerGate();
        Assert.Equal([StorePage + "&reviewId=0"], Host.OpenedLinks);
        Host.StepUntil(() => Search.First<ShareMenuStandardUIView>() != null);
        Tap<ShareMenuStandardUIView>("Panel/Share");
        Assert.Null(Search.First<ShareMenuLockScreen>());
        AnswerGate();
        Host.StepUntil(() => SceneManager.IsLoading);

        // Sharing copies the plain store page, without the review id that the rating link carries.
        Assert.Equal(StorePage, Device.Clipboard);
        Assert.Equal(["well", "request", "openStore"], Told("rw_rateUs"));
        Assert.Equal(["show", "touch", "openMenu"], Told("rw_sharingLink"));
        // The rating is remembered, and the note that sharing is still due is gone once the share
        // menu has been used.
        Assert.Equal((1, false), (LocalPrefs.GetInt("vnk/rw/IsRated"), LocalPrefs.HasKey("vnk/rw/ReadyToShare")));
        AssertSilent();
    }

    [Fact]
    public void The_back_key_closes_the_prompt_without_leaving_the_game()
    {
        Begin("COUNT_TO_5");
        RateAppEngine.IncrementGameFinished();
        GameFlow.Won();
        Host.StepUntil(() => Search.First<RateAppUIView>() != null, limit: 1500);
        Host.StepSeconds(1);
        Host.Tap(Keys.Escape);
        // StepUntil gives the number of frames, and 60 of them make a second. The next game must
        // still begin to load, 5 to 7 seconds after the key.
        Assert.InRange(Host.StepUntil(() => SceneManager.IsLoading) / 60f, 5, 7);
        Assert.Equal(["close"], Told("rw_rateUs"));
    }

    [Fact]
    public void The_older_prompt_counts_as_rated_when_the_player_comes_back_to_it()
    {
        // Lets the older prompt appear after a single win.
        OldRateUsController.CounterBeforeCallRateUs = 1;
        Begin("COUNT_TO_5");
        new SceneObject("Older prompt").AddComponent<OldRateUsController>();
        GameFlow.Won();
        Host.StepUntil(() => OldRateUsController.RateUsWasShown, limit: 1500);
        // Losing the focus stands for the player going off to the store. Going alone does not
        // count as a rating; coming back does.
        Host.Focus(false);
        Assert.False(OldRateUsController.ApplicationWasRated);
        Host.Focus(true);
        Assert.True(OldRateUsController.ApplicationWasRated);
    }

    [Fact]
    public void A_double_tap_beside_a_menu_closes_it_and_opens_no_game_behind_it()
    {
        Begin("DefaultMap");
        // Picks a game on the map whose button lies within the left 200 pixels, beside the menu.
        // The first tap there closes the menu, and the second, ten frames later, would start that
        // game if it came through.
        var game = Search.All<LoadLevelButton>().Select(button => Host.PixelOf(button.SceneObject)).First(at => at.x is > 0 and < 200);
        RateAppServiceLocator.ContactUsMenu.Show(MenuDesigns.ContactUs, success: null, closed: null);
        Host.StepSeconds(0.5f);
        Host.Tap(game);
        Host.Step(10);
        Host.Tap(game);
        Host.StepSeconds(0.5f);
        Assert.Null(Search.First<ContactUsStandardUIView>());
        Assert.False(SceneManager.IsLoading);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_poor_road_opens_the_mail_only_behind_the_gate(bool right)
    {
        Show();
        Tap<RateAppUIView>("Panel/No");
        Tap<ContactUsStandardUIView>("Panel/Write");
        AnswerGate(right);
        // A wrong answer opens no mail, yet the prompt ends in the same way on both roads.
        Assert.Equal(right ? 1 : 0, Host.OpenedLinks.Count(link => link.StartsWith("mailto:support@example.com?subject=")));
        // U+0441 is the Cyrillic letter that looks like a Latin c. The logged name holds it, so
        // typing a plain c here would find no event.
        Assert.Equal(["touch"], Told("rw_\u0441ontactUs"));
        AssertOver("badly");
    }

    [Fact]
    public void The_prompt_comes_after_two_games_then_after_every_third_and_five_times_at_most()
    {
        Begin();
        List<int> shownAfter = [];
        for (var game = 1; game <= 20; game++)
        {
            RateAppEngine.IncrementGameFinished();
            // TryShow returns false while no prompt is due, and then there is nothing to close.
            if (!RateAppEngine.TryShow()) continue;
            shownAfter.Add(game);
            Host.Step(2);
            // Closes the prompt before the next game is counted, so that each showing starts with
            // no menu open.
            Host.Tap(Keys.Escape);
            Host.Step(2);
        }
        // After the first two games a prompt comes every three: 2, 5, 8, 11, 14. The next would be
        // 17, but the limit of five is reached.
        Assert.Equal([2, 5, 8, 11, 14], shownAfter);
        Assert.Equal(["1", "2", "3", "4", "5"], Told("rw_rateUs", "number"));
    }

    /// <summary>
    /// With "stars" a tap on a star decides, and with "stars_ok" the Ok button does. Ok without a
    /// chosen star counts as good, and of several stars the last one holds, so 5 followed by 2 is a
    /// bad rating.
    /// </summary>
    [Theory]
    [InlineData("stars", "Panel/Star3", "badly")]
    [InlineData("stars", "Panel/Star4", "well")]
    [InlineData("stars_ok", "Panel/Ok", "well")]
    [InlineData("stars_ok", "Panel/Star5 Panel/Star2 Panel/Ok", "badly")]
    public void Four_stars_are_a_good_rating(string design, string taps, string verdict)
    {
        // With two dollar signs single braces stay part of the JSON, and the double ones take in
        // the design.
        Show($$"""{ "Periodicity": null, "MenuType": { "RateUs": "{{design}}", "ContactUs": null } }""");
        Tap<RateAppUIView>(taps.Split(' '));
        Host.StepSeconds(0.5f);
        Host.Tap(Keys.Escape);
        AssertOver(verdict);
    }

    [Fact]
    public void When_the_window_never_gets_its_focus_back_a_touch_leads_on()
    {
        Show("""{ "Settings": { "Parental": false, "SharingMenuLink": false } }""");
        Host.StepSeconds(0.5f);
        // Without this listener the return of the focus goes unnoticed, so the lock screen has to
        // wait for a touch. After 10 seconds the prompt must still not count as closed.
        EngineObject.Destroy(Search.First<RateMenuPauseListener>());
        Tap<RateAppUIView>("Panel/Yes");
        Host.StepSeconds(10);
        Assert.Equal(0, closed);
        Tap<ShareMenuLockScreen>("Panel/Continue");
        AssertOver("well", "openStore");
    }

    [Fact]
    public void The_click_that_brings_the_window_back_does_not_close_the_share_menu()
    {
        Show("""{ "Settings": { "Parental": false } }""");
        Tap<RateAppUIView>("Panel/Yes");
        Host.Focus(false);
        Host.StepSeconds(3);
        Host.Focus(true);
        // The first tap comes three frames after the focus returns and is meant as the click that
        // wakes the window, so it is ignored. Half a second later the same spot closes the menu.
        Host.Step(3);
        Host.Tap(30, 700);
        Host.StepSeconds(0.5f);
        Assert.Equal(["show"], Told("rw_sharingLink"));
        Host.Tap(30, 700);
        Assert.Equal(["show", "close"], Told("rw_sharingLink"));
    }

    [Fact]
    public void A_gate_that_is_lost_with_its_scene_leaves_the_next_prompt_working()
    {
        Show();
        Tap<RateAppUIView>("Panel/Yes");
        // Loading a scene takes the open gate away before it is answered. That first prompt never
        // reports its end, so the count of closings at the end is 1, from the second prompt.
        Scenes.Load("VIEWS");
        Host.StepSeconds(1);
        RateAppEngine.ForceShow();
        Tap<RateAppUIView>("Panel/No");
        Tap<ContactUsStandardUIView>("Panel/Close");
        AssertOver("well", "badly");
    }

    [Fact]
    public void Without_addresses_nobody_is_asked_and_no_button_leads_nowhere()
    {
        Show();
        // The addresses are cleared while the prompt is already open, so the bad rating has no
        // mail to offer and ends at once.
        Deployment.storeUrl = "";
        Deployment.supportEmail = "";
        Tap<RateAppUIView>("Panel/No");
        AssertOver("badly");
        // Plenty of finished games, so that the refusal below cannot come from a prompt that is
        // not yet due.
        new RateAppPreferences().GameFinishedCount = 9;
        Assert.False(RateAppEngine.TryShow());
        var page = Context.Resolve<IUIViewInstantiater>().Open(SViewType.SettingsView)!.Owner.Transform.Find("Panel/Parents")!;
        Tap<SettingsView>("Panel/ParentsTab");
        // The cards that need an address are switched off, and the order is that of the page's
        // children.
        Assert.Equal(["Support", "RateUs"], page.Children.Where(card => !card.SceneObject.ActiveSelf).Select(card => card.Name));
    }

    /// <summary>
    /// The remote value replaces the page only if it is a web address. A keyword or a mail address
    /// falls back to the store page of the deployment.
    /// </summary>
    [Theory]
    [InlineData("APPPAGE", StorePage)]
    [InlineData("https://example.org/rate", "https://example.org/rate")]
    [InlineData("mailto:someone@example.org", StorePage)]
    public void Only_a_web_address_replaces_the_store_page(string remote, string opened)
    {
        Begin(remoteValues: Remote(ReviewSettingManager.CreateAnalyticsKey("url"), remote));
        ReviewRequestProxy.OpenStore();
        Assert.Equal([opened], Host.OpenedLinks);
    }

    [Fact]
    public void A_review_is_requested_twice_at_most_and_never_after_a_rating()
    {
        Begin();
        var reviews = ReviewRequestController.instance;
        var outcomes = new List<bool>();
        Network.Setting = Reach.None;
        // Refused for lack of a connection. It adds to the count of requests but not to that of
        // showings.
        reviews.RequestReview(outcomes.Add);
        Network.Setting = Reach.Local;
        reviews.RequestReview(outcomes.Add);
        Tap<RateUsControllerUni>("Panel/Close");
        reviews.RequestReview(outcomes.Add);
        Assert.Equal(RequestResult.TooManyCalls, reviews.RequestReview());
        // The wrong answer leaves the view open, so Rate can be tapped again. That makes two
        // attempts for this view, against 0 for the one that was closed.
        foreach (var right in (bool[])[false, true])
        {
            Tap<RateUsControllerUni>("Panel/Rate");
            AnswerGate(right);
        }
        reviews.RequestReview();

        Assert.Equal([false, true], outcomes);
        Assert.Equal(["NoConnection", "Showed", "Showed", "TooManyCalls", "IsRated"], Told("rw_request", "result"));
        Assert.Equal(["0", "2"], Told("rw_btn", "attempts"));
        // Five requests were made in all, and two of them showed the view.
        Assert.Equal((2, 5), (Settings.GetInt("vnk/rw/ShowsCount"), Settings.GetInt("vnk/rw/RequestCount")));
    }

    [Fact]
    public void A_review_button_opens_the_store_although_it_disappears_before_the_gate_is_solved()
    {
        Begin();
        var button = Card("Review", 0, 0, 300, 200);
        button.AddComponent<BoxCollider>().Size = new(300, 200, 1);
        button.AddComponent<ReviewButton>();
        Host.Step(2);
        Host.Tap(button);
        Host.StepSeconds(0.5f);
        // The gate has to carry on without the button that asked for it; solving it still opens
        // the store.
        EngineObject.Destroy(button);
        AnswerGate();
        Assert.Equal([StorePage + "&reviewId=0"], Host.OpenedLinks);
    }

    [Fact]
    public void A_graph_finds_the_view_of_a_review_by_its_name_and_in_its_size()
    {
        Begin();
        new Omnix_ShowSystemRW().Enter();
        // The name is the prefab's with "(Clone)" added. A scale of one shows that hanging the
        // view into the container has not resized it.
        Assert.Equal(Vector3.One, AppState.instance.uiContainer!.Transform.Find("rateUsUIView(Clone)")!.WorldScale);
    }

    [Theory]
    [InlineData("Stay", false)]
    [InlineData("Leave", true)]
    public void The_exit_form_quits_or_goes(string button, bool quits)
    {
        Begin();
        var form = EngineObject.Clone(Assets.Load<SceneObject>("UI/exitFormUIView")!, AppState.instance.uiContainer!);
        Assert.True(AppState.instance.isShowDummyView);
        var quit = false;
        // Catches the wish to quit, so the test can see it without the run coming to an end.
        Game.QuitNotice += () => quit = true;
        Tap<ExitFormControllerUni>("Panel/" + button);
        Assert.Equal((false, quits), ((bool)form, quit));
        // The flag has to be cleared if the player stays. After quitting its state does not
        // matter.
        Assert.True(quits || !AppState.instance.isShowDummyView);
    }

    [Fact]
    public void The_back_key_closes_a_gate_before_the_exit_form_below_it()
    {
        Begin();
        var form = EngineObject.Clone(Assets.Load<SceneObject>("UI/exitFormUIView")!, AppState.instance.uiContainer!);
        AppState.instance.parentalGateSvc!.CreateUIView(success: _ => { });
        List<bool> shown = [];
        for (var press = 0; press < 2; press++)
        {
            Host.StepSeconds(0.5f);
            Host.Tap(Keys.Escape);
            Host.Step();
            // Each press adds two entries: whether a gate is there, and whether the form is. The
            // first press takes the gate and leaves the form, the second takes the form, hence
            // false, true, false, false.
            shown.Add(AppState.instance.isShowParentalGate || Search.First<ParentalGateControllerUni>());
            shown.Add(form);
        }
        Assert.Equal([false, true, false, false], shown);
    }

    [Fact]
    public void The_back_key_closes_the_menu_that_was_opened_last()
    {
        Begin();
        RateAppServiceLocator.ContactUsMenu.Show(MenuDesigns.ContactUs, success: null, closed: null);
        // The form is opened after the contact menu, so the first Escape belongs to it and the
        // second to the menu.
        var form = EngineObject.Clone(Assets.Load<SceneObject>("UI/exitFormUIView")!, AppState.instance.uiContainer!);
        Host.StepSeconds(0.5f);
        Host.Tap(Keys.Escape);
        Host.Step(2);
        Assert.Equal((false, true), ((bool)form, Search.First<ContactUsStandardUIView>() != null));
        Host.StepSeconds(0.5f);
        Host.Tap(Keys.Escape);
        Host.Step(2);
        Assert.Null(Search.First<ContactUsStandardUIView>());
    }

    [Fact]
    public void A_second_star_replaces_the_first_while_the_view_is_still_open()
    {
        Show("""{ "Periodicity": null, "MenuType": { "RateUs": "stars", "ContactUs": null } }""");
        Host.StepSeconds(1);
        var panel = Search.First<RateAppUIView>()!.Transform.Find("Panel")!;
        Host.Tap(panel.Find("Star2")!.SceneObject);
        // Waits until the first star is marked, so that the second tap comes after the choice has
        // registered but before the view goes. Only the later verdict may be reported.
        Host.StepUntil(() => panel.Find("Mark")!.SceneObject.ActiveSelf);
        Host.Tap(panel.Find("Star5")!.SceneObject);
        Host.StepSeconds(1);
        Host.Tap(Keys.Escape);
        AssertOver("well");
    }

    private void Show(string? settings = null)
    {
        Begin(remoteValues: settings == null ? null : Remote(ReviewSettingManager.CreateAnalyticsKey("rateUs"), settings));
        // Added before the prompt is forced open, so that even an immediate end is counted.
        RateAppEngine.Closed += () => closed++;
        Assert.True(RateAppEngine.ForceShow());
    }

    private void AssertOver(params string[] steps)
    {
        Host.Step(3);
        // Compares the full list, so an extra or repeated step fails as well as a missing one.
        Assert.Equal(steps, Told("rw_rateUs"));
        Assert.Equal((1, false), (closed, AppState.instance.isShowUIView));
        AssertSilent();
    }
}
