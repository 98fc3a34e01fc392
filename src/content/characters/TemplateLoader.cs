using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Templates from the resources, else from a bundle. A missing one is null.</summary>
internal static class TemplateLoader
{
    /// <summary>How bundles mark templates.</summary>
    public const string Suffix = ".prefab";

    /// <summary>
    /// Of the paths that contain <paramref name="wanted"/>, those of exactly that file name come first: melon, not watermelon. Among equals
    /// the first one counts, or the last one where the caller's edition did it so.
    /// </summary>
    public static SceneObject? FromBundle(string bundleName, string wanted, bool last, bool instantiate)
    {
        if (ShippedBundles.Get(bundleName) is not { } bundle) return null;
        wanted = wanted.ToLowerInvariant();
        var file = "/" + wanted.TrimStart('/').Replace(Suffix, "") + Suffix;
        var matches = bundle.AssetNames.Where(path => path.Contains(wanted, StringComparison.Ordinal));
        if (last) matches = matches.Reverse();
        var best = matches.OrderByDescending(path => ("/" + path).EndsWith(file, StringComparison.Ordinal));
        if (best.FirstOrDefault() is not { } name || bundle.Load<SceneObject>(name) is not { } template) return null;
        if (!instantiate) return template;
        var copy = EngineObject.Clone(template);
        copy.SetActive(true);
        return copy;
    }
}

public static class LoadTemplateAsset
{
    /// <summary>A template from the resources is never copied.</summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetBundleName, bool instantiate) =>
        Assets.Load<SceneObject>(path) ?? TemplateLoader.FromBundle(assetBundleName, path, last: true, instantiate);
}

public static class JD1_LoadTemplateAsset
{
    /// <summary>An empty bundle name means "pers". A missing template is an error.</summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetName = "", bool instantiate = false)
    {
        if (Find(path, assetName, instantiate) is { } found) return found;
        EngineConsole.Error($"There is no template {InBundle(path)}");
        return null;
    }

    /// <summary>A missing template is no error here: the caller tells of it.</summary>
    public static SceneObject? Find(string path, string assetName, bool instantiate = false)
    {
        if (Assets.Load<SceneObject>(path) is { } template) return instantiate ? EngineObject.Clone(template) : template;
        return TemplateLoader.FromBundle(assetName == "" ? "pers" : assetName, InBundle(path), last: false, instantiate);
    }

    private static string InBundle(string path) => path.Replace("Prefabs/", "").ToLowerInvariant() + TemplateLoader.Suffix;
}

public static class JD2_LoadTemplateAsset
{
    /// <summary>A template from the resources is never copied.</summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetName, bool instantiate = false) =>
        Assets.Load<SceneObject>(path) ?? TemplateLoader.FromBundle(assetName, path.Replace("Prefabs/", ""), last: true, instantiate);
}
