using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

public class StorageRequest(WebRequest request) : RestRequest(request)
{
    private const string TokenHeader = "X-Auth-Token";

    public StorageRequest(string url, Method method) : this(new WebRequest(url, method.ToString())) { }

    /// <summary>Adds the account's token, unless it would cross a network without encryption. Returns this request.</summary>
    public StorageRequest AuthorizeRequest(StorageServiceClient client)
    {
        if (string.IsNullOrEmpty(client.AuthToken) || !Uri.TryCreate(Request.Address, UriKind.Absolute, out var uri)) return this;
        if (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback) AddHeader(TokenHeader, client.AuthToken);
        return this;
    }
}
