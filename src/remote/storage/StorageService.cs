namespace Kelvo.ToolKit.Remote;

/// <summary>The objects of one account.</summary>
public sealed class StorageService(StorageServiceClient client) : StorageServiceBase
{
    protected override RestRequest CreateRequest(Method method, string path) => Auth.CreateAuthorizedStorageRequest(client, method, path);

    protected override RestRequest CreateBundleRequest(string path, CachedAssetBundle? kept, uint crc) =>
        Auth.GetAuthorizedStorageRequestAssetBundle(client, path, kept, crc);
}
