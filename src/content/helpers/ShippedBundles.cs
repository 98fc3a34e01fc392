using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Bundles in the game's streaming folder. The game also works without bundles, so a missing bundle is no error.</summary>
public static class ShippedBundles
{
    /// <summary>Returns the bundle of that name which was loaded last.</summary>
    public static Bundle? Loaded(string name) => Bundle.Loaded.LastOrDefault(bundle => bundle.Name == name);

    public static Bundle? Open(string name, string folder = "AssetBundles")
    {
        if (name == "") return null;
        var path = SafePath.Below(Folders.Streaming, $"{folder}/{name}");
        if (!Path.Exists(path)) return null;
        var bundle = Bundle.Load(path);
        // A bundle from a subfolder would otherwise have only the last part of this name, and Loaded would not find it.
        bundle?.Name = name;
        return bundle;
    }

    /// <summary>Returns the loaded bundle, or opens it.</summary>
    public static Bundle? Get(string name) => Loaded(name) ?? Open(name);

    /// <summary>The first clip whose path contains the text, in any case.</summary>
    public static AudioClip? FirstClip(this Bundle? bundle, string text) =>
        bundle.FirstClip(path => path.Contains(text, StringComparison.OrdinalIgnoreCase));

    public static AudioClip? FirstClip(this Bundle? bundle, Func<string, bool> isWanted) => !bundle ? null : bundle.AssetNames
        .Where(isWanted)
        .Select(bundle.Load<AudioClip>)
        .FirstOrDefault(clip => clip);
}
