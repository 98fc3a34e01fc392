namespace Kelvo.ToolKit.Remote;

/// <summary>Makes requests for the objects of an account, and adds the account's token.</summary>
public static class Auth
{
    public static string RequestUrl(StorageServiceClient client, string path) => RequestUrl(client, queryParams: null, path);

    public static string RequestUrl(StorageServiceClient client, IReadOnlyDictionary<string, string>? queryParams, string path) =>
        UrlHelper.BuildQuery(client.PrimaryEndpoint, queryParams, path);

    public static StorageRequest CreateAuthorizedStorageRequest(StorageServiceClient client, Method method, string path) =>
        new StorageRequest(RequestUrl(client, path), method).AuthorizeRequest(client);

    public static StorageRequest GetAuthorizedStorageRequest(StorageServiceClient client, string path) =>
        CreateAuthorizedStorageRequest(client, Method.GET, path);

    // Pictures and sounds are decoded when the answer is read, so they need no special request.
    public static StorageRequest GetAuthorizedStorageRequestTexture(StorageServiceClient client, string path) =>
        GetAuthorizedStorageRequest(client, path);

    public static StorageRequest GetAuthorizedStorageRequestAudioClip(StorageServiceClient client, string path) =>
        GetAuthorizedStorageRequest(client, path);

    public static StorageRequest GetAuthorizedStorageRequestAssetBundle(StorageServiceClient client, string path,
        CachedAssetBundle? kept = null, uint crc = 0) =>
        new BundleRequest(RequestUrl(client, path), kept, crc).AuthorizeRequest(client);
}
