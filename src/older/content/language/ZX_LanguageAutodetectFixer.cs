using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Corrects the language that the app has chosen at its first start. On a device in Hindi, Indonesian or Malay, the app gets the language
/// of the device. For all other languages, the app's choice stays. Runs once per installation.
/// </summary>
public sealed class ZX_LanguageAutodetectFixer : Script
{
    public const string AutodetectCompleteKey = "languageAutodetectComplete";

    protected override void OnStart()
    {
        if (PlayerPrefs.HasKey(AutodetectCompleteKey)) return;
        if (LanguageFor(Device.Language) is { } language) GameLanguage.Set(language);
        PlayerPrefs.SetInt(AutodetectCompleteKey, 1);
    }

    private static VornAppUILang? LanguageFor(string deviceLanguage) => deviceLanguage switch
    {
        "Hindi" => VornAppUILang.hi,
        "Indonesian" => VornAppUILang.id,
        "Malay (Malaysia)" or "Malay" => VornAppUILang.msMY,
        _ => null,
    };
}
