using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Languages that have texts of their own in the games. The app's languages are compared with them by exact name, so zhTW and msMY are not
/// among them.
/// </summary>
public enum ReadyLanguages { en, ru, zh, tr, es, de, fr, it, pt, zh_tw, msMy, hi, id }

/// <summary>Languages with grammatical gender.</summary>
public enum SpecificLanguages { ru, de, fr, es, pt, it, uk }

public enum JD2_SpecificLanguages { ru, de, fr, es, pt, it, uk }

/// <summary>
/// The app's language as the games need it. <see cref="AppState"/> knows it; the stored settings, the localised texts and the graphs'
/// globals only repeat it, and are written here alone.
/// </summary>
public static class GameLanguage
{
    public const string StoredName = "JollyDishOne/ApplicationLanguage", StoredForGames = "JD2/GameLang";

    public static VornAppUILang Current => AppState.instance.currentLang;

    /// <summary>The language's short name, such as "en", "ru" or "ptBR".</summary>
    public static string Name => AppState.instance.currentLangStr;

    /// <summary>The language of voice and letters: that of the letter table which serves the current one.</summary>
    public static VornAppUILang Spoken => Parse(LetterContainer.LanguageOfTable(Name)) ?? VornAppUILang.en;

    /// <summary>The languages that have letters and a voice of their own.</summary>
    public static IEnumerable<VornAppUILang> Voiced =>
        Enum.GetValues<VornAppUILang>().Where(language => LetterContainer.LanguageOfTable($"{language}") == $"{language}");

    /// <summary>Every chooser of a language ends here.</summary>
    public static void Set(VornAppUILang language)
    {
        AppState.instance.currentLang = language;
        Publish();
    }

    /// <summary>Repeats the current language to those who cannot ask for it.</summary>
    public static void Publish()
    {
        Settings.SetText(StoredName, Name);
        Settings.SetText(StoredForGames, Name);
        Publish(Name);
    }

    /// <summary>Shows texts and graphs a language that is not the app's yet.</summary>
    public static void Publish(string name)
    {
        Localization.Set(name);
        Globals.Set("JD2/AppLangForTextOnly", ReadyOrEnglish(name));
        Globals.Set("JD2/GameLang", name);
        Globals.Set("JollyDishes/AppLang", name);
        Globals.Set("Omnix/GameLang", name);
    }

    public static string ReadyOrEnglish(string name) => Enum.GetNames<ReadyLanguages>().Contains(name) ? name : "en";

    /// <summary>The language of that name in any case; null when there is none.</summary>
    public static VornAppUILang? Parse(string name)
    {
        // The runtime's own parser also takes numbers and lists.
        if (!name.All(char.IsAsciiLetter)) return null;
        var isKnown = Enum.TryParse(name, ignoreCase: true, out VornAppUILang found);
        return isKnown && found != VornAppUILang.none ? found : null;
    }
}

/// <summary>When its scene opens, tells the language to all that follow it.</summary>
public sealed class Omnix_SetStartLanguage : Script
{
    protected override void OnWake() => GameLanguage.Set(GameLanguage.Current);
}
