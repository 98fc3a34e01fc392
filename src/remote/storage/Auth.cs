namespace Kelvo.ToolKit.Remote;

/// <summary>Requests for objects of an account, with its token.</summary>
public static class Auth
{
    private const string TokenHeader = "X-Auth-Token";

    public static string RequestUrl(StorageServiceClient client, string path) => UrlHelper.BuildQuery(client.PrimaryEndpoint, "", path);

    public static RestRequest CreateAuthorizedStorageRequest(StorageServiceClient client, Method method, string path) =>
        Authorize(client, new RestRequest(RequestUrl(client, path), method));

    public static RestRequest GetAuthorizedStorageRequest(StorageServiceClient client, string path) =>
        CreateAuthorizedStorageRequest(client, Method.GET, path);

    public static RestRequest GetAuthorizedStorageRequestAssetBundle(StorageServiceClient client, string path,
        CachedAssetBundle? kept = null, uint crc = 0) =>
        Authorize(client, new BundleRequest(RequestUrl(client, path), kept, crc));

    /// <summary>The token never crosses a network in the clear.</summary>
    private static RestRequest Authorize(StorageServiceClient client, RestRequest request)
    {
        if (!string.IsNullOrEmpty(client.AuthToken) && Uri.TryCreate(request.Request.Address, UriKind.Absolute, out var uri)
            && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback))
            request.AddHeader(TokenHeader, client.AuthToken);
        return request;
    }
}
