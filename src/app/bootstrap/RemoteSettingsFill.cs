using Kelvo.Engine;
using Kelvo.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

/// <summary>
/// Copies remote settings into the app's preferences: defaults on the very first start, remote values whenever they arrive.
/// </summary>
public sealed class RemoteSettingsFill : GlobalSingletonBehaviour<RemoteSettingsFill>, IFinisher
{
    public const string AvailablePrefsKey = "RSFill/RemoteSettingsAreAvailable";

    static RemoteSettingsFill() => Statics.OnReset(() => OnRemoteSettingsAvaiable = null);

    /// <summary>It is raised after every pass, also the one with defaults.</summary>
    public static event Action? OnRemoteSettingsAvaiable;

    public event Action? Finished;

    /// <summary>The preferences hold settings, be they remote ones or only the defaults, from this run or an earlier one.</summary>
    public static bool RemoteSettingsAreAvailable => PlayerPrefs.GetInt(AvailablePrefsKey) == 1;

    protected override void OnStart()
    {
        RemoteDataInitialize.Initialize();
        BootstrapController.Instance?.RegisterFinisher(this);
        if (!RemoteSettingsAreAvailable)
        {
            Fill(fillWithDefaults: true);
            Finished.Raise();
        }
        // Values may arrive after this scene is gone, so nothing here ends with it.
        if (RemoteConfig.IsInitialized) PerformNonDefaultFill();
        else RemoteConfig.Initialized += PerformNonDefaultFill;
        // The changes are heard by one static method, which an earlier visit to this scene may have subscribed already.
        RemoteValues.Changed -= FillAgain;
        RemoteValues.Changed += FillAgain;
    }

    private void PerformNonDefaultFill()
    {
        FillAgain();
        Finished.Raise();
    }

    private static void FillAgain() => Fill(fillWithDefaults: false);

    private static void Fill(bool fillWithDefaults)
    {
        EngineConsole.Log(fillWithDefaults ? "rsfill DEFAULTS FILL MODE" : $"rsfill COUNTRY: {CountryAnalyzer.UserCountry}");
        var data = Assets.Load<RemoteSettingsFillData>("RemoteSettingsFillData")
            ?? throw new InvalidOperationException("rsfill defaults data not found!");
        foreach (var entry in data.GetRemotesListForPlatform(AppSettings.activePlatform)) FillEntry(entry, fillWithDefaults);
        PlayerPrefs.SetInt(AvailablePrefsKey, 1);
        OnRemoteSettingsAvaiable.Raise();
    }

    private static void FillEntry(RemoteEntry entry, bool fillWithDefaults)
    {
        if (fillWithDefaults) entry.StoreDefault(entry.GetShortKeyName());
        else entry.StoreRemote(entry.GetShortKeyName());
    }

    /// <summary>For authors: the service keeps the values for development and for release under these ids.</summary>
    public sealed class EngineRemoteConfigEnvironments : DataAsset
    {
        public string DevelopmentId = "", ReleaseId = "";
    }
}
