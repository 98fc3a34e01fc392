using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Finds loaded bundles by name, until their owners unload them.</summary>
public sealed class AssetBundleCache
{
    private readonly Dictionary<string, Bundle> cache = [];

    /// <summary>Does nothing if there is already a loaded bundle with this name.</summary>
    public void Add(string name, Bundle? bundle)
    {
        if (name != "" && bundle && !Has(name)) cache[name] = bundle;
    }

    public Bundle? Get(string name)
    {
        if (cache.GetValueOrDefault(name) is not { } bundle) return null;
        if (bundle) return bundle;
        // The owner has unloaded the bundle.
        cache.Remove(name);
        return null;
    }

    public bool Has(string name) => Get(name) != null;
}
