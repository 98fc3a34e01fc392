using System.Net;
using System.Text;

namespace Kelvo.ToolKit.Remote.OpenStack;

/// <summary>Allows a client to send requests.</summary>
public interface ICredential
{
    /// <summary>Blocks the calling thread, so the main thread must not call this.</summary>
    bool Auth() => Task.Run(AuthAsync).GetAwaiter().GetResult();

    /// <summary>Returns true if requests may be sent.</summary>
    Task<bool> AuthAsync();

    /// <summary>Adds the credential's headers.</summary>
    void Configure(HttpRequestMessage request);

    /// <summary>Called when the store has refused the credential, so that the next request authenticates again.</summary>
    void Expire() { }
}

public sealed class CredentialStorage
{
    public string AuthUrl = "", Username = "", Password = "", TenantId = "";
}

/// <summary>For containers that anyone may read. AuthAsync only checks whether the store answers.</summary>
public sealed class ReadOnlyCredential(IEndPointProvider endPointProvider) : ICredential
{
    private bool isAuth;

    public async Task<bool> AuthAsync()
    {
        if (isAuth) return true;
        try
        {
            // Only the status matters here. The limit keeps the list in the answer short.
            using var request = new HttpRequestMessage(HttpMethod.Get, endPointProvider.EndPoint + "?limit=100");
            using var answer = await OVHClient.AnswerAsync(request);
            isAuth = answer.StatusCode == HttpStatusCode.OK;
            return isAuth;
        }
        // The address may be incomplete, malformed, or of a kind that is not for the web.
        catch (Exception e) when (e is HttpRequestException or TaskCanceledException or InvalidOperationException or UriFormatException
            or NotSupportedException)
        {
            return false;
        }
    }

    public void Configure(HttpRequestMessage request) { }
}

/// <summary>The credentials for reading the maker's accounts, which are open to anyone.</summary>
public static class Credential
{
    public static ReadOnlyCredential KelvoReadOblyCredentional { get; } = new(OVHEndPoint.KelvoEndPoint);
    public static ReadOnlyCredential TKReadOblyCredentional { get; } = new(OVHEndPoint.TKEndPoint);
    public static ReadOnlyCredential PAXReadOblyCredentional { get; } = new(OVHEndPoint.PAXEndPoint);
}

/// <summary>Uses a token that was obtained elsewhere.</summary>
public sealed class TokenReadWriteCredential(string authToken) : ICredential
{
    public Task<bool> AuthAsync() => Task.FromResult(true);
    public void Configure(HttpRequestMessage request) => request.Headers.Add("X-Auth-Token", authToken);
}

/// <summary>Gets a token from an identity service by name and password, and a new token when the old token has expired.</summary>
public sealed class ReadWriteCredential(CredentialStorage authDataModel) : ICredential
{
    private string? authToken;

    public ReadWriteCredential(string authUrl, string username, string password, string tenantId)
        : this(new CredentialStorage { AuthUrl = authUrl, Username = username, Password = password, TenantId = tenantId }) { }

    /// <summary>The answer of the identity service. It also contains the addresses for which the token is valid.</summary>
    public TokensContainer? Tokens { get; private set; }

    /// <summary>The message to the identity service. It contains the password.</summary>
    public OVHAuthContainer OvhAuthContainer => OVHAuthContainer.For(authDataModel);
    public IJsonUtility JsonUtility => field ??= JsonFactory.Create() ?? new EngineJsonUtility();

    private bool IsValid
    {
        get
        {
            if (authToken == null) return false;
            var hasExpiry = DateTimeOffset.TryParse(Tokens?.token?.expires_at, out var expiry);
            return !hasExpiry || expiry > DateTimeOffset.UtcNow;
        }
    }

    /// <exception cref="HttpRequestException">The service refused or cannot be reached.</exception>
    public async Task<bool> AuthAsync()
    {
        if (IsValid) return true;
        // The body holds the password, which must not cross a network in the clear.
        if (!IsSafe(authDataModel.AuthUrl)) throw new HttpRequestException("The identity service must have an https address.");
        using var body = new StringContent(JsonUtility.ToJson(OvhAuthContainer), Encoding.UTF8, "application/json");
        using var answer = await OVHClient.Http.PostAsync(authDataModel.AuthUrl + "/v3/auth/tokens", body);
        answer.EnsureSuccessStatusCode();
        Tokens = JsonUtility.FromJson<TokensContainer>(await answer.Content.ReadAsStringAsync());
        authToken = answer.Headers.GetValues("X-Subject-Token").First();
        return true;
    }

    public void Configure(HttpRequestMessage request) => request.Headers.Add("X-Auth-Token", authToken);
    public void Expire() => authToken = null;

    private static bool IsSafe(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri)) return false;
        // A request to this machine itself crosses no network.
        return uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback;
    }
}
