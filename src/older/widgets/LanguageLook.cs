using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Platform.Extensions;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Loads assets whose names end with the tag of a language, such as "Logo_fr", or with the tag for all languages: "Logo_uni".
/// </summary>
internal static class LanguageLook
{
    public static string TagOf(VornAppUILang language) => language.ToISO639_1() ?? AppConfig.UniLanguage;

    /// <summary>
    /// Returns the path of an object's assets, without the language's tag at its end. A copied object has the same assets as its model.
    /// </summary>
    public static string StartOf(string folder, SceneObject owner) => $"{folder}/{owner.Name.ReplaceCloneInValue()}_";

    /// <summary>
    /// Tries the asset with the given tag, then the asset for all languages, and then the asset for the default language. Afterwards,
    /// <paramref name="tag"/> is the last tag that was tried, which is the tag of the asset if one was found.
    /// </summary>
    public static T? Load<T>(string start, ref string tag, string end = "") where T : class
    {
        string[] candidates = [tag, AppConfig.UniLanguage, AppSettings.instance.ui.defaultLangStr];
        foreach (var candidate in candidates)
        {
            tag = candidate;
            if (Assets.Load<T>(start + candidate + end) is { } found) return found;
        }
        return null;
    }

    /// <summary>
    /// Shows the texture. If the material has a property for a separate alpha texture, the alpha texture is loaded from the same folder.
    /// </summary>
    public static void Show(Renderer renderer, Texture? texture, string path)
    {
        if (renderer.Material is not { } material) return;
        material.MainTexture = texture;
        if (AppConfig.AlphaTextureShaderProperties.FirstOrDefault(material.Has) is { } alpha)
            material.SetTexture(alpha, Assets.Load<Texture>(path + AppConfig.AlphaTextureSuffix));
    }
}
