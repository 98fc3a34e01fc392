using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Opens shipped bundles before they are needed. Other code then finds a bundle by its name.</summary>
public sealed class LoadAssetBundles : Script
{
    public List<string> AssetBundles = [];

    protected override void OnWake() => AssetBundles.ForEach(name => ShippedBundles.Get(name));
}
