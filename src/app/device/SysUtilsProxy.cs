using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.App;

/// <summary>Answers questions about the device.</summary>
public static class SysUtilsProxy
{
    /// <summary>The free space in bytes.</summary>
    public static long freeDiskSpace => Device.FreeDiskSpace;

    /// <summary>Only phones have an API level, so the value is 0.</summary>
    public static int apiLevel => 0;

    /// <summary>The diagonal in inches.</summary>
    public static float screenSize => Screen.Size.Magnitude / dpi;

    /// <summary>The pixels per inch.</summary>
    public static float dpi => Screen.Dpi;
    public static bool isTV => Device.IsTelevision;

    public static bool AppIsInstalled(string packageName) => Device.IsInstalled(packageName);

    /// <summary>
    /// Always returns false, whatever the value of check is. The package names come from a downloaded catalogue, and a downloaded name must
    /// not start a program.
    /// </summary>
    public static bool OpenApp(string packageName, bool check = true) => false;

    /// <summary>
    /// Returns the supported language that suits the user best. When no supported language suits, returns the default language.
    /// </summary>
    public static VornAppUILang GetPreferredAppLanguage(IReadOnlyCollection<VornAppUILang>? supported, VornAppUILang defaultLanguage)
    {
        if (supported is not { Count: > 0 }) return defaultLanguage;
        var candidates = supported.Where(l => l != VornAppUILang.none).Prepend(defaultLanguage).Distinct();
        string[] tags = [.. candidates.Select(l => l.ToBCP47Tag()).OfType<string>()];
        var preferred = GetNativePreferredAppLanguage(tags);
        var chosen = ApplyLanguageFallbackLogic(preferred, tags).ConvertBCP47TagToVornAppLanguage();
        return chosen != VornAppUILang.none && supported.Contains(chosen) ? chosen : defaultLanguage;
    }

    /// <summary>
    /// Returns the user's first language that is among the tags, whatever its region. When no language is among the tags, returns the
    /// user's first language, and the app then uses its default language.
    /// </summary>
    private static string GetNativePreferredAppLanguage(string[] tags)
    {
        string[] wanted = [.. Device.LanguageTags.Select(WithScript)];
        return wanted.FirstOrDefault(IsServed) ?? wanted.FirstOrDefault() ?? tags[0];

        // The fallback can give a tag that the app lacks, such as "zh-TW" in an app that only has "zh-CN".
        bool IsServed(string tag) =>
            tags.Any(served => NameSameLanguage(served, tag)) && tags.Contains(ApplyLanguageFallbackLogic(tag, tags));
    }

    /// <summary>
    /// Gives "zh-Hant-TW" for "zh-HK", and "zh-Hans-CN" for "zh". <see cref="ApplyLanguageFallbackLogic"/> needs "Hant" or "Hans" to choose
    /// between the two kinds of Chinese.
    /// </summary>
    private static string WithScript(string tag)
    {
        var parts = tag.Split('-');
        var isComplete = parts.Length == 3;
        if (parts[0] != "zh" || isComplete) return tag;
        return parts[^1] is "Hant" or "TW" or "HK" or "MO" ? "zh-Hant-TW" : "zh-Hans-CN";
    }

    /// <summary>
    /// Returns the tag that suits the chosen language. When no tag suits, returns the first tag, which is the default. For Chinese with a
    /// script, the result may be missing from the tags. <see cref="GetPreferredAppLanguage"/> then takes the default.
    /// </summary>
    internal static string ApplyLanguageFallbackLogic(string chosen, string[] tags)
    {
        if (chosen.Length == 0) return tags[0];
        if (tags.Contains(chosen)) return chosen;
        var parts = chosen.Split('-');
        // The app's own tags name Chinese only by its region.
        if (parts is ["zh", "Hans", _]) return "zh-CN";
        if (parts is ["zh", "Hant", _]) return "zh-TW";
        // Any other Chinese tag is unusual, such as "zh-yue-HK", and does not tell the script.
        if (parts[0] == "zh") return tags[0];
        if (tags.Contains(parts[0])) return parts[0];
        // Of several regions of the language, the first in the alphabet is taken. The result then does not depend on the order of the tags.
        return tags.Where(tag => NameSameLanguage(tag, chosen)).Order(StringComparer.Ordinal).FirstOrDefault() ?? tags[0];
    }

    private static bool NameSameLanguage(string tag, string other) =>
        tag.Split('-')[0].Equals(other.Split('-')[0], StringComparison.OrdinalIgnoreCase);
}
