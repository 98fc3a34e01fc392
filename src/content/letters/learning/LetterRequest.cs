using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Content.LSSettings;

namespace Kelvo.ToolKit.Content;

/// <summary>What a game wants for one turn.</summary>
internal sealed record LetterRequest(
    string?[]? charsAlredyAtScene, int maxCharsOnScreen, int falseCharsCountRequested, int dontReturnLastUsedTrueCharsCount)
{
    /// <summary>As maxCharsOnScreen: any number of letters may be on the screen.</summary>
    public const int NoLimit = 0;

    /// <summary>As falseCharsCountRequested: all false letters are wanted.</summary>
    public const int AllLetters = -1;

    public static readonly LetterRequest Default = new(
        charsAlredyAtScene: [], maxCharsOnScreen: NoLimit, falseCharsCountRequested: AllLetters, dontReturnLastUsedTrueCharsCount: 0);

    /// <summary>Returns the groups of the current language. When the language has none, logs a message and returns null.</summary>
    public static LangGroup[]? Groups(LSSettings settings)
    {
        var language = settings.currentLang;
        if (!settings.langCharGroups.TryGetValue(language, out var groups)) LearningLog.Say($"Char groups doesn't contains {language}");
        else if (groups == null) LearningLog.Say($"Char groups doesn't contains any chars for {language}");
        return groups;
    }

    /// <summary>
    /// The rude words that are short enough to be spelt with the letters on the screen. A child may also know rude words of other
    /// languages, so langsBadWordsIntersections names all languages whose words count.
    /// </summary>
    public IEnumerable<string> BadWords(LSSettings settings) =>
        (settings.langsBadWordsIntersections.GetValueOrDefault(settings.currentLang) ?? [])
            .SelectMany(language => WordsOf(language, settings))
            .Where(word => maxCharsOnScreen == NoLimit || word.Length <= maxCharsOnScreen);

    private static string[] WordsOf(VornAppUILang language, LSSettings settings)
    {
        if (!settings.langsBadWords.TryGetValue(language, out var words)) LearningLog.Say($"Bad words list contains no {language}");
        else if (words == null) LearningLog.Say($"Bad words list contains no words for {language}");
        return words ?? [];
    }
}
