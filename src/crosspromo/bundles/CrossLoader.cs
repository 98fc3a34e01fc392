using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// Loads the icons of a language one after the other, in the catalogue's order, until all places are filled. After an icon, the banner of
/// the same app is loaded.
/// </summary>
public sealed class CrossLoader : Script
{
    private static readonly PromoLogger log = new("CrossLoader", () => CrossManager.LogSettings.processing);

    private readonly Dictionary<VornAppUILang, Progress> languages = [];

    public delegate void IconDownloadEventHandler(PromoIconOriginal icon);

    public event IconDownloadEventHandler? DownloadedIconEvent;

    private static CrossBundleManager Bundles => CrossManager.instance.BundleManager;

    public void RunDownloader(VornAppUILang language, int numberOfPlaces)
    {
        if (numberOfPlaces > 0 && languages.TryAdd(language, new())) StartRoutine(LoadAllPromosConsequentially(language, numberOfPlaces));
    }

    /// <summary>Also true after all icons of the language were loaded, until ClearLangData is called.</summary>
    public bool HasBegun(VornAppUILang language) => languages.ContainsKey(language);

    public bool IsLoaderRunning(VornAppUILang language) => languages.GetValueOrDefault(language) is { InFlight: not null };

    public void ClearLangData(VornAppUILang language) => languages.Remove(language);

    public void LoadBanner(VornAppUILang language, string appTag)
    {
        var name = CrossPromoStateController.instance.GetBannerBundleName(appTag, language);
        // The catalogue leaves out apps whose icon has an unsupported revision, but it does not check the banners.
        if (PromoBundleRevisions.IsRevisionSupported(StringUtils.GetBundleRevisionFromBundleName(name)))
            Bundles.GetTemplateAsync(name, OnBannerSuccessfulDownload, failure: null);
    }

    private IEnumerator LoadAllPromosConsequentially(VornAppUILang language, int numberOfPlaces)
    {
        var progress = languages[language];
        while (!CrossManager.instance.Initialized) yield return null;
        var apps = CrossPromoStateController.instance.GetPromoAppList(language);
        log.Info("building loading sequence for ", language, " language.", CrossManager.Listed(apps.Select(app => app.AppTag)));
        foreach (var app in apps)
        {
            yield return Wait.While(() => progress.InFlight != null && !IsForgotten());
            if (IsForgotten() || progress.Places.Count >= numberOfPlaces) yield break;
            progress.InFlight = app.GetIconAssetBundleName(language);
            Bundles.GetTemplateAsync(progress.InFlight, OnIconSuccessfulDownload, OnIconFailedDownload);
        }

        // ClearLangData removes the progress. RunDownloader may then have begun anew, with another progress.
        bool IsForgotten() => languages.GetValueOrDefault(language) != progress;
    }

    private void OnIconSuccessfulDownload(PromoTemplateLoadEventArgs loaded)
    {
        var tag = StringUtils.GetAppTag(loaded.bundleName);
        var language = StringUtils.GetLangFromBundleName(loaded.bundleName);
        var name = StringUtils.GetIconObjName(tag, language);
        // An icon that is requested again while its download is being repeated arrives twice. It must not be shown twice.
        if (Transform.Find(name) != null)
        {
            Destroy(loaded.template);
            Answered(loaded.bundleName, takesPlace: true);
            return;
        }
        var icon = PutInHolder(loaded.template!, name).AddComponent<PromoIconOriginal>();
        icon.Init(tag, language, StringUtils.GetBundleRevisionFromBundleName(loaded.bundleName));
        Listeners.Each(DownloadedIconEvent, static (listener, arrived) => listener(arrived), icon);
        Answered(loaded.bundleName, takesPlace: true);
        LoadBanner(language, tag);
    }

    private void OnIconFailedDownload(PromoTemplateLoadEventArgs failed)
    {
        // If completed is false, the download is being repeated. The icon then takes its place now, although it may arrive much later.
        var isBeingRepeated = !failed.completed;
        Answered(failed.bundleName, takesPlace: isBeingRepeated);
    }

    private void OnBannerSuccessfulDownload(PromoTemplateLoadEventArgs loaded)
    {
        var tag = StringUtils.GetAppTag(loaded.bundleName);
        var name = StringUtils.GetBannerObjName(tag, StringUtils.GetLangFromBundleName(loaded.bundleName));
        var banner = PutInHolder(loaded.template!, name).AddComponent<PromoBannerOriginal>();
        banner.appTag = tag;
        banner.bundleRevision = StringUtils.GetBundleRevisionFromBundleName(loaded.bundleName);
    }

    private void Answered(string bundleName, bool takesPlace)
    {
        if (!languages.TryGetValue(StringUtils.GetLangFromBundleName(bundleName), out var progress)) return;
        // An icon whose download was repeated can arrive while another icon is in flight.
        if (progress.InFlight == bundleName) progress.InFlight = null;
        if (takesPlace) progress.Places.Add(bundleName);
    }

    /// <summary>
    /// Puts the template into a new holder and returns the holder. The callers add a component to the holder, and this component expects
    /// the template as a child.
    /// </summary>
    private SceneObject PutInHolder(SceneObject template, string name)
    {
        template.Name = name;
        var holder = new SceneObject(name);
        CrossUtils.SetParent(holder.Transform, Transform, resetToParent: true);
        CrossUtils.SetParent(template.Transform, holder.Transform, resetToParent: true);
        return holder;
    }

    private sealed class Progress
    {
        /// <summary>The bundle of the icon that is being loaded.</summary>
        public string? InFlight;

        /// <summary>
        /// The bundles of the icons that have a place. A bundle may be added twice, while its download is repeated and when it arrives, but
        /// it takes only one place.
        /// </summary>
        public readonly HashSet<string> Places = [];
    }
}
