using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Loads the voice bundle of the language, from the store if necessary, and puts the bundle into the global variable for voices. The action
/// finishes at once, while the bundle is still loading. The first loading time of each language goes to analytics.
/// </summary>
public class JD2_Omnix_LoadSoundBandle : MachineAction
{
    private static readonly int[] BucketEnds = [1, 2, 3, 5, 8, 10, 15, 20, 30];
    protected static readonly ILog log = LogFactory.CreateFor<JD2_Omnix_LoadSoundBandle>();

    /// <summary>This variable has no effect. The bundle always goes into the global variable.</summary>
    public Var<EngineObject?> bandle = new();

    protected virtual string LanguageCode => Localization.CurrentCode;

    public override void Enter()
    {
        Publish(null);
        Load();
        Finish();
    }

    /// <summary>Returns the analytics label of a loading time. For example, 4 seconds give "3&lt;&lt;5".</summary>
    public static string LoadTime(double seconds) => Array.FindIndex(BucketEnds, end => seconds < end) switch
    {
        < 0 => "30>>",
        0 => "0<<1",
        var i => $"{BucketEnds[i - 1]}<<{BucketEnds[i]}",
    };

    protected virtual void Load() => Download(AudioAssetBundleDishOne.CurrentLang);

    protected static void Publish(Bundle? bundle) => Globals.Set(WJExtensions.VoiceBundleGlobal, bundle);

    /// <summary>Returns false when the store has no bundle of this name.</summary>
    protected bool Download(string bundleName)
    {
        // The time is counted from the previous frame. Otherwise, a bundle that is already on the device would load in 0 seconds, and a
        // loading time of 0 is not reported.
        var begun = Time.Now - Time.Delta;
        return DownloadAudioAssetBundle.Download(bundleName, progress => OnLoadComplete(progress, Math.Round(Time.Now - begun, 2)));
    }

    private void OnLoadComplete(DownloadingProgress progress, double loadTime)
    {
        // The language may have changed while the download ran.
        if (!progress.name.Equals(GameLanguage.Name, StringComparison.OrdinalIgnoreCase)) return;
        if (!progress.result) log.Debug(progress.responseCode);
        // While the game time stands still, no loading time can be measured.
        else if (loadTime > 0) Report(loadTime);
        Publish(progress.result);
    }

    private void Report(double loadTime)
    {
        log.Debug($"loadTime: {loadTime}");
        var key = $"{LanguageCode}_audioLoaded";
        if (PlayerPrefs.HasKey(key)) return;
        PlayerPrefs.SetString(key, "load");
        AnalyticsService.TrackEvent("AudioBundlesLoadStatus", "AudioBundleLoadingTime", LoadTime(loadTime));
    }
}

/// <summary>Loads the voice bundle in games that ship Russian as a bundle and English in their resources.</summary>
public sealed class JD1_Omnix_LoadSoundBandle : JD2_Omnix_LoadSoundBandle
{
    protected override string LanguageCode => AudioAssetBundleDishOne.CurrentLang;

    protected override void Load()
    {
        if (LanguageCode.Contains("ru")) Publish(ShippedBundles.Get(LanguageCode));
        else if (!LanguageCode.Contains("en")) Download(LanguageCode);
    }
}

/// <summary>Loads the voice bundle from stores in which bundles are called like "enUS", with capital letters.</summary>
public sealed class JD3_Omnix_LoadSoundBandle : JD2_Omnix_LoadSoundBandle
{
    protected override void Load()
    {
        // Only the Malay bundle has a name in lower case.
        var name = GameLanguage.Name == "msMY" ? "msmy" : GameLanguage.Name;
        var isInStore = Download(name);
        log.Debug($"ASSETBUNDLE TRY TO LOAD NAME: {name}");
        if (!isInStore) base.Load();
    }
}

/// <summary>Starts the download of a bundle that is needed later. The action does not wait for the download.</summary>
public sealed class QJ_LoadAudioBundles : MachineAction
{
    private static readonly ILog log = LogFactory.CreateFor<QJ_LoadAudioBundles>();

    public Var<string> lang = "";

    public override void Enter()
    {
        DownloadAudioAssetBundle.Download(lang.Value, progress => log.Debug(progress.result ? "Bundle loaded!" : progress.responseCode));
        Finish();
    }
}
