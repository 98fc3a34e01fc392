using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>Where the shell's files lie in the object store.</summary>
public static class PathUtil
{
    public const string BuildMode = AppConfig.BuildModeContainer;
    private const string filename = "config.json";

    public static string basePath => $"shell/{PrjSettings.instance.ActivePlatformSettings.AppStore}/{AppSettings.instance.appInfo.appTag}/";
    public static string appPath => $"{basePath}{RemoteSettingsManager.GetCompatibleAppVersionString}/{BuildMode}/";

    public static string GetConfigPath() => appPath + filename;
    public static string? GetBundlePath(BundleInfo? bundle) =>
        string.IsNullOrEmpty(bundle?.Name) ? null : $"{appPath}{bundle.Subpath}/{bundle.Name}";
}
