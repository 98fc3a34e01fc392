using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// Loads objects from the object store. Each call tells which part of the game asks, because the parts may use different services.
/// </summary>
public static class FileLoader
{
    /// <summary>The parts of the game that load objects.</summary>
    public enum LoadSet { Default = 0, SHELL = 1, AUDIO_LOADER = 5, CROSS_PROMO = 6 }

    public static StorageService GetStorageService(LoadSet loadSet) => loadSet switch
    {
        LoadSet.SHELL => Client.StorageServiceForShell,
        LoadSet.AUDIO_LOADER => Client.StorageServiceForAudioLoader,
        LoadSet.CROSS_PROMO => Client.StorageServiceForCrossPromo,
        _ => Client.StorageService,
    };

    public static void GetTextBlob(LoadSet loadSet, Action<RestResponse>? callback, string path) =>
        GetStorageService(loadSet).GetTextBlob(callback, path);

    public static void GetJsonBlob<T>(LoadSet loadSet, Action<IRestResponse<T>>? callback, string path) where T : class =>
        GetStorageService(loadSet).GetJsonBlob(callback, path);

    public static void GetJsonArrayBlob<T>(LoadSet loadSet, Action<IRestResponse<T[]>>? callback, string path) =>
        GetStorageService(loadSet).GetJsonArrayBlob(callback, path);

    public static void GetXmlBlob<T>(LoadSet loadSet, Action<IRestResponse<T>>? callback, string path) where T : class =>
        GetStorageService(loadSet).GetXmlBlob(callback, path);

    public static void GetImageBlob(LoadSet loadSet, Action<IRestResponse<Texture>>? callback, string path) =>
        GetStorageService(loadSet).GetImageBlob(callback, path);

    public static void GetAudioBlob(LoadSet loadSet, Action<IRestResponse<AudioClip>>? callback, string path) =>
        GetStorageService(loadSet).GetAudioBlob(callback, path);

    public static void GetBlob(LoadSet loadSet, Action<IRestResponse<byte[]>>? callback, string path) =>
        GetStorageService(loadSet).GetBlob(callback, path);

    /// <summary>
    /// With <paramref name="kept"/>, the bundle is stored on this machine under that name and hash, and is not downloaded again.
    /// </summary>
    public static void GetAssetBundle(LoadSet loadSet, Action<IRestResponse<Bundle>>? callback, string path, CachedAssetBundle? kept = null,
        uint crc = 0) =>
        GetStorageService(loadSet).GetAssetBundle(callback, path, kept, crc);

    public static void GetAssetBundle(LoadSet loadSet, Action<IRestResponse<Bundle>>? callback, string path, Hash128 hash, uint crc = 0) =>
        GetStorageService(loadSet).GetAssetBundle(callback, path, hash, crc);

    public static void GetAssetBundle(LoadSet loadSet, Action<IRestResponse<Bundle>>? callback, string path, int version, uint crc) =>
        GetStorageService(loadSet).GetAssetBundle(callback, path, version, crc);

    /// <summary>Makes a request without sending it. <see cref="DownloadingProgress"/> sends it.</summary>
    public static RestRequest GetAssetBundleRequest(LoadSet loadSet, string path, Hash128 hash, uint crc = 0) =>
        GetStorageService(loadSet).GetAssetBundleRequest(path, hash, crc);
}
