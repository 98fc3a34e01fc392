using JollyDishes;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>
/// Tells which questions the parents' poll has already asked, so that this questionnaire leaves them out. The answers for gender and age
/// are shared with the poll.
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

    /// <summary>The poll stores the index of the touched button: 0 is the boy, 1 is the girl.</summary>
    public static void Keep(Gender gender) => PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedGender, gender == Gender.Boy ? 0 : 1);

    /// <summary>The poll asks for a group of two years: 0 is up to two, 1 is three to four, 2 is five and older.</summary>
    public static void Keep(Age age) => PlayerPrefs.SetInt(ZX_PollPrefsKeys.SelectedAge, Math.Min(OldestGroup, ((int)age - 1) / 2));
}
