using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;
using static Kelvo.ToolKit.Content.Omnix_fanfares_Data;

namespace Kelvo.ToolKit.Content;

/// <summary>The templates and the win sounds of one variant, from the options or from their bundle.</summary>
internal sealed record FanfareSet(GoAndSound[] Templates, AudioClip[] WinSounds)
{
    public static FanfareSet Load(Omnix_fanfares_Data options, Fanfare variant)
    {
        var own = Array.FindAll(variant.fanfares, static entry => entry.fanfareGO);
        if (options.loadUse == TypeLoad.Templates) return new(own, options.soundsWin);
        var name = options.nameAssetBandl;
        var bundle = Bundle.Loaded.FirstOrDefault(b => b.Name == name) ?? ShippedBundles.Open(name);
        // Without the bundle there are no win sounds, because options.soundsWin is only for TypeLoad.Templates.
        if (bundle == null) return new(own, []);
        GoAndSound[] packed = [.. variant.assets.Select(asset => Find(bundle, asset.name.ToLowerInvariant()))];
        var isComplete = packed.Length > 0 && packed.All(entry => entry.fanfareGO);
        var winSounds = bundle.AssetNames.Where(path => path.Contains("win")).Select(bundle.Load<AudioClip>).OfType<AudioClip>();
        return new(isComplete ? packed : own, [.. winSounds]);
    }

    /// <summary>A variant with bubbles plays only the sounds for bubbles. A variant without bubbles plays only the other sounds.</summary>
    public void PlayWinSounds()
    {
        var bubbles = Templates.Any(entry => IsBubble(entry.fanfareGO!));
        foreach (var sound in WinSounds)
            if (sound && IsBubble(sound) == bubbles) Audio.PlaySound(sound);
    }

    private static bool IsBubble(EngineObject thing) => thing.Name.Contains("bubble", StringComparison.OrdinalIgnoreCase);

    /// <summary>The templates "a_1" and "a_2" both burst with the sound "a".</summary>
    private static GoAndSound Find(Bundle bundle, string name)
    {
        var key = name.Split('_')[0];
        return new() { fanfareGO = First<SceneObject>(name + TemplateLoader.Suffix), sound = First<AudioClip>(key + ".wav", key + ".ogg") };

        // A path fits if it contains one of the names anywhere: "sounds/big_a.wav" fits "a.wav".
        T? First<T>(params string[] names) where T : class
        {
            var found = bundle.AssetNames.FirstOrDefault(path => names.Any(path.Contains));
            return found == null ? null : bundle.Load<T>(found);
        }
    }
}
