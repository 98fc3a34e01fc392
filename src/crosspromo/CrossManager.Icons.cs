using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CrossPromo;

// A screen first loads the icons of a language, then counts them, and then requests copies by index.
public sealed partial class CrossManager
{
    private readonly Dictionary<VornAppUILang, int> numberOfPromosToPlaceForLang = [];
    private readonly Dictionary<VornAppUILang, List<PromoIconOriginal>> loadedIcons = [];
    private readonly HashSet<OpenUIViewPromo> iconSubscriptions = [];
    private List<PromoIconOriginal>? iconOriginals;
    private CrossLoader? crossLoaderContainer;
    private Routine? languageWait;

    static CrossManager() => Statics.OnReset(() =>
    {
        IconClicked = null;
        BannerOpened = null;
        BannerClosed = null;
    });

    public static event Action<object, PromoItemEventArgs>? IconClicked, BannerOpened, BannerClosed;

    public CrossLoader CrossLoader => crossLoaderContainer ??=
        SceneObject.AddComponent<CrossLoader>(loader => loader.DownloadedIconEvent += AddIconToRegistry);

    private IEnumerable<PromoIconOriginal> AllIcons => loadedIcons.Values.SelectMany(icons => icons).Where(icon => icon);

    /// <summary>The number for <c>VornAppUILang.none</c> is used for all languages that have no number of their own.</summary>
    public void SetNumberOfPromosForLanguage(VornAppUILang language, int count)
    {
        numberOfPromosToPlaceForLang[language] = count;
        log.Info("set number of promos to place for ", language, " lang: ", count);
    }

    public void LoadPromoForCurrentLanguage() => LoadPromoForLanguage(CurrentLanguage);

    /// <summary>Starts loading the icons of a language. Further calls for the same language do nothing.</summary>
    public void LoadPromoForLanguage(VornAppUILang language)
    {
        CheckIconsList();
        if (CrossLoader.HasBegun(language)) return;
        var usual = numberOfPromosToPlaceForLang.GetValueOrDefault(VornAppUILang.none);
        var places = numberOfPromosToPlaceForLang.GetValueOrDefault(language, usual);
        if (places <= 0)
        {
            log.Error("can not load promo for ", language, " language - number of places is not specified!");
            return;
        }
        log.Info("start loading promo for ", language, " language (", places, " place(s)).");
        CrossLoader.RunDownloader(language, places);
    }

    public int CountIconsForCurrentLanguage()
    {
        iconOriginals = CurrentOriginals();
        // This method may be called in every frame, so the text is put together only if it will be written.
        if (LogSettings.processing.enabled)
            log.Info(iconOriginals.Count, " icon(s) for ", CurrentLanguage, " language are available.",
                Listed(iconOriginals.Select(i => i.appTag)));
        return iconOriginals.Count;
    }

    /// <summary>
    /// The index refers to the icons that <see cref="CountIconsForCurrentLanguage"/> counted last. The result is null when that icon is not
    /// available.
    /// </summary>
    public PromoIconCopy? GetIconCopyByIndex(int index)
    {
        var request = "request icon #" + index;
        if (!WasCounted(index, request)) return null;
        var copy = RequestIconCopy(iconOriginals![index]);
        if (copy == null) log.Warning(request, ": icon is unavailable.");
        else log.Info(request, ": successful delivery! App = ", copy.appTag, ".");
        return copy;
    }

    public List<PromoIconCopy> GetIconCopiesForCurrentLanguage()
    {
        List<PromoIconCopy> copies = [.. CurrentOriginals().Select(RequestIconCopy).OfType<PromoIconCopy>()];
        log.Info("returning ", copies.Count, " icon(s) for ", CurrentLanguage, " language.", Listed(copies.Select(copy => copy.appTag)));
        return copies;
    }

    /// <summary>When enabled, the same icon may be shown in several places.</summary>
    public void EnableMultipleIconCopies(bool enable) => PromoIconOriginal.enableMultipleCopies = enable;

    public void RemoveAllActiveIcons()
    {
        log.Info("removing all active icons by request");
        foreach (var icon in AllIcons) icon.RemoveAllCopies();
    }

    /// <summary>
    /// Icons of the new language are loaded after a delay, so that nothing is downloaded while a user tries out languages.
    /// </summary>
    public void ChangedLanguage()
    {
        log.Info("language change (to ", AppState.instance.currentLangStr, ") registered. Waiting ", loadNewLangDelay,
            " to load promo for new language.");
        foreach (var icon in AllIcons)
        {
            if (icon.language == CurrentLanguage) icon.MarkAsUsed();
            else icon.MarkAsUnused();
        }
        StopRoutine(languageWait);
        languageWait = StartRoutine(LoadAfterDelay());
    }

    public void RefreshActivePromoBanner() => Search.First<PromoBannerCopy>()?.Refresh();

    internal static string Listed(IEnumerable<string> tags)
    {
        var lines = string.Concat(tags.Select(tag => "\n     * " + tag));
        return lines == "" ? "" : " Here is the list of available apps: " + lines;
    }

    private bool WasCounted(int index, string request)
    {
        if (index < 0)
        {
            log.Error(request, ": wrong index!");
            return false;
        }
        if (iconOriginals == null)
        {
            log.Info(request, ": no icons available!");
            return false;
        }
        if (index < iconOriginals.Count) return true;
        log.Warning(request, ": can't get it, because there are ", iconOriginals.Count, " icons available.");
        return false;
    }

    private IEnumerator LoadAfterDelay()
    {
        yield return Wait.Seconds(loadNewLangDelay);
        LoadPromoForCurrentLanguage();
    }

    private void AddIconToRegistry(PromoIconOriginal icon)
    {
        if (!loadedIcons.TryAdd(icon.language, [icon])) loadedIcons[icon.language].Add(icon);
    }

    /// <summary>
    /// Unloads the icons that the catalogue no longer lists. A language whose last icon has gone is forgotten, so that it can be loaded
    /// again.
    /// </summary>
    private void CheckIconsList()
    {
        foreach (var (language, icons) in loadedIcons)
        {
            // All icons of this language have gone, but another one was still being loaded then, and may yet arrive.
            if (icons.Count == 0) continue;
            var apps = Catalogue.GetPromoAppList(language);
            foreach (var icon in icons)
                if (icon && PlaceOf(icon, apps) < 0) icon.Unload();
            // An unloaded icon is destroyed only at the end of the frame. Until then, IsMarked tells that it will be.
            icons.RemoveAll(static icon => icon.IsMarked);
            if (icons.Count > 0 || CrossLoader.IsLoaderRunning(language)) continue;
            // A dictionary allows removals while it is enumerated.
            loadedIcons.Remove(language);
            CrossLoader.ClearLangData(language);
        }
    }

    private List<PromoIconOriginal> CurrentOriginals()
    {
        if (loadedIcons.Count == 0) return [];
        var icons = GetOriginalIconsForLanguage(CurrentLanguage);
        // Reading uiContainer creates the container for banners. The container needs a frame to fit the screen, so it is created early.
        if (icons.Count > 0) _ = AppState.instance.uiContainer;
        return icons;
    }

    /// <summary>Gives the icons that are ready, in the catalogue's order.</summary>
    private List<PromoIconOriginal> GetOriginalIconsForLanguage(VornAppUILang language)
    {
        CheckIconsList();
        if (loadedIcons.GetValueOrDefault(language) is not { Count: > 0 } icons) return [];
        var apps = Catalogue.GetPromoAppList(language);
        return [.. icons.Where(icon => icon.IsReady).OrderBy(icon => PlaceOf(icon, apps))];
    }

    private static int PlaceOf(PromoIconOriginal icon, List<AppBundleInfo> apps) => apps.FindIndex(app => app.AppTag == icon.appTag);

    private PromoIconCopy? RequestIconCopy(PromoIconOriginal original)
    {
        if (!original || original.RequestCopy() is not { } copy) return null;
        if (copy.GetComponentInChildren<OpenUIViewPromo>() is { } button) ListenTo(button);
        return copy;
    }

    private void ListenTo(OpenUIViewPromo button)
    {
        if (!iconSubscriptions.Add(button)) return;
        button.Clicked += (_, item) => IconClicked.Raise(this, item);
        button.BannerOpened += (_, item) => BannerOpened.Raise(this, item);
        button.BannerClosed += (_, item) => BannerClosed.Raise(this, item);
        button.Destroyed += (_, _) => iconSubscriptions.Remove(button);
    }
}
