using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using static Kelvo.ToolKit.Remote.FileLoader;

namespace Kelvo.ToolKit.Remote;

public enum VornAppStorageServices { OVH = 1 }

/// <summary>Which storage service each part of the game reads from. There is one kind, so today they all share one.</summary>
public static class Client
{
    private static readonly Dictionary<LoadSet, AnalyticsKey> ServerKeys = new()
    {
        [LoadSet.Default] = Key("ssSrv"),
        [LoadSet.AUDIO_LOADER] = Key("alSrv"),
        [LoadSet.CROSS_PROMO] = Key("cpSrv"),
    };

    private static readonly Dictionary<LoadSet, VornAppStorageServices> choices = [];
    private static bool isInited;
    private static StorageServiceClient? storeClient;
    private static StorageService? ovhStorageService;

    static Client() => Statics.OnReset(() =>
    {
        choices.Clear();
        (isInited, storeClient, ovhStorageService) = (false, null, null);
    });

    public static string AppFilesContainer => AppConfig.AppFilesContainer;
    public static string AppConfigContainer => AppConfig.AppConfigContainer;
    public static string AppCommunicationContainer => AppConfig.AppCommunicationContainer;

    /// <summary>Made anew when the remote values, which name its address, have arrived.</summary>
    public static StorageServiceClient ovhClient
    {
        get
        {
            Init();
            return storeClient ??= StorageServiceClient.Create();
        }
    }

    /// <summary>Once per run; the getters do it too.</summary>
    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        foreach (var (set, key) in ServerKeys) Choose(set, LocalPrefs.GetInt(key.ToString()));
        RemoteConfig.Initialized += UpdateRemoteSettingsValues;
        if (RemoteConfig.IsInitialized) UpdateRemoteSettingsValues();
    }

    public static StorageService GetStorageService(LoadSet loadSet)
    {
        Init();
        return choices.GetValueOrDefault(loadSet, VornAppStorageServices.OVH) switch
        {
            VornAppStorageServices.OVH => ovhStorageService ??= new(ovhClient),
            var other => throw new InvalidOperationException($"There is no storage service {other}"),
        };
    }

    private static void UpdateRemoteSettingsValues()
    {
        foreach (var (set, key) in ServerKeys)
        {
            var value = RemoteConfig.GetInteger(key, -1);
            if (Choose(set, value)) LocalPrefs.SetInt(key.ToString(), value);
        }
        (storeClient, ovhStorageService) = (null, null);
    }

    /// <summary>False for a value that is no service or was chosen already.</summary>
    private static bool Choose(LoadSet set, int value)
    {
        var service = (VornAppStorageServices)value;
        if (!Enum.IsDefined(service) || choices.GetValueOrDefault(set, VornAppStorageServices.OVH) == service) return false;
        choices[set] = service;
        return true;
    }

    private static AnalyticsKey Key(string action) => new VnkAnalyticsKey("ss", action).SetStore();
}
