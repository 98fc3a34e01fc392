using JollyDishes;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>
/// What this questionnaire and the parents' poll both ask. Nobody is asked twice, and the parents' zone knows either answer.
/// </summary>
public static class SharedAnswers
{
    private const int OldestGroup = 2;

    /// <summary>Whether the question of this page was answered, here or in the poll.</summary>
    public static bool IsKnown(int page) => page switch
    {
        1 => PlayerPrefs.HasKey(ZX_PollPrefsKeys.SelectedGender),
        2 => PlayerPrefs.HasKey(ZX_PollPrefsKeys.SelectedAge),
        3 => PlayerPrefs.HasKey(ZX_PollPrefsKeys.SelectedInterests),
        _ => false,
    };

    /// <summary>The poll stores the place of its button: 0 for the boy, 1 for the girl.</summary>
    public static void Keep(Gender gender) => PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedGender, gender == Gender.Boy ? 0 : 1);

    /// <summary>The poll knows ages in groups of two years.</summary>
    public static void Keep(Age age) => PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedAge, Math.Min(OldestGroup, ((int)age - 1) / 2));
}
