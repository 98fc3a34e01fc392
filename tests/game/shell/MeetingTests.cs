/*
 * Checks which menus greet the player when the main screen loads, in what order they come, and how
 * the film among them waits, sounds and closes. The greeting tests write their remote settings
 * before the game or its services start, because the menus take their plan from there. Close steps
 * the host and then takes the top view away, so repeated calls walk through the queue of menus.
 */
using Kelvo.Engine;
using Kelvo.Platform.Ui;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Shell;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Shell;

/// <summary>The menus that greet a family, launch after launch on the same computer.</summary>
public sealed class MeetingTests : GameTest
{
    /// <summary>
    /// The number of words in expected is the number of launches, and a dash is a launch without
    /// menus. FirstShow 2 with NextShow 3 gives launches 2 and 5, a MaxShow of 1 gives two shows,
    /// and UsedType Game has no entry under meetingSettings, so it gives none.
    /// </summary>
    [Theory]
    [InlineData("Start", 9999, 0, 0, "0 0 0 0 0")]
    [InlineData("Start", 9999, 2, 3, "- 0 - - 0")]
    [InlineData("Start", 1, 0, 0, "0 0 - - -")]
    [InlineData("Game", 9999, 0, 0, "- - - - -")]
    public void Some_launches_show_them(string used, int most, int first, int next, string expected)
    {
        Remote($$"""{ \"UsedType\": \"{{used}}\", \"meetingSettings\": { \"Start\": { \"MaxShow\": {{most}}, \"FirstShow\": {{first}}, \"NextShow\": {{next}} } } }""");
        Assert.Equal(expected, string.Join(' ', expected.Split(' ').Select(_ =>
        {
            // One new object stands for one launch. Join pulls the lazy Select item by item, so
            // the launches run in order, and what they count has to outlive the object.
            var launch = new MeetingMenusParameters();
            return launch.IsNeedToShow ? $"{launch.TryToShowCount}" : "-";
        })));
    }

    [Fact]
    public void One_follows_the_other_and_what_has_no_view_is_passed_over()
    {
        RemoteFile.Write(JsonMapper.Write(new Dictionary<string, string>
        {
            ["app_pu_MeetingFirst"] = """{ "UsedType": "Start", "meetingSettings": { "Start": { "Units": ["Questionnaire", "Manual", "None", "PlumkinsNewGamePopup"] } } }""",
            ["app_pu_NewGame"] = """{ "NewGame": true, "Menu": "MenuB" }""",
        }));
        StartGame("TEXT");
        Host.Step(5);
        Host.Load("Platform_MainScreen");
        // Questionnaire and None bring no view, so the second and fourth units are the ones that
        // get closed here.
        Assert.IsType<ManualView>(Close());
        var popup = Assert.IsType<NewGamePopupView>(Close());
        Assert.Equal((false, true), (popup.MenuA!.ActiveSelf, popup.MenuB!.ActiveSelf));
        Assert.Null(Close());
        // A second visit to the main screen in the same run must not start the queue again.
        Host.Load("Platform_MainScreen");
        Assert.Null(Close());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_back_key_closes_the_film_that_greets_a_family_and_opens_nothing()
    {
        RemoteFile.Write(JsonMapper.Write(new Dictionary<string, string>
        {
            ["app_pu_MeetingFirst"] = """{ "UsedType": "Start", "meetingSettings": { "Start": { "Units": ["Manual"] } } }""",
        }));
        StartGame("TEXT");
        Host.Step(5);
        Host.Load("Platform_MainScreen");
        Host.StepSeconds(1);
        var views = Context.Resolve<IViewState>();
        Assert.IsType<ManualView>(views.CurrentView);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        Assert.Null(views.CurrentView);
    }

    [Fact]
    public void A_film_that_opens_during_the_questions_to_parents_plays_after_them()
    {
        StartGame("Platform_MainScreen");
        Host.StepSeconds(1);
        var views = Context.Resolve<IUIViewInstantiater>();
        var questions = views.Open(SViewType.ParentsQuiz)!;
        views.Open(SViewType.ManualView);
        Host.StepSeconds(1);
        // The film's view exists already, but it gets no clip until the quiz is closed.
        Assert.Null(Film.Clip);
        Host.Tap(questions.Owner.Transform.Find("Close")!.SceneObject);
        Host.StepSeconds(1);
        Assert.Null(Search.First<ParentQuizView>());
        Assert.NotNull(Film.Clip);
        Host.Tap(Keys.Escape);
        Host.StepSeconds(1);
        Assert.Null(Context.Resolve<IViewState>().CurrentView);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(0, -80)]
    [InlineData(1, 0)]
    public void The_film_is_as_loud_as_the_sounds(float volume, float decibels)
    {
        StartGame("Platform_MainScreen");
        Host.StepSeconds(1);
        Context.Resolve<SoundState>().SoundVolume = volume;
        Context.Resolve<IUIViewInstantiater>().Open(SViewType.ManualView);
        Host.StepUntil(() => Film.IsPlaying);
        Assert.Equal(decibels, Film.AudioSource?.Group?.Decibels);
    }

    private static VideoController Film => Search.First<VideoController>()!;

    /// <summary>The view that was on top.</summary>
    private IView? Close()
    {
        // The wait comes first, to give the next view in the queue time to open. With nothing open
        // the result is null.
        Host.StepSeconds(0.5f);
        var views = Context.Resolve<IViewState>();
        var top = views.CurrentView;
        views.CloseCurrentView();
        return top;
    }

    /// <summary>
    /// The quotes in meeting must already be escaped, because it lands inside a JSON string. The
    /// file is written before the services start, and RemoteData is initialized last.
    /// </summary>
    private void Remote(string meeting)
    {
        RemoteFile.Write($$"""{ "app_pu_Meeting": "{{meeting}}" }""");
        RemoteFile.StartServices();
        Host.Step(3);
        RemoteData.Initialize();
    }
}
