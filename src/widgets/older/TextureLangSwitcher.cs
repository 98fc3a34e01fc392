using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Shows the language's texture; without one it keeps its own.</summary>
public sealed class TextureLangSwitcher : BaseLangSwitcher
{
    public string rootLocation = "UI/Textures";

    /// <summary>Looks in a folder of the platform and the store ("android/google/UI/Textures/").</summary>
    public bool splitPlatform;

    /// <summary>What the path begins with, up to the language's tag.</summary>
    public string suffixTextureUri { get; set; } = "";

    public override void OnChangeLangUI(VornAppUILang newLang)
    {
        if (rootLocation == "") return;
        var tag = LanguageLook.TagOf(newLang);
        if (LanguageLook.Load<Texture>(suffixTextureUri, ref tag) is { } texture && GetComponent<Renderer>() is { } renderer)
            LanguageLook.Show(renderer, texture, suffixTextureUri + tag);
    }

    protected override void DoInitAwake()
    {
        suffixTextureUri = $"{rootLocation}/{Name}_";
        if (splitPlatform)
            suffixTextureUri = $"{EnumExtensions.Platform}/{PrjSettings.instance.ActivePlatformSettings.AppStore}/{suffixTextureUri}";
    }
}
