using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Bundles that lie in the game's streaming folder. A build needs none, so a missing one is no error.</summary>
public static class ShippedBundles
{
    /// <summary>The last loaded bundle of that name.</summary>
    public static Bundle? Loaded(string name) => Bundle.Loaded.LastOrDefault(bundle => bundle.Name == name);

    public static Bundle? Open(string name, string folder = "AssetBundles")
    {
        if (name == "") return null;
        var path = SafePath.Below(Folders.Streaming, $"{folder}/{name}");
        return Path.Exists(path) ? Bundle.Load(path) : null;
    }

    /// <summary>Gives the bundle, and opens it first unless it is loaded.</summary>
    public static Bundle? Get(string name) => Loaded(name) ?? Open(name);

    /// <summary>The first clip whose path contains the text, in any case.</summary>
    public static AudioClip? FirstClip(this Bundle? bundle, string text) => !bundle ? null : bundle.AssetNames
        .Where(path => path.Contains(text, StringComparison.OrdinalIgnoreCase))
        .Select(bundle.Load<AudioClip>)
        .FirstOrDefault(clip => clip);
}

/// <summary>Opens shipped bundles ahead of their use; whoever needs one finds it by name.</summary>
public sealed class LoadAssetBundles : Script
{
    public List<string> AssetBundles = [];

    protected override void OnWake() => AssetBundles.ForEach(name => ShippedBundles.Get(name));
}
