using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Languages that have texts of their own in the games. Compared by name, exactly.</summary>
public enum ReadyLanguages { en, ru, zh, tr, es, de, fr, it, pt, zh_tw, msMy, hi, id }

/// <summary>Languages with grammatical gender.</summary>
public enum SpecificLanguages { ru, de, fr, es, pt, it, uk }

public enum JD2_SpecificLanguages { ru, de, fr, es, pt, it, uk }

/// <summary>The app's language as the games need it.</summary>
public static class GameLanguage
{
    public static VornAppUILang Current => AppState.instance.currentLang;

    /// <summary>"en", "ru", "ptBR".</summary>
    public static string Name => AppState.instance.currentLangStr;

    /// <summary>The language of voice and letters: Russian, or English for everybody else.</summary>
    public static VornAppUILang Spoken => Current == VornAppUILang.ru ? VornAppUILang.ru : VornAppUILang.en;

    /// <summary>Tells the localised texts and the graphs' globals of the current language.</summary>
    public static void Publish()
    {
        AppState.instance.currentLang = Current;
        Localization.Set(Name);
        Globals.Set("JD2/AppLangForTextOnly", Enum.GetNames<ReadyLanguages>().Contains(Name) ? Name : "en");
        Globals.Set("JD2/GameLang", Name);
        Globals.Set("JollyDishes/AppLang", Name);
        Globals.Set("Omnix/GameLang", Name);
    }
}

/// <summary>Publishes the language when its scene opens.</summary>
public sealed class Omnix_SetStartLanguage : Script
{
    protected override void OnWake() => GameLanguage.Publish();
}
