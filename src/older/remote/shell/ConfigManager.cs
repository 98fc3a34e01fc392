using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.Shell;

/// <summary>
/// Holds the shell's configuration file. At first this is the stored copy. If there is a newer file in the object store, it is downloaded
/// and replaces the copy.
/// </summary>
public static class ConfigManager
{
    private const string PREFSCONFIGKEY = "SCM_CONFIG";
    private const string PREFSAPPVERSIONKEY = "SCM_APPVERSION";

    /// <summary>The seconds before another attempt, after a failed download and after a download that is no valid file.</summary>
    private const float DelayAfterFailure = 2, DelayAfterRubbish = 4;

    private static BundleVersions? held;

    static ConfigManager() =>
        Statics.OnReset(() =>
        {
            ConfigStatus = Status.none;
            held = null;
            configAppVersion = "";
            OnUpdated = null;
        });

    public enum Status { none = 0, ready = 2, updating = 3 }

    public static event Action<BundleVersions>? OnUpdated;

    public static Status ConfigStatus { get; private set; }

    /// <summary>The first access starts the loading.</summary>
    public static BundleVersions? bundleVersions
    {
        get
        {
            Init();
            return held;
        }
    }

    /// <summary>The version of the app that the held file is for.</summary>
    public static string configAppVersion { get; private set; } = "";

    private static bool IsCurrent =>
        held?.VersionOfFile == RemoteSettingsManager.GetConfigVersion
            && configAppVersion == RemoteSettingsManager.GetCompatibleAppVersionString;

    /// <summary>Uses the stored file, and loads a newer file if there is one. Does nothing if this has already begun.</summary>
    public static void Init()
    {
        if (ConfigStatus == Status.none) Update();
    }

    /// <summary>Does nothing while no file is known to suit this app, or while a file is being loaded.</summary>
    public static void Update()
    {
        if (RemoteSettingsManager.GetCompatibleAppVersion == null || ConfigStatus == Status.updating) return;
        if (ConfigStatus == Status.none) TakeStoredCopy();
        if (!IsCurrent) LoadConfigFile();
    }

    private static void TakeStoredCopy()
    {
        var version = LocalPrefs.GetBy(PREFSAPPVERSIONKEY);
        if (version != RemoteSettingsManager.GetCompatibleAppVersionString) return;
        if (BundleVersions.Parse(LocalPrefs.GetBy(PREFSCONFIGKEY)) is { } stored) Take(stored, version);
    }

    private static void LoadConfigFile()
    {
        // Before a repeated attempt, the remote values may have changed, so that no file suits this app any more.
        if (RemoteSettingsManager.GetCompatibleAppVersion == null)
        {
            ConfigStatus = Status.none;
            return;
        }
        ConfigStatus = Status.updating;
        var version = RemoteSettingsManager.GetCompatibleAppVersionString;
        FileLoader.GetTextBlob(FileLoader.LoadSet.SHELL, response => OnConfigFileLoaded(response, version), PathUtil.GetConfigPath());
    }

    private static async void OnConfigFileLoaded(RestResponse response, string version)
    {
        if (!response.IsError && BundleVersions.Parse(response.Json) is { } loaded)
        {
            LocalPrefs.SetBy(PREFSAPPVERSIONKEY, version);
            LocalPrefs.SetBy(PREFSCONFIGKEY, response.Json!.Trim());
            LocalPrefs.Save();
            Take(loaded, version);
            // During the download, the remote values may have chosen a file for another version of the app.
            if (version != RemoteSettingsManager.GetCompatibleAppVersionString) LoadConfigFile();
            return;
        }
        var delay = response.IsError ? DelayAfterFailure : DelayAfterRubbish;
        await MainThread.Delay(delay);
        LoadConfigFile();
    }

    private static void Take(BundleVersions file, string version)
    {
        held = file;
        configAppVersion = version;
        ConfigStatus = Status.ready;
        OnUpdated.Raise(file);
    }
}
