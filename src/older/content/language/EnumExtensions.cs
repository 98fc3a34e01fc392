/*
 * Maps device language names to app languages and back through two separate switches, which are
 * not exact inverses: "Belarusian" becomes ru, but ru becomes "Russian".
 */
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Enums.VornAppUILang;

namespace JollyDishes;

/// <summary>Translates between the app's languages and the names that devices use, such as "ChineseTraditional".</summary>
public static class EnumExtensions
{
    /// <summary>
    /// The match is exact and case-sensitive. A name without an entry, such as "Hindi", gives none.
    /// </summary>
    public static VornAppUILang ToVornAppUILang(string systemLanguage) => systemLanguage switch
    {
        "English" => en,
        "Russian" or "Belarusian" => ru,
        "French" => fr,
        "German" => de,
        "Spanish" => es,
        "Italian" => it,
        "Portuguese" => pt,
        "Japanese" => ja,
        "Korean" => ko,
        "Turkish" => tr,
        "Ukrainian" => uk,
        "Indonesian" => id,
        "Chinese" or "ChineseSimplified" => zh,
        "ChineseTraditional" => zhTW,
        _ => none,
    };

    /// <summary>
    /// Regional variants share one name, so esMX gives "Spanish", which reads back as es. Languages
    /// without an entry, such as hi and none, give "English".
    /// </summary>
    public static string ToSystemLanguage(this VornAppUILang language) => language switch
    {
        ru => "Russian",
        ja => "Japanese",
        fr => "French",
        es or esMX => "Spanish",
        it => "Italian",
        pt or ptBR => "Portuguese",
        de or deAT => "German",
        zh => "Chinese",
        ko => "Korean",
        tr => "Turkish",
        uk => "Ukrainian",
        id => "Indonesian",
        zhTW => "ChineseTraditional",
        _ => "English",
    };
}
