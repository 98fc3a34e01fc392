using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows the texture for the interface's language. If no texture is found, the old texture stays.</summary>
public sealed class TextureLangSwitcher : BaseLangSwitcher
{
    public string rootLocation = "UI/Textures";

    /// <summary>If true, the textures lie in a folder for the platform and the store, such as "android/google/UI/Textures/".</summary>
    public bool splitPlatform;

    /// <summary>The path of the textures, without the language's tag at its end.</summary>
    public string suffixTextureUri { get; set; } = "";

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        if (rootLocation == "") return;
        var tag = LanguageLook.TagOf(newLang);
        // If there is no texture for this language, Load tries other languages, and changes the tag to the language that it has found.
        if (LanguageLook.Load<Texture>(suffixTextureUri, ref tag) is { } texture && GetComponent<Renderer>() is { } renderer)
            LanguageLook.Show(renderer, texture, suffixTextureUri + tag);
    }

    protected override void DoInitAwake()
    {
        suffixTextureUri = LanguageLook.StartOf(rootLocation, SceneObject);
        if (splitPlatform)
            suffixTextureUri = $"{EnumExtensions.Platform}/{PrjSettings.instance.ActivePlatformSettings.AppStore}/{suffixTextureUri}";
    }
}
