using Kelvo.Engine;
using Kelvo.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

/// <summary>
/// Copies settings into the app's preferences. The very first start copies the default values. Remote values are copied each time they
/// arrive, even after the scene of this component has been left.
/// </summary>
public sealed class RemoteSettingsFill : GlobalSingletonBehaviour<RemoteSettingsFill>, IFinisher
{
    public const string AvailablePrefsKey = "RSFill/RemoteSettingsAreAvailable";

    static RemoteSettingsFill() => Statics.OnReset(() => OnRemoteSettingsAvaiable = null);

    /// <summary>Raised each time settings have been copied, whether they are remote values or default values.</summary>
    public static event Action? OnRemoteSettingsAvaiable;

    public event Action? Finished;

    /// <summary>True when settings have been copied in this run or an earlier run, even if they were only default values.</summary>
    public static bool RemoteSettingsAreAvailable => PlayerPrefs.GetInt(AvailablePrefsKey) == 1;

    protected override void OnStart()
    {
        // The home button closes everything around the map, but this object stays. If it started again with the next map, it would copy
        // the settings again, and each copy makes the trackers lose their counts.
        Transform.SetParent(null);
        Scenes.Keep(SceneObject);

        RemoteDataInitialize.Initialize();
        BootstrapController.Instance?.RegisterFinisher(this);

        // The very first start goes on with the default values at once. Later starts wait for remote values, until BootstrapController
        // gives up.
        if (!RemoteSettingsAreAvailable)
        {
            Fill(fillWithDefaults: true);
            Finished.Raise();
        }
        if (RemoteConfig.IsInitialized) PerformNonDefaultFill();
        else RemoteConfig.Initialized += PerformNonDefaultFill;
        FollowChanges();
    }

    private void PerformNonDefaultFill()
    {
        Fill(fillWithDefaults: false);
        Finished.Raise();
    }

    /// <summary>Copies the remote values again whenever they change.</summary>
    private static void FollowChanges()
    {
        // An earlier visit to this scene may have added the handler already.
        RemoteValues.Changed -= FillAgain;
        RemoteValues.Changed += FillAgain;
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

    /// <summary>
    /// An asset for authors. It contains the ids under which the remote service stores the values for development and for release. The app
    /// itself does not read the ids. The class must stay nested, because asset files may name it
    /// "RemoteSettingsFill.EngineRemoteConfigEnvironments".
    /// </summary>
    public sealed class EngineRemoteConfigEnvironments : DataAsset
    {
        public string DevelopmentId = "", ReleaseId = "";
    }
}
