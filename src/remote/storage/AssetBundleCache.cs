using Kelvo.Engine;

namespace Kelvo.ToolKit.Remote;

/// <summary>Loaded bundles by name, until their owners unload them.</summary>
public sealed class AssetBundleCache
{
    private readonly Dictionary<string, Bundle> cache = [];

    /// <summary>A live bundle of the same name stays, and the new one is not kept.</summary>
    public void Add(string name, Bundle? bundle)
    {
        if (name != "" && bundle && !Has(name)) cache[name] = bundle;
    }

    public Bundle? Get(string name)
    {
        if (cache.GetValueOrDefault(name) is not { } bundle) return null;
        if (bundle) return bundle;
        cache.Remove(name);
        return null;
    }

    public bool Has(string name) => Get(name) != null;
}
