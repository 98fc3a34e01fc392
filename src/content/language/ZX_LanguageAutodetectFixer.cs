/*
 * When the script starts, the device's language name is mapped to a game language and set, unless
 * a stored key marks this as done.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Once per installation, chooses the languages that the first automatic choice misses.</summary>
public sealed class ZX_LanguageAutodetectFixer : Script
{
    public const string AutodetectCompleteKey = "languageAutodetectComplete";

    protected override void OnStart()
    {
        if (PlayerPrefs.HasKey(AutodetectCompleteKey)) return;
        if (Missed(Device.Language) is { } language) GameLanguage.Set(language);
        // Stored even when nothing matched, so a later change of device language has no effect
        // here.
        PlayerPrefs.SetInt(AutodetectCompleteKey, 1);
    }

    /// <summary>
    /// Names match exactly, case included; null leaves the game language as it is.
    /// </summary>
    private static VornAppUILang? Missed(string deviceLanguage) => deviceLanguage switch
    {
        "Hindi" => VornAppUILang.hi,
        "Indonesian" => VornAppUILang.id,
        "Malay (Malaysia)" or "Malay" => VornAppUILang.msMY,
        _ => null,
    };
}
