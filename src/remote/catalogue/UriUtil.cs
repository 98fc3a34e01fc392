using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>Links to apps in the store. Whoever opens one has passed the parental gate.</summary>
public static partial class UriUtil
{
    public static string GetAppStoreUriWithoutRef(string appId) => "market://details?id=" + appId;

    /// <summary>The referrer is escaped twice, as its receivers expect it. The app and the brand make no difference to it.</summary>
    public static string GetCampaignLinkSuffix(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN) =>
        "&referrer=utm_source%3D"
            + Uri.EscapeDataString($"{source}%26utm_medium%3DAPP%26utm_campaign%3D{AppSettings.instance.appInfo.appTag}");

    public static string GetAppStoreUri(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN) =>
        GetAppStoreUriWithoutRef(appId) + GetCampaignLinkSuffix(appId, source, brand);

    /// <summary>The app's page on the store's web site.</summary>
    public static string GetStorePage(string appId) => $"{AppConfig.StoreUrl.TrimEnd('/')}/store/apps/details?id={appId}";

    /// <summary>
    /// Opens the store's web site, since nothing on a desktop takes a "market:" link. App names also come from downloaded catalogues, so
    /// only valid package names are opened.
    /// </summary>
    public static bool GetAppInStore(string appId, VornAppReferalsSource source, VornAppBrand brand = VornAppBrand.VORN)
    {
        if (AppConfig.StoreUrl == "" || !PackageName().IsMatch(appId ?? "")) return false;
        return Device.OpenLink(GetStorePage(appId!) + GetCampaignLinkSuffix(appId!, source, brand));
    }

    /// <summary>The device knows an installed app under this address.</summary>
    public static string GetAppLocalUri(string appId) => appId;

    public static void OpenUri(string? uri)
    {
        if (!string.IsNullOrEmpty(uri)) Device.OpenLink(uri);
    }

    /// <summary>Counts the openings in the stored settings.</summary>
    public static void OpenUriWithAudit(string key, string uri)
    {
        Settings.SetInt(key, Settings.GetInt(key) + 1);
        Settings.Save();
        Device.OpenLink(uri);
    }

    [GeneratedRegex(@"^[A-Za-z0-9_.]+\z")]
    private static partial Regex PackageName();
}
