using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using static Kelvo.ToolKit.Remote.FileLoader;

namespace Kelvo.ToolKit.Remote;

public enum VornAppStorageServices { OVH = 1 }

/// <summary>
/// Chooses the storage service for each part of the game. There is only one kind of service today, so all parts share it.
/// </summary>
public static class Client
{
    public static readonly AnalyticsKey defaultServerKey = Key("ssSrv"), alServerKey = Key("alSrv"), cpServerKey = Key("cpSrv");

    /// <summary>The keys of the remote values that choose a service. The shell has no key and always uses the default service.</summary>
    private static readonly Dictionary<LoadSet, AnalyticsKey> ServerKeys = new()
    {
        [LoadSet.Default] = defaultServerKey,
        [LoadSet.AUDIO_LOADER] = alServerKey,
        [LoadSet.CROSS_PROMO] = cpServerKey,
    };

    private static readonly Dictionary<LoadSet, VornAppStorageServices> choices = [];
    private static bool isInited;
    private static StorageServiceClient? storeClient;
    private static StorageService? ovhStorageService;

    static Client() => Statics.OnReset(() =>
    {
        choices.Clear();
        isInited = false;
        storeClient = null;
        ovhStorageService = null;
    });

    public static string AppFilesContainer => AppConfig.AppFilesContainer;
    public static string AppConfigContainer => AppConfig.AppConfigContainer;
    public static string AppCommunicationContainer => AppConfig.AppCommunicationContainer;

    public static StorageService StorageService => GetStorageService(Choice(LoadSet.Default));
    public static StorageService StorageServiceForShell => GetStorageService(Choice(LoadSet.SHELL));
    public static StorageService StorageServiceForAudioLoader => GetStorageService(Choice(LoadSet.AUDIO_LOADER));
    public static StorageService StorageServiceForCrossPromo => GetStorageService(Choice(LoadSet.CROSS_PROMO));

    public static StorageServiceClient defaultClient => GetStorageClient(Choice(LoadSet.Default));
    public static StorageServiceClient audioLoaderClient => GetStorageClient(Choice(LoadSet.AUDIO_LOADER));
    public static StorageServiceClient crossPromotionClient => GetStorageClient(Choice(LoadSet.CROSS_PROMO));

    public static StorageServiceClient ovhClient
    {
        get
        {
            Init();
            return storeClient ??= StorageServiceClient.Create();
        }
    }

    /// <summary>Only the first call does something. The getters also call this method.</summary>
    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        foreach (var (set, key) in ServerKeys) Choose(set, LocalPrefs.GetInt(key.ToString()));
        RemoteConfig.Initialized += UpdateRemoteSettingsValues;
        if (RemoteConfig.IsInitialized) UpdateRemoteSettingsValues();
    }

    public static StorageServiceClient GetStorageClient(VornAppStorageServices kind) => ovhClient;

    public static StorageService GetStorageService(VornAppStorageServices kind) =>
        ovhStorageService ??= GetStorageClient(kind).GetBlobService();

    private static VornAppStorageServices Choice(LoadSet set)
    {
        Init();
        return choices.GetValueOrDefault(set, VornAppStorageServices.OVH);
    }

    /// <summary>Chooses the services that the remote values name.</summary>
    public static void UpdateRemoteSettingsValues()
    {
        foreach (var (set, key) in ServerKeys)
        {
            // No service has the number −1, so without a remote value the choice stays.
            var value = RemoteConfig.GetInteger(key, -1);
            if (Choose(set, value)) LocalPrefs.SetInt(key.ToString(), value);
        }
        // The store's address may be a remote value too. So the next use makes a new client and a new service.
        storeClient = null;
        ovhStorageService = null;
    }

    /// <summary>
    /// Returns true if the value changes the choice. With only one kind of service there is nothing to change, so the result is always
    /// false today.
    /// </summary>
    private static bool Choose(LoadSet set, int value)
    {
        var service = (VornAppStorageServices)value;
        if (!Enum.IsDefined(service) || choices.GetValueOrDefault(set, VornAppStorageServices.OVH) == service) return false;
        choices[set] = service;
        return true;
    }

    private static AnalyticsKey Key(string action) => new VnkAnalyticsKey("ss", action).SetStore();
}
