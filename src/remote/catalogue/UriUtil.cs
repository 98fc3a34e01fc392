using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>Links to apps in the store. These methods do not show the parental gate, so their callers must do it.</summary>
public static partial class UriUtil
{
    public static string GetAppStoreUriWithoutRef(string appId) => "market://details?id=" + appId;

    /// <summary>
    /// The text below already contains "%26", and the escaping turns it into "%2526". The services that read the referrer expect this. The
    /// parameters appId and brand make no difference.
    /// </summary>
    public static string GetCampaignLinkSuffix(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN) =>
        "&referrer=utm_source%3D"
            + Uri.EscapeDataString($"{source}%26utm_medium%3DAPP%26utm_campaign%3D{AppSettings.instance.appInfo.appTag}");

    public static string GetAppStoreUri(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN) =>
        GetAppStoreUriWithoutRef(appId) + GetCampaignLinkSuffix(appId, source, brand);

    /// <summary>The app's page on the store's web site.</summary>
    public static string GetStorePage(string appId) => $"{AppConfig.StoreUrl.TrimEnd('/')}/store/apps/details?id={appId}";

    /// <summary>
    /// Opens the app's page on the store's web site, since a desktop cannot open a "market:" link. The appId may come from a downloaded
    /// catalogue, so only valid package names are accepted.
    /// </summary>
    public static bool GetAppInStore(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN)
    {
        if (AppConfig.StoreUrl == "" || !PackageName().IsMatch(appId ?? "")) return false;
        return Device.OpenLink(GetStorePage(appId!) + GetCampaignLinkSuffix(appId!, source, brand));
    }

    /// <summary>On a desktop, the address of an installed app is simply the app's id.</summary>
    public static string GetAppLocalUri(string appId) => appId;

    public static void OpenUri(string? uri)
    {
        if (!string.IsNullOrEmpty(uri)) Device.OpenLink(uri);
    }

    /// <summary>Opens the link, and counts in the stored settings under this key how often the link was opened.</summary>
    public static void OpenUriWithAudit(string key, string uri)
    {
        Settings.SetInt(key, Settings.GetInt(key) + 1);
        Settings.Save();
        Device.OpenLink(uri);
    }

    [GeneratedRegex(@"^[A-Za-z0-9_.]+\z")]
    private static partial Regex PackageName();
}
