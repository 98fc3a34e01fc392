using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Enums.VornAppUILang;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// The newest games replace some languages by English. Other languages without recordings are replaced later, by
/// <see cref="GameLanguage.Spoken"/>.
/// </summary>
public static class CheckUnsupportedLangJD4
{
    private static readonly string[] NewestGames =
        ["FACTORY_OF_COOKIES", "WINTER_CANNON", "TONGUE_FOOD", "GAS_STATION", "SUPERHERO", "ISLAND_CAR", "JELLY_ROPE"];

    private static readonly VornAppUILang[] Unvoiced = [ja, zh, ko, uk, hi, id, zhTW, msMY];

    /// <summary>The current language. An unvoiced language is replaced only while one of the newest games is open.</summary>
    public static VornAppUILang GetSupportLang => NewestGames.Contains(Scenes.Active?.Name) ? GetSupportedLang() : GameLanguage.Current;

    /// <summary>In spite of its name, this property has the same value in every game.</summary>
    public static VornAppUILang GetSupportLangDependOnGame => GetSupportedLang();

    public static VornAppUILang GetSupportedLang() => Unvoiced.Contains(GameLanguage.Current) ? en : GameLanguage.Current;

    public static bool IsSupportedLang() => GetSupportedLang() == GameLanguage.Current;

    public static bool IsUnvoiced(string languageName) => Unvoiced.Any(language => language.ToString() == languageName);
}
