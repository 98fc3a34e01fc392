/*
 * Plays the start of the game in simulated time: the logo scene at build index 0, the privacy
 * banner over it and the start screen at index 1. Each test begins with Start, moves the clock on
 * and taps, then looks at the active scene, the banner, opened links or logged events. Times build
 * on each other within a test, so changing one wait shifts all the steps after it.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

/// <summary>The start as a child sees it: the logo plays, a parent agrees to the privacy banner, the next scene comes.</summary>
public sealed class LogoTests : GameTest
{
    [Fact]
    public void The_logo_leads_on_when_its_jingle_ends_and_every_event_is_logged()
    {
        // A gate that the test opens by hand with Pass, so the moments before and after a parent's
        // answer can be checked apart.
        var gate = new Gate();
        ParentalGates.Factory = () => gate;
        SetAddresses();
        Start();
        Assert.Equal("activate app", Assert.Single(EventLog.Events, e => e.Service == SocialSdkBootstrap.ServiceName).Name);
        Host.StepSeconds(0.6f);
        // The services come up in steps: input is there after 0.6 seconds, AppState not until
        // about 1.1.
        Assert.True(Search.First<InputMT>());
        Assert.False(Search.First<AppState>());
        Assert.Equal(["user property", "app_goo_sc_openLogo"], Events);
        Host.StepSeconds(0.5f);
        Assert.True(Search.First<AppState>());

        Host.StepSeconds(0.7f);
        var text = Search.First<PrivacyBannerLinkedText>()!;
        // A tap on the middle of the text misses the link and opens nothing.
        Host.Tap(text.SceneObject);
        Assert.Empty(Host.OpenedLinks);
        var link = PixelOfLink(text.GetComponent<RichTextBase>()!);
        Host.TouchDown(1, link);
        Host.Step();
        Host.TouchUp(1, link);
        Host.Step();
        // Touching the link has raised the gate; the address opens once Pass is called.
        Assert.Empty(Host.OpenedLinks);
        gate.Pass();
        Assert.Equal(["https://example.com/privacy"], Host.OpenedLinks);
        Host.Tap(Search.First<PrivacyBannerOkButton>()!.SceneObject);
        Host.Step();
        Assert.Null(Search.First<PrivacyBannerOkButton>());
        Assert.Equal("app_goo_sc_openLogo", Events[^2]);
        var agreed = EventLog.Events[^1];
        Assert.Equal(("vnk_goo_pu_terms", "agree"), (agreed.Name, agreed.Parameters["action"]));

        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1);
        var closed = EventLog.Events.Single(e => e.Name == "app_goo_sc_closeLogo");
        Assert.Equal(("null", "development"), (closed.Parameters["value"], closed.Parameters["buildType"]));
        AssertSilent();

        // Agreement is remembered, so loading the logo again brings no banner.
        Assert.True(PrivacyBannerPopUp.WasAlreadyShown);
        Host.Load("LOGO");
        Assert.Null(Search.First<PrivacyBannerOkButton>());
    }

    [Fact]
    public void A_tap_is_taken_from_the_second_second_on_and_leads_on_half_a_second_later_while_the_jingle_fades()
    {
        Start();
        Host.StepSeconds(1);
        // Comes too early and is ignored. Had it counted, the fade would have begun long before
        // the check of direction below.
        Host.Tap(500, 500);
        Host.StepSeconds(0.7f);
        Assert.Equal(0, Scenes.Active!.BuildIndex);
        // The second tap must not disturb what the first one started. After 0.4 seconds there is
        // still no fade and the jingle is at full volume, as leading on waits half a second.
        Host.Tap(500, 500);
        Host.Tap(500, 500);
        Host.StepSeconds(0.4f);
        Assert.Equal(0, Search.First<SceneFader>()!.direction);
        var jingle = Audio.FindSound("LOGO")!;
        Assert.Equal(1, jingle.volume);
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1, limit: 60);
        Assert.Equal(0, jingle.volume, 0.1f);
    }

    [Fact]
    public void The_banner_stays_out_of_the_game_and_the_key_that_plays_does_not_agree()
    {
        Start();
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1);
        Host.StepSeconds(2);
        Assert.NotNull(Search.First<PrivacyBannerOkButton>());
        // Enter starts the game and must not press the banner's button, so WasAlreadyShown stays
        // false and the banner is back on the start screen.
        Host.Tap(Keys.Enter);
        Host.StepUntil(() => Scenes.Active!.Name == "DefaultMap");
        Host.StepSeconds(2);
        Assert.False(PrivacyBannerPopUp.WasAlreadyShown);
        Assert.Null(Search.First<PrivacyBannerOkButton>());
        Host.Tap(Keys.Escape);
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1, limit: 90);
        Assert.NotNull(Search.First<PrivacyBannerOkButton>());
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(768, 1024)]
    public void The_banner_leaves_the_dots_of_the_start_screen_in_view_and_fits_a_narrow_window(int width, int height)
    {
        Host.Resize(width, height);
        Start();
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1);
        Host.StepSeconds(2);
        var dot = Host.Find("Dots").GetComponent<SlidesPagination>()!.circles[0].Transform;
        var ok = Search.First<PrivacyBannerOkButton>()!;
        var lifted = dot.Position.y;
        // While the banner is shown, the dots are lifted above the top edge of its box; after the
        // agreement they sink again.
        Assert.True(lifted > ok.Transform.Parent!.SceneObject.GetComponent<BoxCollider>()!.Bounds.Max.y);
        Host.Tap(ok.SceneObject);
        Host.Step(2);
        Assert.True(dot.Position.y < lifted);
    }

    [Fact]
    public void The_logo_waits_while_a_grown_up_reads_the_policy_or_stands_at_the_gate()
    {
        Start();
        Host.StepSeconds(2);
        // Without addresses the link opens the policy inside the game. Five seconds later it is
        // still open, so the logo has not led on; Escape closes it and lets the logo continue.
        Host.Tap(PixelOfLink(Search.First<PrivacyBannerLinkedText>()!.GetComponent<RichTextBase>()!));
        Host.StepSeconds(5);
        Assert.NotNull(Search.First<PrivacyPolicyView>());
        Host.Tap(Keys.Escape);
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1, limit: 90);

        SetAddresses();
        Host.Load("LOGO");
        Host.StepSeconds(2);
        // The banner was never agreed to in the first round, and loading the logo again must not
        // add a second one.
        Assert.Single(Search.All<PrivacyBannerOkButton>());
        Host.Tap(PixelOfLink(Search.First<PrivacyBannerLinkedText>()!.GetComponent<RichTextBase>()!));
        Host.StepSeconds(5);
        // With addresses set, the same link leads to the parental gate instead, and the logo waits
        // for that too.
        Assert.True(Search.Find("questionBanner"));
        Host.Tap(Keys.Escape);
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1, limit: 90);
    }

    [Fact]
    public void The_policy_does_not_open_once_the_play_button_was_pressed()
    {
        Start();
        Host.StepUntil(() => Scenes.Active!.BuildIndex == 1);
        Host.StepSeconds(2);
        // Found before Enter is pressed, so that the tap on the link follows the key with no frame
        // between them.
        var link = PixelOfLink(Search.First<PrivacyBannerLinkedText>()!.GetComponent<RichTextBase>()!);
        Host.Tap(Keys.Enter);
        Host.Tap(link);
        Assert.Null(Search.First<PrivacyPolicyView>());
    }

    [Fact]
    public void The_policy_does_not_open_while_the_logo_fades_out()
    {
        Start();
        // A direction above zero marks the fade-out, during which the logo scene is still active
        // but the link must no longer answer.
        Host.StepUntil(() => Search.First<SceneFader>()!.direction > 0);
        Host.Tap(PixelOfLink(Search.First<PrivacyBannerLinkedText>()!.GetComponent<RichTextBase>()!));
        Assert.Equal(0, Scenes.Active!.BuildIndex);
        Assert.Null(Search.First<PrivacyPolicyView>());
    }

    /// <summary>
    /// Tries a grid of pixels, 8 apart across and 4 apart vertically, and returns the first that
    /// hits a link. A link smaller than that could be missed. Throwing makes a missing link fail
    /// here and not as a tap that does nothing.
    /// </summary>
    private static Vector2 PixelOfLink(RichTextBase text)
    {
        for (var y = 0; y < Screen.Height; y += 4)
            for (var x = 0; x < Screen.Width; x += 8)
                if (text.LinkAt(new(x, y)) != null) return new(x, y);
        throw new InvalidOperationException("No link is on the screen");
    }

    /// <summary>
    /// Leaves out the social service and names starting with vnk_goo_cp_, so the order of the rest
    /// can be compared. It is built anew on each read and shows events logged since.
    /// </summary>
    private static string[] Events =>
        [
            .. EventLog.Events.Where(e => e.Service != SocialSdkBootstrap.ServiceName && !e.Name.StartsWith("vnk_goo_cp_"))
                .Select(e => e.Name)
        ];

    private void Start()
    {
        StartGame(Scenes.PathOf(0));
        Host.Step(2);
    }
}
