using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>What the answer buttons and the pages of the questionnaire are wired to.</summary>
public sealed class ChildProfile : Script
{
    public ParentQuizSwiper Swiper = null!;

    [Inject] private IParentsQuizSegment parentsQuiz = null!;

    public int ClicksCount { get; private set; }
    public bool SomethingPicked => ClicksCount > 0;

    public void SetGender(Gender gender)
    {
        Counted(true).SetGender(gender);
        SharedAnswers.Keep(gender);
    }

    public void SetAge(Age age)
    {
        Counted(true).SetAge(age);
        SharedAnswers.Keep(age);
    }

    public void ClickTopic(Topic topic, bool on) => Counted(on).ClickTopic(topic);
    public void ClickLevelReading(LevelReading level, bool on) => Counted(on).ClickLevelReading(level);
    public void ClickChildPreference(ChildPreference preference, bool on) => Counted(on).ClickChildPreference(preference);

    /// <summary>Notes the number of the page that was just left.</summary>
    public void SetPageIndex() => parentsQuiz.SetPageIndex(Swiper.CurrentPageIndex - 1);
    public void SendGender() => parentsQuiz.SendGender();
    public void SendAge() => parentsQuiz.SendAge();
    public void SendTopics() => parentsQuiz.SendTopics();
    public void SendLevelReadings() => parentsQuiz.SendLevelReadings();
    public void SendChildPreferences() => parentsQuiz.SendChildPreferences();

    private IParentsQuizSegment Counted(bool on)
    {
        ClicksCount += on ? 1 : -1;
        return parentsQuiz;
    }
}
