using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>Receives the events of the questionnaire's answer buttons and pages.</summary>
public sealed class ChildProfile : Script
{
    public ParentQuizSwiper Swiper = null!;

    [Inject] private IParentsQuizSegment parentsQuiz = null!;

    /// <summary>
    /// Each picked answer adds 1, also when it replaces another gender or age. Each topic, level or preference that is taken back subtracts
    /// 1.
    /// </summary>
    public int ClicksCount { get; private set; }
    public bool SomethingPicked => ClicksCount > 0;

    public void SetGender(Gender gender)
    {
        Count(isPicked: true);
        parentsQuiz.SetGender(gender);
    }

    public void SetAge(Age age)
    {
        Count(isPicked: true);
        parentsQuiz.SetAge(age);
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

    private void Count(bool isPicked) => ClicksCount += isPicked ? 1 : -1;
}
