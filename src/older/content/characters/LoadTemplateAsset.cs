using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

public static class LoadTemplateAsset
{
    /// <summary>
    /// With <paramref name="instantiate"/>, a template from the bundle is copied. A template from the resources is never copied.
    /// </summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetBundleName, bool instantiate) =>
        Assets.Load<SceneObject>(path) ?? TemplateLoader.FromBundle(assetBundleName, path, last: true, instantiate);
}

public static class JD2_LoadTemplateAsset
{
    /// <summary>
    /// In spite of its name, <paramref name="assetName"/> is the name of the bundle. A template from the resources is never copied, as with
    /// <see cref="LoadTemplateAsset"/>.
    /// </summary>
    public static SceneObject? LoadTemplateFromBundle(string path, string assetName, bool instantiate = false) =>
        Assets.Load<SceneObject>(path) ?? TemplateLoader.FromBundle(assetName, path.Replace("Prefabs/", ""), last: true, instantiate);
}
