using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote.OpenStack;

// The names are those of the identity service's messages.

public sealed class OVHAuthContainer
{
    public OVHAuth auth = new();

    public static OVHAuthContainer For(CredentialStorage who) => new()
    {
        auth =
        {
            identity = { password = { user = { name = who.Username, password = who.Password } } },
            scope = { project = { id = who.TenantId } },
        },
    };
}

public sealed class OVHAuth
{
    public OVHIdentity identity = new();
    public OVHScope scope = new();
}

public sealed class OVHIdentity
{
    public List<string> methods = ["password"];
    public OVHPassword password = new();
}

public sealed class OVHPassword
{
    public OVHUser user = new();
}

public sealed class OVHUser
{
    public OVHDomain domain = new();
    public string name = "", password = "";
}

public sealed class OVHDomain
{
    public string name = "Default";
}

public sealed class OVHScope
{
    public OVHProject project = new();
}

public sealed class OVHProject
{
    public OVHDomain domain = new();
    public string id = "";
}

public sealed class TokensContainer
{
    public OVHToken? token;
}

/// <summary>Of the answer only what the client uses.</summary>
public sealed class OVHToken
{
    public List<OVHCatalog> catalog = [];
    public string expires_at = "";
}

public sealed class OVHCatalog
{
    public List<OVHEndpoint> endpoints = [];
    public string type = "", id = "", name = "";
}

public sealed class OVHEndpoint
{
    public string region_id = "", url = "", region = "", @interface = "", id = "";
}

public interface IJsonUtility
{
    T? FromJson<T>(string json) where T : class;
    string ToJson(object value);
}

/// <summary>The reader and writer of these records, which can be exchanged.</summary>
public static class JsonFactory
{
    public static Func<IJsonUtility> Creator { get; set; } = () => new EngineJsonUtility();

    public static IJsonUtility Create() => Creator();
}

public sealed class EngineJsonUtility : IJsonUtility
{
    public T? FromJson<T>(string json) where T : class => RecordJson.Read<T>(json);
    public string ToJson(object value) => RecordJson.Write(value);
}
