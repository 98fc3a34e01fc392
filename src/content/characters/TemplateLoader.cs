using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Loads templates from bundles.</summary>
internal static class TemplateLoader
{
    /// <summary>The ending of all template files in bundles.</summary>
    public const string Suffix = ".prefab";

    /// <summary>
    /// Loads a template whose path contains <paramref name="wanted"/>. A file with exactly that name is preferred, so that "melon" does not
    /// find a watermelon. If several paths are equally good, the first is used or, with <paramref name="last"/>, the last. Returns null
    /// when nothing is found.
    /// </summary>
    public static SceneObject? FromBundle(string bundleName, string wanted, bool last, bool instantiate)
    {
        if (ShippedBundles.Get(bundleName) is not { } bundle) return null;
        wanted = wanted.ToLowerInvariant();
        // Some callers have already added the ending.
        var file = "/" + wanted.TrimStart('/').Replace(Suffix, "") + Suffix;
        var matches = bundle.AssetNames.Where(path => path.Contains(wanted, StringComparison.Ordinal));
        if (last) matches = matches.Reverse();
        var best = matches.OrderByDescending(path => ("/" + path).EndsWith(file, StringComparison.Ordinal));
        if (best.FirstOrDefault() is not { } name || bundle.Load<SceneObject>(name) is not { } template) return null;
        if (!instantiate) return template;
        var copy = EngineObject.Clone(template);
        // A template may be stored inactive, but its copy must be visible.
        copy.SetActive(true);
        return copy;
    }
}

public static class JD1_LoadTemplateAsset
{
    /// <summary>
    /// In spite of its name, <paramref name="assetName"/> is the name of the bundle, and an empty name means "pers". A missing template is
    /// logged as an error.
    /// </summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetName = "", bool instantiate = false)
    {
        if (Find(path, assetName, instantiate) is { } found) return found;
        EngineConsole.Error($"There is no template {InBundle(path)}");
        return null;
    }

    /// <summary>
    /// Does the same as LoadTemplateFromBundle, but logs no error for a missing template. For old scenes, a copy from the resources may be
    /// inactive, and the first of several equally good files of a bundle is used.
    /// </summary>
    public static SceneObject? Find(string path, string assetName, bool instantiate = false)
    {
        if (Assets.Load<SceneObject>(path) is { } template) return instantiate ? EngineObject.Clone(template) : template;
        return TemplateLoader.FromBundle(assetName == "" ? "pers" : assetName, InBundle(path), last: false, instantiate);
    }

    /// <summary>With the ending ".prefab", a search for "melon" does not find "melon_green".</summary>
    private static string InBundle(string path) => path.Replace("Prefabs/", "").ToLowerInvariant() + TemplateLoader.Suffix;
}
