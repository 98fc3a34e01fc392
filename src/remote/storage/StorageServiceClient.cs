using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote;

/// <summary>
/// The account on the object store with everything that the game can download. If the store's address is not set, a folder of the game is
/// used as the store.
/// </summary>
public sealed partial class StorageServiceClient : RestClient
{
    private const string StandInFolder = "object-store";

    /// <summary>The name of the account, unless the remote values or the publisher's settings contain another name.</summary>
    private const string DefaultAccount = "local";

    public static readonly AnalyticsKey DAZ_SERVER_ACC_KEY = RemoteKey("ovhAcc"), DAZ_SERVER_URL_KEY = RemoteKey("ovhUrl"),
        ServerTokenKey = RemoteKey("ovhToken"), ServerUseAuthentication = RemoteKey("ovhUseToken");

    public StorageServiceClient(string url, string account, string? authToken = null) : base(url)
    {
        Account = account;
        AuthToken = authToken;
        if (account == "") EngineConsole.Error("No account!!!");
    }

    public string Account { get; }

    /// <summary>The token is sent with every request. It is a secret, so it is neither logged nor stored.</summary>
    public string? AuthToken { get; }

    /// <summary>This is always null, since no request is signed.</summary>
    public byte[]? Key => null;

    public string PrimaryEndpoint => GetPrimaryEndpoint(Account);

    /// <summary>The remote values can replace the account, the address and the token that the publisher has set.</summary>
    public static StorageServiceClient Create()
    {
        var account = RemoteConfig.GetString(DAZ_SERVER_ACC_KEY);
        if (!AccountName().IsMatch(account)) account = AppConfig.ObjectStore.account.Or(DefaultAccount);
        var usesRemoteToken = RemoteConfig.GetBool(ServerUseAuthentication);
        var token = usesRemoteToken
            ? RemoteConfig.GetString(ServerTokenKey, cache: false)
            : AppConfig.ObjectStore.token;
        return new(GetPrimaryEndpoint(account), account, token);
    }

    public static string GetPrimaryEndpoint(string account)
    {
        if (BaseUrl() is { } url) return $"{url}AUTH_{account}/{AppConfig.ObjectStore.containerFolder.Or("KVS")}/";
        return UrlOf(Path.Combine(Folders.Streaming, StandInFolder)) + "/";
    }

    public StorageService GetBlobService() => new(this);

    /// <summary>A folder's name may contain characters that have a meaning in an address.</summary>
    private static string UrlOf(string folder) =>
        new Uri("file://" + folder.Replace("%", "%25").Replace("#", "%23").Replace("?", "%3F")).AbsoluteUri;

    /// <summary>A remote address is used only if it begins with "https". The result is null if no address is set.</summary>
    private static string? BaseUrl()
    {
        var remote = RemoteConfig.GetString(DAZ_SERVER_URL_KEY);
        var url = Uri.TryCreate(remote, UriKind.Absolute, out var uri) && uri.Scheme == Uri.UriSchemeHttps
            ? remote
            : AppConfig.ObjectStore.endpoint;
        return url == "" ? null : url.TrimEnd('/') + "/";
    }

    /// <summary>The key contains the name of the app store, so that each app store can have its own value.</summary>
    private static AnalyticsKey RemoteKey(string action) => new VnkAnalyticsKey("ss", action).SetStore();

    [GeneratedRegex(@"^[A-Za-z0-9_-]+\z")]
    private static partial Regex AccountName();
}
