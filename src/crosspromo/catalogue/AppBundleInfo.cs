using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>One promoted app in the catalogue, with the codes and languages of its icon bundle and its banner bundle.</summary>
public sealed partial class AppBundleInfo
{
    [Authored] private string? _appTag = "", _icoBundleCode = "", _bannerBundleCode = "";

    /// <summary>The numbers of the languages. A newer catalogue may contain languages that this build does not know.</summary>
    [Authored] private int[]? _languages = [];

    private bool? isValid;

    public string AppTag => _appTag ?? "";
    public bool ItemIsValid => isValid ??= VerifyInputData();

    /// <summary>The device is asked anew each time, because the app can be installed while the game runs.</summary>
    public bool IsInstalled => AppsIdentifiersContoller.instance.IsInstalled(AppTag, forceCheck: true);
    public bool IsAvailableInCurrentCountry => AppsCountriesController.instance.IsAvailableInCountry(AppTag, CountryAnalyzer.UserCountry);

    internal static string StoreName => AnalyticsKey.AutoDetectStore(VornAppStore.std).ToString();

    public bool IsLanguageAvailable(VornAppUILang language) => _languages?.Contains((int)language) == true;

    public string GetIconAssetBundleName(VornAppUILang language) =>
        GetAssetBundleName(CrossConstants.DefaultIcoBundleName, _icoBundleCode, language);

    public string GetBannerAssetBundleName(VornAppUILang language) =>
        GetAssetBundleName(CrossConstants.DefaultBannerBundleName, _bannerBundleCode, language);

    public string GetAssetBundleName(string type, string? code, VornAppUILang language) =>
        $"{StoreName}-{CrossConstants.DefaultTemplateBundleName}-{AppTag}-{type}-{code}-{language}".ToLowerInvariant();

    public bool VerifyInputData()
    {
        if (FindFault() is not { } fault) return true;
        CrossPromoStateController.Log.Error(fault, ": _appTag = ", AppTag);
        return false;
    }

    /// <summary>Tags and codes come from a server and become parts of paths, so only simple words are allowed.</summary>
    internal static bool IsSafeWord(string? word) => word != null && SafeWord().IsMatch(word);

    private string? FindFault()
    {
        if (!IsSafeWord(_appTag) || !IsSafeWord(_icoBundleCode) || !IsSafeWord(_bannerBundleCode) || _languages is not { Length: > 0 })
            return "Check '_bundles' list in config file - this entry is unusable";
        if (!AppsIdentifiersContoller.instance.TryGetAppInfoByTag(_appTag, out var app))
            return "appsidentifiersstate config does not contain this entry";
        var own = AppSettings.instance.appInfo.appTag;
        if (app.Aliases.Contains(own) || app.CurrentTag == own) return "Remove your app's entry from '_bundles' list in config file";
        if (!app.HasCurrentPlatformEntry)
            return "Remove this app's entry from '_bundles' list in config file - it does not support current platform";
        // Only the icon has to be supported. If the banner is not supported, the default banner is shown.
        return PromoBundleRevisions.IsRevisionSupported(StringUtils.GetBundleRevisionFromBundleCode(_icoBundleCode))
            ? null
            : "Icon bundle revision is not supported by this version of app";
    }

    [GeneratedRegex(@"^[A-Za-z0-9_][A-Za-z0-9._-]{0,63}\z")]
    private static partial Regex SafeWord();
}
