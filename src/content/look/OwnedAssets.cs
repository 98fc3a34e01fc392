using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Holds textures, meshes and materials that code has made for an object, and frees them when the object is destroyed. What a copy of the
/// object still shows stays.
/// </summary>
public sealed class OwnedAssets : Script
{
    private readonly Dictionary<string, EngineObject> assets = [];

    /// <summary>Keeps an asset for the holder, and frees the asset that the holder has kept for the same purpose until now.</summary>
    public static T Keep<T>(SceneObject holder, string purpose, T asset) where T : EngineObject
    {
        var owned = holder.GetOrAddComponent<OwnedAssets>().assets;
        if (owned.TryGetValue(purpose, out var old) && old != asset) DestroyIfUnused(old);
        owned[purpose] = asset;
        return asset;
    }

    protected override void OnDestroy()
    {
        foreach (var asset in assets.Values) DestroyIfUnused(asset);
    }
}
