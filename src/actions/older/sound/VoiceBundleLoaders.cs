using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Finds or downloads the language's voice bundle and puts it into its global. It finishes at once; the first download of each
/// language reports how long it took.
/// </summary>
public class JD2_Omnix_LoadSoundBandle : MachineAction
{
    private static readonly int[] BucketEnds = [1, 2, 3, 5, 8, 10, 15, 20, 30];
    protected static readonly ILog log = LogFactory.CreateFor<JD2_Omnix_LoadSoundBandle>();

    /// <summary>Has no effect: the bundle goes into its global.</summary>
    public Var<EngineObject?> bandle = new();

    protected virtual string ReportedLanguage => Localization.CurrentCode;

    public override void Enter()
    {
        Publish(null);
        Load();
        Finish();
    }

    /// <summary>The range that the seconds lie in, as analytics name it.</summary>
    public static string LoadTime(double seconds) => Array.FindIndex(BucketEnds, end => seconds < end) switch
    {
        < 0 => "30>>",
        0 => "0<<1",
        var i => $"{BucketEnds[i - 1]}<<{BucketEnds[i]}",
    };

    protected virtual void Load() => Download(AudioAssetBundleDishOne.CurrentLang);

    protected static void Publish(Bundle? bundle) => Globals.Set(WJExtensions.VoiceBundleGlobal, bundle);

    /// <summary>The result is false when the store has no such bundle.</summary>
    protected bool Download(string bundleName)
    {
        // A bundle that is at hand counts as loaded in one frame, so that its time is reported too.
        var begun = Time.Now - Time.Delta;
        return DownloadAudioAssetBundle.Download(bundleName, progress => OnLoadComplete(progress, Math.Round(Time.Now - begun, 2)));
    }

    private void OnLoadComplete(DownloadingProgress progress, double loadTime)
    {
        // The language may have changed while the download ran.
        if (!progress.name.Equals(GameLanguage.Name, StringComparison.OrdinalIgnoreCase)) return;
        if (!progress.result) log.Debug(progress.responseCode);
        // The time of one very short frame rounds to 0, and is left for a later load to report.
        else if (loadTime > 0) Report(loadTime);
        Publish(progress.result);
    }

    private void Report(double loadTime)
    {
        log.Debug($"loadTime: {loadTime}");
        var key = $"{ReportedLanguage}_audioLoaded";
        if (PlayerPrefs.HasKey(key)) return;
        PlayerPrefs.SetString(key, "load");
        AnalyticsService.TrackEvent("AudioBundlesLoadStatus", "AudioBundleLoadingTime", LoadTime(loadTime));
    }
}

/// <summary>Does the same for games that ship Russian as a bundle and English in their resources.</summary>
public sealed class JD1_Omnix_LoadSoundBandle : JD2_Omnix_LoadSoundBandle
{
    protected override string ReportedLanguage => Localization.CurrentCode.Replace("-", "").ToLowerInvariant();

    protected override void Load()
    {
        if (ReportedLanguage.Contains("ru")) Publish(ShippedBundles.Get(ReportedLanguage));
        else if (!ReportedLanguage.Contains("en")) Download(ReportedLanguage);
    }
}

/// <summary>Does the same for stores that keep the capitals of a language's name.</summary>
public sealed class JD3_Omnix_LoadSoundBandle : JD2_Omnix_LoadSoundBandle
{
    protected override void Load()
    {
        // Malay alone is stored in lower case.
        var name = GameLanguage.Name == "msMY" ? "msmy" : GameLanguage.Name;
        var isInStore = Download(name);
        log.Debug($"ASSETBUNDLE TRY TO LOAD NAME: {name}");
        if (!isInStore) base.Load();
    }
}

/// <summary>Downloads a bundle ahead of its use, and finishes at once.</summary>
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
