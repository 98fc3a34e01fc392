using System.Text;
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>
/// Stores the current language for the graph's texts and for its sounds. If the texts are not ready in the current language, English is
/// stored for the texts. Localised captions always use the current language.
/// </summary>
public sealed class QZ_GetActiveAppParams : InstantAction
{
    public Var<string> activeLang = new(), activeLangForSound = new();

    protected override void Work()
    {
        activeLang.Value = GameLanguage.ReadyOrEnglish(GameLanguage.Name);
        activeLangForSound.Value = GameLanguage.Name;
        Localization.Set(GameLanguage.Name);
    }
}

/// <summary>Stores "ru" when the current language is Russian, and "en" otherwise.</summary>
public sealed class WJ_GetActiveAppParams : InstantAction
{
    public Var<string> activeLang = new();

    protected override void Work() => activeLang.Value = GameLanguage.Current == VornAppUILang.ru ? "ru" : "en";
}

/// <summary>Restores the stored game language. When none is stored, or an unknown one, the current language is stored.</summary>
public sealed class Omnix_SetSystemLanguage : InstantAction
{
    private const string Key = "Omnix/GameLang";

    public string lang = "";

    protected override void Work()
    {
        var language = GameLanguage.Parse(PlayerPrefs.GetString(Key)) ?? GameLanguage.Current;
        lang = language.ToString();
        PlayerPrefs.SetString(Key, lang);
        GameLanguage.Set(language);
    }
}

/// <summary>Fills an empty <see cref="Language"/> with the code of the device's language if the game has it, else with "en".</summary>
public sealed class WJ_GetSystemLanguage : InstantAction
{
    public List<Var<string>> GameLanguages = [];
    public Var<string> Language = new();

    /// <summary>The game's own code for the device's language. Some codes are unusual, such as "sp" for Spanish.</summary>
    private static string DeviceCode => Device.Language switch
    {
        "Russian" or "Belarusian" or "Ukrainian" => "ru",
        "Chinese" or "ChineseSimplified" or "ChineseTraditional" => "cn",
        "French" => "fr",
        "German" => "de",
        "Italian" => "it",
        "Japanese" => "jp",
        "Korean" => "kr",
        "Portuguese" => "pt",
        "Spanish" => "sp",
        "Turkish" => "tr",
        _ => "en",
    };

    protected override void Work()
    {
        if (Language.Value != "") return;
        var wanted = DeviceCode;
        Language.Value = GameLanguages.Exists(code => code.Value == wanted) ? wanted : "en";
    }
}

/// <summary>Builds a path or a name around the language of the texts.</summary>
public sealed class WJ_BuildReadyLangString : RepeatableAction
{
    public List<Var<string>> stringPartsBeforeLang = ["", "", ""], stringPartsAfterLang = [];
    public Var<string> storeResult = new();
    public string result = "";

    private readonly StringBuilder text = new();
    private VornAppUILang? language;
    private string languageCode = "";

    // The action may run in each frame, so it makes a new string only when the text has changed.
    protected override void Work()
    {
        if (!storeResult.Bound) return;
        if (language != GameLanguage.Current)
        {
            language = GameLanguage.Current;
            languageCode = GameLanguage.ReadyOrEnglish(GameLanguage.Name);
        }
        text.Clear();
        foreach (var part in stringPartsBeforeLang) text.Append(part.Value);
        text.Append(languageCode);
        foreach (var part in stringPartsAfterLang) text.Append(part.Value);
        if (!text.Equals(result.AsSpan())) result = text.ToString();
        storeResult.Value = result;
    }
}
