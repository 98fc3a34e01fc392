/*
 * Tests the services around the games: rating prompt, promos, language, fader, settings panel and
 * music. Tests that need the prompt or promos start through `BeginWithServices`, which installs
 * this class as one more installer so that the app gets the `Prompt` kept here; the others use the
 * plain `Begin`. Many checks read shared state such as `AppState`, `Settings`, `Globals` and
 * `Messenger`, because one change has to reach several of them. Settings, promo switches and the
 * order of games must be set before the scene that reads them is loaded.
 */
using Autofac;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;
using Slider = Kelvo.ToolKit.FoodMap.Slider;

namespace JollyDish.Tests.FoodMap;

/// <summary>The app with a rating prompt, promos and the settings panel.</summary>
public sealed class ServiceTests : FoodMapTest, IInstaller
{
    /// <summary>
    /// The app receives this same object, so a test can read how many finished games it was told
    /// about.
    /// </summary>
    private readonly Prompt prompt = new();

    void IInstaller.Install(ContainerBuilder bindings) => bindings.Instance<IRatePrompt>(prompt);

    [Fact]
    public void The_next_game_waits_until_the_rating_prompt_is_closed()
    {
        BeginWithServices(First);
        GameFlow.Won();
        Host.StepUntil(() => AppState.instance.isShowUIView, limit: 1500);
        // Longer than the prompt-free wait may take, so a next game that ignored the open prompt
        // would have shown up. The scene must still be the first one.
        Host.StepSeconds(6);
        Assert.Equal((1, First), (prompt.Finished, Scenes.Active!.Name));
        Assert.Empty(ButtonsInView());

        // Closes the prompt by hand: the mode is reset first, then the message goes out, so that
        // listeners already find no view open.
        AppState.instance.uiViewMode = 0;
        Messenger.Dispatch(AMEvents.closeUIView, VornAppUIViewMode.ReviewView);
        // The parts add up to 6 seconds, which is 360 steps, counted from the closing and not from
        // the win.
        Assert.Equal(1 + 1 + 3.5f + 0.5f, Host.StepUntil(() => SceneManager.IsLoading) / 60f, 0.15f);
        Arrive(Second);
        AssertSilent();
    }

    [Fact]
    public void Promos_fill_the_slots_in_order_and_a_slot_without_one_stays_off()
    {
        BeginWithPromos();
        var slots = Host.Find("PromoSlots").GetRootChild();
        // Two sample promos meet three slots, so the third is switched off. The positions used for
        // analytics count from 1, not 0.
        Assert.Equal([true, true, false], slots.Select(slot => slot.ActiveSelf));
        Assert.Equal([1, 2], Search.All<PromoIconCopy>().Select(promo => promo.PositionForAnalytics));
        Assert.Equal(2, Search.All<ReactionForSwipe>().Length);
        AssertSilent();
    }

    [Fact]
    public void Promos_also_fill_slots_that_appear_later_than_the_map()
    {
        BeginWithPromos();
        var late = new SceneObject("LateSlots");
        var slot = Child(late, "Slot");
        Child(slot, "IconPlace");
        // Added last, when the slot and its icon place already exist for it to fill.
        late.AddComponent<CrossPromoParentInitialize>();
        Host.Step();
        Assert.Single(slot.GetComponentsInChildren<PromoIconCopy>());
        AssertSilent();
    }

    [Theory]
    [InlineData(IconAnimationControlType.Auto, false)]
    [InlineData(IconAnimationControlType.ManualBckg, true)]
    public void A_promo_takes_turns_with_other_icons_unless_it_moves_by_itself(IconAnimationControlType control, bool takesTurn)
    {
        BeginWithPromos();
        Host.StepSeconds(3);
        // Stops the map from giving turns itself, so that the call to `Animate` below is the one
        // cause of movement. The wait before that call lets a turn already begun run out.
        Host.Find("Map").GetComponent<AnimationManagerMap>()!.Enabled = false;
        AnimationManagerMap.SwitchCrossIconAnimationControl(control);
        var promo = Search.First<CrossIconAnimation>()!;
        Host.StepUntil(() => !promo.IsAnimate);
        promo.Animate();
        // Under `Auto` the call has to be ignored; under `ManualBckg` it starts the animation at
        // once.
        Assert.Equal(takesTurn, promo.IsAnimate);
        Host.StepUntil(() => !promo.IsAnimate);
        AssertSilent();
    }

    [Fact]
    public void Promos_that_are_switched_on_during_a_game_appear_on_the_map()
    {
        SamplePromos.SwitchOn();
        ApplicationData.CrossPromoEnable = false;
        BeginWithServices(First);
        // Promos were off when the app started, so this change comes too late for the start and
        // has to be noticed on the way to the map.
        ApplicationData.CrossPromoEnable = true;
        SceneManager.Instance!.LoadMap();
        Arrive(Map);
        // The promos may still be loading during the first visit, so the test waits for them and
        // loads the map a second time before it counts.
        WaitUntil(SamplePromos.Loading());
        SceneManager.Instance.LoadMap();
        Arrive(Map);
        Assert.Equal(2, Search.All<PromoIconCopy>().Length);
        AssertSilent();
    }

    [Fact]
    public void A_finger_that_slides_off_a_promo_and_back_opens_nothing_and_leaves_the_home_button()
    {
        BeginWithPromos();
        var promo = Host.PixelOf(Search.First<ReactionForSwipe>()!.SceneObject);
        Host.Pointer.Press(promo);
        Host.Step();
        // Moves 200 pixels off and then back, so press and release happen on the same promo. The
        // excursion alone must stop this from counting as a tap; the plain tap below proves that
        // the promo does respond.
        Host.Pointer.Move(promo + new Vector2(0, 200));
        Host.Step();
        Host.Pointer.Move(promo);
        Host.Step();
        Host.Pointer.Release();
        Host.StepSeconds(1);
        Assert.Equal(["HomeButton"], ButtonsInView());

        Host.Tap(promo);
        Host.StepSeconds(1);
        Assert.True(AppState.instance.isShowCrossPromotion);
        Assert.Empty(ButtonsInView());
    }

    [Fact]
    public void Reading_the_language_changes_nothing_and_a_choice_reaches_everybody()
    {
        var language = new Kelvo.ToolKit.FoodMap.Contribution.Language();
        var told = 0;
        Messenger.Subscribe<VornAppUILang>(AMEvents.langUI, _ => told++);
        Assert.Equal(VornAppUILang.en, language.Current);
        // Reading the language must neither send a message nor store a choice.
        Assert.Equal((0, ""), (told, Settings.GetText("JD2/GameLang")));
        language.Current = VornAppUILang.de;
        // One choice sends one message and must show up in the setting, in the global and in the
        // localization, which goes by the name "German" instead of the code.
        Assert.Equal((1, VornAppUILang.de, "de", "de", "German"),
            (told, language.Current, Settings.GetText("JD2/GameLang"), Globals.Get<string>("Omnix/GameLang"),
                Localization.CurrentLanguage));
    }

    [Fact]
    public void The_fader_shows_the_logo_of_each_language_in_its_size_and_else_the_first_one_in_the_present_size()
    {
        Begin(Map);
        Texture first = new(10, 20), second = new(30, 40);
        var image = new SceneObject("Logo").AddComponent<Image>();
        var place = (Rectangle)image.Transform;
        image.SceneObject.AddComponent<ChangeFadeLogo>(logo =>
        {
            logo.image = image;
            logo.settingses =
                [new() { Languages = [VornAppUILang.de], Sprite = first }, new() { Languages = [VornAppUILang.ru], Sprite = second }];
        });
        (VornAppUILang, Texture, Vector2)[] expected =
            [(VornAppUILang.de, first, new(10, 20)), (VornAppUILang.ru, second, new(30, 40)), (VornAppUILang.fr, first, new(30, 40))];
        // The order matters: French has no logo of its own, so it shows the first picture but
        // keeps the 30 by 40 left by the Russian case before it.
        foreach (var (language, picture, size) in expected)
        {
            GameLanguage.Set(language);
            // Switching the object off and on makes the logo look at the language again.
            image.SceneObject.SetActive(false);
            image.SceneObject.SetActive(true);
            Assert.Equal((picture, size), (image.Picture, place.SizeDelta));
        }
    }

    [Fact]
    public void A_fader_on_its_own_backdrop_covers_the_screen_each_time()
    {
        Begin(Map);
        var backdrop = new SceneObject("Backdrop").AddComponent<Image>();
        // The fader sits on the image it fades, so the object it switches off is its own. `Show`
        // must therefore switch it on before it can animate.
        var fader = backdrop.SceneObject.AddComponent<Fader>(f => f.images = [backdrop]);
        var ended = 0;
        fader.Ended += (_, _) => ended++;
        backdrop.SceneObject.SetActive(false);
        for (var i = 0; i < 2; i++)
        {
            fader.Show();
            Assert.Equal((true, true), (backdrop.SceneObject.ActiveSelf, fader.Animating));
            Host.StepSeconds(0.6f);
            fader.Hide();
            // Hiding is finished within the call, since the object goes off together with the
            // fader on it.
            Assert.Equal((false, false), (backdrop.SceneObject.ActiveSelf, fader.Animating));
            Host.StepSeconds(0.6f);
            Assert.Equal(0, backdrop.Color.a);
        }
        // Two rounds with one end for each `Show` and one for each `Hide`.
        Assert.Equal(4, ended);
        AssertSilent();
    }

    [Fact]
    public void The_settings_panel_switches_music_hints_and_language()
    {
        Begin(Map);
        var root = new SceneObject("Panel");
        // Kept inactive while it is put together, so that the parts wake up with their fields, the
        // list of controls and the selector languages already in place.
        root.SetActive(false);
        var tabs = Child(root, "Tabs");
        var panel = root.AddComponent<SettingsManager>(p => p.tabsParent = p.mainTab = p.languageTab = tabs.Transform);
        var music = Child(tabs, "Music").AddComponent<SettingsMusicSlider>();
        var hints = Child(tabs, "Hints")
            .AddComponent<SettingsHintsSlider>(s =>
            {
                s.hintsOn = Child(tabs, "On");
                s.hintsOff = Child(tabs, "Off");
            });
        var form = tabs.AddComponent<LanguageSelectionForm>();
        panel.controlElements = [music, hints, form];
        LanguageSelector[] languages = [.. new[] { "en", "ru" }.Select(name => Child(tabs, name).AddComponent<LanguageSelector>())];
        Array.ForEach(languages, selector => selector.InitializeLanguageFromName());
        root.SetActive(true);
        Host.Step();

        NavigationButtonsManager.Instance!.OnSettingsButtonPressed();
        // The touches turn music and hints off and choose Russian, which must also switch the
        // English selector off.
        foreach (var control in (Slider[])[music, hints, languages[1]]) control.SimulateTouch();
        Host.StepSeconds(1);
        Assert.Empty(ButtonsInView());
        Assert.Equal((0f, true), (Settings.GetFloat("SoundState MusicVolume", 1), Host.Find("Tune").GetComponent<AudioSource>()!.Mute));
        Assert.Equal((false, false), (Globals.Get<bool>("BrimoJollyDish_Omnix/HelpHand"), hints.hintsOn.ActiveSelf));
        Assert.Equal(("ru", false), (Globals.Get<string>("Omnix/GameLang"), languages[0].IsSwitchedOn));

        panel.Hide();
        Host.StepSeconds(1);
        Assert.Equal(["HomeButton"], ButtonsInView());

        // Meanwhile, the parents use another page of settings.
        GameLanguage.Set(VornAppUILang.en);
        HelpHandState.Set(true);
        // The panel was closed during these changes, so `Show` has to read language and hints
        // afresh instead of showing what was last touched.
        panel.Show();
        Assert.Equal((true, false), (languages[0].IsSwitchedOn, languages[1].IsSwitchedOn));
        Assert.Equal((true, true), (hints.IsSwitchedOn, hints.hintsOn.ActiveSelf));
        AssertSilent();
    }

    /// <summary>Each scene has a container of its own for views, which is scaled to the window after the panel has come into it.</summary>
    [Fact]
    public void The_settings_panel_keeps_its_size_from_scene_to_scene()
    {
        Begin(First);
        var panel = MakePlainPanel();
        var tabs = panel.tabsParent;
        List<float> sizes = [];
        foreach (var next in (string[])[Second, First])
        {
            panel.Show();
            Host.StepSeconds(1);
            // The size is taken in the world, after a second, so it includes the scale of the
            // container the panel sits in. Above 1 means that this scale took effect; equal values
            // mean it was not applied twice.
            sizes.Add(tabs.WorldScale.x);
            panel.Hide();
            SceneManager.Instance!.LoadScene(next, waitBeforeLoadScene: 0);
            Arrive(next);
        }
        Assert.True(sizes[0] > 1);
        Assert.Equal(sizes[0], sizes[1], 0.001f);
    }

    [Fact]
    public void The_settings_open_again_after_a_scene_came_while_they_were_open()
    {
        Begin(First);
        var panel = MakePlainPanel();
        panel.Show();
        // Changes the scene without hiding the panel first. The panel must then count as closed,
        // or the settings button would find it already open.
        Scenes.Load(Second);
        Arrive(Second);
        Assert.False(panel.IsOpened);
        NavigationButtonsManager.Instance!.OnSettingsButtonPressed();
        Assert.True(panel.IsOpened);
    }

    private SettingsManager MakePlainPanel()
    {
        var tabs = new SceneObject("Tabs").Transform;
        // One object serves as parent and as both tabs, which is enough for opening and closing.
        // It has no controls.
        var panel = new SceneObject("Panel").AddComponent<SettingsManager>(p => p.tabsParent = p.mainTab = p.languageTab = tabs);
        tabs.SetParent(panel.Transform);
        Host.Step();
        return panel;
    }

    [Fact]
    public void Music_that_is_switched_on_during_a_game_is_heard_at_once_unless_the_game_has_turned_it_off()
    {
        // Stored before the start, so the game begins with its tune muted.
        Settings.SetFloat("SoundState MusicVolume", 0);
        Begin(First);
        var tune = Host.Find("Tune").GetComponent<AudioSource>()!;
        var sounds = Context.Resolve<SoundState>();
        Assert.True(tune.Mute);
        sounds.MusicVolume = 1;
        // Read without a step in between: the volume takes effect within the assignment.
        Assert.False(tune.Mute);
        Messenger.Broadcast(MusicEvents.Off);
        // Two conditions decide the mute. A volume above zero does not undo the game's own `Off`;
        // the tune is heard again when `On` arrives.
        sounds.MusicVolume = 0.5f;
        Assert.True(tune.Mute);
        Messenger.Broadcast(MusicEvents.On);
        Assert.False(tune.Mute);
    }

    /// <summary>On the map, with both sample promos. The first is in view, beside the ninth game.</summary>
    private void BeginWithPromos()
    {
        // Puts the first game in ninth place, at index 8. The map later opens around the game that
        // was just left, which brings the promo beside it into view.
        var games = GamesOrder.Instance.vs;
        (games[0], games[8]) = (games[8], games[0]);
        SamplePromos.SwitchOn();
        BeginWithServices(First);
        // The promos have to be loaded before the map comes, because its slots are filled from
        // them.
        WaitUntil(SamplePromos.Loading());
        SceneManager.Instance!.LoadMap();
        Arrive(Map);
    }

    private void BeginWithServices(string scene)
    {
        ProjectContext.Prepare();
        // Set before `Launch.Begin`, which starts the app.
        Launch.Project = () =>
            Context.InstallProject(new ToolkitBootstrap(), new ServicesInstaller(), new SoundInstaller(), new PlumkinsInstaller(), this);
        Launch.Begin(scene);
        // A start in any scene but the first game is expected to end on the map.
        Arrive(scene == First ? First : Map);
    }

    private sealed class Prompt : IRatePrompt
    {
        public int Finished;

        /// <summary>
        /// Subscribers are accepted and dropped, so the prompt never reports its own closing; the
        /// test sends the closing message itself.
        /// </summary>
        public event Action? Closed { add { } remove { } }

        public void Configure() { }
        public void PrintSettings() { }
        public void IncrementGameFinished() => Finished++;
        public void IncrementGameNotFinished() { }
        public bool TryShow() => ForceShow();

        public bool ForceShow()
        {
            // Marks the review view as open and reports success each time, so a prompt that is
            // asked for is also shown.
            AppState.instance.uiViewMode = VornAppUIViewMode.ReviewView;
            return true;
        }
    }
}
