/*
 * Walks once through the shell in a single long test: logo and terms, settings, film, parents'
 * page, gallery, popup and finally the game. Every stage relies on the state the one before it
 * left, such as the open settings view or the Russian language, so steps can't be moved freely.
 * Between stages AssertTold compares the events logged since its last call, while the Tap helpers
 * and GoBack give the views time to open or close.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

/// <summary>
/// A family's first evening, without a network: from the logo through every menu to the games. Whatever is told and kept on the way has its
/// exact name.
/// </summary>
public sealed class ShellWalkTests() : GameTest(1280, 800)
{
    /// <summary>
    /// Length of the whole log at the last check, including events the filter drops. An unexpected
    /// screen or popup event therefore fails the next AssertTold, even if it came several taps
    /// earlier.
    /// </summary>
    private int read;

    [Fact]
    public void Every_screen_opens_and_closes_and_tells_what_was_done()
    {
        var gate = new Gate();
        // The factory hands out this one gate again and again, so gate.Pass answers whichever
        // question was asked last. It is set before the game starts.
        ParentalGates.Factory = () => gate;
        SetAddresses();
        StartGame(Scenes.PathOf(0));
        Host.StepSeconds(1.8f);
        Tap("Ok");
        Host.StepUntil(() => Scenes.Active!.Name == "Platform_MainScreen");
        Host.StepSeconds(1);
        AssertTold("app_goo_sc_openLogo value=null", "vnk_goo_pu_terms action=agree", "app_goo_sc_closeLogo value=null",
            "app_goo_sc_menu category=headMenu");
        Assert.Equal(1, LocalPrefs.GetInt("PrivacyBannerPass"));
        Assert.Equal((1, 1, 0),
            (Settings.GetInt("metting_StartCount"), Settings.GetInt("metting_ShowCount"), Settings.GetInt("metting_TryToShowCount", 9)));
        Assert.Equal(1, Settings.GetInt("PopupPlumkinsWasOpened"));

        Tap("/Settings/Button");
        AssertTold("app_goo_sc_openInfo language=en music=true voicePrompt=true");
        var sounds = Context.Resolve<SoundState>();
        TapOnView("General/Sound");
        TapOnView("General/Music");
        // The defaults of 1 differ from the expected 0, so a value that was never stored fails
        // too.
        Assert.Equal((0f, 0f), (Settings.GetFloat("SoundState MusicVolume", 1), Settings.GetFloat("SoundState SoundVolume", 1)));
        TapOnView("General/Sound");
        TapOnView("General/Music");
        // The sounds are switched on again, yet the mixer stays at -80 while the settings view is
        // open. It returns to 0 after that view closes, further down. The menus have their own
        // volume, which stays at 0.
        Assert.Equal(-80, sounds.SoundMixerValue);
        Assert.True(VornAudioMixer.GetFloat("MenuVolume", out var menus) && menus == 0);

        TapOnView("General/Russian");
        Assert.NotEqual("ru", Settings.GetText("VornAppUIViewEvent.LangUI"));
        // The language must change only once the gate is passed, hence the check on both sides of
        // it.
        gate.Pass();
        Assert.Equal("ru", Settings.GetText("VornAppUIViewEvent.LangUI"));
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.ChooseModeView);
        Host.StepSeconds(0.6f);
        TapOnView("Modes/Russian/Avenosova");
        Assert.Equal((int)ReadingMode.Avenosova, Settings.GetInt("platform_currentReadingMode_ru"));
        GoBack();

        TapOnView("General/Film");
        AssertTold("app_goo_pu_openGuide source=info");
        Host.StepUntil(() => Search.First<VideoController>()!.IsPlaying, limit: 6000);
        // The film runs for about 2.5 seconds and closeGuide reports time=2, in whole seconds.
        Host.StepSeconds(2.5f);
        GoBack();
        AssertTold("app_goo_pu_closeGuide time=2 action=close");

        TapOnView("ParentsTab");
        TapOnView("Parents/Hints");
        Assert.False(HelpHandState.Get());
        TapOnView("Parents/Site");
        gate.Pass();
        AssertTold("app_goo_sc_site");
        TapOnView("Parents/Support");
        gate.Pass();
        AssertTold("app_goo_sc_support");
        TapOnView("Parents/RateUs");
        gate.Pass();
        AssertTold("app_goo_sc_rateUs");
        // Links are kept in the order they were opened: site, support, store.
        Assert.Equal("https://example.com/", Host.OpenedLinks[0]);
        Assert.StartsWith("https://example.com/store/apps/details?id=", Host.OpenedLinks[2]);
        Assert.StartsWith("mailto:support@example.com?subject=Support%20for%3A%20", Host.OpenedLinks[1]);
        Assert.Contains("ТЕКСТ СООБЩЕНИЯ:\n\n", Uri.UnescapeDataString(Host.OpenedLinks[1]));

        TapOnView("GeneralTab");
        // The folder is made by hand so that there is something to delete, and it must survive
        // until the gate is passed.
        var paintings = Directory.CreateDirectory(Path.Combine(Folders.Persistent, "SavedTextures"));
        TapOnView("General/Gallery");
        TapOnView("Delete");
        Assert.True(Directory.Exists(paintings.FullName));
        gate.Pass();
        Host.StepSeconds(0.6f);
        Assert.False(Directory.Exists(paintings.FullName));
        GoBack();
        AssertTold("app_goo_sc_closeInfo language=ru music=true voicePrompt=true galleryCleared=true");
        Assert.Equal(0, sounds.SoundMixerValue);

        Context.Resolve<IUIViewInstantiater>().Open(SViewType.PlumkinsNewGamePopup);
        Host.StepSeconds(0.6f);
        TapOnView("Play");
        AssertTold("app_goo_sc_openPopup menuType=menuA category=jollyDish",
            "app_goo_sc_closePopup menuType=menuA category=jollyDish action=click");

        Host.Tap(640, 400);
        Host.StepUntil(() => Scenes.Active!.Name != "Platform_MainScreen", limit: 80);
        AssertSilent();
    }

    private static SceneObject CurrentView => Context.Resolve<IViewState>().CurrentView!.Owner;

    /// <summary>Since it was last asked.</summary>
    private void AssertTold(params string[] expected)
    {
        // Events without _sc_ or _pu_ in their names are left out of the comparison but still
        // count as read.
        var told = EventLog.Events.Skip(read).Where(e => e.Name.Contains("_sc_") || e.Name.Contains("_pu_")).ToArray();
        read = EventLog.Events.Length;
        Assert.Equal(expected,
            told.Select(e =>
                string.Join(' ', e.Parameters.Where(p => p.Key != "buildType").Select(p => $"{p.Key}={p.Value}").Prepend(e.Name))));
    }

    private void Tap(string name)
    {
        Host.Tap(name);
        Host.StepSeconds(0.6f);
    }

    private void GoBack()
    {
        Host.Tap(Keys.Escape);
        Host.StepSeconds(0.6f);
    }

    private void TapOnView(string name)
    {
        // Names are paths below the Panel of whichever view is on top now, so the same call means
        // something else once another view opens.
        Host.Tap(CurrentView.Transform.Find("Panel/" + name)!.SceneObject);
        Host.StepSeconds(0.6f);
    }
}
