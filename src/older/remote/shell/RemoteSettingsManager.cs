using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>
/// Picks the configuration that suits this app from a remote list such as "1.0.0 3;1.4.0 5". In this example, apps from version 1.4.0 on
/// use version 5 of the configuration file. The list must be in ascending order.
/// </summary>
public static class RemoteSettingsManager
{
    private const string settingsKey = "SHELLCONFIG";
    private static ConfigVersion compatibleVersion;

    static RemoteSettingsManager() => Statics.OnReset(() => compatibleVersion = default);

    public readonly record struct ConfigVersion(Version? appVersion, int configVersion)
    {
        public string ToLogStr() => $"{appVersion} {configVersion}";
    }

    /// <summary>This is null as long as no entry suits this app.</summary>
    public static Version? GetCompatibleAppVersion => compatibleVersion.appVersion;

    /// <summary>The text always has three numbers, such as "1.4.0".</summary>
    public static string GetCompatibleAppVersionString =>
        GetCompatibleAppVersion is { } v ? $"{v.Major}.{v.Minor}.{Math.Max(v.Build, 0)}" : "";

    public static int GetConfigVersion => compatibleVersion.configVersion;

    /// <summary>Another name for <see cref="GetConfigVersion"/>.</summary>
    public static int GetCompatibleConfigVersion => GetConfigVersion;

    /// <summary>Uses the stored list until the remote values have arrived.</summary>
    public static void Init()
    {
        ParseVersions(LocalPrefs.GetBy(settingsKey) ?? "");
        RemoteConfig.Initialized += UpdateInfo;
        UpdateInfo();
    }

    public static void UpdateInfo() => ParseVersions(RemoteConfig.GetString(settingsKey.AsAnalyticsKey()));

    public static void ParseVersions(string text)
    {
        var entries = text.Split(';').Select(ParseEntry).OfType<ConfigVersion>().ToArray();
        if (entries.Length == 0 || !Version.TryParse(AppSettings.instance.appInfo.bundleVersion, out var app)) return;
        var chosen = entries.TakeWhile(entry => entry.appVersion <= app).LastOrDefault();
        if (chosen == compatibleVersion) return;
        compatibleVersion = chosen;
        LocalPrefs.SetBy(settingsKey, text);
        LocalPrefs.Save();
        ConfigManager.Update();
    }

    private static ConfigVersion? ParseEntry(string entry)
    {
        if (entry.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var app, var config]) return null;
        return Version.TryParse(app, out var version) && int.TryParse(config, out var number) ? new(version, number) : null;
    }
}
