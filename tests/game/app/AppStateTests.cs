/*
 * Checks the app's start-up, language and screen state from outside, by driving a simulated host.
 * A test prepares the host, then reads AppState.instance, which brings the state to life, and
 * compares what events, Messenger messages and stored settings report. Handlers have to be
 * attached before the action they listen to, and start-up work moves on only when Host.Step runs
 * frames.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.App;

public sealed class AppStateTests : GameTest
{
    [Fact]
    public void The_start_up_takes_eight_frames_and_no_failing_step_stops_it()
    {
        RemoteFile.StartServices();
        List<string> told = [];
        // The first stepped frame has count 1, so subtracting 1 makes the labels start at 0.
        // "promo@7" is then told at frame count 8, the eighth frame.
        const int firstFrame = 1;
        // The throwing handler comes first on the same event. A plain multicast call would end
        // there, so "identifiers" appears only if the handlers are shielded from each other.
        AppState.AppsIdentifiersContollerInitialization += () => throw new InvalidOperationException("broken");
        AppState.AppsIdentifiersContollerInitialization += () => Tell("identifiers");
        AppState.AppsCountriesControllerInitialization += () => Tell("countries");
        AppState.CrossPromoInitialization += () => Tell("promo");
        AppState.OnInited += () => Tell("inited");
        _ = AppState.instance;
        Host.Step();
        Assert.Equal(["identifiers@0", "countries@0"], told);
        // Multi-touch is still off after 1 + 2 = 3 frames and on after the fourth. The six frames
        // that follow go past frame 7 and show that no step is told twice.
        Host.Step(2);
        Assert.False(Input.MultiTouch);
        Host.Step();
        Assert.True(Input.MultiTouch);
        Host.Step(6);
        Assert.Equal(["identifiers@0", "countries@0", "promo@7", "inited@7"], told);
        Assert.Contains("broken", Assert.Single(Host.Errors));
        Assert.NotEmpty(IdentificationManager.UserID!);

        void Tell(string what) => told.Add($"{what}@{Time.FrameCount - firstFrame}");
    }

    [Fact]
    public void View_bits_are_told_once_and_a_dummy_does_not_count()
    {
        List<VornAppUIViewMode> told = [];
        Messenger.Subscribe<VornAppUIViewMode>(AMEvents.uiViewMode, told.Add);
        var state = AppState.instance;
        // The repeated assignment sends no second message. ApplyStateMachineUIView then turns
        // isShowUIView on and answers true just for the call that changed something; that change
        // adds nothing to the messages either.
        state.uiViewMode = VornAppUIViewMode.DummyView;
        state.uiViewMode = VornAppUIViewMode.DummyView;
        Assert.False(state.isShowUIView);
        Assert.True(state.ApplyStateMachineUIView());
        Assert.True(state.isShowUIView);
        Assert.False(state.ApplyStateMachineUIView());
        Assert.Equal([VornAppUIViewMode.DummyView], told);
    }

    [Fact]
    public void A_language_is_stored_on_change_only_and_a_damaged_one_falls_back()
    {
        var state = AppState.instance;
        var changes = 0;
        var assignments = 0;
        state.AppLanguageChanged += _ => changes++;
        Messenger.Subscribe<VornAppUILang>(AMEvents.langUI, _ => assignments++);
        Assert.Equal(VornAppUILang.en, state.currentLang);
        state.currentLang = VornAppUILang.de;
        state.currentLang = VornAppUILang.de;
        state.currentLang = VornAppUILang.none;
        // Three assignments give one change event and two messages, and "none" leaves German in
        // place.
        Assert.Equal((1, 2, "de", "German"), (changes, assignments, Settings.GetText(AMEvents.langUI), Localization.CurrentLanguage));
        Assert.Throws<ArgumentException>(() => state.currentLangStr = "klingon");

        Settings.SetText(AMEvents.langUI, "3,5");
        // Destroying the state makes the next access build a new one, which meets the damaged text
        // and settles on English instead of throwing.
        EngineObject.DestroyNow(state.SceneObject);
        Assert.Equal(VornAppUILang.en, AppState.instance.currentLang);
    }

    /// <summary>
    /// Some sizes can be retraced: 1280x1024 gives 1024 / 1.25 = 819.2, 1150x1000 gives 1024 / 1.15
    /// = 890.4, and 900x1000 gives 768 / 0.9 = 853.3. Turning a screen need not keep its class:
    /// 2340x1080 has one of its own, 1080x2340 falls under the others.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, VornAppAspectRatio.Aspect16by9, 682)]
    [InlineData(1080, 1920, VornAppAspectRatio.Aspect16by9, 1152)]
    [InlineData(2340, 1080, VornAppAspectRatio.Aspect195by90, 900)]
    [InlineData(1024, 768, VornAppAspectRatio.Aspect4by3, 768)]
    [InlineData(1280, 1024, VornAppAspectRatio.Aspect5by4, 819.2)]
    [InlineData(1150, 1000, VornAppAspectRatio.AspectOthers, 890.4)]
    [InlineData(900, 1000, VornAppAspectRatio.Aspect5by4, 853.3)]
    [InlineData(1080, 2340, VornAppAspectRatio.AspectOthers, 1248)]
    public void Screens_have_classes_and_interface_sizes(int width, int height, VornAppAspectRatio expected, double size)
    {
        Host.Resize(width, height);
        Assert.Equal(expected, AppState.instance.aspect);
        Assert.Equal(size, VnCommonUtils.CalcCamSizeToUIView(null), 0.1);
    }

    [Fact]
    public void A_camera_for_the_interface_also_shows_all_of_it_in_a_window_that_is_turned()
    {
        var camera = AddCamera();
        camera.SceneObject.AddComponent<CameraSizeToUIView>();
        // The component is already there when the window turns, and no frame is stepped before the
        // check. The size expected is 768 / 0.75 = 1024.
        Host.Resize(768, 1024);
        Assert.Equal(1024, camera.Size);
    }

    [Fact]
    public void A_copy_of_an_object_has_a_text_id_of_its_own()
    {
        var sticker = new SceneObject("Sticker").AddComponent<VnSceneObjectUid>();
        Assert.NotEqual(sticker.uid, EngineObject.Clone(sticker).uid);
    }

    /// <summary>
    /// Traditional Chinese takes zhTW or else the fallback, not zh. Portuguese of Portugal accepts
    /// ptBR, and Swedish, which matches nothing, gets the fallback.
    /// </summary>
    [Theory]
    [InlineData("de-DE", "en,de", "de")]
    [InlineData("zh-Hant-TW", "en,zh,zhTW", "zhTW")]
    [InlineData("zh-Hant-TW", "en,zh", "en")]
    [InlineData("zh-HK", "en,zh,zhTW", "zhTW")]
    [InlineData("zh", "en,zh,zhTW", "zh")]
    [InlineData("pt-PT", "en,ptBR", "ptBR")]
    [InlineData("sv-SE", "en,de", "en")]
    public void The_device_chooses_among_the_supported_languages(string device, string supported, string expected)
    {
        Host.Language = device;
        VornAppUILang[] languages = [.. supported.Split(',').Select(Enum.Parse<VornAppUILang>)];
        Assert.Equal(expected, SysUtilsProxy.GetPreferredAppLanguage(languages, VornAppUILang.en).ToString());
    }
}
