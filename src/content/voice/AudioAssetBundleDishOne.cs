using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Content;

/// <summary>Holds the voice bundle of the current language. The bundle is downloaded if the game does not ship it.</summary>
public static class AudioAssetBundleDishOne
{
    private const string Tag = "<color=red>QX_Bundle: </color>: ";

    private static readonly ILog log = LogFactory.Create(typeof(AudioAssetBundleDishOne));
    private static bool loadedFromStreamingAssets;

    static AudioAssetBundleDishOne() => Statics.OnReset(() =>
    {
        AudioBundle = null;
        loadedFromStreamingAssets = false;
    });

    public static Bundle? AudioBundle { get; set; }

    /// <summary>The name of the language's bundle.</summary>
    public static string CurrentLang => GameLanguage.Name.ToLowerInvariant();

    /// <summary>Makes the bundle follow the language from now on.</summary>
    public static void Initialize()
    {
        log.Debug(Tag + " !!!!!!!! InitAudioBundle ");
        AppState.instance.AppLanguageChanged -= ChangeLanguage;
        AppState.instance.AppLanguageChanged += ChangeLanguage;
        LoadAssetBundle();
    }

    public static void ChangeLanguage(LanguageChangedEventArgs change)
    {
        log.Debug("{0} -------- ChangeLanguage {1}", Tag, change.CurrentLanguage);
        LoadAssetBundle();
    }

    public static void LoadAssetBundle()
    {
        log.Debug($"{Tag}LoadAssetBundle {CurrentLang}");
        // Only a shipped bundle is unloaded. A downloaded bundle stays loaded, because AudioLoader may hand out the same bundle again.
        if (loadedFromStreamingAssets && AudioBundle) AudioBundle.Unload(withAssets: false);
        AudioBundle = ShippedBundles.Open(CurrentLang);
        loadedFromStreamingAssets = AudioBundle != null;
        if (loadedFromStreamingAssets) return;
        log.Debug(Tag + " LOAD FROM SERVER ");
        DownloadAudioAssetBundle.Download(CurrentLang, OnLoadComplete);
    }

    /// <summary>Ignores the bundle when the language has changed during the download.</summary>
    public static void OnLoadComplete(DownloadingProgress progress)
    {
        log.Debug($"{Tag}OnLoadComplete {progress.name}");
        if (!progress.result) log.Debug("{0}{1} res == null", Tag, progress.responseCode);
        if (!progress.result || progress.name != CurrentLang) return;
        AudioBundle = progress.result;
        log.Debug("{0}Bundl download downloadingProgress.isLoadedFromCache: {1}", Tag, progress.isLoadedFromCache);
    }
}

public static class DownloadAudioAssetBundle
{
    private const int Attempts = 120;
    private const float SecondsBetweenAttempts = 5;

    /// <summary>
    /// Finds a clip in the resources, else in the current language's bundle. The tag and the asset's name are joined to one path, so either
    /// of them may be empty.
    /// </summary>
    public static AudioClip? LoadAssetFromBundle(string tag, string assetName) =>
        Assets.Load<AudioClip>($"Sounds/{tag}{assetName}") ?? AudioAssetBundleDishOne.AudioBundle.FirstClip($"{tag}{assetName}.wav");

    public static AudioClip? LoadAsset(string tag, string assetName) => LoadAssetFromBundle(tag, assetName);

    /// <summary>
    /// Calls <paramref name="ended"/> after the download, or at once when the bundle is already there. Returns false when the store has no
    /// such bundle for this app.
    /// </summary>
    public static bool Download(string bundleName, OnComplitedContainer ended)
    {
        if (AudioLoader.GetAssetBundle(bundleName, Attempts, SecondsBetweenAttempts) is not { } progress) return false;
        if (progress.isDone) ended(progress);
        else progress.OnComplited += ended;
        return true;
    }
}
