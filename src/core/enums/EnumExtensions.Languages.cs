using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Enums;

// This part translates interface languages to and from the tags and names that other systems use.
public static partial class EnumExtensions
{
    /// <summary>Returns a tag such as "en-GB", "zh-CN" or "ru". For "none" the tag is "en".</summary>
    public static string? ToBCP47Tag(this VornAppUILang language) => language switch
    {
        VornAppUILang.none => "en",
        VornAppUILang.zh => "zh-CN",
        _ when language.ConvertToString() is { Length: 4 } name => $"{name[..2]}-{name[2..]}",
        _ => language.ConvertToString(),
    };

    public static string? ToXCodeLocalIdentifier(this VornAppUILang language) => language.ToBCP47Tag()?.Replace('-', '_');

    /// <summary>Returns the name of the language in <see cref="Localization"/>.</summary>
    public static string? ToLocalizerLanguageName(this VornAppUILang language) =>
        language.ToBCP47Tag() is { } tag ? Localization.Find(tag)?.Name : null;

    public static VornAppUILang ConvertBCP47TagToVornAppLanguage(this string? value, VornAppUILang defaultLanguage = VornAppUILang.none)
    {
        if (value == "zh-CN") return VornAppUILang.zh;
        var language = value?.Replace("-", "").ConvertToEnum(defaultLanguage) ?? defaultLanguage;
        // ConvertToEnum accepts any number, even one that stands for no language.
        return Enum.IsDefined(language) ? language : defaultLanguage;
    }

    /// <summary>Returns the name of the language, or "uni" for "none".</summary>
    public static string? ToISO639_1(this VornAppUILang value) =>
        value == VornAppUILang.none ? AppConfig.UniLanguage : value.ConvertToString();

    /// <summary>
    /// Reads the English name of the device's language, such as "ChineseTraditional". A language that is missing here gives "none". On a
    /// device in Hindi, Indonesian or Malay, ZX_LanguageAutodetectFixer sets the app's language instead.
    /// </summary>
    public static VornAppUILang ToVornAppUILang(this string systemLanguage) => systemLanguage switch
    {
        "English" => VornAppUILang.en,
        "Russian" or "Belarusian" => VornAppUILang.ru,
        "Japanese" => VornAppUILang.ja,
        "French" => VornAppUILang.fr,
        "Spanish" => VornAppUILang.es,
        "Italian" => VornAppUILang.it,
        "Portuguese" => VornAppUILang.pt,
        "German" => VornAppUILang.de,
        "Chinese" or "ChineseSimplified" => VornAppUILang.zh,
        "ChineseTraditional" => VornAppUILang.zhTW,
        "Korean" => VornAppUILang.ko,
        "Turkish" => VornAppUILang.tr,
        "Ukrainian" => VornAppUILang.uk,
        _ => VornAppUILang.none,
    };
}
