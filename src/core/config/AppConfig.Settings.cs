using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Core;

// What the publisher sets: addresses that can be changed from afar, and names.
public static partial class AppConfig
{
    private const VornAppBrand CurrentBrand = VornAppBrand.KELVOBRIMO;

    private static readonly AnalyticsKey SupportEmailKey = new VnkAnalyticsKey("apc", "supportEmail").SetStore();
    private static readonly AnalyticsKey HomeUrlKey = new VnkAnalyticsKey("apc", "homeUrl").SetStore();
    private static readonly AnalyticsKey PrivacyPolicyUrkKey = new VnkAnalyticsKey("apc", "PrivacyPolicyUrl").SetStore();

    private static DeploymentSettings Deployment => DataAsset.LoadOrNew<DeploymentSettings>("Settings/Deployment");

    /// <summary>One plain address: it becomes part of links.</summary>
    public static string SupportEmail =>
        RemoteConfig.GetString(SupportEmailKey) is { Length: > 0 } remote && remote.All(c => char.IsAsciiLetterOrDigit(c) || "@.-_+".Contains(c)) ? remote : Deployment.supportEmail;
    public static string HomeUrl => RemoteConfig.GetString(HomeUrlKey).Or(Deployment.homeUrl);
    public static string PrivacyPolicyUrl => RemoteConfig.GetString(PrivacyPolicyUrkKey).Or(Deployment.privacyPolicyUrl);

    /// <summary>Reversed domain in front of the maker's app identifiers.</summary>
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
}
