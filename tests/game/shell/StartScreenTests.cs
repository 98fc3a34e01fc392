/*
 * Plays the start screen with scripted touches, mouse and keys, and checks its carousel, play
 * button, coming-soon cards, helping hand, sounds and greeting. Open brings up the main screen and
 * lets it settle; what a test needs to be in place earlier, such as remote settings or a held
 * finger, has to come before it or go in through its callback. Tests that turn the carousel wait
 * until it is no longer in motion before they press or compare. Outcomes are read from the current
 * view, the stored settings, the mixer and StartScreenLoader.SceneLoading.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

/// <summary>The start screen as it is authored, played by a scripted finger.</summary>
public sealed class StartScreenTests() : GameTest(1000, 600)
{
    /// <summary>
    /// Searched anew on each use, so it finds the carousel of the scene that is loaded now.
    /// </summary>
    private HorizontalObjectsSwiper Carousel => Search.First<HorizontalObjectsSwiper>()!;
    private static HelpHand[] Hands => Search.All<HelpHand>();
    /// <summary>
    /// Half of the 1000 by 600 window given to the base class. On the first page the play button
    /// lies here, after a turn the card of that page.
    /// </summary>
    private Vector2 Middle => new(500, 300);

    /// <summary>
    /// The rows bracket the point where a press becomes a swipe: between 45 and 60 pixels sideways,
    /// and between 25 and 40 up or down.
    /// </summary>
    [Theory]
    [InlineData(45, 0, true)]
    [InlineData(0, 25, true)]
    [InlineData(60, 0, false)]
    [InlineData(0, 40, false)]
    public void A_finger_that_moves_over_the_play_button_swipes_instead(float x, float y, bool plays)
    {
        Open();
        Host.Drag(Middle, Middle + new Vector2(x, y), frames: 3);
        Assert.Equal(plays, StartScreenLoader.SceneLoading);
    }

    [Fact]
    public void Play_fades_for_a_second_and_opens_the_app_once()
    {
        Open();
        var clicks = 0;
        var loads = 0;
        // Any other category adds 100, so a total of 1 proves a single click of the right
        // category.
        Search.First<StartScreenLoader>()!.OnCategoryClicked += category => clicks += category == StartScreenCategory.Plumkins ? 1 : 100;
        Scenes.Loaded += (scene, _) => loads += scene.Name == "JollyDishStartScreen" ? 1 : 0;
        Host.Tap(Middle);
        Host.Tap(Middle);
        Assert.Equal(1, clicks);
        // After 0.9 seconds the fade must still be running in the old scene. The change then has
        // to come within the next 30 steps.
        Host.StepSeconds(0.9f);
        Assert.Equal("Platform_MainScreen", Scenes.Active!.Name);
        Host.StepUntil(() => Scenes.Active!.Name != "Platform_MainScreen", limit: 30);
        Host.StepSeconds(1);
        Assert.Equal("DefaultMap", Scenes.Active.Name);
        Assert.Equal(1, loads);
        Assert.False(StartScreenLoader.SceneLoading);
        Assert.Single(EventLog.Events, e => e.Name == "app_goo_sc_menu" && (string?)e.Parameters["category"] == "headMenu");
        AssertSilent();
    }

    [Fact]
    public void A_press_while_the_screen_loads_plays()
    {
        StartGame("Platform_MainScreen");
        Host.StepUntil(() => Scenes.Active?.Name == "Platform_MainScreen");
        // Tapped as soon as the scene is active, without the settling time that Open allows.
        Host.Tap(Middle);
        Assert.True(StartScreenLoader.SceneLoading);
    }

    [Fact]
    public void Swipes_and_keys_turn_whole_pages_and_never_leave_the_strip()
    {
        Open();
        var strip = Carousel;
        var title = Host.Find("Title").GetComponentInChildren<LocalizedText>()!;
        Host.Drag(new(800, 300), new(300, 300));
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal(1, strip.CurrentPageIndex);
        // The strip moves left as the index grows, so page 1 lies one page width below zero.
        Assert.Equal(-strip.LevelWidth, strip.CurrentPosition, 1f);
        Assert.Equal("START/MATH", title.Term);
        Assert.Equal(1, Search.First<SlidesPagination>()!.ActiveCircle);

        // From page 1 two swipes back would lead to -1, but the index must stop at 0 and the left
        // arrow must be gone.
        Host.Drag(new(300, 300), new(900, 300));
        Host.Drag(new(300, 300), new(900, 300));
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal(0, strip.CurrentPageIndex);
        Assert.Null(Search.Find("/Left/Arrow"));

        // One press for each page is one more than the way from the first page to the last, so the
        // final press runs against the end.
        foreach (var _ in strip.Pages) Host.Tap(Keys.Right);
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal(strip.Pages.Count - 1, strip.CurrentPageIndex);
        Assert.Null(Search.Find("/Right/Arrow"));
        Host.Tap("/Left/Arrow");
        Host.StepUntil(() => !strip.InMotion);
        Assert.Equal(strip.Pages.Count - 2, strip.CurrentPageIndex);

        // The confirm key presses what is on the page, here a card.
        Host.Tap(Keys.Enter);
        Assert.False(StartScreenLoader.SceneLoading);
        Assert.True(Host.Hears("SOON"));
        AssertSilent();
    }

    [Fact]
    public void A_finger_that_slips_off_an_arrow_still_turns_the_page()
    {
        Open();
        var arrow = Host.PixelOf(Host.Find("/Right/Arrow"));
        // The arrow and a leftward swipe both lead to the next page, so ending on page 1 and not 2
        // shows that the gesture counts once.
        Host.Drag(arrow, arrow - new Vector2(100, 0), frames: 4);
        Host.StepUntil(() => !Carousel.InMotion);
        Assert.Equal(1, Carousel.CurrentPageIndex);
        Host.Drag(new(600, 300), new(200, 300));
        Host.StepUntil(() => !Carousel.InMotion);
        Assert.Equal(2, Carousel.CurrentPageIndex);
    }

    [Fact]
    public void An_arrow_key_during_a_press_leaves_the_page_and_opens_only_what_was_pressed()
    {
        Open();
        Host.Hold(Keys.Enter);
        Host.Step(3);
        Host.Tap(Keys.Right);
        // While Enter is held the arrow key is ignored, so the release still acts on the page
        // where the press began.
        Assert.False(Carousel.InMotion);
        Host.Release(Keys.Enter);
        Host.Step(2);
        Assert.True(StartScreenLoader.SceneLoading);
    }

    [Fact]
    public void The_confirm_key_plays_and_presses_nothing_under_the_mouse()
    {
        Open();
        // This tap leaves the pointer over the settings button. Holding Enter for a second must
        // not press that button, which would show up as an open view.
        Host.Tap("/Settings/Button");
        Host.StepSeconds(1);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        Host.Hold(Keys.Enter);
        Host.StepSeconds(1);
        Assert.Null(Context.Resolve<IViewState>().CurrentView);
        Host.Release(Keys.Enter);
        Host.Step(2);
        Assert.True(StartScreenLoader.SceneLoading);
    }

    [Fact]
    public void A_second_press_of_the_key_that_opened_a_popup_marks_nothing()
    {
        Open();
        Carousel.Turn(1);
        Host.StepUntil(() => !Carousel.InMotion);
        Host.Tap(Keys.Enter);
        // The second press comes four steps after the one that opened the popup and must be
        // swallowed. The third comes half a second later and does set the mark.
        Host.Step(4);
        Host.Tap(Keys.Enter);
        Host.StepSeconds(0.5f);
        Assert.Equal(0, Settings.GetInt("WantButton_Wanted_MathComingSoon"));
        Host.Tap(Keys.Enter);
        Host.StepSeconds(0.5f);
        Assert.Equal(1, Settings.GetInt("WantButton_Wanted_MathComingSoon"));
    }

    /// <summary>
    /// The first case closes a popup over the bare screen, the second a menu over the settings
    /// view, so the view below is null in one and real in the other.
    /// </summary>
    [Theory]
    [InlineData(SViewType.MathComingSoonPopup)]
    [InlineData(SViewType.CleanGalleryMenu)]
    public void A_second_press_of_the_key_that_closed_a_view_does_not_open_it_again(SViewType type)
    {
        Open();
        var views = Context.Resolve<IViewState>();
        if (type == SViewType.MathComingSoonPopup) Carousel.Turn(1);
        else
        {
            Host.Tap("/Settings/Button");
            Host.StepSeconds(1);
        }
        Host.StepUntil(() => !Carousel.InMotion);
        var below = views.CurrentView;
        // With no view below, the null-conditional assignment does nothing and Enter presses the
        // card on the page. Otherwise the gallery button is selected for Enter to press.
        below?.Owner.GetComponent<InputMTMenu>()!.Selected = below.Owner.Transform.Find("Panel/General/Gallery")!.SceneObject;
        Host.Tap(Keys.Enter);
        Host.StepSeconds(1);
        var view = views.CurrentView!.Owner;
        Assert.StartsWith($"{type}", view.Name);

        view.GetComponent<InputMTMenu>()!.Selected = view.Transform.Find("Panel/Close")!.SceneObject;
        Host.Tap(Keys.Enter);
        Host.StepUntil(() => views.CurrentView == below);
        // Five steps after the close, the next Enter falls on whatever has the selection again. It
        // must not bring the view back.
        Host.Step(5);
        Host.Tap(Keys.Enter);
        Host.StepSeconds(1);
        Assert.Same(below, views.CurrentView);
    }

    [Fact]
    public void The_key_opens_nothing_when_the_window_loses_the_focus_during_the_press()
    {
        Open();
        Host.Hold(Keys.Enter);
        Host.Step(3);
        Host.Focus(false);
        Host.Step(3);
        // Losing the focus drops the held press, and the key needs a fresh press afterwards to
        // play.
        Assert.False(StartScreenLoader.SceneLoading);
        Host.Focus(true);
        Host.Tap(Keys.Enter);
        Assert.True(StartScreenLoader.SceneLoading);
    }

    [Fact]
    public void A_cloud_asks_whether_its_category_is_wanted_and_remembers_it()
    {
        Open();
        Carousel.Turn(2);
        Host.StepUntil(() => !Carousel.InMotion);
        var want = Host.Find("World/Carousel/Pages/Pets/Cloud/Want");
        Tap(1, ticked: true);
        Tap(0, ticked: false);
        // A stored value other than 0 or 1 counts as wanted: from 2, as from 1, the next tap leads
        // to 0.
        Settings.SetInt("WantButton_Wanted_PetsComingSoon", 2);
        Tap(0, ticked: false);

        // Checks the stored mark together with its two signs: the tick shows while it is set, and
        // the bounce runs while it is not.
        void Tap(int stored, bool ticked)
        {
            Host.Tap(want);
            Host.StepSeconds(0.5f);
            Assert.Equal(stored, Settings.GetInt("WantButton_Wanted_PetsComingSoon"));
            Assert.Equal(ticked, want.Transform.Find("Check")!.SceneObject.ActiveSelf);
            Assert.Equal(!ticked, want.GetComponent<PeriodicalBounce>()!.Enabled);
        }
    }

    [Fact]
    public void A_swipe_that_begins_on_a_heart_turns_the_page_and_marks_nothing()
    {
        Open();
        Carousel.Turn(2);
        Host.StepUntil(() => !Carousel.InMotion);
        var heart = Host.PixelOf(Host.Find("World/Carousel/Pages/Pets/Cloud/Want"));
        // The drag is slow, 300 pixels in 60 frames, and starts on the heart itself. It must move
        // from page 2 to page 3 without leaving a mark.
        Host.Drag(heart, heart - new Vector2(300, 0), frames: 60);
        Host.StepUntil(() => !Carousel.InMotion);
        Assert.Equal(3, Carousel.CurrentPageIndex);
        Assert.Equal(0, Settings.GetInt("WantButton_Wanted_PetsComingSoon"));
    }

    [Fact]
    public void A_card_asks_in_the_way_chosen_from_afar_before_the_screen_opened_unless_it_has_no_popup()
    {
        // Written with single quotes for legibility. The Replace turns them into escaped double
        // quotes, because the text becomes a string value inside the outer JSON.
        const string choices = "{ 'MathComingSoon': { 'WantType': 'Cloud' }, 'PetsComingSoon': { 'WantType': 'PopUp' } }";
        RemoteFile.Write($$"""{ "app_sc_comingSoonSettings": "{{choices.Replace("'", "\\\"")}}" }""");
        StartGame("TEXT");
        Host.Load("Platform_MainScreen");
        // Math shows its cloud because the settings say so. Pets shows one although they ask for a
        // popup, since it has none.
        Assert.All(["Math", "Pets"], card =>
            Assert.True(Host.Find($"World/Carousel/Pages/{card}").Transform.Find("Cloud")!.SceneObject.ActiveSelf));
    }

    [Fact]
    public void Without_remote_settings_a_card_asks_as_authored()
    {
        // The loaded asset is changed in memory before the screen opens, in place of an edit to
        // the authored file.
        DataAsset.LoadOrNew<ComingSoonsData>("Settings/ComingSoon").Settings[StartScreenCategory.MathComingSoon] =
            new() { WantType = WantType.Cloud };
        Open();
        Assert.True(Host.Find("World/Carousel/Pages/Math").Transform.Find("Cloud")!.SceneObject.ActiveSelf);
    }

    [Fact]
    public void A_card_opens_its_popup_over_the_silent_screen_and_closes_it()
    {
        Open();
        var views = Context.Resolve<IViewState>();
        var sounds = Context.Resolve<SoundState>();
        sounds.SoundVolume = 0.5f;
        Carousel.Turn(1);
        Host.StepUntil(() => !Carousel.InMotion);
        Host.Tap(Middle);
        Host.StepSeconds(0.5f);
        Assert.IsType<ComingSoonPopUp>(views.CurrentView);
        Assert.Equal(-80, sounds.SoundMixerValue);

        // The carousel behind it stands still.
        Host.Drag(new(700, 250), new(300, 250));
        Host.StepSeconds(0.5f);
        Assert.Equal(1, Carousel.CurrentPageIndex);

        Host.Tap("Close");
        Host.StepSeconds(0.5f);
        Assert.Null(views.CurrentView);
        // The sounds return to the family's own volume, not to full. Volume 0 is -80 decibels and
        // 1 is 0, and 0.5 lies halfway at -40.
        Assert.Equal(-40, sounds.SoundMixerValue);
        AssertSilent();
    }

    [Fact]
    public void A_double_tap_on_a_card_marks_nothing_on_its_popup()
    {
        Open();
        Carousel.Turn(1);
        Host.StepUntil(() => !Carousel.InMotion);
        Host.Tap(Middle);
        Host.StepSeconds(0.5f);
        // The popup is opened once just to learn where its heart will be, then closed, so that
        // both taps can hit that very pixel. The first lands on the card and opens the popup, the
        // second, ten steps later, finds the heart there.
        var heart = Host.PixelOf(Host.Find("ViewParent/MathComingSoonPopup(Clone)/Panel/Want"));
        Host.Tap("Close");
        Host.StepSeconds(0.5f);

        Host.Tap(heart);
        Host.Step(10);
        Host.Tap(heart);
        Host.StepSeconds(0.5f);
        Assert.IsType<ComingSoonPopUp>(Context.Resolve<IViewState>().CurrentView);
        Assert.Equal(0, Settings.GetInt("WantButton_Wanted_MathComingSoon"));
    }

    [Fact]
    public void A_card_opens_no_popup_while_the_game_opens()
    {
        Host.Resize(1680, 720);
        Open();
        Host.Tap(Search.First<StartScreenLoader>()!.SceneObject);
        // The carousel has not been turned, so the Math card is tapped next to the play page in
        // this wide window. It still speaks, but its popup must stay shut once the game is
        // opening.
        Host.Tap("World/Carousel/Pages/Math");
        Assert.True(Host.Hears("SOON"));
        Assert.Null(Context.Resolve<IViewState>().CurrentView);
    }

    [Fact]
    public void Menus_that_go_with_their_scene_give_its_sounds_back()
    {
        Open();
        var sounds = Context.Resolve<SoundState>();
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.ManualView);
        Assert.Equal((-80, -80), (sounds.SoundMixerValue, sounds.MusicMixerValue));
        // The scene goes while the view is still open, and nobody closes it. The volumes must come
        // back and the current view must be cleared all the same.
        Host.Load("TEXT");
        Assert.Equal((0, 0), (sounds.SoundMixerValue, sounds.MusicMixerValue));
        Assert.Null(Context.Resolve<IViewState>().CurrentView);
    }

    [Fact]
    public void The_sounds_come_back_although_a_view_was_open_before_they_could_be_muted()
    {
        StartGame("TEXT");
        Host.Step(2);
        var views = Context.Resolve<IViewState>();
        var sounds = Context.Resolve<SoundState>();
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.ManualView);
        // The muting component is added when the view is already open, so the first thing it sees
        // is a close without an opening. The next pair of open and close must still mute and
        // restore.
        new SceneObject("Late").AddComponent<AudioOnViewMute>(late => late.Construct(sounds, views));
        views.CloseCurrentView();

        Context.Resolve<IUIViewInstantiater>().Open(SViewType.ManualView);
        Assert.Equal(-80, sounds.SoundMixerValue);
        views.CloseCurrentView();
        Assert.Equal(0, sounds.SoundMixerValue);
    }

    [Theory]
    [InlineData("", 3)]
    [InlineData("mouse", 0)]
    [InlineData("finger", 0)]
    public void A_hand_shows_where_to_press_unless_a_finger_was_there_first(string held, int hands)
    {
        var shown = 0;
        Open(before: () =>
        {
            _ = InputMT.Instance;
            if (held == "mouse") Host.Pointer.Press(new(20, 20));
            // Pressed between the start of the game and the settling time, and held to the end, so
            // the finger is there before any hand is due.
            if (held == "finger") Host.TouchDown(0, new(20, 20));
        });
        var timeout = Search.First<HandHelperExecutor>()!.data.Settings.HelpTimeout;
        // At 60 frames a second this covers 3.3 timeouts, enough for three hands. A hand is
        // counted in the step where the number of hands rises, and the third must still be visible
        // when the loop ends.
        for (var frames = 0; frames < timeout * 3.3f * 60; frames++)
        {
            var before = Hands.Length;
            Host.Step();
            if (Hands.Length > before) shown++;
        }
        Assert.Equal(hands, shown);
        if (hands > 0) Assert.Equal(new Vector3(0, 0, -500), Hands[0].Transform.Position);
        Host.StepSeconds(1.5f);
        Assert.Empty(Hands);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_hand_comes_only_while_the_parents_allow_hints(bool allowed)
    {
        Open();
        HelpHandState.Set(allowed);
        // The time Open has already spent comes on top of the full timeout, so a hand that is
        // allowed must be showing by now.
        Host.StepSeconds(Search.First<HandHelperExecutor>()!.data.Settings.HelpTimeout);
        Assert.Equal(allowed, Hands.Length > 0);
    }

    [Fact]
    public void The_hand_explains_itself_once_in_each_language()
    {
        Open();
        foreach (var language in new[] { VornAppUILang.en, VornAppUILang.ru })
        {
            GameLanguage.Set(language);
            Host.StepUntil(() => Host.Hears("TAP_PLAY"), limit: 1000);
            // Waiting for the first hand to go is needed, or the next wait would end at once on
            // the same hand. The second hand in a language must come without the voice.
            Host.StepUntil(() => Hands.Length == 0, limit: 1000);
            Host.StepUntil(() => Hands.Length > 0, limit: 1000);
            Assert.False(Host.Hears("TAP_PLAY"));
        }
    }

    [Fact]
    public void The_hand_stays_on_the_play_button_while_a_finger_pulls_the_page_aside()
    {
        Open();
        Host.Pointer.Press(new(700, 200));
        Host.Step(2);
        // The pointer pulls the page 250 pixels to the left and stays down while the hand appears.
        Host.Pointer.Move(new(450, 200));
        Host.StepUntil(() => Hands.Length > 0, limit: 1000);
        AssertOnButton();
        Host.Pointer.Move(new(600, 200));
        Host.StepSeconds(0.3f);
        AssertOnButton();

        static void AssertOnButton()
        {
            var button = Search.First<StartScreenLoader>()!.Transform.Position.x;
            // The range proves that the button really has left the middle. Otherwise a hand that
            // simply stays at 0 would pass too.
            Assert.InRange(button, -1000, -50);
            Assert.Equal(button, Hands[0].Transform.Position.x, 0.1f);
        }
    }

    [Fact]
    public void A_hand_that_is_hidden_with_its_page_does_not_come_back_with_it()
    {
        Open();
        Host.StepUntil(() => Hands.Length > 0, limit: 1000);
        // The hand hangs below the page object, so hiding the page hides it as well. It must be
        // gone for good when the page returns.
        var page = Hands[0].Transform.Parent!.SceneObject;
        page.SetActive(false);
        Host.Step();
        page.SetActive(true);
        Assert.Empty(Hands);
    }

    /// <summary>
    /// A look can be given by name or by number, so RedYellow and 2 both give Red. Text that is no
    /// JSON and the undefined 99, as a number or as text, give Orange.
    /// </summary>
    [Theory]
    [InlineData("""{ "Type": "RedYellow" }""", "Red")]
    [InlineData("""{ "Type": "WhiteTransparent" }""", "White")]
    [InlineData("no JSON", "Orange")]
    [InlineData("""{ "Type": 2 }""", "Red")]
    [InlineData("""{ "Type": 99 }""", "Orange")]
    [InlineData("""{ "Type": "99" }""", "Orange")]
    public void The_play_button_wears_the_look_chosen_from_afar(string remote, string look)
    {
        RemoteFile.Write(JsonMapper.Write(new Dictionary<string, string> { ["app_sc_playButtonsType"] = remote }));
        Open();
        Host.Load("Platform_MainScreen");
        var looks = Search.First<PlayButtonVariants>()!.Transform.Find("Pop/Look")!.Children;
        Assert.Equal([look], looks.Where(l => l.SceneObject.ActiveSelf).Select(l => l.Name));
    }

    [Theory]
    [InlineData("no JSON")]
    [InlineData("""{ "Type": "Purple" }""")]
    [InlineData("")]
    public void A_malformed_look_from_afar_leaves_the_play_button_as_it_is(string remote)
    {
        RemoteFile.Write(JsonMapper.Write(new Dictionary<string, string> { ["app_sc_playButtonsType"] = remote }));
        Open();
        // Set after the first visit and before the second, so a malformed setting that overwrote
        // the current look on loading would be noticed.
        DataAsset.LoadOrNew<PlayButtonsTypeConfig>("Settings/PlayButton").Data = new() { Type = PlayButtonType.RedYellow };
        Host.Load("Platform_MainScreen");
        Assert.True(Search.First<PlayButtonVariants>()!.ButtonsVariants[PlayButtonType.RedYellow].ActiveSelf);
    }

    /// <summary>
    /// The size runs in a straight line from 910 at a ratio of 1.334 to 682 at 1.77: 1.552 is
    /// halfway and gives 796. Narrower and wider windows keep the end values. Between the ends,
    /// size times ratio stays near 1200, for example 910 * 1.334 = 1214 and 796 * 1.552 = 1235.
    /// </summary>
    [Theory]
    [InlineData(1334, 1000, 910)]
    [InlineData(1552, 1000, 796)]
    [InlineData(1770, 1000, 682)]
    [InlineData(2170, 1000, 682)]
    [InlineData(1250, 1000, 910)]
    public void The_view_is_about_as_wide_on_every_screen(int width, int height, float size)
    {
        Open();
        Host.Resize(width, height);
        Host.Step();
        Assert.Equal(size, Camera.Main!.Size, 0.5f);
    }

    [Fact]
    public void The_character_greets_aloud_on_the_first_visit_only()
    {
        Open();
        Host.StepUntil(() => Host.Hears("HELLO"), limit: 120);
        Host.Load("Platform_MainScreen");
        Host.StepSeconds(1.1f);
        // The gesture is repeated on the second visit; only the voice is left out.
        Assert.Equal("Greet", Search.First<PromoCharacterAnimator>()!.Animator.Current.Name);
        Assert.False(Host.Hears("HELLO"));
    }

    [Fact]
    public void A_character_that_is_hidden_before_its_greeting_greets_when_it_is_shown()
    {
        Open();
        var character = Search.First<PromoCharacterAnimator>()!;
        character.Reset();
        character.Play();
        Host.Step();
        // Hidden one step after Play, before the greeting has begun, and kept hidden for a second.
        // The greeting must wait and not be lost.
        character.SceneObject.SetActive(false);
        Host.StepSeconds(1);
        character.SceneObject.SetActive(true);
        Host.StepSeconds(1);
        Assert.Equal("Greet", character.Animator.Current.Name);
    }

    [Fact]
    public void The_rainbow_follows_its_object_while_a_clip_lets_it_rise()
    {
        Author("resources/Rise.clip.yaml", "tracks: { self material._PosSize.y: [[0, -100], [1, 0]] }");
        Author("resources/Look.material.yaml", "{ shader: rainbow, values: { _PosSize: [-10, -100, 20, 5] } }");
        Author("resources/Rainbow.yaml",
            "with: { MeshRenderer: { sharedMaterial: Look }, Animation: { clip: Rise }, RainbowParametersLateUpdater: { parent: self } }");
        var rainbow = EngineObject.Clone(Assets.Load<SceneObject>("Rainbow")!);
        rainbow.Transform.Position = new(100, 50);
        Host.StepSeconds(2);
        // After two seconds the clip has raised the offset from -100 to 0. The object's position
        // is added to it: 100 - 10 = 90 and 50 + 0 = 50, while 20 and 5 stay as the material has
        // them.
        Assert.Equal(new Vector4(90, 50, 20, 5), rainbow.GetComponent<MeshRenderer>()!.Material!.GetVector("_PosSize"));
    }

    [Fact]
    public void Titles_follow_the_language()
    {
        Open();
        Carousel.Turn(2);
        Host.StepUntil(() => !Carousel.InMotion);
        // Changed with the title already on screen. No step follows, so the text has to change at
        // once.
        AppState.instance.currentLang = VornAppUILang.ru;
        Assert.Equal("Питомцы", Host.Find("Title").GetComponentInChildren<RichText>()!.Text);
    }

    /// <summary>
    /// The callback runs when the game has started but before the 0.8 seconds in which the screen
    /// settles.
    /// </summary>
    private void Open(Action? before = null)
    {
        StartGame("Platform_MainScreen");
        before?.Invoke();
        Host.StepSeconds(0.8f);
    }
}
