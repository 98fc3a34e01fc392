using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Core;

// This part has the publisher's settings: names, and addresses that can be changed remotely.
public static partial class AppConfig
{
    /// <summary>The names of the remote values.</summary>
    public const string SupportEmailKey = "supportEmail", HomeUrlKey = "homeUrl", PrivacyPolicyUrkKey = "PrivacyPolicyUrl";

    private const VornAppBrand CurrentBrand = VornAppBrand.KELVOBRIMO;

    static AppConfig() => Statics.OnReset(() => RemoteText = null);

    /// <summary>Returns the remote value for a name. The function is null until the remote values are set up.</summary>
    public static Func<string, string>? RemoteText { get; set; }

    private static DeploymentSettings Deployment => DataAsset.LoadOrNew<DeploymentSettings>("Settings/Deployment");

    /// <summary>The remote value is used only if it is one plain address, because the address becomes part of links.</summary>
    public static string SupportEmail
    {
        get
        {
            var remote = Remote(SupportEmailKey);
            var isAddress = remote.Length > 0 && remote.All(IsAddressCharacter);
            return isAddress ? remote : Deployment.supportEmail;
        }
    }

    public static bool SimulatedAds => Deployment.simulatedAds;

    /// <summary>The web site of the store that sells the game, or an empty text when no store sells it.</summary>
    public static string StoreUrl => Deployment.storeUrl;
    public static string HomeUrl => Remote(HomeUrlKey).Or(Deployment.homeUrl);
    public static string PrivacyPolicyUrl => Remote(PrivacyPolicyUrkKey).Or(Deployment.privacyPolicyUrl);

    /// <summary>The reversed domain that stands in front of the maker's app identifiers.</summary>
    public static string DefaultBundleIdPrefix => Deployment.bundleIdPrefix;

    public static ObjectStoreSettings ObjectStore => Deployment.objectStore;

    public static string? GetCompanyName() => GetCompanyName(CurrentBrand);

    public static string? GetCompanyName(VornAppBrand brand) => brand switch
    {
        VornAppBrand.VORN or VornAppBrand.PAX or VornAppBrand.PAXBRIMO => Deployment.companies.vorn,
        VornAppBrand.KELVO or VornAppBrand.PLUMKINS => Deployment.companies.kelvo,
        VornAppBrand.KELVOBRIMO => Deployment.companies.kelvoBrimo,
        VornAppBrand.PAXTULOVA => Deployment.companies.paxTulova,
        VornAppBrand.ORVANE => Deployment.companies.orvane,
        _ => null,
    };

    private static string Remote(string name) => RemoteText?.Invoke(name) ?? "";
    private static bool IsAddressCharacter(char c) => char.IsAsciiLetterOrDigit(c) || "@.-_+".Contains(c);
}
