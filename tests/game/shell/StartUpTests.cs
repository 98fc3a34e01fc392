/*
 * Runs the start-up of the shell against a simulated host and checks what a player or developer
 * would notice of it. Tests that depend on prepared surroundings, such as a remote file or a
 * language, set them before they call Install, which starts the main thread queue and then fills
 * the project context. After that they read static remote values, resolve services from Context,
 * or step the host so that pending work can arrive.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

public sealed class StartUpTests : GameTest
{
    [Fact]
    public void Remote_values_replace_the_built_in_ones_when_they_arrive()
    {
        // The fade is written as the text "-3" and the meeting as JSON inside a string, so the
        // test also covers the conversion of both. The file must exist before Install.
        RemoteFile.Write("""
            { "app_ad_rewardIconEnable": true, "app_onShowingMenu_soundFade": "-3", "app_pu_Meeting": "{ \"UsedType\": \"Game\" }" }
            """);
        Install();
        Assert.Equal("EventName app_all_ad_rewardIconEnable DefaultValue False", RemotesData.AdRemotes.RewardIconEnabled.ToString());
        // No frame has run yet, so the built-in values still hold: false and -15 instead of true
        // and -3.
        Assert.Equal((false, -15, ""),
            (RemotesData.AdRemotes.RewardIconEnabled.Value, RemotesData.GameFlow.OnShowingSoundFade.Value,
                RemotesData.CrossPromo.RoadMapCrossPromo.Value));
        Assert.Equal(Unit.Questionnaire, Assert.Single(RemoteData.GetMeeting.GetSettings(ShowType.Start)!.Units));

        Host.Step(3);
        Assert.Equal((true, -3), (RemotesData.AdRemotes.RewardIconEnabled.Value, RemotesData.GameFlow.OnShowingSoundFade.Value));
        Assert.Equal(ShowType.Game, RemoteData.GetMeeting.UsedType);
    }

    [Fact]
    public void The_logos_texts_are_in_the_players_language_from_the_first_frame()
    {
        Host.Language = "ru-RU";
        Install();
        Assert.Equal("ru", Localization.CurrentCode);
    }

    [Fact]
    public void Errors_are_reported_with_the_lines_before_them_and_the_console_shows_the_log()
    {
        Install();
        Host.Step();
        DebugConsole.Execute(DebugConsole.Commands.Single(c => c.Path == "Tools/CrashReport/Force LogError"));
        // The report is taken from the end of the event list, so nothing else may send an event
        // between the command and this line.
        var report = EventLog.Events[^1];
        Assert.Equal((CrashReporter.ServiceName, "[ERR | Force] This is test error log after debug and warning logs"),
            (report.Service, report.Name));
        Assert.Contains("[WRN | Force] This is test warning log", (string)report.Parameters["before"]!);

        LogFactory.CreateFor<StartUpTests>().Info(AdsLogHistory.Tag + " loaded");
        var history = Context.Resolve<ILogHistory>();
        AnalyticsViewBuilder ads = new("Ads", AdsLogHistory.Tag, history), all = new("All", "", history);
        ads.BeforeShow();
        all.BeforeShow();
        Assert.Contains("loaded", ads.Text);
        Assert.DoesNotContain("test error", ads.Text);
        Assert.Contains("[Shell]: This is test error", all.Text);
        // Removing through the ads view takes away the tagged lines and must leave the rest of the
        // shared history.
        ads.RemoveLogs();
        Assert.Empty(history.LogsWith(AdsLogHistory.Tag));
        Assert.NotEmpty(history.LogsWith(""));
    }

    [Fact]
    public void Everything_that_the_shell_binds_can_be_made()
    {
        Install();
        Assert.NotNull(Context.Resolve<IUIViewInstantiater>());
        Assert.NotNull(Context.Resolve<IManualSegment>());
        Assert.NotNull(Context.Resolve<IPopupSegment>());
        Assert.NotNull(Context.Resolve<ISettingsSegment>());
        Assert.NotNull(Context.Resolve<IAspectRatioCalculator>());
        Assert.Same(Context.Resolve<SoundState>(), Context.Resolve<SoundState>());
        // An unknown window is ignored: no root appears in the scene and no error is logged.
        Context.Resolve<IWindowService>().Open(WindowId.Unknown);
        Assert.Null(Search.First<WindowRoot>());
        Assert.Empty(Host.Errors);
    }

    private static void Install()
    {
        MainThreadQueue.Initialize();
        ProjectContext.Install();
    }
}
