using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>This part finds clips in bundles. For a missing bundle or clip the result is null.</summary>
public static partial class WJExtensions
{
    /// <summary>The global that holds the voice bundle.</summary>
    public const string VoiceBundleGlobal = "Omnix/AssetBandleSound";

    private static readonly ILog log = LogFactory.Create(typeof(WJExtensions));

    private static Bundle? VoiceBundle => Globals.Find(VoiceBundleGlobal)?.Boxed as Bundle;

    /// <summary>The first clip of the voice bundle whose file name, without its extension, ends with the given name.</summary>
    public static AudioClip? GetSoundFromAssetBundle(string clipName) => Filled(VoiceBundle).FirstClip($"{clipName}.");

    /// <summary>The clip of the voice bundle at exactly that path.</summary>
    public static AudioClip? GetSoundFromAssetBundleServer(string? clipName)
    {
        if (string.IsNullOrEmpty(clipName))
        {
            log.Error("No file name");
            return null;
        }
        if (Filled(VoiceBundle) is not { } bundle) return null;
        // The folder of the Malay voice has no hyphen in its name.
        var stem = "assets/sounds/" + clipName.ToLowerInvariant().Replace("ms-my", "msmy");
        var path = bundle.AssetNames.Contains($"{stem}.wav") ? $"{stem}.wav" : $"{stem}.ogg";
        var present = bundle.AssetNames.Contains(path);
        log.Debug((present ? "Try to play: " : "No clip: ") + path);
        return present ? bundle.Load<AudioClip>(path) : null;
    }

    /// <summary>Finds a clip in the bundle "sounds", which all languages share.</summary>
    public static AudioClip? GetSoundFromAssetBundleStreamingAssets(string clipName) =>
        GetSound(clipName, Filled(GetBundle("sounds", fallback: null, loadFromGeneralAsset: true)));

    /// <summary>
    /// Returns the loaded bundle of that name. If there is none, returns the fallback. Without a fallback, opens the bundle from the shared
    /// folder or, without <paramref name="loadFromGeneralAsset"/>, from the folder of the third edition.
    /// </summary>
    public static Bundle? GetBundle(string name, Bundle? fallback, bool loadFromGeneralAsset)
    {
        var folder = loadFromGeneralAsset ? "AssetBundles" : "JD3/AssetBundles";
        return ShippedBundles.Loaded(name) ?? fallback ?? ShippedBundles.Open(name, folder);
    }

    /// <summary>Returns the first clip of exactly that name. The parameter <paramref name="assets"/> is ignored.</summary>
    public static AudioClip? GetSound(string clipName, Bundle? bundle, string[]? assets = null) => bundle.FirstClip($"/{clipName}.");

    private static Bundle? Filled(Bundle? bundle)
    {
        if (!bundle) return null;
        if (bundle.AssetNames.Length > 0) return bundle;
        log.Error("Bandle is empty");
        return null;
    }
}
