using Kelvo.Platform.ParentalQuiz;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Reports the parents' answers to the questionnaire. Each answer is stored twice: in pageAnswers until it is sent, and in answersData for
/// the whole run.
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

    /// <summary>
    /// The answers that the parents have clicked since the last report. A second click on an answer takes it out again. For example,
    /// Puzzles was reported, and the parents come back to switch it off. This is the first click since the report, so Puzzles is reported
    /// again.
    /// </summary>
    private ParentQuizAnswersData pageAnswers = new();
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
    public override void Clear() => pageAnswers = new() { PageIndex = pageAnswers.PageIndex };

    protected override Dictionary<string, object?> Parameters(string eventName) =>
        new() { ["action"] = AnswerFor(eventName), ["number"] = pageAnswers.PageIndex };

    private void Note(Action<ParentQuizAnswersData> change)
    {
        change(answersData);
        change(pageAnswers);
    }

    private void SendPage(int number, string eventName)
    {
        if (AnswerFor(eventName) != NoAnswer) ParentQuizState.AnswerPage(number);
        Send(eventName);
    }

    private string AnswerFor(string eventName)
    {
        if (eventName == GenderEventKey) return $"{pageAnswers.Gender}";
        if (eventName == AgeEventKey) return $"{pageAnswers.Age}";
        if (eventName == TopicsEventKey) return pageAnswers.Topics.FinalValue;
        if (eventName == LevelReadingsEventKey) return pageAnswers.LevelReading.FinalValue;
        if (eventName == ChildPreferencesEventKey) return pageAnswers.ChildPreferences.FinalValue;
        return closeType;
    }
}
