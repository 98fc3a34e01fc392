/*
 * Plays the promotion through the running game with taps, changes of focus and passing time, and
 * reads the outcome from the event log, the opened links, AppState and the icons themselves. Begin
 * leads to the start screen with the sample promos loaded and puts a gate in place that the test
 * answers itself. BeginInGame goes on from there into a game, where MovingIcon places an icon,
 * while ManualIcon prepares one that plays on request. Icons are copies of originals kept by
 * CrossManager, so a change to an original has to come before its copy is made.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.CrossPromo;

/// <summary>From an icon of the sample store to the store page and back.</summary>
public sealed class PromoRoadTests : GameTest
{
    private const string StartScreen = "Platform_MainScreen";

    /// <summary>
    /// Begin hands this gate to AppState. A tap that needs permission then waits until the test
    /// calls Pass or Refuse.
    /// </summary>
    private readonly Gate gate = new();

    /// <summary>
    /// Gives the logged events as "action tag" in the order of their first appearance. Repeated
    /// ones are dropped, so counting an entry in the result gives 0 or 1.
    /// </summary>
    private static string[] Actions(string name) =>
        [
            .. EventLog.Events.Where(e => e.Name == "vnk_goo_cp_" + name).Select(e => $"{e.Parameters["action"]} {e.Parameters["tag"]}")
                .Distinct()
        ];

    [Fact]
    public void Without_a_catalogue_there_is_no_slot_and_no_download()
    {
        StartGame("LOGO");
        Host.StepSeconds(3);
        Host.Load(StartScreen);
        Host.StepSeconds(1);
        Assert.Null(Search.Find("PromoLeft"));
        Assert.DoesNotContain(EventLog.Events, e => e.Parameters.GetValueOrDefault("stage") is "configRequest" or "request");
        AssertSilent();
    }

    /// <summary>
    /// The app dinos has a banner of its own, while sea is shown in the default one. The two log
    /// under different names and have differently named close buttons.
    /// </summary>
    [Theory]
    [InlineData("dinos", "bannerCustom")]
    [InlineData("sea", "bannerDefault")]
    public void An_icon_opens_its_banner_whose_link_leads_through_the_gate_to_the_store(string app, string banner)
    {
        Deployment.storeUrl = "https://store.example.org";
        Begin();
        TapIcon(app);
        Assert.True(AppState.instance.isShowCrossPromotion);
        Tap("button_open_app_link");
        gate.Refuse();
        Assert.Empty(Host.OpenedLinks);
        Tap("button_open_app_link");
        gate.Pass();
        // Assert.Single also proves that the refused attempt before has opened nothing later.
        Assert.StartsWith($"https://store.example.org/store/apps/details?id=org.jollydish.{app}&", Assert.Single(Host.OpenedLinks));
        ComeBack();
        Assert.Equal(((string[])["show", "touch", "request", "openStore", "comeBackStore"]).Select(a => $"{a} {app}"), Actions(banner));
        // The other icon on the start screen logs its own events, so those of this app are picked
        // out by their ending.
        Assert.Equal(((string[])["show", "visible", "touch"]).Select(a => $"{a} {app}"), Actions("icon").Where(a => a.EndsWith(app)));

        Tap(app == "sea" ? "Close" : "close_comp");
        Assert.False(AppState.instance.isShowUIView);
        Assert.Null(Search.First<OpenAppLinkButton>());
        // The banner is opened once more and left open, to see that a change of scene also resets
        // the flag of the open view.
        TapIcon(app);
        Host.Load("TEXT");
        Assert.False(AppState.instance.isShowUIView);
        AssertSilent();
    }

    [Fact]
    public void The_way_to_the_store_stays_open_although_the_banner_closes_before_the_gate_is_passed()
    {
        Deployment.storeUrl = "https://store.example.org";
        Begin();
        TapIcon("sea");
        Host.Tap(Search.Find("button_open_app_link")!);
        // The gate has been asked by now but not answered, so the banner closes while the question
        // is still open.
        Host.StepSeconds(0.3f);
        Tap("Close");
        Assert.Null(Search.First<OpenAppLinkButton>());
        // The banner and its link button no longer exist here, so the way to the store must not
        // depend on them.
        gate.Pass();
        Assert.Single(Host.OpenedLinks);
    }

    [Fact]
    public void An_icon_opens_no_banner_while_the_game_opens()
    {
        Begin();
        Host.Tap(Search.First<StartScreenLoader>()!.SceneObject);
        // No frame passes between the two taps. The icon is hit after the start of the game was
        // requested but before the scene has changed.
        Host.Tap(Search.First<OpenUIViewPromo>()!.SceneObject);
        Host.StepSeconds(0.5f);
        // Proves that the scene is still loading, without which the missing banner would say
        // nothing about this moment.
        Assert.True(StartScreenLoader.SceneLoading);
        Assert.False(AppState.instance.isShowCrossPromotion);
    }

    /// <summary>The default banner shrinks to the narrow width, which brings its close button down to the middle.</summary>
    [Theory]
    [InlineData("dinos", "close_comp", 1)]
    [InlineData("sea", "Close", 0.6f)]
    public void An_open_banner_fits_a_new_window_at_once(string app, string button, float highest)
    {
        Begin();
        TapIcon(app);
        Host.Resize(400, 1200);
        // The banner gets a single frame to fit a window that is now three times as high as it is
        // wide.
        Host.Step();
        var place = Camera.Main!.WorldToViewport(Host.Find(button).Transform.Position);
        Assert.InRange(place.x, 0, 1);
        Assert.InRange(place.y, 0, highest);
    }

    /// <summary>
    /// After an absence of 590 the return is still reported, after 600 it no longer is.
    /// BannerClosed is raised once in both rows, although no banner was shown.
    /// </summary>
    [Theory]
    [InlineData(true, 590, 1)]
    [InlineData(false, 600, 0)]
    public void Without_banners_an_icon_leads_to_the_store_and_only_a_prompt_return_is_reported(bool gated, int away, int reported)
    {
        SetAddresses();
        // The text continues the JSON of the sample values, hence the comma at its beginning.
        Begin(""", "vnk_cp_enableCustomBanner": false""");
        AppSettings.instance.promo.parentalGate = gated;
        var closed = 0;
        CrossManager.BannerClosed += (_, _) => closed++;
        TapIcon("dinos");
        // With the gate the link waits for Pass, and without it the store is already open at this
        // point.
        Assert.Equal((gated ? 0 : 1, false), (Host.OpenedLinks.Count, AppState.instance.isShowUIView));
        gate.Pass();
        Host.Clock.Advance(away);
        ComeBack();
        Assert.Equal((1, 1, reported), (Host.OpenedLinks.Count, closed, Actions("bannerCustom").Count("comeBackStore dinos")));
    }

    [Fact]
    public void The_icons_of_a_language_that_was_left_go_at_once_and_are_unloaded_after_two_minutes()
    {
        Begin();
        OpenLanguages();
        Tap("German");
        // The new language waits for the gate, and until it is passed the old icons stay.
        Assert.Equal(2, Search.All<PromoIconCopy>().Length);
        gate.Pass();
        Host.Step(2);
        Assert.Empty(Search.All<PromoIconCopy>());
        // Together with the two frames before, this ends just short of two minutes after the gate
        // was passed, so the three loaded originals must still be there. Two more seconds take
        // them away.
        Host.StepSeconds(118);
        Assert.Equal(3, CrossManager.instance.Transform.ChildCount);
        Host.StepSeconds(2);
        Assert.Equal(0, CrossManager.instance.Transform.ChildCount);
    }

    [Fact]
    public void Who_returns_to_the_old_language_finds_its_icons_at_the_next_visit()
    {
        Begin();
        OpenLanguages();
        foreach (var language in (string[])["German", "English"])
        {
            Tap(language);
            gate.Pass();
            Host.StepSeconds(1);
        }
        // This is longer than the two minutes after which the icons of a left language are
        // unloaded. Those of English must survive it, since the language came back in time.
        Host.StepSeconds(130);
        Host.Load(StartScreen);
        Assert.Equal(2, Search.All<PromoIconCopy>().Length);
    }

    /// <summary>
    /// The clip of icon 0 takes one second whatever its wrap mode, even with Loop, which would not
    /// end by itself. Icon 1 takes 1.2 seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 1, WrapMode.Default)]
    [InlineData(0, 1, WrapMode.Loop)]
    [InlineData(0, 1, WrapMode.ClampForever)]
    [InlineData(1, 1.2f, WrapMode.Default)]
    public void Under_manual_control_a_clip_or_script_plays_once_for_each_request(int index, float seconds, WrapMode wrap)
    {
        var icon = ManualIcon(index, wrap);
        Assert.False(PromoAnimationBehaviour.IsAnyIconAnimationPlaying);
        var ended = 0;
        icon.animationController!.PlayBackgroundClipAsync(() => ended++);
        Assert.True(PromoAnimationBehaviour.IsAnyIconAnimationPlaying);
        // StepUntil returns the number of frames, and 60 of them make a second. The tolerance of
        // 0.15 is nine frames.
        Assert.Equal(seconds, Host.StepUntil(() => ended == 1) / 60f, 0.15f);

        // Hiding and showing the icon is no request, so nothing may start to play.
        icon.SceneObject.SetActive(false);
        icon.SceneObject.SetActive(true);
        Assert.False(icon.animationController.IsPlaying);

        icon.animationController.PlayBackgroundClipAsync(() => ended++);
        // The copy goes while its clip is running. The callback must come all the same, and the
        // common playing flag must not stay set.
        icon.DestroyThisCopy();
        Host.Step(2);
        Assert.Equal((2, false), (ended, PromoAnimationBehaviour.IsAnyIconAnimationPlaying));
    }

    [Fact]
    public void A_graph_that_goes_on_to_the_next_icon_waits_for_the_clip_of_that_icon()
    {
        var first = ManualIcon(0);
        var second = CrossManager.instance.GetIconCopyByIndex(1)!;
        second.PositionForAnalytics = 2;
        Host.StepSeconds(1);
        var action = new Omnix_CrossPlayAnimation { sceneObject = first.SceneObject, finishEvent = "ENDED" };
        action.Enter();
        // Half of the first icon's one second is over. It ends 0.5 seconds after the second has
        // started, whose 1.2 seconds then have about 0.7 left.
        Host.StepSeconds(0.5f);
        action.Exit();
        action.sceneObject = second.SceneObject;
        action.Enter();
        Host.StepUntil(() => !first.animationController!.IsPlaying);
        // One more frame, in which the end of the first clip could reach the action that now waits
        // for the second.
        Host.Step();
        Assert.Equal((true, false), (second.animationController!.IsPlaying, action.Finished));
        Host.StepUntil(() => action.Finished);
        Assert.False(second.animationController.IsPlaying);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Under_manual_control_an_icon_that_was_hidden_during_its_clip_is_seen_again(int index)
    {
        var icon = ManualIcon(index);
        icon.animationController!.PlayBackgroundClipAsync(null);
        // Early enough that the clip is still running when the icon is hidden, with its tile
        // caught in the middle of a movement.
        Host.StepSeconds(0.2f);
        icon.SceneObject.SetActive(false);
        Host.Step();
        icon.SceneObject.SetActive(true);
        Host.StepSeconds(1);
        // The tile must be back at full size in its place and not rest in the pose in which it was
        // hidden.
        var tile = icon.Transform.FindDescendant("Tile")!;
        Assert.Equal((Vector3.One, Vector3.Zero), (tile.LocalScale, tile.LocalPosition));
    }

    /// <summary>
    /// The icon is 800 wide. An area for 0.4 is 800 * 0.4 * 1.05 = 336 wide and leaves more than
    /// half free, one for 0.6 is 504 wide and leaves less. At 1000 the edge of the view still shows
    /// half of the icon, at 1050 it does not.
    /// </summary>
    [Theory]
    [InlineData(0, 0.4f, true)]
    [InlineData(0, 0.6f, false)]
    [InlineData(1000, 0, true)]
    [InlineData(1050, 0, false)]
    public void A_moving_icon_counts_as_seen_when_half_of_it_shows(float x, float covered, bool seen)
    {
        BeginInGame();
        var before = EventLog.Events.Length;
        var icon = MovingIcon(x);
        icon.AddStaticOverlappingArea(new(new(0, 0, -50), new(800 * covered * 1.05f, 2000, 1)));
        Host.StepSeconds(1.5f);
        // Events from before the icon was placed are skipped, as the start screen has already
        // reported its own icons.
        Assert.Equal(seen, EventLog.Events.Skip(before).Any(e => e.Parameters.GetValueOrDefault("action") is "visible"));
    }

    [Fact]
    public void A_popup_that_was_hidden_when_it_was_named_covers_the_icon_once_it_opens()
    {
        BeginInGame();
        var icon = MovingIcon(x: 0);
        var popup = new SceneObject("Popup");
        popup.SetActive(false);
        Card("Front", 0, 0, 2000, 2000, popup);
        // This inactive part must not count. After the move to 2000 it would still reach over the
        // icon, from -2500 to 6500, while the front card begins at 1000 and leaves the icon free.
        Card("Hidden part", 0, 0, 9000, 9000, popup).SetActive(false);
        popup.Transform.Position = new(0, 0, -50);
        icon.AddDynamicOverlappingObject(popup, includeChildren: true);
        Host.StepSeconds(0.2f);
        Assert.True(icon.animationController!.IsPlaying);
        popup.SetActive(true);
        Host.Step();
        Assert.False(icon.animationController.IsPlaying);
        popup.Transform.Position = new(2000, 0, -50);
        Host.Step();
        Assert.True(icon.animationController.IsPlaying);
    }

    [Fact]
    public void A_character_in_front_of_the_icon_still_covers_it_when_it_turns_round()
    {
        BeginInGame();
        var icon = MovingIcon(x: 0);
        var character = Card("Character", 0, 0, 2000, 2000);
        character.Transform.Position = new(0, 0, -50);
        icon.AddDynamicOverlappingObject(character, includeChildren: false);
        // A negative scale mirrors the card and swaps its left and right edges, yet the area it
        // covers is the same.
        character.Transform.LocalScale = new(-1, 1, 1);
        Host.StepSeconds(0.2f);
        Assert.False(icon.animationController!.IsPlaying);
    }

    [Theory]
    [InlineData(IconMovementType.Static, true)]
    [InlineData(IconMovementType.Dynamic, false)]
    public void An_icon_that_is_not_tested_for_visibility_always_plays(IconMovementType type, bool hasBounds)
    {
        Begin();
        CrossManager.instance.RemoveAllActiveIcons();
        foreach (var original in Search.All<PromoIconOriginal>())
            if (!hasBounds) original.boundsForAnimation = null;
        // At 3000 the icon is far outside the view, where an icon tested for visibility would not
        // play. The originals lost their bounds before this copy was made from them.
        var icon = MovingIcon(x: 3000);
        icon.SetMovementType(type);
        // The second visit shows that the icon also plays when it was hidden and comes back.
        for (var visit = 0; visit < 2; visit++)
        {
            icon.SceneObject.SetActive(true);
            Host.StepSeconds(0.2f);
            Assert.True(icon.animationController!.IsPlaying);
            icon.SceneObject.SetActive(false);
            Host.Step();
        }
    }

    [Fact]
    public void An_icon_that_is_kept_plays_on_in_the_next_scene()
    {
        BeginInGame();
        var icon = MovingIcon(x: 0);
        Host.StepSeconds(1);
        // Without this the icon would go with its scene at the next load.
        Scenes.Keep(icon.SceneObject);
        Host.Load("ROUNDRECTS");
        Host.StepSeconds(1);
        Assert.True(icon.animationController!.IsPlaying);
    }

    [Fact]
    public void An_icon_that_returns_out_of_view_is_reported_again_when_it_appears()
    {
        BeginInGame();
        var icon = MovingIcon(x: 0);
        Host.StepSeconds(1.5f);
        icon.DestroyThisCopy();
        Host.Step();
        icon = MovingIcon(x: 3000);
        Host.StepSeconds(1.5f);
        // Counted after the new copy has spent its time out of view, so that a report found later
        // can come only from its move into the middle.
        var before = EventLog.Events.Length;
        icon.SetPosition(Vector3.Zero, positionIsLocal: false);
        Host.StepSeconds(1.5f);
        Assert.Contains(EventLog.Events.Skip(before), e => e.Parameters.GetValueOrDefault("action") is "visible");
    }

    /// <summary>Its intro is over.</summary>
    private PromoIconCopy ManualIcon(int index, WrapMode wrap = WrapMode.Default)
    {
        Begin();
        AppSettings.instance.promo.iconAnimationControlType = IconAnimationControlType.ManualBckg;
        CrossManager.instance.RemoveAllActiveIcons();
        // The wrap mode is set on the originals, because the copy made below takes its animation
        // from them.
        foreach (var original in Search.All<PromoIconOriginal>())
            original.GetComponentInChildren<Animation>(includeInactive: true)!.Wrap = wrap;
        var icon = CrossManager.instance.GetIconCopyByIndex(index)!;
        icon.PositionForAnalytics = 1;
        Host.StepSeconds(1);
        return icon;
    }

    private static PromoIconCopy MovingIcon(float x)
    {
        var icon = CrossManager.instance.GetIconCopyByIndex(0)!;
        icon.PositionForAnalytics = 1;
        icon.SetMovementType(IconMovementType.Dynamic);
        icon.SetPosition(new(x, 0, 0), positionIsLocal: false);
        return icon;
    }

    /// <summary>Goes on from the start screen into a game.</summary>
    private void BeginInGame()
    {
        Begin();
        Host.Load("TEXT");
        Host.StepSeconds(2);
    }

    /// <summary>
    /// The promos are switched on before the game starts, so that the start already finds the
    /// catalogue. The start screen is opened after the downloads and a banner are ready, for its
    /// icons to be there at once.
    /// </summary>
    private void Begin(string moreValues = "")
    {
        SamplePromos.SwitchOn(moreValues);
        StartGame("TEXT");
        WaitUntil(SamplePromos.Loading());
        // The pattern also fails on null, so this waits for the banner to appear as well as to
        // become ready.
        WaitUntil(() => Search.First<PromoBannerOriginal>() is { IsReady: true });
        Host.Load(StartScreen);
        Host.StepSeconds(3);
        AppState.instance.parentalGateSvc = gate;
    }

    private void OpenLanguages()
    {
        Host.Tap(Search.Find("Settings")!.Transform.Find("Button")!.SceneObject);
        Host.StepSeconds(1);
    }

    private void TapIcon(string app)
    {
        // Single fails the test when the app has no icon on the screen or more than one.
        Host.Tap(Search.All<PromoIconCopy>().Single(icon => icon.appTag == app).Transform.Find("TOUCH_CTRL")!.SceneObject);
        Host.StepSeconds(1.5f);
    }

    /// <summary>
    /// Leaves a second for the answer to the tap. Tests that must act sooner call Host.Tap
    /// themselves.
    /// </summary>
    private void Tap(string name)
    {
        Host.Tap(name);
        Host.StepSeconds(1);
    }

    private void ComeBack()
    {
        Host.Focus(false);
        // The game needs a frame without focus, or it would not notice that it was left.
        Host.Step();
        Host.Focus(true);
        Host.Step(2);
    }
}
