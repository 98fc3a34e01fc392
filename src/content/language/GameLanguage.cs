using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Languages that have texts of their own in the games. The app's zhTW and msMY do not match any and count as English, for old scenes.
/// </summary>
public enum ReadyLanguages { en, ru, zh, tr, es, de, fr, it, pt, zh_tw, msMy, hi, id }

/// <summary>Languages with grammatical gender.</summary>
public enum SpecificLanguages { ru, de, fr, es, pt, it, uk }

/// <summary>
/// The app's language as the games need it. <see cref="AppState"/> holds the language. The stored settings, the localised texts and the
/// graphs' global variables have copies of its name, and only this class writes the copies.
/// </summary>
public static class GameLanguage
{
    public const string StoredName = "JollyDishOne/ApplicationLanguage", StoredForGames = "JD2/GameLang";

    public static VornAppUILang Current => AppState.instance.currentLang;

    /// <summary>The language's short name, such as "en", "ru" or "ptBR".</summary>
    public static string Name => AppState.instance.currentLangStr;

    /// <summary>
    /// The language of voice and letters. It is another language than the current one if the current one has no letter table of its own.
    /// </summary>
    public static VornAppUILang Spoken => Parse(LetterContainer.LanguageOfTable(Name)) ?? VornAppUILang.en;

    /// <summary>The languages that have letters and a voice of their own.</summary>
    public static IEnumerable<VornAppUILang> Voiced =>
        Enum.GetValues<VornAppUILang>().Where(language => LetterContainer.LanguageOfTable($"{language}") == $"{language}");

    /// <summary>Changes the app's language. Whatever changes the language has to call this method.</summary>
    public static void Set(VornAppUILang language)
    {
        AppState.instance.currentLang = language;
        Publish();
    }

    /// <summary>Copies the name of the current language to the stored settings, the texts and the graphs.</summary>
    public static void Publish()
    {
        Settings.SetText(StoredName, Name);
        Settings.SetText(StoredForGames, Name);
        Publish(Name);
    }

    /// <summary>Sets the language of texts and graphs only. The app's language and the stored settings stay.</summary>
    public static void Publish(string name)
    {
        Localization.Set(name);
        Globals.Set("JD2/AppLangForTextOnly", ReadyOrEnglish(name));
        Globals.Set("JD2/GameLang", name);
        Globals.Set("JollyDishes/AppLang", name);
        Globals.Set("Omnix/GameLang", name);
    }

    public static string ReadyOrEnglish(string name) => Enum.GetNames<ReadyLanguages>().Contains(name) ? name : "en";

    /// <summary>Returns the language of that name, in upper or lower case, or null when there is none.</summary>
    public static VornAppUILang? Parse(string name)
    {
        // Without this check, Enum.TryParse would also accept numbers and lists of names.
        if (!name.All(char.IsAsciiLetter)) return null;
        var isKnown = Enum.TryParse(name, ignoreCase: true, out VornAppUILang found);
        return isKnown && found != VornAppUILang.none ? found : null;
    }
}

/// <summary>When its scene opens, copies the current language to the stored settings, the texts and the graphs.</summary>
[AlsoNamed("LanguageAnnouncer")]
public sealed class Omnix_SetStartLanguage : Script
{
    // Even for the same language, Set makes AppState send AMEvents.langUI. Objects of the new scene may wait for this event.
    protected override void OnWake() => GameLanguage.Set(GameLanguage.Current);
}
