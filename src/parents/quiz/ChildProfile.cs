using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>Receives the events of the questionnaire's answer buttons and pages.</summary>
public sealed class ChildProfile : Script
{
    public ParentQuizSwiper Swiper = null!;

    [Inject] private IParentsQuizSegment parentsQuiz = null!;

    public int ClicksCount { get; private set; }
    public bool SomethingPicked => ClicksCount > 0;

    public void SetGender(Gender gender)
    {
        Count(on: true);
        parentsQuiz.SetGender(gender);
        SharedAnswers.Keep(gender);
    }

    public void SetAge(Age age)
    {
        Count(on: true);
        parentsQuiz.SetAge(age);
        SharedAnswers.Keep(age);
    }

    public void ClickTopic(Topic topic, bool on)
    {
        Count(on);
        parentsQuiz.ClickTopic(topic);
    }

    public void ClickLevelReading(LevelReading level, bool on)
    {
        Count(on);
        parentsQuiz.ClickLevelReading(level);
    }

    public void ClickChildPreference(ChildPreference preference, bool on)
    {
        Count(on);
        parentsQuiz.ClickChildPreference(preference);
    }

    /// <summary>Passes on the number of the page that was just left.</summary>
    public void SetPageIndex() => parentsQuiz.SetPageIndex(Swiper.CurrentPageIndex - 1);
    public void SendGender() => parentsQuiz.SendGender();
    public void SendAge() => parentsQuiz.SendAge();
    public void SendTopics() => parentsQuiz.SendTopics();
    public void SendLevelReadings() => parentsQuiz.SendLevelReadings();
    public void SendChildPreferences() => parentsQuiz.SendChildPreferences();

    private void Count(bool on) => ClicksCount += on ? 1 : -1;
}
