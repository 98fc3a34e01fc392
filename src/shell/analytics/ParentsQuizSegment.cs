using Kelvo.Platform.ParentalQuiz;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Reports the parents' answers to the questionnaire, one page after the other. Each report begins empty, while answersData keeps the
/// answers to all questions.
/// </summary>
public sealed class ParentsQuizSegment(IAnalyticsService analyticsSender, ParentQuizAnswersData answersData)
    : Segment(analyticsSender), IParentsQuizSegment
{
    public static readonly string OpenEventKey = Event("pu", "openSurvey"), CloseEventKey = Event("pu", "closeSurvey"),
        GenderEventKey = Event("pu", "gender"), AgeEventKey = Event("pu", "age"), TopicsEventKey = Event("pu", "topics"),
        LevelReadingsEventKey = Event("pu", "levelreadings"), ChildPreferencesEventKey = Event("pu", "childpreferences");

    /// <summary>
    /// Reported in place of an answer when a question was not answered. The enumerations <see cref="Gender"/> and <see cref="Age"/> have a
    /// member <c>@null</c> for this case, and its text is the same word.
    /// </summary>
    private const string NoAnswer = "null";

    private readonly IAnalyticsService sender = analyticsSender;

    /// <summary>The answers since the previous report. The first click on a topic adds it, and the second click removes it.</summary>
    private ParentQuizAnswersData nextReport = new();
    private string closeType = "";

    public void SetGender(Gender gender) => Note(answers => answers.Gender = gender);
    public void SetAge(Age age) => Note(answers => answers.Age = age);
    public void ClickTopic(Topic topic) => Note(answers => answers.Topics.PreferenceClick($"{topic}"));
    public void ClickLevelReading(LevelReading level) => Note(answers => answers.LevelReading.PreferenceClick($"{level}"));
    public void ClickChildPreference(ChildPreference liked) => Note(answers => answers.ChildPreferences.PreferenceClick($"{liked}"));
    public void SetPageIndex(int index) => Note(answers => answers.PageIndex = index);

    /// <summary>Unlike the other events, this event neither sends nor clears the answers.</summary>
    public void SendOpen(string source) => sender.TrackEvent(OpenEventKey, new Dictionary<string, object?> { ["source"] = source });

    public void SendGender() => SendPage(1, GenderEventKey);
    public void SendAge() => SendPage(2, AgeEventKey);
    public void SendTopics() => SendPage(3, TopicsEventKey);
    public void SendLevelReadings() => SendPage(4, LevelReadingsEventKey);
    public void SendChildPreferences() => SendPage(5, ChildPreferencesEventKey);

    public void SendClose(string by)
    {
        closeType = by;
        Send(CloseEventKey);
    }

    /// <summary>Keeps the number of the page, because later events of the same page send it too.</summary>
    public override void Clear() => nextReport = new() { PageIndex = nextReport.PageIndex };

    protected override Dictionary<string, object?> Parameters(string eventName) =>
        new() { ["action"] = AnswerFor(eventName), ["number"] = nextReport.PageIndex };

    private void Note(Action<ParentQuizAnswersData> apply)
    {
        apply(answersData);
        apply(nextReport);
    }

    private void SendPage(int number, string eventName)
    {
        if (AnswerFor(eventName) != NoAnswer) ParentQuizState.AnswerPage(number);
        Send(eventName);
    }

    private string AnswerFor(string eventName)
    {
        if (eventName == GenderEventKey) return $"{nextReport.Gender}";
        if (eventName == AgeEventKey) return $"{nextReport.Age}";
        if (eventName == TopicsEventKey) return nextReport.Topics.FinalValue;
        if (eventName == LevelReadingsEventKey) return nextReport.LevelReading.FinalValue;
        if (eventName == ChildPreferencesEventKey) return nextReport.ChildPreferences.FinalValue;
        return closeType;
    }
}
