using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Remote.OpenStack;

/// <summary>EndPoint is the address of an account. Project is the name of a container in this account.</summary>
public interface IEndPointProvider
{
    string EndPoint { get; }
    string Project { get; }
    string? Region { get; set; }
}

public enum EndPointProject { Kelvo = 0, PAX = 1, ToolKit = 2 }

public static class EndPointProjectExtension
{
    public static string? ToProjectString(this EndPointProject project) => project switch
    {
        EndPointProject.Kelvo or EndPointProject.PAX => "KVS",
        EndPointProject.ToolKit => "kelvotk",
        _ => null,
    };
}

public sealed class StringEndPoint(string endPoint, string project) : IEndPointProvider
{
    public StringEndPoint(string endPoint, EndPointProject project) : this(endPoint, project.ToProjectString() ?? "") { }

    public string EndPoint => endPoint;
    public string Project => project;
    public string? Region { get; set; }
}

/// <summary>Takes the address from the catalogue that came with the token.</summary>
public sealed class SmartEndPoint : IEndPointProvider
{
    private const string DefaultRegion = "DE";

    private readonly ReadWriteCredential credential;
    private readonly Dictionary<string, string> addressOfRegion = [];

    /// <summary>Authenticates at once, and blocks the calling thread until this is done.</summary>
    public SmartEndPoint(ReadWriteCredential credential, string project)
    {
        this.credential = credential;
        Project = project;
        ((ICredential)credential).Auth();
    }

    public SmartEndPoint(ReadWriteCredential credential, EndPointProject project) : this(credential, project.ToProjectString() ?? "") { }

    public string Project { get; }
    public string? Region { get; set; }

    public string EndPoint => Resolve(Region ?? DefaultRegion) ?? Resolve(DefaultRegion)
        ?? throw new InvalidOperationException($"The account has no object store in {Region ?? DefaultRegion}.");

    private string? Resolve(string region)
    {
        if (addressOfRegion.TryGetValue(region, out var known)) return known;
        var store = credential.Tokens?.token?.catalog.FirstOrDefault(entry => entry is { type: "object-store", name: "swift" });
        var inRegion = store?.endpoints.Where(point => point.region == region || point.region_id == region);
        var found = inRegion?.FirstOrDefault(point => point.@interface == "public");
        if (string.IsNullOrEmpty(found?.url)) return null;
        addressOfRegion[region] = found.url;
        return found.url;
    }
}

/// <summary>The maker's accounts in the object store. The store's address is a setting of the publisher.</summary>
public static class OVHEndPoint
{
    public static StringEndPoint KelvoEndPoint => Of(EndPointProject.Kelvo);
    public static StringEndPoint TKEndPoint => Of(EndPointProject.ToolKit);
    public static StringEndPoint PAXEndPoint => Of(EndPointProject.PAX, AppConfig.ObjectStore.paxAccount);

    private static StringEndPoint Of(EndPointProject project, string account = "") =>
        new($"{AppConfig.ObjectStore.endpoint.TrimEnd('/')}/AUTH_{account.Or(AppConfig.ObjectStore.account)}", project);
}
