using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

// Analytics events contain these names. "null" means that the question was not answered.
public enum Gender { @null, Girl, Boy }
public enum Age { @null, One, Two, Three, Four, Five, Six, Seven }
public enum Topic { @null, AbcReading, NumbersMath, Puzzles, BasicSkills, LogicThinking, ArtCreative }
public enum LevelReading { @null, LetterSounds, Phonics, WordsReading, Write }
public enum ChildPreference { @null, Farm, Pony, Nature, Robots, Princess, Dinosaur, Animals, Transport, FairyTales, Monsters, Sea }

/// <summary>The answers to a question that takes several answers.</summary>
public sealed class PreferencesData
{
    private readonly SortedSet<string> preferences = new(StringComparer.OrdinalIgnoreCase);

    public int AnswerCount => preferences.Count;
    public string FinalValue => preferences.Count == 0 ? "null" : string.Join(", ", preferences);

    /// <summary>Switches the answer on or off.</summary>
    public void PreferenceClick(string answer)
    {
        if (!preferences.Remove(answer)) preferences.Add(answer);
    }
}

/// <summary>All answers to the questionnaire. They are kept in memory and never saved.</summary>
public sealed class ParentQuizAnswersData
{
    public Gender Gender;
    public Age Age;
    public PreferencesData Topics = new(), LevelReading = new(), ChildPreferences = new();
    public int PageIndex;

    public void Reset()
    {
        Gender = Gender.@null;
        Age = Age.@null;
        PageIndex = 0;
        Topics = new();
        LevelReading = new();
        ChildPreferences = new();
    }
}

/// <summary>Which questions were ever answered: 1 gender, 2 age, 3 topics, 4 reading, 5 preferences.</summary>
public static class ParentQuizState
{
    public const int PagesCount = 5;
    public const string QuizPage = "QuizPage_";

    public static void AnswerPage(int page) => Settings.SetInt(QuizPage + page, 1);
    public static bool PageAnswered(int page) => Settings.GetInt(QuizPage + page) == 1;
}
