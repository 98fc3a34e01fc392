using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Resources that are named after an object and a language: "Logo_fr", or "Logo_uni" for all.</summary>
internal static class LanguageLook
{
    public static string TagOf(VornAppUILang language) => language.ToISO639_1() ?? AppConfig.UniLanguage;

    /// <summary>
    /// Loads the one of the language, else the one for all, else the default language's. The tag becomes that of the last one tried.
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

    /// <summary>The picture comes with the separate alpha that lies beside it, where the material takes one.</summary>
    public static void Show(Renderer renderer, Texture? texture, string path)
    {
        if (renderer.Material is not { } material) return;
        material.MainTexture = texture;
        if (AppConfig.AlphaTextureShaderProperties.FirstOrDefault(material.Has) is { } alpha)
            material.SetTexture(alpha, Assets.Load<Texture>(path + AppConfig.AlphaTextureSuffix));
    }
}
