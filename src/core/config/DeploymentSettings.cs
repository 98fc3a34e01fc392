using Kelvo.Engine;

namespace Kelvo.ToolKit.Core;

/// <summary>The settings that each publisher of the game chooses. They are in the file "Settings/Deployment".</summary>
public sealed class DeploymentSettings : DataAsset
{
    public string supportEmail = "", storeUrl = "", homeUrl = "", privacyPolicyUrl = "";
    public string bundleIdPrefix = "com.example.";
    public CompanyNames companies = new();
    public ObjectStoreSettings objectStore = new();

    /// <summary>
    /// When true, development builds show ads of a simulated network, as often as the remote rules say. Other builds never show ads.
    /// </summary>
    public bool simulatedAds;
}

/// <summary>The legal name of the publishing firm of each brand.</summary>
public sealed class CompanyNames
{
    public string vorn = "Vorn", kelvo = "Kelvo", kelvoBrimo = "Kelvo Brimo", paxTulova = "Pax Tulova", orvane = "Orvane";
}

/// <summary>
/// The address and the account of the object store. An empty address means a local folder in place of the store. The token is never logged.
/// </summary>
public sealed class ObjectStoreSettings
{
    public string endpoint = "", containerFolder = "", account = "", token = "";

    /// <summary>The account of the publisher's second brand. When it is empty, the second brand uses <see cref="account"/>.</summary>
    public string paxAccount = "";
}
