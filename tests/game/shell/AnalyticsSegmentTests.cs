/*
 * Checks what the analytics segments and conversion events send. The constructor configures the
 * cloud and analytics services before each test; the tests then call a segment or service and
 * compare the newest entry of the event log through Sent. One test adds a client that throws,
 * another configures the conversion client and reads its warnings and errors.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

public sealed class AnalyticsSegmentTests : GameTest
{
    private readonly ToolkitAnalyticsService service = new();

    public AnalyticsSegmentTests()
    {
        CloudBootstrap.Configure();
        CloudAnalyticsBootstrap.Configure(logging: false);
        AnalyticsServiceBootstrap.Configure();
    }

    [Fact]
    public void Segments_send_what_they_collected_and_forget_it()
    {
        SettingsSegment settings = new(service);
        settings.SetMusic(true);
        settings.SetLanguage("en");
        settings.SetMenuOpened();
        Sent("app_goo_sc_openInfo", "language=en music=true voicePrompt=false");
        // Sending has reset the values, so the close event below reports music=false although
        // music was set to true before the menu opened.
        Assert.Equal((false, null), (settings.MusicValue, settings.LanguageValue));
        settings.SetLanguage("ru");
        settings.SetGalleryCleared();
        settings.SetMenuClosed();
        Sent("app_goo_sc_closeInfo", "language=ru music=false voicePrompt=false galleryCleared=true");
        settings.SendRateUsClicked();
        Sent("app_goo_sc_rateUs", "");

        StartScreenSegment start = new(service);
        start.SendMenuLoaded(StartScreenCategory.Vantory);
        Sent("app_goo_sc_menu", "category=headMenu");
        start.SendComingSoonClicked(StartScreenCategory.MathComingSoon, 3, ComingSoonAction.Touch);
        // The same expectation as before the click: the newest event still carries headMenu, and
        // nothing of MathComingSoon, 3 or Touch.
        Sent("app_goo_sc_menu", "category=headMenu");

        new ManualSegment(service).SendManualMenuClose("Touch", 7);
        Sent("app_goo_pu_closeGuide", "time=7 action=touch");
        new PopupSegment(service).SendPopupMenuClose("X", ContributionApp.JollyDish, "MenuA");
        Sent("app_goo_sc_closePopup", "menuType=menuA category=jollyDish action=X");
    }

    /// <summary>
    /// The exception of Broken ends as one logged error, while the event still reaches the log with
    /// its plain value 5 under the key value.
    /// </summary>
    [Fact]
    public void A_failing_back_end_stops_neither_the_others_nor_the_caller()
    {
        AnalyticsServiceLocator.Register(new Broken());
        service.TrackEvent("name", 5);
        Sent("name", "value=5", build: "");
        Assert.Single(Host.Errors);
    }

    [Fact]
    public void Conversion_events_reach_only_their_own_client()
    {
        ConversionValueAnalyticsBootstrap.Configure();
        Assert.Equal("vnk_goo_app_pu_levelreadings", new AnswerOnQuestion(AnswerOnQuestion.Question.LevelReadings).Key);
        Assert.Equal(("vnk_goo_app_gp_kp_gameFinish", "vnk_all_app_gp_kp_gameFinish"),
            (new GameFinish(GameFinish.Contributor.KelvoPlumkins).Key, new GameFinish(GameFinish.Contributor.DrawingBrimora).Key));
        // The cast gives a number that the enum does not define, and the constructor rejects it
        // instead of building a key.
        Assert.Throws<ArgumentOutOfRangeException>(() => new GameStart((GameStart.Contributor)9));

        AnalyticsService.TrackEvent("any sc_closeLogo", 1);
        AnalyticsService.TrackEvent("anything else", 1);
        Assert.Equal("Conversion Value not sent", Assert.Single(Host.Warnings).Trim());
        // The same event name with a string instead of a number is reported as an error, not as
        // the warning above.
        AnalyticsService.TrackEvent("any sc_closeLogo", "3");
        Assert.Contains("Not correct event any sc_closeLogo", Assert.Single(Host.Errors));
    }

    /// <summary>
    /// Looks at the newest event alone, so it must follow directly on the call it checks.
    /// Parameters are compared in their logged order, and Trim drops the space left when either
    /// half is empty.
    /// </summary>
    private static void Sent(string name, string parameters, string build = "buildType=development")
    {
        var last = EventLog.Events[^1];
        Assert.Equal((name, $"{parameters} {build}".Trim()),
            (last.Name, string.Join(' ', last.Parameters.Select(p => $"{p.Key}={p.Value}"))));
    }

    private sealed class Broken : IAnalyticsClient
    {
        public void Initialize() { }
        public void TrackEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) => throw new InvalidOperationException();
        public void TrackEvent(IAnalyticsEvent trackedEvent) => throw new InvalidOperationException();
    }
}
