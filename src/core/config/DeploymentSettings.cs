using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>What differs from one publisher to the next; authored in "Settings/Deployment".</summary>
public sealed class DeploymentSettings : DataAsset
{
    public string supportEmail = "", storeUrl = "", homeUrl = "", privacyPolicyUrl = "";
    public string bundleIdPrefix = "com.example.";
    public CompanyNames companies = new();
    public ObjectStoreSettings objectStore = new();

    /// <summary>Development builds show ads of a simulated network, as often as the remote rules say. Other builds show none.</summary>
    public bool simulatedAds;
}

/// <summary>Legal names of the publishing firms, by the brand that each stands for.</summary>
public sealed class CompanyNames
{
    public string vorn = "Vorn", kelvo = "Kelvo", kelvoBrimo = "Kelvo Brimo", paxTulova = "Pax Tulova", orvane = "Orvane";
}

/// <summary>Where the object store is and who reads it. An empty address means the local stand-in; the token is never logged.</summary>
public sealed class ObjectStoreSettings
{
    public string endpoint = "", containerFolder = "", account = "", token = "";

    /// <summary>The account of the publisher's second brand; empty means the same one.</summary>
    public string paxAccount = "";
}
