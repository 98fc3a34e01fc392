namespace Kelvo.Platform.ParentalQuiz;

/// <summary>Collects the answer of a page, reports it when the page is left, and forgets it.</summary>
public interface IParentsQuizSegment
{
    /// <summary>
    /// Reports the event with the collected answer, and forgets the answer. The action runs first and can still set the answer.
    /// </summary>
    void Send(string eventName, Action? action = null);
    void SetGender(Gender gender);
    void SetAge(Age age);
    void ClickTopic(Topic topic);
    void ClickLevelReading(LevelReading level);
    void ClickChildPreference(ChildPreference preference);
    void SetPageIndex(int index);
    void SendOpen(string source);
    void SendGender();
    void SendAge();
    void SendTopics();
    void SendLevelReadings();
    void SendChildPreferences();
    void SendClose(string closeType);
    void Clear();
}
