using Kelvo.Engine;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The remote settings for the animations of icons and banners. They are read only once while the game runs.</summary>
public static class CPAnimRemoteSettings
{
    private static readonly PromoLogger log = new("Animation", () => CrossManager.LogSettings.animation);
    private static PromoAnimationSettings? icon, banner;

    /// <summary>True if an icon's animation plays only while enough of the icon is in view.</summary>
    private static bool tied;

    /// <summary>The share of a hidden icon's area that must come into view before its animation starts.</summary>
    private static float proportion;

    static CPAnimRemoteSettings() => Statics.Begin(() =>
    {
        icon = null;
        banner = null;
        tied = true;
        proportion = 0.2f;
    });

    public static PromoAnimationSettings iconSettings
    {
        get
        {
            ReadIconSettings();
            return icon!;
        }
    }

    public static PromoAnimationSettings bannerSettings => banner ??= ParseAnimationKey(CPRemoteSettings.BannerAnimationKey, isIcon: false);

    public static bool tieIconAnimToVisibility
    {
        get
        {
            ReadIconSettings();
            return tied;
        }
    }

    public static float visibilityProportion
    {
        get
        {
            ReadIconSettings();
            return proportion;
        }
    }

    /// <summary>Returns the settings. For icons, this also sets <see cref="tied"/> and <see cref="proportion"/>.</summary>
    public static PromoAnimationSettings ParseAnimationKey(string key, bool isIcon)
    {
        var settings = new PromoAnimationSettings { useIntro = true, switchDelay = new(0.5f), useBckg = true, bckgDelay = new(1, 3) };
        var pairs = CPRemoteSettings.ParseRemoteSettingsString(key);
        CPRemoteSettings.TryParseBool(pairs.GetValueOrDefault("intro"), ref settings.useIntro);
        CPRemoteSettings.TryParseBool(pairs.GetValueOrDefault("bckg"), ref settings.useBckg);
        if (settings.useIntro && settings.useBckg)
            CPRemoteSettings.TryParseInterval(pairs.GetValueOrDefault("switchDelay"), ref settings.switchDelay);
        if (settings.useBckg) CPRemoteSettings.TryParseInterval(pairs.GetValueOrDefault("bckgDelay"), ref settings.bckgDelay);
        if (isIcon) CPRemoteSettings.TryParseBool(pairs.GetValueOrDefault("tieToVisibility"), ref tied);
        if (isIcon && tied && CPRemoteSettings.Integer(pairs.GetValueOrDefault("percents")) is { } percents)
            proportion = Math.Clamp(percents, 1, 100) / 100f;
        LogSettings(isIcon, settings);
        return settings;
    }

    private static void ReadIconSettings() => icon ??= ParseAnimationKey(CPRemoteSettings.IconAnimationKey, isIcon: true);

    /// <summary>Writes the settings to the log once more. They are also logged when they are read.</summary>
    public static void LogSettings(bool isIcon) => LogSettings(isIcon, isIcon ? iconSettings : bannerSettings);

    private static void LogSettings(bool isIcon, PromoAnimationSettings settings)
    {
        var showsVisibility = isIcon && !settings.disabled;
        log.Info(isIcon ? "icon" : "banner", " settings:", Line("intro", settings.useIntro),
            Line("switch delay", settings.switchDelay, settings.useIntro && settings.useBckg), Line("bckg", settings.useBckg),
            Line("bckg delay", settings.bckgDelay, settings.useBckg), Line("tie to visibility", tied, showsVisibility),
            Line("visibility proportion", proportion, showsVisibility && tied));

        static string Line(string name, object value, bool shown = true) => shown ? $"\n   * {name} = {value}" : "";
    }
}
