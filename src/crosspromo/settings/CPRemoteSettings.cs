using System.Globalization;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The remote values of cross-promotion, and the notation "name=value,name=value" that several of them use.</summary>
public static class CPRemoteSettings
{
    public static AnalyticsKey ConfigVersionKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("configVersion");
    public static AnalyticsKey UseSharedConfigKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("useSharedConfig");
    public static AnalyticsKey BundleRequestDelayKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("bundleRequestDelay");
    public static AnalyticsKey ExtendedBundleAnalyticsKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("fullBundleAnalytics");
    public static AnalyticsKey BannerComeBackTimeKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("bannerComeBackTime");
    public static AnalyticsKey EnableCustomBannerAnalyticsKey => CPAnalytics.CreateStoreSpecificAnalyticsKey("enableCustomBanner");
    public static string LangLoadingDelaysKey => CPAnalytics.CreateStoreSpecificKey("langLoadingDelays");
    public static string IconAnalyticsKey => CPAnalytics.CreateStoreSpecificKey("iconAnalytics");
    public static string IconAnimationKey => CPAnalytics.CreateStoreSpecificKey("iconAnimation");
    public static string BannerAnimationKey => CPAnalytics.CreateStoreSpecificKey("bannerAnimation");

    // These two values help to test promos. The methods below put the word "test" before both names.
    public static AnalyticsKey DeleteCachedBundlesKey => CPAnalytics.CreateTestStoreSpecificAnalyticsKey("deleteCachedBundles");
    public static string ShowBundleStorageKey => CPAnalytics.CreateTestStoreSpecificKey("showBundleStorage");

    /// <summary>Malformed entries are ignored. When two entries have the same name, the first entry counts.</summary>
    public static Dictionary<string, string> ParseRemoteSettingsString(string key)
    {
        Dictionary<string, string> pairs = [];
        var text = RemoteConfig.GetString(key.AsAnalyticsKey()).Replace(" ", "");
        foreach (var entry in SplitWithoutEmptyEntries(text, ','))
            if (SplitWithoutEmptyEntries(entry, '=') is [var name, var value]) pairs.TryAdd(name, value);
        return pairs;
    }

    public static string[] SplitWithoutEmptyEntries(string? text, char separator) =>
        (text ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Reads "true", "false", "1" or "0". With any other text, the value stays as it is.</summary>
    public static bool TryParseBool(string? text, ref bool value)
    {
        if (bool.TryParse(text, out var word))
        {
            value = word;
            return true;
        }
        var number = Integer(text);
        if (number is not (0 or 1)) return false;
        value = number == 1;
        return true;
    }

    /// <summary>Reads texts such as "2-5" or "3". With any other text, the value stays as it is.</summary>
    public static bool TryParseInterval(string? text, ref FloatInterval value)
    {
        // If the text is a single number, this number is both the first and the last.
        var ends = Array.ConvertAll(SplitWithoutEmptyEntries(text, '-'), Number);
        if (ends.Length is not (1 or 2) || ends[0] is not { } first || ends[^1] is not { } last) return false;
        value = new(first, last);
        return true;
    }

    /// <summary>Refuses lists such as "one, two", which Enum.TryParse would accept.</summary>
    public static bool TryParseEnum<T>(string? text, out T value) where T : struct, Enum =>
        Enum.TryParse(text, out value) && text!.IsOneWord();

    internal static int? Integer(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;

    internal static float? Number(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value) ? value : null;
}
