/*
 * Lets a graph start a voice download and take clips from the bundle that a global holds. Neither
 * action waits, so a clip asked for before that global is filled is simply not fetched.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Fetches a clip of the current language from the downloaded voice bundle.</summary>
public sealed class Omnix_GetSoundFromBandle : InstantAction
{
    public Var<string> soundName = "";
    public Var<AudioClip?> clip = new();

    protected override void Work()
    {
        if (Globals.Find(WJExtensions.VoiceBundleGlobal)?.Boxed is not Bundle bundle) return;
        // With the code "en", the name "Bee" gives assets/resources/sounds/en/bee.wav. If no clip
        // is found there, the variable keeps its earlier value.
        var path = $"assets/resources/sounds/{Localization.CurrentCode}/{soundName.Value.ToLowerInvariant()}.wav";
        if (bundle.AssetNames.Length == 0) Log.Error("Bandle is empty");
        else if (bundle.Load<AudioClip>(path) is not { } found) Log.Info("No clip: " + path);
        else
        {
            Log.Info("Try to play: " + path);
            clip.Value = found;
        }
    }
}

/// <summary>Starts the download of a language's sounds and does not wait for it.</summary>
public sealed class QJ_LoadAudioBundles : InstantAction
{
    public Var<string> lang = "";

    protected override void Work()
    {
        if (AudioLoader.GetAssetBundle(lang.Value, attempts: 120, attemptsDelay: 5) is not { } download) return;
        // A download that is already finished is reported at once; otherwise Tell runs on the
        // completion event.
        if (download.isDone) Tell(download);
        else download.OnComplited += Tell;
    }

    private static void Tell(DownloadingProgress download) =>
        EngineConsole.Log(download.result ? "Bundle loaded!" : download.responseCode.ToString());
}
