/*
 * Builds the log-in message for the identity service, models its answer and converts both to and
 * from JSON. ReadWriteCredential fills an OVHAuthContainer, writes it through the IJsonUtility
 * that JsonFactory supplies, and reads the reply into a TokensContainer. The token that later
 * requests carry is not in these records, since it comes from a response header.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote.OpenStack;

// These records are messages of the identity service, so their field names must not change.

public sealed class OVHAuthContainer
{
    public OVHAuth auth = new();

    /// <summary>
    /// The nested braces have no "new", so they fill the objects that the field initializers made.
    /// That keeps methods at "password" and both domains at "Default"; a field on this path that
    /// started as null would throw here.
    /// </summary>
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

public sealed class OVHToken
{
    public List<OVHCatalog> catalog = [];
    public List<OVHRole> roles = [];
    public List<string> methods = [], audit_ids = [];
    public bool is_domain, is_admin_project;
    public OVHProject? project;
    public OVHUser? user;
    /// <summary>
    /// ReadWriteCredential parses expires_at before it reuses a token. A text that is not a date
    /// counts as no expiry, so the token then serves until Expire drops it.
    /// </summary>
    public string issued_at = "", expires_at = "";
}

public sealed class OVHRole
{
    public string id = "", name = "";
}

public sealed class OVHCatalog
{
    public List<OVHEndpoint> endpoints = [];
    public string type = "", id = "", name = "";
}

public sealed class OVHEndpoint
{
    /// <summary>
    /// The @ only escapes the C# keyword; the field's name is "interface".
    /// </summary>
    public string region_id = "", url = "", region = "", @interface = "", id = "";
}

public interface IJsonUtility
{
    T? FromJson<T>(string json) where T : class;
    string ToJson(object value);
}

/// <summary>
/// Creates the reader and writer of these records. Tools can set another <see cref="Creator"/> to use a reader and writer of their own.
/// </summary>
public static class JsonFactory
{
    /// <summary>
    /// Set this before a credential first needs JSON, because ReadWriteCredential keeps the utility
    /// it got then.
    /// </summary>
    public static IJsonFactoryCreator? Creator { get; set; } = new EngineJsonUtilityCreator();

    /// <summary>
    /// Gives null without a Creator, and ReadWriteCredential then falls back to EngineJsonUtility.
    /// </summary>
    public static IJsonUtility? Create() => Creator?.Create();
}

public interface IJsonFactoryCreator
{
    IJsonUtility Create();
}

public sealed class EngineJsonUtilityCreator : IJsonFactoryCreator
{
    public IJsonUtility Create() => new EngineJsonUtility();
}

public sealed class EngineJsonUtility : IJsonUtility
{
    public T? FromJson<T>(string json) where T : class => RecordJson.Read<T>(json);
    public string ToJson(object value) => RecordJson.Write(value);
}
