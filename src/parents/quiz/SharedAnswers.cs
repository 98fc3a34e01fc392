using JollyDishes;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>
/// The child's gender and age, which the parents' poll asks too. Each shows the answer that was last given to either of them.
/// </summary>
public static class SharedAnswers
{
    /// <summary>The poll asks only for a group of years, so the questionnaire stores the exact age under a key of its own.</summary>
    private const string ExactAge = "quiz/Age";
    private const int OldestGroup = 2;

    public static void Keep(Gender gender) => PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedGender, PlaceOf(gender));

    public static void Keep(Age age)
    {
        PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedAge, GroupOf(age));
        PlayerPrefs.SetInt(ExactAge, (int)age);
    }

    public static bool IsKnown(Gender gender) => PlayerPrefs.GetInt(ZX_PollPrefsKeys.SelectedGender, -1) == PlaceOf(gender);

    /// <summary>When only the poll has asked, this is true for every year of its group.</summary>
    public static bool IsKnown(Age age)
    {
        var group = PlayerPrefs.GetInt(ZX_PollPrefsKeys.SelectedAge, -1);
        if (group != GroupOf(age)) return false;
        var exact = (Age)PlayerPrefs.GetInt(ExactAge);
        // The poll may have been answered differently since.
        var isExact = exact != Age.@null && GroupOf(exact) == group;
        return !isExact || exact == age;
    }

    /// <summary>The place of the button in the poll: 0 is the boy, 1 is the girl.</summary>
    private static int PlaceOf(Gender gender) => gender == Gender.Boy ? 0 : 1;

    /// <summary>The groups of the poll: 0 is up to two, 1 is three to four, 2 is five and older.</summary>
    private static int GroupOf(Age age) => Math.Min(OldestGroup, ((int)age - 1) / 2);
}
